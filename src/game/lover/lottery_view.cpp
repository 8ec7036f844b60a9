// A ring of prizes around a peony. After each draw a light runs along it, and slows down until it rests on a prize won.
#include "engine/action.h"
#include "game/lover/lover.h"
#include "game/player/player.h"
#include "game/treasure/treasure.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "sornmvc/format.h"

namespace game::lover {

namespace {
// The visible `lock_` is also the mark of a draw under way. start() shows it and sends the
// request; `playArm` starts runLight(), which leads to markPrizes() and showPrizes(), and unlock()
// ends the draw. `stopTurn` unlocks without the light. Until then draw() holds back whatever would
// betray the result.
class LoverView : public Screen {
public:
    LoverView();

private:
    static constexpr std::size_t cells = 12;
    Node cell(std::size_t place) const { return at("grids/btn" + toText(place + 1)); }  // from 0
    void fillRing();
    void draw();
    void start(Id count);
    bool isWon(std::size_t place) const;
    void runLight();
    void markPrizes() const;
    void showPrizes();
    void unlock();

    const wire::Slovehd& love_ = sc::lovehuodong().love;
    LoverProxy& lover_ = proxy<LoverProxy>();
    const Node lock_ = at("lock");
    std::vector<Id> ring_;  // the ids of the prizes
    Id count_ = 1;          // of the draw that is under way
};
}  // namespace

static void buyTickets(Id count) {
    askCount({.thing = {1, ticket},
              .start = std::max<Id>(1, count),
              .price = [] { return sc::lovehuodong().love.cfg.rwd.need; },
              .done = buyItem},
             addItemView);
}

LoverView::LoverView() : Screen("lover.loverView") {
    on("rank", rankView);
    on("rankRwd", rankRwdView);
    on("targetRwd", targetRwdView);
    on("give", giveView);
    on("record", record);
    on("buyGold", player::goldBuy);
    on("addItem", [] { buyTickets(1); });
    on("drawOne", [this] { start(1); });
    on("drawMulti", [this] { start(10); });
    lock_.onTap([] {});
    repeatScale(at("btnRankRwd"));
    if (!eventName().empty()) at("title").text(eventName());

    listen(lover_.stopTurn, [this] { unlock(); });
    listen(lover_.playArm, [this] { runLight(); });
    draws([this] { draw(); });
    restOutOfTime(*this, love_.cfg.info, {"oneBtn", "tenBtn"});
}

// Fills the cells in the order of the prize list and stops at twelve. With nine prizes the places
// 0 to 8 are filled and 9 to 11 show the unknown prize. `ring_` holds the real ones alone, so the
// light stays among them.
void LoverView::fillRing() {
    ring_.clear();
    for (const auto& prize : love_.cfg.rwd.list) {
        if (ring_.size() == cells) break;
        const Node place = cell(ring_.size());
        thingIcon(place.at("icon"), thingOf(rewardOf(prize.items)));
        place.at("badge").visible(prize.tip == 1);
        ring_.push_back(prize.items.id);
    }
    for (std::size_t place = ring_.size(); place < cells; ++place) {
        unknownPrize(cell(place).at("icon"));
        cell(place).at("badge").visible(false);
    }
}

void LoverView::draw() {
    const auto& info = love_.cfg.info;
    at("gold/txtGold").text(parseNum(sc::user().user.cash));
    // A price of 0 for ten draws hides the price labels of both buttons.
    for (const char* price : {"coin1", "oneTxt", "coin2", "tenTxt"}) at(price).visible(love_.cfg.rwd.needTen > 0);
    at("tenTxt").text(toText(love_.cfg.rwd.needTen));
    at("date").text(info.showTime ? "展示截止：" + timeYMD(info.showTime) : "花期未到，敬请期待");
    at("time").text(lang("lover.time", dateRange(info.sTime, info.eTime, DateForm::hours)));
    at("btnTargetRwd/red").visible(isAnyReady(love_.cfg.send) || isAnyReady(love_.cfg.get));
    // The return also keeps `ring_` unchanged while the light's steps are using its places.
    if (lock_.visible()) return;  // the counts would give the prize away
    fillRing();
    at("flowersNum").text(lang("lover.flowers_num", love_.cons));
    at("item/txtGold").text(parseNum(love_.lovequan));
}

void LoverView::start(Id count) {
    const Id need = count == 1 ? 1 : love_.cfg.rwd.needTen;
    if (lock_.visible()) return;
    // Too few tickets lead to the purchase, with the full need as its starting count. Nothing is
    // locked or sent yet, so the player has to start the draw again.
    if (love_.lovequan < need) return buyTickets(need);
    count_ = count;
    lock_.visible(true);
    drawLottery(count, 0);
}

/// Of two cells with the same thing the later one counts.
bool LoverView::isWon(std::size_t place) const {
    // The search begins behind this place. In a ring of 5, 8, 5 with 5 won, place 0 finds the
    // later 5 and is not marked, while place 2 is.
    const auto later = ring_.begin() + static_cast<std::ptrdiff_t>(place) + 1;
    return findById(lover_.won, ring_[place]) && std::find(later, ring_.end(), ring_[place]) == ring_.end();
}

/// From when it is slow enough the light may stop, and does so on the next prize that is won.
void LoverView::runLight() {
    // All steps are worked out beforehand and then played. Step n lengthens the delay by (n - 1) *
    // 0.0001 seconds, so the light slows down more and more. A single draw passes 0.05 after step
    // 32, with 0.0505, and ten draws pass 0.08 after step 41, with 0.082; from there a won cell
    // may stop it.
    const double slow = count_ == 1 ? 0.05 : 0.08;  // seconds between two cells
    double delay = count_ == 1 ? 0.001 : 0.0001, now = 0;
    std::vector<Step> steps;
    for (std::size_t step = 0, slowSteps = 0; !ring_.empty(); now += delay) {
        const std::size_t place = step % ring_.size();
        steps.push_back({now, [=, this] { cell(place).at("flash").visible(true).as<Animation>().speed(1.8f).play(); }});
        delay += (static_cast<double>(step++) - 1) * 0.0001;
        // If no cell of the ring is won, the count of slow steps ends the loop after one full
        // round and one cell more. Leaving by `break` skips `now += delay`, so the marks appear at
        // the moment the last cell flashes.
        if (delay > slow && (isWon(place) || ++slowSteps > ring_.size())) break;
    }
    steps.push_back({now, [this] { markPrizes(); }});
    steps.push_back({now + 2, [this] { showPrizes(); }});
    play(*this, std::move(steps));
}

void LoverView::markPrizes() const {
    // The blinking has no end of its own; showPrizes() stops it.
    const auto blink = engine::forever(engine::inTurn({engine::fadeOut(0.1), engine::fadeIn(0.1)}));
    for (std::size_t place = 0; place < ring_.size(); ++place)
        if (isWon(place)) cell(place).at("won").visible(true).run(blink);
}

void LoverView::showPrizes() {
    for (std::size_t place = 0; place < cells; ++place) cell(place).at("won").stopActions().visible(false);
    if (lover_.won.empty()) return unlock();
    const auto again = [this] {
        // The lock must go first, because start() returns at once while it is visible.
        unlock();
        start(count_);
    };
    dropAwards();
    // Taking the prizes out leaves `won` empty, so they can't be shown a second time.
    treasure::getRewardView.show({.items = std::exchange(lover_.won, {}),
                                  .scale = 0.8f,
                                  .columns = 5,
                                  .button = lang(count_ == 1 ? "lover.getonce" : "lover.getten"),
                                  .confirm = whileAlive(again),
                                  .closed = whileAlive([this] { unlock(); }),
                                  .onlyTips = true});
}

void LoverView::unlock() {
    // Hidden before drawing, or draw() would stop short and the ring, flowers and tickets would
    // keep their old state.
    lock_.visible(false);
    draw();
}

void addLottery(Package& package) { package.view<LoverView>(loverView, showView); }

}  // namespace game::lover
