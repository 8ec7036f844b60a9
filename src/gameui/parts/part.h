// What the screen parts have in common.
//
// A part is a member of its view, or is made for the box of a row, and is drawn at once: declare it after the members
// that its functions read. Those functions are asked at every drawing; `refill()` draws again. No part sends a request.
#pragma once
#include "gameui/node.h"
#include "sornmvc/package.h"

class PanelUI;
using SignalList = std::vector<Signal<>*>;

/// Where the paths of a part begin: a view (`*this`) or a node. The empty path is the site itself.
struct Site : Node {
    Site(const Node& node) : Node(node) {}
    Site(const PanelUI& view);
};

/// Shows or hides the node "empty" that lies beside a list, if there is one.
void showEmpty(const Node& list, bool isEmpty);
/// Fills a List, and does that for it.
template <class List, class Rows> void showOrEmpty(List& list, Rows rows) {
    list.show(std::move(rows));
    showEmpty(list.area(), list.data().empty());
}

/// Sections hang in a box one under the other (`anchor=0.5,1`, no `keep=`). When some have changed their height or are
/// hidden, this makes the box as much higher or lower, and closes the gaps. Missing ones are passed over.
void stack(const Node& box, const std::vector<Node>& sections);

/// Shows a dialog that needs no key of its own in a feature. While one is shown under this name, nothing happens.
template <class V, class... A> void showPart(Key key, const A&... arguments) {
    const void* const addresses[] = {&arguments..., nullptr};
    session().show(key, false, makeView<V, A...>, addresses);
}
