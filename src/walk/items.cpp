/*
 * Answers single questions about an item of the stage: where it is, whether it can show or be
 * reached, and what it is called. Most answers come from a walk up the parents, since clipping,
 * fading, scrolling and movement of a holder also apply to what it holds. Rectangles are in stage
 * coordinates, so that those of different items can be compared.
 */
#include "walk/items.h"
#include <algorithm>
#include "sornmvc/process.h"

namespace walk {

Node nodeOf(const Item& item) { return item.scene->handle(item); }
std::string_view nameOf(const Item& item) { return item.scene->nameOf(item.name); }
std::string textOf(const Item& item) { return item.face ? item.face->text() : ""; }
Rect rectOf(Item& item) { return item.scene->worldOf(item).around(item.rect()); }

// An item lies in itself; with a null top the answer is false.
bool liesIn(const Item& item, const Item* top) {
    for (const Item* up = &item; up; up = up->parent)
        if (up == top) return true;
    return false;
}

bool isControl(const Item& item) {
    const auto* extras = item.extras.get();
    return (extras && (extras->tap || extras->touch)) || (item.face && item.face->control());
}

bool isArea(const Item& item) { return item.content != nullptr; }

bool isFadedOut(const Item& item) {
    for (const Item* up = isControl(item) ? item.parent : &item; up; up = up->parent)  // some controls are mere places
        if (up->opacity <= 0) return true;
    return false;
}

// The item's own clip does not count, only those above it. The result is empty if they leave no
// common part.
Rect windowOf(const Item& item) {
    Rect window{0, 0, screenSize.w, screenSize.h};
    for (Item* up = item.parent; up; up = up->parent)
        if (up->clip) window = window.common(rectOf(*up));
    return window;
}

Point middleOf(const Rect& rect) { return {rect.x + rect.w / 2, rect.y + rect.h / 2}; }

// The window together with what is scrolled away on both sides. With a height of 400, an offset of
// 100 and a range of 600, 500 are still behind: the rectangle begins at -500 and is 400 + 100 +
// 500 = 1000 high.
Rect lengthOf(Item& area) {
    const auto scroll = nodeOf(area).as<engine::Scroll>();
    const float before = scroll.offset(), behind = scroll.range() - before;
    const Size own = area.size;
    const bool isDown = scroll.way() == engine::Way::down;
    return area.scene->worldOf(area).around(isDown ? Rect{0, -behind, own.w, own.h + before + behind}
                                                   : Rect{-before, 0, own.w + before + behind, own.h});
}

bool isDragged(const Item& item) {
    for (const Item* child = item.first; child; child = child->next)
        if (child->extras && child->extras->listener && child->size == Size{}) return true;
    return false;
}

// Follows the middle from the inside outwards. Once an area can scroll it into view, the area's
// own middle stands for it, so a row far below the screen is in reach if its list is. A dragged
// scene replaces only x, because it moves sideways.
bool isInReach(Item& item) {
    Point middle = middleOf(rectOf(item));
    for (Item* up = item.parent; up; up = up->parent) {
        if (up->clip && !(isArea(*up) ? lengthOf(*up) : rectOf(*up)).holds(middle)) return false;
        if (isArea(*up)) middle = middleOf(rectOf(*up));
        else if (isDragged(*up)) middle.x = middleOf(rectOf(*up)).x;
    }
    return Rect{0, 0, screenSize.w, screenSize.h}.holds(middle);
}

// Empty entries in running do not count as movement.
bool isMoving(const Item& item) {
    for (const Item* up = &item; up; up = up->parent)
        if (up->extras && std::ranges::any_of(up->extras->running, [](const auto& action) { return bool(action); }))
            return true;
    return false;
}

std::string readingOf(const Node& node) {
    if (Edit::fits(node))
        for (const Node& window : node.children())
            for (const Node& words : window.children())
                if (words.text().starts_with("●")) return words.text();
    return node.text();
}

// The name comes from the nearest named node, with the named one above it in front if that is
// neither a layer nor a layout: "gOk/btn Yes". promiseOf in hand.cpp reads this form, the slash
// and the first blank included.
std::string captionOf(const Node& node) {
    Node named = node;
    while (named && named.name().empty()) named = named.parent();
    Node above = named.parent();
    while (above && above.name().empty()) above = above.parent();
    const bool isDeep = above.parent() != process().scene.stage() &&
                        above.name().find('/') == std::string::npos;  // no layer, no layout
    std::string text = readingOf(node);
    // A control without text borrows that of the first sibling at exactly the same place.
    for (const Node& other : node.parent().children())
        if (text.empty() && other.place() == node.place()) text = readingOf(other);
    return (isDeep ? above.name() + "/" : "") + named.name() + (text.empty() ? "" : " " + text);
}

}  // namespace walk
