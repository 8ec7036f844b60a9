// Another player's card, and one of his servants.
#pragma once
#include "game/rank/rank.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::rank {

class RankRoleView : public Dialog {
public:
    explicit RankRoleView(Card card);

private:
    void refill();
    void showNumbers() const;
    void showButtons() const;

    const Card card_;
    wire::FuserData shown_;  // who was asked for last, though other replies tell of others
    List<Id> titles_;
};

class OtherServantView : public Dialog {
public:
    OtherServantView(Id id, const wire::fHeroData& owner);

private:
    List<wire::EpSkilInfo> skills_;
};

}  // namespace game::rank
