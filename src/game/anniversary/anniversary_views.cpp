/*
 * Draws the anniversary dialog and the preview of a single box. Two choices steer it, the page and
 * the list of boxes; changing either redraws everything, because the pictures of buttons and sheet
 * depend on both. A draw first makes sure that the chosen page still exists, then fills the
 * buttons, then the sheet. The pages share nodes of that sheet, so drawPage sets them for all and
 * drawCostume, which runs last, overrides some.
 */
#include "game/anniversary/anniversary_views.h"
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/boss/boss.h"
#include "game/charge/charge.h"
#include "game/fight/fight.h"
#include "game/player/player.h"
#include "game/robbery/robbery.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sornmvc/format.h"

namespace game::anniversary {

static constexpr ArtPaths art{"activity/anniversary/*.png"};

// A box that is no longer in its list counts as locked, so it can't be claimed.
static Claim stateOf(const std::optional<wire::oldPlayerRwd>& box) {
    return box ? reportedClaim(box->type) : Claim::locked;
}

static bool hasPaidEnough() {
    const auto& pay = sc::anniversary().leiji;
    // A goal of 0 means that none is known, and without the first test 0 of 0 would count as paid.
    // A total of 60 with a goal of 60 is enough.
    return pay.money > 0 && pay.total >= pay.money;
}

static void fillBox(const Node& row, const wire::oldPlayerRwd& box) {
    const Claim state = stateOf(box);
    row.at("words").text(state == Claim::claimed ? lang("lover.yilinqv") : lang("anni.desc1", numberIn(box.need)));
    showChest(row.at("chest"), state, {.glow = 1.5f});
}

AnniversaryView::AnniversaryView()
    : Dialog("activity.anniversary.anniversaryView"),
      buttons_(*this, "pages", "activity.anniversary.item",
               [this](const Node& box, const Page& page, std::size_t row) { fillButton(box, page, row); }),
      boxes_(*this, "page/logins/boxes", "activity.anniversary.item_box", fillBox) {
    // One button serves several pages, so act decides by the current page what a press does.
    on("click_c", [this] { act(); });
    on("click_l", fight::fightView);
    on("click_r", boss::inBossView);
    on("toPay", charge::chargeView);
    on("loginGift", [this] { chooseList(loginGift); });
    on("oldPlayer", [this] { chooseList(oldPlayer); });
    buttons_.on("turn", [this](const Page& page) { turnTo(page.id); });
    // Boxes are looked up within one list, so the id has to travel together with the chosen list.
    boxes_.on("look", [this](const wire::oldPlayerRwd& box) { showBoxPreView({numberIn(box.id), fourType_}); });
    followCostume();
    draws([this] { draw(); });
    launchStar(5, 1, 1400);
}

std::string AnniversaryView::artOf(Id page) const {
    // The page for logins has two sets of pictures: "4_1" while the login gift is chosen and "4"
    // for old players.
    return page == logins && fourType_ == loginGift ? "4_1" : toText(page);
}

void AnniversaryView::turnTo(Id page) {
    // Pressing the current page again changes nothing, so it costs no redraw.
    if (std::exchange(page_, page) != page) draw();
}

void AnniversaryView::draw() {
    // This comes before the buttons are drawn, since they mark the chosen page.
    if (!findById(proxy_.getAnniInfo(), page_)) page_ = firstPage();  // his has ended
    drawButtons();
    drawPage();
}

void AnniversaryView::drawButtons() {
    constexpr float inView = 4;
    const auto count = static_cast<float>(proxy_.getAnniInfo().size());
    const auto [place, size, scale] = buttons_.area().laidOut();
    // Fewer than four buttons are centred by half of the free width. With 2 buttons in an area 800
    // wide the shift is (4 - 2) * 800 / 8 = 200; from four on it is 0. Starting from the laid-out
    // place keeps repeated draws from adding up.
    buttons_.area().place(place.x + std::max(0.0f, inView - count) * size.w / (2 * inView), place.y);
    at("arrows").visible(count > inView);
    buttons_.show(proxy_.getAnniInfo());
}

void AnniversaryView::fillButton(const Node& box, const Page& page, std::size_t row) const {
    box.at("btn").image(art("item/" + artOf(page.id)));
    box.at("chosen").visible(page.id == page_);
    box.at("gleam").visible(page.id == recharge || page.id == treasure || page.id == logins);
    // A line parts neighbours, so the last button has none: of 5 pages, row 4 fails 5 < 5.
    box.at("line").visible(row + 1 < proxy_.getAnniInfo().size());
    box.name("page" + toText(page.id));
}

void AnniversaryView::drawPage() {
    constexpr std::int64_t aDay = 86400;  // the treasure's last one only shows its results
    const Page* page = findById(proxy_.getAnniInfo(), page_);
    sheet_.visible(page != nullptr);
    if (!page) return;
    sheet_.at("name").image(art("item/name_" + artOf(page_)));
    sheet_.at("desc").image(art("item/desc_" + artOf(page_)));
    sheet_.at("effect").visible(page_ != logins);
    if (page_ != logins) sheet_.at("effect/image").image(art("item/effect_" + toText(page_))).as<Picture>().natural();
    sheet_.at("battles").visible(page_ == battles);
    sheet_.at("logins").visible(page_ == logins);
    sheet_.at("costume").visible(page_ == costume);
    // The costume page may have left this mark visible, so it is hidden for every page and
    // drawCostume brings it back if needed.
    sheet_.at("getedImg").visible(false);
    sheet_.at("click_c")
        .visible(page_ != battles && page_ != logins)
        .text(lang(page_ == treasure ? "anni.desc2" : "activity.noget"));
    // For the treasure the date shown is a day early: an eTime of 864000 is shown as 777600.
    const std::int64_t end = page->eTime - (page_ == treasure ? aDay : 0);
    sheet_.at("time").text(page->isLasting ? lang("lover.time", lang("anni.desc3"))
                                           : datesIn("activity.dateyxtips", page->sTime, end));
    drawBoxes();
    drawCostume();
}

void AnniversaryView::act() {
    // The treasure's data is requested first, and its view opens as the follow-up to that request.
    if (page_ == treasure) request(cs::huodong::hd422Info{}).then(robbery::showRobberyView).send();
    else if (page_ == costume && hasPaidEnough()) get429Reward();
    else charge::chargeView.show();
}

// ---- boxes for logging in

void AnniversaryView::chooseList(Id list) {
    // The whole dialog is redrawn, not just the boxes, because artOf picks other pictures for the
    // other list.
    if (std::exchange(fourType_, list) != list) draw();
}

static void drawTab(const Node& tab, const std::string& icon, bool isCurrent) {
    tab.as<engine::Button>().highlight(isCurrent).at("icon").image(art(icon + (isCurrent ? "up" : "down")));
}

void AnniversaryView::drawBoxes() {
    const Node place = sheet_.at("logins");
    const bool isBack = fourType_ == oldPlayer;
    drawTab(place.at("oldPlayer"), "icon_old", isBack);
    drawTab(place.at("loginGift"), "icon_login", !isBack);
    boxes_.show(AnniversaryProxy::boxes(fourType_));
    // The days away are shown for old players who have boxes. The test reads the list's data, so
    // boxes_.show must come before it.
    place.at("away").visible(isBack && !boxes_.data().empty()).at("day").text(toText(sc::oldPlayerBack().cfg.day));
}

static RewardDialogSpec previewOf(Box box) {
    // The texts and rewards are taken once, here, while the state below is looked up on each call,
    // so it follows the record. If the box is gone, the dialog has no text and no rewards.
    const auto found = AnniversaryProxy::getRwdInfo(box);
    return {.text = found ? lang("home.homeskinc", lang("anni.desc1", numberIn(found->need))) : "",
            .rewards = found ? rewards(found->items) : std::vector<Reward>(),
            .grid = {.fill = true},
            .claim = ClaimSpec{.state = [box] { return stateOf(AnniversaryProxy::getRwdInfo(box)); },
                               .claim = [box] { getBoxRwd(box); }},
            .closeOn = {&proxy<AnniversaryProxy>().initRwdList}};
}

// The spec is made by a free function because the base is constructed before any member exists.
BoxPreView::BoxPreView(Box box) : RewardDialog(previewOf(box)) {}

// ---- the costume

void AnniversaryView::drawCostume() const {
    if (page_ != costume) return;
    const auto& pay = sc::anniversary().leiji;
    const bool isClaimed = pay.rwd == 1;  // perhaps in an earlier year, so he shall not pay for it again
    const Node total = sheet_.at("costume/total").text(toText(pay.total)), goal = sheet_.at("costume/goal");
    // The goal stands right behind the total, so the total's text has to be set first. 30 of 68
    // reads as "30/68"; once 68 is reached, the goal is hidden.
    placeAfter(goal.visible(!isClaimed && pay.total < pay.money).text("/" + toText(pay.money)), total);
    // Replaces what drawPage set for this button: it disappears after the claim, and its text
    // changes once enough is paid.
    sheet_.at("click_c").visible(!isClaimed).text(lang(hasPaidEnough() ? "anni.desc4" : "activity.noget"));
    sheet_.at("getedImg").visible(isClaimed);
}

void AnniversaryView::followCostume() {
    const Node button = sheet_.at("costume/gift"), preview = at("showFashion");
    // Button and preview take turns, and the preview is made transparent before it fades in, or it
    // would flash at full strength.
    on("gift", [=, this] {
        button.visible(false);
        preview.visible(true).touchable(true).opacity(0).run(engine::fadeIn(1));
        hold(*this, 1);
    });
    on("showFashion", [=] {
        const auto back = engine::call([button] { button.visible(true); });
        // Touch goes off at once, so a second tap during the fade can't start it again. The button
        // returns as the last step, when the preview is hidden.
        preview.touchable(false).run(engine::inTurn({engine::fadeOut(1), engine::hide(), back}));
    });
    listen(proxy<player::PlayerProxy>().upUser, [this] {
        // The page is tested first: on another page the flag must stay untouched, since no request
        // would follow to clear it. While one request is under way, further updates are dropped.
        if (page_ != costume || std::exchange(isAsking_, true)) return;
        request(cs::huodong::hd429Info{}).end([this] { isAsking_ = false; }).send(false);
    });
}

// ---- the sky

void AnniversaryView::launchStar(double pause, float speed, float height) {
    constexpr float horizon = 1200;
    const auto star = at("sky/star").visible(false).as<Animation>();
    // The height is halved around 1200: 1400 moves the star by 100 and 1200 leaves it in place. It
    // counts from the laid-out place, so flights don't drift.
    star.place(star.place().x, star.laidOut().place.y + (height - horizon) / 2);
    star.after(pause, [=] { playOnce(star, "liuxing").speed(speed); });
    // The end of one flight plans the next with new random values, so the stars keep coming
    // without a timer of their own.
    whenEnded(star, [this] { launchStar(roll(3, 10), roll(7, 12) / 10, roll(1200, 1550)); });
}

}  // namespace game::anniversary
