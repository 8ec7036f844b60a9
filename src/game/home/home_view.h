// The residence on the screen: its scene, the next task, and what opens next.
#pragma once
#include "game/home/activity_column.h"
#include "game/home/home.h"
#include "game/home/home_ui.h"
#include "game/player/player.h"

namespace game::home {

class HomeView : public player::MainScreen {
public:
    HomeView();

private:
    void openDoors();

    void draw();
    void updateMainTask() const;
    void updateFuncs() const;  // what opens next
    void updateHomeUI() const;
    void upBackya() const;  // the gate to the inner court
    void upNoticeView();

    HomeProxy& home_ = proxy<HomeProxy>();
    HomeUI scene_{*this, scene(130), at("leftImg"), at("rightImg")};
    ActivityColumn events_{*this};
    const Node task_ = at("box/mainTaskBg"), preview_ = find("fprev");
};

}  // namespace game::home
