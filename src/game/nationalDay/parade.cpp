// The parade of the eight banners: each day eight servants are called, and whoever has them sends them.
#include <cmath>
#include <numbers>
#include "conf/conf.h"
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/nationalDay/page.h"
#include "game/seasons/seasons.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/person_picker.h"
#include "sc/qixi.h"
#include "sornmvc/latest.h"

namespace game::nationalDay {

// Shows the eight banners, lets the player send servants and keeps count of the requests. Server
// data fills Sent, and a draw compares it with state().dispatched, what was drawn last, to find
// who has to march in. MyDispatchView sends one request per chosen servant; when all are granted,
// the parade is fetched anew and the picker hidden. Closing the picker raises initParadeArmy,
// which makes the screen draw what it held back. An alarm meanwhile follows the hour of the day,
// which decides whether anyone may be sent.
static constexpr int banners = 8;

namespace {
/// Who has been sent arrives inside the player's record or beside it: the later one counts.
struct Sent : Proxy {
    std::vector<Id> servants;
    // Both start again from 0 with the first request of a batch, and are compared with the size of
    // that batch.
    Id granted = 0, ended = 0;  // of the requests for those who are on their way
};
}  // namespace

static const std::vector<Id>& sent() { return proxy<Sent>().servants; }
static bool holds(const std::vector<Id>& list, Id id) { return std::ranges::count(list, id) > 0; }
static std::vector<wire::heroId> calledToday() { return latest(sc::bqhuodong().rand, &wire::heroId::id, banners); }
static const servant::ServantRecord* owned(Id id) { return proxy<servant::ServantProxy>().getServantById(id); }

// Servants the player does not own add nothing.
static std::int64_t powerOf(const std::vector<Id>& servants) {
    std::int64_t sum = 0;
    for (const Id id : servants)
        if (const auto* servant = owned(id)) sum += servant->totalEp;
    return sum;
}

namespace {
class ParadeArmyView : public Page {
public:
    explicit ParadeArmyView(bool isFromHub);

private:
    void draw();
    void drawSlot(const Node& slot, Id id) const;
    void march(const Node& slot, Id id, double delay);
    void awaitNewDay();
    void checkPhase();
    void showButtons(bool dispatch, bool servants) const;
    void showPower(std::int64_t power) const;

    static int dayOfMonth() { return process().clock.dateOf(now()).day; }

