// The player's children: they are named, fostered and examined here, and married in game/marry.
// Everybody reads them here: `proxy<child::ChildProxy>().getChildById(id)`, `child::totalEp(record)`.
#pragma once
#include "engine/geometry.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/pictures.h"
#include "sc/family.h"
#include "sornmvc/package.h"

namespace game::child {

inline constexpr View<> childView{"game.child.ChildView"};
inline constexpr View<> childExamView{"game.child.ChildExamView"};
inline constexpr Command<Id> openChild{"game.child.ChildCommand.openChild"};  // the screen, at this young child

inline constexpr Id namesNewborn = 1, renamesMinor = 2, renamesPlayer = 3, renamesAdult = 4;
inline constexpr View<Id> reNameView{"game.child.ReNameView"};  // for one of these

// These work on the chosen child.
inline constexpr Id giveName = 1, restore = 2, examine = 3;
inline constexpr Command<Id> redBtn{"game.child.ChildCommand.redBtn"};                        // one of these
inline constexpr Command<Id> setCurrentMinorId{"game.child.ChildCommand.setCurrentMinorId"};  // by its seat, from 1
inline constexpr Command<> reName{"game.child.ChildCommand.reName"};
inline constexpr Command<Id, std::string> ok{"game.child.ChildCommand.ok"};  // namesNewborn or renamesMinor
inline constexpr Command<> foster{"game.child.ChildCommand.foster"};

inline constexpr Id fosterAll = 1, restoreAll = 2;
inline constexpr Command<Id> oneKey{"game.child.ChildCommand.oneKey"};
inline constexpr Command<> randName{"game.child.ChildCommand.randName"};
inline constexpr Command<> buyseat{"game.child.ChildCommand.buyseat"};
inline constexpr Command<> childUp{"game.child.childUp"};  // the sound of a new level

using Child = wire::SonInfo;
using Children = std::vector<Child>;
inline constexpr Id boy = 1, girl = 2;

bool isGrowing(const Child& child);  // named, and below its top level: it can be fostered
Id topLevel(const Child& child);
std::string minorIcon(const Child& child);  // in the cradle at first
std::string honorName(Id honor);            // won at the exam
std::string motherName(const Child& child);
Id motherLove(const Child& child);
engine::Colour colourOf(Id sex);  // of names

// These fit the children of other families, too.
template <class Record> std::int64_t totalEp(const Record& of) { return sumOf(of.ep); }
std::string looking(const std::string& picture, std::string_view how);  // heads "love", adults "sulk"
std::string withFace(const std::string& picture, Id who);  // each honour has six faces, and everybody keeps his
template <class Record> Id idOf(const Record& of) {
    if constexpr (requires { of.sonuid; }) return of.sonuid;
    else return of.id;
}
template <class Record> std::string adultIcon(const Record& of) {
    return withFace(getChildAdultIconUrl(of.honor, of.sex), idOf(of));
}
template <class Record> std::string headIcon(const Record& of) {
    return withFace(getChildHeadIconUrl(of.honor, of.sex), idOf(of));
}

enum class Lesson { none, learned, risen };

/// The children themselves are sc::son().sonList, in any state; proposals and candidates stand beside them.
struct ChildProxy : Proxy {
    Signal<> fosterBack;            // a lesson for one is over; who has risen stands in sc::son().win
    Signal<Lesson, Id> upTypeFunc;  // a lesson for all is over: what it has done for whoever has this seat

    const Child* getChildById(Id id) const;  // good until the next reply
    Children minorList() const;              // before the exam; the first has seat 1
    Children minorActList() const;           // those who are growing
    Children adultList1() const;             // unmarried
    Children sonMarryList() const;           // … and not promised to anybody
    Children adultList2() const;             // married, the latest wedding first
    Id musicOf(Id child) const;              // what a young one says: a row of the table "music", or 0

    Id currentMinorId = 0, namedId = 0, kejuId = 0;  // chosen; asked for a name, examined last
    Id opensAt = 1;                                  // the seat at which the screen opens next
};

void init(Package& package);

}  // namespace game::child
