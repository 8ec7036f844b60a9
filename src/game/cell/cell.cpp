/*
 * Ties the prison's views and commands to their code and keeps its door. A granted punishment is
 * passed on as the signal doAction, on which CellView plays the blow.
 */
#include "game/cell/cell.h"
#include "cs/laofang.h"
#include "game/cell/cell_views.h"
#include "game/guide/guide.h"
#include "gameui/keys.h"

namespace game::cell {

static void enter() {
    if (CellProxy::prisonerCnt() < 1) return tip(lang("cell.nopri"));
    cellView.show();
    showPrisonerView();
    guide::hideNewFuncGuide();
}

void init(Package& package) {
    package.view<CellView>(cellView);
    package.view<PrisonerView>(prisonerView);
    package.view<CellDetailView>(cellDetailView, showCellDetailView);
    package.command(punish,
                    [](Id type) { newCS(cs::laofang::bianDa{.type = type}).then(tells(&CellProxy::doAction)).send(); });
    package.command(showPrisonerView, [] {
        // Once he has been hit he is no longer new. With 5 open and nowId() at 6, nobody is left
        // to show.
        if (CellProxy::hitCnt() == 0 && !CellProxy::areAllFinished()) prisonerView.show(CellProxy::nowId(), false);
    });
    package.command(showCellView, enter);
}

}  // namespace game::cell
