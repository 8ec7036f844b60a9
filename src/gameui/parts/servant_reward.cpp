/*
 * Fills an icon with a reward and opens the info window at a tap. The servant kind gets a
 * hand-made picture and description, other kinds go through thingOf; both end as one Thing.
 */
#include "gameui/parts/servant_reward.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "gameui/pictures.h"

/// A servant has no icon of his own: his head stands in an empty one.
static Thing drawServant(const Node& icon, const Reward& reward) {
    const auto& servant = conf().hero[reward.id];
    const std::string& name = servant.name;
    setThing(icon, {.icon = "assetsRes/res/package/itembg/1.png", .count = name + "×" + toText(reward.count)});
    const Node button = icon.at("btn");
    button.add(picture(getServantHalfIconUrl(reward.id))).place(button.size().w / 2, button.size().h / 2).scale(0.55f);
    return {.name = name, .explain = name + "+1\n" + servant.info, .icon = getServantHalfIconUrl2(reward.id)};
}

void drawRewardOrServant(const Node& icon, const Reward& reward) {
    constexpr Id servant = 7;
    const Thing thing = reward.kind == servant ? drawServant(icon, reward) : thingOf(reward);
    // The tap comes after this function has returned, so the Thing is captured by value.
    icon.at("btn").onTap([thing] { thingInfoView.show(thing); });
}
