// Events that come and go: which are open, the way from an icon to its screen, and what many of them share.
//
// An event brings its own way in, from its `init`:
//     activity::onInfo(activity::types::wheel, 290, doubleTwelveView);
#pragma once
#include <map>
#include <optional>
#include <set>
#include "gameui/price.h"
#include "gameui/things.h"
#include "sc/activities.h"
#include "sornmvc/package.h"

namespace game::activity {

/// As the server numbers them. Several events may share one.
namespace types {
inline constexpr Id limited = 2, races = 3, recharge = 4, bossFestival = 7, hunt = 8, crossHall = 9, sale = 10,
                    wheel = 11, heroines = 12, eggs = 13, diceBoard = 14, moneyTree = 15, redPacket = 16, treasure = 17,
                    lover = 18, newYear = 19, lanterns = 20, sevenDays = 21, crossRaces = 22, spending = 23,
                    outing = 24, dam = 27, nobleVIP = 28, recommendation = 30, recruit = 31, rebel = 32, otherGame = 33,
                    boat = 34, vote = 35, robbery = 36, anniversary = 37, duel = 38, gravekeeper = 40, seasonal = 41,
                    phone = 42, ofUnions = 44, sons = 47, nationalDay = 53, fete = 56, parade = 57;
}  // namespace types

/// Events that several screens tell apart, by their ids.
namespace festivals {
inline constexpr Id beast = 280, doubleNinth = 281, truant = 282, fireworksFair = 283, thanksDay = 284, laba = 286,
                    arborDay = 437, foolsDay = 456;
constexpr bool hasTwoLooks(Id event) { return event == beast || event == truant; }  // one of them for a store's review
constexpr bool sharesDot(Id event) { return event == doubleNinth || event == thanksDay; }  // `canActCharge`
}  // namespace festivals
namespace races {
inline constexpr Id unions = 250, campaign = 251, power = 252, intimacy = 253, hall = 254, silver = 255, tavern = 256,
                    soldiers = 257, charm = 258, grain = 259;
inline constexpr Id unionPower = 310, childPower = 311, unionIntimacy = 312, unionHall = 315;
inline constexpr Id crossHall = 300, crossPower = 313, crossIntimacy = 314;
}  // namespace races
/// The `pindex` of an event that comes under another name.
namespace looks {
inline constexpr Id flowerRace = 2971, flowerGifts = 2972, chase = 4221;
}

// ---- the way in

inline constexpr Command<Id, Id> openActView{"game.activity.ActivityCommand.openActView"};  // by type and id
inline constexpr Command<Id, Id> getActInfo{"game.activity.ActivityCommand.getActInfo"};    // by id and type

/// What opens when "hd…Info" has been answered. The exact id counts first, then the type alone, then the view
/// "ActPopView" of that type. The residence makes room for the screens of boss festivals by itself.
void onInfo(Id type, Id id, std::function<void(Id id)> open);
void onInfo(Id type, std::function<void(Id id)> open);
void onOpen(Id type, std::function<void()> open);  // at once: it needs no request, or sends its own

inline constexpr View<> actView9{"game.activity.ActView9"};  // the events across servers; the one that opens hides it

std::string actionOf(Id event, std::string_view word);  // "huodong.hd290Yao"

// ---- shared screens, by the id of the event

inline constexpr Command<Id> openExcView{"game.activity.ActivityCommand.openExcView"};        // things for points
inline constexpr Command<Id> openNewExcView{"game.activity.ActivityCommand.openNewExcView"};  // the lanterns' own
inline constexpr Command<Id> openActShopView{"game.activity.ActivityCommand.openActShopView"};
inline constexpr Command<Id> openstory{"game.activity.ActivityCommand.openstory"};
inline constexpr Command<Id> openRewardView{"game.activity.ActivityCommand.openRewardView"};  // what its ranking pays
inline constexpr Command<Id, Id> forNewRanMes{"game.activity.ActivityCommand.forNewRanMes"};  // the ranking: tab, event
inline constexpr View<Id> actChargeView{"game.activity.ActChargeView"};                       // steps for buyers
inline constexpr View<Id, Id> nyRankView{"game.activity.NyRankView"};  // the New Year has a ranking of its own

/// What several draws or steps have brought. The rewards that wait to float are dropped when it closes.
struct DrawResult {
    std::vector<Reward> rewards{};
    std::function<void()> again{};
    Price price{};         // the gold for that; none: it has tickets or tools
    std::string btnTxt{};  // of the button
    bool baoji = false;    // counts above 1 are lucky strokes
    bool isPart = false;   // what is no item floats all the same
};
inline constexpr Command<DrawResult> showComPreRwd{"game.activity.ActivityCommand.showComPreRwd"};

// ---- shared requests: the event first, then the row

inline constexpr Command<Id, Id> getActRwd{"game.activity.ActivityCommand.getActRwd"};  // row 0: the next step
inline constexpr Command<Id, Id> exchangeProp{"game.activity.ActivityCommand.exchangeProp"};
inline constexpr Command<Id, Id> shopBuyProp{"game.activity.ActivityCommand.shopBuyProp"};
inline constexpr Command<Id, Id> getActChargeRwd{"game.activity.ActivityCommand.getActChargeRwd"};  // the step first
inline constexpr Command<Id, Id, Id> newActPlay{"game.activity.ActivityCommand.newActPlay"};  // event, tool, stage
inline constexpr Command<Id> getActBossRwd{"game.activity.ActivityCommand.getActBossRwd"};
inline constexpr Command<Id> setShopSelect{"game.activity.ActivityCommand.setShopSelect"};

// ---- the state

/// A look into the section of a boss festival.
struct Festival {
    const wire::Shdinfo& info;
    const std::string& story;
    const wire::CanPlay& playTime;
    const std::int64_t &bossFull, &boss;  // cfg.boss, boss.boss
    const wire::XgScore& score;
    const std::vector<wire::ItemInfo>& bag;
    const std::vector<wire::XgLog>& rwdLog;
    const wire::XghuodongTx& win;
    const std::vector<wire::Shopxg>& shop;
    const std::vector<wire::ExchangeList>& exchange;
    const wire::rwdType& rwd;
    const std::vector<wire::fUserInfo>& scoreRank;
    const std::vector<wire::Scblist>& clublist;
    const wire::XgMyScore& myScore;
    const wire::XgMyclubRid& myclubRid;
    std::span<const wire::DnRechange> recharge{};  // some have none
    wire::DnLeiji leiji{};

