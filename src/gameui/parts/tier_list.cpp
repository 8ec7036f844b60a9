#include "gameui/parts/tier_list.h"
#include "gameui/build.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/some.h"
#include "sornmvc/text.h"

constexpr ArtPaths getActRankImgUrl{"activity/rank*.png"};  // activity ranking badge

static void showHeading(const Node& row, const RankTier& tier, const TierListSpec& spec) {
    const TierHeading heading =
        tier.name.empty() ? tierTitle(spec.title, tier.first, tier.last, spec.badges) : TierHeading{.text = tier.name};
    const Node badge = row.find("rankImg1").visible(heading.badge > 0);
    if (heading.badge > 0) badge.image(getActRankImgUrl(heading.badge));
    row.find("titleText").text(heading.text);
    const Node range = row.find("rankImg2").visible(heading == TierHeading());
    range.at("rs").text(toText(tier.first));
    range.at("re").text(toText(tier.last));
    Node end = range.at("begin");
    const float left = end.place().x;
    for (const char* next : {"rs", "to", "re", "end"}) end = placeAfter(range.at(next), end);
    range.place(range.laidOut().place.x - (end.place().x + end.size().w - left) / 2, range.place().y);
}

static Node showGrid(const Node& row, std::string_view name, const std::vector<Reward>& rewards, const GridSpec& spec) {
    const Node grid = row.find(name);
    showIcons(grid, rewards, spec);
    return grid;
}

void showTiers(const Node& list, const TierListSpec& spec) {
    const auto area = list.as<engine::List>();
    area.clearRows();
    for (const RankTier& tier : some(spec.tiers())) {
        Kept row = loadBox(spec.row);
        const bool hasTwo = !tier.leader.empty();
        showHeading(*row, tier, spec);
        if (spec.more) spec.more(*row, tier);
        stack(*row, {row->find("mzt").visible(hasTwo), row->find("leaderTitle"),
                     showGrid(*row, "scrollView2", tier.leader, spec.grid), row->find("mbt").visible(hasTwo),
                     row->find("memberTitle"), showGrid(*row, "scrollView", tier.member, spec.grid)});
        area.append(std::move(row));
    }
    showEmpty(area, area.rows().empty());
}
