/*
 * Connects the commands of the flower event to server requests and the replies back to the
 * screens. What the server says is read from sc::lovehuodong(), while the callbacks fire signals
 * on the one shared LoverProxy. A draw first stores its prizes there and only then reports that it
 * was granted. init registers the lottery, the dialogs and these requests, and keeps isShowTip in
 * step with the server's data.
 */
#include "game/lover/lover.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "gameui/keys.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"

namespace game::lover {

static LoverProxy& state() { return proxy<LoverProxy>(); }

std::vector<wire::Slovemubiao> LoverProxy::targets(Id which) const {
    const auto& cfg = sc::lovehuodong().love.cfg;
    // This is a copy, so the sorting below leaves the server's order alone. Any value other than
    // sent gets the receiving list.
    auto list = which == sent ? cfg.send : cfg.get;
    // The claim state decides first, then max: two claimable targets with max 50 and 10 come out
    // as 10, 50. Full ties keep the configured order.
    std::ranges::stable_sort(
        list, {}, [](const auto& target) { return std::pair(claimOrder(reportedClaim(target.isGet)), target.max); });
    return list;
}

std::string eventName() {
    const Id look = sc::lovehuodong().love.cfg.info.pindex;
    if (look == activity::looks::flowerRace) return "百花争艳";
    if (look == activity::looks::flowerGifts) return "赠花会";
    return look == event ? "花满城" : "";
}

static void draw(Id count, Id asksAgain) {
    // Both callbacks share this flag and run after draw has returned. It starts false, so a reply
    // without prizes ends in stopTurn.
    const auto isGranted = std::make_shared<bool>(false);
    const auto keep = [isGranted](const auto& prizes) {
        *isGranted = true;
        state().won = prizesOf(prizes);
    };
    newCS(cs::huodong::hd297Yao{.num = count, .tip = asksAgain})
        .take(sc::lovehuodong().win, keep)
        .end([isGranted] {
            if (*isGranted) state().playArm();
            else state().stopTurn();
        })
        .send();
}

static void give(Id count, const cs::Value& player) {
    const auto tell = [count] {
        tip(lang("lover.give_success"));
        state().updatePlayerInfo(count);
    };
    newCS(cs::huodong::hd297Send{.num = count, .fuid = player}).then(tell).send();
}

static void addRequests(Package& package) {
    using namespace cs::huodong;
    package.command(sendInfo, [] { newCS(hd297Info{}).then(showView).send(); });
    package.command(drawLottery, draw);
    package.command(giveFlower, give);
    package.command(record, [] { newCS(hd297Log{}).then(recordView).send(); });
    package.command(searchPlayer, [](const std::string& id) {
        // The signal carries no data; whoever listens reads the player from fUInfo.
        const auto show = [](const auto&) { state().showPlayerInfo(); };
        newCS(hd297Guid{.fuid = id}).take(sc::lovehuodong().fUInfo, show).send();
    });
    package.command(
        buyItem, [](Id count) { newCS(hd297Buy{.num = count}).then([] { tip(lang("lover.buy_success")); }).send(); });
    package.command(getRank, [](Id which) {
        if (which == sent) newCS(hd297SRank{}).send();
        if (which == received) newCS(hd297GRank{}).send();
    });
    package.command(getTargetRwd, [](Id target, Id which) {
        if (which == sent) newCS(hd297Sget{.id = target}).then(floatAwards).send();
        if (which == received) newCS(hd297Gget{.id = target}).then(floatAwards).send();
    });
}

void init(Package& package) {
    addLottery(package);
    addDialogs(package);
    addRequests(package);
    package.view<CountPicker>(window5View);
    package.view<CountPicker>(addItemView);
    activity::onInfo(activity::types::lover, event, [](Id) { showView(); });

    package.bind(sc::lovehuodong().love, [](const auto& love) { state().isShowTip = love.tip == 1; });
}

}  // namespace game::lover
