#include "gameui/parts/sweep.h"
#include "gameui/rich_text.h"
#include "sornmvc/format.h"

SweepPicker::SweepPicker(SweepSpec spec)
    : Dialog(spec.layout),
      spec_(std::move(spec)),
      stages_(*this, "count", {.last = std::ssize(spec_.reach), .changed = [this](std::int64_t) { refill(); }}) {
    const std::string stock = parseNum(spec_.stock);
    at("stock/txtValue").text(stock);
    at("panel/num2").text("/" + stock);
    on("b3On", [this] {
        if (!spec_.reach.empty()) spec_.go(chosen());
        close();
    });
    refill();
}

SweepStage SweepPicker::chosen() const {
    return spec_.reach.empty() ? SweepStage() : spec_.reach[static_cast<std::size_t>(stages_.count() - 1)];
}

void SweepPicker::refill() const {
    const Id last = spec_.reach.empty() ? 0 : spec_.reach.back().id;
    const std::string line = lang("bag.useNum") + "#G" + toText(chosen().id) + "#D/" + toText(last);
    at("numBox").as<RichText>().runs(formatRichText(line, 26));
    at("panel/num1").text(parseNum(chosen().total));
}
