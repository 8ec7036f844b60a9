// The flowers: they are won in a lottery and given to other players. Both giving and getting are ranked and rewarded.
#pragma once
#include "gameui/parts/count_picker.h"
#include "sc/events.h"

namespace game::lover {

inline constexpr Id event = 297;
inline constexpr Id flower = 343, ticket = 348;  // items
inline constexpr Id sent = 1, received = 2;

struct ItemQuestion {
    Id item = 0;
    std::string text{};  // "<1>" stands for the item and its count
    Id count = 0;
    std::function<void()> yes{}, no{};
    bool hasBox = false;  // "not again today"
};

inline constexpr View<> loverView{"game.lover.LoverView"};
inline constexpr View<> rankView{"game.lover.RankView"};
inline constexpr View<> rankRwdView{"game.lover.RankRwdView"};
inline constexpr View<> targetRwdView{"game.lover.TargetRwdView"};
inline constexpr View<> giveView{"game.lover.GiveView"};
inline constexpr View<> recordView{"game.lover.RecordView"};
inline constexpr View<CountSpec> window5View{"game.lover.Window5View"};  // how many flowers?
inline constexpr View<CountSpec> addItemView{"game.lover.AddItemView"};  // how many to buy?
inline constexpr View<ItemQuestion> window13View{"game.lover.Window13View"};

inline constexpr Command<> showView{"game.lover.LoverCommand.showView"};
inline constexpr Command<ItemQuestion> showWindow{"game.lover.LoverCommand.showWindow"};
inline constexpr Command<> sendInfo{"game.lover.LoverCommand.CS_sendInfo"};
/// The target; sent or received.
inline constexpr Command<Id, Id> getTargetRwd{"game.lover.LoverCommand.CS_getTargetRwd"};
inline constexpr Command<Id> getRank{"game.lover.LoverCommand.CS_getRank"};
inline constexpr Command<Id, Id> drawLottery{"game.lover.LoverCommand.CS_drawLottery"};  // how often; 1: ask again
inline constexpr Command<> record{"game.lover.LoverCommand.CS_record"};
/// To an id, as typed or not.
inline constexpr Command<Id, cs::Value> giveFlower{"game.lover.LoverCommand.CS_giveFlower"};
inline constexpr Command<std::string> searchPlayer{"game.lover.LoverCommand.CS_searchPlayer"};
inline constexpr Command<Id> buyItem{"game.lover.LoverCommand.CS_buyItem"};

/// What the server says stands in sc::lovehuodong().
struct LoverProxy : Proxy {
    Signal<> showPlayerInfo;      // who was searched for has arrived
    Signal<> playArm, stopTurn;   // a draw has been granted, or not
    Signal<Id> updatePlayerInfo;  // so many flowers have been given

    bool isShowTip = true;
    std::vector<Reward> won;  // by the draw that is under way

    /// Those to claim, then those to reach, then the claimed ones; the smaller first.
    std::vector<wire::Slovemubiao> targets(Id which) const;
};

std::string eventName();  // it comes under three of them

void addLottery(Package& package);
void addDialogs(Package& package);
void init(Package& package);

}  // namespace game::lover

/// The console names only the item.
template <> inline bool fromText(std::string_view text, game::lover::ItemQuestion& to) {
    to = {.text = "是否使用<1>？", .count = 1, .hasBox = true};
    return fromText(text, to.item);
}
