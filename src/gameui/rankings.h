// What all rankings share: the places of their rows, and the rewards for them.
#pragma once
#include "gameui/icons.h"

/// The first three places have a medal and a colour of their own, the others their number, on a plate or not.
/// `showPlace(row.rid, box.at("rankImage"), box.at("rankbg"), {box.at("nameText"), box.at("infoText")});`
void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts = {});

/// At the end of a list: what the places `from` to `to` get. The row grows with it.
Node addTier(const engine::List& list, Id from, Id to, const std::vector<Reward>& rewards,
             std::string_view layout = "activity/actPopItem3_1");
