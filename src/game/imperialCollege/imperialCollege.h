// The imperial college: married children study at desks, gather prestige and find a chest each day.
#pragma once
#include "sc/family.h"
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::imperialCollege {

using Gains = std::vector<wire::GjzGiftList>;  // by child

inline constexpr View<> imperialCollegeView{"game.imperialCollege.ImperialCollegeView"};
inline constexpr View<Id> childrenChooseListView{"game.imperialCollege.ChildrenChooseListView"};  // for this desk
inline constexpr View<> bribeView{"game.imperialCollege.BribeView"};
inline constexpr View<Id, Id> rwdView{"game.imperialCollege.RwdView"};  // a kind of chest, for a child of this honour
inline constexpr View<Gains> allGetView{"game.imperialCollege.AllGetView"};

inline constexpr Command<> enter{"game.imperialCollege.ImperialCollegeCommand.enter"};  // asks the server first
inline constexpr Command<> showMainView{"game.imperialCollege.ImperialCollegeCommand.showMainView"};
inline constexpr Command<Id> showChildrenListView{"game.imperialCollege.ImperialCollegeCommand.showChildrenListView"};
inline constexpr Command<> showBribeView{"game.imperialCollege.ImperialCollegeCommand.showBribeView"};
inline constexpr Command<Id, Id> showRwdView{"game.imperialCollege.ImperialCollegeCommand.showRwdView"};

inline constexpr Command<> addDesk{"game.imperialCollege.ImperialCollegeCommand.addDesk"};
inline constexpr Command<Id, Id> study{"game.imperialCollege.ImperialCollegeCommand.study"};  // at a desk, a child
inline constexpr Command<Id, Id> bribe{"game.imperialCollege.ImperialCollegeCommand.bribe"};  // of a tier, for a child
inline constexpr Command<Id> getDailyRwd{"game.imperialCollege.ImperialCollegeCommand.getDailyRwd"};  // a child's chest
inline constexpr Command<Id> overWork{"game.imperialCollege.ImperialCollegeCommand.overWork"};        // frees a desk
inline constexpr Command<> getAll{"game.imperialCollege.ImperialCollegeCommand.getAll"};  // chests, or else studies

using Desk = wire::GzjList;
bool isOver(const Desk& desk);  // the study there
bool isChestReady(const Desk& desk);

/// The occupied desks are sc::gzj().list.
struct ImperialCollegeProxy : Proxy {
    Signal<> closeChoose;  // a child has sat down

    const Desk* getDeskInfoByWid(Id desk) const;  // good until the next reply
    std::vector<wire::SonInfo> getLearnableChildrenList() const;
    bool canOver() const;  // at some desk, by now
    bool canGet() const;
};

void init(Package& package);

}  // namespace game::imperialCollege
