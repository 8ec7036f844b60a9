#include "walk/sight.h"
#include <algorithm>
#include <ranges>
#include <regex>
#include <span>
#include "engine/bar.h"
#include "engine/picture_path.h"
#include "engine/scroll.h"
#include "gameui/twilight.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

namespace walk {

using engine::Item;
using engine::Rect;
using engine::Scene;

// ---- single nodes

static Node nodeOf(const Item& item) { return item.scene->handle(item); }
static std::string_view nameOf(const Item& item) { return item.scene->nameOf(item.name); }
static std::string textOf(const Item& item) { return item.face ? item.face->text() : ""; }
static Rect rectOf(Item& item) { return item.scene->worldOf(item).around(item.rect()); }

static bool liesIn(const Item& item, const Item* top) {
    for (const Item* up = &item; up; up = up->parent)
        if (up == top) return true;
    return false;
}

static bool isControl(const Item& item) {
    const auto* extras = item.extras.get();
    return (extras && (extras->tap || extras->touch)) || (item.face && item.face->control());
}

static bool isArea(const Item& item) { return item.content != nullptr; }

static bool isFadedOut(const Item& item) {
    for (const Item* up = isControl(item) ? item.parent : &item; up; up = up->parent)  // some controls are mere places
        if (up->opacity <= 0) return true;
    return false;
}

/// The part of the stage in which it can show.
static Rect windowOf(const Item& item) {
    Rect window{0, 0, screenSize.w, screenSize.h};
    for (Item* up = item.parent; up; up = up->parent)
        if (up->clip) window = window.common(rectOf(*up));
    return window;
}

static Point middleOf(const Rect& rect) { return {rect.x + rect.w / 2, rect.y + rect.h / 2}; }

/// What an area shows in the course of scrolling.
static Rect lengthOf(Item& area) {
    const auto scroll = nodeOf(area).as<engine::Scroll>();
    const float before = scroll.offset(), behind = scroll.range() - before;
    const Size own = area.size;
    const bool isDown = scroll.way() == engine::Way::down;
    return area.scene->worldOf(area).around(isDown ? Rect{0, -behind, own.w, own.h + before + behind}
                                                   : Rect{-before, 0, own.w + before + behind, own.h});
}

/// A wide scene that follows the finger wherever that is.
static bool isDragged(const Item& item) {
    for (const Item* child = item.first; child; child = child->next)
        if (child->extras && child->extras->listener && child->size == Size{}) return true;
    return false;
}

/// On the screen, or where a finger can bring it there.
static bool isInReach(Item& item) {
    Point middle = middleOf(rectOf(item));
    for (Item* up = item.parent; up; up = up->parent) {
        if (up->clip && !(isArea(*up) ? lengthOf(*up) : rectOf(*up)).holds(middle)) return false;
        if (isArea(*up)) middle = middleOf(rectOf(*up));
        else if (isDragged(*up)) middle.x = middleOf(rectOf(*up)).x;
    }
    return Rect{0, 0, screenSize.w, screenSize.h}.holds(middle);
}

/// Itself, or what holds it.
static bool isMoving(const Item& item) {
    for (const Item* up = &item; up; up = up->parent)
        if (up->extras && std::ranges::any_of(up->extras->running, [](const auto& action) { return bool(action); }))
            return true;
    return false;
}

/// No scrolling brings all of the text into view, or the better half of the picture. What still moves may leave.
static bool isCutOff(Item& item) {
    constexpr float slack = 2;  // what a letter's edge may lose
    const Rect whole = rectOf(item);
    const bool isText = !textOf(item).empty();
    if (whole.empty() || !(isText || (item.face && item.face->solid())) || isMoving(item)) return false;
    const auto isIn = [&](const Rect& length) {
        const Rect part = whole.common(length);
        if (!isText) return part.empty() || length.holds(middleOf(whole));
        const Node node = nodeOf(item);  // its lines may end before its edge
        const float air = Label::fits(node) ? std::max(0.0f, item.size.w - node.as<Label>().textSize().w) : 0;
        return part.w >= whole.w - air - slack && part.h >= whole.h - slack;
    };
    bool isStill = isText;
    for (Item* up = &item; up; up = up->parent) {
        if ((up->extras && up->extras->mask) || engine::Edit::fits(nodeOf(*up))) return false;
        if (up->clip && up != &item) return !isIn(isArea(*up) ? lengthOf(*up) : isStill ? rectOf(*up) : whole);
        if (isDragged(*up)) return false;
        isStill &= nodeOf(*up).place() == nodeOf(*up).laidOut().place;  // else some code scrolls it
    }
    const Rect screen{0, 0, screenSize.w, screenSize.h};
    return isText && !whole.common(screen).empty() && !isIn(screen);  // some wait beside it until they are shown
}

static Item* hitAt(Point place) {
    for (const auto& [node, isHit] : process().scene.askedAt(place))
        if (isHit) return Scene::item(node);
    return nullptr;
}

/// As it stands on the screen, where a password is a row of dots.
static std::string readingOf(const Node& node) {
    if (Edit::fits(node))
        for (const Node& window : node.children())
            for (const Node& words : window.children())
                if (words.text().starts_with("●")) return words.text();
    return node.text();
}

Point middleOf(const Node& node) { return node.toStage({node.size().w / 2, node.size().h / 2}); }

std::string captionOf(const Node& node) {
    Node named = node;
    while (named && named.name().empty()) named = named.parent();
    Node above = named.parent();
    while (above && above.name().empty()) above = above.parent();
    const bool isDeep = above.parent() != process().scene.stage() &&
                        above.name().find('/') == std::string::npos;  // no layer, no layout
    std::string text = readingOf(node);
    for (const Node& other : node.parent().children())
        if (text.empty() && other.place() == node.place()) text = readingOf(other);
    return (isDeep ? above.name() + "/" : "") + named.name() + (text.empty() ? "" : " " + text);
}

// ---- signs

/// A star takes no part of a number: "*10*" is not 100.
static bool fits(std::string_view text, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == pattern.npos) return text == pattern;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    const auto isDigit = [&](std::size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    const auto isInNumber = [&](std::size_t at) { return at > 0 && isDigit(at - 1) && isDigit(at); };
    const std::string_view behind = pattern.substr(star + 1);
    for (std::size_t rest = star; rest <= text.size(); ++rest) {
        const bool splits = rest > star && (isInNumber(star) || isInNumber(rest));
        if (!splits && fits(text.substr(rest), behind)) return true;
    }
    return false;
}

static bool isCalled(const Item& item, std::string_view what) {
    const std::string text = textOf(item);
    return (item.name != 0 && fits(nameOf(item), what)) || (!text.empty() && fits(text, what)) ||
           (what.ends_with(".png") && fits(engine::pathOf(Picture(nodeOf(item))), what));
}

static bool isMeant(const Item& item, std::string_view what) {
    if (isCalled(item, what)) return true;
    const auto slash = what.rfind('/');
    if (slash == what.npos || !isCalled(item, what.substr(slash + 1))) return false;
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
        if (item.extras && item.extras->listener && item.size == screenSize) curtains_.push_back({item.parent, depth});
    }
    for (Curtain& curtain : curtains_)
        for (Item* item : items_ | std::views::drop(curtain.depth))
            if (item->face && item->face->solid() && liesIn(*item, curtain.owner) && !isFadedOut(*item))
                curtain.solid.push_back(rectOf(*item).common(windowOf(*item)));
}

