// The tree behind the handles. Only this layer sees it.
#pragma once
#include <array>
#include <deque>
#include <optional>
#include <unordered_map>
#include "engine/action.h"
#include "engine/loop.h"
#include "engine/node.h"

namespace engine {

class Painter;

/// What a node draws and how it answers. A group has none.
class Face {
public:
    virtual ~Face() = default;
    virtual void start() {}                         // it has its node: time to add what belongs below it
    virtual void draw(Painter&) const {}            // in the node's own coordinates
    virtual void resized() {}                       // somebody has set the size
    virtual bool ready() const { return true; }     // false: nothing to draw, no touch to take
    virtual bool solid() const { return false; }    // what lies behind it can't be read
    virtual bool control() const { return false; }  // takes touches without a handler
    virtual void touched(const Touch&) {}           // before the node's own handler
    virtual void tapped() {}                        // the same
    enum class Drag { no, ifNobodyElse, yes };
    virtual Drag wants(Point) const { return Drag::no; }  // of a finger that goes this way, on it or on what lies in it
    virtual void dragged(const Touch&) {}                 // "moved" only once the touch is its own
    virtual void joined(const Node& /*child*/) {}         // what scrolls in it
    virtual void left(const Node& /*child*/) {}
    virtual bool wheel(float /*units*/) { return false; }  // true: it has scrolled
    virtual void text(std::string_view words);
    virtual std::string text() const { return {}; }
    virtual void image(std::string_view path);

protected:
    friend class Scene;
    Scene& scene() const;
    Item& item() const { return *item_; }
    Node node() const;

private:
    Item* item_ = nullptr;
};

/// A handler stays alive while it runs, even when it replaces itself or removes its node.
template <class Call> using Handler = std::shared_ptr<const std::function<Call>>;
template <class Call> Handler<Call> handler(std::function<Call> call);  // none for an empty one
template <class Call, class... A> auto call(Handler<Call> handler, const A&... arguments);

/// What few nodes have.
struct Extras {
    explicit Extras(Clock& clock) : timers(clock) {}
    Timers timers;
    Handler<void()> tap, update;
    bool updates = false;  // somebody calls `update`
    Handler<void(const Touch&)> touch;
    Handler<Answer(const Touch&)> listener;
    std::vector<Running> running;
    Node mask;
    bool outsideMask = false;
    Edge across = Edge::start, up = Edge::start;
};

struct Item {
    Item *parent = nullptr, *first = nullptr, *last = nullptr, *before = nullptr, *next = nullptr;  // in drawing order
    Item* content = nullptr;  // of a scroll area: what is added to it and looked for in it lies there
    Scene* scene = nullptr;
    std::unique_ptr<Face> face;
    std::unique_ptr<Extras> extras;

    Point place, anchor{0.5f, 0.5f}, scale{1, 1};
    Size size;
    float turn = 0;
    float pressed = 1;  // how much a finger on it shrinks it, about its middle
    LaidOut built;
    Matrix world;  // from here to the stage; good unless `stale`

    float opacity = 255, r = 255, g = 255, b = 255;
    std::optional<bool> touchable;  // unless said otherwise, by its face and handlers
    bool visible = true, grey = false, ownColours = false, clip = false, mirrored = false, upsideDown = false;
    bool away = false;       // a row far outside of its list's view: neither drawn nor touched
    bool isMissing = false;  // the file of its picture
    bool still = false;      // animations from here on stand on their first frame
    bool isMask = false;     // of another node: its shape counts, it is not drawn itself
    bool onStage = false;    // or out of the tree: then time stands still
    bool stale = true;

    int order = 0, tag = 0;
    std::uint32_t name = 0, layout = 0, slot = 0, age = 0, born = 0;  // `born` counts the times of adding

    bool shows() const { return visible && !isMissing; }
    Rect rect() const { return {0, 0, size.w, size.h}; }
    Item& home() { return content ? *content : *this; }  // of its children
};

/// Items lie in blocks that never move. It outlives all handles.
class Scene {
public:
    Scene(Clock& clock, Loop& loop, Size design);
    Scene(const Scene&) = delete;
    ~Scene();

