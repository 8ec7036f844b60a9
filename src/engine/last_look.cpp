/*
 * Makes still pictures of what is about to change. A node is taken out of its scene and stripped
 * of its name, touch, timers and handlers while its items stay to be drawn; a frame is covered by
 * a face that asks the painter for the frame of its own number.
 */
#include "engine/last_look.h"
#include "engine/painter.h"

namespace engine {

namespace {
struct LastFrameFace : Face {
    void draw(Painter& painter) const override { painter.lastFrame(number); }
    bool solid() const override { return true; }
    inline static int last = 0;
    const int number = ++last;
};
}  // namespace

Make lastFrame() { return Make(std::make_unique<LastFrameFace>()); }

Kept lastLook(const Node& node) {
    Item* const top = Scene::item(node);
    if (!top) return {};
    struct Masked {
        Item *item, *by;
        bool isOutside;
    };
    // Noted before anything is stripped: masks are held by handles in the extras, and both are
    // lost below. Afterwards they are set again with new handles, or masked parts would suddenly
    // show whole.
    std::vector<Masked> masked;
    const auto past = std::make_shared<std::vector<std::unique_ptr<Extras>>>();
    top->scene->detach(*top);
    forEach(*top, [&](Item& item) {
        if (Item* by = item.extras ? Scene::item(item.extras->mask) : nullptr)
            masked.push_back({&item, by, item.extras->outsideMask});
    });
    forEach(*top, [&](Item& item) {
        ++item.age;  // all handles are empty from now on, and what they did ends
        item.name = 0;
        item.tag = 0;
        item.touchable = false;
        if (item.extras) item.extras->timers.clear();
        past->push_back(std::exchange(item.extras, nullptr));
    });
    for (const auto& [item, by, isOutside] : masked) {
        Extras& extras = item->scene->extrasOf(*item);
        extras.mask = item->scene->handle(*by);
        extras.outsideMask = isOutside;
    }
    top->scene->loop.afterEvent([past] {});  // one of the handlers may be running
    // Made after the ageing, as an earlier handle would be empty by now.
    return Kept(top->scene->handle(*top));
}

}  // namespace engine
