/*
 * Shows a line in a bubble and lets it fade.
 */
#include "gameui/parts/speech_bubble.h"
#include "engine/action.h"

void say(const Node& bubble, const std::string& text, BubbleTime time) {
    using namespace engine;
    // Without stopActions the old sequence would go on and hide the new line early.
    bubble.stopActions().visible(!text.empty()).find("text").text(text);
    if (text.empty()) return;
    bubble.opacity(time.in > 0 ? 0 : 255).run(inTurn({fadeIn(time.in), wait(time.hold), fadeOut(time.out), hide()}));
}

void sayAgain(const Node& bubble, BubbleTime time) { say(bubble, bubble.find("text").text(), time); }
