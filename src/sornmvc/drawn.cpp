/*
 * Remembers which view is drawing, so that others can ask whether to drop a deed; a drawing within
 * a drawing gives the outer view back.
 */
#include "sornmvc/drawn.h"
#include <utility>
#include "sornmvc/log.h"

void Drawn::draw(std::string_view view, Signal<>& drawing) {
    const auto outer = std::exchange(view_, view);
    const std::shared_ptr<void> end(this, [&](void*) { view_ = outer; });  // also if it fails
    drawing();
}

bool Drawn::forbids(const std::string& deed) const {
    if (view_) sornWarn("a drawing of " + std::string(*view_) + " " + deed + ", and nothing comes of it");
    return view_.has_value();
}
