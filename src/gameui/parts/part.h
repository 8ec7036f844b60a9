// What the screen parts have in common.
//
// A part is a class if it remembers something, and then a member of its view: `Offers goods_{*this, "listView", {…}}`.
// Its constructor asks nothing. It draws when the view enters the stage, so that the view may set things up in any
// order, and again with all that the view `draws`. All else is a function, and done at once. Its verb says what stays:
// `countDown(box.at("time"), {…})` goes on as long as the label lives. No part sends a request.
#pragma once
#include "gameui/node.h"
#include "sornmvc/package.h"

class PanelUI;
using SignalList = std::vector<Signal<>*>;

/// Where the paths of a part begin: its view (`*this`), or a node of that.
struct Site : Node {
    Site(PanelUI& view);
    Site(PanelUI& view, const Node& node) : Node(node), view(view) {}
    PanelUI& view;
};

/// When a part draws: first as its view enters the stage, then when the view draws again, and whenever it is called. A
/// call before that does nothing.
class Drawing : Owner {
public:
    Drawing(const Site& site, std::function<void()> draw);
    void operator()() const;

private:
    const std::function<void()> draw_;
    bool hasEntered_ = false;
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
    session().show(key, false, maker<V, A...>(arguments...));
}
