/*
 * Shows rewards in a frame whose height follows their number, with optional picture, words, claim
 * button and button to draw again. The grid is sized once; showHead() runs again at each drawing,
 * reads the price and stacks the parts anew. spec_.floats remembers whether waiting awards still
 * have to be dropped, and every way of closing goes by it.
 */
#include "gameui/parts/reward_dialog.h"
#include <algorithm>

RewardDialog::RewardDialog(RewardDialogSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    showGrid();
    showButtons();
    draws([this] { showHead(); });
    for (Signal<>* signal : spec_.closeOn) listen(*signal, [this] { close(); });
    if (spec_.floats == Floats::othersFirst) floatOtherAwards();
}

void RewardDialog::showHead() {
    if (!spec_.title.empty()) find("title").text(spec_.title);
    const Node picture = find("picture").visible(!spec_.picture.empty());
    if (picture.visible()) picture.image(spec_.picture).as<Picture>().natural();

    // A price function takes over the text of the spec. Without a price the comparison is false,
    // so the words are empty and their node is hidden.
    if (spec_.price) {
        price_ = spec_.price();
        spec_.text = price_ > 0 ? lang("activity.againCosts", *price_) : "";
    }
    const Node text = find("text").visible(!spec_.text.empty()), words = text.at("words").text(spec_.text);
    words.as<Label>().wrap({words.size().w, 0});  // it has grown with the frame
    // The node grows by what the wrapped words gained: 60 high with words laid out at 40 that now
    // need 90, it becomes 110. Starting from the laid out sizes keeps repeated drawings from
    // adding up.
    text.size({text.size().w, text.laidOut().size.h + words.size().h - words.laidOut().size.h});
    stack(find("box"), {picture, text, find("grid"), find("buttons")});
}

void RewardDialog::showGrid() const {
    constexpr float tallest = 720;  // what leaves room for all else on the stage
    const Node grid = find("grid"), area = grid.at("scrollView");
    // What the frame has around its scroll area, kept at every size. With a rim of 60, three lines
    // of 128 give 444, while eight stop at 720 + 60 = 780 and scroll.
    const float rim = grid.size().h - area.size().h;
    const GridSpec& spec = spec_.grid;
    // At least one line, so that an empty grid has room for its notice.
    const int lines = std::clamp(linesOf(spec_.rewards.size(), spec), 1, 1 + spec_.grow);
    grid.size({grid.size().w, rim + std::min(tallest, static_cast<float>(lines) * spec.cell.h)});
    showIcons(area, spec_.rewards, spec);
    showEmpty(area, spec_.rewards.empty());
}

void RewardDialog::showButtons() {
    const Node buttons = find("buttons").visible(spec_.claim || spec_.repeat);
    const Node again = buttons.at("moreBtn").visible(static_cast<bool>(spec_.repeat));
    if (!spec_.again.empty()) again.text(spec_.again);
    again.onTap([this] {
        const auto price = spec_.price ? spec_.price() : price_;
        if (spec_.price && !price) return close();       // it is no longer offered
        // A price that differs from the shown one is only shown; it takes another tap to pay it.
        if (price != price_) return showHead();          // he has not read it yet
        if (spec_.floats != Floats::keep) dropAwards();  // before those of the next draw arrive
        if (!spec_.repeat()) return;
        // From here on the waiting awards are those of the new draw, so leaving the stage must not
        // drop them.
        spec_.floats = Floats::keep;
        PanelUI::close();
    });

    buttons.at("getBtn").visible(spec_.claim.has_value());
    if (!spec_.claim) return;
    if (spec_.claim->stamp.empty()) spec_.claim->stamp = "getedImg";
    draws([this, button = buttons.at("getBtn")] { showClaim(button, *spec_.claim); });
}

/// Only once: what arrives while the dialog shrinks belongs to somebody else.
void RewardDialog::dropFloats() {
    // close() and leaveStage() both come here; the exchange lets only the first of them drop
    // anything.
    if (std::exchange(spec_.floats, Floats::keep) != Floats::keep) dropAwards();
}

void RewardDialog::close() {
    dropFloats();
    Dialog::close();
}

void RewardDialog::leaveStage() {
    dropFloats();
    Dialog::leaveStage();
}

void showRewards(RewardDialogSpec spec) {
    constexpr Key key = "gameui.RewardDialog";
    session().hide(key);
    showPart<RewardDialog>(key, spec);
}
