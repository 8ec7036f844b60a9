// What has been found, what can be found, and the tasks that earn hoes.
#include "game/treasure/treasure_views.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/parts/reward_dialog.h"
#include "sornmvc/format.h"

namespace game::treasure {

namespace {

// The callback is copied out of the list, because the tap comes later than this call and the list
// is only borrowed here.
ClaimSpec mainButton(const RewardList& list) {
    return {.state = [] { return Claim::ready; },
            .claim =
                [confirm = list.confirm] {
                    getRewardView.hide();  // at once: what follows may show the next list
                    proxy<TreasureProxy>().updateTreasure();
                    // Without a callback the button merely closes the dialog and redraws the
                    // board; calling an empty std::function would throw.
                    if (confirm) confirm();
                },
            .readyText = list.button.empty() ? lang("common.sure") : list.button};
}

// Splits a width of 550 among the columns: 4 columns give cells 137.5 wide. Both divisors are kept
// at 1 or more, so zero columns or an empty list cannot divide by zero. The distance apart depends
// on the number of items instead, so 5 items come out at 110.
GridSpec gridOf(const RewardList& list) {
    constexpr float width = 550;
    const int columns = std::max(1, list.columns);
    return {.perLine = columns,
            .cell = {width / static_cast<float>(columns), 128 * list.scale},
            .glows = true,
            .onlyTips = list.onlyTips,
            .scale = list.scale,
            .apart = width / static_cast<float>(std::max<std::size_t>(1, list.items.size()))};
}

struct GetRewardView : RewardDialog {
    explicit GetRewardView(const RewardList& list)
        : RewardDialog({.layout = "treasure.getRewardView",
                        .rewards = list.items,
                        .grid = gridOf(list),
                        .claim = mainButton(list)}) {
        find("closeBtn").visible(static_cast<bool>(list.confirm));
        if (list.closed) on("close", list.closed);
        // Without a picture the layout's own title stays. Otherwise that title is hidden and the
        // picture is put at its place under the same parent.
        if (list.title.empty()) return;
        const Node title = find("title").visible(false);
        title.parent().add(picture(list.title)).place(title.place().x, title.place().y);
    }
};

// Any type other than silverBox gets the words for the golden box.
struct TreasureBoxView : RewardDialog {
    TreasureBoxView(const std::vector<Reward>& items, Id type)
        : RewardDialog({.layout = "treasure.boxView",
                        .text = lang(type == silverBox ? "wabao.silver_box" : "wabao.golden_box"),
                        .rewards = items}) {}
};

struct TreasureRewardView : RewardDialog {
    TreasureRewardView()
        : RewardDialog({.layout = "treasure.rewardView", .rewards = rewards(TreasureProxy::wabao().cfg.suiji)}) {}
};

class TreasureHoeView : public Dialog {
public:
    TreasureHoeView() : Dialog("treasure.hoeView") {
        tasks_.on("getEvent", [](const wire::Ssdxbtouzi& task) { getReward(task.id); });
        draws([this] { showOrEmpty(tasks_, proxy<TreasureProxy>().taskInfo()); });
    }

private:
    // The button and the marks follow the state the server reports, not the count, so exactly one
    // of ready, claimed and locked decides what is seen.
    static void fill(const Node& box, const wire::Ssdxbtouzi& task) {
        box.at("name").text(task.msg);
        box.at("count").text("×" + toText(task.items.count));
        box.at("rate").text("(" + doneOf(task.has, task.max) + ")");
        // Reaching the maximum counts as fulfilled: 2 of 3 is shown in blood, 3 of 3 in pine.
        box.at("rate").colour(task.has < task.max ? "blood" : "pine");
        const Claim state = reportedClaim(task.isGet);
        box.at("getBt").visible(state == Claim::ready);
        box.at("getedImg").visible(state == Claim::claimed);
        for (const char* mark : {"lockedImg", "lockedBg"}) box.at(mark).visible(state == Claim::locked);
    }

    List<wire::Ssdxbtouzi> tasks_{*this, "listView", "treasure/taskItem", fill};
};

}  // namespace

void addPopups(Package& package) {
    package.view<GetRewardView>(getRewardView);
    package.view<TreasureBoxView>(treasureBoxView);
    package.view<TreasureRewardView>(treasureRewardView);
    package.view<TreasureHoeView>(treasureHoeView);
}

}  // namespace game::treasure
