// The hall of the college, and its dialogs.
#pragma once
#include "game/imperialCollege/imperialCollege.h"
#include "gameui/parts/free_button.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/seat_hall.h"
#include "gameui/parts/summary_grid.h"

namespace game::imperialCollege {

// The hall itself: the seats are left to `hall_`, while this class keeps the two buttons up to
// date.
class ImperialCollegeView : public Screen {
public:
    ImperialCollegeView();

private:
    void showButtons() const;

    SeatHall hall_;
};

// Lists the children who may study, sorted by one of two keys, for the desk given at construction.
class ChildrenChooseListView : public PersonPicker {
public:
    explicit ChildrenChooseListView(Id desk);

private:
    std::vector<PersonRow> rows(Id desk) const;
    PickSort sortBy(bool honor);

    bool byHonor_ = false, isDown_ = true;  // or by intellect
};

// Offers three tiers of bribe for one child who sits at a desk.
class BribeView : public Dialog {
public:
    BribeView();

private:
    void refill();
    PersonRow rowOf(const Desk& desk);
    void offer(Id tier, bool isFree) const;

    // 0 means that nobody is chosen, and then no bribe is sent.
    Id chosen_ = 0;  // a child
    List<PersonRow> students_{*this, "listView", "imperialCollege/supervisorItem2", fillPerson};
    // A deque leaves its elements in place as it grows at the end, so the first button does not
    // move when the second is added.
    std::deque<FreeButton> freeTiers_{};
};

struct RwdView : RewardDialog {
    RwdView(Id chest, Id honor);
};

struct AllGetView : SummaryGrid {
    explicit AllGetView(const Gains& gains);
};

}  // namespace game::imperialCollege
