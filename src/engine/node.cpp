/*
 * Carries out the calls on node handles. A call looks up the item behind its handle through
 * Scene::item; if there is none, setters do nothing and getters give a default. Setters for
 * position, scale and turn go through move and report to Scene::moved, those for appearance mostly
 * through look and Scene::changed, and both report only a value that differs. Changes to the tree
 * are left to the scene, while Kept decides who owns a node that has no parent.
 */
#include "engine/node.h"
#include <cmath>
#include <deque>
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/scene.h"

namespace engine {

// The constructor, move and destructor stand here because the header only declares Face, and a
// unique_ptr needs the whole type to delete it.
Make::Make(std::unique_ptr<Face> face, Size size) : face_(std::move(face)), size_(size) {}
Make::Make(Make&&) noexcept = default;
Make::~Make() = default;

Make group(Size size) { return Make(nullptr, size); }
Kept create(Make what) { return theEngine().scene.create(std::move(what)); }

Kept& Kept::operator=(Kept&& other) noexcept {
    // The other object is emptied first, so its destructor will remove nothing. The node held
    // until now is removed last, when the new one is already in place.
    if (this != &other) std::exchange(node_, std::exchange(other.node_, {})).remove();
    return *this;
}

/// Values from the server are divided in many places.
static float real(float value) {
    // NaN differs even from itself, so if it got through, move and look would report a change at
    // each call.
    if (std::isfinite(value)) return value;
    log("a place, size, scale or turn is not a number, it becomes 0");
    return 0;
}

/// Changes the item behind a handle, if there is one.
template <class Change> static Node change(const Node& node, Change&& change) {
    if (Item* item = Scene::item(node)) change(*item, *item->scene);
    return node;
}

/// The same for what moves it. Many are told their place in every step, and most stay where they are.
template <class T> static Node move(const Node& node, T Item::*what, const T& value) {
    Item* const item = Scene::item(node);
    // The exchange stores the value in any case and gives back the old one to compare.
    if (item && std::exchange(item->*what, value) != value) item->scene->moved(*item);
    return node;
}

// An empty handle answers with none: a default value, except that scale passes 1 by 1.
template <class T> static T read(const Node& node, T Item::*value, T none = {}) {
    const Item* item = Scene::item(node);
    return item ? item->*value : none;
}

Node::operator bool() const { return Scene::item(*this); }

// ---- others

/// Follows the names of a path from child to child.
static Item* descend(Item* item, std::string_view path) {
    // Takes one name off the path in each round: "gBack/timeText" looks for gBack, then for
    // timeText below it. An empty path gives the item itself. Among siblings of the same name the
    // first one wins, and the others are not tried if the rest of the path is missing there.
    while (item && !path.empty()) {
        const auto name = path.substr(0, path.find('/'));
        // The last name has no slash behind it, so the extra character must not take the cut past
        // the end.
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        const auto id = item->scene->nameId(name, true);
        // An id of 0 ends the search. Children are read from home(), which is also where add puts
        // them.
        item = id == 0 ? nullptr : item->home().first;
        while (item && item->name != id) item = item->next;
    }
    return item;
}

/// The first item below that fits, level by level.
template <class Fits> static Item* shallowest(const Node& node, Fits&& fits) {
    Item* const top = Scene::item(node);
    if (!top) return nullptr;
    // A queue makes it go by levels: a parent's children are tested when it comes to the front,
    // and their own children wait behind all that is queued already. The top itself is not tested.
    std::deque<Item*> parents{top};
    for (; !parents.empty(); parents.pop_front()) {
        for (Item* child = parents.front()->first; child; child = child->next) {
            // fits returns the item to hand out, which need not be the child it was given: find
            // answers with an item further down.
            if (Item* found = fits(child)) return found;
            if (child->first) parents.push_back(child);
        }
    }
    return nullptr;
}

Node Node::at(std::string_view path) const {
    Item* const top = Scene::item(*this);
    if (!top) return {};
    const Item* found = descend(top, path);
    if (!found) {
        const std::string layout = madeFrom(), own = name();
        // The layout is left out of the line when it is unknown or has the node's own name.
        log("node " + own + (layout.empty() || layout == own ? "" : " of " + layout) + " has no " + std::string(path));
    }
    return found ? scene_->handle(*found) : Node();
}

Node Node::find(std::string_view path) const {
    // Without a slash rest is empty, and descend then returns the item that bears the first name.
    const auto first = path.substr(0, path.find('/')), rest = path.substr(std::min(path.size(), first.size() + 1));
    const auto id = scene_ ? scene_->nameId(first, true) : 0;
    if (id == 0) return {};
    // If the rest of the path is not below an item of that name, the lambda gives null and the
    // search goes on to the next one.
    const Item* found = shallowest(*this, [&](Item* item) { return item->name == id ? descend(item, rest) : nullptr; });
    return found ? scene_->handle(*found) : Node();
}

Node Node::tagged(int tag) const {
    const Item* found = shallowest(*this, [&](Item* item) { return item->tag == tag ? item : nullptr; });
    return found ? scene_->handle(*found) : Node();
}

Node Node::parent() const {
    const Item* parent = read(*this, &Item::parent);
    return parent ? scene_->handle(*parent) : Node();
}

std::vector<Node> Node::children() const {
    std::vector<Node> children;
    Item* const item = Scene::item(*this);
    for (const Item* child = item ? item->home().first : nullptr; child; child = child->next)
        children.push_back(scene_->handle(*child));
    return children;
}

Node Node::name(std::string_view name, int tag) const {
    return change(*this, [&](Item& item, Scene& scene) {
        item.name = scene.nameId(name);
        item.tag = tag;
    });
}

std::string Node::name() const { return scene_ ? std::string(scene_->nameOf(read(*this, &Item::name))) : ""; }

Node Node::madeFrom(std::string_view layout) const {
    return change(*this, [&](Item& item, Scene& scene) { item.layout = scene.nameId(layout); });
}

std::string Node::madeFrom() const {
    // Climbs from the node itself to the nearest item with a layout, so marking the root of a
    // built tree is enough for all below it.
    const Item* item = Scene::item(*this);
    while (item && item->layout == 0) item = item->parent;
    return item ? std::string(scene_->nameOf(item->layout)) : "";
}

// ---- where it is

Node Node::place(float x, float y) const { return move(*this, &Item::place, {real(x), real(y)}); }

Node Node::size(Size size) const {
    return change(*this, [&](Item& item, Scene& scene) {
        scene.resize(item, {real(size.w), real(size.h)});
        // The face is told after the scene has dealt with the new size. A group has no face.
        if (item.face) item.face->resized();
    });
}

Node Node::anchor(float x, float y) const { return move(*this, &Item::anchor, {real(x), real(y)}); }

Node Node::scale(float factor) const { return scale(factor, factor); }

Node Node::scale(float x, float y) const { return move(*this, &Item::scale, {real(x), real(y)}); }

Node Node::turn(float degrees) const { return move(*this, &Item::turn, real(degrees)); }

Node Node::mirror(bool across, bool upsideDown) const {
    return move(move(*this, &Item::mirrored, across), &Item::upsideDown, upsideDown);
}

Node Node::order(int order) const {
    return change(*this, [&](Item& item, Scene& scene) { scene.reorder(item, order); });
}

Node Node::follow(Edge across, Edge up) const {
    // Only notes the edges; place and size are not touched here.
    return change(*this, [&](Item& item, Scene& scene) {
        scene.extrasOf(item).across = across;
        scene.extrasOf(item).up = up;
    });
}

Point Node::place() const { return read(*this, &Item::place); }
Size Node::size() const { return read(*this, &Item::size); }
Point Node::scale() const { return read(*this, &Item::scale, {1, 1}); }
float Node::turn() const { return read(*this, &Item::turn); }
LaidOut Node::laidOut() const { return read(*this, &Item::built); }

Node Node::laidOut(const LaidOut& built) const {
    // Writes the record alone; the node does not move.
    return change(*this, [&](Item& item, Scene&) { item.built = built; });
}

Point Node::toStage(Point own) const {
    Item* const item = Scene::item(*this);
    return item ? scene_->worldOf(*item) * own : Point();
}

Point Node::fromStage(Point stage) const {
    Item* const item = Scene::item(*this);
    return item ? scene_->worldOf(*item).inverse() * stage : Point();
}

// ---- how it looks

template <class Value> static Node look(const Node& node, Value Item::*part, Value value) {
    // The counterpart of move for what does not shift the item: it calls changed in place of
    // moved.
    return change(node, [&](Item& item, Scene& scene) {
        if (std::exchange(item.*part, value) != value) scene.changed();
    });
}

Node Node::visible(bool visible) const { return look(*this, &Item::visible, visible); }
Node Node::opacity(float opacity) const { return look(*this, &Item::opacity, real(opacity)); }
Node Node::grey(bool grey) const { return look(*this, &Item::grey, grey); }
Node Node::ownColours(bool own) const { return look(*this, &Item::ownColours, own); }
Node Node::clip(bool on) const { return look(*this, &Item::clip, on); }

Node Node::tint(float r, float g, float b) const {
    // Each part is compared by itself, so a tint that is set again unchanged reports nothing.
    look(*this, &Item::r, real(r));
    look(*this, &Item::g, real(g));
    return look(*this, &Item::b, real(b));
}

Node Node::mask(const Node& by, bool outside) const {
    return change(*this, [&](Item& item, Scene& scene) {
        // Kept as a handle, so it turns empty when the masking node goes. If by is empty already,
        // it is stored all the same and no item is marked.
        scene.extrasOf(item).mask = by;
        if (Item* shape = Scene::item(by)) shape->isMask = true;
        scene.extrasOf(item).outsideMask = outside;
        scene.changed();
    });
}

Node Node::text(std::string_view words) const {
    return change(*this, [&](Item& item, Scene&) {
        // Words for a node without a face are dropped, and text() then reads as empty.
        if (item.face) item.face->text(words);
    });
}

Node Node::image(std::string_view path) const {
    return change(*this, [&](Item& item, Scene&) {
        if (item.face) item.face->image(path);
    });
}

// isMissing is a flag of its own, so what the caller last asked of visible is still there when the
// file is no longer missing.
bool Node::visible() const { return read(*this, &Item::visible) && !read(*this, &Item::isMissing); }
float Node::opacity() const { return read(*this, &Item::opacity); }

std::string Node::text() const {
    const Item* item = Scene::item(*this);
    return item && item->face ? item->face->text() : "";
}

// ---- how it answers

Node Node::touchable(bool on) const {
    return change(*this, [&](Item& item, Scene&) { item.touchable = on; });
}

Node Node::onTap(std::function<void()> tap) const {
    return change(*this, [&](Item& item, Scene& scene) { scene.extrasOf(item).tap = handler(std::move(tap)); });
}

Node Node::onTouch(std::function<void(const Touch&)> touch) const {
    return change(*this, [&](Item& item, Scene& scene) { scene.extrasOf(item).touch = handler(std::move(touch)); });
}

Node Node::onAnyTouch(std::function<Answer(const Touch&)> listener) const {
    return change(*this,
                  [&](Item& item, Scene& scene) { scene.extrasOf(item).listener = handler(std::move(listener)); });
}

Node Node::onStep(std::function<void()> update) const {
    return change(*this, [&](Item& item, Scene& scene) {
        Extras& extras = scene.extrasOf(item);
        extras.update = handler(std::move(update));
        // updates tells that a step function is registered already. Then only the handler is
        // exchanged; a second registration would run it twice a step.
        if (std::exchange(extras.updates, true)) return;
        // Extras are held by reference, so they must stay where they are for as long as the scene
        // can call this.
        scene.eachStep(Stage::updates, *this, [&extras] {
            if (extras.update) call(extras.update);
            // Looked at after the call, so a handler that takes itself away is noticed in the same
            // step. The flag falls together with the registration, and a later onStep can register
            // anew.
            return extras.updates = extras.update != nullptr;
        });
    });
}

// ---- how it lives

Alarm Node::after(double seconds, std::function<void()> call) const {
    Item* const item = Scene::item(*this);
    // The timers are part of the item's extras and so share its life. With an empty handle the
    // call is dropped and the alarm is an empty one.
    return item ? scene_->extrasOf(*item).timers.after(seconds, std::move(call)) : Alarm();
}

Alarm Node::every(double seconds, std::function<void()> call) const {
    Item* const item = Scene::item(*this);
    return item ? scene_->extrasOf(*item).timers.every(seconds, std::move(call)) : Alarm();
}

// The parent is tested first, so nothing is created for an empty handle.
Node Node::add(Make what) const { return *this ? add(scene_->create(std::move(what))) : Node(); }

Node Node::add(Kept kept) const {
    Item *const parent = Scene::item(*this), *const item = Scene::item(*kept);
    // On this way out kept still owns its node, and its destructor removes it.
    if (!parent || !item) return {};
    // Starts at the parent itself, so adding a node to itself is refused as well. A ring of
    // parents would keep loops that climb, like the one in madeFrom, from ending.
    for (const Item* up = parent; up; up = up->parent) {
        if (up != item) continue;
        log("node " + kept->name() + " is not added to " + name() + ", which lies in it");
        // Released, so that the destructor of kept does not remove the node that the parent lies
        // in.
        return kept.release();
    }
    scene_->attach(*item, parent->home());
    // From here the tree holds the node. Without the release it would be removed as soon as this
    // call ends.
    return kept.release();
}

Kept Node::detach() const {
    Item* const item = Scene::item(*this);
    if (item) scene_->detach(*item);
    // The result owns the node: if the caller drops it, the node is removed at once. From an empty
    // handle comes a Kept that does nothing.
    return Kept(*this);
}

void Node::remove() const {
    // Kept calls this from its destructor for released and moved handles too, so finding no item
    // is an ordinary case.
    if (Item* item = Scene::item(*this)) scene_->remove(*item);
}

Node Node::clear() const {
    // children() gives a list of its own, so removing a child does not disturb the loop.
    for (const Node& child : children()) child.remove();
    return *this;
}

}  // namespace engine
