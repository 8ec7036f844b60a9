// The track with its boxes, and a screen for each of the three ways to move along it.
#include <array>
#include <cmath>
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/seasons/seasons.h"
#include "game/track/track.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::track {

// Used for the width of the strip as well as by `damScroll`, which leaves the strip at its start
// for the first four boxes. Both have to agree, or a box in plain view would be scrolled to.
static constexpr int boxesInView = 4;

// ---- what all three have

static MilestonesSpec boxesOf(const Track& track, const char* unit) {
    // Both lambdas read the state anew, so the strip follows each reply. `unit` is kept as a bare
    // pointer and must be a literal, as it is with the callers here.
    const auto boxes = [&track, unit] {
        std::vector<Milestone> stones;
        for (const Box& box : stateOf(track).boxes)
            stones.push_back({box.id, static_cast<double>(box.need), toText(box.need) + unit, box.state});
        return stones;
    };
    return {.boxes = boxes,
            .value = [&track] { return static_cast<double>(stateOf(track).progress); },
            .inView = boxesInView,
            .look = [&track](Id box) { track.show("BoxPreView", box); }};
}

namespace {

/// The constructor of each kind ends with `draws`.
class TrackView : public Screen {
public:
    void close() override;

protected:
    TrackView(const Track& track, MilestonesSpec boxes);
    void draw() const;
    void markExchange(const State& state) const;
    std::function<void()> found(const Advance& advance) const {  // is told, wherever he has gone by then
        // Holds the track and a copy of `advance` but not `this`, so it can still run when the
        // screen has been destroyed.
        return [&track = track_, advance] { showStepRwd(track, advance); };
    }
    void passLandscape(float way, double seconds, const std::array<float, 3>& speeds) const;

    // Called at the end of `draw`, with the same state, so a kind can add to or overwrite what the
    // common part has set.
    virtual void drawOwn(const State& state) const = 0;
    virtual void go(Id steps) const = 0;
    virtual void move(const Advance& advance) = 0;  // it has been granted

    const Track& track_;

private:
    const Milestones boxes_;
};

/// Its steps take tickets or, with a tick, gold.
class TicketView : public TrackView {
protected:
    TicketView(const Track& track, MilestonesSpec boxes, std::string_view goldQuestion);
    void drawOwn(const State& state) const override { at("proItem/txtGold").text(parseNum(state.tickets)); }
    void go(Id steps) const override { goStep(track_, steps, goldBox_.checked()); }
    // Unticking and both answers to the question pass through here; the dam overrides it to store
    // the choice.
    virtual void setGold(bool isTicked) const { goldBox_.checked(isTicked); }

    const CheckBox goldBox_ = find("checkBox").as<CheckBox>();
};

}  // namespace

// Nothing is drawn here: `draw` calls `drawOwn`, which has no body yet while this constructor
// runs. That is why each kind calls `draws` itself.
TrackView::TrackView(const Track& track, MilestonesSpec boxes)
    : Screen(track.layout), track_(track), boxes_(*this, "strip", std::move(boxes)) {
    // `close` brings the home page back; the two belong together.
    player::hideHomePage();
    runLines(at("racePanel"), {.lines = [&track] { return newsOf(track); }, .gap = 100});
    on("rwdPre", [&track] { showRawardView(track); });
    on("exchange", [&track] { showExchangeView(track); });
    on("buyGold", player::goldBuy);
    on("one", [this] { go(1); });
    on("ten", [this] { go(10); });

    listen(proxy<TrackProxy>().moveBg, [this](const Advance& advance) { move(advance); });
}

void TrackView::close() {
    player::showHomePage(player::residence);
    PanelUI::close();
}

