/*
 * Takes one look at the stage in the constructor and answers from it what a player can see and
 * tap. The walk fills items_ in drawing order, and an item's index there is its depth, which
 * decides what lies in front. Listeners as large as the screen become curtains: one blocks touches
 * for what lies behind it and outside its owner, but hides only what the owner's solid pictures
 * cover. find narrows by name, place and neighbour before it ranks, and aim tries places on the
 * scene itself. The items are bare pointers, so a look must not outlive a change of the stage.
 */
#include "walk/sight.h"
#include <algorithm>
#include <ranges>
#include "engine/picture_path.h"
#include "gameui/twilight.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"
#include "walk/items.h"

namespace walk {

using engine::Scene;

// The first node that reports a hit at the place, or null where none does.
static Item* hitAt(Point place) {
    for (const auto& [node, isHit] : process().scene.askedAt(place))
        if (isHit) return Scene::item(node);
    return nullptr;
}

// ---- signs

/// A star takes no part of a number: "*10*" is not 100.
static bool fits(std::string_view text, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == pattern.npos) return text == pattern;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    const auto isDigit = [&](std::size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    // True where a cut would fall between two digits: in "100" at 1 and 2, but not at 0 or 3.
    const auto isInNumber = [&](std::size_t at) { return at > 0 && isDigit(at - 1) && isDigit(at); };
    const std::string_view behind = pattern.substr(star + 1);
    // The star's part ends at rest, and the shortest is tried first. For "1*" and "12" an empty
    // star leaves the 2 over and a longer one would begin inside the number, so they do not fit,
    // while "1/5" does.
    for (std::size_t rest = star; rest <= text.size(); ++rest) {
        const bool splits = rest > star && (isInNumber(star) || isInNumber(rest));
        if (!splits && fits(text.substr(rest), behind)) return true;
    }
    return false;
}

static bool isCalled(const Item& item, std::string_view what) {
    const std::string text = textOf(item);
    // Empty texts are skipped, or a lone star would mean nameless items without a text as well.
    // The picture's path is compared only if a pattern such as "*.png" asks for it.
    return (item.name != 0 && fits(nameOf(item), what)) || (!text.empty() && fits(text, what)) ||
           (what.ends_with(".png") && fits(engine::pathOf(Picture(nodeOf(item))), what));
}

static bool isMeant(const Item& item, std::string_view what) {
    // The whole is tried first, since a text such as "3/10" has a slash of its own.
    if (isCalled(item, what)) return true;
    const auto slash = what.rfind('/');
    if (slash == what.npos || !isCalled(item, what.substr(slash + 1))) return false;
    // Any ancestor will do for the rest. For "a/b/c" the item has to be c, with some b above it
    // and some a above that.
    for (const Item* up = item.parent; up; up = up->parent)
        if (isMeant(*up, what.substr(0, slash))) return true;
    return false;
}

static bool liesIn(const Item& item, const std::string& what) {
    return isMeant(item, what) || (item.parent && liesIn(*item.parent, what));
}

// ---- the look

Sight::Sight() {
    struct Collector {
        std::vector<Item*>&items, &missing;
        bool enter(Item& item) const {
            // Noted before shows() is asked, so that its answer cannot keep a missing picture off
            // the list.
            if (item.visible && item.isMissing) missing.push_back(&item);
            const bool isPast = item.parent && nameOf(*item.parent) == twilight;  // a picture of what has gone
            return item.shows() && !item.isMask && !isPast;
        }
        void self(Item& item) const { items.push_back(&item); }
        static void leave(const Item&) {}
    };
    engine::walk(*Scene::item(process().scene.stage()), Collector{items_, missing_});
    for (std::size_t depth = 0; depth < items_.size(); ++depth) {
        const Item& item = *items_[depth];
        // Only the exact size of the screen counts. The owner is the parent, so the controls that
        // lie beside the listener in the same view stay free.
        if (item.extras && item.extras->listener && item.size == screenSize) curtains_.push_back({item.parent, depth});
    }
    // What is drawn before the curtain cannot hide anything on its behalf, so the search starts at
    // its depth. Of each picture only the part within its window counts.
    for (Curtain& curtain : curtains_)
        for (Item* item : items_ | std::views::drop(curtain.depth))
            if (item->face && item->face->solid() && liesIn(*item, curtain.owner) && !isFadedOut(*item))
                curtain.solid.push_back(rectOf(*item).common(windowOf(*item)));
}

// An item that the walk left out gets items_.size(), which puts it in front of all curtains.
std::size_t Sight::depthOf(const Item& item) const { return std::ranges::find(items_, &item) - items_.begin(); }

bool Sight::isBlocked(const Item& item, std::size_t depth) const {
    return std::ranges::any_of(curtains_,
                               [&](const Curtain& front) { return front.depth > depth && !liesIn(item, front.owner); });
}

bool Sight::isCovered(Item& item) const {
    const std::size_t depth = depthOf(item);
    const Point middle = middleOf(nodeOf(item));
    // An item beyond the screen is judged at the nearest place just inside the edge: a middle at x
    // = -50 is tested at x = 1.
    const Point place{std::clamp(middle.x, 1.0f, screenSize.w - 1), std::clamp(middle.y, 1.0f, screenSize.h - 1)};
    // Asks for more than isBlocked: behind a curtain with nothing solid at this place, an item
    // cannot be tapped but can still be seen.
    return std::ranges::any_of(curtains_, [&](const Curtain& front) {
        return front.depth > depth && !liesIn(item, front.owner) &&
               std::ranges::any_of(front.solid, [&](const Rect& rect) { return rect.holds(place); });
    });
}

bool Sight::isOverlaid() const {
    const Item* top = Scene::item(stage().top);
    return std::ranges::any_of(curtains_, [&](const Curtain& curtain) { return liesIn(*curtain.owner, top); });
}

std::vector<Item*> Sight::shown(const std::string& what) const {
    std::vector<Item*> found;
    for (Item* item : items_) {
        if (!isMeant(*item, what) || isFadedOut(*item) || !isInReach(*item) || isCovered(*item)) continue;
        // For "*" both a button gOk and its nameless label would fit. Only gOk is kept, or the
        // pair would count as two.
        const bool isTitle = !found.empty() && item->name == 0 && liesIn(*item, found.back());  // of a button
        if (!isTitle) found.push_back(item);
    }
    return found;
}

std::vector<Item*> Sight::nearest(const std::vector<Item*>& items, const std::string& neighbour) const {
    std::vector<Item*> found;
    // The first neighbour in drawing order with one of the items around it decides, and the others
    // are passed over. The search climbs one parent at a time, so the closest relatives are met
    // first.
    for (const Item* around : shown(neighbour))
        for (; around && found.empty(); around = around->parent) {
            std::ranges::copy_if(items, std::back_inserter(found), [&](Item* item) { return liesIn(*item, around); });
            // Two levels below a scrolling area lies a row, and a "box" may lie one level deeper.
            // Climbing on from there would bring in the items of other rows.
            const Item* above = around->parent ? around->parent->parent : nullptr;
            if (above && (isArea(*above) || (nameOf(*around) == "box" && above->parent && isArea(*above->parent))))
                break;
        }
    return found;
}

std::vector<Node> Sight::find(const Sign& sign) const {
    std::vector<Item*> items = shown(sign.what);
    if (!sign.in.empty()) std::erase_if(items, [&](const Item* item) { return !liesIn(*item, sign.in); });
    if (!sign.near.empty()) items = nearest(items, sign.near);

    if (sign.number == Sign::front) return items.empty() ? std::vector<Node>() : std::vector{nodeOf(*items.back())};

    std::multimap<std::array<long, 4>, Node> ranked;
    for (Item* item : items) {
        constexpr float line = 20;  // what differs by less stands side by side
        const Node node = nodeOf(*item);
        // Aiming asks the scene, so it is done only to choose the easiest of several. Otherwise
        // hit is null for all of them, and that part of the rank is even.
        const auto place = sign.number == 0 && items.size() > 1 ? aim(node) : std::nullopt;
        const Item* hit = place ? hitAt(*place) : nullptr;
        const Point middle = middleOf(node);
        // Low ranks come first: free before blocked, hit before missed, then upper rows, then the
        // left. Heights of 604 and 596 both round to row 30 and are ordered by x, while 640 gives
        // row 32 and, being negated, comes before them.
        ranked.emplace(std::array<long, 4>{isBlocked(*item), !hit || isArea(*hit), -std::lround(middle.y / line),
                                           std::lround(middle.x)},
                       node);
    }
    std::vector<Node> nodes;
    // 0 returns all of them in this order, n only the nth, and a number beyond the last returns
    // nothing.
    for (int number = 0; const auto& [rank, node] : ranked)
        if (sign.number == 0 || ++number == sign.number) nodes.push_back(node);
    return nodes;
}

std::vector<Node> Sight::controls() const {
    std::vector<Node> nodes = unblockedControls();
    std::erase_if(nodes, [&](const Node& node) { return !aim(node); });
    return nodes;
}

std::vector<Node> Sight::unblockedControls() const {
    std::vector<Node> nodes;
    // Counts down for the front ones first, and hands on the index, which saves isBlocked a search
    // through items_.
    for (std::size_t depth = items_.size(); depth-- > 0;)
        if (const Item& item = *items_[depth]; isControl(item) && !isArea(item) && !isBlocked(item, depth))
            nodes.push_back(nodeOf(item));
    return nodes;
}

std::vector<Node> Sight::areas() const {
    std::vector<Node> nodes;
    for (const Item* item : items_ | std::views::reverse)
        if (isArea(*item) && !isBlocked(*item)) nodes.push_back(nodeOf(*item));
    return nodes;
}

// ---- the finger

std::optional<Point> Sight::aim(const Node& node) const {
    Item& item = *Scene::item(node);
    const Rect window = windowOf(item), whole = rectOf(item), part = whole.common(window);
    // The middle of the visible part, so a row that is half cut off is aimed at in the half that
    // shows. Without such a part, the node's own middle still has to lie in the window.
    const Point middle = part.empty() ? middleOf(node) : Point{part.x + part.w / 2, part.y + part.h / 2};
    if (window.empty() || !window.holds(middle)) return std::nullopt;
    const auto hitsIt = [&](Point place) {
        const Item* hit = hitAt(place);
        // A hit on something inside the node counts as its own, except on a scrolling area in it.
        return hit && (hit == &item || (liesIn(*hit, &item) && !isArea(*hit)));
    };
    if (hitsIt(middle)) return middle;
    if (!isControl(item)) {  // a label lies on its control, a group holds it
        const auto inner =
            std::ranges::find_if(items_, [&](Item* own) { return isControl(*own) && liesIn(*own, &item); });
        // What has a face, or holds no control, keeps its middle although the touch hits something
        // else there. Another group hands the question to its first control, and since a control
        // does not enter this branch, the recursion ends.
        return item.face || inner == items_.end() ? middle : aim(nodeOf(**inner));
    }
    // Something may lie over the middle alone. For a part that starts at x = 100 and is 200 wide,
    // the columns tried are 200, 140 and 260, each at three heights.
    for (const float x : {0.5f, 0.2f, 0.8f})
        for (const float y : {0.5f, 0.2f, 0.8f})
            if (const Point place{part.x + part.w * x, part.y + part.h * y}; hitsIt(place)) return place;
    return std::nullopt;
}

bool Sight::hasReached(const Node& node) const {
    const Item* item = Scene::item(node);
    std::vector<Node> followers = process().touches.followers();
    std::erase_if(followers, [](const Node& node) { return node.parent() == stage().super; });  // they only watch
    if (!item || followers.empty()) return true;  // it has acted at once, or nobody cares
    const auto isOwn = [&](const Node& follower) { return follower && liesIn(*Scene::item(follower), item); };
    if (std::ranges::any_of(followers, isOwn)) return true;
    const Item* last = Scene::item(followers.back());
    if (!last || !last->extras || !last->extras->listener) return !isControl(*item);
    // A control must have been followed itself, which was settled above. Anything else may be a
    // label: it passes if the touch went to something drawn before it, or to something whose
    // parent holds it too.
    return !isControl(*item) && (depthOf(*last) < depthOf(*item) || liesIn(*item, last->parent));
}

}  // namespace walk
