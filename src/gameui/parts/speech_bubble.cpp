#include "gameui/parts/speech_bubble.h"
#include "engine/action.h"

void SpeechBubble::say(const std::string& text, BubbleTime time) const {
    using namespace engine;
    bubble_.stopActions().visible(!text.empty()).find("text").text(text);
    if (text.empty()) return;
    bubble_.opacity(time.in > 0 ? 0 : 255).run(inTurn({fadeIn(time.in), wait(time.hold), fadeOut(time.out), hide()}));
}

void SpeechBubble::repeat(BubbleTime time) const { say(bubble_.find("text").text(), time); }
