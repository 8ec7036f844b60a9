// Tasks from the emperor's cabinet: players send up to five servants to an event, and are paid by their rank in it.
#pragma once
#include <optional>
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::imperialTask {

inline constexpr View<> imperialTaskMainView{"game.imperialTask.ImperialTaskMainView"};
inline constexpr View<> iSubTaskView{"game.imperialTask.ISubTaskView"};  // the seats or the ranking of one
inline constexpr View<Id> iMyPaiQianListView{"game.imperialTask.IMyPaiQianListView"};  // who shall take this seat?
inline constexpr View<> iPaiQianAwardView{"game.imperialTask.IPaiQianAwardView"};      // what each rank gets
inline constexpr View<Id> popAwardView{"game.imperialTask.PopAwardView"};  // what the player got, at this rank

struct Dispatch {
    Id seatid = 0;
    std::vector<Id> heroIds{};         // as they were picked
    std::function<void()> callFunc{};  // once they have gone
};

inline constexpr Command<> getTaskList{"game.imperialTask.ImperialTaskCommand.getTaskList"};    // and opens the events
inline constexpr Command<Id> getTaskInfo{"game.imperialTask.ImperialTaskCommand.getTaskInfo"};  // opens this event
inline constexpr Command<Dispatch> paiQianSure{"game.imperialTask.ImperialTaskCommand.paiQianSure"};  // asks first
inline constexpr Command<> showImperialTaskView{"game.imperialTask.ImperialTaskCommand.showImperialTaskView"};
inline constexpr Command<> showISubTaskView{"game.imperialTask.ImperialTaskCommand.showISubTaskView"};
inline constexpr Command<> showIPaiQianAwardView{"game.imperialTask.ImperialTaskCommand.showIPaiQianAwardView"};
inline constexpr Command<Id> showIMyPaiQianListView{"game.imperialTask.ImperialTaskCommand.showIMyPaiQianListView"};
/// Only if there is a reward to tell of.
inline constexpr Command<> showPopAwardInfo{"game.imperialTask.ImperialTaskCommand.showPopAwardInfo"};

using Event = wire::CabinetInfoList;
inline constexpr Id dispatching = 1, lastOpenPhase = 3;  // in later phases the events are being settled

struct Award {
    std::int64_t exp = 0, zzexp = 0;
};

/// The phase and its events are sc::cabinet().info.
struct ImperialTaskProxy : Proxy {
    Signal<> upInfo;

    Event curTask{};                          // the one that was opened last
    bool hasSeats = false, hasRanks = false;  // they have ever come
    bool hasAward = false;                    // that the player has not been told of

    bool isOpen() const;                          // `curTask` still has seats to take
    std::optional<Award> awardOf(Id rank) const;  // in it
    Id getPaiQianItem() const;                    // what a seat there costs
    static Id getAwardRankIndex();                // the player's rank there; 0: none
};

void init(Package& package);

}  // namespace game::imperialTask
