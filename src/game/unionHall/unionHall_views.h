// The hall itself.
#pragma once
#include "game/union/union.h"
#include "gameui/dialog.h"

namespace game::unionHall {

// Shared with unionHall.cpp, which asks it before leading the player on to the war.
bool hasWar();

class UnionMenuView : public Screen {
public:
    UnionMenuView();

private:
    void refill();
    void sortMenuIcon();
    void updateUnionInfo() const;
    void updateMemberInfo() const;
    void upManDlg() const;
    void upClubfightDlg() const;
    void upChatClub() const;
    void setUnionCharge() const;
    void say(std::string_view key) const { at("bubble/text").text(lang(key)); }

    union_::UnionProxy& unions_ = proxy<union_::UnionProxy>();
    // Looked up once, when the Screen base has been built from its layout. The methods rely on
    // these nodes staying the same for the life of the screen.
    const Node card_ = at("card"), charge_ = at("btnCharge");
    const Scroll menu_ = at("menu").as<Scroll>(), notice_ = at("notice/words").as<Scroll>();
};

}  // namespace game::unionHall
