// Ready-made movements. All of them end with their node, and an empty node is left alone.
#pragma once
#include "gameui/node.h"

// Dialogs
void openDialogAction(const Node& node, float scale = 0.9f, double seconds = 0.2);
void closeDialogAction(const Node& node, std::function<void()> closed);

// For ever
void repeatUpAndDown(const Node& node, double seconds = 1.2, float distance = 15);
void repeatScale(const Node& node);   // between 0.9 and 1
void repeatScale2(const Node& node);  // between 1.1 and 1
void repeatScale3(const Node& node, float max = 1, float min = 0.8f);
struct Stretch {
    double time = 0.8;
    float x = 1, y = 1;
};
void repeScale(const Node& node, const Stretch& first = {}, const Stretch& second = {});
void repeatRotateCircle(const Node& node);  // once around in 12 seconds
void repeatTintToGray(const Node& node);
void stopTintAction(const Node& node);  // this ends all actions of the node
void repeatShake(const Node& node, float degrees = 15);
Node loop(const Node& node, std::string_view animation, float scale = 1);  // in its middle

// Once
void stampAction(const Node& node);                      // it comes down on the paper
void popIn(const Node& node, double delay, float most);  // from nothing to that scale, and back to its own
void moveDownAndFadeIn(const Node& node);
void moveUpAndFadeOut(const Node& node, double delay = 0);  // it ends invisible where it was
void delayAndFadeOut(const Node& node, double seconds);     // and is removed
/// A text that rises and fades. Nothing uses this today.
void textEffect(const Node& box, std::string_view text, double seconds, float height, float scale = 1);
void maskBlackAction(const Node& parent, std::function<void()> done = {});  // everything darkens, untouchable
void shakeNode(const Node& node, float most, int steps);
Animation playOnce(const Node& animation, std::string_view movement = {});  // a hidden one appears for it

// When a movement ends, which a loop does with each round. These take the animation's one listener.
void whenEnded(const Animation& animation, std::function<void()> ended);
void followWith(const Animation& animation, std::string movement, std::string next);
void removeAtEnd(const Animation& animation);

void damageUp(const Node& boss, std::int64_t damage);  // it rises for a second

// Step by step, in the node's own update: a new one replaces the one that runs
void loadingTo(const Node& bar, double percent, double speed = 1, std::function<void()> done = {});  // over the end
void healthTo(const Node& bar, double percent, double speed = 1, std::function<void()> done = {});   // slides down only
void addNumEffect(const Node& label, std::int64_t from, std::int64_t more, std::function<void()> done = {});

/// Types a text, a character in so many seconds.
struct Typing;
std::weak_ptr<Typing> flashText(const Node& label, std::string text, double seconds = 0.2,
                                std::function<void()> done = {});
void flashTextEd(const std::weak_ptr<Typing>& typing);  // the rest comes at once

// Touch
void imageViewClickAction(const Node& image, float scale = 0.95f);  // it gives way under the finger
void darkenWhileHeld(const Node& building);
Node paintButton(const Node& button, const std::string& colour);  // "red": btn/red, pressed btn/red_p
void buttonClickEnabled(const Node& button, bool enabled);        // or grey and out of reach