void TrackView::draw() const {
    constexpr std::int64_t day = 86400;  // by which the dates of the dam end early
    const State state = stateOf(track_);
    const std::int64_t end = state.end - (track_.kind == Kind::dam ? day : 0);
    at("datetxt").text(datesIn("activity.dateyxtips", state.start, end));
    // A start of 0 counts as not begun: strip and prices are hidden and both buttons disabled.
    const bool hasBegun = state.start != 0;
    at("notBegun").visible(!hasBegun);
    at("strip").visible(hasBegun);
    for (const char* name : {"onebtn", "tenbtn"}) {
        const Node button = at(name), words = button.at("words");
        buttonClickEnabled(button, hasBegun);
        if (hasBegun) greyAfter(end, button);
        words.anchor(hasBegun ? 1 : 0.5f, 0.5f);  // alone in the middle
        // Asks for the place given by the layout, not the present one, because an earlier drawing
        // may have moved the words to the middle.
        words.place(hasBegun ? words.laidOut().place.x : button.size().w / 2, words.place().y);
    }
    for (const char* price : {"oneIcon", "oneTxt", "tenIcon", "tenTxt"}) at(price).visible(hasBegun);
    at("tenTxt").text(toText(state.ten));
    at("gold/txtGold").text(parseNum(sc::user().user.cash));
    at("points").text(lang(track_.points, state.points));
    // Uses `state.end` without the dam's correction, which makes no difference: `raises` stays 0
    // for the dam.
    at("previewBtn/red").visible(state.raises > 0 && proxy<ServerClock>().second < state.end);
    drawOwn(state);
}

void TrackView::markExchange(const State& state) const {
    constexpr std::int64_t worthALook = 100;  // points
    at("exchangeBtn/red").visible(state.points >= worthALook);
}

/// Each layer is two tiles; the one that has left goes behind the other.
void TrackView::passLandscape(float way, double seconds, const std::array<float, 3>& speeds) const {
    // `number` goes up once for each layer, not for each tile, as the range is evaluated once: the
    // three speeds belong to bg1, bg2 and bg3.
    for (int number = 1; const float speed : speeds)
        for (const Node& tile : find("bg" + toText(number++)).children()) {
            tile.run(engine::moveBy(seconds, {-way * speed, 0}));
            tile.onStep([tile] {
                const Point place = tile.place();
                // `place.x` is the middle of the tile. With a width of 1000 a tile at -501 has
                // just left the view, and its neighbour stands at 499; the jump by two widths
                // takes it to 1499, right behind that one. A jump to a fixed place would open a
                // gap whenever a frame overshoots.
                if (place.x + tile.size().w / 2 < 0) tile.place(place.x + 2 * tile.size().w, place.y);
            });
        }
}

TicketView::TicketView(const Track& track, MilestonesSpec boxes, std::string_view goldQuestion)
    : TrackView(track, std::move(boxes)) {
    on("buyItem", [&track] { buyItem(track, 1); });
    on("helpEvent", [&track] { help::showHelp(toText(track.help)); });
    // The box has already changed when this runs. A cancel must therefore take the tick away
    // again, or gold would be spent without consent. Unticking needs no question.
    on("checkBoxEvent", [this, goldQuestion](const ControlEvent& box) {
        if (!box.checked) return setGold(false);
        newPopup(lang(goldQuestion),
                 sureOrCancel(whileAlive([this] { setGold(true); }), whileAlive([this] { setGold(false); })));
    });
}

/// How far the strip has to be scrolled for this box; the first `inPlace` need none of that.
static double scrollTo(const std::vector<Box>& boxes, std::vector<Box>::const_iterator box, int inPlace) {
    const auto number = box - boxes.begin() + 1;
    // Counts from 1: with four in place, the fifth of eight asks for `percent(5, 8)`. The end of
    // the list means that no box was found, and the strip stays at its start.
    return box == boxes.end() || number <= inPlace ? 0 : percent(number, std::ssize(boxes));
}

// ---- the outings

static MilestonesSpec boxesOfOuting(const Track& track) {
    const auto toFirstReady = [&track] {
        // Held in a local because the iterator passed to `scrollTo` points into it; two calls of
        // `stateOf` would give two unrelated lists.
        const auto boxes = stateOf(track).boxes;
        return scrollTo(boxes, std::ranges::find(boxes, Claim::ready, &Box::state), 1);
    };
    MilestonesSpec spec = boxesOf(track, "m");
    if (track.id == springOuting) spec.scroll = toFirstReady;
    return spec;
}

