/*
 * Finds the colours and the chat bubble of a title in a fixed table, and asks the configuration
 * whether the title is shown. The two sources are independent: a title can have a row in one and
 * none in the other.
 */
#include "gameui/titles.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"

namespace {
constexpr engine::Colour cream{247, 217, 190};
struct Look {
    Id title;
    engine::Colour text;
    std::optional<engine::Colour> outline{};
    int bubble = 0;
};
// The order of rows is free, but ids should be unique, as the first match wins. An outline needs
// its own braces; the empty ones for 23 leave it out so that the bubble can follow.
constexpr Look looks[] = {{1, {255, 220, 119}},
                          {2, {135, 10, 0}},
                          {3, {192, 72, 0}},
                          {4, {20, 68, 155}},
                          {5, {90, 145, 167}},
                          {10, {130, 77, 196}},
                          {11, {66, 19, 120}},
                          {12, {19, 89, 217}, {{255, 219, 185}}, 1},
                          {13, {227, 241, 255}},
                          {15, {232, 86, 128}},
                          {17, {255, 230, 157}, {{135, 65, 0}}, 1},
                          {18, {17, 91, 98}},
                          {20, {255, 53, 53}, cream, 1},
                          {21, {9, 127, 45}, cream},
                          {22, {255, 220, 130}, {{128, 76, 34}}, 2},
                          {23, {51, 123, 206}, {}, 1},
                          {25, {232, 86, 128}, cream, 1},
                          {27, {17, 91, 98}, cream, 1}};
}  // namespace

TitleColours getChenghaoColor(Id title) {
    // A title without a row, 0 among them, gets the default colours of TitleColours and no
    // outline.
    const auto* look = std::ranges::find(looks, title, &Look::title);
    return look == std::end(looks) ? TitleColours() : TitleColours{look->text, look->outline};
}

int getChenghaoChatBg(Id title) {
    const auto* look = std::ranges::find(looks, title, &Look::title);
    return look == std::end(looks) ? 0 : look->bubble;
}

bool getIsShowChengHao(Id title) {
    // A title that the table lacks is hidden, just like one whose type is 0.
    const auto* row = conf().fashion.find(title);
    return row && row->type != 0;
}
