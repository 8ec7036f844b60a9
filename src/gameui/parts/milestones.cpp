/*
 * Draws reward boxes as markers along a progress bar, either on fixed markers or in a scrolling
 * strip. draw() chooses the markers first, then fills them, reads their places as knots for the
 * bar and last lets the strip glide. goal_ remembers the last target between drawings.
 */
#include "gameui/parts/milestones.h"
#include <algorithm>
#include <cmath>
#include "gameui/build.h"
#include "gameui/some.h"
#include "sornmvc/latest.h"

/// An arrow shows on each side where there is more to see.
static void showArrows(const Node& node, const Scroll& strip) {
    node.find("ltag").visible(strip.offset() > 1);
    node.find("rtag").visible(strip.offset() < strip.range() - 1);
}

/// Where on the bar the middle of a marker lies, in per cent.
static double percentAt(const Node& bar, const Node& marker) {
    // Goes by way of the stage, since marker and bar need not have the same parent.
    return percent(bar.fromStage(marker.toStage({marker.size().w / 2, 0})).x, bar.size().w);
}

Milestones::Milestones(const Site& site, std::string_view path, MilestonesSpec spec)
    : node_(site.at(path)),
      strip_(node_.find("ScrollView").as<Scroll>()),
      spec_(std::move(spec)),
      drawing_(site, [this] { draw(); }) {
    strip_.onScroll([node = node_, strip = strip_](Scroll::Event) { showArrows(node, strip); }, Scroll::Listener::kit);
}

void Milestones::draw() {
    const auto boxes = latest(spec_.boxes(), &Milestone::id);
    auto markers = fixedMarkers(boxes.size());
    const Node few = node_.find("few");
    // With a "few" group of five markers, seven boxes go to the strip and five do not. Without
    // that group, inView alone decides.
    const bool overflows = few && markers.size() < boxes.size(), scrolls = few ? overflows : spec_.inView > 0;
    few.visible(!overflows && !boxes.empty());  // without chests there is no way to them
    node_.find("many").visible(overflows);
    // This must come before the knots are measured, because it sets the track's length and the
    // places of the boxes.
    if (scrolls) markers = stripMarkers(std::min<std::size_t>(boxes.size(), mostOwnRows));
    const Node bar = (scrolls ? Node(strip_) : few ? few : node_).find("loadingBar");
    std::vector<Knot> knots = spec_.knots;
    for (std::size_t i = 0; i < markers.size(); ++i) {
        showBox(markers[i], boxes[i]);
        if (spec_.knots.empty()) knots.push_back({boxes[i].need, percentAt(bar, markers[i])});
    }
    const double value = spec_.value ? spec_.value() : 0;
    // The bar's own formula does not hold for the strip that takes over on overflow; there the
    // knots and `value` count.
    bar.as<Bar>().percent(spec_.percent && !overflows ? spec_.percent() : knots.empty() ? 0 : barPercent(knots, value));
    if (scrolls) glide(boxes, value);
}

std::vector<Node> Milestones::fixedMarkers(std::size_t count) const {
    std::vector<Node> markers;
    // The markers are counted up from gPoint1, and the first missing number ends the search.
    for (std::size_t i = 0; const Node marker = node_.find("gPoint" + toText(i + 1)); ++i) {
        marker.visible(i < count);
        if (i < count) markers.push_back(marker);
    }
    return markers;
}

std::vector<Node> Milestones::stripMarkers(std::size_t count) const {
    const Size view = strip_.size();
    // Needs inView above 0. A view of 600 with four in view gives a pitch of 150: seven boxes make
    // a track of 1050, and the first stands at 75.
    const float pitch = view.w / static_cast<float>(spec_.inView);
    const float length = std::max(view.w, pitch * static_cast<float>(count));
    const Node track = strip_.content().at("track"), holder = strip_.content().at("gPoints");
    strip_.contentSize({length, view.h});
    track.size({length, track.size().h}).place(length / 2, track.place().y);
    holder.place(0, holder.place().y);
    // Boxes are loaded anew only when their number changes; otherwise showBox() fills the old ones
    // again.
    if (holder.children().size() != count) {
        holder.clear();
        for (std::size_t i = 0; i < count; ++i)
            holder.add(loadBox(spec_.box)).place((static_cast<float>(i) + 0.5f) * pitch, 0);
    }
    return holder.children();
}

void Milestones::showBox(const Node& marker, const Milestone& box) const {
    marker.find("txtPoint").text(box.label.empty() ? toText(box.need) : box.label);
    ChestSpec chest = spec_.chest;
    constexpr float widest = 1.5f;  // a strip would cut off more light than that
    if (strip_) chest.glow = std::min(chest.glow, widest);
    showChest(marker, box.state, chest);
    // State and id are copied, as the list of boxes ends with draw(). A ready box without `claim`
    // falls back to `look`.
    marker.onTap([tap = box.state == Claim::ready && spec_.claim ? spec_.claim : spec_.look, id = box.id] {
        if (tap) tap(id);
    });
}

void Milestones::glide(const std::vector<Milestone>& boxes, double value) {
    const auto box = std::ranges::find_if(boxes, [&](const Milestone& one) { return value <= one.need; });
    // With four in view, a value that falls to the sixth box gives 5 + 1 - 4 = 2, so two boxes
    // pass out on the left.
    const auto before = static_cast<float>(box - boxes.begin() + 1 - spec_.inView);
    const float toBox = std::max(0.0f, before) * strip_.size().w / static_cast<float>(spec_.inView);
    const double pitch = strip_.size().w / static_cast<float>(spec_.inView);  // no chest is cut by the edge
    // With a range of 450 and a pitch of 150, 50 per cent is 225, or 1.5 boxes, and is rounded to
    // 300.
    const double goal = spec_.scroll ? std::round(strip_.range() * spec_.scroll() / 100 / pitch) * pitch : toBox;
    // The strip moves only for a new goal, so a redraw does not pull it back from where the player
    // has moved it. The first goal always differs from the empty one.
    if (std::exchange(goal_, goal) != goal) strip_.to(static_cast<float>(goal), 1);
    showArrows(node_, strip_);
}
