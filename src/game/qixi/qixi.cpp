/*
 * Carries the festival's requests to the server and hands the results to the views. Replies land
 * in sc::qxhuodong(), and the bindings in init copy the prize lists into QixiProxy and announce a
 * picked lantern. Rankings, tiers and exchange are the common screens of seasons, filled here with
 * this event's data. For released lanterns the order counts: release stores won and points first
 * and fires qixiAnimtionX last, because the river's animation and the result dialog read them from
 * the proxy.
 */
#include "game/qixi/qixi.h"
#include "conf/reward_kinds.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/player/player.h"
#include "game/seasons/seasons.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/reward_dialog.h"

namespace game::qixi {

static QixiProxy& state() { return proxy<QixiProxy>(); }

// Built anew for each view that opens. The end of the day is a function, so it follows later
// updates from the server.
static seasons::DailyRanking ranking() {
    return {.event = event,
            .backdrop = "qixi",
            .score = lang("qixi.zhufu"),
            .standings = seasons::standingsOf(sc::qxhuodong()),
            .tiers = sc::qxhuodong().cfg.rwd,
            .dayEnd = [] { return sc::qxhuodong().cfg.today.next; },
            .ask = qixiRankShow,
            .view = qixiRankView,
            .hasBlessings = true};
}

static seasons::ExchangeSpec exchange() {
    // This has to stay a reference. The functions below run after this call has returned and reach
    // the server's data through it; a local copy would be gone by then.
    const auto& qixi = sc::qxhuodong();
    return {.offers = [&] { return seasons::offersOf(qixi.cfg.exchange, "qixi.jfZhi", qixi.user.exchange); },
            .points = [&] { return lang("qixi.zhufu") + "：" + toText(qixi.user.hd_score); },
            .exchange = [](Id row) { activity::exchangeProp(event, row); }};
}

static bool releaseTenMore() {
    qixiPlay(tenLanterns);
    return true;
}

namespace {
struct QixiRankView : seasons::DailyRanks {
    explicit QixiRankView(Id tab) : DailyRanks(ranking(), tab) {}
};
struct QixiRewardRankView : seasons::DailyTiers {
    QixiRewardRankView() : DailyTiers(ranking()) {}
};
struct QixiExchangeView : seasons::Exchange {
    QixiExchangeView() : Exchange(exchange()) {}
};
struct QixiRewardView : RewardDialog {
    // Every number but mysteryGift shows the prizes of the lanterns.
    explicit QixiRewardView(Id list)
        : RewardDialog({.rewards = list == mysteryGift ? state().gift : state().prizes,
                        .grid = {.perLine = 5, .cell = {115, 115}, .scale = 0.9f}}) {}
};
struct QixiGetRewardView : RewardDialog {
    // The rewards are taken from won while the dialog is being built, so release must have stored
    // them before it is shown.
    QixiGetRewardView()
        : RewardDialog({.title = "获得奖励",
                        .rewards = state().won,
                        .grid = {.perLine = 5, .cell = {115, 115}, .scale = 0.9f},
                        .again = "再放十盏",
                        .repeat = releaseTenMore,
                        .price = always(priceOfTen)}) {}
};

class ActSkinView : public Screen {
public:
    ActSkinView() : Screen("activity.actSkinView") {
        on("more", [] {
            // One button does two things: once enough has been paid it claims the skin, until then
            // it leads to the purchase of gold. draw chooses the label by the same test, so label
            // and action agree.
            if (isEarned()) getQixiSkin();
            else player::goldBuy();
        });
        draws([this] { draw(); });
    }

private:
    static bool isEarned() { return sc::qxhuodong().user.cz.money >= sc::qxhuodong().cfg.cz_money; }

