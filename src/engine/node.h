// A node of the stage: all that the rest of the client sees of it.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>
#include "engine/clock.h"
#include "engine/geometry.h"
#include "engine/touch.h"

namespace engine {

class Action;
class Face;
class Kept;
class Make;
class Running;
class Scene;
struct Item;

/// Which edges of its parent a node keeps its distance to when the parent's size changes.
enum class Edge { start, end, both };  // start: left or bottom; both: it stretches

/// How a node was built. It stays readable whatever happens to the node later.
struct LaidOut {
    Point place;
    Size size;
    Point scale{1, 1};
};

/// A handle to a node. It may be empty, and it turns empty when its node goes: then every call does nothing.
/// Setters return the handle, so that calls chain. No call runs a handler before it returns.
class Node {
public:
    Node() = default;
    explicit operator bool() const;  // is there a node?
    friend bool operator==(const Node&, const Node&) = default;

    // Others
    Node at(std::string_view path) const;    // "gBack/timeText": one level a name; a miss is logged once
    Node find(std::string_view path) const;  // silent; its first name is looked for at any depth
    Node tagged(int tag) const;              // the shallowest node with that number; silent, too
    Node parent() const;
    std::vector<Node> children() const;     // in drawing order
    template <class Kind> Kind as() const;  // Label, List, Edit …: the same node with more calls, or empty
    Node name(std::string_view name, int tag = 0) const;
    std::string name() const;
    Node madeFrom(std::string_view layout) const;  // for whoever builds a tree from one: complaints name it
    std::string madeFrom() const;                  // the layout of the tree in which it stands

    // Where it is: (0, 0) is the lower left corner of its parent
    Node place(float x, float y) const;  // of its anchor, the middle unless said otherwise
    Node size(Size size) const;
    Node anchor(float x, float y) const;  // 0 to 1
    Node scale(float factor) const;
    Node scale(float x, float y) const;
    Node turn(float degrees) const;  // clockwise
    Node mirror(bool across, bool upsideDown = false) const;
    Node order(int order) const;  // among its siblings; below 0: behind the parent's own picture
    Node follow(Edge across, Edge up) const;
    Point place() const;
    Size size() const;
    Point scale() const;
    float turn() const;
    LaidOut laidOut() const;
    Node laidOut(const LaidOut& built) const;  // for whoever builds a tree from a layout
    Point toStage(Point own) const;
    Point fromStage(Point stage) const;

    // How it looks; visible, opacity, tint and grey pass down
    Node visible(bool visible) const;
    Node opacity(float opacity) const;           // 0 to 255
    Node tint(float r, float g, float b) const;  // kept as it is, between 0 and 255 when drawn
    Node grey(bool grey) const;
    Node ownColours(bool own) const;  // stays as it is inside a grey tree
    Node clip(bool on) const;         // its children show, and take touches, only inside its rectangle
    Node mask(const Node& by, bool outside = false) const;  // shows only where the other node is, or is not
    Node text(std::string_view words) const;                // label, title of a button, input
    Node colour(Colour colour) const;                       // of the words of a label or a button
    Node colour(std::string_view name) const;               // one of those handed in at the start: "green"
    Node image(std::string_view path) const;                // while the file is missing it hides, with its children
    bool visible() const;                                   // itself; its parents may be hidden
    float opacity() const;
    std::string text() const;

    // How it answers; each call replaces the handler before
    Node touchable(bool on) const;
    Node onTap(std::function<void()> handler) const;
    Node onTouch(std::function<void(const Touch&)> handler) const;
    Node onAnyTouch(std::function<Answer(const Touch&)> listener) const;  // wherever the finger is
    Node takeTouch() const;                                               // the other followers get "cancelled"
    Node onStep(std::function<void()> update) const;                      // once a step

    // How it lives
    Running run(const Action& action) const;
    Node stopActions() const;
    Alarm after(double seconds, std::function<void()> call) const;  // ends with the node, rests while it is detached
    Alarm every(double seconds, std::function<void()> call) const;
    Node add(Make what) const;  // box.add(picture(path)).place(40, 0)
    Node add(Kept node) const;
    Kept detach() const;  // out of the tree, alive as long as the result
    void remove() const;  // gone for everybody at once, freed after the running event
    Node clear() const;   // removes all children

private:
    friend class Scene;
    Scene* scene_ = nullptr;            // lives as long as the process, so it never dangles
    std::uint32_t slot_ = 0, age_ = 0;  // a slot that is used again has a new age
};

/// What a node shall be, before there is one: picture(path), label(words), button(…) …
class Make {
public:
    explicit Make(std::unique_ptr<Face> face, Size size = {});
    Make(Make&&) noexcept;
    ~Make();

private:
    friend class Scene;
    std::unique_ptr<Face> face_;  // a group has none
    Size size_;
};
Make group(Size size = {});  // it draws nothing itself

/// A node without a parent. Its actions, animations and timers rest. It goes with this object.
class Kept {
public:
    Kept() = default;
    explicit Kept(Node node) : node_(node) {}
    Kept(Kept&& other) noexcept : node_(std::exchange(other.node_, {})) {}
    Kept& operator=(Kept&& other) noexcept;
    ~Kept() { node_.remove(); }

    const Node& operator*() const { return node_; }
    const Node* operator->() const { return &node_; }
    Node release() { return std::exchange(node_, {}); }

private:
    Node node_;
};

Kept create(Make what);  // for whoever adds it later

// How it works

template <class Kind> Kind Node::as() const { return Kind::fits(*this) ? Kind(*this) : Kind(Node()); }

}  // namespace engine
