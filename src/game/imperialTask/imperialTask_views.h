// The cabinet's events, one of them, and the dialogs over that.
#pragma once
#include "game/imperialTask/imperialTask.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/person_stage.h"
#include "gameui/parts/rank_list.h"

namespace game::imperialTask {

class ImperialTaskMainView : public Screen {
public:
    ImperialTaskMainView();

private:
    void refill();
    void showPhaseTime();

    List<Event> events_;
};

/// The seats until they are assigned, and later the ranking.
class ISubTaskView : public Screen {
public:
    ISubTaskView();

private:
    void showSeats();
    void leaveIfOver();
    void showWords(bool hasCome, const std::string& words) const;
    std::vector<Holder> leader() const;

    const bool hasSeats_;
    List<Id> seats_;
    List<wire::cabinetRwdUser> ranks_;
    PersonStage leader_{*this, "leader", {.holders = [this] { return leader(); }}};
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
