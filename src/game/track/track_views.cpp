// The track with its boxes, and the three ways to move along it.
#include <array>
#include <cmath>
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/seasons/seasons.h"
#include "game/track/track.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/milestones.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::track {

static constexpr Id springOuting = 336;
static constexpr int boxesInView = 4;
static constexpr std::int64_t pointsForRedDot = 100;

/// The dam that is being worked on counts with its share. At the first box that share is only half as much.
static double damPercent(const State& state) {
    const double count = static_cast<double>(state.boxes.size()), share = percent(state.repaired, state.damSize);
    for (double before = 0, place = 0; const Box& box : state.boxes) {
        const auto need = static_cast<double>(box.need), dams = static_cast<double>(state.progress);
        if (dams <= need && place == 0) return (percent(dams, need, 100) + share) / (2 * count);
        if (dams <= need) return (100 * place - 50 + percent(dams + share / 100 - before, need - before, 100)) / count;
        before = need;
        ++place;
    }
    return 100;
}

/// The spring outing and the dam scroll to the first box that can be claimed; without one the dam to where it is.
static double scrollPercent(const Track& track) {
    const State state = stateOf(track);
    const bool isDam = track.kind == Kind::dam;
    auto box = std::ranges::find(state.boxes, Claim::ready, &Box::state);
    if (isDam && box == state.boxes.end())
        box = std::ranges::find_if(state.boxes, [&](const Box& one) { return state.progress <= one.need; });
    const auto number = box - state.boxes.begin() + 1;
    if (box == state.boxes.end() || number <= (isDam ? boxesInView : 1)) return 0;
    return percent(static_cast<double>(number), static_cast<double>(state.boxes.size()));
}

static MilestonesSpec boxesOf(const Track& track) {
    const auto boxes = [&track] {
        std::vector<Milestone> stones;
        for (const Box& box : stateOf(track).boxes)
            stones.push_back({box.id, static_cast<double>(box.need),
                              toText(box.need) + (track.kind == Kind::dam ? "" : "m"), box.state});
        return stones;
    };
    MilestonesSpec spec{.boxes = boxes,
                        .value = [&track] { return static_cast<double>(stateOf(track).progress); },
                        .inView = boxesInView,
                        .look = [&track](Id box) { track.show("BoxPreView", box); }};
    if (track.kind == Kind::dam) spec.percent = [&track] { return damPercent(stateOf(track)); };
    if (track.kind == Kind::dam || track.id == springOuting) spec.scroll = [&track] { return scrollPercent(track); };
    return spec;
}

namespace {
class TrackView : public Screen {
public:
    explicit TrackView(const Track& track);
    void close() override;

private:
    void wireControls();
    void wireGoldBox();
    void go(Id steps) const;
    void gildGrandPrize() const;
    void drawScore() const;
    void walk(const Advance& advance);
    void row(const Advance& advance);
    void repair(const Advance& advance);
    void passLandscape(float way, double seconds, const std::array<float, 3>& speeds) const;
    void sendLabourer(int movement) const;

    const Track& track_;
    const Milestones boxes_{*this, "strip", boxesOf(track_)};
    const CheckBox goldBox_ = find("checkBox").as<CheckBox>();
};
}  // namespace

TrackView::TrackView(const Track& track) : Screen(track.layout), track_(track) {
    player::hideHomePage();
    const State state = stateOf(track);
    const std::int64_t end = state.end - (track.kind == Kind::dam ? 86400 : 0);
    at("datetxt").text(lang("activity.dateyxtips", timeFormatMDH(state.start), timeFormatMDH(end)));
    at("tenTxt").text(toText(state.ten));
    if (track.kind == Kind::boat) at("oneTxt").text(toText(state.price));
    if (track.id == springOuting) {
        at("title").text("春游");
        at("scene").image(seasons::scene(track.backdrop));
        at("weather").visible(false);
        for (const char* icon : {"proItem/icon", "oneIcon", "tenIcon"})
            at(icon).image(ArtPaths{"activity/qingMing/taqingquan.png"}());
    }
    Marquee(*this, {.lines = [&track] { return newsOf(track); }, .gap = 100});
    wireControls();

    auto& signals = proxy<TrackProxy>();
    listen(signals.upRwdInfo, [this] {
        boxes_.refill();
        gildGrandPrize();
        drawScore();
    });
    listen(signals.upScore, [this] { drawScore(); });
    listen(proxy<player::PlayerProxy>().upUser, [this] { drawScore(); });
    listen(signals.moveBg, [this](const Advance& advance) {
        track_.kind == Kind::outing ? walk(advance) : track_.kind == Kind::boat ? row(advance) : repair(advance);
    });
    gildGrandPrize();
    drawScore();
}