std::size_t Sight::depthOf(const Item& item) const { return std::ranges::find(items_, &item) - items_.begin(); }

bool Sight::isBlocked(const Item& item, std::size_t depth) const {
    return std::ranges::any_of(curtains_,
                               [&](const Curtain& front) { return front.depth > depth && !liesIn(item, front.owner); });
}

bool Sight::isCovered(Item& item) const {
    const std::size_t depth = depthOf(item);
    const Point middle = middleOf(nodeOf(item));
    const Point place{std::clamp(middle.x, 1.0f, screenSize.w - 1), std::clamp(middle.y, 1.0f, screenSize.h - 1)};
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
        const bool isTitle = !found.empty() && item->name == 0 && liesIn(*item, found.back());  // of a button
        if (!isTitle) found.push_back(item);
    }
    return found;
}

std::vector<Item*> Sight::nearest(const std::vector<Item*>& items, const std::string& neighbour) const {
    std::vector<Item*> found;
    for (const Item* around : shown(neighbour))
        for (; around && found.empty(); around = around->parent) {
            std::ranges::copy_if(items, std::back_inserter(found), [&](Item* item) { return liesIn(*item, around); });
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
        const auto place = sign.number == 0 && items.size() > 1 ? aim(node) : std::nullopt;
        const Item* hit = place ? hitAt(*place) : nullptr;
        const Point middle = middleOf(node);
        ranked.emplace(std::array<long, 4>{isBlocked(*item), !hit || isArea(*hit), -std::lround(middle.y / line),
                                           std::lround(middle.x)},
                       node);
    }
    std::vector<Node> nodes;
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
    const Point middle = part.empty() ? middleOf(node) : Point{part.x + part.w / 2, part.y + part.h / 2};
    if (window.empty() || !window.holds(middle)) return std::nullopt;
    const auto hitsIt = [&](Point place) {
        const Item* hit = hitAt(place);
        return hit && (hit == &item || (liesIn(*hit, &item) && !isArea(*hit)));
    };
    if (hitsIt(middle)) return middle;
    if (!isControl(item)) {  // a label lies on its control, a group holds it
        const auto inner =
            std::ranges::find_if(items_, [&](Item* own) { return isControl(*own) && liesIn(*own, &item); });
        return item.face || inner == items_.end() ? middle : aim(nodeOf(**inner));
    }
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
    return !isControl(*item) && (depthOf(*last) < depthOf(*item) || liesIn(*item, last->parent));
}

