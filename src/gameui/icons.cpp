/*
 * Draws things and rewards as icons, alone or in a grid, and works out where the cells of a grid
 * lie. Single icons and those of a grid both come from addIcon and are filled by setThing, so they
 * share picture, tap and count. showIcons empties its place, sizes it by linesOf and lets
 * rewardIcon add what the GridSpec asks for. Nothing is remembered here between calls: a new
 * drawing replaces the old nodes.
 */
#include "gameui/icons.h"
#include <algorithm>
#include <cmath>
#include "conf/reward_kinds.h"
#include "engine/scroll.h"
#include "gameui/build.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/fit_text.h"
#include "gameui/pictures.h"
#include "sornmvc/process.h"

static Node addIcon(const Node& parent, const Thing& thing) {
    const Node icon = parent.add(loadBox("common/thingIcon"));
    icon.place(parent.size().w / 2, parent.size().h / 2).name("icon");
    setThing(icon, thing);
    return icon;
}

Node thingIcon(const Node& place, const Thing& thing) { return addIcon(place.clear(), thing); }

void setThing(const Node& icon, const Thing& thing) {
    const bool isThere = process().files.exists(thing.icon);
    if (!isThere && !thing.icon.empty()) trace("there is no picture " + thing.icon + ", the default takes its place");
    // The tap holds its own copy of the thing, since the caller's may be gone by then.
    icon.at("btn").image(isThere ? thing.icon : std::string(defaultIcon)).onTap([thing] { thingInfo(thing); });
    // Only the text "0" makes the icon pale; an empty count stays bright.
    icon.at("btn").as<engine::Button>().bright(thing.count != "0");
    setCount(icon, thing.count);
    const std::string tag = thing.power > 0 ? "dress/ui/limite_tag1.png" : "dress/ui/limite_tag2.png";
    icon.at("tag").visible(thing.use == "skin").image("assetsRes/res/" + tag);
}

void setCount(const Node& icon, std::string_view count) {
    constexpr float room = 94;  // inside the frame
    // The shade hangs below the label, so it shrinks together with the words.
    const Node words = fitText(icon.at("txt"), count, room), shade = words.at("shade");
    shade.visible(!count.empty()).size({words.size().w + 8, shade.size().h}).place(-4, 1);
}

void setBright(const Node& icon, bool bright) {
    // setThing sets the brightness anew from the count, so a call of this has to come after it.
    icon.at("btn").as<engine::Button>().bright(bright);
    icon.at("tag").grey(!bright);
}

// linesOf and showIcons both count through this, so the lines agree with the icons. The limit is
// applied before the cast, which keeps a huge number from overflowing the int.
static int shownOf(std::size_t rewards) {
    constexpr std::size_t most = 200;  // whatever the server says: each icon has its nodes
    return static_cast<int>(std::min(rewards, most));
}

// Rounds up: 9 rewards at 4 to a line give (9 + 3) / 4 = 3 lines, none give 0. perLine must be at
// least 1.
int linesOf(std::size_t rewards, const GridSpec& spec) { return (shownOf(rewards) + spec.perLine - 1) / spec.perLine; }

/// What a union may spend is no item, so the bag has nothing to tell about it.
static void explainAllowance(const Node& icon, const Reward& reward) {
    constexpr Id allowance = 51;
    if (reward.kind != reward::resource || reward.id != allowance) return;
    icon.at("btn").onTap([count = reward.count] {
        thingInfoView.show({.name = lang("rebel.name"),
                            .explain = lang("rebel.explain"),
                            .icon = lang("rebel.icon"),
                            .source = lang("rebel.source"),
                            .count = toText(count)});
    });
}

