// Chests along a bar.
//
//     Milestones chests_{*this, "loadNode", {.boxes = dailyChests, .value = score, .claim = getRwd, .look = showRwd}};
//
// Its node is a group with `use common/milestones` (600 wide, five fixed markers; count= and step= for others) or with
// `use common/milestoneStrip` (a scroller of 600 × 170, with arrows). One of one's own holds
// a loadingBar and gPoint1, gPoint2 …, each with a size and `use common/milestone`.
// With both, in groups "few" and "many", the scroller takes over when there are more boxes than fixed markers; its bar
// follows `value`.
#pragma once
#include <optional>
#include "gameui/parts/claim.h"
#include "gameui/parts/part.h"

struct Milestone {
    Id id = 0;
    double need = 0;
    std::string label{};  // empty: the need
    Claim state = Claim::locked;
};

struct MilestonesSpec {
    std::function<std::vector<Milestone>()> boxes{};
    std::function<double()> value{}, percent{};  // with `percent` the bar has a formula of its own
    std::vector<Knot> knots{};                   // where needs stand on the bar; empty: under their boxes
    int inView = 0;                              // boxes in the scroller, so many in view; 0: fixed markers
    std::function<double()> scroll{};         // where it glides to, in per cent; none: the box of the value comes last
    std::string box = "common/milestoneBox";  // the row of the scroller
    ChestSpec chest{};
    std::function<void(Id id)> claim{}, look{};  // a tap on a ready chest, on any other; without `claim` all look
};

class [[nodiscard]] Milestones {
public:
    Milestones(const Site& site, std::string_view path, MilestonesSpec spec);
    void refill() const { drawing_(); }

private:
    void draw();
    std::vector<Node> fixedMarkers(std::size_t count) const;
    std::vector<Node> stripMarkers(std::size_t count) const;
    void showBox(const Node& marker, const Milestone& box) const;
    void glide(const std::vector<Milestone>& boxes, double value);

    const Node node_;
    const Scroll strip_;
    const MilestonesSpec spec_;
    std::optional<double> goal_{};  // from there on the finger may move the strip
    const Drawing drawing_;
};
