/*
 * Shows the seven-day gifts and claims them. `allDays` joins the days that the server reports with
 * their gifts, `draw` builds a box for each day, and `select` fills the details for one of them.
 * The button sends `sign` for the selected day, and the reply floats the awards before the story
 * is checked. The view keeps the days it has drawn in `days_`, so that a redraw without a change
 * of state leaves the player's selection alone.
 */
#include "game/sevenDays/sevenDays.h"
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/story/story.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"
#include "gameui/some.h"
#include "gameui/twilight.h"
#include "sc/events.h"
#include "sornmvc/latest.h"

namespace game::sevenDays {

// Numbered by day, like sets c to f.
constexpr ArtPaths getSevenDaysAImgUrl{"sevenDays/a*.png"};  // seven-day event, set a
// Numbered by the state of the plate, not by day; `select` holds the three numbers.
constexpr ArtPaths getSevenDaysBImgUrl{"sevenDays/b*.png"};  // seven-day event, set b
constexpr ArtPaths getSevenDaysCImgUrl{"sevenDays/c*.png"};  // seven-day event, set c
constexpr ArtPaths getSevenDaysDImgUrl{"sevenDays/d*.png"};  // seven-day event, set d
constexpr ArtPaths getSevenDaysEImgUrl{"sevenDays/e*.png"};  // seven-day event, set e
constexpr ArtPaths getSevenDaysFImgUrl{"sevenDays/f*.png"};  // seven-day event, set f

std::vector<Day> allDays() {
    const auto& cfg = sc::sevenSign().cfg;
    std::vector<Day> days;
    for (const auto& level : latest(cfg.level, &wire::sevenLevel::day)) {
        // The day serves as an index into the gifts, counted from 1. With seven gifts, day 1 reads
        // entry 0, and days 0 and 8 are left out.
        if (level.day < 1 || level.day > std::ssize(cfg.rwd)) continue;
        const auto& gift = cfg.rwd[static_cast<std::size_t>(level.day - 1)];
        days.push_back({level.day, reportedClaim(level.type), rewards(gift.items)});
    }
    return days;
}

namespace {
class SevenDaysView : public Dialog {
public:
    SevenDaysView();

private:
    void draw();
    void select(const Day& chosen);

    std::vector<Day> days_;  // as they are drawn
    Id selected_ = 0;
    // These are looked up once, after the `Dialog` base has been built with its layout.
    const Node strip_ = at("strip"), button_ = at("getBtn");
};
}  // namespace

SevenDaysView::SevenDaysView() : Dialog("sevenDays.sevenDaysView") {
    on("getrwd", [this] { sign(selected_); });
    draws([this] { draw(); });
}

/// What he looks at stays until the state of a day is another one.
void SevenDaysView::draw() {
    auto days = allDays();
    // Only the number of days and their states are compared, so a change in the gifts alone does
    // not redraw. An empty `days_` always goes on, so that the first drawing sets the "empty" and
    // "detail" nodes.
    if (!days_.empty() && std::ranges::equal(days, days_, {}, &Day::state, &Day::state)) return;
    days_ = std::move(days);
    strip_.clear();
    // The button stays off when there are no days; otherwise `select` decides at the end.
    buttonClickEnabled(button_, false);
    at("detail").visible(!days_.empty());
    at("empty").visible(days_.empty());
    if (days_.empty()) return;
    Size cell;
    for (const Day& day : some(days_)) {
        const Node box = strip_.add(loadBox("sevenDays/sevenDaysItem")).name("day" + toText(day.day));
        box.at("gift").image(getSevenDaysFImgUrl(day.day)).grey(day.state == Claim::claimed);
        box.at("name").image(getSevenDaysAImgUrl(day.day)).grey(day.state == Claim::claimed);
        box.at("light").visible(day.state == Claim::ready).at("huodongtubiao").as<Animation>().speed(2);
        // The day is captured as a copy, so the tap does not depend on `days_`, which a later
        // drawing replaces.
        box.onTap([this, day] {
            changeSoftly();
            select(day);
        });
        cell = box.size();
    }
    layoutBox(strip_, cell);
    // The first day not yet claimed is chosen, even if it is locked. After two claimed days and a
    // locked third, day 3 is shown with the button off. If all are claimed, the last day is shown.
    const auto open = std::ranges::find_if(days_, [](const Day& day) { return day.state != Claim::claimed; });
    select(open == days_.end() ? days_.back() : *open);
}

void SevenDaysView::select(const Day& chosen) {
    selected_ = chosen.day;
    // All plates are set again, since the one that was lit before must fall back. A claimed day 2
    // has plate 3 while selected, and plate 2 once another day is chosen.
    for (const Day& day : days_) {
        constexpr int usual = 1, claimed = 2, lit = 3;  // the plates
        const int plate = day.state == Claim::claimed ? claimed : usual;
        strip_.at("day" + toText(day.day) + "/bg").image(getSevenDaysBImgUrl(day.day == selected_ ? lit : plate));
    }

    auto things = chosen.items;
    // Rewards without an icon are taken out of a copy, so the day itself keeps its full list.
    std::erase_if(things, [](const Reward& reward) { return thingOf(reward).icon.empty(); });
    showIcons(at("gifts"), things, {.perLine = 5, .cell = {120, 100}, .glows = true, .scale = 0.8f});
    // A locked day has the same words on the button as a ready one, and only the disabled button
    // tells them apart.
    buttonClickEnabled(button_, chosen.state == Claim::ready);
    button_.text(lang(chosen.state == Claim::claimed ? "lover.yilinqv" : "lover.linqv"));

    // Days 2 and 7 get the blush behind the prize, and the other days get the rays.
    const bool bringsSomebody = selected_ == 2 || selected_ == 7;
    at("detail/day").image(getSevenDaysCImgUrl(selected_));
    at("detail/words").image(getSevenDaysDImgUrl(selected_));
    at("detail/prize").image(getSevenDaysEImgUrl(selected_)).as<Picture>().natural();
    at("detail/rays").visible(!bringsSomebody);
    at("detail/blush").visible(bringsSomebody);
}

void init(Package& package) {
    package.view<SevenDaysView>(sevenDaysView, showView);
    package.command(
        sign, [](Id day) { newCS(cs::huodong::hd287Get{.id = day}).then(floatAwards).then(story::check).send(); });
    activity::onInfo(activity::types::sevenDays, [](Id) { showView(); });
}

}  // namespace game::sevenDays
