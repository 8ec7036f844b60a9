// The treasure dig: hoes open the cells of a board, and a line that is dug earns the box at its end.
#pragma once
#include <optional>
#include <set>
#include "gameui/things.h"
#include "sc/events.h"
#include "sornmvc/package.h"

namespace game::treasure {

/// What somebody has got, or can get. Other events show theirs in it, too.
struct RewardList {
    std::vector<Reward> items{};
    float scale = 1;  // of the icons
    int columns = 4;
    std::string title{};              // the path of a picture; empty: "恭喜获得"
    std::string button{};             // empty: "确定"
    std::function<void()> confirm{};  // only with it is there a button to close
    std::function<void()> closed{};   // by that button
    bool onlyTips = false;            // else all icons glow
};
inline constexpr View<RewardList> getRewardView{"game.treasure.GetRewardView"};

inline constexpr Id cell = 1, silverBox = 2, goldBox = 3;  // the types of the board's entries
inline constexpr Id untouched = 0, ready = 1, done = 2;    // `isGet` of cells and boxes
inline constexpr int perRow = 5;                           // four cells and their box; the last row has only boxes

inline constexpr View<> treasureView{"game.treasure.TreasureView"};
inline constexpr View<> treasureHoeView{"game.treasure.TreasureHoeView"};
inline constexpr View<> treasureRewardView{"game.treasure.TreasureRewardView"};
inline constexpr View<std::vector<Reward>, Id> treasureBoxView{"game.treasure.TreasureBoxView"};  // with its type

inline constexpr Command<> showView{"game.treasure.TreasureCommand.showView"};
inline constexpr Command<> sendInfo{"game.treasure.TreasureCommand.sendInfo"};      // asks first
inline constexpr Command<Id> getReward{"game.treasure.TreasureCommand.getReward"};  // the hoes of a task
inline constexpr Command<Id, std::vector<Reward>> getBox{"game.treasure.TreasureCommand.getBox"};
inline constexpr Command<> dig{"game.treasure.TreasureCommand.dig"};

class TreasureProxy : public Proxy {
public:
    Signal<> updateTreasure;  // not for the reply to a dig: the board waits until its find has been seen
    Signal<Id> updateHoe;     // this cell has been dug
    Signal<> updateChutou;    // a dig has been answered, whatever came of it

    bool isShowWin = false;  // the reply to a dig is being read

    static const wire::Swabao& wabao();
    std::vector<wire::Ssdxbtouzi> taskInfo() const;  // those to claim, the open ones, the claimed ones
    bool isRowBox(int position) const;               // else it ends a column; positions count from 1
    /// True once in a run: when the box can be claimed and its whole line is dug.
    bool takeLineEffect(int position);

private:
    std::set<int> effects_{};  // those that have played
};

void init(Package& package);

}  // namespace game::treasure
