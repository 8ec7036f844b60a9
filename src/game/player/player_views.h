// The player's own screen, his promotion, and the household of another player.
#pragma once
#include "game/player/player.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::player {

class PlayerView : public Screen {
public:
    PlayerView();
    void close() override;

private:
    void upUser() const;
};

/// What his rank allows beside what the next one would.
class PlayerUpView : public Screen {
public:
    PlayerUpView();

private:
    void redraw();

    Id level_ = sc::user().user.level;  // as it was last drawn
    List<std::string> own_, next_;
};

class PlayerUpEffect : public Screen {
public:
    PlayerUpEffect();

private:
    void celebrate(const Node& title);
};

class PlayerInfoView : public Screen {
public:
    PlayerInfoView();

private:
    List<wire::FuserDataHero> servants_;
    List<wire::FuserDataWife> wives_;
    TabFM tabs_{};
};

}  // namespace game::player