namespace {
class OutingView : public TicketView {
public:
    explicit OutingView(const Track* track);

private:
    void dressForSpring() const;
    void drawOwn(const State& state) const override;
    void move(const Advance& advance) override;
    void showLuckyStroke() const;
};
}  // namespace

OutingView::OutingView(const Track* track) : TicketView(*track, boxesOfOuting(*track), "activity.qingMingTip5") {
    on("rank", [track] { showRankView(*track); });
    on("rankRwd", [track] { showRewardRankView(*track); });
    // The layout comes with the look of the rainy outing, so only the spring one has to change
    // title, pictures and weather.
    if (track->id == springOuting) dressForSpring();
    draws([this] { draw(); });
}

void OutingView::dressForSpring() const {
    at("title").text("春游");
    at("scene").image(seasons::scene(track_.backdrop));
    at("weather").visible(false);
    for (const char* icon : {"proItem/icon", "oneIcon", "tenIcon"})
        at(icon).image("assetsRes/res/activity/qingMing/taqingquan.png");
}

void OutingView::drawOwn(const State& state) const {
    TicketView::drawOwn(state);
    markExchange(state);
    at("distance").text(lang("activity.rank332") + "：" + toText(state.progress) + "m");
}

void OutingView::move(const Advance& advance) {
    // One step is 28 wide and takes 0.28 seconds, ten are 280 and take 2.8: the walker keeps the
    // same pace of 100 a second.
    const float way = 28 * static_cast<float>(advance.steps);
    const Animation walker = at("qingmingxingzou").as<Animation>().play("walk");
    passLandscape(way, way / 100, {1, 0.9f, 0.8f});
    const auto arrive = [this, walker, advance] {
        walker.play("stand");
        if (advance.steps == 1) showLuckyStroke();
    };
    // Both are due at the same moment but differ in what they need: `arrive` works on the nodes of
    // this screen, `found` does without them.
    playLocked(*this, {{way / 100, arrive}, {way / 100, found(advance), Keep::atOnce}});
}

void OutingView::showLuckyStroke() const {
    using namespace engine;
    const auto won = stateOf(track_).won;
    // The count of the first reward serves as the multiple: 3 shows "×3", while 1 or no reward at
    // all shows nothing.
    if (won.empty() || won[0].count <= 1) return;
    const Node label = at("baijiLabel").text("暴击 ×" + toText(won[0].count)).stopActions();
    // Grows and appears in 0.1 seconds, settles in 0.1, stays 0.3 and is gone. `stopActions` above
    // ends a run that is still going, so that two do not pull at the same label.
    label.run(inTurn({together({scaleTo(0.1, 1.3f), fadeIn(0.1)}), scaleTo(0.1, 1), engine::wait(0.3), fadeOut(0)}));
}

// ---- the dam

/// The dam that is being worked on counts with its share. At the first box that share is only half as much.
static double damPercent(const State& state) {
    // The boxes stand evenly, each in the middle of its part of the bar: with two of them at 25
    // and 75 per cent, whatever they need.
    const double count = static_cast<double>(state.boxes.size()), share = percent(state.repaired, state.damSize);
    for (double before = 0, place = 0; const Box& box : state.boxes) {
        const auto need = static_cast<double>(box.need), dams = static_cast<double>(state.progress);
        // With boxes at 5 and 10 dams, 2 dams done and half of the third, this gives (40 + 50) / 4
        // = 22.5.
        if (dams <= need && place == 0) return (percent(dams, need, 100) + share) / (2 * count);
        // Runs from the middle of the last part to the middle of this one. With boxes at 5 and 10
        // and 7.5 dams done it is (100 - 50 + 50) / 2 = 50, halfway between 25 and 75. `before` is
        // the need of the previous box and must be smaller than `need`.
        if (dams <= need) return (100 * place - 50 + percent(dams + share / 100 - before, need - before, 100)) / count;
        before = need;
        ++place;
    }
    // Reached when more dams are done than the last box needs, and also when there are no boxes,
    // so `count` of 0 is not divided by.
    return 100;
}

