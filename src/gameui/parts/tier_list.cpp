/*
 * Draws a row for each tier of ranking places, with a heading and one or two grids of rewards. A
 * drawing compares the tiers with those shown last: equal ones keep their rows and just run `more`
 * again, others have the rows made anew. Another spec forgets the last tiers, which forces new
 * rows.
 */
#include "gameui/parts/tier_list.h"
#include <algorithm>
#include <tuple>
#include "gameui/build.h"
#include "gameui/parts/same_rewards.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/some.h"
#include "sornmvc/text.h"

constexpr ArtPaths getActRankImgUrl{"activity/rank*.png"};  // activity ranking badge

static void showHeading(const Node& row, const RankTier& tier, const TierListSpec& spec) {
    // A tier's own name wins over a title made from its places.
    const TierHeading heading =
        tier.name.empty() ? tierTitle(spec.title, tier.first, tier.last, spec.badges) : TierHeading{.text = tier.name};
    const Node badge = row.find("rankImg1").visible(heading.badge > 0);
    if (heading.badge > 0) badge.image(getActRankImgUrl(heading.badge));
    row.find("titleText").text(heading.text);
    // The range of places is shown when the heading is the default one, with neither badge nor
    // text.
    const Node range = row.find("rankImg2").visible(heading == TierHeading());
    range.at("rs").text(toText(tier.first));
    range.at("re").text(toText(tier.last));
    Node end = range.at("begin");
    const float left = end.place().x;
    for (const char* next : {"rs", "to", "re", "end"}) end = placeAfter(range.at(next), end);
    // Half the chain's width to the left of the layout's place: from 10 to 180 it is 170 wide and
    // moves by 85.
    range.place(range.laidOut().place.x - (end.place().x + end.size().w - left) / 2, range.place().y);
}

static Node showGrid(const Node& row, std::string_view name, const std::vector<Reward>& rewards, const GridSpec& spec) {
    const Node grid = row.find(name);
    showIcons(grid, rewards, spec);
    return grid;
}

TierList::TierList(const Site& site, std::string_view path, TierListSpec spec)
    : area_(site.at(path).as<engine::List>()), spec_(std::move(spec)), drawing_(site, [this] { draw(); }) {}

void TierList::show(TierListSpec spec) {
    spec_ = std::move(spec);
    // The new spec may have equal tiers but another row or grid, so the comparison must not skip
    // the rebuild.
    shown_.reset();
    drawing_();
    area_.to(0);
}

static bool areSameTiers(const RankTier& one, const RankTier& other) {
    return std::tie(one.first, one.last, one.name) == std::tie(other.first, other.last, other.name) &&
           areSame(one.member, other.member) && areSame(one.leader, other.leader);
}

void TierList::draw() {
    if (!spec_.tiers) return;
    auto tiers = spec_.tiers();
    if (shown_ && std::ranges::equal(tiers, *shown_, areSameTiers)) {
        const auto rows = area_.rows();
        for (std::size_t i = 0; spec_.more && i < std::min(rows.size(), tiers.size()); ++i)
            spec_.more(rows[i], tiers[i]);
        return;
    }
    area_.clearRows();
    for (const RankTier& tier : some(tiers)) area_.append(makeRow(tier));
    showEmpty(area_, tiers.empty());
    // Moved last, since the rows are made from it.
    shown_ = std::move(tiers);
}

Kept TierList::makeRow(const RankTier& tier) const {
    Kept row = loadBox(spec_.row);
    // With one grid "mzt" and "mbt" are hidden.
    const bool hasTwo = !tier.leader.empty();
    showHeading(*row, tier, spec_);
    if (spec_.more) spec_.more(*row, tier);
    stack(*row, {row->find("mzt").visible(hasTwo), row->find("leaderTitle"),
                 showGrid(*row, "scrollView2", tier.leader, spec_.grid), row->find("mbt").visible(hasTwo),
                 row->find("memberTitle"), showGrid(*row, "scrollView", tier.member, spec_.grid)});
    return row;
}
