// The court hall between servers: an event with a preselection, a contest for those with a ticket, and its results.
#pragma once
#include <optional>
#include "game/yamen/yamen.h"
#include "gameui/parts/chat_channel.h"
#include "sc/activities.h"
#include "sc/cross_court_hall.h"

namespace game::crossyamen {

// Finds the event's entry in the list of activities, both for the check of its show time and for
// activityInfo, and is the race given to the hall.
inline constexpr Id eventId = 300;
// Counts from 1, so results is 4 and a status of 0 matches no phase. The phases of the races in
// crossshili start at 0 instead, so the two enums cannot stand in for each other.
enum Phase : Id { preselection = 1, pause, contest, results };  // hdinfo.hd_status

// Opened by enterCrossYamen once the server has granted the entry, and hidden again on the way
// into the hall.
inline constexpr View<> crossYamenDetail{"game.crossyamen.CrossYamenDetail"};  // before the hall
inline constexpr View<> yamenView{"game.crossyamen.YamenView"};
inline constexpr View<> crossPreListRankView{"game.crossyamen.CrossPreListRankView"};
inline constexpr View<> crossListRankView{"game.crossyamen.CrossListRankView"};
inline constexpr View<> crossListRewardView{"game.crossyamen.CrossListRewardView"};
inline constexpr View<> crossYamenChatView{"game.crossyamen.CrossYamenChatView"};

// Does nothing while the event is not shown; otherwise it stores the event's entry and asks to
// come in.
inline constexpr Command<> enterCrossYamen{"game.crossyamen.CrossYamenCommand.enterCrossYamen"};
inline constexpr Command<> showMainView{"game.crossyamen.CrossYamenCommand.showMainView"};  // asks for the hall
// Run by showMainView after the detail screen has been hidden; it sends no request of its own
// there.
inline constexpr Command<> showCrossYamenView{"game.crossyamen.CrossYamenCommand.showCrossYamenView"};
inline constexpr Command<> showPreListReward{"game.crossyamen.CrossYamenCommand.showPreListReward"};
inline constexpr Command<> showListRank{"game.crossyamen.CrossYamenCommand.showListRank"};
inline constexpr Command<> showListReward{"game.crossyamen.CrossYamenCommand.showListReward"};
inline constexpr Command<> showChatView{"game.crossyamen.CrossYamenCommand.showChatView"};

inline constexpr Command<> getYxRank{"game.crossyamen.CrossYamenCommand.getYxRank"};  // of the preselection
inline constexpr Command<> getMyRank{"game.crossyamen.CrossYamenCommand.getMyRank"};  // his server's, and his own
inline constexpr Command<> getScoreRank{"game.crossyamen.CrossYamenCommand.getScoreRank"};
// After the reply the awards float up, lingquState becomes 1 and updateListReward is raised, in
// this order.
inline constexpr Command<> getAreaReward{"game.crossyamen.CrossYamenCommand.getAreaReward"};
inline constexpr Command<std::string> sendMes{"game.crossyamen.CrossYamenCommand.sendMes"};
inline constexpr Command<Id> getHistory{"game.crossyamen.CrossYamenCommand.getHistory"};  // the lines before this one

// Gives the shared hall code names under game.crossyamen, so that its views and commands for this
// event stay apart from those of another hall. The entries have to follow the order of the fields
// in HallKeys, as designated initializers demand.
inline constexpr yamen::HallKeys hallKeys{
    .seeView{"game.crossyamen.SeeView"},
    .chooseView{"game.crossyamen.ChooseView"},
    .fightView{"game.crossyamen.FightView"},
    .winView{"game.crossyamen.WinView"},
    .failedView{"game.crossyamen.FailedView"},
    .awardView{"game.crossyamen.AwardView"},
    .shopView{"game.crossyamen.ShopView"},
    .oneKeyConfirm{"game.crossyamen.OneKeyConfirm"},
    .oneKeyWin{"game.crossyamen.OneKeyWin"},
    .oneKeyFailed{"game.crossyamen.OneKeyFailed"},
    .mesView{"game.crossyamen.MesView"},
    .moreView{"game.crossyamen.MoreView"},
    .servantView{"game.crossyamen.ServantView"},
    .clickHero{"game.crossyamen.CrossYamenCommand.clickHero"},
    .pizhun{"game.crossyamen.CrossYamenCommand.pizhun"},
    .chushi{"game.crossyamen.CrossYamenCommand.chushi"},
    .showShopView{"game.crossyamen.CrossYamenCommand.showShopView"},
    .showFightView{"game.crossyamen.CrossYamenCommand.showFightView"},
    .checkWinOrFailed{"game.crossyamen.CrossYamenCommand.checkWinOrFailed"},
    .checkPopup{"game.crossyamen.CrossYamenCommand.checkPopup"},
    .seladd{"game.crossyamen.CrossYamenCommand.seladd"},
    .fight{"game.crossyamen.CrossYamenCommand.fight"},
    .getrwd{"game.crossyamen.CrossYamenCommand.getrwd"},
    .showOneKeyConfirm{"game.crossyamen.CrossYamenCommand.showOneKeyConfirm"},
    .oneKeyPlay{"game.crossyamen.CrossYamenCommand.oneKeyPlay"},
    .oneKeyOver{"game.crossyamen.CrossYamenCommand.oneKeyOver"},
    .showMesView{"game.crossyamen.CrossYamenCommand.showMesView"},
    .showMoreView{"game.crossyamen.CrossYamenCommand.showMoreView"},
    .getMoreHistory{"game.crossyamen.CrossYamenCommand.getMoreHistory"},
    .find{"game.crossyamen.CrossYamenCommand.find"},
    .showServantView{"game.crossyamen.CrossYamenCommand.showServantView"},
    .tiaozhan{"game.crossyamen.CrossYamenCommand.tiaozhan"},
    .fuchou{"game.crossyamen.CrossYamenCommand.fuchou"},
    .zhuisha{"game.crossyamen.CrossYamenCommand.zhuisha"},
};

/// The event itself is sc::kuayamen().
struct CrossYamenProxy : yamen::HallProxy {
    // Hands the hall this event's section and its rules as functions, so whether it is open, who
    // may be challenged and what his score is are worked out anew at each call.
    CrossYamenProxy();

    // Raised only after lingquState has been set to 1, so listeners can rely on that field.
    Signal<> updateListReward;  // the server's reward has been claimed

    // Read from the section at each call, so a ticket won while a screen is open counts at once;
    // any state but 1 means no ticket.
    static bool isGetTicket() { return sc::kuayamen().yuxuan.state == 1; }

    // Empty until he first goes in. It is a copy, so later changes to the list of events do not
    // reach it.
    std::optional<wire::Shdallinfo> activityInfo;  // its entry in the list of events, when he last went in
    // Each is empty until its part of the section first arrives, so check before reading; the
    // bindings on severScore and myScore fill them.
    std::optional<wire::MyKuaYamenRank> myServerRank, myScoreRank;
    // Written from two sides, by the section's lingqu and by a claim that succeeded; empty means
    // that nothing is known yet, which is not the same as 0.
    std::optional<Id> lingquState;  // the server's reward: 0 it waits, 1 claimed, 2 there is none
    // Reloaded whenever the section's chat changes, and cut to its last 20 lines when the
    // blacklist does.
    ChatChannel chatMes;
};

// Registers the hall first, then this event's screens, lists, commands and bindings.
void init(Package& package);

}  // namespace game::crossyamen
