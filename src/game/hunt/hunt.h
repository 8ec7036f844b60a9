// The hunt: one animal after the other, each with one timed shot. No screen leads here; `showHuntView` opens it.
#pragma once
#include <optional>
#include "conf/conf.h"
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::hunt {

inline constexpr View<> huntView{"game.hunt.HuntView"};
inline constexpr View<> logListView{"game.hunt.LogListView"};
inline constexpr View<> huntShootView{"game.hunt.HuntShootView"};
inline constexpr View<> winView{"game.hunt.WinView"};
inline constexpr View<> failedView{"game.hunt.FailedView"};
inline constexpr View<> rankView{"game.hunt.RankView"};
inline constexpr View<> rankAwardView{"game.hunt.RankAwardView"};
inline constexpr View<> allServerAwardView{"game.hunt.AllServerAwardView"};

inline constexpr Command<> showHuntView{"game.hunt.HuntCommand.showHuntView"};
inline constexpr Command<> showLogList{"game.hunt.HuntCommand.showLogList"};
inline constexpr Command<> showHuntShootView{"game.hunt.HuntCommand.showHuntShootView"};
inline constexpr Command<Id> shoot{"game.hunt.HuntCommand.shoot"};  // with its grade
inline constexpr Command<> shootSound{"game.hunt.HuntCommand.shootSound"};
inline constexpr Command<> showFightResultView{"game.hunt.HuntCommand.showFightResultView"};
inline constexpr Command<> getRankInfo{"game.hunt.HuntCommand.getRankInfo"};
inline constexpr Command<> showRankAwardView{"game.hunt.HuntCommand.showRankAwardView"};
inline constexpr Command<> showServerAwardView{"game.hunt.HuntCommand.showServerAwardView"};
inline constexpr Command<Id> getAward{"game.hunt.HuntCommand.getAward"};  // a box of the whole server

Id gradeOf(float distance);  // of the cursor from the bow: from 1 to 4, the best

class HuntProxy : public Proxy {
public:
    Signal<> shoot;                            // the result of a shot has come
    Signal<> shotAnswered;                     // after that, or in its place
    Signal<> updateAnimalData, hideShootView;  // the player has seen that he has killed, or has not
    Signal<> huntClose;
    Signal<> setBoxData;  // a box has been claimed

    bool fightWin = false;                    // of the last shot
    bool isKillInReply = false;               // that is being read: it counts before a mere hit
    std::size_t logIndex = 0, logIndex2 = 0;  // where the marquees of the main and the shooting screen go on

    static const wire::HuntHdInfo& personInfo() { return sc::hunt().hunt; }
    const row::Hunt* getCurGk() const;  // none when he has passed all animals
    std::int64_t hurt() const { return fightWin ? sc::hunt().win.hurt : sc::hunt().fail.hurt; }
    Id claimableBox() const;  // 0: none
    /// The entry at the cursor, which moves on. After the last there is none, once.
    static std::optional<wire::HuntLog> getLogVo(std::size_t& cursor);
};

void init(Package& package);

}  // namespace game::hunt