    // The day the screen last took into account; awaitNewDay compares it with the clock.
    int day_ = dayOfMonth();
    std::string refusal_;  // why nobody may be sent now
    engine::Alarm phases_;
};
}  // namespace

ParadeArmyView::ParadeArmyView(bool isFromHub) : Page("nationalDay.paradeArmyView", isFromHub) {
    on("help", [] { help::showHelp("paradeArmy"); });
    on("dispatch", [this] {
        if (refusal_.empty()) myDispatchView.show();
        else tip(refusal_);
    });
    on("servants", servant::showForParade);
    on("rankReward", nationalRewardRankView);
    on("rank", [] {
        // Asked here because this ranking sets asksAtOpening to false. All three tabs are
        // requested, whichever the player turns to.
        for (const Id kind : {seasons::today, seasons::allDays, seasons::history}) getYueZhenRank(kind);
        nationalRankView.show(0);
    });
    draws([this] {
        // A draw would also record the newcomers as drawn, and their march would be over before
        // the picker closed.
        if (!myDispatchView.isShown()) draw();  // nobody marches behind it
    });
    listen(state().initParadeArmy, [this] { draw(); });
}

void ParadeArmyView::draw() {
    const auto called = calledToday();
    // Returns before dispatched is touched, so a draw without data does not count as the first
    // one.
    if (called.empty()) return;
    // Takes what was drawn last and records the present state in one step. At the very first draw
    // there is nothing to compare with, so those already sent simply stand there and nobody
    // marches.
    const auto before = std::exchange(state().dispatched, sent());
    at("marchers").clear();
    std::vector<std::pair<Node, Id>> newcomers;
    for (int i = 0; i < banners; ++i) {
        const Node slot = at("slot" + toText(i + 1));
        // With fewer than eight called, the remaining slots get 0 and are drawn as nobody's.
        const Id id = i < std::ssize(called) ? called[i].id : 0;
        drawSlot(slot, id);
        // Each newcomer is put at a random place among those found so far, so they do not march in
        // the order of the slots.
        if (before && holds(sent(), id) && !holds(*before, id))
            newcomers.insert(newcomers.begin() + process().random.between(0, std::ssize(newcomers)), {slot, id});
    }
    // With newcomers the old sum is shown first and each adds his own power on arrival: from 1000,
    // servants of 200 and 300 lead to 1500 in two steps. Without newcomers the full sum appears at
    // once.
    showPower(newcomers.empty() ? powerOf(sent()) : state().power);
    // The sparks start 0.5 apart: 0, 0.5, 1 and so on.
    for (int turn = 0; const auto& [slot, id] : newcomers) march(slot, id, 0.5 * turn++);

    // draw() runs many times in the life of the screen, but one alarm is enough.
    if (!phases_.running())
        phases_ = body_.every(10, [this] {
            // The phase is checked before refusal_ is read, so a picker still open when the hours
            // of sending end is closed on the same tick.
            awaitNewDay();
            checkPhase();
            if (!refusal_.empty()) myDispatchView.hide();
        });
    // Has to follow showPower above: outside the hours of sending it replaces the sum with the
    // figure from the server.
    checkPhase();
    if (const auto& entry = activity::entryOf(parade); entry.id)
        at("datetxt").text(windowText(entry.sTime, entry.eTime));
}

void ParadeArmyView::drawSlot(const Node& slot, Id id) const {
    const auto* servant = owned(id);
    // Being sent also requires owning the servant, which is what allows reading his dress below. A
    // servant in exile is neither sent nor free, so his badge stays grey without a glow.
    const bool isSent = servant && holds(sent(), id), isFree = servant && !isSent && !servant->isExiling;
    const auto* row = conf().hero.find(id);
    slot.at("name").text(row ? row->name : lang("nationalDay.nobody"));
    slot.at("glow").visible(isFree);
    slot.at("badge").visible(!isSent).grey(!isFree);
    slot.at("face").visible(isSent);
    if (isSent) slot.at("face").image(servantIcon(id, servant->dress, true));
}

/// A spark gathers on his banner and carries his power to the drum.
void ParadeArmyView::march(const Node& slot, Id id, double delay) {
    const Node field = at("marchers");
    // The banner and the drum may have different parents, so both places go through the stage into
    // the coordinates of the field where the spark flies.
    const auto placeOf = [&](const Node& node) { return field.fromStage(node.parent().toStage(node.place())); };
    const Point from = placeOf(slot), to = placeOf(at("exchangePos"));
    // The x distance comes first, so the angle is measured from the y axis: a target straight
    // along y gives 0, one straight along positive x gives 90.
    const float heading = std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi_v<float>;
    const auto spark = field.add(animation("paradeSpark")).place(from.x, from.y).visible(false).as<Animation>();
    const auto strike = [this, spark, id, movement = moves()] {
        spark.play("strike").turn(0);
        // Adds to the power as it stands at the moment of the strike, so sparks that arrive one
        // after another build up the sum.
        showPower(state().power + powerOf({id}));
    };
    // Each movement starts the next when it ends: gathering leads to the flight, the flight's last
    // step calls strike, and the end of the strike removes the spark.
    spark.onEvent([=](const Animation::Event& event) {
        if (event.kind != Animation::Event::Kind::ended) return;
        if (event.movement == "strike") return spark.remove();
        if (event.movement != "gather") return;
        spark.play("fly").turn(heading).run(engine::inTurn({engine::moveTo(0.2, to), engine::call(strike)}));
    });
    // Hidden until its turn, so waiting sparks do not show on the banners.
    spark.after(delay, [spark] { spark.play("gather").visible(true); });
}

void ParadeArmyView::awaitNewDay() {
    // Once the event's showTime has passed, a new day brings no new call.
    if (day_ == dayOfMonth() || now() >= activity::entryOf(parade).showTime) return;
    // Set before the request, so the next tick does not ask again while the answer is on its way.
    day_ = dayOfMonth();
    showParadeArmy({.isShown = true});
}

void ParadeArmyView::checkPhase() {
    constexpr int dispatch = 9, contest = 20, evening = 22;  // the hours at which they begin
    // Cleared first, so an earlier refusal does not outlast its phase; without an entry for the
    // parade it stays empty.
    refusal_.clear();
    showButtons(at("frward").visible(), true);
    const auto& entry = activity::entryOf(parade);
    if (!entry.id) return;
    const int hour = process().clock.dateOf(now()).hour;
    // The last 86400 seconds before showTime count as over: with 86400 left sending is still
    // possible, with 86399 no longer. Sending runs from 9:00 up to, but not including, 20:00.
    const bool isOver = entry.showTime - now() < 86400, maySend = !isOver && hour >= dispatch && hour < contest;
    const char* phase = isOver            ? "activity.end"
                        : hour < dispatch ? "nationalDay.zhunbeiqi"
                        : hour < contest  ? "nationalDay.paiqianqi"
                        : hour < evening  ? "nationalDay.duibiqi"
                                          : "nationalDay.activityend";
    at("phase").text(lang(phase));
    // At 8 both buttons show, at 12 only the one for sending, at 21 only the one for the servants,
    // and at 23 both again.
    showButtons(isOver || hour < contest || hour >= evening, !maySend);
    if (maySend) return;
    refusal_ = lang(isOver ? "act.baiFu.actOver" : "nationalDay.notInDispth");
    showPower(sc::bqhuodong().user.shili);
}

/// One alone stands in the middle.
void ParadeArmyView::showButtons(bool dispatch, bool servants) const {
    const Node right = at("frward").visible(dispatch), left = at("bishi").visible(servants);
    // Reckoned from the layout, not from the current places, so repeated calls give the same spot.
    // Buttons laid out at 200 and 400 share a middle of 300.
    const float middle = (right.laidOut().place.x + left.laidOut().place.x) / 2;
    for (const Node& button : {right, left})
        button.place(dispatch && servants ? button.laidOut().place.x : middle, button.place().y);
}

void ParadeArmyView::showPower(std::int64_t power) const {
    // Kept in the proxy, because the next draw starts from it and each strike adds to it.
    state().power = power;
    at("power").text(lang("nationalDay.eightTotalEp") + "\n" + toText(power));
}

// ---- who shall go?

static std::vector<PersonRow> available() {
    std::vector<PersonRow> rows;
    for (const auto& called : calledToday()) {
        const auto* servant = owned(called.id);
        const bool isSent = holds(sent(), called.id);
        // A servant in exile is left out unless he has already been sent; then his row stays, with
        // its mark.
        if (!servant || (servant->isExiling && !isSent)) continue;
        rows.push_back({.id = called.id,
                        .face = servantFace(called.id),
                        .name = servant->name,
                        .mark = isSent ? "已派遣" : "",
                        .lines = {{"总属性：", toText(servant->totalEp)}}});
    }
    return rows;
}

namespace {
class MyDispatchView : public PersonPicker {
public:
    MyDispatchView() : PersonPicker(describe()) {
        const std::size_t count = available().size();
        // The rows include those already sent, so equal counts mean nobody is left to send: 6 rows
        // with 6 sent disable the button, 6 with 4 sent enable it.
        buttonClickEnabled(at("okBtn").visible(count > 0), count != sent().size());
        listen(state().dispatchEnded, [this] { buttonClickEnabled(at("okBtn"), true); });
        // The parade did not draw while the picker was open; this makes it catch up and lets the
        // newcomers march.
        whenGone(initParadeArmy);
    }

private:
    PersonPickerSpec describe() {
        const auto total = [](const std::vector<Id>& chosen) { return "#D总属性：#G" + toText(powerOf(chosen)); };
        return {.title = "派遣门客",
                .header = "今日点到的门客，派出后不能召回",
                .empty = "今日点到的门客都不在府中",
                .rows = available,
                .several =
                    SeveralSpec{.most = banners,
                                .chosen = sent(),
                                .giveBack = false,
                                .order = SeveralSpec::Order::newestFirst,
                                .total = total,
                                .done = [this](std::vector<Id> chosen, const Call&) { dispatch(std::move(chosen)); }}};
    }

