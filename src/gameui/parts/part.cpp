/*
 * Ties drawing to a view's entering and redrawing, and keeps stacked sections in shape.
 */
#include "gameui/parts/part.h"
#include "gameui/dialog.h"
#include "gameui/placing.h"

Site::Site(PanelUI& view) : Site(view, view.at("")) {}

Drawing::Drawing(const Site& site, std::function<void()> draw) : draw_(std::move(draw)) {
    site.view.whenEntering(whileAlive([this] {
        hasEntered_ = true;
        draw_();
    }));
    listen(site.view.drawing, [this] { (*this)(); });
}

void Drawing::operator()() const {
    if (hasEntered_) draw_();
}

void showEmpty(const Node& list, bool isEmpty) {
    for (const Node& sibling : list.parent().children())
        if (sibling.name() == "empty") sibling.visible(isEmpty);
    clearGarden(list);
}

// A hidden section counts as height 0, so it grows by minus its laid-out height.
static float growthOf(const Node& section) {
    return (section.visible() ? section.size().h : 0) - section.laidOut().size.h;
}

// Laid out 100 and 50 high in a box of 150, with the first now 120 and the second hidden, growth
// is 20 - 50 = -30: the box becomes 120. Each section is moved by the growth of itself and those
// after it, here -30, then -50.
void stack(const Node& box, const std::vector<Node>& sections) {
    float growth = 0;
    for (const Node& section : sections) growth += growthOf(section);
    box.size({box.size().w, box.laidOut().size.h + growth});
    for (const Node& section : sections) {
        section.place(section.place().x, section.laidOut().place.y + growth);
        growth -= growthOf(section);
    }
}
