#include "gameui/icons.h"
#include <algorithm>
#include <cmath>
#include "engine/scroll.h"
#include "gameui/build.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "sornmvc/process.h"

Node thingIcon(const Node& parent, const Thing& thing) {
    const Node icon = parent.add(loadBox("common/thingIcon"));
    icon.place(parent.size().w / 2, parent.size().h / 2).name("icon");
    setThing(icon, thing);
    return icon;
}

void setThing(const Node& icon, const Thing& thing) {
    const bool isThere = process().files.exists(thing.icon);
    if (!isThere && !thing.icon.empty()) trace("there is no picture " + thing.icon + ", the default takes its place");
    icon.at("btn").image(isThere ? thing.icon : std::string(defaultIcon)).onTap([thing] { thingInfo(thing); });
    icon.at("btn").as<engine::Button>().bright(thing.count != "0");
    icon.at("txt").text(thing.count);
    const std::string tag = thing.power > 0 ? "dress/ui/limite_tag1.png" : "dress/ui/limite_tag2.png";
    icon.at("tag").visible(thing.use == "skin").image("assetsRes/res/" + tag);
}

void setBright(const Node& icon, bool bright) {
    icon.at("btn").as<engine::Button>().bright(bright);
    icon.at("tag").grey(!bright);
}

int RewardGrid::show(const std::vector<Reward>& rewards) const {
    const auto area = node_.as<Scroll>();
    const Node box = area ? area.content() : node_;
    box.clear();
    const int count = static_cast<int>(rewards.size()), lines = (count + spec_.perLine - 1) / spec_.perLine;
    const Size size{node_.size().w, static_cast<float>(lines) * spec_.cell.h};
    if (area) area.contentSize(size);
    else box.size(size);
    const auto columns = static_cast<float>(std::min(count, spec_.perLine));
    for (int i = 0; i < count; ++i) {
        const Reward& reward = rewards[static_cast<std::size_t>(i)];
        const auto column = static_cast<float>(i % spec_.perLine), line = static_cast<float>(i / spec_.perLine);
        const Node icon = thingIcon(box, thingOf(reward));
        icon.place(size.w / 2 + (column - (columns - 1) / 2) * spec_.cell.w, size.h - (line + 0.5f) * spec_.cell.h);
        if (spec_.glows) loop(icon, "frame", 1.3f);
        if (!spec_.answers) icon.at("btn").touchable(false);
        if (spec_.more) spec_.more(icon, reward);
    }
    return lines;
}

std::vector<Point> layoutBox(Size box, Size cell, std::size_t count, bool rightToLeft) {
    const auto perLine = static_cast<std::size_t>(std::max(1.0f, std::floor(box.w / cell.w)));
    const float margin = (box.w - static_cast<float>(perLine) * cell.w) / 2;
    const float height = cell.h * static_cast<float>((count + perLine - 1) / perLine);
    std::vector<Point> places;
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t column = rightToLeft ? perLine - 1 - i % perLine : i % perLine;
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
