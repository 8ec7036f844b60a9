/*
 * Connects the treasure dig's server data with its requests and screens, and works out the order
 * of the tasks and which boxes are due an effect. New board data is passed on as updateTreasure,
 * except while the reply to a dig is being read; the dug cell is then announced by updateHoe, and
 * updateChutou follows at the end. The flag isShowWin, shared by sendDig and the binding in init,
 * keeps these two paths apart.
 */
#include "game/treasure/treasure.h"
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/treasure/treasure_views.h"
#include "gameui/parts/rules.h"

namespace game::treasure {

const wire::Swabao& TreasureProxy::wabao() { return sc::wbhuodong().wabao; }

std::vector<wire::Ssdxbtouzi> TreasureProxy::taskInfo() const {
    // A copy, so that sorting leaves the server's own list as it was. Tasks of the same state are
    // ordered by id.
    auto tasks = wabao().cfg.chutou;
    std::ranges::sort(tasks, {},
                      [](const auto& task) { return std::pair(claimOrder(reportedClaim(task.isGet)), task.id); });
    return tasks;
}

// Takes positions from 1 and gives an empty entry for those outside the board, so callers may step
// over an edge.
static wire::Swbrwd entryAt(int position) {
    const auto& board = TreasureProxy::wabao().cfg.rwd;
    return position >= 1 && position <= std::ssize(board) ? board[position - 1] : wire::Swbrwd();
}

// A row's box comes right after a cell. In the last row the left neighbour is another box, so
// those boxes end columns.
bool TreasureProxy::isRowBox(int position) const { return entryAt(position - 1).type == cell; }

bool TreasureProxy::takeLineEffect(int position) {
    if (entryAt(position).isGet == untouched) effects_.erase(position);  // the field is a new one
    if (entryAt(position).type == cell || entryAt(position).isGet != ready) return false;
    const int step = isRowBox(position) ? 1 : perRow;
    // Looks at the four entries before the box: 9, 8, 7 and 6 for a row's box at 10, or 16, 11, 6
    // and 1 for a column's box at 21.
    for (int back = 1; back < perRow; ++back)
        if (entryAt(position - back * step).isGet == untouched) return false;
    // Only the first insertion reports true, so asking again does not repeat the effect.
    return effects_.insert(position).second;
}

static void sendDig() {
    auto& treasure = proxy<TreasureProxy>();
    newCS(cs::huodong::hd296Wa{})
        .take(sc::wbhuodong().win)
        .before([&treasure] { treasure.isShowWin = true; })
        .end([&treasure] {
            treasure.isShowWin = false;
            treasure.updateChutou();
        })
        .send();
}

void init(Package& package) {
    constexpr Id id = 296;
    addBoard(package);
    addPopups(package);
    activity::onInfo(activity::types::treasure, id, [](Id) { showView(); });
    package.command(sendInfo, [] { newCS(cs::huodong::hd296Info{}).then(showView).send(); });
    package.command(getReward, [](Id task) { newCS(cs::huodong::hd296Task{.id = task}).then(floatAwards).send(); });
    package.command(getBox, [](Id box, const std::vector<Reward>& items) {
        newCS(cs::huodong::hd296Rwd{.id = box}).then([items] { getRewardView.show({.items = items}); }).send();
    });
    package.command(dig, sendDig);
    package.bind(sc::wbhuodong().wabao, [](const auto&) {
        auto& treasure = proxy<TreasureProxy>();
        if (!treasure.isShowWin) treasure.updateTreasure();
    });
    package.bind(sc::wbhuodong().win, [](const auto& win) { proxy<TreasureProxy>().updateHoe(win.chid); });
}

}  // namespace game::treasure
