/*
 * Builds a popup from one ResultSpec: title, lines and rewards are filled in, then lines and
 * rewards are stacked in the box. Lines and reward sheet first work out their own heights, which
 * the stacking and the scroll area depend on. showRewardBlocks stands apart from the popup, so
 * that any group can be filled with texts above icons.
 */
#include "gameui/parts/result_popup.h"
#include <algorithm>
#include "conf/reward_kinds.h"
#include "gameui/parts/part.h"
#include "gameui/twilight.h"

ResultPopup::ResultPopup(ResultSpec spec) : Dialog(spec.layout) {
    showTitle(spec);
    if (spec.who) spec.who(find("who"));
    refill(spec);
    closeOn("HIT");
    if (spec.closeAfter > 0) timers.after(spec.closeAfter, [this] { close(); });
    // The callback is moved out last, when nothing reads the spec any more.
    if (spec.closed) {
        holdDark(behind_);
        whenGone(std::move(spec.closed));
    }
}

void ResultPopup::refill(const ResultSpec& spec) {
    showLines(spec.lines);
    showRewards(spec);
    // Stacked only after both parts have their new sizes, so a refill with other lines moves the
    // rewards as well.
    stack(find("box"), {find("lines"), find("scrollView")});
}

void ResultPopup::showTitle(const ResultSpec& spec) const {
    if (!spec.title.empty()) find("title").text(spec.title);
    if (spec.picture.empty()) return;
    find("title").visible(false);
    find("banners").at(spec.picture).visible(true);
}

void ResultPopup::showLines(const Texts& lines) const {
    constexpr float gap = 12;
    const Node box = find("lines").clear();
    float height = 0;
    // Two passes, because the first line's place depends on the height of all. Two lines of 30
    // give 84; the first is placed at 69, the second at 27, and the last gap stays below them.
    for (const auto& line : lines) height += box.add(loadBox("common/resultLine")).text(line).size().h + gap;
    box.size({box.size().w, height});
    for (const Node& line : box.children()) {
        line.place(box.size().w / 2, height - line.size().h / 2);
        height -= line.size().h + gap;
    }
}

void ResultPopup::showRewards(const ResultSpec& spec) {
    constexpr float tallest = 560;
    const Scroll area = find("scrollView").as<Scroll>();
    const float width = area.size().w;
    // Five rewards get one line of five instead of a line of four and a single one; blocks keep
    // the line length of the spec.
    const int perLine = spec.rewards.size() == 5 && !spec.blocks ? 5 : spec.perLine;
    const GridSpec grid{.perLine = perLine, .glows = true, .answers = spec.details, .more = spec.more};
    const Node sheet = area.content().clear().add(group({width, 0}));
    if (spec.blocks) showRewardBlocks(sheet, spec.rewards, grid, spec.twice);
    else showIcons(sheet, spec.rewards, grid);

    const float height = sheet.size().h;
    // The area shrinks to fit few rewards and stops at 560; only a higher sheet can be scrolled.
    area.size({width, std::min(height, tallest)});
    area.contentSize({width, height}).scrollable(height > tallest).onTap([this] { close(); });
    sheet.place(width / 2, height / 2);
}

void showResult(ResultSpec spec) {
    constexpr Key key = "gameui.ResultPopup";
    // The shown popup has to go first, as the new one uses the same key.
    session().hide(key);
    showPart<ResultPopup>(key, spec);
}

void showRewardBlocks(const Node& box, const std::vector<Reward>& rewards, const GridSpec& grid, bool twice) {
    constexpr float lineHeight = 40;
    constexpr int mostTexts = 100;  // whatever the server says
    int written = 0;
    const float width = box.size().w;
    const Node texts = box.clear().add(group()), icons = box.add(group({width, 0}));
    std::vector<Reward> items;
    for (const Reward& reward : rewards) {
        if (reward.kind == reward::item || reward.kind == reward::eventItem) items.push_back(reward);
        // The counter stands last in the condition, so only rewards that would become texts use up
        // the 100. Icons are not limited by it.
        if (reward.kind != reward::item && (twice || reward.kind != reward::eventItem) && ++written <= mostTexts)
            texts.add(loadBox("common/resultGain")).text(thingOf(reward).name + "+" + toText(reward.count));
    }
    showIcons(icons, items, grid);

    const std::size_t count = texts.children().size();
    // Lines are rounded up: three texts take two lines, 80 high. A single text gets a block of
    // half the width, which puts it in the middle instead of in the left column.
    const Size block{count == 1 ? width / 2 : width, static_cast<float>((count + 1) / 2) * lineHeight};
    layoutBox(texts.size(block), {width / 2, lineHeight});
    box.size({width, block.h + icons.size().h});
    // Heights count from the lower edge, so the texts begin where the icons end.
    texts.place(width / 2, icons.size().h + block.h / 2);
    icons.place(width / 2, icons.size().h / 2);
}
