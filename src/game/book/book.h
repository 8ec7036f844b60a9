// The academy: servants study at desks until their time is up.
#pragma once
#include <optional>
#include "sc/household.h"
#include "sornmvc/package.h"

namespace game::book {

inline constexpr View<> bookView{"game.book.BookView"};
inline constexpr View<Id> bookChooseView{"game.book.BookChooseView"};  // for a desk; they count from 1
inline constexpr View<> studySetChooseView{"game.book.StudySetChooseView"};

struct Student {
    Id servant = 0, desk = 0;
};
inline constexpr Command<Id> showChooseView{"game.book.BookCommand.showChooseView"};
inline constexpr Command<Student> start{"game.book.BookCommand.start"};
inline constexpr Command<Id> over{"game.book.BookCommand.over"};  // collects the study of a desk
inline constexpr Command<> allOver{"game.book.BookCommand.allOver"};
inline constexpr Command<> buyDesk{"game.book.BookCommand.buyDesk"};

// One key fills all free desks, with the servants of the study set first.
inline constexpr Command<> oneKeyStudy{"game.book.BookCommand.oneKeyStudy"};
inline constexpr Command<> getStudySetInfo{"game.book.BookCommand.getStudySetInfo"};  // and opens it
inline constexpr Command<> showStudySetChooseView{"game.book.BookCommand.showStudySetChooseView"};
/// Saves the study set. The callback runs when that has been granted.
inline constexpr Command<std::vector<Id>, std::function<void()>> studySet{"game.book.BookCommand.studySet"};

struct BookProxy : Proxy {
    static Id getDeskNum() { return sc::school().base.desk; }
    static Id getLearningNums();                       // desks that are taken, also by a study that has ended
    static bool getLearnState(Id servant);             // he sits at one
    static std::optional<std::int64_t> getNeedCash();  // gold for one more desk; none at ten
    static bool isOneKeyUnlocked();
};

void init(Package& package);

}  // namespace game::book