/// To the first box that can be claimed; without one to where the work is.
static double damScroll(const State& state) {
    auto box = std::ranges::find(state.boxes, Claim::ready, &Box::state);
    // If no box is ready and the work has passed them all, this search ends at `end` too, and
    // `scrollTo` makes that 0.
    if (box == state.boxes.end())
        box = std::ranges::find_if(state.boxes, [&](const Box& one) { return state.progress <= one.need; });
    return scrollTo(state.boxes, box, boxesInView);
}

static MilestonesSpec boxesOfDam(const Track& track) {
    MilestonesSpec spec = boxesOf(track, "");
    spec.percent = [&track] { return damPercent(stateOf(track)); };
    // The temporary state lives until the call has returned, which is as long as the iterators
    // inside `damScroll` need it.
    spec.scroll = [&track] { return damScroll(stateOf(track)); };
    return spec;
}

namespace {
class DamView : public TicketView {
public:
    explicit DamView(const Track* track);

private:
    static constexpr int carrying = 1, shouldering = 2;  // of a labourer's four movements; with the others he returns

    void setGold(bool isTicked) const override;
    void drawOwn(const State& state) const override;
    void move(const Advance& advance) override;
    void sendLabourer(int movement) const;

    // Contains the player's id, so that several players on one device each keep their own tick.
    const std::string goldKey_ = toText(sc::user().user.uid) + "laborDayFlag";  // the device remembers the tick
};
}  // namespace

DamView::DamView(const Track* track) : TicketView(*track, boxesOfDam(*track), "act.dam.tip") {
    // Sets the box directly: going through `setGold` would only write back what has just been
    // read.
    goldBox_.checked(process().store.number(goldKey_) == 1);
    at("exchangeBtn/red").visible(false);
    draws([this] { draw(); });
}

void DamView::setGold(bool isTicked) const {
    TicketView::setGold(isTicked);
    process().store.set(goldKey_, int{isTicked});
}

void DamView::drawOwn(const State& state) const {
    TicketView::drawOwn(state);
    // Cut down to one decimal, not rounded: 1 of 3 gives 33.3, and 9999 of 10000 gives 99.9, so
    // 100% does not appear before the dam is finished.
    const double done = std::floor(percent(10 * state.repaired, state.damSize)) / 10;
    at("distance").text(lang("act.dam.doneDam", state.progress));
    at("ProBack/loadingBar").as<Bar>().percent(done);
    at("ProBack/progressText").text(toText(done) + "%");
    // `progress` counts finished dams, so the one being worked on is the next: after 4 it is the
    // fifth.
    at("ProBack/bamname").text(lang("act.dam.name", state.progress + 1));
}

void DamView::move(const Advance& advance) {
    constexpr double errand = 1.7;  // seconds
    const bool isOne = advance.steps == 1;
    const int labourers = static_cast<int>(isOne ? roll(1, 3) : roll(8, 13));
    // The pause grows with the crowd: 10 labourers start 0.25 seconds apart, and the last of them
    // after 2.5.
    const double pause = labourers * 0.025;
    const Node button = at(isOne ? "onebtn" : "tenbtn").touchable(false);
    at("ground/node_down").clear();
    for (int i = 1; i <= labourers; ++i) {
        // At ten steps every second labourer carries and the others get a random movement, so
        // people go both ways; for a single step all of them carry.
        const int movement = isOne || i % 2 == 0 ? carrying : static_cast<int>(roll(0, 3));
        body_.after(i * pause, [this, movement] { sendLabourer(movement); });
    }
    // `errand` is as long as the actions in `sendLabourer`, so the end falls when the last figure
    // is removed: 2.5 + 1.7 = 4.2 seconds for 10 labourers. A change to either has to be made in
    // both. Until then the pressed button takes no touch.
    const double end = labourers * pause + errand;
    playLocked(*this, {{end, [button] { button.touchable(true); }}, {end, found(advance), Keep::atOnce}});
}

