/*
 * Draws the silk road map and moves the camel from checkpoint to checkpoint. The player's position
 * comes from sc::trade() through current(), while reached_ remembers the checkpoint last marked,
 * so that comparing the two tells a restart from an advance. A redraw may set the camel down at
 * once, the hideFightView signal makes it walk, and follow() runs on each step to scroll the
 * ground and build the checkpoints that come near. Each box must be in buildList_ before mark()
 * can paint it.
 */
#include "game/trade/map_view.h"
#include <algorithm>
#include <cmath>
#include "conf/conf.h"
#include "conf/silkroad.h"
#include "engine/action.h"
#include "game/help/help.h"
#include "gameui/effects.h"
#include "gameui/parts/servant_reward.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::trade {

static constexpr ArtPaths nameOf{"trade/name/*.png"}, buildingOf{"trade/build/*.png"}, plateOf{"trade/*_*.png"};

// Runs from 1 to guanKaMax() + 1, where the top value means the whole road is cleared: with 20
// checkpoints a gid of 0 gives 1, and 21 stays 21. That top value has no checkpoint row, so
// callers cap it or test getIsTongGuan() before a lookup.
static Id current() { return std::clamp<Id>(sc::trade().Info.gid, 1, TradeProxy::guanKaMax() + 1); }

static Point routeOf(Id checkpoint) {
    const auto& spot = conf().tradePoint[checkpoint];
    return {static_cast<float>(spot.routeX), static_cast<float>(spot.routeY)};
}

TradeView::TradeView() : Screen("trade.tradeView") {
    on("tradeYijian", showTradeYiJianView);
    on("tradePaiHang", showTradeRank);
    on("tradeGuide", [] { help::showHelp("trade"); });
    on("beginEvent", [] { showTradeFight(current()); });
    listen(proxy_.hideFightView, [this] { moveOn(); });
    proxy_.isFirst = true;
    draws([this] {
        updateMap();
        showPurse();
    });
    follow();
    map_.onStep([this] { follow(); });
}

void TradeView::updateMap() {
    const bool beginsAnew = current() < reached_;  // as each day does
    // The exchange stands first so that the flag is lowered on every call. With the flag down, an
    // advance from 4 to 5 skips this block and leaves the walk to moveOn().
    if (std::exchange(proxy_.isFirst, false) || beginsAnew) {
        const Id checkpoint = std::min(current(), TradeProxy::guanKaMax());
        camel_.stopActions().place(routeOf(checkpoint).x, routeOf(checkpoint).y);
        markUpTo(checkpoint);
    }
    showCaravan();
    const bool maySweep = sc::trade().Info.status == 1;
    const bool isThrough = TradeProxy::getIsTongGuan(current());
    find("sweepBtn").visible(maySweep && !isThrough);
    find("sweepHint").visible(!maySweep && !isThrough);
    const Node ranks = find("rankBtn");
    // Taking x from the layout brings the button back when a new day follows a cleared road.
    ranks.place(isThrough ? 0 : ranks.laidOut().place.x, ranks.place().y);
}

// ---- below the map

void TradeView::showCaravan() const {
    const bool isThrough = TradeProxy::getIsTongGuan(current());
    find("placeName").image(nameOf(current()));
    find("allCleared").visible(isThrough);
    const Node panel = find("caravan").visible(!isThrough);
    if (isThrough) return;

    const auto& rival = conf().checkPoint[current()];
    panel.at("name").text(toText(current()) + "." + rival.place + lang("trade.caravan"));
    panel.at("brains/value").text(parseNum(rival.intellect));
    panel.at("silver/value").text(parseNum(rival.coin));
    if (sc::trade().Info.rwd.empty()) return;
    const GridSpec row{.perLine = 6, .cell = {124, 124}, .glows = true, .fill = true, .more = drawRewardOrServant};
    auto prizes = rewards(sc::trade().Info.rwd);
    // Cuts to one row but never pads: 8 prizes become 6, while 4 stay 4.
    prizes.resize(std::min<std::size_t>(prizes.size(), row.perLine));
    showIcons(panel.at("rewards"), prizes, row);
}

