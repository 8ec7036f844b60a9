// The four attributes of a person under their captions, with their total and what they have gained.
//
//     showAttributes(at("gAttr"), attributesOf(child.ep));
//
// The place is a group with `use common/attributes` (520 × 130; colour= and caption= for dark ground). One of one's own
// holds e1 to e4 and, if it likes, total: each with a text "value" and perhaps a text "gain".
#pragma once
#include <array>
#include "gameui/node.h"
#include "sornmvc/keys.h"

using Attributes = std::array<std::int64_t, 4>;  // force, intellect, politics, charm
template <class Record> Attributes attributesOf(const Record& ep) { return {ep.e1, ep.e2, ep.e3, ep.e4}; }
template <class Record> std::int64_t sumOf(const Record& ep) { return ep.e1 + ep.e2 + ep.e3 + ep.e4; }

void showAttributes(const Node& place, const Attributes& values, const Attributes& gains = {});  // a gain of 0: none
