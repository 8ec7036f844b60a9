// The choice between the rankings, those of this server, those of all, and the leaders who take a bow.
#pragma once
#include "game/rank/rank.h"
#include "gameui/list.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/worship.h"

namespace game::rank {

class MainRankView : public Screen {
public:
    MainRankView();

private:
    void choose(const Node& button, const Node& other, const std::function<void()>& action);

    const Node local_ = at("btnLocal"), cross_ = at("btnCross");
    Node front_ = local_;
};

class RankView : public RankScreen<Screen> {
public:
    RankView();

private:
    static RankScreenSpec describe(RankView* view);
    void drawn() const;

    const WorshipButton bow_;
};

class CrossServerRankView : public RankScreen<Screen> {
public:
    CrossServerRankView();

private:
    static RankScreenSpec describe(CrossServerRankView* view);
    static RankTab servantsTab(CrossServerRankView* view);
    void enter();  // a tab
    void showOwn(bool isRanked) const;
    void showUnionCards() const;
    bool hasBowed() const;
    void bow() const;

    Id servantOf(const wire::fHeroData& row) const;
    std::vector<RankRow> servantRows() const;
    void toggleChoices();
    void pick(Id servant);

    std::optional<Id> servant_{};  // none until the player has picked one; 0: all
    bool hasJustBowed_ = false;
    const Node choiceBox_ = at("choices");
    List<Id> choices_;
    const WorshipButton bow_;
};

struct MoBaiView : WorshipPopup {
    explicit MoBaiView(Id kind);
};

struct MoBaiServantView : WorshipPopup {
    MoBaiServantView();
};

}  // namespace game::rank
