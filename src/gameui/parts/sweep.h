// Several stages in one go: how far the player's stock reaches, and the dialog in which he says how far to go.
//
//     struct YiJianView : SweepPicker { YiJianView() : SweepPicker({.layout = …, .reach = …, .go = sweep}) {} };
//
// The layout is `layout centre` and `use common/sweep title=… ask=… cost=… icon=… ok=…`.
#pragma once
#include <cmath>
#include "gameui/parts/count_picker.h"

struct SweepStage {
    Id id = 0;
    std::int64_t total = 0;  // for all stages up to and with this one
};
using Reach = std::vector<SweepStage>;  // from the current stage on; empty: not even that

/// What the player's strength makes of a stage's price, and what the other side has at stake.
struct StageCost {
    double byStrength = 0, stake = 0;
};
/// An estimate: the server decides. The rows of the table ascend by `id`, and `costOf` makes a StageCost of one.
template <class Rows, class F> Reach reachOf(const Rows& rows, Id current, std::int64_t stock, F costOf);

struct SweepSpec {
    std::string layout{};
    std::function<Reach()> reach{};
    std::function<std::int64_t()> stock{};
    std::function<void(const SweepStage& last)> go{};
};

class SweepPicker : public Dialog {
public:
    explicit SweepPicker(SweepSpec spec);

private:
    SweepStage chosen() const;
    void refill();
    void showChosen() const;

    const SweepSpec spec_;
    Reach reach_{};
    std::optional<CountSlider> stages_{};  // counts them from 1
};

// How it works

template <class Rows, class F> Reach reachOf(const Rows& rows, Id current, std::int64_t stock, F costOf) {
    constexpr double leastShare = 0.26;  // of the stake
    Reach reach;
    double total = 0;
    for (const auto& row : rows) {
        if (row.id < current) continue;
        const StageCost cost = costOf(row);
        total += std::ceil(std::fmax(cost.byStrength, cost.stake * leastShare));
        if (total > static_cast<double>(stock)) break;
        reach.push_back({row.id, static_cast<std::int64_t>(total)});
    }
    return reach;
}
