/*
 * Turns layout files into trees of nodes. layoutOf reads a file once and keeps the result, and
 * build walks its parts: each one is made, styled by its kind, placed, painted and wired to its
 * events before its children follow. Events leave through the Raise function that the caller
 * passes down, with the name written in the layout. The kept layouts are shared by everything
 * built from them, so building only reads them. checkEvent helps to find a handler whose event no
 * control raises, and loadBox makes a single row for lists.
 */
#include "gameui/build.h"
#include <algorithm>
#include <map>
#include "engine/edit.h"
#include "engine/scroll.h"
#include "gameui/alternate_layouts.h"
#include "gameui/colours.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"
#include "sornmvc/session.h"

using engine::Align, engine::Edge, engine::Make, engine::Way;
using Kind = Part::Kind;

namespace {

constexpr Colour ink{0x2C, 0x2C, 0x2C}, onButtons{0xFF, 0xF9, 0xD7};
constexpr float textSize = 24, buttonSize = 30;

/// "mail.title" is the key of a text, "领取" is the text itself.
std::string words(const Part& part, const std::string& text) {
    // Takes an unsigned char because isalnum is undefined for negative values, which the bytes of
    // Chinese text can be.
    const auto isKey = [](unsigned char sign) { return std::isalnum(sign) || sign == '.' || sign == '_'; };
    // A key needs a dot, nothing but key signs and no digit in front. So "mail.title" is looked
    // up, while "OK" and "3.5" are shown as they stand. Reading text[0] is sound because a text
    // with a dot is not empty.
    const bool isText = part.literal || text.find('.') == text.npos || !std::ranges::all_of(text, isKey) ||
                        std::isdigit(static_cast<unsigned char>(text[0]));
    return isText ? text : lang(text);
}

Way wayOf(const Part& part) { return part.sideways ? Way::across : Way::down; }

// Only creates the node with what its constructor needs. Look, place and events are added by the
// steps of buildAll.
Make make(const Part& part) {
    switch (part.kind) {
        case Kind::group:
            return engine::group(part.size);
        case Kind::image:
            return engine::picture(part.picture.path);
        case Kind::panel:
            return engine::panel(part.size, part.colour.value_or(Colour{0, 0, 0}));
        case Kind::text:
            return engine::label(words(part, part.text));
        case Kind::rich:
            return engine::richText({}, part.size);
        case Kind::button:
            return engine::button(part.picture.path, words(part, part.text));
        case Kind::check:
            return engine::checkBox(part.picture.path, part.pressed.path);
        case Kind::slider:
            return engine::slider(part.picture.path, part.pressed.path, part.disabled.path);
        case Kind::bar:
            return engine::bar(part.picture.path);
        case Kind::input:
            return engine::edit(part.size, part.picture.path);
        case Kind::scroll:
            return engine::scroll(part.size, wayOf(part));
        case Kind::list:
            return engine::list(part.size, wayOf(part), part.gap);
        case Kind::pages:
            return engine::pages(part.size);
        case Kind::animation:
            return engine::animation(part.picture.path);
    }
    return engine::group();
}

// Serves both directions: for the vertical one top is passed as the start, so Align::left then
// means the top. If both flags are set, the start wins.
Align align(bool start, bool end) { return start ? Align::left : end ? Align::right : Align::centre; }

/// A text without a size of its own lies with its first letter, its middle or its last one at its place.
void style(const Label& label, const Part& part) {
    label.fontSize(part.points > 0 ? part.points : textSize).colour(part.colour.value_or(ink));
    if (part.outline) label.outline({*part.outline, part.thickness});
    if (!part.font.empty()) label.font(part.font);
    if (part.spacing != 0) label.spacing(part.spacing);
    if (part.size.w > 0 || part.size.h > 0) label.wrap(part.size);
    label.align(align(part.left, part.right), align(part.top, part.bottom));
    // An axis with a size of its own keeps the middle. On a free axis the start gives 0, the end
    // gives 1, and neither or both give 0.5.
    const auto anchor = [](bool free, bool start, bool end) {
        return !free || start == end ? 0.5f : start ? 0.0f : 1.0f;
    };
    // Bottom is passed as the start here, unlike in the alignment above, because y grows upwards:
    // a free text marked top hangs from its upper edge with anchor 1.
    label.anchor(anchor(part.size.w == 0, part.left, part.right), anchor(part.size.h == 0, part.bottom, part.top));
}

void style(const engine::Button& button, const Part& part) {
    // The pressed picture may also have been filled in by findPressed, when the layout names none.
    if (!part.pressed.path.empty() || !part.disabled.path.empty())
        button.images(part.picture.path, part.pressed.path, part.disabled.path);
    // A size alone is enough to style the title, so code can put in a text later and find it
    // ready. With neither, the button is left without touching its title.
    if (part.text.empty() && part.points == 0) return;
    const Label title = button.title();
    title.fontSize(part.points > 0 ? part.points : buttonSize).colour(part.colour.value_or(onButtons));
    if (part.outline) title.outline({*part.outline, part.thickness});
}

void style(const Edit& edit, const Part& part) {
    const float points = part.points > 0 ? part.points : textSize;
    edit.style(points, part.colour.value_or(ink)).limit(part.limit).masked(part.masked);
    // The result of readColour is used without a test, so "grey" must remain a name it knows.
    if (!part.hint.empty()) edit.placeholder(words(part, part.hint), *readColour("grey"));
    if (!part.text.empty()) edit.text(words(part, part.text));
    if (part.clean) edit.filter([](const std::string& text) { return filterSpecChars(text); });
}

void style(const Bar& bar, const Part& part) {
    constexpr std::pair<std::string_view, Bar::Way> ways[] = {
        {"left", Bar::Way::left}, {"up", Bar::Way::up}, {"down", Bar::Way::down}, {"round", Bar::Way::round}};
    // A name that is not in the table leaves the bar's direction as it was made.
    for (const auto& [name, way] : ways)
        if (name == part.way) bar.way(way);
    bar.percent(part.percent);
}

/// What only nodes of this kind have.
void styleKind(const Node& node, const Part& part) {
    switch (part.kind) {
        case Kind::text:
            return style(node.as<Label>(), part);
        case Kind::button:
            return style(node.as<engine::Button>(), part);
        case Kind::input:
            return style(node.as<Edit>(), part);
        case Kind::bar:
            return style(node.as<Bar>(), part);
        case Kind::rich:
            node.as<RichText>().style(part.points > 0 ? part.points : textSize, part.colour.value_or(ink));
            return;
        case Kind::scroll:
        case Kind::list:
            // Without a content height the content is as large as the window, so nothing scrolls
            // until it grows. A list is skipped here and shares just the bounce setting below.
            if (part.kind == Kind::scroll) node.as<Scroll>().contentSize(part.content.h > 0 ? part.content : part.size);
            if (part.rigid) node.as<Scroll>().bounces(false);
            return;
        case Kind::animation:
            if (part.held) node.as<Animation>().hold();
            else
                node.as<Animation>().play(part.movement,
                                          part.once ? Animation::Times::once : Animation::Times::asFiled);
            return;
        default:
            return;
    }
}

// Places count from the middle of the parent: in one of 640 by 1136, a part at (0, 100) lands at
// (320, 668).
void place(const Node& node, const Part& part, Size parent) {
    // The size of a text is its wrapping box, which style has set already. A size of zero leaves
    // the node as large as it was made.
    const bool hasOwnSize = part.kind == Kind::text || part.size == Size();
    if (!hasOwnSize) node.size(part.size);
    node.place(parent.w / 2 + part.place.x, parent.h / 2 + part.place.y);
    // The middle counts as not given, so the anchor that style chose for a text is kept.
    if (part.anchor != Point{0.5f, 0.5f}) node.anchor(part.anchor.x, part.anchor.y);
    if (part.scale != Point{1, 1}) node.scale(part.scale.x, part.scale.y);
    if (part.turn != 0) node.turn(part.turn);
    if (part.order != 0) node.order(part.order);
    if (part.mirrored || part.upsideDown) node.mirror(part.mirrored, part.upsideDown);
    if (part.across || part.up) node.follow(part.across.value_or(Edge::start), part.up.value_or(Edge::start));
    // Has to come last, because it records the place, size and scale that the steps above have
    // settled.
    node.laidOut({node.place(), node.size(), node.scale()});
}

void paint(const Node& node, const Part& part) {
    // Slices need exactly four numbers, and any other count leaves the picture whole.
    if (part.slice.size() == 4) node.as<Picture>().slices({part.slice[0], part.slice[1], part.slice[2], part.slice[3]});
    if (part.tint) node.tint(part.tint->r, part.tint->g, part.tint->b);
    if (part.opacity != 255) node.opacity(part.opacity);
    if (part.hidden) node.visible(false);
    if (part.grey) node.grey(true);
    if (part.clip) node.clip(true);
    if (part.deaf) node.touchable(false);
}

void listen(const Node& node, const Part& part, const Raise& raise) {
    // Without a receiver the tree is only for show, and no handlers are attached.
    if (!raise) return;
    // Touch and tap are separate, so one part can raise both. The handler keeps copies of the name
    // and of raise, but the touch is passed by pointer and is valid only during the call.
    if (!part.touch.empty())
        node.onTouch([=, name = part.touch](const engine::Touch& touch) { raise({name, node, &touch}); });
    if (part.on.empty()) return;
    // A check box reports its change together with the new value, the other kinds report a tap.
    if (part.kind != Kind::check) node.onTap([=, name = part.on] { raise({name, node}); });
    else node.as<CheckBox>().onChange([=, name = part.on](bool checked) { raise({name, node, nullptr, checked}); });
}

/// A scroll area without a size for its content becomes as high as the text in it.
void growWithText(const Scroll& area, const Label& text) {
    // Width fixed and height free, with the anchor at the upper left, so the text grows downwards
    // from its place.
    text.wrap({area.size().w, 0}).align(Align::left).anchor(0, 1);
    // The text may change at a later time, so its height is checked at every step and acted on
    // only if it differs. Starting from -1, heights of 300, 300, 420 set the content at the first
    // and the third step. The text sits at y equal to that height, which is the upper edge of the
    // content.
    area.content().onStep([=, height = -1.0f]() mutable {
        const Size size = text.size();
        if (std::exchange(height, size.h) == size.h) return;
        area.contentSize({area.size().w, size.h});
        text.place(0, size.h);
    });
}

// The order counts. A label is styled before it is placed, so that an explicit anchor in the
// layout can override the one from style. Children come after the placing, because their places
// are measured from the size that this node has by then.
void buildAll(const Node& parent, const std::vector<Part>& parts, const Raise& raise) {
    const Size size = parent.size();
    for (const Part& part : parts) {
        const Node node = parent.add(make(part));
        if (!part.name.empty() || part.tag != 0) node.name(part.name, part.tag);
        styleKind(node, part);
        place(node, part, size);
        paint(node, part);
        listen(node, part, raise);
        if (part.children.empty()) continue;
        if (part.kind != Kind::scroll) {
            buildAll(node, part.children, raise);
            continue;
        }
        const Scroll area = node.as<Scroll>();
        // The children go into the content and not the window, so their places count from the
        // middle of the content size set in styleKind.
        buildAll(area.content(), part.children, raise);
        // There is a first child, as parts without children have been skipped above. Only if it is
        // a label, and the layout gives no content size, does the area follow its height.
        const Label text = area.content().children().front().as<Label>();
        if (text && part.content == Size()) growWithText(area, text);
    }
}

bool raises(const std::vector<Part>& parts, std::string_view event) {
    // Looks through the children as well, and accepts the name for a tap or for a touch.
    return std::ranges::any_of(parts, [&](const Part& part) {
        return part.on == event || part.touch == event || raises(part.children, event);
    });
}

/// The pressed look of btn/red is btn/red_p, where there is one.
void findPressed(std::vector<Part>& parts) {
    for (Part& part : parts) {
        const auto dot = part.picture.path.rfind('.');
        if (part.kind == Kind::button && part.pressed.path.empty() && dot != std::string::npos) {
            // The mark goes in before the last dot, so "btn/red.png" gives "btn/red_p.png". It is
            // taken only if that file exists, and a pressed picture named in the layout is never
            // replaced.
            const std::string pressed = part.picture.path.substr(0, dot) + "_p" + part.picture.path.substr(dot);
            if (process().files.exists(pressed)) part.pressed.path = pressed;
        }
        findPressed(part.children);
    }
}

/// The layouts that somebody has asked for.
struct Layouts {
    // A map keeps its entries where they are when others are added. That is needed because
    // layoutOf hands out references to them.
    std::map<std::string, Layout, std::less<>> byPath{};
};

}  // namespace

