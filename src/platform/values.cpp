/*
 * Builds Json values for the channel's fields and turns them back into text or request values. The
 * makers share valueOf; textOf and textIn fall back on asItCame for whatever isn't text already.
 */
#include "platform/values.h"

static Json valueOf(Json::Kind kind, double number = 0, std::string text = {}) {
    Json value;
    value.kind = kind;
    value.number = number;
    value.text = std::move(text);
    return value;
}

Json textValue(std::string text) { return valueOf(Json::Kind::text, 0, std::move(text)); }
Json numberValue(double number) { return valueOf(Json::Kind::number, number); }
// A flag lives in the number as 0 or 1, which asItCame reads back.
Json flagValue(bool flag) { return valueOf(Json::Kind::flag, flag); }

Json recordValue(const std::vector<std::pair<std::string, Json>>& members) {
    Json record = valueOf(Json::Kind::object);
    for (const auto& [name, value] : members) {
        if (!isSet(value)) continue;
        record.names.push_back(name);
        record.items.push_back(value);
    }
    return record;
}

bool isZero(const Json* value) { return value && value->kind == Json::Kind::number && value->number == 0; }

std::string textOf(const Json& value) { return value.kind == Json::Kind::text ? value.text : asItCame(value).json; }

std::string textIn(const Json& record, std::string_view member) {
    const Json* value = record.find(member);
    return value ? textOf(*value) : "";
}

// Works down through records and lists, keeping the kind of each value, so the text "5" doesn't
// become a number.
cs::Value asItCame(const Json& value) {
    if (value.kind == Json::Kind::flag) return value.number != 0;
    if (value.kind == Json::Kind::number) return value.number;
    if (value.kind == Json::Kind::text) return value.text;
    if (value.kind == Json::Kind::object) {
        cs::Fields members;
        for (std::size_t i = 0; i < value.names.size(); ++i)
            members.emplace_back(value.names[i], asItCame(value.items[i]));
        return members;
    }
    std::vector<cs::Value> items;
    for (const Json& item : value.list()) items.push_back(asItCame(item));
    // An empty list still goes out as a list; only null becomes the empty value.
    return isSet(value) ? cs::Value(items) : cs::Value();
}

// "a,,b" cut at "," gives "a", "" and "b", unlike piecesOf, which drops empty pieces. The sign
// needs at least one character for the search to move on.
Texts cutAt(std::string_view text, std::string_view sign) {
    Texts pieces;
    for (std::size_t end; (end = text.find(sign)) != text.npos; text.remove_prefix(end + sign.size()))
        pieces.emplace_back(text.substr(0, end));
    pieces.emplace_back(text);
    return pieces;
}
