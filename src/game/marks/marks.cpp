/*
 * Keeps a total for each path and its parents, signals every change, and lets dots follow one
 * path.
 */
#include "game/marks/marks.h"
#include <algorithm>
#include "gameui/keys.h"

namespace game::marks {

void MarkProxy::mark(int count, std::string_view path) {
    constexpr int most = 100'000;  // some counts are the server's, and the totals must not overflow
    // The new count replaces the old, so only the difference climbs: 3 after 5 adds -2 to
    // "servant/12" and to "servant".
    const int more = std::clamp(count, -most, most) - getVal(path);
    for (std::size_t end = 0; end < path.size(); ++end) {  // "servant", then "servant/12" …
        end = std::min(path.find('/', end), path.size());
        const std::string part(path.substr(0, end));
        upMark(part, totals_[part] += more);
    }
}

int MarkProxy::getVal(std::string_view path) const {
    const auto found = totals_.find(std::string(path));
    return found == totals_.end() ? 0 : found->second;
}

void showMark(Owner& view, const Node& dot, std::string_view path) {
    auto& marks = proxy<MarkProxy>();
    // Sets the dot for the present total; the listener below handles later ones.
    dot.visible(marks.getVal(path) > 0);
    view.listen(marks.upMark[path], [dot](int total) { dot.visible(total > 0); });
}

void init(Package& package) {
    package.command(mark, [](int count, const std::string& path) { proxy<MarkProxy>().mark(count, path); });
}

}  // namespace game::marks
