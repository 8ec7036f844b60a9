/*
 * Turns a request body back into JSON text, choosing the table and the length of the head by its
 * last two characters and trying the rest first without a mask, then with one.
 */
#include "server/unscramble.h"
#include "engine/codec.h"
#include "wire/json.h"

namespace server {

static std::optional<std::string> reveal(const ScrambleTables::Body& table, std::string hidden) {
    for (char& c : hidden)
        if (const auto place = table.hidden.find(c); place != std::string::npos) c = table.plain[place];
    const auto plain = engine::fromBase64(hidden);
    // The hidden text comes without its outer braces. Parsing it is also the test that tells
    // unscramble() whether to go on to the mask.
    if (!plain || !Json::parse("{" + *plain + "}")) return std::nullopt;
    return "{" + *plain + "}";
}

std::optional<std::string> unscramble(const ScrambleTables& tables, const std::string& body, const std::string& token,
                                      const std::string& uid) {
    if (body.starts_with('{')) return body;
    if (body.size() < 4) return std::nullopt;
    const char tableMark = body.back(), headMark = body[body.size() - 2];
    const std::size_t table = tables.tables.find(tableMark), head = tables.heads.find(headMark) + 1;
    // An unknown head mark gives npos + 1, which is 0. With a head of 3, a body of 20 characters
    // hides 20 - 3 - 2 = 15.
    if (table == std::string::npos || head == 0 || head + 2 > body.size()) return std::nullopt;
    const std::string hidden = body.substr(head, body.size() - head - 2);
    if (const auto plain = reveal(tables.body[table], hidden)) return plain;
    // The two marks go in here in the reverse of their order in the body.
    const std::string mask = bodyMask(tables, body.substr(0, head) + tableMark + headMark, token, uid);
    return reveal(tables.body[table], xorWith(hidden, mask));
}

}  // namespace server
