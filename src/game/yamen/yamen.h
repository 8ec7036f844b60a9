// The court hall, where servants debate: one of the player's goes out against those of another player, one by one.
// The hall between servers is the same with another HallSpec.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/twins.h"
#include "sc/court_hall.h"

namespace game::yamen {

inline constexpr View<> yamenView{"game.yamen.YamenView"};
inline constexpr View<> rankView{"game.yamen.RankView"};
inline constexpr Command<> showMainView{"game.yamen.YamenCommand.showMainView"};
inline constexpr Command<> useZhuishaling{"game.yamen.YamenCommand.useZhuishaling"};  // and then the chase
inline constexpr Command<> showRankView{"game.yamen.YamenCommand.showRankView"};
inline constexpr Command<> fightS{"game.yamen.fightS"},
    fightF{"game.yamen.fightF"};  // the sounds of victory and defeat

// ---- what both halls share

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

struct HallSpec {
    std::string package, commands, section;  // the package is the folder of its layouts, too
    HallState state;
    std::string hideShopKey, oneKeySwitch;
    Id race;       // the event in whose last two hours nobody fights with one key
    Id scoreItem;  // the counter that is its score
    std::function<std::int64_t()> ownScore;
    std::function<bool(Id uid)> mayChallenge;
    std::function<bool()> isOpen = [] { return true; };  // a closed one shows neither board nor servant
    bool isCross = false;  // players come from many servers, and its screens say from which
};

inline constexpr Id defenceTab = 1, enemiesTab = 2, chaseTab = 3;

/// Against whom a servant of the player's choice is sent.
struct Target {
    Id uid = 0;
    std::string kind{};      // "tiaozhan", "fuchou" or "zhuisha": a challenge, a revenge or a chase
    Id logId = 0, time = 0;  // the row of the kill log; the entry among the enemies
};

class HallProxy : public Proxy, public HallSpec {
    TwinKeys keys_{package, commands};

public:
    explicit HallProxy(HallSpec spec);

    const View<std::string> seeView{keys_.view("SeeView")};  // "see": he asks leave; "over": he is back
    const View<Target> servantView{keys_.view("ServantView")};
    const View<Id> mesView{keys_.view("MesView")};
    const View<> chooseView{keys_.view("ChooseView")}, fightView{keys_.view("FightView")},
        winView{keys_.view("WinView")}, failedView{keys_.view("FailedView")}, awardView{keys_.view("AwardView")},
        shopView{keys_.view("ShopView")}, moreView{keys_.view("MoreView")}, oneKeyConfirm{keys_.view("OneKeyConfirm")},
        oneKeyWin{keys_.view("OneKeyWin")}, oneKeyFailed{keys_.view("OneKeyFailed")};

    // A sortie
    const Command<> clickHero{keys_.command("clickHero")}, pizhun{keys_.command("pizhun")},
        chushi{keys_.command("chushi")}, showShopView{keys_.command("showShopView")},
        showFightView{keys_.command("showFightView")}, checkWinOrFailed{keys_.command("checkWinOrFailed")},
        checkPopup{keys_.command("checkPopup")}, showOneKeyConfirm{keys_.command("showOneKeyConfirm")},
        oneKeyPlay{keys_.command("oneKeyPlay")}, oneKeyOver{keys_.command("oneKeyOver")};
    const Command<Id> seladd{keys_.command("seladd")};  // buys this buff
    const Command<Id> fight{keys_.command("fight")};    // against this servant
    const Command<Id> getrwd{keys_.command("getrwd")};  // turns a card, from 1

    // The logs, and the sorties that begin there
    const Command<Id> showMesView{keys_.command("showMesView")};
    const Command<> showMoreView{keys_.command("showMoreView")};
    const Command<Id> getMoreHistory{keys_.command("getMoreHistory")};  // the kills before this one
    const Command<std::string> find{keys_.command("find")};
    const Command<Target> showServantView{keys_.command("showServantView")};
    const Command<Id, Target> tiaozhan{keys_.command("tiaozhan")}, fuchou{keys_.command("fuchou")},
        zhuisha{keys_.command("zhuisha")};

    Signal<> upYamenView, upChooseView, upKill, upBox3, upMoreListView, upShopView, upAwardView;
    Signal<> closeMesView, closeMoreView, closeServantView;

    bool isCardDue() const { return state.fight.fstate == 2; }
    bool isBuy() const;                             // one buff of the present offer has been bought
    std::vector<wire::ItemInfo> cards() const;      // the one that was won lies where the player tapped
    std::vector<wire::Yamen20log> killLog() const;  // the latest first
    std::string serverOf(Id uid) const;             // what stands before his name
    std::string layout(const std::string& name) const { return package + "." + name; }

    bool isHideShop() const;  // kept on the device
    void setHideShop(bool hide) const;

    wire::YamenFightOver over{};  // as the sortie stands: its last fight has told it, or the card after that
    Id seletid = 0;               // the card that was tapped last
    bool isTipBuyAttr = true;     // he has not yet been asked whether to fight without a buff
};

/// Its screens but the main one, its commands, and the bindings that do not redraw the sortie.
void addHall(Package& package, HallProxy& hall);

/// The main screen of a hall: the notice board, the servant who goes out, and the latest kill.
class HallScreen : public Screen {
protected:
    explicit HallScreen(HallProxy& hall);
    void upYamenView() const;

private:
    void showNotice(std::string_view notice) const;
    void showServant(Id servant, const std::string& words) const;
    void upKill() const;

    HallProxy& hall_;
};

// ---- the hall of the player's own server

struct YamenProxy : HallProxy {
    YamenProxy();

    Signal<> upRankView;
    bool isShowMes = false;  // the next main screen goes on to the chase
};

void init(Package& package);

}  // namespace game::yamen
