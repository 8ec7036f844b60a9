// Layouts become nodes.
#pragma once
#include "gameui/layout.h"
#include "gameui/node.h"

/// What a control of a layout has raised.
struct ControlEvent {
    std::string_view name;  // as the layout calls it
    Node control;
    const engine::Touch* touch = nullptr;  // of those that tell every phase
    bool checked = false;                  // of a check box
};
using Raise = std::function<void(const ControlEvent&)>;

/// In development builds the log says what a touch has raised, and where it arrives.
void tellRaised(const ControlEvent& event, const std::string& where);

/// "mail.mail", read once. A missing one is reported and empty.
const Layout& layoutOf(std::string_view path);

/// A place for its nodes on something as large as the stage.
Node rootOf(const Node& stage, const Layout& layout);

/// Its nodes come into the parent, around the middle of that, and raise their events there.
void build(const Node& parent, const Layout& layout, const Raise& raise = {});

bool raises(const Layout& layout, std::string_view event);
/// Reported when no control of these layouts raises it.
void checkEvent(const std::vector<const Layout*>& layouts, std::string_view event);

/// An entry: the node "box" of a layout of rows. `icon.add(loadBox("servant/servantItem")).scale(0.5f)`
Kept loadBox(std::string_view path, const Raise& raise = {});
