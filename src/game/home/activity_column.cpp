/*
 * Shows the event icons of the residence in a scrolling column and, where the server gives an
 * order, the rest of them in a drawer that slides open. draw fetches the icons and refills both
 * areas if something has changed. Opening and closing the drawer share one alarm, slide_, which
 * gives the touch back when the movement is over, so each of them stops the other's alarm before
 * it sets its own. The tutorial can hide the drawer's button through showBtnAct.
 */
#include "game/home/activity_column.h"
#include <algorithm>
#include "engine/action.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "game/welfare/welfare.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/placing.h"
#include "gameui/some.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/process.h"

namespace game::home {

static constexpr Size cell{120, 100};
static constexpr std::size_t perLine = 5;  // in the drawer
static constexpr float slideWay = 613;

static bool isOrdered() { return !proxy<GobalSwitchProxy>().activityManage().empty(); }

// The order of the tests matters: the special entries are sorted out first, then whatever is not
// the first payment opens as an event. What remains is the first payment, whose window depends on
// whether its gift is claimed.
static void activityCallback(const ActivityIcon& icon) {
    if (icon.isShop()) player::shop();
    else if (icon.isLink) process().system.browse(icon.link);
    else if (icon.card > 0) welfare::openCardView(icon.card);
    else if (icon.isSocial) welfare::welfareWxqqView.show();
    else if (!icon.isFirstPay) activity::openActView(icon.type, icon.id);
    else if (proxy<HomeProxy>().firstPayType == HomeProxy::claimed) welfare::openVipGift();
    else welfare::openFirstView();
}

ActivityColumn::ActivityColumn(PanelUI& view)
    : column_(view.find("scrollView").as<Scroll>()),
      more_(view.find("btn_act")),
      underMore_(view.find("pnl_btnmask")),
      mask_(view.find("pnl_mask")),
      further_(view.find("btnFurther")) {
    column_.onScroll([this](auto) { pointFurther(); });
    further_.onTap([this] { column_.to(column_.offset() + column_.size().h, 0.3); });
    more_.onTap([this] { showMoreActivity(); });
    mask_.onTap([this] { hideMoreActivity(); });
    view.listen(proxy<HomeProxy>().showBtnAct, [this](bool isShown) { showBtnAct(isShown); });
    view.draws([this] { draw(); });
}

void ActivityColumn::draw() {
    const ActivityIcons icons = isOrdered() ? getActivityInfo() : ActivityIcons{getUnorderedIcons(), {}};
    // icons_ is empty before the first draw, so that one fills the column in any case. Later draws
    // with equal icons stop here and leave the nodes, and a running slide, alone.
    if (std::exchange(icons_, icons) == icons) return;
    fill(column_, icons.shown);
    pointFurther();
    if (grid_) fillDrawer(icons);
}

void ActivityColumn::pointFurther() const { further_.visible(hasMore(column_)); }

void ActivityColumn::fill(const Scroll& area, const std::vector<ActivityIcon>& icons) {
    constexpr Id unseen = 17;
    const Node box = area.content().clear();
    if (!box) return;
    for (const ActivityIcon& icon : some(icons)) {
        if (icon.id == unseen) continue;
        const IconArt art = artOf(icon);
        const Node item = box.add(loadBox(art.isForReview ? "check/actItem" : "activity/actItem"));
        item.name("act" + toText(icon.group > 0 ? icon.group : icon.id));
        item.at("titleImg").visible(process().files.exists(art.caption));
        if (item.at("titleImg").visible()) item.at("titleImg").image(art.caption);
        if (process().files.exists(art.icon)) item.at("btn").image(art.icon);
        item.at("imgRed").visible(icon.news || icon.outNews);
        item.at("btn").onTap([this, icon] {
            if (!isHideActivity_) hideMoreActivity();
            // Closing the drawer gives the button back only after a delay; a tap on an icon does
            // so at once.
            more_.touchable(true);
            activityCallback(icon);
        });
    }
    // An area 500 wide takes 4 icons of 120 in a line, so 9 of them need (9 + 3) / 4 = 3 lines and
    // a height of 300. At least one column is assumed, which keeps the division below from meeting
    // a zero.
    const auto across = static_cast<std::size_t>(std::max(1.0f, area.size().w / cell.w));
    area.contentSize({area.size().w, cell.h * static_cast<float>((box.children().size() + across - 1) / across)});
    layoutBox(box, cell, true);
}

void ActivityColumn::fillDrawer(const ActivityIcons& icons) {
    const auto lines = static_cast<float>((icons.hidden.size() + perLine - 1) / perLine);
    const Size most = grid_.laidOut().size, frame = drawer_.laidOut().size;
    // The drawer shrinks to its lines but does not outgrow its layout. Seven icons make 2 lines,
    // 200 high; with a frame of 460 around a grid of 400 that gives 260. Past 400 the grid
    // scrolls.
    drawer_.size({frame.w, frame.h - most.h + std::min(most.h, lines * cell.h)});
    fill(grid_, icons.hidden);

    // The old glow goes first, or a further draw would lay a second one over it.
    more_.visible(!icons.hidden.empty()).find("news").remove();
    if (icons.hasHiddenNews()) loop(more_, "huodongtubiao", 0.7f).name("news");
    if (icons.hidden.empty() && !isHideActivity_) hideMoreActivity();
}

void ActivityColumn::showBtnAct(bool isShown) const {
    // With nothing in the drawer the button stays as fillDrawer left it, whatever the signal says.
    if (!isOrdered() || getActivityInfo().hidden.empty()) return;
    more_.visible(isShown);
    underMore_.visible(isShown);
}

// From 0.08 for the first icon of a line to 0.4 for the fifth, the same in each line. Opening
// waits 0.4 less this, so there the fifth starts first.
static double delayOf(std::size_t icon) { return 0.08 * static_cast<double>(icon % perLine + 1); }

void ActivityColumn::showMoreActivity() {
    isHideActivity_ = false;
    more_.touchable(false).as<engine::Button>().bright(false);
    showDark(mask_.touchable(false));
    const auto icons = grid_.content().children();
    const double seconds = icons.size() < 3 ? 0.05 : 0.3;
    // Closing has pushed the icons aside; they must be back in their cells before their places are
    // read as the goal of the slide.
    layoutBox(grid_.content(), cell, true);
    for (std::size_t i = 0; i < icons.size(); ++i) {
        const Point place = icons[i].place();
        icons[i].stopActions().place(place.x + slideWay, place.y);
        icons[i].run(
            engine::inTurn({engine::wait(0.4 - delayOf(i)), engine::easeOut(2, engine::moveTo(seconds, place))}));
    }
    slide_.stop();
    // With three icons or more this comes after 0.32 + 0.3 + 0.1 = 0.72 seconds. Until then a tap
    // on the mask cannot close a drawer that is still opening.
    slide_ = drawer_.after(0.4 - delayOf(0) + seconds + 0.1, [this] { mask_.touchable(true); });
}

void ActivityColumn::hideMoreActivity() {
    isHideActivity_ = true;
    more_.as<engine::Button>().bright(true);
    mask_.touchable(false);
    const auto icons = grid_.content().children();
    for (std::size_t i = 0; i < icons.size(); ++i)
        icons[i].run(engine::inTurn({engine::wait(delayOf(i)), engine::moveBy(0.15, {slideWay, 0})}));
    slide_.stop();
    hideDark(mask_, delayOf(perLine - 1));  // when the last icon leaves
    // Seven icons give 0.16 + 0.55 = 0.71 seconds. The test for an empty grid keeps size() - 1
    // from wrapping round.
    slide_ = drawer_.after(delayOf(icons.empty() ? 0 : icons.size() - 1) + 0.55, [this] { more_.touchable(true); });
}

void autoOpenActivity() {
    constexpr Id recommendation = 419;
    constexpr Key view = "game.gameRecommendation.GameRecommendationView";  // of builds that advertise another game
    // The flag is used up here, even if one of the tests below then keeps the window shut.
    if (!std::exchange(proxy<activity::ActivityProxy>().isAutoOpen, false)) return;
    if (!proxy<HomeProxy>().isFirst || proxy<player::PlayerProxy>().isGuided()) return;
    if (activity::entryOf(recommendation).switch_ == 1 && session().views.knows(view)) show(view);
}

}  // namespace game::home