void DamView::sendLabourer(int movement) const {
    using namespace engine;
    // Movements 1 and 2 run from the low left towards the dam, 0 and 3 from the far right back
    // down. The random places keep the figures from walking in single file.
    const bool leaves = movement == carrying || movement == shouldering;
    const Point from = leaves ? Point{roll(-200, 300), roll(-200, -50)} : Point{roll(700, 1100), roll(350, 450)};
    const Point to = leaves ? Point{roll(200, 750), roll(350, 410)} : Point{roll(200, 450), roll(-200, -100)};
    const Node figure = at("ground/node_down").add(animation("wuyi")).place(from.x, from.y);
    figure.as<Animation>().play(movement);
    figure.run(inTurn({engine::wait(1.3), fadeOut(0.4)}));
    // Runs beside the fading: 1.3 + 0.4 and 1.5 + 0.2 both make 1.7 seconds, so the figure is
    // removed just when it can no longer be seen.
    figure.run(inTurn({moveTo(1.5, to), engine::wait(0.2), engine::remove()}));
}

// ---- the dragon boats

namespace {
class BoatView : public TrackView {
public:
    explicit BoatView(const Track* track);

private:
    void gildGrandPrize() const;
    void drawOwn(const State& state) const override;
    void go(Id strokes) const override;
    void move(const Advance& advance) override;
};
}  // namespace

BoatView::BoatView(const Track* track) : TrackView(*track, boxesOf(*track, "m")) {
    // The strip sets the pictures of its boxes when it draws. Gilding before that would be painted
    // over, so it is registered only on entering.
    whenEntering([this] { draws([this] { gildGrandPrize(); }); });  // after the strip
    draws([this] { draw(); });
}

void BoatView::gildGrandPrize() const {
    constexpr std::size_t grandPrize = 5;  // among the boxes, from 0
    const auto boxes = find("gPoints").children();
    // With five boxes or fewer there is no sixth to gild, and the index would lie outside the
    // list.
    if (boxes.size() <= grandPrize) return;
    // All three pictures are replaced, since the box changes between them when it is claimed.
    for (const auto& [name, look] : {std::pair("imgBox", "default"), {"imgBoxOpen", "open"}, {"imgBoxEmpty", "empty"}})
        boxes[grandPrize].find(name).image(ArtPaths{"seasons/grand_*.png"}(look));
}

void BoatView::drawOwn(const State& state) const {
    // Only here does a single step have a price of its own in gold; `draw` has already written the
    // one for ten.
    at("oneTxt").text(toText(state.price));
    markExchange(state);
    at("distance").text(lang("activity.rank339") + "：" + toText(state.progress));
}

void BoatView::go(Id strokes) const {
    // Tested here so that nobody is asked to pay for an event that is over. `goStep` tests again,
    // because it may end while the question is open.
    if (endTip(track_)) return;
    const auto ask = [strokes](std::int64_t price, const std::function<void()>& agree) {
        const auto asked = [price] { return price; };  // `askAt` looks it up again
        bag::newThingSure(bag::gold, lang("dragonBoat.buytips", price, strokes, strokes), asked, agree);
    };
    // `true` has no effect on the price, as `goldFor` does not look at it for the boats. The
    // agreement holds the track and the strokes, not `this`, and so does not depend on the screen.
    askAt(goldFor(track_, {strokes, true}), ask, [&track = track_, strokes] { goStep(track, strokes, true); });
}

void BoatView::move(const Advance& advance) {
    // Ten strokes go only two and a half times as far as one: 500 in 2.5 seconds against 200 in
    // one.
    const float way = advance.steps == 1 ? 200 : 500;
    const Animation boat = at("longzhou").as<Animation>().play("longzhou-huadong");
    passLandscape(way, way / 200, {0.9f, 1.2f, 0.8f});
    const auto rest = [boat] { boat.play("longzhou-daiji"); };
    playLocked(*this, {{way / 200, rest}, {way / 200, found(advance), Keep::atOnce}});
}

// Registered under `track.view`, the same name that `open` shows and `move` looks for. Under
// another name a granted step would skip the movement and go straight to its result.
void addScreen(const Track& track) {
    if (track.kind == Kind::outing) addView<OutingView>(track, track.view);
    if (track.kind == Kind::dam) addView<DamView>(track, track.view);
    if (track.kind == Kind::boat) addView<BoatView>(track, track.view);
}

}  // namespace game::track
