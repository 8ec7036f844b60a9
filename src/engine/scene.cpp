/*
 * Keeps the tree of items behind the node handles: it creates, links, places and frees them, finds
 * who is asked about a touch and runs the work of each step. A handle holds a slot and an age, and
 * item() finds an item only while the ages agree. remove() empties the handles at once, while
 * faces and extras go later in freeRemoved(). A change of place only marks an item as stale; its
 * matrix is worked out when worldOf() or a walk needs it.
 */
#include "engine/scene.h"
#include <cmath>
#include <numbers>
#include "engine/log.h"

namespace engine {

// ---- faces

Scene& Face::scene() const { return *item_->scene; }
Node Face::node() const { return item_->scene->handle(*item_); }

void Face::text(std::string_view words) {
    log("node " + node().name() + " has no text, " + std::string(words) + " is dropped");
}

void Face::image(std::string_view path) {
    log("node " + node().name() + " has no picture, " + std::string(path) + " is dropped");
}

// ---- items and handles

Scene::Scene(Clock& clock, Loop& loop, Size design) : clock(clock), loop(loop), names_(1) {
    stage_ = &fresh();
    stage_->size = design;
    stage_->place = {design.w / 2, design.h / 2};
    stage_->onStage = true;
    for (int stage = 0; stage < static_cast<int>(Stage::count); ++stage)
        loop.at(static_cast<Stage>(stage), [this, stage] { work(works_[stage]); });
}

Scene::~Scene() {
    for (auto& works : works_) works.clear();
    // A set `scene` marks an item in use. Only roots are passed on, as remove() takes in what lies
    // below them.
    for (const auto& block : blocks_)  // while all of the scene still stands
        for (std::size_t i = 0; i < blockSize; ++i)
            if (block[i].scene && !block[i].parent) remove(block[i]);
}

Item& Scene::fresh() {
    if (free_.empty()) {
        const auto block = static_cast<std::uint32_t>(blocks_.size() * blockSize);
        blocks_.push_back(std::make_unique<Item[]>(blockSize));
        // Filled from the highest down, so that the lowest slot is taken first. The second block
        // starts at slot 256, and item() finds slot 300 in block 1 at index 44.
        for (std::uint32_t i = blockSize; i-- > 0;) {
            blocks_.back()[i].slot = block + i;
            free_.push_back(&blocks_.back()[i]);
        }
    }
    Item& item = *free_.back();
    free_.pop_back();
    item.scene = this;
    return item;
}

Node Scene::handle(const Item& item) const {
    Node node;
    node.scene_ = item.scene;
    node.slot_ = item.slot;
    node.age_ = item.age;
    return node;
}

Item* Scene::item(const Node& node) {
    if (!node.scene_) return nullptr;
    Item& item = node.scene_->blocks_[node.slot_ / blockSize][node.slot_ % blockSize];
    return item.age == node.age_ ? &item : nullptr;
}

Kept Scene::create(Make what) {
    Item& item = fresh();
    item.size = what.size_;
    item.face = std::move(what.face_);
    if (item.face) {
        // start() may ask for node() and scene(), so the face must know its item before.
        item.face->item_ = &item;
        item.face->start();
    }
    return Kept(handle(item));
}

Extras& Scene::extrasOf(Item& item) {
    if (!item.extras) {
        item.extras = std::make_unique<Extras>(clock);
        // setOnStage() reaches only extras that exist already, so new ones take over the state of
        // the item here.
        item.extras->timers.rest(!item.onStage);
    }
    return *item.extras;
}

std::uint32_t Scene::nameId(std::string_view name, bool known) {
    if (name.empty()) return 0;
    const auto place = nameIds_.find(name);
    if (place != nameIds_.end()) return place->second;
    if (known) return 0;
    const auto id = static_cast<std::uint32_t>(names_.size());
    // The keys point into the strings of names_, a deque, whose elements stay where they are when
    // it grows. Id 0 belongs to the empty name from the constructor.
    nameIds_.emplace(names_.emplace_back(name), id);
    return id;
}

// ---- the tree

void Scene::link(Item& item, Item& parent) {
    // Searches from the last child back for the first one that belongs behind the item. Among the
    // orders 0, 0, 5 a new 0 lands just before the 5; of equal orders, the one added earlier lies
    // behind.
    Item* before = parent.last;
    const auto isBehind = [&](const Item& other) {
        return other.order != item.order ? other.order < item.order : other.born < item.born;
    };
    while (before && !isBehind(*before)) before = before->before;
    item.parent = &parent;
    item.before = before;
    item.next = before ? before->next : parent.first;
    (before ? before->next : parent.first) = &item;
    (item.next ? item.next->before : parent.last) = &item;
}

void Scene::unlink(Item& item) {
    if (!item.parent) return;
    (item.before ? item.before->next : item.parent->first) = item.next;
    (item.next ? item.next->before : item.parent->last) = item.before;
    item.parent = item.before = item.next = nullptr;
}

void Scene::setOnStage(Item& top, bool onStage) {
    // Enough for the whole subtree, because an item shares this flag with what lies below it;
    // attach() and detach() keep that so.
    if (top.onStage == onStage) return;
    forEach(top, [&](Item& item) {
        item.onStage = onStage;
        if (item.extras) item.extras->timers.rest(!onStage);
    });
}

/// The scroll area whose content this is.
static Face* areaOf(const Item* content) {
    const bool scrolls = content && content->parent && content->parent->content == content;
    return scrolls ? content->parent->face.get() : nullptr;
}

void Scene::attach(Item& item, Item& parent) {
    // Must come before link(), which sorts by it. reorder() leaves it alone, so there an item
    // takes its old rank among equals.
    item.born = ++lastBorn_;
    link(item, parent);
    setOnStage(item, parent.onStage);
    moved(item);
    if (Face* area = areaOf(&parent)) area->joined(handle(item));
}

void Scene::detach(Item& item) {
    // Must be read before unlink(), which clears the parent.
    Face* const area = areaOf(item.parent);
    unlink(item);
    setOnStage(item, false);
    moved(item);
    if (area) area->left(handle(item));
}

void Scene::reorder(Item& item, int order) {
    if (item.order == order) return;
    item.order = order;
    Item* const parent = item.parent;
    if (!parent) return;
    unlink(item);
    link(item, *parent);
    changed();
}

void Scene::remove(Item& top) {
    Face* const area = areaOf(top.parent);
    unlink(top);
    if (area) area->left(handle(top));
    changed();
    // Only the first removal asks for freeRemoved(); later ones join the list that it will go
    // through.
    const bool isFirst = removed_.empty();
    forEach(top, [&](Item& item) {
        ++item.age;  // all handles are empty from now on
        item.onStage = false;
        if (item.extras) item.extras->timers.clear();
        removed_.push_back(&item);
    });
    if (isFirst) loop.afterEvent([this] { freeRemoved(); });
}

void Scene::freeRemoved() {
    for (std::size_t i = 0; i < removed_.size(); ++i) {  // what goes may remove others
        Item& item = *removed_[i];
        // Held in locals, so that they are destroyed at the end of this pass, when the item is
        // already blank. What their destructors remove joins removed_, and the same loop gets to
        // it.
        const auto face = std::move(item.face);
        const auto extras = std::move(item.extras);
        const auto slot = item.slot, age = item.age;
        item = Item();
        item.slot = slot;
        item.age = age;
    }
    // The slots come back only now, so none is taken again during the loop. In reverse, the first
    // one removed is the next one taken.
    free_.insert(free_.end(), removed_.rbegin(), removed_.rend());
    removed_.clear();
}

// ---- places

Matrix localOf(const Item& item) {
    const Point anchor{item.anchor.x * item.size.w, item.anchor.y * item.size.h};
    Point scale = item.scale;
    // Puts the anchor at `place`: with width 100, anchor 0.5, scale 2 and place 30 the shift is 30
    // - 50 * 2 = -70, and the middle, 50, lands at 100 - 70 = 30.
    Matrix matrix{scale.x, 0, 0, scale.y, item.place.x - anchor.x * scale.x, item.place.y - anchor.y * scale.y};
    if (item.turn != 0)
        matrix = Matrix::shift(item.place) * Matrix::turn(item.turn) * Matrix::shift(item.place * -1) * matrix;
    if (!item.mirrored && !item.upsideDown && item.pressed == 1) return matrix;
    const Point own{item.mirrored ? -item.pressed : item.pressed, item.upsideDown ? -item.pressed : item.pressed};
    // Works about the middle, before scale and turn. At width 100, a press of 0.9 shifts by 5, so
    // 0 to 100 becomes 5 to 95; mirrored without a press, 10 becomes 90.
    return matrix * Matrix{own.x, 0, 0, own.y, item.size.w * (1 - own.x) / 2, item.size.h * (1 - own.y) / 2};
}

void settle(Item& item) {
    if (!item.stale) return;
    item.stale = false;
    if (item.parent) item.world = item.parent->world * localOf(item);
    // Staleness goes down one level at a time, so an item below a stale one may look good although
    // its matrix is old.
    for (Item* child = item.first; child; child = child->next) child->stale = true;
}

void Scene::moved(Item& item) {
    item.stale = true;
    changed();
}

void Scene::resize(Item& item, Size size) {
    const Size more{size.w - item.size.w, size.h - item.size.h};
    if (more == Size()) return;
    item.size = size;
    moved(item);
    for (Item* child = item.first; child; child = child->next) {
        if (!child->extras) continue;
        const auto [across, up] = std::pair(child->extras->across, child->extras->up);
        if (across == Edge::start && up == Edge::start) continue;
        const Size stretch{across == Edge::both ? more.w : 0, up == Edge::both ? more.h : 0};
        // An item held at both edges grows and moves by its anchor's share. If the parent grows by
        // 40, a child 80 wide at 50 with anchor 0.5 becomes 120 wide at 70, and its left edge
        // stays at 10.
        child->place.x += across == Edge::end ? more.w : stretch.w * child->anchor.x;
        child->place.y += up == Edge::end ? more.h : stretch.h * child->anchor.y;
        resize(*child, {child->size.w + stretch.w, child->size.h + stretch.h});
        // Needed for a child that only moves, since resize() returns early when the size stays the
        // same.
        moved(*child);
    }
}

/// From the highest stale one down.
static void settleFrom(const Item& top, Item& item) {
    if (&item != &top) settleFrom(top, *item.parent);
    settle(item);
}

const Matrix& Scene::worldOf(Item& item) {
    const Item* top = nullptr;
    // The search goes on up to the root, because a good item may still lie below a stale one.
    for (const Item* up = &item; up; up = up->parent)
        if (up->stale) top = up;
    if (top) settleFrom(*top, item);
    return item.world;
}

// ---- touches and steps

std::vector<Scene::Asked> Scene::askedAt(Point stage) {
    struct Asker {
        Point point;
        std::vector<Asked> asked{};
        int clippedBy = 0;

        bool isUnder(const Item& item) const {
            return !item.world.flat() && item.rect().holds(item.world.inverse() * point);
        }
        bool enter(Item& item) {
            if (!item.shows() || item.away) return false;
            settle(item);
            // Counts the clipping items around that the point lies outside of. leave() takes the
            // same test back, which balances as long as no matrix changes during the walk.
            if (item.clip && !isUnder(item)) ++clippedBy;
            return true;
        }
        void self(Item& item) {
            const Extras* extras = item.extras.get();
            const bool isControl = (extras && (extras->tap || extras->touch)) || (item.face && item.face->control());
            const bool takes = item.touchable.value_or(isControl) && (!item.face || item.face->ready());
            const bool isHit = takes && clippedBy == 0 && isUnder(item);
            // A listener is asked wherever the finger is, even outside of its node, unless
            // `touchable` is set to false.
            const bool listens = extras && extras->listener && item.touchable.value_or(true);
            if (isHit || listens) asked.push_back({item.scene->handle(item), isHit});
        }
        void leave(Item& item) {
            if (item.clip && !isUnder(item)) --clippedBy;
        }
    } asker{stage};
    walk(*stage_, asker);
    return {asker.asked.rbegin(), asker.asked.rend()};
}

bool Scene::isUnder(Item& item, Point stage) {
    // Brings the matrices of the ancestors up to date too, which the loop below reads.
    worldOf(item);
    for (const Item* up = &item; up; up = up->parent)
        if ((up == &item || up->clip) && (up->world.flat() || !up->rect().holds(up->world.inverse() * stage)))
            return false;
    return true;
}

void Scene::eachStep(Stage stage, const Node& node, std::function<bool()> work) {
    // The current step is noted so that work() passes over this entry until the next one, even if
    // its stage is still to come in this step.
    works_[static_cast<int>(stage)].push_back({node, std::move(work), clock.step()});
}

void Scene::work(std::deque<Work>& works) {
    const std::size_t count = works.size();  // what joins meanwhile waits for the next step
    for (std::size_t i = 0; i < count; ++i) {
        // The reference stays good when the work adds more, as adding at the end of a deque moves
        // no element.
        Work& work = works[i];
        const Item* const item = Scene::item(work.node);
        if (!item || !item->onStage || work.since == clock.step()) continue;
        bool goesOn = true;
        loop.event([&] { goesOn = work.run(); });
        if (!goesOn) work.node = {};
    }
    std::vector<Work> over;  // what it held on to may start new work when it goes
    for (Work& work : works)
        if (!work.node) over.push_back(std::exchange(work, {}));
    // The entries leave the queue before `over` is destroyed at the end of the method, so work
    // that starts then finds the queue in order.
    if (!over.empty()) std::erase_if(works, [](const Work& work) { return !work.run; });
}

}  // namespace engine
