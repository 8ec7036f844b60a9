#include "game/mainTask/detail_view.h"
#include "conf/conf.h"
#include "game/mainTask/mainTask.h"
#include "game/servant/servant.h"
#include "gameui/icons.h"
#include "gameui/pictures.h"

namespace game::mainTask {

/// A servant has no icon of his own: his head stands in an empty one.
static Thing drawServant(const Node& icon, const Reward& reward) {
    const std::string& name = conf().hero[reward.id].name;
    setThing(icon, {.icon = "assetsRes/res/package/itembg/1.png", .count = name + toText(reward.count)});
    const Node button = icon.at("btn");
    button.add(picture(getServantHalfIconUrl(reward.id))).place(button.size().w / 2, button.size().h / 2).scale(0.55f);
    return {.name = name, .explain = name + "+1", .icon = getServantHalfIconUrl(reward.id)};
}

static void drawReward(const Node& icon, const Reward& reward) {
    constexpr Id servant = 7;
    const Thing thing = reward.kind == servant ? drawServant(icon, reward) : thingOf(reward);
    icon.at("btn").onTap([thing] { thingInfoView.show(thing); });
}

MainTaskDetailView::MainTaskDetailView() : Dialog("common.Node1") {
    at("btnGo").onTap([this] { go(); });
    at("btnGet").onTap([] { recvMainTask(sc::task().tmain.id); });
    listen(proxy<MainTaskProxy>().updateMainTask, [this] { refreshView(); });
    refreshView();
}

void MainTaskDetailView::refreshView() {
    if (isOver()) return close();
    const auto& task = sc::task().tmain;
    const auto& row = conf().mainTask[task.id];
    const bool done = task.num >= task.max;
    at("taskName").text(toText(row.id) + "." + row.name);
    at("taskContent").text(row.msg);
    at("curNum").text(toText(task.num) + "/" + toText(task.max)).colour(done ? "green" : "red");
    at("btnGo").visible(!done);
    at("btnGet").visible(done);
    RewardGrid(*this, "gBack/Image_35", {.cell = {130, 130}, .glows = true, .more = drawReward}).show(rewards(row.rwd));
}

void MainTaskDetailView::go() {
    constexpr Id raiseServant = 4;
    const auto& row = conf().mainTask[sc::task().tmain.id];
    if (row.type == raiseServant && !row.set.empty()) return servant::showServantDetail(row.set.front());
    if (row.jump == "view") show(row.jumpVal);
    if (row.jump == "command") command(row.jumpVal);
    mainTaskDetailView.hide();
}

}  // namespace game::mainTask
