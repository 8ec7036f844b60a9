// Players as others see them: a head on robes that show the official rank or the title.
#pragma once
#include <algorithm>
#include "gameui/node.h"
#include "sornmvc/keys.h"

struct Figure {
    Id sex = 1, job = 1, level = 1, chenghao = 0;  // the job is the head that the player chose
};
/// Rankings leave out what is 1.
template <class Player> Figure figureOf(const Player& player) {
    return {std::max<Id>(1, player.sex), std::max<Id>(1, player.job), player.level, player.chenghao};
}

// In the middle of the place, alone in it; it holds "robe" and "head", which blinks and can `speak` (gameui/dress.h).
// The pose is one of those that robes are painted in: "akimbo", "reading", "speech", "tablet" or "toast".
Node getRoleImg(const Node& place, const Figure& figure, std::string_view pose = {});
Node showNobody(const Node& place);  // the hat and the robe of whoever will stand there lie ready
void laughOrSulk(const Node& role, const Figure& figure, bool laughs);  // the role of getRoleImg
std::string robeOf(const Figure& figure, std::string_view pose = {});
Node addHeadImg(const Node& box, const Figure& figure);         // it fills a card of the box's size, in place of others
Node addLightHeadImg(const Node& box, const Figure& figure);    // before a glow, "armature"
Node addRoundHeadImg(const Node& box, const Figure& figure);    // in a medallion
Node addPointedHeadImg(const Node& box, const Figure& figure);  // in a diamond, to choose a face from
