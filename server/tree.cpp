/*
 * Edits JSON trees in place and writes them out as text. An object keeps its names and items as
 * two lists in step, so member() and remove() change both together. join() merges one tree into
 * another, finding members by name and rows through rowOf(). The readers that take a pointer
 * accept null, so the result of a find() can go straight into them.
 */
#include "server/tree.h"
#include <algorithm>
#include "wire/request.h"

namespace server {

using Kind = Json::Kind;

Json number(double value) {
    Json made;
    made.kind = Kind::number;
    made.number = value;
    return made;
}

Json text(std::string value) {
    Json made;
    made.kind = Kind::text;
    made.text = std::move(value);
    return made;
}

Json& member(Json& object, const std::string& name) {
    const auto known = std::ranges::find(object.names, name);
    if (known != object.names.end()) return object.items[known - object.names.begin()];
    object.kind = Kind::object;
    object.names.push_back(name);
    // The reference holds only until the next member is added to this object, as that can move its
    // items.
    return object.items.emplace_back();
}

void join(Json& tree, const Json& part) {
    // The first row decides for the whole list, and an empty list replaces the old one. Rows 1 and
    // 2 joined with rows 2 and 3 give 1, the merged 2, and 3.
    const bool hasIds = !part.list().empty() && part.items[0].find("id");
    if (tree.kind != part.kind || !(hasIds || part.kind == Kind::object)) {
        tree = part;
        return;
    }
    for (std::size_t i = 0; i < part.names.size(); ++i) join(member(tree, part.names[i]), part.items[i]);
    for (const Json& row : part.list()) {
        // A row with an unknown id meets a new null item. Their kinds differ, so the inner join()
        // copies the row whole.
        const std::size_t place = rowOf(tree, wholeIn(row.find("id")));
        join(place < tree.items.size() ? tree.items[place] : tree.items.emplace_back(), row);
    }
}

void remove(Json& object, std::string_view name) {
    const auto place = std::ranges::find(object.names, name) - object.names.begin();
    if (place == std::ssize(object.names)) return;
    object.names.erase(object.names.begin() + place);
    object.items.erase(object.items.begin() + place);
}

// The first of several equal ids wins. A row without an id counts as 0, so a search for 0 finds
// it.
std::size_t rowOf(const Json& list, std::int64_t id) {
    std::size_t place = 0;
    while (place < list.items.size() && wholeIn(list.items[place].find("id")) != id) ++place;
    return place;
}

std::int64_t wholeIn(const Json* value) {
    std::int64_t whole = 0;
    if (value) value->to(whole);
    return whole;
}

std::string textIn(const Json* value) {
    std::string words;
    if (value) value->to(words);
    return words;
}

double numberIn(const Json* value) {
    double number = 0;
    if (value) value->to(number);
    return number;
}

/// All into one text: parts that were texts of their own would be copied once for each record around them.
static void write(const Json& value, std::string& text) {
    const bool isObject = value.kind == Kind::object;
    if (value.kind == Kind::number) text += textIn(&value);
    else if (value.kind == Kind::flag) text += value.number != 0 ? "true" : "false";
    else if (value.kind == Kind::text) text += cs::Value(value.text).json;
    else if (!isObject && value.kind != Kind::list) text += "null";
    else {
        text += isObject ? '{' : '[';
        for (std::size_t i = 0; i < value.items.size(); ++i) {
            if (i > 0) text += ',';
            if (isObject) text.append(cs::Value(value.names[i]).json) += ':';
            write(value.items[i], text);
        }
        text += isObject ? '}' : ']';
    }
}

std::string write(const Json& value) {
    std::string text;
    write(value, text);
    return text;
}

}  // namespace server
