// How a player's title looks beside the name. Titles are rows of the table "fashion", 0 is none.
#pragma once
#include <optional>
#include "engine/geometry.h"
#include "sornmvc/keys.h"

struct TitleColours {
    engine::Colour text{61, 21, 13};
    std::optional<engine::Colour> outline{};
};
TitleColours getChenghaoColor(Id title);
int getChenghaoChatBg(Id title);  // the bubble of chat messages: 0 plain, 1 or 2
bool getIsShowChengHao(Id title);