// ---- in words

static void addOnce(Texts& texts, const std::string& text) {
    if (!text.empty() && std::ranges::count(texts, text) == 0) texts.push_back(text);
}

/// Each once, and how many of them there are.
static std::string inARow(const std::string& title, const Texts& texts) {
    Texts told;
    for (const auto& text : texts) addOnce(told, text);
    std::string row = "\n  " + title + ":";
    for (const auto& text : told) {
        const auto count = std::ranges::count(texts, text);
        row += (&text == told.data() ? " " : " | ") + text + (count > 1 ? " ×" + toText(count) : "");
    }
    return row;
}

std::string Sight::tell() const {
    Texts views, taps, texts;
    for (const auto& view : session().shown())
        if (!view.isLayer) views.emplace_back(view.key);
    if (isOverlaid()) views.emplace_back("a popup, or a wait without input");
    for (const Node& control : controls()) taps.push_back(captionOf(control));
    for (Item* item : items_) {
        if (textOf(*item).empty() || isFadedOut(*item) || isCovered(*item)) continue;
        if (item->name != 0 || textOf(*item->parent).empty())
            texts.push_back(std::string(nameOf(*item)) + "=" + readingOf(nodeOf(*item)));
    }
    return inARow("shown", views) + inARow("to tap", taps) + inARow("to read", texts);
}

static bool hasPlaceholder(std::string_view text) {
    for (std::size_t i = 0; i + 1 < text.size(); ++i) {
        if (text[i] == '%' && (text[i + 1] == 'd' || text[i + 1] == 's')) return true;
        if (text[i] == '<' && text[i + 1] >= '1' && text[i + 1] <= '9' && text.substr(i + 2).starts_with('>'))
            return true;
    }
    return false;
}

/// "mail.curMail": `lang` has found no text for it.
static bool isKey(std::string_view text) {
    const auto isLetter = [](char c) { return std::isalpha(static_cast<unsigned char>(c)) != 0; };
    const auto isPart = [&](char c) { return isLetter(c) || (c >= '0' && c <= '9') || c == '.' || c == '_'; };
    const auto dot = text.find('.');
    return dot > 1 && dot < text.size() && dot + 1 < text.size() && isLetter(text[0]) && isLetter(text[dot + 1]) &&
           std::ranges::all_of(text, isPart);
}

/// What a test puts up by hand, without a layout, may stand anywhere.
static bool isLaidOut(const Item& item) { return !nodeOf(item).madeFrom().empty(); }

/// Where the letters of a plain label show. One with a box of its own keeps to that.
static Rect lettersOf(Item& item) {
    const Node node = nodeOf(item);
    if (!Label::fits(node) || node.as<Label>().textSize() != item.size) return {};
    const float air = item.size.h * 0.2f;
    return item.scene->worldOf(item).around({0, air, item.size.w, item.size.h - 2 * air}).common(windowOf(item));
}

