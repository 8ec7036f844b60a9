// What stands above and below each main screen. The screen's layout holds their nodes.
#pragma once
#include "game/player/player.h"

namespace game::player {

inline constexpr View<Node> topView{"game.player.TopView"};
inline constexpr View<Node> bottomView{"game.player.BottomView"};
void answerBars(PanelUI& screen);  // whatever is tapped in them

/// Who the player is and what he owns, the newest word of other servers, and the town crier.
class TopView : public Mediator {
public:
    explicit TopView(const Node& bar);
    void leaveStage() override;

private:
    void upCrossChat() const;
    void cry();  // the next message

    PlayerProxy& player_ = proxy<PlayerProxy>();
    const Node bar_, chat_, crier_;
    const bool hasChat_ = chat_.visible();  // in the residence something else takes its place
    Node text_{};
    wire::pmdList row_{};  // no message: it waits for one
};

/// The ways into the player's own affairs, and the newest word of his server.
class BottomView : public Mediator {
public:
    explicit BottomView(const Node& bar);

private:
    void showDots();
    void upServantTip() const;
    void upChat() const;
    void upPchatTargetlistHd() const;
    void hideRank() const;

    const Node bar_, friends_;
};

}  // namespace game::player