    void dispatch(std::vector<Id> chosen) {
        // The picker starts with those already sent as chosen and may hand them back, so they are
        // dropped before anything is requested.
        std::erase_if(chosen, [](Id id) { return holds(sent(), id); });
        if (chosen.empty()) return tip("请选择要派遣的门客");
        // Disabled before the requests go out, so a second tap cannot send the same servants
        // again. dispatchEnded enables it once every request has ended.
        buttonClickEnabled(at("okBtn"), false);
        // Numbers run from 1 to the size of the batch; sendServant relies on the first being 1 to
        // reset its counts.
        for (Id number = 1; const Id servant : chosen) dispHeroArr(servant, number++, std::ssize(chosen));
    }
};
}  // namespace

static seasons::DailyRanking ranking() {
    return {.event = parade,
            .backdrop = "parade",
            .score = "势力",
            .standings = seasons::standingsOf(sc::bqhuodong()),
            .tiers = sc::bqhuodong().user.rwd,
            .dayEnd = [] { return midnightAfter(now()); },
            .ask = getYueZhenRank,
            .view = nationalRankView,
            .hasServers = false,
            .asksAtOpening = false};
}

namespace {
struct NationalRankView : seasons::DailyRanks {
    explicit NationalRankView(Id tab) : DailyRanks(ranking(), tab) {}
};
struct NationalRewardRankView : seasons::DailyTiers {
    NationalRewardRankView() : DailyTiers(ranking()) {}
};
}  // namespace

// The list is replaced, not merged, so an empty one from the server clears it.
static void keepSent(const std::vector<wire::HeroInfo1>& list) {
    auto& servants = proxy<Sent>().servants;
    servants.clear();
    for (const auto& servant : latest(list, &wire::HeroInfo1::id)) servants.push_back(servant.id);
}

static void sendServant(Id servant, Id number, Id all) {
    auto& batch = proxy<Sent>();
    if (number == 1) batch.granted = batch.ended = 0;
    const auto granted = [&batch, all] {
        // Reached only if every request of the batch is granted. If one of three is refused,
        // granted stops at 2 and nothing is fetched, while ended still reaches 3 and frees the
        // button.
        if (++batch.granted == all) showParadeArmy({.isShown = true});
    };
    const auto ended = [&batch, all] {
        if (++batch.ended == all) state().dispatchEnded();
    };
    newCS(cs::huodong::hd471Paiqian{.hid = servant}).then(granted).end(ended).send();
}

void addParade(Package& package) {
    package.view<ParadeArmyView>(paradeArmyView);
    package.view<MyDispatchView>(myDispatchView);
    package.view<NationalRankView>(nationalRankView);
    package.view<NationalRewardRankView>(nationalRewardRankView);
    package.command(showParadeArmy, [](const Opening& opening) {
        const auto open = [opening] {
            // A refresh leaves the screen as it is and only hides the picker, whose closing then
            // triggers the draw.
            if (opening.isShown) myDispatchView.hide();
            else paradeArmyView.show(opening.isFromHub);
        };
        if (opening.isFetched) open();
        else newCS(cs::huodong::hd471Info{}).then(open).send();
    });
    package.command(initParadeArmy, tells(&NationalDayProxy::initParadeArmy));
    package.command(dispHeroArr, sendServant);
    package.command(getYueZhenRank, [](Id kind) { newCS(cs::huodong::hd471Paihang{.type = kind}).send(); });
    // The data has just arrived, so the screen opens without another request.
    activity::onInfo(activity::types::parade, parade, [](Id) { showParadeArmy({.isFetched = true}); });
    package.bind(sc::bqhuodong().user, [](const auto& user) { keepSent(user.paiqian); });
    package.bind(sc::bqhuodong().paiqian, keepSent);
}

}  // namespace game::nationalDay