void TradeView::showPurse() const {
    find("own/brains/value").text(parseNum(std::floor(TradeProxy::brains())));
    find("own/silver/value").text(parseNum(sc::user().user.coin));
}

// ---- the map

void TradeView::moveOn() {
    if (TradeProxy::getIsTongGuan(current())) return;
    markUpTo(current());
    if (!tradeYJResultView.isShown()) hold(*this, 2);  // its tap is not to be lost

    const Point to = routeOf(current());
    const float dx = to.x - camel_.place().x, dy = to.y - camel_.place().y;
    if (dx == 0 && dy == 0) return;
    // The axes are shared out so that every direction has one pose: straight up is the climbing
    // walk mirrored, straight down the other walk unmirrored.
    const bool facesLeft = dx < 0 || (dx == 0 && dy > 0), climbs = dy > 0 || (dy == 0 && dx < 0);
    camel_.scale(facesLeft ? -1 : 1, 1).as<Animation>().play(climbs ? "luotuo2_walk" : "luotuo1_walk");
    // Gives whole seconds from 1 to 4: a way of 300 by 400 yields 400000 / 250000 = 1.6, hence 2,
    // and one 200 long yields 10, cut to 4.
    const double seconds = std::min(4.0, std::ceil(400000.0 / (dx * dx + dy * dy)));  // the farther, the sooner
    camel_.stopActions().run(engine::moveTo(seconds, to));
}

void TradeView::follow() {
    constexpr float tile = 2250, sight = 760;
    // Two tiles take turns under the screen. With the camel at 3000 and a screen 1136 wide, left
    // is 2432 and first is 2250, so they cover 2250 to 6750. Rounding by floor also holds for a
    // negative left.
    const float x = camel_.place().x, left = x - screenSize.w / 2, first = std::floor(left / tile) * tile;
    map_.place(-left, map_.place().y);
    const Node near = map_.at("bg/bg1_1"), far = map_.at("bg/bg0_1");
    near.place(first + tile / 2, near.place().y);
    far.place(first + tile * 3 / 2, far.place().y);
    for (const auto& spot : conf().tradePoint.rows())
        if (std::abs(static_cast<float>(spot.x) - x) < sight && !buildList_.contains(spot.id)) build(spot.id);
}

void TradeView::build(Id checkpoint) {
    constexpr int prints = 9;  // on the way here
    const Point from = routeOf(std::max<Id>(1, checkpoint - 1)), to = routeOf(checkpoint);
    // Stops short of the target, where the next stretch begins: from 100 to 190 the prints stand
    // at 100, 110 and so on up to 180.
    for (float print = 0; print < prints; ++print)
        map_.at("track")
            .add(picture("assetsRes/res/trade/track.png"))
            .place(std::lerp(from.x, to.x, print / prints), std::lerp(from.y, to.y, print / prints));

    const auto& spot = conf().tradePoint[checkpoint];
    const Node box = buildList_[checkpoint] = map_.at("points").add(loadBox("trade/tradeCheckPointItem"));
    box.place(static_cast<float>(spot.x), static_cast<float>(spot.y));
    box.at("building").image(buildingOf(spot.buildType));
    box.at("name").image(nameOf(checkpoint));
    repeatUpAndDown(box.at("marker"));
    // Needs the entry made above, since mark() looks the box up with at(), which throws if it is
    // absent.
    mark(checkpoint);
}

void TradeView::markUpTo(Id checkpoint) {
    reached_ = checkpoint;
    for (const auto& [built, box] : buildList_) mark(built);
}

void TradeView::mark(Id checkpoint) const {
    constexpr std::size_t fourCharacters = 12;  // bytes
    const bool isShort = conf().checkPoint[checkpoint].place.size() <= fourCharacters;
    const Node& box = buildList_.at(checkpoint);
    // With reached_ at 3, checkpoints 1 to 3 get the "pass" plate and 4 gets "undo"; the marker
    // shows on 3 alone.
    box.at("plate").image(plateOf(isShort ? "short" : "long", checkpoint <= reached_ ? "pass" : "undo"));
    box.at("marker").visible(checkpoint == reached_);
}

}  // namespace game::trade
