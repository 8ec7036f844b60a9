// The tomb raid: 167 layers of six cells, each of which hides a boss or a chest. Its state is sc::tomb().
#pragma once
#include <array>
#include <optional>
#include "gameui/keys.h"
#include "sc/tomb.h"
#include "sornmvc/package.h"

namespace game::gravekeeper {

inline constexpr Id eventId = 432, eventType = 40;
inline constexpr Id layers = 167, cellsPerLayer = 6;
inline constexpr Id aliveBoss = 1, closedBox = 2, deadBoss = 3, openedBox = 4;  // what the player takes a cell for
inline constexpr Id personalRank = 1, unionRank = 2;

/// The result of a hit, and who waits for it to be read.
struct HitResult {
    Id npc = 0;
    wire::Tombbosswin win{};
    std::function<void()> closed{};
};

inline constexpr View<> gravekeeperWaitView{"game.gravekeeper.GravekeeperWaitView"};
inline constexpr View<> graveadventureView{"game.gravekeeper.GraveadventureView"};
inline constexpr View<> gravechooseView{"game.gravekeeper.GravechooseView"};
inline constexpr View<Id, Id, Id> gravefightView{"game.gravekeeper.GravefightView"};  // cell, visit, npc
inline constexpr View<HitResult> gravekillAwardView{"game.gravekeeper.GravekillAwardView"};
inline constexpr View<Id, Id> graveBoxView{"game.gravekeeper.GraveBoxView"};        // cell, npc
inline constexpr View<Id> graveBoxAwardView{"game.gravekeeper.GraveBoxAwardView"};  // npc
inline constexpr View<> graveshopView{"game.gravekeeper.GraveshopView"};
inline constexpr View<> graverewardView{"game.gravekeeper.GraverewardView"};
inline constexpr View<Id> graverankView{"game.gravekeeper.GraverankView"};
inline constexpr View<Thing> thingInfoNewView{"game.gravekeeper.ThingInfoNewView"};

inline constexpr Command<> showWaitView{"game.gravekeeper.GravekeeperCommand.showWaitView"};
inline constexpr Command<> showAdventureView{"game.gravekeeper.GravekeeperCommand.showAdventureView"};
inline constexpr Command<Id> requestExplore{"game.gravekeeper.GravekeeperCommand.requestExplore"};  // a cell
inline constexpr Command<> requestBuyProbe{"game.gravekeeper.GravekeeperCommand.requestBuyProbe"};
inline constexpr Command<Id, Id, Id> requestGoProbe{"game.gravekeeper.GravekeeperCommand.requestGoProbe"};
inline constexpr Command<Id> requestOpenBox{"game.gravekeeper.GravekeeperCommand.requestOpenBox"};  // a cell
inline constexpr Command<Id> requestBuyShop{"game.gravekeeper.GravekeeperCommand.requestBuyShop"};
inline constexpr Command<Id> requestExchangeShop{"game.gravekeeper.GravekeeperCommand.requestExchangeShop"};

struct Layer {
    Id layerNum = 0;                                                   // from 1, downwards
    std::array<std::optional<wire::TombGrid>, cellsPerLayer> cells{};  // those that have been dug
};
std::vector<Layer> totalGrid();
std::string nameOf(Id npc);  // of a boss or a chest; empty when there is none
std::int64_t priceOfExplore(std::int64_t bought);

struct GravekeeperProxy : Proxy {
    Signal<> upScore, upShopList;  // the event's record has come; its offers have
    Signal<> startIsDue;           // the record has no countdown any more
    Signal<> updateExploretimes, updateMyRank;
    Signal<> updateTombInfo;   // the board is to be drawn again
    Signal<Id> dug;            // this cell
    Signal<Id> updateJumpOne;  // to this layer
    Signal<> updateFighterList, updateHurtrank, updateOpenBoxAni;

    std::optional<wire::Tombbosswin> rewardList;  // of the last hit or chest; none until its reply has brought one
};

void init(Package& package);

}  // namespace game::gravekeeper
