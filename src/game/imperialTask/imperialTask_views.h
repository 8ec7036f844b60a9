// The cabinet's events, one of them, and the dialogs over that.
#pragma once
#include "game/imperialTask/imperialTask.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/rank_list.h"

namespace game::imperialTask {

class ImperialTaskMainView : public Screen {
public:
    ImperialTaskMainView();

private:
    void refill();
    void askForNextPhase();

    List<Event> events_;
    Countdown phase_;
};

/// It stays with the seats or with the ranking, whatever phase comes meanwhile.
class ISubTaskView : public Screen {
public:
    ISubTaskView();

private:
    void showSeats();
    void showLeader(const wire::fUserInfo& leader, bool hasCome, const std::string& words) const;

    List<Id> seats_;
    List<wire::cabinetRwdUser> ranks_;
};

struct IMyPaiQianListView : PersonPicker {
    explicit IMyPaiQianListView(Id seat);
};

struct IPaiQianAwardView : RankScreen<Dialog> {
    IPaiQianAwardView();
};

struct PopAwardView : Dialog {
    explicit PopAwardView(Id rank);
};

}  // namespace game::imperialTask
