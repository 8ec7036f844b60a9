#include "gameui/rankings.h"
#include "gameui/build.h"
#include "gameui/pictures.h"

void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts) {
    constexpr Colour colours[] = {{246, 48, 10}, {248, 227, 86}, {106, 251, 0}};
    const bool hasMedal = place >= 1 && place <= 3;
    medal.visible(hasMedal);
    if (hasMedal && !medal.find("img1")) medal.image(getRankIconUrl(place));
    for (Id i = 1; i <= 3; ++i) medal.find("img" + toText(i)).visible(i == place);  // some layouts hold all three
    number.visible(!hasMedal);
    (number.as<Label>() ? number : number.at("rankText")).text(toText(place));
    for (const Node& text : texts) text.as<Label>().colour(hasMedal ? colours[place - 1] : Colour{255, 255, 255});
}

Node addTier(const engine::List& list, Id from, Id to, const std::vector<Reward>& rewards, std::string_view layout) {
    constexpr Size cell{136, 128};
    constexpr int perLine = 4;
    Kept row = loadBox(layout);
    const Size one = row->size();  // drawn for one line of rewards
    const auto lines = static_cast<float>((std::ssize(rewards) + perLine - 1) / perLine);
    row->size({one.w, one.h + (lines - 1) * cell.h});
    RewardGrid(*row, "scrollView", {.perLine = perLine, .cell = cell, .glows = true}).show(rewards);

    const Node medal = row->find("rankImg1"), range = row->find("rankImg2");
    const bool hasMedal = to <= 3;
    if (hasMedal) medal.image(getActRankImgUrl(to));
    medal.visible(hasMedal);
    range.visible(!hasMedal);
    range.at("rs").text(toText(from));
    range.at("re").text(toText(to));
    return list.append(std::move(row));
}