/// Texts that stand on each other, with nothing between them.
static void addCollisions(std::span<Item* const> items, Texts& faults) {
    constexpr float slack = 3;
    std::vector<std::pair<std::size_t, Rect>> texts;
    for (std::size_t depth = 0; depth < items.size(); ++depth) {
        Item& item = *items[depth];
        const std::string text = textOf(item);
        const bool hasGap = text.find("    ") != text.npos;  // where another text belongs
        if (text.empty() || hasGap || isFadedOut(item) || isMoving(item) || !isLaidOut(item)) continue;
        const Rect letters = lettersOf(item);
        for (const auto& [below, others] : texts) {
            const Rect both = letters.common(others);
            const auto covers = [&](Item* between) {
                return between->face && between->face->solid() && !isFadedOut(*between) &&
                       rectOf(*between).holds(middleOf(both));
            };
            if (both.w > slack && both.h > slack && !std::ranges::any_of(items.subspan(below, depth - below), covers))
                addOnce(faults, captionOf(nodeOf(item)) + ": it stands on " + captionOf(nodeOf(*items[below])));
        }
        texts.emplace_back(depth, letters);
    }
}

/// "3/10" is 30 percent. No text without such numbers says a share.
static std::optional<double> shareIn(const std::string& text) {
    static const std::regex share{R"((-?\d[\d.]*)/(\d[\d.]*)(?![\d.]|万|亿))"};
    std::smatch found;
    if (!std::regex_search(text, found, share)) return std::nullopt;
    const double part = std::stod(found[1]), whole = std::stod(found[2]);
    return whole > 0 ? std::optional(std::clamp(100 * part / whole, 0.0, 100.0)) : std::nullopt;
}

/// The text that stands on a bar or right beside it, unless the bar says the same.
const Item* Sight::contradictionOf(Item& bar) const {
    constexpr double slack = 1;
    constexpr float gap = 20;
    const bool isMoving = bar.extras && bar.extras->updates;
    if (!engine::Bar::fits(nodeOf(bar)) || isMoving) return nullptr;
    const Rect rect = rectOf(bar);
    const double shown = std::clamp(nodeOf(bar).as<engine::Bar>().percent(), 0.0, 100.0);
    const auto belongs = [&](Item& text) {
        const Rect words = rectOf(text);
        const Point middle = middleOf(words);
        const bool isClose = words.x < rect.x + rect.w + gap && words.x + words.w > rect.x - gap;
        return rect.holds(middle) || (text.parent == bar.parent && isClose && rect.holds({rect.x, middle.y}));
    };
    const auto contradicts = [&](Item* text) {
        const auto share = liesIn(*text, bar.parent) ? shareIn(textOf(*text)) : std::nullopt;
        return share && std::abs(*share - shown) > slack && belongs(*text);
    };
    const auto text = std::ranges::find_if(items_, contradicts);
    return text == items_.end() ? nullptr : *text;
}

Texts Sight::faults() const {
    Texts faults;
    addCollisions(items_, faults);
    for (Item* item : items_) {
        if (isCutOff(*item) && !isFadedOut(*item) && isLaidOut(*item))
            addOnce(faults, captionOf(nodeOf(*item)) + ": the edge cuts it off, and nothing scrolls there");
        if (const Item* const words = contradictionOf(*item))
            addOnce(faults, captionOf(nodeOf(*words)) + ": its bar shows " +
                                toText(nodeOf(*item).as<engine::Bar>().percent()) + " percent");
        const std::string text = textOf(*item);
        if (hasPlaceholder(text)) addOnce(faults, captionOf(nodeOf(*item)) + ": a placeholder stays unfilled");
        if (isKey(text)) addOnce(faults, captionOf(nodeOf(*item)) + ": there is no text of this key");
    }
    return faults;
}

Texts Sight::missingPictures() const {
    Texts faults;
    for (const Item* item : missing_)
        if (const std::string path = nodeOf(*item).as<engine::Picture>().missed(); !path.empty())
            addOnce(faults, captionOf(nodeOf(*item)) + ": there is no picture " + path);
    return faults;
}

}  // namespace walk
