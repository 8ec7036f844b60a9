// The prison, a prisoner's card, and his arrival.
#pragma once
#include "conf/conf.h"
#include "game/cell/cell.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::cell {

class CellView : public Screen {
public:
    CellView();

private:
    void draw();
    void showPrisoner(const row::Prisoner& row) const;
    void doAction();
    void recover();

    const Node prisoner_ = at("qiuImage"), hint_ = at("pImage"), nameFrame_ = at("namebg");
    const Node plea_ = at("Image_11");
    List<Id> strip_;  // 0 is an empty slot
    Id onStage_ = 0;
    bool isOneKey_ = false;
};

struct CellDetailView : Dialog {
    explicit CellDetailView(Id id);
};

struct PrisonerView : Dialog {
    PrisonerView(Id id, bool isCaught);
};

}  // namespace game::cell
