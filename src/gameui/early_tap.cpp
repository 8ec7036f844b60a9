/*
 * Holds back taps that the player cannot have meant. Finger watches the touches above the stage,
 * remembers the last one and what the player owned as he lifted it, and from these decides whether
 * the next tap near the same place is only the second half of a double tap. It also stops a tap on
 * a front view whose prices are out of date. keepTouches works beside it: it notes a touch on a
 * closing panel and makes it again once the panel has gone.
 */
#include "gameui/early_tap.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "gameui/twilight.h"
#include "sc/player.h"
#include "sornmvc/find.h"
#include "sornmvc/here.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"
#include "wire/prices.h"

namespace {
constexpr float sameTap = 90, sway = 20;

float distance(Point one, Point other) { return std::hypot(one.x - other.x, one.y - other.y); }

std::int64_t now() { return session().loop.clock().step(); }

/// What he pays with, but for silver and the like, and when he had it.
struct Purse {
    // The defaults are a snapshot, so "purse = {}" notes the step, gold and things of that moment
    // and clears paysPoints.
    std::int64_t step = now(), gold = sc::user().user.cash;
    std::vector<wire::ItemInfo> things = sc::item().itemList;
    bool paysPoints = false;

    bool hasPaid() const {  // since then
        // A thing that is no longer listed counts as 0 left, so spending the last one is noticed
        // too. Gains do not count.
        return paysPoints || sc::user().user.cash < gold || std::ranges::any_of(things, [](const auto& thing) {
                   const auto* left = findById(sc::item().itemList, thing.id);
                   return thing.count > (left ? left->count : 0);
               });
    }
};

struct Finger : Proxy {
    Touch last{};                                      // as far as it has come
    std::int64_t began = 0, newTapFrom = 0;            // the steps
    Purse purse{};                                     // as he lifted it
    std::map<std::string, int, std::less<>> prices{};  // which edition each view tells

    Finger() {
        listen(proxy<PopupProxy>().upWaiting, [this] {
            // Counted from the beginning of the touch: if the signal comes later than 0.25 seconds
            // after it, this rest is already over. A payment rests from now instead.
            rest(began, 0.25);
            if (purse.hasPaid()) rest(now(), 0.3);  // until he can have seen it
        });
        const Node watcher = stage().super.add(group());
        watcher.onAnyTouch([this](const Touch& touch) {
            last = touch;
            if (touch.phase == Touch::Phase::began) began = now();
            if (!hasTapped()) return engine::Answer::share;
            purse = {};
            return hasReadPrices() ? engine::Answer::share : engine::Answer::keep;
        });
        // This has to be asked before the watcher, which overwrites the last touch with the
        // present one; the two could not be compared afterwards.
        watcher.add(group()).onAnyTouch([this](const Touch& touch) {
            return isSecondHalf(touch.stage) ? engine::Answer::keep : engine::Answer::pass;
        });
    }
    bool hasTapped() const { return last.phase == Touch::Phase::ended; }  // for a button it has, however far it slid
    bool hasReadPrices() const {                                          // in front
        const auto* const front = frontView();
        const auto read = front ? prices.find(front->key) : prices.end();
        // A view that has never told its prices has no entry and counts as read, as does having no
        // view in front.
        return read == prices.end() || read->second == proxy<Prices>().edition();
    }
    // A shorter rest never cuts off a longer one that still runs.
    void rest(std::int64_t from, double seconds) { newTapFrom = std::max(newTapFrom, from + engine::stepsOf(seconds)); }
    bool isSecondHalf(Point touch) const {
        // A touch may have slid, so the nearer of its two ends counts: after a slide from 0 to
        // 200, a tap at 190 is only 10 away.
        const float way = std::min(distance(touch, last.start), distance(touch, last.stage));
        if (!hasTapped() || way > sameTap) return false;
        return now() < newTapFrom || (now() < purse.step + engine::stepsOf(0.4) && purse.hasPaid());
    }
};
struct EarlyTouch {
    std::optional<Point> place{};
    bool isDown = false;
};
}  // namespace

/// The view that lies behind this panel, or in front of all others.
static Node behind(const Node& panel) {
    Node last;
    for (const Node& view : stage().root.children()) {
        // The views are listed from back to front. An empty panel equals none of them, so the loop
        // then runs on to the foremost.
        if (view == panel) break;
        if (view.name() != twilight) last = view;
    }
    return last;
}

void awaitNewTap(double seconds) { proxy<Finger>().rest(now(), seconds); }

bool isTooEarly() { return now() < proxy<Finger>().newTapFrom; }

void notePaysPoints() { proxy<Finger>().purse.paysPoints = true; }

void tellPrices(const PanelUI& view) { proxy<Finger>().prices[std::string(view.key)] = proxy<Prices>().edition(); }

void keepTouches(PanelUI& view, const Node& panel) {
    const auto early = std::make_shared<EarlyTouch>();
    swallow(panel).onAnyTouch([early](const Touch& touch) {
        if (touch.phase == Touch::Phase::began) *early = {touch.stage, true};
        if (touch.phase == Touch::Phase::ended) early->isDown = false;
        // A finger that slides further than this is not tapping, so nothing is made again for it.
        if (early->place && distance(touch.stage, *early->place) > sway) early->place.reset();
        return engine::Answer::keep;
    });
    view.whenGone([early, next = behind(panel)] {
        // If another view is in front by now than the one that lay behind, the player had not seen
        // it as he tapped.
        if (!early->place || !next || behind({}) != next) return;
        proxy<Finger>().last = {};
        auto& touches = process().touches;
        touches.begin(*early->place);
        // A finger still down gets only the beginning, as its real end is yet to come.
        if (!early->isDown) touches.end(*early->place);
    });
}
