/*
 * Lets the player choose with a slider how many stages to sweep. A refill asks for the reach
 * again, builds the slider anew for it and writes the texts; OK passes the chosen stage to `go`
 * and closes.
 */
#include "gameui/parts/sweep.h"
#include "gameui/rich_text.h"
#include "sornmvc/format.h"

SweepPicker::SweepPicker(SweepSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    on("b3On", [this] {
        if (!reach_.empty()) spec_.go(chosen());
        close();
    });
    draws([this] { refill(); });
}

void SweepPicker::refill() {
    // Read before emplace destroys the old slider, so the choice outlasts a refill.
    const std::int64_t count = stages_ ? stages_->count() : 1;
    reach_ = spec_.reach();
    stages_.emplace(
        *this, "count",
        CountSliderSpec{.last = std::ssize(reach_), .start = count, .changed = [this](std::int64_t) { showChosen(); }});
    const std::string stock = parseNum(spec_.stock());
    at("stock/txtValue").text(stock);
    at("panel/num2").text("/" + stock);
    showChosen();
}

SweepStage SweepPicker::chosen() const {
    // The slider counts from 1: count 3 is index 2.
    return reach_.empty() ? SweepStage() : reach_[static_cast<std::size_t>(stages_->count() - 1)];
}

void SweepPicker::showChosen() const {
    const Id last = reach_.empty() ? 0 : reach_.back().id;
    const std::string line = lang("bag.useNum") + "#G" + toText(chosen().id) + "#D/" + toText(last);
    at("numBox").as<RichText>().runs(formatRichText(line, 26));
    at("panel/num1").text(parseNum(chosen().total));
}
