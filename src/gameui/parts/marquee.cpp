/*
 * Moves labels to the left and gives each a new line when it has run out. runLines makes one Race,
 * which its labels share through the closures of their actions. Each lap of run() ends in
 * lineUp(), which puts the label behind the one filled last, and then starts the next lap.
 */
#include "gameui/parts/marquee.h"
#include <algorithm>
#include "engine/action.h"
#include "gameui/parts/part.h"
#include "gameui/parts/rules.h"
#include "sornmvc/process.h"

namespace {

struct Race {
    MarqueeSpec spec;
    std::size_t position = 1;  // of the next line
    Node last{};               // the label that got its line last

    std::string next() {
        auto& store = process().store;
        const Texts lines = spec.lines();
        if (!spec.key.empty()) position = static_cast<std::size_t>(std::max<std::int64_t>(1, store.number(spec.key)));
        std::string line = cycle(lines, position);
        if (!spec.key.empty() && !lines.empty()) store.set(spec.key, position);
        return line;
    }

    /// Behind the other label; alone, at the right edge.
    void lineUp(const Node& label, bool isAlone) {
        // With a gap of 50, a last label at 40 that is 300 wide puts this one at 390. The very
        // first of two starts at 0.
        const float x = isAlone ? label.parent().size().w : last ? last.place().x + last.size().w + spec.gap : 0;
        label.text(next()).place(x, label.place().y);
        showEmpty(label, label.text().empty() && (!last || last.text().empty()));
        last = label;
    }
};

void run(const Node& label, const std::shared_ptr<Race>& race, bool isAlone) {
    constexpr double shortestLap = 1.0 / 60, fading = 0.3;  // seconds
    // A label at 390, 200 wide and with runOut 0, has 590 units to go: 5.9 seconds at speed 100.
    const float way = std::max(0.0f, label.place().x + label.size().w + race->spec.runOut);
    const auto again = [=] {
        race->lineUp(label, isAlone);
        if (!isAlone) label.opacity(0).run(engine::fadeIn(fading));  // behind a short line it appears in full view
        run(label, race, isAlone);
    };
    // An empty label at 0 has no way to go; the shortest lap keeps it from starting again without
    // any time passing.
    const double seconds = std::max<double>(shortestLap, way / race->spec.speed);
    label.run(engine::inTurn({engine::moveBy(seconds, {-way, 0}), engine::call(again)}));
}

}  // namespace

void runLines(const Node& place, const MarqueeSpec& spec) {
    std::vector<Node> labels{place.at("txt1")};
    if (const Node second = place.find("txt2")) labels.push_back(second);
    runLines(labels, spec);
}

void runLines(const std::vector<Node>& labels, const MarqueeSpec& spec) {
    const auto race = std::make_shared<Race>(Race{spec});
    for (const Node& label : labels) {
        // Actions of an earlier call must end first, and a fade cut short is undone. The anchor at
        // the left makes place().x the left edge, on which lineUp() and run() reckon.
        race->lineUp(label.stopActions().opacity(255).anchor(0, 0.5f), labels.size() == 1);
        run(label, race, labels.size() == 1);
    }
}
