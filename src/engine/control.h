// What the controls share. Only their sources see it.
#pragma once
#include "engine/picture.h"
#include "engine/scene.h"

namespace engine {

/// A picture behind all that a control holds, as large as the control.
inline Node backdrop(const Node& control, std::string_view path) {
    const Node shown = control.add(picture(path)).order(-1);
    if (control.size() == Size()) control.size(shown.size());
    const Size size = control.size();
    return shown.size(size).place(size.w / 2, size.h / 2).follow(Edge::both, Edge::both);
}

/// Changes the face behind a handle, if there is one.
template <class Kind, class Handle, class Change> Handle change(const Handle& handle, Change&& change) {
    if (auto* face = Scene::face<Kind>(handle)) change(*face);
    return handle;
}

}  // namespace engine
