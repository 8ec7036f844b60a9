/*
 * Passes the typed id to `find` and shows a result only when refill() is called with the reply
 * there.
 */
#include "gameui/parts/find_by_id.h"
#include "gameui/colours.h"

FindById::FindById(const Site& site, std::string_view path, FindSpec spec)
    : place_(site.view, site.at(path)), spec_(std::move(spec)) {
    if (!spec_.placeholder.empty()) input_.node().placeholder(spec_.placeholder, *readColour("grey"));
    place_.at("findBtn").onTap([this] { search(); });
    place_.find("goBtn").onTap([this] { spec_.go(spec_.goesByInput ? input_.typed() : shown_); });
    show(false);
}

void FindById::search() {
    const std::string id = input_.typed();
    // With a tip, an empty input ends here, before the old result is hidden or asked_ changes.
    if (id.empty() && !spec_.emptyTip.empty()) return tip(spec_.emptyTip);
    if (spec_.hides) show(false);
    asked_ = id;
    spec_.find(id);
}

void FindById::refill() {
    // The asked id becomes the shown one only now, so `go` still fits the visible result while a
    // newer search is under way.
    shown_ = asked_;
    show(spec_.found(place_.at("result")));
}

void FindById::show(bool isFound) const {
    place_.at("result").visible(isFound);
    place_.find("nothing").visible(!isFound);
    place_.find("goBtn").visible(spec_.go && (isFound || spec_.goesByInput));
}
