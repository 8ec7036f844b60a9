#include "gameui/parts/tier_list.h"
#include "gameui/build.h"
#include "gameui/pictures.h"
#include "gameui/some.h"
#include "sornmvc/text.h"

static void showHeading(const Node& row, const RankTier& tier, const TierListSpec& spec) {
    const TierHeading heading =
        tier.name.empty() ? tierTitle(spec.title, tier.first, tier.last, spec.badges) : TierHeading{.text = tier.name};
    const Node badge = row.find("rankImg1").visible(heading.badge > 0);
    if (heading.badge > 0) badge.image(getActRankImgUrl(heading.badge));
    row.find("titleText").text(heading.text);
    const Node range = row.find("rankImg2").visible(heading == TierHeading());
    range.at("rs").text(toText(tier.first));
    range.at("re").text(toText(tier.last));
}

static Node showGrid(const Node& row, std::string_view name, const std::vector<Reward>& rewards, const GridSpec& spec) {
    const Node grid = row.find(name);
    RewardGrid(grid, "", spec).show(rewards);
    return grid;
}

TierList::TierList(const Site& site, std::string_view path, TierListSpec spec)
    : area_(site.at(path).as<engine::List>()), spec_(std::move(spec)) {
    refill();
}

void TierList::refill() const {
    area_.clearRows();
    for (const RankTier& tier : some(spec_.tiers())) {
        Kept row = loadBox(spec_.row);
        const bool hasTwo = !tier.leader.empty();
        showHeading(*row, tier, spec_);
        if (spec_.more) spec_.more(*row, tier);
        stack(*row, {row->find("mzt").visible(hasTwo), row->find("leaderTitle"),
                     showGrid(*row, "scrollView2", tier.leader, spec_.grid), row->find("mbt").visible(hasTwo),
                     row->find("memberTitle"), showGrid(*row, "scrollView", tier.member, spec_.grid)});
        area_.append(std::move(row));
    }
    showEmpty(area_, area_.rows().empty());
}
