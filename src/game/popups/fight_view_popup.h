// A battle that the server has decided. It is played to its end and closes by itself.
#pragma once
#include "game/battle/battle.h"
#include "gameui/dialog.h"
#include "sc/common.h"

namespace game::popups {

class FightViewPopup : public PanelUI {
public:
    explicit FightViewPopup(const wire::FightWin& battle);
    void close() override;

private:
    void start();
    void showLosses(double share) const;

    const wire::FightWin battle_;
    const wire::FightMember &enemy_ = battle_.members[0], &own_ = battle_.members[1];
    const bool isExpedition_ = battle_.map.title == "围剿";
    battle::BattleView field_{at("battle")};
};

}  // namespace game::popups
