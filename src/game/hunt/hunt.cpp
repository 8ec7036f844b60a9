/*
 * Sends the hunt's requests and turns the replies into signals for its screens. A shot goes out
 * with its grade; the win or fail in the reply passes through loadResult, which sets fightWin
 * before it raises HuntProxy::shoot, so listeners can ask for hurt() at once. shotAnswered then
 * follows even if no result came, which lets the shooting screen free itself.
 */
#include "game/hunt/hunt.h"
#include "conf/hunt.h"
#include "cs/hunt.h"
#include "game/hunt/hunt_views.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "gameui/keys.h"

namespace game::hunt {

// The bounds belong to the better grade: 50 gives 4, 140 gives 3, 225 gives 2 and anything beyond
// gives 1.
Id gradeOf(float distance) {
    if (distance <= 50) return 4;
    if (distance <= 140) return 3;
    return distance <= 225 ? 2 : 1;
}

const row::Hunt* HuntProxy::getCurGk() const { return conf().hunt.find(personInfo().guanka); }

Id HuntProxy::claimableBox() const {
    // The first row in the table's order that lies above the last claimed level and whose score
    // the whole server has reached.
    for (const auto& box : conf().huntRwd.rows())
        if (box.id > personInfo().rwd_level && box.score <= sc::hunt().allScore.score) return box.id;
    return 0;
}

std::optional<wire::HuntLog> HuntProxy::getLogVo(std::size_t& cursor) {
    const auto& log = sc::hunt().rwdLog;
    // With three entries the calls give entries 0, 1 and 2, then none with the cursor at 4, and
    // the next call starts over here. A log that has become shorter also restarts.
    if (cursor > log.size()) cursor = 0;
    if (++cursor > log.size()) return {};
    return log[cursor - 1];
}

static void addCommands(Package& package) {
    const auto asksFirst = [&](Command<> key, const cs::Action& action, View<> view) {
        package.command(key, [=] { newCS(action).then(view).send(); });
    };
    package.command(showHuntView, [] { newCS(cs::hunt::hunt{}).then([] { player::enterFeature(huntView); }).send(); });
    asksFirst(getRankInfo, cs::hunt::paihang{}, rankView);
    asksFirst(showRankAwardView, cs::hunt::rankRwd{}, rankAwardView);
    asksFirst(showServerAwardView, cs::hunt::allDressRwd{}, allServerAwardView);
    package.command(shoot, [](Id grade) {
        newCS(cs::hunt::play{.id = grade}).take(sc::hunt().win).end(tells(&HuntProxy::shotAnswered)).send();
    });
    package.command(showFightResultView, [] {
        if (!proxy<HuntProxy>().fightWin) return failedView.show();
        winView.show();
        floatAwards();
    });
    package.command(getAward,
                    [](Id box) { newCS(cs::hunt::jf_rwd{.id = box}).then(tells(&HuntProxy::setBoxData)).send(); });
}

static void loadResult(bool isKill) {
    auto& hunt = proxy<HuntProxy>();
    // After a kill, a fail in the same reply is passed over. The flag falls again when sc::hunt()
    // next comes in, before its fields are read.
    if (hunt.isKillInReply) return;
    hunt.fightWin = hunt.isKillInReply = isKill;
    hunt.shoot();
}

void init(Package& package) {
    addMainViews(package);
    addShootViews(package);
    addRankViews(package);
    addCommands(package);
    package.bind(sc::hunt(), [](const auto&) { proxy<HuntProxy>().isKillInReply = false; });  // before its fields
    package.bind(sc::hunt().win, [](const auto&) { loadResult(true); });
    package.bind(sc::hunt().fail, [](const auto&) { loadResult(false); });
    package.bind(sc::hunt().hunt, [](const auto& own) { proxy<time::TimeProxy>().checkTime(own.cd); });
    package.bind(sc::hunt().huntFinish, [](const auto&) {
        tip(lang("hunt.rank.shootActivityClose"));
        proxy<HuntProxy>().huntClose();
    });
}

}  // namespace game::hunt