void TrackView::close() {
    constexpr Id residence = 1;
    player::showHomePage(residence);
    PanelUI::close();
}

void TrackView::wireControls() {
    on("rwdPre", [this] { showRawardView(track_); });
    on("exchange", [this] { showExchangeView(track_); });
    on("buyGold", player::goldBuy);
    on("one", [this] { go(1); });
    on("ten", [this] { go(10); });
    if (track_.kind == Kind::boat) return;
    on("buyItem", [this] { buyItem(track_, 1); });
    on("helpEvent", [this] { help::showHelp(toText(track_.help)); });
    wireGoldBox();
    if (track_.kind != Kind::outing) return;
    on("rank", [this] { showRankView(track_); });
    on("rankRwd", [this] { showRewardRankView(track_); });
}

/// Only the dam remembers it.
void TrackView::wireGoldBox() {
    const bool isDam = track_.kind == Kind::dam;
    const std::string key = toText(sc::user().user.uid) + "laborDayFlag";
    const auto set = [=, box = goldBox_](bool isTicked) {
        box.checked(isTicked);
        if (isDam) process().store.set(key, int{isTicked});
    };
    goldBox_.checked(isDam && process().store.number(key) == 1);
    on("checkBoxEvent", [=](const ControlEvent& box) {
        if (!box.checked) return set(false);
        newPopup(lang(isDam ? "act.dam.tip" : "activity.qingMingTip5"),
                 {{lang("fight.sure"), [=] { set(true); }}, {lang("marry.cancle"), [=] { set(false); }}});
    });
}

void TrackView::go(Id steps) const {
    if (track_.kind != Kind::boat) return goStep(track_, steps, goldBox_.checked());
    const State state = stateOf(track_);
    const std::int64_t price = steps == 1 ? state.price : state.ten;
    bag::newThingSure(bag::gold, lang("dragonBoat.buytips", price, steps, steps), price,
                      [&track = track_, steps] { goStep(track, steps, true); });
}

/// That is the sixth box of the race.
void TrackView::gildGrandPrize() const {
    const auto boxes = find("gPoints").children();
    if (track_.kind != Kind::boat || boxes.size() < 6) return;
    for (const auto& [name, look] : {std::pair("imgBox", "default"), {"imgBoxOpen", "open"}, {"imgBoxEmpty", "empty"}})
        boxes[5].find(name).image(ArtPaths{"seasons/grand_*.png"}(look));
}

void TrackView::drawScore() const {
    const State state = stateOf(track_);
    at("gold/txtGold").text(parseNum(sc::user().user.cash));
    if (track_.kind != Kind::boat) at("proItem/txtGold").text(parseNum(state.tickets));
    at("points").text(lang(track_.points, state.points));
    at("exchangeBtn/red").visible(track_.kind != Kind::dam && state.points >= pointsForRedDot);
    at("previewBtn/red").visible(state.raises > 0 && proxy<ServerClock>().second < state.end);
    const std::string far = "：" + toText(state.progress);
    if (track_.kind == Kind::outing) at("distance").text(lang("activity.rank332") + far + "m");
    if (track_.kind == Kind::boat) at("distance").text(lang("activity.rank339") + far);
    if (track_.kind != Kind::dam) return;
    const double done = std::floor(percent(10 * state.repaired, state.damSize)) / 10;
    at("distance").text(lang("act.dam.doneDam", state.progress));
    at("ProBack/loadingBar").as<Bar>().percent(done);
    at("ProBack/progressText").text(toText(done) + "%");
    at("ProBack/bamname").text(lang("act.dam.name", state.progress + 1));
}