static Node rewardIcon(const Node& box, const Reward& reward, const GridSpec& spec) {
    const Thing thing = spec.counts ? thingOf(reward) : getSomeByKindAndId(reward.kind, reward.id);  // 0 would be pale
    const Node icon = addIcon(box, thing);
    // This must follow addIcon, whose setThing has just given the button the usual tap.
    explainAllowance(icon, reward);
    if (spec.glows && (!spec.onlyTips || reward.tip != 0)) loop(icon, "frame", 1.3f).name("iconLight");
    if (!spec.answers) icon.at("btn").touchable(false);
    if (!spec.counts) icon.at("txt").visible(false);
    if (spec.crits && reward.count > 1)
        icon.add(picture("assetsRes/res/activity/qingMing/9.png")).name("crit").place(28, 98);
    if (spec.names) {
        const Node name = icon.add(label(thing.name, 20, *readColour("wood"))).name("name");
        // Only names wider than the icon shrink; the inner max keeps an empty name from dividing
        // by zero.
        name.place(icon.size().w / 2, -14).scale(std::min(1.0f, icon.size().w / std::max(1.0f, name.size().w)));
    }
    return icon;
}

static Node blankIcon(const Node& box) { return box.add(picture("assetsRes/res/common/noThing.png")).name("blank"); }

int showIcons(const Node& place, const std::vector<Reward>& rewards, const GridSpec& spec) {
    constexpr float leastStep = 119, nameHeight = 28;  // of icons at full size
    const auto area = place.as<Scroll>();
    // In a scroll area only the content is emptied, the area itself stays.
    const Node box = (area ? area.content() : place).clear();
    const int lines = linesOf(rewards.size(), spec), perLine = spec.perLine;
    const Size size{place.size().w, static_cast<float>(lines) * spec.cell.h};
    if (area) area.contentSize(size);
    else box.size(size);

    const int count = spec.fill ? lines * perLine : shownOf(rewards.size());
    const float wanted = lines == 1 && spec.apart > 0 ? spec.apart : spec.cell.w;
    // The clamp avoids a division by zero when there are no rewards. With 6 rewards, 4 to a line
    // and a width of 400, room is 100; that is less than a cell of 128, so the step becomes 100
    // and the scale 100 / 119, about 0.84.
    const float room = size.w / static_cast<float>(std::clamp(count, 1, perLine));
    const bool isTight = size.w > 0 && room < wanted;
    const float step = isTight ? room : wanted, scale = isTight ? std::min(spec.scale, room / leastStep) : spec.scale;
    for (int i = 0; i < count; ++i) {
        const Reward* reward = i < std::ssize(rewards) ? &rewards[static_cast<std::size_t>(i)] : nullptr;
        const int line = i / perLine, columns = std::min(count, perLine);
        const Node icon = (reward ? rewardIcon(box, *reward, spec) : blankIcon(box)).scale(scale);
        // Columns are counted from the middle: 4 of them at a step of 128 begin 1.5 × 128 = 192 to
        // the left. With several lines columns equals perLine, so a last line that is not full
        // starts at the left like the others.
        icon.place(size.w / 2 + (static_cast<float>(i % perLine) - static_cast<float>(columns - 1) / 2) * step,
                   size.h - (static_cast<float>(line) + 0.5f) * spec.cell.h + (spec.names ? nameHeight / 2 : 0));
        // This comes last, so the callback finds the icon scaled and in its place; blank icons do
        // not get it.
        if (reward && spec.more) spec.more(icon, *reward);
    }
    return lines;
}

std::vector<Point> layoutBox(Size box, Size cell, std::size_t count, bool rightToLeft) {
    const auto perLine = static_cast<std::size_t>(std::max(1.0f, std::floor(box.w / cell.w)));
    // The same rest on both sides: a box of 300 with cells of 128 takes 2 and leaves 22, so the
    // middles are at 86 and 214.
    const float margin = (box.w - static_cast<float>(perLine) * cell.w) / 2;
    const float height = cell.h * static_cast<float>((count + perLine - 1) / perLine);
    std::vector<Point> places;
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t column = rightToLeft ? perLine - 1 - i % perLine : i % perLine;
        // The lines are centred as a block, whose upper edge is at (box.h + height) / 2.
        places.push_back({(static_cast<float>(column) + 0.5f) * cell.w + margin,
                          (box.h + height) / 2 - (static_cast<float>(i / perLine) + 0.5f) * cell.h});
    }
    return places;
}

void layoutBox(const Node& box, Size cell, bool rightToLeft) {
    const auto children = box.children();
    const auto places = layoutBox(box.size(), cell, children.size(), rightToLeft);
    for (std::size_t i = 0; i < children.size(); ++i) children[i].place(places[i].x, places[i].y);
}
