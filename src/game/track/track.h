// Four festivals in which the player moves along a track, one step or ten at a time: two outings, the repair of a dam,
// and the race of dragon boats. They are one code; `Track` says where they differ.
#pragma once
#include "gameui/parts/rules.h"
#include "gameui/parts/twins.h"
#include "gameui/price.h"
#include "gameui/things.h"
#include "sornmvc/package.h"

namespace game::track {

inline constexpr Id rainyOuting = 332, springOuting = 336, dam = 333, boats = 339;  // the events
enum class Kind { outing, dam, boat };  // only outings have rankings and raised rates; boats take gold alone

struct Track {
    Id id, type;
    Kind kind;
    std::string_view package, commands, opening, view;  // of which its keys are made
    std::string_view layout, backdrop, help{};
    Id ticket = 0;                     // an item
    std::string_view points, tenMore;  // text keys

    Key keyOf(std::string_view view) const;        // "game.qingMing.BoxPreView"
    Key commandOf(std::string_view method) const;  // "game.qingMing.QingMingCommand.goStep"
    template <class... A> void show(std::string_view name, const A&... arguments) const {
        View<A...>{keyOf(name)}.show(arguments...);
    }
};
const Track& trackOf(Id event);

struct Box {
    Id id = 0, need = 0;
    Claim state = Claim::locked;
    std::vector<Reward> rewards{};
};
struct Drop {
    Id id = 0;
    Reward reward{};
    bool isRaised = false;
};

/// What the server says, in one form for all four.
struct State {
    std::int64_t start = 0, end = 0;
    std::int64_t progress = 0, points = 0, tickets = 0;  // progress: metres, or dams
    std::int64_t price = 0, ten = 0;                     // gold for one; for ten steps so many tickets, or so much gold
    std::int64_t repaired = 0, damSize = 0;              // of the dam that is being worked on
    std::int64_t raises = 0, toNextRaise = 0;
    double raise = 0;  // per cent
    std::vector<Box> boxes{};
    std::vector<Drop> drops{};
    std::vector<Reward> won{};
    std::vector<wire::ExchangeList> shop{};
    std::vector<wire::Scbhdrwd> tiers{};
};
State stateOf(const Track& track);
Texts newsOf(const Track& track);  // what others have found

struct Advance {
    Id steps = 1;
    bool withGold = false;
    bool earnsRaise = false;
    std::vector<Reward> won{};  // once it has been granted
};

/// Every shown screen hears these; only one of the four is ever open.
struct TrackProxy : Proxy {
    Signal<> claimed, upPro;  // a box; a rate has been raised
    Signal<Advance> moveBg;
    bool isGoing = false;  // a request to advance is out
};

bool endTip(const Track& track);  // says so if the event is over
void goStep(const Track& track, Id steps, bool withGold);
void showStepRwd(const Track& track, const Advance& advance);  // once it has been shown
Price goldFor(const Track& track, const Advance& advance);     // none when it is paid with tickets
void buyItem(const Track& track, Id steps);                    // tickets for so many
void showRawardView(const Track& track);
void incPro(const Track& track, Id drop);
void getBoxRwd(const Track& track, Id box);
void exchangeRwd(const Track& track, Id row);
void showExchangeView(const Track& track);
void showRankView(const Track& track);
void showRewardRankView(const Track& track);

/// The view's constructor takes the address of the track before the arguments of its key.
template <class V, class... A> void addView(const Track& track, std::string_view name) {
    addTwinView<V>(View<A...>{track.keyOf(name)}, track);
}
void addScreen(const Track& track);
void addDialogs(const Track& track);

void initQingMing(Package& package);
void initZbmz(Package& package);
void initLaborDay(Package& package);
void initDragonBoat(Package& package);

}  // namespace game::track
