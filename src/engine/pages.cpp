/*
 * Lays pages side by side in a scrolling face, each as wide as the view, and lets it come to rest
 * on a whole one. Pages is only a handle: its methods look up the PagesFace behind the node and do
 * nothing much without one.
 */
#include "engine/pages.h"
#include <cmath>
#include "engine/scroll_face.h"

namespace engine {

class PagesFace : public ScrollFace {
public:
    PagesFace() : ScrollFace(Way::across) {}

    int page() const { return view() > 0 ? static_cast<int>(std::lround(offset() / view())) : 0; }
    void toPage(int page, double seconds) { to(static_cast<float>(page) * view(), seconds); }
    Node addPage(Kept page) {
        // With a view 300 wide, the third page is placed at 750: two pages take 600, and half a
        // view is added.
        const Node added =
            content().add(std::move(page)).place((static_cast<float>(pages_) + 0.5f) * view(), item().size.h / 2);
        ++pages_;
        contentSize({static_cast<float>(pages_) * view(), item().size.h});
        return added;
    }

protected:
    void released(float speed) override {
        constexpr float flick = 5;  // faster than this, the next page is meant
        const float exact = offset() / view();
        // At 1.2 pages, a speed of 6 leads to page 2, while -6 or a slow release leads to page 1.
        const float page = speed > flick ? std::ceil(exact) : speed < -flick ? std::floor(exact) : std::round(exact);
        toPage(static_cast<int>(page), 0.3);
    }

private:
    int pages_ = 0;
};

bool Pages::fits(const Node& node) { return Scene::face<PagesFace>(node); }

Node Pages::addPage(Kept page) const {
    auto* face = Scene::face<PagesFace>(*this);
    return face ? face->addPage(std::move(page)) : Node();
}
int Pages::page() const {
    const auto* face = Scene::face<PagesFace>(*this);
    return face ? face->page() : 0;
}
Pages Pages::toPage(int page, double seconds) const {
    if (auto* face = Scene::face<PagesFace>(*this)) face->toPage(page, seconds);
    return *this;
}

Make pages(Size size) { return Make(std::make_unique<PagesFace>(), size); }

}  // namespace engine