/// Each layer is two tiles; the one that has left goes behind the other.
void TrackView::passLandscape(float way, double seconds, const std::array<float, 3>& speeds) const {
    for (int number = 1; const float speed : speeds)
        for (const Node& tile : find("bg" + toText(number++)).children()) {
            tile.run(engine::moveBy(seconds, {-way * speed, 0}));
            tile.onStep([tile] {
                const Point place = tile.place();
                if (place.x + tile.size().w / 2 < 0) tile.place(place.x + 2 * tile.size().w, place.y);
            });
        }
}

void TrackView::walk(const Advance& advance) {
    using namespace engine;
    const float way = 28 * static_cast<float>(advance.steps);
    const Animation walker = at("qingmingxingzou").as<Animation>().play("walk");
    passLandscape(way, way / 100, {1, 0.9f, 0.8f});
    body_.after(way / 100, [this, walker, advance] {
        walker.play("stand");
        showStepRwd(track_, advance);
        const auto won = stateOf(track_).won;
        if (advance.steps != 1 || won.empty() || won[0].count <= 1) return;
        at("baijiLabel")
            .text("暴击 ×" + toText(won[0].count))
            .stopActions()
            .run(inTurn({together({scaleTo(0.1, 1.3f), fadeIn(0.1)}), scaleTo(0.1, 1), engine::wait(0.3), fadeOut(0)}));
    });
}

void TrackView::row(const Advance& advance) {
    const float way = advance.steps == 1 ? 200 : 500;
    const Animation boat = at("longzhou").as<Animation>().play("longzhou-huadong");
    passLandscape(way, way / 200, {0.9f, 1.2f, 0.8f});
    body_.after(way / 200, [this, boat, advance] {
        boat.play("longzhou-daiji");
        showStepRwd(track_, advance);
    });
}

static constexpr int carrying = 1, shouldering = 2;  // of the four movements; with the others he comes back

static float between(int least, int most) { return static_cast<float>(process().random.between(least, most)); }

void TrackView::repair(const Advance& advance) {
    constexpr double errand = 1.7;  // seconds
    const bool isOne = advance.steps == 1;
    const int labourers = static_cast<int>(isOne ? between(1, 3) : between(8, 13));
    const double pause = labourers * 0.025;
    const Node button = at(isOne ? "onebtn" : "tenbtn").touchable(false);
    at("node_down").clear();
    for (int i = 1; i <= labourers; ++i) {
        const int movement = isOne || i % 2 == 0 ? carrying : static_cast<int>(between(0, 3));
        body_.after(i * pause, [this, movement] { sendLabourer(movement); });
    }
    body_.after(labourers * pause + errand, [this, button, advance] {
        button.touchable(true);
        showStepRwd(track_, advance);
    });
}

void TrackView::sendLabourer(int movement) const {
    using namespace engine;
    const bool leaves = movement == carrying || movement == shouldering;
    const Point from =
        leaves ? Point{between(-200, 300), between(-200, -50)} : Point{between(700, 1100), between(350, 450)};
    const Point to =
        leaves ? Point{between(200, 750), between(350, 410)} : Point{between(200, 450), between(-200, -100)};
    const Node figure = at("node_down").add(animation("wuyi")).place(from.x, from.y);
    figure.as<Animation>().play(movement);
    figure.run(inTurn({engine::wait(1.3), fadeOut(0.4)}));
    figure.run(inTurn({moveTo(1.5, to), engine::wait(0.2), engine::remove()}));
}

void addScreen(Package& package, const Track& track) { addView<TrackView>(package, track, track.view); }

}  // namespace game::track
