/*
 * Keeps the player's progress per line and works out from it the next stage, the percentage and
 * the red dot. Each list from the server passes through takeProgress(), which stores the entries
 * in the proxy and sets their marks. The views read copies from the proxy. A claim goes out as a
 * request and floats its awards on the reply.
 */
#include "game/achievement/achievement.h"
#include <tuple>
#include "cs/chengjiu.h"
#include "game/achievement/achievement_views.h"
#include "gameui/keys.h"

namespace game::achievement {

// The number of claimed stages is also the index of the next one. With three stages and rwd 3,
// min(3, 2) picks the last.
std::int64_t Line::need() const {
    const auto all = stages();
    return all.empty() ? 0 : all[std::min(rwd, std::ssize(all) - 1)].need;
}

// A need of 0 or less never reaches the division unless num is smaller still.
double Line::percent() const { return isOver() || num >= need() ? 100 : 100.0 * num / need(); }

void AchievementProxy::load(const wire::ChenhJiulist& progress) {
    // Replaces the earlier entry. A negative rwd becomes 0, since need() uses it as an index.
    pool_[progress.id] = {progress.id, progress.num, std::max<Id>(0, progress.rwd)};
}

Line AchievementProxy::getLine(Id id) const {
    const auto found = pool_.find(id);
    return found == pool_.end() ? Line{id} : found->second;
}

std::vector<Line> AchievementProxy::inOrder() const {
    std::vector<Line> lines;
    for (const auto& row : conf().achieveName.rows())
        if (row.isShow) lines.push_back(getLine(row.id));
    // False sorts before true, so finished lines come last; the minus signs put high percentages
    // and, on a tie, high ids first.
    std::ranges::sort(lines, {}, [](const Line& line) { return std::tuple(line.isOver(), -line.percent(), -line.id); });
    return lines;
}

static void takeProgress(const std::vector<wire::ChenhJiulist>& list) {
    auto& lines = proxy<AchievementProxy>();
    for (const auto& progress : list) {
        // Ids without a row in the table are never stored.
        if (!conf().achieveName.find(progress.id)) continue;
        lines.load(progress);
        const Line line = lines.getLine(progress.id);
        mark(line.isReady(), line.markPath());
    }
}

void init(Package& package) {
    package.view<AchievementView>(achievementView);
    package.view<AchieveDetailView>(achieveDetailView, showAchieveDetailView);
    package.command(recvAchieve, [](Id line) { newCS(cs::chengjiu::rwd{.id = line}).then(floatAwards).send(); });
    package.bind(sc::chengjiu().cjlist, takeProgress);
}

}  // namespace game::achievement
