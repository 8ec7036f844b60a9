#include "sornmvc/signal.h"

void Listeners::add(const Owner& owner, const Callback& call) {
    listeners_.tidy();
    listeners_.insert(listeners_.end(), {owner.life(), call});
}

void Listeners::call(Addresses values) {
    listeners_.walk([&](const Listener& listener) {
        listener.call(values);
        return false;
    });
}

Owner::Owner() : life_(std::make_shared<char>()) {}
Owner::~Owner() = default;
