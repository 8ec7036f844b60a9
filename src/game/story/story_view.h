// Plays one story after the other. A touch shows the rest of the text, the next one goes on.
#pragma once
#include "game/story/story.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"

namespace game::story {

class StoryView : public Screen {
public:
    StoryView();
    void enterStage() override;

private:
    void nextStory();
    void endStory();
    void touched();

    void nextScene();
    void speak(const row::Story& scene);
    void loadScene(const row::Story& scene);
    void showFigure(const row::Story& scene);
    void showMood(const row::Story& scene) const;

    /// All of it begins afresh with each story.
    struct Playing {
        Story story{};
        std::size_t started = 0;  // scenes
        bool isBlocked = false, hasWifeSpoken = false;
        std::string background{};
        std::optional<std::string> figure{};  // none: it has to come in anew
        std::weak_ptr<Typing> typing{};
    } now_;
};

}  // namespace game::story
