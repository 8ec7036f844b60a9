// What all rankings share: the places of their rows. Whole lists are in parts/rank_list.h.
#pragma once
#include "gameui/node.h"
#include "sornmvc/keys.h"

/// The first three places have a medal and a colour of their own, the others their number, on a plate or not.
/// `showPlace(row.rid, box.at("rankImage"), box.at("rankbg"), {box.at("nameText"), box.at("infoText")});`
void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts = {});

/// The place of one who need not have any: "12", or the text of this key around it. Without a place: "未上榜".
std::string placeOrUnranked(Id place, std::string_view key = {});
