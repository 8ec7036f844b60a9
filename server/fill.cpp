#include "server/fill.h"
#include <algorithm>
#include "sornmvc/text.h"

namespace server {

namespace {

/// Reads one placeholder from left to right.
class Expression {
public:
    Expression(std::string_view text, const Scope& scope) : rest_(text), scope_(scope) {}

    Json value() {
        Json result = term();
        while (!rest_.empty()) {
            const char sign = rest_[0];
            rest_.remove_prefix(1);
            const Json next = term();
            if (result.kind == Json::Kind::list) without(result, next);
            else result = number(numberIn(&result) + (sign == '-' ? -1 : 1) * numberIn(&next));
        }
        return result;
    }

private:
    static void without(Json& list, const Json& id) {
        const std::size_t place = rowOf(list, id);
        if (place < list.items.size()) list.items.erase(list.items.begin() + static_cast<std::ptrdiff_t>(place));
    }

    Json term() {
        if (rest_.starts_with('$')) rest_.remove_prefix(1);
        const std::string name(rest_.substr(0, rest_.find_first_of("+-")));
        rest_.remove_prefix(name.size());
        double least = 0, most = 0;
        const auto dots = name.find("..");
        if (fromText(name, least)) return number(least);
        if (dots != name.npos && fromText(name.substr(0, dots), least) && fromText(name.substr(dots + 2), most))
            return number(static_cast<double>(
                scope_.random.between(static_cast<std::int64_t>(least), static_cast<std::int64_t>(most))));
        if (name == "now") return number(static_cast<double>(scope_.now));
        const Json* found =
            name.find('.') == name.npos ? scope_.request.find(name) : server::find(scope_.state, path(name));
        return found ? *found : Json();
    }

    /// "list[id]" with the id that the request names.
    std::string path(std::string name) const {
        for (std::size_t open; (open = name.find('[')) != name.npos;) {
            const std::size_t close = std::min(name.find(']', open), name.size() - 1);
            const Json* id = scope_.request.find(name.substr(open + 1, close - open - 1));
            name.replace(open, close - open + 1, "." + (id ? write(*id) : ""));
        }
        return name;
    }

    std::string_view rest_;
    const Scope& scope_;
};

}  // namespace

Json fill(const Json& pattern, const Scope& scope) {
    if (pattern.kind == Json::Kind::text && pattern.text.starts_with('$'))
        return Expression(pattern.text, scope).value();
    Json filled = pattern;
    for (Json& item : filled.items) item = fill(item, scope);
    return filled;
}

}  // namespace server
