// The counts behind red dots. A feature reports what waits under a path: mark(1, "servant/12/pkSkill/3"). Every
// shorter path carries the total of what lies below it.
#pragma once
#include "gameui/node.h"
#include "sornmvc/package.h"

namespace game::marks {

class MarkProxy : public Proxy {
public:
    Signals<int> upMark;  // by the path, with its new total

    void mark(int count, std::string_view path);
    int getVal(std::string_view path) const;

private:
    std::unordered_map<std::string, int> totals_;
};

/// The dot is seen as long as something waits below the path.
void showMark(Owner& view, const Node& dot, std::string_view path);

void init(Package& package);

}  // namespace game::marks
