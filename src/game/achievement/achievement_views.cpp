/*
 * Fills the list of all lines and the dialog with the stages of one line. The main screen refills
 * from the proxy's sorted copy and may show the same data in a second, plainer list. The dialog
 * fixes the order of its stages when it is built, but reads the line again for each row it fills.
 * Taps only issue commands; the rows change when the lists are shown again.
 */
#include "game/achievement/achievement_views.h"
#include "game/bag/bag.h"
#include "game/marks/marks.h"
#include "game/task/task.h"
#include "gameui/alternate_layouts.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"

namespace game::achievement {

constexpr ArtPaths getAchieveIconUrl{"extra/chengjiu*.png"};  // achievement icon

static std::string progressText(std::int64_t count, std::int64_t need) { return "(" + outOf(count, need) + ")"; }

// ---- all lines

static std::string progressText(const Line& line) {
    // A ready line shows a full count, not the surplus: 130 of 100 appears as 100 of 100.
    return progressText(line.isReady() ? line.need() : line.num, line.need());
}

/// What both kinds of row have.
static void fillState(const Node& box, const Line& line) {
    // For a finished line need() is that of the last stage. A line that is ready shows the button
    // and neither of the two images.
    const bool reached = line.num >= line.need();
    box.at("getBt").visible(line.isReady()).onTap([line] { recvAchieve(line.id); });
    box.at("finishImg").visible(reached && line.isOver());
    box.at("unGetImg").visible(!reached);
}

static void fillRow(const Node& box, const Line& line) {
    box.at("Button_1").onTap([line] { showAchieveDetailView(line.id); });
    box.at("Text_3").text(conf().achieveName[line.id].title);
    box.at("Image_11").image(getAchieveIconUrl(line.id));
    box.at("Image_1/Text_3_0").text(progressText(line));
    box.at("Image_1/LoadingBar").as<Bar>().percent(line.percent());
    // This bar shows stages claimed, not the count: two of five give 40. The bar above shows the
    // way to the next stage.
    box.at("processNode").as<Bar>().percent(100.0 * line.rwd / std::ssize(line.stages()));
    box.at("imgRedTba").visible(proxy<marks::MarkProxy>().getVal(line.markPath()) > 0);
    fillState(box, line);
}

static void fillPlainRow(const Node& box, const Line& line) {
    box.at("infoBg").onTap([line] { showAchieveDetailView(line.id); });
    box.at("sign").image(getAchieveIconUrl(line.id));
    const Node title = box.at("title").text(conf().achieveName[line.id].title);
    // The progress starts where the title ends, so the title must have its text before its size is
    // read.
    box.at("progress").text(progressText(line)).place(title.place().x + title.size().w, title.place().y);
    fillState(box, line);
}

AchievementView::AchievementView()
    : Screen("achievement.archiveView"), list_(*this, "ListView_1", "achievement/archiveItem", fillRow) {
    // The second list exists only if the skin is a newer one and the layout has the node; refill()
    // therefore tests it.
    if (isNewerSkin() && find("check"))
        plainList_.emplace(*this, "check/ListView", newerSkin("itemAchieve"), fillPlainRow);
    draws([this] { refill(); });
}

void AchievementView::refill() {
    list_.show(proxy<AchievementProxy>().inOrder());
    if (plainList_) plainList_->show(list_.data());
}

// ---- one line

AchieveDetailView::AchieveDetailView(Id id)
    : Dialog("achievement.achieveDetail"),
      list_(*this, "gBack/ListView", "achievement/achievement",
            [this](const Node& box, const row::Achieve& stage) { fillStage(box.at("Panel_2"), stage); }) {
    const Line line = proxy_.getLine(id);
    // A copy, because the table's rows are const and the next step reorders them.
    std::vector stages(line.stages().begin(), line.stages().end());
    // Unclaimed stages move to the front, and both groups keep the table's order. With two of four
    // claimed: 3, 4, 1, 2.
    std::ranges::stable_partition(stages, [&](const auto& stage) { return stage.rid > line.rwd; });
    draws([this, stages] { list_.show(stages); });  // they keep their places until it opens again
}

void AchieveDetailView::fillStage(const Node& box, const row::Achieve& stage) const {
    constexpr float gap = 10;
    // Read anew for each row, so a stage just claimed changes its look although its place is
    // fixed.
    const Line line = proxy_.getLine(stage.id);
    const Node title = box.at("Text_55").text(toText(stage.rid) + "." + conf().achieveName[line.id].title);
    title.at("taskLab").text(progressText(line.num, stage.need)).place(title.size().w + gap, title.size().h / 2);

    // The doubling below works on this own list and leaves the table as it is.
    auto gifts = rewards(stage.rwd);
    for (Reward& gift : gifts)
        if (gift.id == bag::gold) gift.count *= 2;  // the table holds half of it
    title.at("rewardLab").text(task::rewardLine(gifts));

    // Stage numbers count from 1 and are claimed in order: with rwd 2, stage 2 is claimed and
    // stage 3 is current.
    const bool claimed = stage.rid <= line.rwd, current = stage.rid == line.rwd + 1, reached = line.num >= stage.need;
    // Exactly one of these four images is visible: current but not reached, ready to claim, still
    // further on, or claimed.
    box.at("Image_79").visible(current && !reached);
    box.at("Image_79_0").visible(reached && !claimed);
    box.at("Image_79_1").visible(!claimed && !current && !reached);
    box.at("Image_80").visible(claimed);
    // A later stage that is not yet reached counts as settled too, so it gets Image_5 like a
    // reached one.
    const bool isSettled = reached || !(claimed || current);  // else the player is working on it
    box.at("Image_5").visible(isSettled);
    box.at("Image_6").visible(!isSettled);
}

}  // namespace game::achievement