void tellRaised(const ControlEvent& event, const std::string& where) {
    // Of a touch only the beginning is printed, or each movement of the finger would fill the log.
    if (!isDev || (event.touch && event.touch->phase != engine::Touch::Phase::began)) return;
    const std::string layout = event.control.madeFrom();
    sornPrint(where + ": " + std::string(event.name) + (layout.empty() ? "" : " of " + layout));
}

const Layout& layoutOf(std::string_view path) {
    auto& known = lasting<Layouts>().byPath;
    std::string name(path);
    // "yamen.chooseView" and "yamen/chooseView" thus share one entry.
    std::ranges::replace(name, '.', '/');
    // Exchanged before the search, so the store is keyed by the layout that is really read. If the
    // set changes, the next call finds or reads the other one.
    name = alternateLayout(name);
    const auto found = known.find(name);
    if (found != known.end()) return found->second;

    const auto& files = process().files;
    Layout layout = readLayout(name, [&](const std::string& piece) { return files.read("stu/" + piece + ".stu"); });
    // An empty layout is stored like the others, so its warning appears once and the file is not
    // tried again.
    if (layout.parts.empty()) sornWarn("there is no layout " + name + ", nothing is shown");
    for (const auto& complaint : layout.complaints) sornWarn(complaint);
    // Done before storing, so the disk is asked about pressed pictures once for each layout.
    findPressed(layout.parts);
    return known.emplace(name, std::move(layout)).first->second;
}