    void draw() const {
        const auto& paid = sc::qxhuodong().user.cz;
        at("money").text(toText(paid.money));
        at("rs").text(toText(sc::qxhuodong().cfg.cz_money));
        at("moreBtn").text(lang(isEarned() ? "task.lingqv" : "activity.noget"));
        // A claimed skin takes the button away and puts the stamp in its place.
        const bool isClaimed = paid.rwd == 1;
        at("moreBtn").visible(!isClaimed);
        showStamp(at("finishImg"), isClaimed);
    }
};
}  // namespace

/// They float; what else ten lanterns have brought is shown in a dialog.
static std::vector<Reward> pointsOf(const std::vector<wire::ItemInfo>& items) {
    constexpr Id blessingPoints = 55;
    auto points = rewards(items);
    // Kind and id must both match: an item that happens to have the id 55 is removed as well.
    std::erase_if(points, [](const Reward& one) { return one.kind != reward::resource || one.id != blessingPoints; });
    return points;
}

// A reward without a name in the configuration is logged and left out, so the dialogs never show a
// nameless one.
static std::vector<Reward> known(const std::vector<wire::ItemInfo>& items) {
    std::vector<Reward> list;
    for (const Reward& reward : rewards(items))
        if (thingOf(reward).name.empty()) sornWarn("道具配置不存在id:" + toText(reward.id));
        else list.push_back(reward);
    return list;
}

static void release(Id lanterns) {
    // The lists have different sources: won comes from the event's own result, points from the
    // general message of gains. That message is therefore named first in the chain below.
    const auto show = [lanterns](const wire::QxWin& win) {
        state().won = known(win.items);
        state().points = pointsOf(sc::msgwin().items);
        // Ten lanterns show their gains in a dialog, so the gathered awards are thrown away here,
        // and the river floats the points alone. A single lantern has no dialog, and its awards
        // float at once.
        if (lanterns == tenLanterns) dropAwards();
        else floatAwards();
        // Last, because the listener copies the points the moment this fires.
        state().qixiAnimtionX(lanterns);
    };
    newCS(cs::huodong::hd343play{.id = lanterns}).take(sc::msgwin()).take(sc::qxhuodong().win, show).send();
}

static void addCommands(Package& package) {
    using namespace cs::huodong;
    package.command(qixidata, [] { newCS(hd343Info{}).send(false); });
    package.command(qixibless,
                    [](const std::string& text, Id type) { newCS(hd343AddBless{.bless = text, .type = type}).send(); });
    package.command(qixiPlay, release);
    package.command(qixiGetLantern, [](Id type) {
        // The scroll isn't opened from here: the binding of win in init sees the new lamp and
        // fires initQiXiData. Only the gains float from here.
        newCS(hd343getLantern{.type = type}).take(sc::qxhuodong().win).then(floatAwards).send();
    });
    package.command(qixigetGif, [] { newCS(hd343GetGift{}).then(floatAwards).send(); });
    package.command(getQixiSkin, [] { newCS(hd343GetRwd{}).then(floatAwards).send(); });
    package.command(qixiRankShow, [](Id kind) { newCS(hd343Paihang{.type = kind}).send(); });
    package.command(qixiWriteZhufu, tells(&QixiProxy::writeZhufu));
}

void init(Package& package) {
    // These two views are hidden in unnamed namespaces of their own files, so they can be
    // registered only from there.
    addScreen(package);
    addPicking(package);
    package.view<ActSkinView>(actSkinView);
    package.view<QixiRankView>(qixiRankView);
    package.view<QixiRewardRankView>(qixiRewardRankView, qixiRankRewardShow);
    package.view<QixiExchangeView>(qixiExchangeView, qixiExchangeShow);
    package.view<QixiRewardView>(qixiRewardView, qixiRewardShow);
    package.view<QixiGetRewardView>(qixiGetRewardView);
    addCommands(package);
    activity::onInfo(activity::types::seasonal, event, [](Id) { qiXiView.show(); });

    package.bind(sc::qxhuodong(), [](const auto& qixi) {
        // An update without prizes leaves the stored list alone, so the preview doesn't go blank.
        // The same holds for the gift.
        if (!qixi.cfg.rand_get.empty()) state().prizes = known(qixi.cfg.rand_get);
        if (!qixi.cfg.shenmi.empty()) state().gift = known(qixi.cfg.shenmi);
        proxy<time::TimeProxy>().checkTime(qixi.cfg.today);
    });
    package.bind(sc::qxhuodong().win, [](const auto& win) {
        // The result of a release comes through the same field. A lamp of type 0 means that none
        // was picked, and no scroll may open for it.
        if (win.lamp.type != 0) state().initQiXiData();
    });
}

}  // namespace game::qixi
