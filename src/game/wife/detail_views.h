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
    void upWifeList();
    void showHer(const WifeRecord& wife) const;  // in her skin, and the room that goes with it
    void showReviewWords() const;

    std::optional<Id> skin_{};  // as she is shown
    std::optional<Id> fondness_{};
};

class GiftView : public Dialog {
public:
    GiftView();

private:
    void showWife() const;
    void showGifts() const;
};

class WifeSkillView : public Dialog {
public:
    WifeSkillView();

private:
    void refill();

    List<WifeSkill> skills_;
};

}  // namespace game::wife
