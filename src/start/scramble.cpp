/*
 * Makes the hidden form of a request from tables that a packaged file provides. `encryptTime`
 * turns the time into a token of letters, and `encryptData` turns a JSON body into Base64 with
 * swapped letters, a random head and, in mode 2, a mask. Both choose a table at random and mark
 * the choice in their result. `getOnlyKey` makes a device key once and keeps it in the store.
 */
#include "start/scramble.h"
#include <algorithm>
#include <sstream>
#include "engine/codec.h"
#include "platform/server_info.h"
#include "sc/system.h"
#include "sornmvc/process.h"
#include "sornmvc/text.h"

// ---- the tables

ScrambleTables::ScrambleTables(const std::string& lines) {
    std::istringstream words(lines);
    for (std::string name, value; words >> name;) {
        // A lone `#` makes the rest of its line a comment; all else is read as a name and its
        // value, with a second value for `body`.
        if (name == "#") {
            std::getline(words, value);
            continue;
        }
        words >> value;
        if (name == "time") time.push_back(value);
        else if (name == "body") words >> body.emplace_back(Body{value, ""}).hidden;
        else if (name == "tables") tables = value;
        else if (name == "heads") heads = value;
        else if (name == "bodyKey") bodyKey = value;
        else if (name == "deviceKey") deviceKey = value;
        else if (name == "devicePiece") devicePieces.push_back(value);
    }
}

bool ScrambleTables::complete() const {
    const auto ten = [](const std::string& letters) { return letters.size() == 10; };
    const auto fits = [](const Body& table) { return table.plain.size() == table.hidden.size(); };
    // The functions below index by digit, by place and by head length without checking, so these
    // sizes are their preconditions.
    return !time.empty() && std::ranges::all_of(time, ten) && !body.empty() && std::ranges::all_of(body, fits) &&
           tables.size() == body.size() && heads.size() == 5 && !bodyKey.empty() && !deviceKey.empty() &&
           devicePieces.size() == 10;
}

namespace {

struct Packaged : ScrambleTables {
    Packaged() : ScrambleTables(process().files.read("muta/scramble").value_or("")) {
        if (!complete()) throw std::runtime_error("muta/scramble lacks a table, so no server will understand us");
    }
};

std::size_t pick(std::size_t count) { return process().random.between(0, static_cast<std::int64_t>(count) - 1); }

}  // namespace

// ---- the time token

std::string encryptTime(std::int64_t second) {
    const auto& tables = lasting<Packaged>().time;
    if (second < 100) second = process().clock.second();
    const std::size_t shift = pick(3) + 1, table = pick(tables.size());
    std::int64_t rest = 0;  // the time without its first two digits
    fromText(toText(second).substr(2), rest);
    // With 1712345678 and a shift of 2, the rest 12345678 becomes 49382712 and the token
    // 249382712, before each digit gets its letter. The table's number, counted from 1, stays
    // readable in front.
    std::string token = toText(shift) + toText(rest << shift);
    for (char& digit : token) digit = tables[table][digit - '0'];
    return toText(table + 1) + token;
}

// ---- the body

std::string xorWith(std::string text, const std::string& mask) {
    // The mask starts over when the text is longer. It must not be empty, which `complete` sees to
    // for both keys.
    for (std::size_t i = 0; i < text.size(); ++i) text[i] = static_cast<char>(text[i] ^ mask[i % mask.size()]);
    return text;
}

std::string bodyMask(const ScrambleTables& tables, const std::string& marks, const std::string& token,
                     const std::string& uid) {
    return (token.size() > 8 ? token.substr(0, 8) : "") + tables.bodyKey + marks + uid;
}

// The result is head, body, head mark, table mark: the last two letters tell how long the head is
// and which table was used. The JSON must have something between its braces, since the head is
// drawn from its Base64.
std::string encryptData(const std::string& json, std::int64_t mode) {
    const auto& tables = lasting<Packaged>();
    const std::string plain =
        engine::toBase64(std::string_view(json).substr(1, json.size() - 2));  // without its braces
    // Base64 of fewer than 5 letters gets a head of one; otherwise the head has one to five, as
    // many as there are head marks.
    std::string head(plain.size() < 5 ? 1 : pick(5) + 1, '\0');
    for (char& c : head) c = plain[pick(plain.size())];

    const std::size_t table = pick(tables.body.size());
    std::string body = plain;
    for (char& c : body) {
        const std::size_t place = tables.body[table].plain.find(c);
        if (place != std::string::npos) c = tables.body[table].hidden[place];
    }
    const char tableMark = tables.tables[table], headMark = tables.heads[head.size() - 1];
    // The mask takes the two marks in the opposite order to the end of the result.
    if (mode == 2)
        body = xorWith(body, bodyMask(tables, head + tableMark + headMark, serverinfo().token, serverinfo().uid));
    return head + body + headMark + tableMark;
}

// ---- the device key

/// Stored as the decimal values of its bytes, joined by "~". Empty when the text is no such list.
static std::string fromNumbers(const std::string& text) {
    std::string bytes;
    std::istringstream numbers(text);
    for (std::string number; std::getline(numbers, number, '~');) {
        int byte = -1;
        // One bad number spoils the whole list, and `getOnlyKey` then makes a new key.
        if (!fromText(number, byte) || byte < 0 || byte > 127) return "";
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

std::string getOnlyKey() {
    if (sc::system().mse.s != 2) return "";
    auto& store = process().store;
    if (const std::string known = fromNumbers(store.text("onlyKey3")); !known.empty()) return known;

    const auto& tables = lasting<Packaged>();
    const auto now = process().clock.milliseconds();
    // At 1712345678901 milliseconds the second ends in 8, which picks the ninth piece.
    const std::string source = toText(static_cast<double>(now) / 1000) + "~" + serverinfo().ip + "~" +
                               toText(process().random.between(10000000, 99999999)) + "~" +
                               tables.devicePieces[now / 1000 % 10];
    const std::string key = xorWith(source, tables.deviceKey);
    std::string numbers;
    for (const char byte : key) numbers += (numbers.empty() ? "" : "~") + toText(static_cast<int>(byte));
    store.set("onlyKey3", numbers);
    return key;
}
