// The campaign: chapters of five outposts with eight stages each, and a boss at the end of every chapter.
//
// The player's record says how far he is: `bmap` is the chapter, `mmap` the outpost, `smap` the number of stages won,
// and `mkill` what he has taken from the next enemy already, soldiers or hit points.
#pragma once
#include <optional>
#include "sc/player.h"
#include "sornmvc/package.h"

namespace game::fight {

inline constexpr View<> fightView{"game.fight.FightView"};              // the map of the chapter
inline constexpr View<Id> fightEnemyView{"game.fight.FightEnemyView"};  // the stages of an outpost, by its number
inline constexpr View<> fightBossView{"game.fight.FightBossView"};
inline constexpr View<> fightWinView{"game.fight.FightWinView"};
inline constexpr View<> fightFailView{"game.fight.FightFailView"};
inline constexpr View<> startCopyView{"game.fight.StartCopyView"};  // a chapter begins
inline constexpr View<> chapterOpenView{"game.fight.ChapterOpenView"};

// After a hit on the boss. The callback runs when the popup has gone.
inline constexpr View<wire::UserPvbWin, Call> fightBossFightView{"game.fight.FightBossFightView"};
inline constexpr View<wire::UserPvbWin, Call> fightBossWinView{"game.fight.FightBossWinView"};

inline constexpr Command<Id, bool> showFight{"game.fight.FightCommand.showFight"};  // an outpost's number; the boss?
inline constexpr Command<> enemyfight{"game.fight.FightCommand.enemyfight"};        // asks for the next stage
inline constexpr Command<> enemyfightWinHd{"game.fight.FightCommand.enemyfightWinHd"};
inline constexpr Command<> enemyfightFailHd{"game.fight.FightCommand.enemyfightFailHd"};
inline constexpr Command<> rewardFinish{"game.fight.FightCommand.rewardFinish"};  // a stage's result has been seen
inline constexpr Command<bool> pass{"game.fight.FightCommand.pass"};              // an outpost is won; true: a chapter
inline constexpr Command<> checkGuide{"game.fight.FightCommand.checkGuide"};  // shows the beginning of a new chapter

// Sounds, for every feature that fights
inline constexpr Command<> startSound{"game.fight.start"}, winSound{"game.fight.win"}, failSound{"game.fight.fail"};

/// How far somebody with so many stages won has come: "2.米缸见底(官仓)"
std::string getPveString(Id smap);

struct FightProxy : Proxy {
    Signal<> fightStart, fightRefused;  // the request for a stage ends with one of them
    Signal<> rewardFinish;
    Signal<bool> passEffect;  // true: a whole chapter

    // What the last request of its kind has brought
    bool isWon = false;
    std::optional<wire::UserPveWin> pvewinList;
    std::optional<wire::UserPvbWin> pvbwinList;
    Id prisonerId = 0;

    static bool isBossDue();
    static bool getAutoFight();
    static std::string getRandomWords();  // a taunt; within one second it is the same
};

void init(Package& package);

}  // namespace game::fight
