// What the two court halls share: the player's own and that between servers differ in their keys and in a HallSpec.
#pragma once
#include "gameui/dialog.h"
#include "sc/court_hall.h"

namespace game::yamen {

// The sounds of victory and defeat.
inline constexpr Command<> fightS{"game.yamen.fightS"}, fightF{"game.yamen.fightF"};

/// A look into the section of a hall.
struct HallState {
    template <class Section> HallState(const Section& of)
        : info(of.info),
          fight(of.fight),
          win(of.win),
          onekey(of.onekey),
          zhuisha(of.zhuisha),
          fclist(of.fclist),
          hastz(of.hastz),
          deflog(of.deflog),
          enymsg(of.enymsg),
          kill20log(of.kill20log) {}

    const wire::PVP_Info& info;
    const wire::PVP_fight& fight;
    const wire::YamenWin& win;
    const wire::YamenOnekey& onekey;
    const wire::YamenFind& zhuisha;  // who was looked up last
    const std::vector<wire::FightList>& fclist;
    const std::vector<wire::Yamenhastz>& hastz;  // the rows of the kill log that have been challenged
    const std::vector<wire::YamenDefInfo>& deflog;
    const std::vector<wire::YamenEnymsg>& enymsg;
    const std::vector<wire::Yamen20log>& kill20log;
};

inline constexpr Id defenceTab = 1, enemiesTab = 2, chaseTab = 3;

/// Against whom a servant of the player's choice is sent.
struct Target {
    enum Reason { challenge, revenge, chase };
    Id uid = 0;
    Reason reason = challenge;
    Id logId = 0, time = 0;  // the row of the kill log; the entry among the enemies
};

/// Each hall has keys of its own for the same screens and commands.
struct HallKeys {
    View<std::string> seeView;  // "see": he asks leave; "over": he is back
    View<> chooseView, fightView, winView, failedView, awardView, shopView;
    View<> oneKeyConfirm, oneKeyWin, oneKeyFailed;
    View<Id> mesView;  // at a tab
    View<> moreView;
    View<Target> servantView;

    // A sortie
    Command<> clickHero, pizhun, chushi, showShopView, showFightView, checkWinOrFailed, checkPopup;
    Command<Id> seladd;  // buys this buff
    Command<Id> fight;   // against this servant
    Command<Id> getrwd;  // turns a card, from 1
    Command<> showOneKeyConfirm, oneKeyPlay, oneKeyOver;

    // The logs, and the sorties that begin there
    Command<Id> showMesView;
    Command<> showMoreView;
    Command<Id> getMoreHistory;  // the kills before this one
    Command<std::string> find;
    Command<Target> showServantView;
    Command<Id, Target> tiaozhan, fuchou, zhuisha;
};

struct HallSpec {
    std::string layouts, section;  // the folder of its layouts; its part of the state and of the requests
    HallState state;
    std::string hideShopKey, oneKeySwitch;
    Id race;       // the event in whose last two hours nobody fights with one key
    Id scoreItem;  // the counter that is its score
    std::function<std::int64_t()> ownScore;
    std::function<bool(Id uid)> mayChallenge;
    std::function<bool()> isOpen = [] { return true; };  // a closed one shows neither board nor servant
    bool isCross = false;  // players come from many servers, and its screens say from which
};

class HallProxy : public Proxy, public HallKeys, public HallSpec {
public:
    HallProxy(const HallKeys& keys, HallSpec spec) : HallKeys(keys), HallSpec(std::move(spec)) {}

    Signal<> upBox3, upShopView, upAwardView;  // somebody has been looked up; a buff is bought, a card turned
    Signal<> closeMesView, closeMoreView, closeServantView;

    bool isCardDue() const { return state.fight.fstate == 2; }
    bool isBuy() const;                             // one buff of the present offer has been bought
    std::vector<wire::ItemInfo> cards() const;      // the one that was won lies where the player tapped
    std::vector<wire::Yamen20log> killLog() const;  // the latest first
    std::string serverOf(Id uid) const;             // what stands before his name
    std::string layout(const std::string& name) const { return layouts + "." + name; }

    bool isHideShop() const;  // kept on the device
    void setHideShop(bool hide) const;

    wire::YamenFightOver over{};  // as the sortie stands: its last fight has told it, or the card after that
    Id seletid = 0;               // the card that was tapped last
    bool isTipBuyAttr = true;     // he has not yet been asked whether to fight without a buff
};

/// Its screens but the main one, its commands and bindings.
void addHall(Package& package, HallProxy& hall);

/// The main screen of a hall: the notice board, the servant who goes out, and the latest kill.
class HallScreen : public Screen {
protected:
    explicit HallScreen(HallProxy& hall);

private:
    void upYamenView() const;
    void showNotice(std::string_view notice) const;
    void showServant(Id servant, const std::string& words) const;
    void upKill() const;

    HallProxy& hall_;
};

}  // namespace game::yamen