    bool canClaimRecharge() const;
};
Festival festival(Id event);  // good until the next reply; an id that has no section reads that of the beast

class ActivityProxy : public Proxy {
public:
    Signal<> claimed;         // a step of any event has been paid
    Signal<Id, Id> doAction;  // a tool has been used: which, and at what stage of the boss

    std::set<Id> hideList;                 // those that the player does not want to see again before the next start
    bool canActCharge = false;             // the red dot that two festivals share: the later reply counts
    bool isAutoOpen = true;                // the residence has not yet opened what opens by itself
    Id select = 0;                         // the tool that `setShopSelect` has named
    std::optional<wire::Shdallinfo> hunt;  // its last entry; it has no icon

    std::vector<wire::Shdallinfo> openActivities() const;         // in ascending order of type and id
    std::vector<wire::Shdallinfo> openActivities(Id type) const;  // likewise
    // These two are good until the next reply. Without such an event the record is empty, and its id 0.
    const wire::Shdallinfo& getActivityInfo(Id id) const;
    const wire::Shdallinfo& getFilteredInfo(Id id) const;  // of those that are open and have no icon
    static bool isInTime(std::int64_t second);             // it is still to come

    void loadOpenActivities();

private:
    bool isListed(const wire::Shdallinfo& event) const;

    std::set<std::string> marked_;  // the paths of their red dots
};

inline const wire::Shdallinfo& entryOf(Id event) { return proxy<ActivityProxy>().getActivityInfo(event); }

void init(Package& package);

}  // namespace game::activity
