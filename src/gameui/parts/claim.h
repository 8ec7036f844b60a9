// Something to be claimed: one state (`Claim`, in rules.h), shown by a button or a chest.
#pragma once
#include "gameui/node.h"
#include "gameui/parts/rules.h"
#include "sornmvc/text.h"

struct ClaimSpec {
    std::function<Claim()> state{};
    std::function<void()> claim{}, locked{};  // taps; without `locked` the button is off until it is ready
    std::string readyText = lang("lover.linqv"), claimedText = lang("lover.yilinqv");
    std::string lockedText{}, overText{};  // empty: as when it is ready
    std::string stamp{}, lockedStamp{};    // nodes beside the button that take its place when claimed, or locked
};

/// It needs a `button` that has a `text=` of its own; for a stamp, an `image … common/claimed`.
void showClaim(const Node& button, const ClaimSpec& spec);

/// The mark of what has been claimed. It comes down on the paper, unless the view opens with it.
void showStamp(const Node& stamp, bool isClaimed);

struct ChestSpec {
    float glow = 2;  // the scale of the light behind a chest that is ready; 0: none
    int sway = 15;   // degrees
};
void popOpen(const Node& chest);  // the picture of one that has just been emptied
/// The node holds imgBox, imgBoxOpen and imgBoxEmpty: `use common/chest`, with closed=, open= and empty= for other
/// pictures. It may be drawn as often as one likes. Taps are the caller's: `chest.onTap(…)`, if it has a size.
void showChest(const Node& chest, Claim state, const ChestSpec& spec = {});
