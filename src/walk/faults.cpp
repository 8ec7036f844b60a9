// What the player sees, in words, and what is wrong with it.
#include <algorithm>
#include <regex>
#include <span>
#include "sornmvc/session.h"
#include "walk/items.h"

namespace walk {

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

/// One on another is told with that.
static bool isToRead(const Item& item) {
    return !textOf(item).empty() && !isFadedOut(item) && (item.name != 0 || textOf(*item.parent).empty());
}

static std::string told(const Item& item) { return std::string(nameOf(item)) + "=" + readingOf(nodeOf(item)); }

Texts Sight::textsIn(const Node& place) const {
    Texts texts;
    for (const Item* item : items_)
        if (isToRead(*item) && liesIn(*item, engine::Scene::item(place))) texts.push_back(told(*item));
    return texts;
}

std::string Sight::tell() const {
    Texts views, taps, texts;
    for (const auto& view : session().shown())
        if (!view.isLayer) views.emplace_back(view.key);
    if (isOverlaid()) views.emplace_back("a popup, or a wait without input");
    for (const Node& control : controls()) taps.push_back(captionOf(control));
    for (Item* item : items_)
        if (isToRead(*item) && !isCovered(*item)) texts.push_back(told(*item));
    return inARow("shown", views) + inARow("to tap", taps) + inARow("to read", texts);
}

// ---- faults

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
