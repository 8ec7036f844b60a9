/*
 * Ties listeners to the life of their owner and keeps a total of them. Adding one raises both the
 * owner's count and the total; when the life ends, it takes its share off again. An owner already
 * gone adds nothing.
 */
#include "sornmvc/signal.h"

static std::size_t listenerCount = 0;

namespace {

struct Life {
    std::size_t listeners = 0;
    ~Life() { listenerCount -= listeners; }
};

}  // namespace

std::size_t Listeners::count() { return listenerCount; }

void Listeners::add(const Owner& owner, const Callback& call) {
    const auto life = std::static_pointer_cast<Life>(owner.life().lock());
    if (!life) return;
    ++life->listeners;
    ++listenerCount;
    listeners_.tidy();
    listeners_.insert(listeners_.end(), {owner.life(), call});
}

void Listeners::call(Addresses values) {
    listeners_.walk([&](const Listener& listener) {
        listener.call(values);
        return false;
    });
}

Owner::Owner() : life_(std::make_shared<Life>()) {}
Owner::~Owner() = default;