// The group has no size, so the parts in it count their places from this very point: the lower
// left corner for world, the upper left for topleft, otherwise the middle of the screen.
Node rootOf(const Node& stage, const Layout& layout) {
    const Point place = layout.origin == Layout::Origin::world     ? Point{0, 0}
                        : layout.origin == Layout::Origin::topleft ? Point{0, screenSize.h}
                                                                   : Point{screenSize.w / 2, screenSize.h / 2};
    return stage.add(group()).place(place.x, place.y).name(layout.name);
}

void build(const Node& parent, const Layout& layout, const Raise& raise) {
    // The name is noted on the parent, where tellRaised can read it for the log.
    buildAll(parent.madeFrom(layout.name), layout.parts, raise);
}

bool raises(const Layout& layout, std::string_view event) { return raises(layout.parts, event); }

// The list must hold at least one layout, since the warning names the first. One layout that
// raises the event is enough to keep it quiet.
void checkEvent(const std::vector<const Layout*>& layouts, std::string_view event) {
    const auto isThere = [&](const Layout* layout) { return raises(*layout, event); };
    if (std::ranges::none_of(layouts, isThere))
        sornWarn("no control of " + layouts.at(0)->name + " raises " + std::string(event));
}

// Builds the whole layout in a group of its own, then takes out the node "box" and gives it to the
// caller.
Kept loadBox(std::string_view path, const Raise& raise) {
    const Kept all = engine::create(engine::group());
    const Layout& layout = layoutOf(path);
    build(*all, layout, raise);
    const Node box = all->find("box");
    if (!box) sornWarn(std::string(path) + " is a layout of rows without a node \"box\"");
    box.madeFrom(layout.name).follow(Edge::start, Edge::start);  // its `keep=` is only for being made to measure
    // Must be taken out before the function ends, because the group around it lasts no longer than
    // that.
    return box.detach();
}
