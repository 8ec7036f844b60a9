// The tomb raid: 167 layers of six cells, each of which hides a boss or a chest. Its state is sc::tomb().
#pragma once
#include <array>
#include <optional>
#include "gameui/keys.h"
#include "sc/tomb.h"
#include "sornmvc/package.h"

namespace game::gravekeeper {

inline constexpr Id eventId = 432;
inline constexpr Id layers = 167, cellsPerLayer = 6;
inline constexpr Id aliveBoss = 1, deadBoss = 3, openedBox = 4;  // visits: what the player takes a cell for
inline constexpr Id personalRank = 1, unionRank = 2;

// An "npc" is what a cell holds: a row of the table tombBoss.
inline constexpr View<> gravekeeperWaitView{"game.gravekeeper.GravekeeperWaitView"};
inline constexpr View<> graveadventureView{"game.gravekeeper.GraveadventureView"};
inline constexpr View<> gravechooseView{"game.gravekeeper.GravechooseView"};
inline constexpr View<Id, Id, Id> gravefightView{"game.gravekeeper.GravefightView"};  // cell, visit, npc
inline constexpr View<Id> gravekillAwardView{"game.gravekeeper.GravekillAwardView"};  // npc
inline constexpr View<Id, Id> graveBoxView{"game.gravekeeper.GraveBoxView"};          // cell, npc
inline constexpr View<Id> graveBoxAwardView{"game.gravekeeper.GraveBoxAwardView"};    // npc
inline constexpr View<> graveshopView{"game.gravekeeper.GraveshopView"};
inline constexpr View<> graverewardView{"game.gravekeeper.GraverewardView"};
inline constexpr View<Id> graverankView{"game.gravekeeper.GraverankView"};
inline constexpr View<Thing> thingInfoNewView{"game.gravekeeper.ThingInfoNewView"};

// These take the arguments of their views. The first three ask the server before anything opens.
inline constexpr Command<> showWaitView{"game.gravekeeper.GravekeeperCommand.showWaitView"};
inline constexpr Command<> showAdventureView{"game.gravekeeper.GravekeeperCommand.showAdventureView"};
inline constexpr Command<Id, Id, Id> showFightView{"game.gravekeeper.GravekeeperCommand.showFightView"};
inline constexpr Command<> showChooseView{"game.gravekeeper.GravekeeperCommand.showChooseView"};
inline constexpr Command<Id, Id> showOpenBoxView{"game.gravekeeper.GravekeeperCommand.showOpenBoxView"};
inline constexpr Command<Id> showBoxAwardView{"game.gravekeeper.GravekeeperCommand.showBoxAwardView"};
inline constexpr Command<> showShopView{"game.gravekeeper.GravekeeperCommand.showShopView"};
inline constexpr Command<> showRewardView{"game.gravekeeper.GravekeeperCommand.showRewardView"};
inline constexpr Command<Id> showRankView{"game.gravekeeper.GravekeeperCommand.showRankView"};

// What a dialog tells the screen behind it
inline constexpr Command<Id> upChooseJump{"game.gravekeeper.GravekeeperCommand.upChooseJump"};  // a layer
inline constexpr Command<> showNextServant{"game.gravekeeper.GravekeeperCommand.showNextServant"};

inline constexpr Command<bool> requestEnterAct{"game.gravekeeper.GravekeeperCommand.requestEnterAct"};  // only news?
inline constexpr Command<bool> requestEnterGrave{"game.gravekeeper.GravekeeperCommand.requestEnterGrave"};  // and open?
inline constexpr Command<Id> requestExplore{"game.gravekeeper.GravekeeperCommand.requestExplore"};          // a cell
inline constexpr Command<> requestBuyProbe{"game.gravekeeper.GravekeeperCommand.requestBuyProbe"};
inline constexpr Command<Id, Id, Id> requestGoProbe{"game.gravekeeper.GravekeeperCommand.requestGoProbe"};
inline constexpr Command<Id> requestOpenBox{"game.gravekeeper.GravekeeperCommand.requestOpenBox"};  // a cell
inline constexpr Command<Id> requestBuyShop{"game.gravekeeper.GravekeeperCommand.requestBuyShop"};
inline constexpr Command<Id> requestExchangeShop{"game.gravekeeper.GravekeeperCommand.requestExchangeShop"};

// The servant comes first; then the cell, or what follows when he is back.
inline constexpr Command<Id, Id> requestFightBoss{"game.gravekeeper.GravekeeperCommand.requestFightBoss"};
inline constexpr Command<Id, std::function<void()>> requestRecover{
    "game.gravekeeper.GravekeeperCommand.requestRecover"};

struct Layer {
    Id layerNum = 0;                                                   // from 1, downwards
    std::array<std::optional<wire::TombGrid>, cellsPerLayer> cells{};  // those that have been dug
};
std::vector<Layer> totalGrid();
std::string nameOf(Id npc);  // of a boss or a chest; empty when there is none
std::int64_t priceOfExplore(std::int64_t bought);

struct GravekeeperProxy : Proxy {
    Signal<Id> dug, updateJumpOne;       // this cell; to this layer
    Signal<Id, Id, Id> updateBossIsdie;  // a boss has been visited: cell, visit, npc
    Signal<> startHitEffect, hitEnded;   // a result has come; the request is over, with one or without
    Signal<> showNextServant;            // the result has been read
    Signal<> updateOpenBoxAni;
};

void init(Package& package);

}  // namespace game::gravekeeper
