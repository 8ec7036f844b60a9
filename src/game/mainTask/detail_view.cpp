/*
 * Shows the current main task and lets the player claim it or go to where it is done. Each refresh
 * rereads sc::task().tmain and its table row, and the dialog closes itself once isOver() holds.
 */
#include "game/mainTask/detail_view.h"
#include "conf/conf.h"
#include "conf/mainTask.h"
#include "game/mainTask/mainTask.h"
#include "game/servant/servant.h"
#include "gameui/parts/servant_reward.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"

namespace game::mainTask {

MainTaskDetailView::MainTaskDetailView() : Dialog("common.Node1") {
    at("btnGo").onTap([this] { go(); });
    // The id is read at the tap, so the button claims whichever task is current by then.
    at("btnGet").onTap([] { recvMainTask(sc::task().tmain.id); });
    draws([this] { refreshView(); });
}

void MainTaskDetailView::refreshView() {
    if (isOver()) return close();
    const auto& task = sc::task().tmain;
    const auto& row = conf().mainTask[task.id];
    // At 3 of 5 only btnGo shows, at 5 of 5 only btnGet.
    const bool done = task.num >= task.max;
    at("taskName").text(toText(row.id) + "." + row.name);
    at("taskContent").text(row.msg);
    at("curNum").text(doneOf(task.num, task.max)).colour(done ? "jade" : "coral");
    at("btnGo").visible(!done);
    at("btnGet").visible(done);
    showIcons(at("gBack/Image_35"), rewards(row.rwd), {.cell = {130, 130}, .glows = true, .more = drawRewardOrServant});
}

void MainTaskDetailView::go() {
    constexpr Id raiseServant = 4;
    const auto& row = conf().mainTask[sc::task().tmain.id];
    // The servant's id is the first entry of set, hence the check for an empty one. Both returns
    // below leave this dialog open.
    if (row.type == raiseServant && !row.set.empty()) {
        const auto* servant = proxy<servant::ServantProxy>().getServantById(row.set.front());
        if (servant && servant->isExiling) return tip(lang("exile.servantAtExiling"));
        return servant::showServantDetail(row.set.front());
    }
    if (row.jump == "view") show(row.jumpVal);
    if (row.jump == "command") command(row.jumpVal);
    mainTaskDetailView.hide();
}

}  // namespace game::mainTask
