// A wife's page, and what opens from it: her gifts and her skills.
#pragma once
#include "game/wife/keys.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::wife {

class WifeView : public Screen {
public:
    WifeView();

private:
    void upWifeList() const;
    void showRoom(Id skin) const;
    void showReviewWords() const;
};

class GiftView : public Dialog {
public:
    GiftView();

private:
    void upWifeList() const;
    void upItemList() const;
};

class WifeSkillView : public Dialog {
public:
    WifeSkillView();

private:
    void upWifeList();

    List<WifeSkill> skills_;
};

}  // namespace game::wife