    Node stage() const { return handle(*stage_); }
    Kept create(Make what);

    Node handle(const Item& item) const;
    static Item* item(const Node& node);  // none behind an empty handle
    template <class Kind> static Kind* face(const Node& node);

    // The tree
    void attach(Item& item, Item& parent);
    void detach(Item& item);
    void remove(Item& item);
    void reorder(Item& item, int order);
    std::uint32_t nameId(std::string_view name, bool known = false);  // 0: no name, or none that is known
    std::string_view nameOf(std::uint32_t id) const { return names_[id]; }

    // Places
    void moved(Item& item);         // its place, size, turn or scale has changed
    void changed() { ++changes_; }  // something looks different
    void resize(Item& item, Size size);
    const Matrix& worldOf(Item& item);  // from the item to the stage
    Extras& extrasOf(Item& item);

    /// Who is asked about a touch: what takes touches and lies there, and all listeners, from the front to the back.
    struct Asked {
        Node node;
        bool isHit;  // or it only listens
    };
    std::vector<Asked> askedAt(Point stage);
    bool isUnder(Item& item, Point stage);  // and not clipped away there

    /// Does this in every step, from the next one on, until it returns false. It rests and ends with the node.
    void eachStep(Stage stage, const Node& node, std::function<bool()> work);

    std::int64_t changes() const { return changes_; }
    std::size_t nodeCount() const { return blocks_.size() * blockSize - free_.size() - removed_.size(); }
    Clock& clock;
    Loop& loop;

private:
    static constexpr std::size_t blockSize = 256;
    struct Work {
        Node node;
        std::function<bool()> run;
        std::int64_t since = 0;
    };

    Item& fresh();
    static void link(Item& item, Item& parent);
    static void unlink(Item& item);
    static void setOnStage(Item& top, bool onStage);
    void freeRemoved();
    void work(std::deque<Work>& works);

    std::vector<std::unique_ptr<Item[]>> blocks_;
    std::vector<Item*> free_, removed_;
    std::array<std::deque<Work>, static_cast<int>(Stage::count)> works_;
    std::unordered_map<std::string_view, std::uint32_t> nameIds_;
    std::deque<std::string> names_;
    std::int64_t changes_ = 0;
    std::uint32_t lastBorn_ = 0;
    Item* stage_;
};

Matrix localOf(const Item& item);  // from the item to its parent
void settle(Item& item);           // works out `world` when it is stale; the parent's is good

/// Calls `body` for an item and all below it, parents first.
template <class Body> void forEach(Item& top, Body&& body);

/// Goes through a tree in drawing order: enter (false skips the item), self, leave. Children of an order below 0 lie
/// between enter and self.
template <class Visitor> void walk(Item& top, Visitor&& visitor);

// How it works

template <class Call> Handler<Call> handler(std::function<Call> call) {
    return call ? std::make_shared<const std::function<Call>>(std::move(call)) : nullptr;
}

template <class Call, class... A> auto call(Handler<Call> handler, const A&... arguments) {
    return (*handler)(arguments...);
}

template <class Body> void forEach(Item& top, Body&& body) {
    for (Item* item = &top; item;) {
        body(*item);
        if (item->first) {
            item = item->first;
            continue;
        }
        while (item != &top && !item->next) item = item->parent;
        item = item == &top ? nullptr : item->next;
    }
}

template <class Visitor> void walk(Item& top, Visitor&& visitor) {
    for (Item* item = &top;;) {
        if (visitor.enter(*item)) {
            if (!item->first || item->first->order >= 0) visitor.self(*item);
            if (item->first) {
                item = item->first;
                continue;
            }
            visitor.leave(*item);
        }
        for (;; item = item->parent) {  // up, until there is a next one
            if (item == &top) return;
            const bool nextIsInFront = !item->next || item->next->order >= 0;
            if (item->order < 0 && nextIsInFront) visitor.self(*item->parent);
            if (item->next) break;
            visitor.leave(*item->parent);
        }
        item = item->next;
    }
}

template <class Kind> Kind* Scene::face(const Node& node) {
    const Item* found = item(node);
    return found ? dynamic_cast<Kind*>(found->face.get()) : nullptr;
}

}  // namespace engine
