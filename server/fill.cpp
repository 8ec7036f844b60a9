/*
 * Copies a reply pattern and puts live values where a text begins with "$". fill walks the tree
 * and hands such a text to evaluate, which splits it at the signs and lets term read the pieces. A
 * piece comes from the text itself, the dice, the clock, the request or the player's state. One
 * that cannot be read comes back as an empty optional, and fill complains.
 */
#include "server/fill.h"
#include "server/tree.h"
#include "sornmvc/text.h"

namespace server {

static std::optional<Value> term(std::string name, Player& player) {
    if (name.starts_with('$')) name.erase(0, 1);
    Id least = 0, most = 0;
    const auto dots = name.find("..");
    if (fromText(name, least)) return Value(least);
    if (dots != name.npos && fromText(name.substr(0, dots), least) && fromText(name.substr(dots + 2), most))
        return Value(player.roll(least, most));
    if (name == "now" || name == "today") return Value(name == "now" ? player.now() : player.today());
    // A dot tells the player's state from a field of the request.
    const Value found = name.find('.') == name.npos ? player.request[name] : player[name].value();
    return found.kind == Json::Kind::null ? std::nullopt : std::optional(found);
}

static std::optional<Value> evaluate(const std::string& expression, Player& player) {
    // The last sign splits first, so terms add up from the left: 9-1+2 is (9-1)+2.
    const auto sign = expression.find_last_of("+-");
    if (sign == expression.npos) return term(expression, player);
    const auto left = evaluate(expression.substr(0, sign), player), right = term(expression.substr(sign + 1), player);
    double first = 0, second = 0;
    if (!left || !right || !left->to(first) || !right->to(second)) return {};
    return Value(expression[sign] == '+' ? first + second : first - second);
}

Json fill(const Json& pattern, Player& player, const Log& complain) {
    if (pattern.kind == Json::Kind::text && pattern.text.starts_with('$')) {
        const auto value = evaluate(pattern.text, player);
        if (!value) complain("server/replies: nobody can read " + pattern.text + ", it is left out");
        return value.value_or(Value());
    }
    if (!pattern.isContainer()) return pattern;
    Json filled;
    filled.kind = pattern.kind;
    filled.names = pattern.names;
    for (const Json& item : pattern.items) filled.items.push_back(fill(item, player, complain));
    return filled;
}

}  // namespace server
