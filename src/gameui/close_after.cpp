/*
 * Compares a condition with its last answer whenever the view is drawn.
 */
#include "gameui/close_after.h"

void closeAfter(PanelUI& view, const std::function<bool()>& isThere) {
    view.listen(view.drawing, [&view, isThere, was = isThere()]() mutable {
        if (std::exchange(was, isThere()) && !was) view.close();
    });
}
