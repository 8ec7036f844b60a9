// The map of the halls, one hall, its history, and who is popular.
#pragma once
#include "game/palaceA/palaceA.h"
#include "gameui/list.h"
#include "gameui/parts/person_stage.h"
#include "gameui/parts/rank_list.h"

namespace game::palaceA {

struct PalaceLocationView : Screen {
    PalaceLocationView();
};

// The hall of one title, which is fixed for the life of the screen.
class PalaceView : public Screen {
public:
    explicit PalaceView(Id title);

private:
    StageSpec stageSpec();
    const King& kingOf(const Holder& holder) const;
    void showTitle() const;
    void showBeside(const Holder* holder) const;
    void readKings();

    const Id title_;
    // The order of these members matters: title_ selects the kings, and stageSpec() already counts
    // kings_ while stage_ is being built. Moving stage_ up would let it read a list that does not
    // exist yet.
    Kings kings_ = getKingListWithWid(title_);
    PersonStage stage_{*this, "holder", stageSpec()};
};

class HistoryKingView : public Dialog {
public:
    HistoryKingView(const Kings& kings, Id title);

private:
    List<King> kings_;
};

struct PopularRankView : RankScreen<Screen> {
    PopularRankView();
};

}  // namespace game::palaceA
