/*
 * Rewrites a reply so that merging it should leave the client with the same state, though it is
 * worded differently. Sections and shapes say which fields a record has and where they lie in
 * memory, so the reply's tree can be compared with what the client holds now. retell parses the
 * reply, lets Retelling change it way by way, and writes it back. Old results go straight into the
 * client's records, the other changes into the tree. bringNothing stands apart: it just empties
 * the lists of results.
 */
#include "walk/otherwise.h"
#include <algorithm>
#include <ranges>
#include <utility>
#include "server/tree.h"
#include "wire/sections.h"

namespace walk {

namespace {

using Field = Shape::Field;
using server::member;

template <class T> const T& as(const void* at) { return *static_cast<const T*>(at); }

// This test and the next rest on the order of the kinds in Shape: scalars, then record, then the
// lists. A new kind in the wrong place would be read as something else.
bool isScalar(const Field& field) { return field.kind < Shape::record; }
bool isList(const Field& field) { return field.kind >= Shape::rows; }

const Field* fieldOf(const Shape& shape, std::string_view name) {
    const auto field = std::ranges::find(shape.fields, name, &Field::name);
    return field == shape.fields.end() ? nullptr : &*field;
}

const std::byte* freshOf(const Shape& shape, const Field& field) {
    return static_cast<const std::byte*>(shape.fresh()) + field.offset;
}

/// Would the merge store what is there already?
bool isSame(const std::byte* known, const Field& field, const Json& value) {
    // Meant for scalars: a kind other than text and real is read as a whole number. A value that
    // can't be converted counts as different.
    std::string text;
    double real = 0;
    std::int64_t number = 0;
    if (field.kind == Shape::text) return value.to(text) && text == as<std::string>(known);
    if (field.kind == Shape::real) return value.to(real) && real == as<double>(known);
    return value.to(number) && number == as<std::int64_t>(known);
}

Json jsonOf(const std::byte* at, const Field& field) {
    if (field.kind == Shape::text) return server::text(as<std::string>(at));
    if (field.kind == Shape::real) return server::number(as<double>(at));
    return server::number(static_cast<double>(as<std::int64_t>(at)));
}

// ---- in part

/// An update finds rows by their ids, and has no word for a list of numbers.
bool canUpdateTell(const Shape& shape, const Json& record) {
    // Unknown names and nulls don't stand in the way. Ids may repeat only in a list without a key:
    // two rows with id 7 pass in rows, but not in rowsById, where they would be one row.
    for (std::size_t i = 0; i < record.names.size(); ++i) {
        const Field* field = fieldOf(shape, record.names[i]);
        const Json& value = record.items[i];
        if (!field || value.kind == Json::Kind::null) continue;
        if (field->kind == Shape::numbers) return false;
        if (field->kind == Shape::record && !canUpdateTell(field->shape(), value)) return false;
        std::set<std::int64_t> ids;
        for (const Json& row : isList(*field) ? value.list() : std::span<const Json>()) {
            const bool isNew = ids.insert(server::wholeIn(row.find("id"))).second;
            const bool isFound = row.find("id") && (isNew || field->kind == Shape::rows);
            if (!isFound || !canUpdateTell(field->shape(), row)) return false;
        }
    }
    return true;
}

using Update = std::optional<Json>;  // null: there is nothing to say; none: no update can say it
Update updateOf(std::byte* record, const Shape& shape, const Json& wanted, bool isRow);

/// Each thing once, where it first stood: the later row about it counts.
std::vector<std::byte*> latestRows(const Shape::Rows& known, const Field& name) {
    std::vector<std::byte*> rows;
    // Things 1, 2, 1 come out as the third row and the second: the place is the first one's, the
    // content the last one's. The pointers lead into the live list and hold only until it changes.
    for (std::size_t i = 0; i < known.count; ++i) {
        std::byte* row = known.first + i * known.size;
        const Json thing = jsonOf(row + name.offset, name);
        const auto earlier =
            std::ranges::find_if(rows, [&](const std::byte* old) { return isSame(old + name.offset, name, thing); });
        if (earlier == rows.end()) rows.push_back(row);
        else *earlier = row;
    }
    return rows;
}

/// What `name` names are the things. They stay, in their order; new ones may follow.
Update updateOfThings(std::byte* list, const Field& field, const Field& name, std::span<const Json> wanted) {
    const Shape& shape = field.shape();
    const std::vector<std::byte*> known = latestRows(shape.all(list), name);
    // An update can't take rows away, so with fewer rows wanted than known there is none.
    if (wanted.size() < known.size()) return {};
    Update update = Json();
    std::set<std::string> named;
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        const Json& row = wanted[i];
        const Json* thing = row.find(name.name);
        // Each wanted row needs an id and a thing that hasn't come before, and the known things
        // must open the list in their old order.
        if (!row.find("id") || !thing || !named.insert(server::textIn(thing)).second) return {};
        std::byte* old = i < known.size() ? known[i] : nullptr;
        if (old && !isSame(old + name.offset, name, *thing)) return {};
        // Say 1 and 2 are known in rowsById, and wanted are 1 with another count, 2 unchanged and
        // a new 3. Row 1 gives just the count, row 2 an empty part and is passed over, row 3 goes
        // in whole.
        Update part = old ? updateOf(old, shape, row, true) : Update(row);
        if (part && part->kind == Json::Kind::null) continue;
        // Without a key the newer row is put behind the old one, and a new row has nothing to
        // build on, so both are told whole.
        if (field.kind == Shape::rows || !old) part = canUpdateTell(shape, row) ? Update(row) : Update();
        if (!part) return {};
        // An unchanged id is missing from the difference, but the update finds its row by it.
        member(*part, "id") = *row.find("id");
        // The list comes into being with its first row; until then update is null and means no
        // news.
        update->kind = Json::Kind::list;
        update->items.push_back(*part);
    }
    return update;
}

/// Without a key a row is about what its id names, or else another of its fields: the clothes of servant `hid`.
Update updateOfList(std::byte* list, const Field& field, std::span<const Json> wanted) {
    const Shape& shape = field.shape();
    const Field* id = fieldOf(shape, "id");
    if (!id || id->kind != Shape::number) return {};
    Update update = updateOfThings(list, field, *id, wanted);
    if (field.kind == Shape::rowsById) return update;
    // Names of three letters with id at the end are tried in the shape's order. The first that
    // gives an update wins, even one without news, since that optional holds a value too.
    for (const Field& other : shape.fields)
        if (!update && other.kind == Shape::number && other.name.size() == 3 && other.name.ends_with("id"))
            update = updateOfThings(list, field, other, wanted);
    return update;
}

/// A row is all new, while other records keep the lists that a reply doesn't name.
Update updateOf(std::byte* at, const Field& field, const Json& wanted, bool isInRow) {
    if (field.kind == Shape::record) return updateOf(at, field.shape(), wanted, isInRow);
    if (field.kind != Shape::numbers) return updateOfList(at, field, wanted.list());
    const auto& known = as<std::vector<std::int64_t>>(at);
    const auto isEqual = [](std::int64_t number, const Json& item) { return server::wholeIn(&item) == number; };
    // Numbers can't be updated, so equal lists mean no news and different ones no update at all.
    return std::ranges::equal(known, wanted.list(), isEqual) ? Update(Json()) : Update();
}

Update updateOf(std::byte* record, const Shape& shape, const Json& wanted, bool isRow) {
    Json update;
    for (const Field& field : shape.fields) {
        std::byte* at = record + field.offset;
        const Json* named = wanted.find(field.name);
        if (!isScalar(field)) {
            if (!named && !isRow) continue;
            const Update part = updateOf(at, field, named ? *named : Json(), isRow);
            if (!part) return {};
            if (part->kind != Json::Kind::null) member(update, std::string(field.name)) = *part;
            continue;
        }
        // Replacing a record sets unnamed scalars back to their defaults, and the update has to
        // say so: a known count of 5 that the reply doesn't name, with 0 as default, gives count
        // 0.
        const Json value = named ? *named : jsonOf(freshOf(shape, field), field);
        if (!isSame(at, field, value)) member(update, std::string(field.name)) = value;
    }
    return update;
}

bool isPassing(std::string_view section) {
    return section == "system" || section == "msgwin" || section == "randwin" || section == "loginMod";
}

// ---- one reply

class Retelling {
public:
    explicit Retelling(Otherwise& voice) : voice_(voice) {}
    void fillResults(const std::string& action, const Json& reply);
    void tellInPart(Json& reply);
    void thin(Json& replaced);
    void convertAll(Json& sections);
    void turn(Json& record, const std::string& path);

private:
    bool may(const std::string& way, const std::string& path);
    void fillRecord(std::byte* record, const Shape& shape, const std::string& path);
    void fillList(std::byte* list, const Shape& shape, const std::string& path);
    void tellInPart(Json& reply, const Section& section);
    void thin(Json& record, const Shape& shape, std::byte* known, const std::string& path);
    void convert(Json& record, const Shape& shape, const std::string& path);

    Otherwise& voice_;
};

// Asks and notes in one: a granted way is put into said, once for each name. So it belongs behind
// the other tests for a change; asked earlier, it would note ways that weren't taken.
bool Retelling::may(const std::string& way, const std::string& path) {
    const std::string name = way + " " + path;
    if (voice_.allowed && !voice_.allowed->contains(name)) return false;
    if (std::ranges::count(voice_.said, name) == 0) voice_.said.push_back(name);
    return true;
}

/// Nobody wins so many of anything, so whoever shows this shows an old result.
static void makePast(std::byte* at, const Field& field) {
    // The value is written as std::int64_t, so both callers make sure of a number field first.
    constexpr std::int64_t many = 7'654'321;
    *reinterpret_cast<std::int64_t*>(at) = field.name == "id" ? 1 : many;
}

void Retelling::fillList(std::byte* list, const Shape& shape, const std::string& path) {
    if (!may("after an earlier one", path)) return;
    shape.clear(list, 1);
    std::byte* row = shape.add(list);
    for (const Field& field : shape.fields)
        if (field.kind == Shape::number && (field.name == "id" || field.name == "count"))
            makePast(row + field.offset, field);
}

// Each number asks for itself, so allowed can single one out. Nested records are walked through,
// texts and lists of numbers left alone.
void Retelling::fillRecord(std::byte* record, const Shape& shape, const std::string& path) {
    for (const Field& field : shape.fields) {
        const std::string name = path + "." + std::string(field.name);
        if (field.kind == Shape::number && may("after an earlier one", name)) makePast(record + field.offset, field);
        if (field.kind == Shape::record) fillRecord(record + field.offset, field.shape(), name);
        if (isList(field) && field.kind != Shape::numbers) fillList(record + field.offset, field.shape(), name);
    }
}

/// Only where the reply or the action belongs: elsewhere a result may just be shown.
void Retelling::fillResults(const std::string& action, const Json& reply) {
    const auto isNamed = [&](const char* mode, std::string_view section) {
        const Json* part = reply.find(mode);
        return part && part->find(section);
    };
    for (const Section& section : sections()) {
        // Because of the dot, action "trade.win" belongs to section trade, while "trader.win"
        // doesn't.
        const bool isOwn = action.starts_with(std::string(section.name) + ".");
        if (!isOwn && !isNamed("a", section.name) && !isNamed("u", section.name)) continue;
        const std::string name(section.name);
        // An answer section is filled as a whole, another section just in its fields marked as
        // answers.
        if (section.isAnswer) fillRecord(section.record(), section.shape(), name);
        for (const Field& field : section.shape().fields) {
            std::byte* at = section.record() + field.offset;
            if (section.isAnswer || !field.isAnswer) continue;
            if (isList(field)) fillList(at, field.shape(), name + "." + std::string(field.name));
            else fillRecord(at, field.shape(), name + "." + std::string(field.name));
        }
    }
}

void Retelling::tellInPart(Json& reply) {
    for (const Section& section : sections())
        if (const Json* replaced = reply.find("a");
            replaced && replaced->find(section.name) && !isPassing(section.name))
            tellInPart(reply, section);
}

void Retelling::tellInPart(Json& reply, const Section& section) {
    const std::string name(section.name);
    Json& replaced = member(member(reply, "a"), name);
    if (std::ranges::any_of(section.shape().fields, isScalar)) return;
    // Goes through a copy of the names, as remove changes the list itself.
    for (const std::string& which : Texts(replaced.names)) {
        const Field* field = fieldOf(section.shape(), which);
        if (!field || field->isAnswer || !replaced.find(which)) continue;
        Update part = updateOf(section.record() + field->offset, *field, member(replaced, which), false);
        const bool isNews = part && part->kind != Json::Kind::null;  // what was asked for is told even if it is known
        if (!isNews || !may("in part", name + "." + which)) continue;
        server::remove(replaced, which);
        // Where "u" already spoke of the field, its words are joined to the part first, or the
        // assignment would lose them.
        Json& told = member(member(member(reply, "u"), name), which);
        if (told.kind != Json::Kind::null) server::join(*part, told);
        told = *part;
    }
    if (replaced.names.empty()) server::remove(member(reply, "a"), name);
}

// ---- single values

/// Without a known record it is all new, and so it is if it tells of another thing.
void Retelling::thin(Json& record, const Shape& shape, std::byte* known, const std::string& path) {
    const Field* id = fieldOf(shape, "id");
    const Json* thing = record.find("id");
    if (known && id && thing && isScalar(*id) && !isSame(known + id->offset, *id, *thing)) known = nullptr;
    for (const std::string& name : Texts(record.names)) {
        const Field* field = fieldOf(shape, name);
        if (!field || !record.find(name)) continue;
        const std::string inner = path + "." + name;
        Json& value = member(record, name);
        std::byte* old = known && !field->isAnswer ? known + field->offset : nullptr;
        if (field->kind == Shape::record) thin(value, field->shape(), old, inner);
        if (field->kind == Shape::rows || field->kind == Shape::rowsById)
            for (Json& row : value.items) thin(row, field->shape(), nullptr, inner);
        const bool isEmpty = value.isContainer() && value.items.empty();
        // A scalar goes if it equals its default, since an unnamed one gets that anyway. An empty
        // list goes only if no old one is known or that is empty too: with three known rows,
        // leaving out [] would keep them. An empty list of numbers stays whenever there is a known
        // record.
        const bool isLeftOut = isScalar(*field)                ? isSame(freshOf(shape, *field), *field, value)
                               : field->kind == Shape::numbers ? isEmpty && !old
                               : isList(*field)                ? isEmpty && (!old || field->shape().all(old).count == 0)
                                                               : false;
        if (isLeftOut && may("lean", inner)) server::remove(record, name);
    }
}

void Retelling::thin(Json& replaced) {
    for (const Section& section : sections()) {
        if (!replaced.find(section.name)) continue;
        const std::string name(section.name);
        thin(member(replaced, name), section.shape(), section.isAnswer ? nullptr : section.record(), name);
    }
}

void Retelling::convert(Json& record, const Shape& shape, const std::string& path) {
    for (std::size_t i = 0; i < record.names.size(); ++i) {
        const Field* field = fieldOf(shape, record.names[i]);
        if (!field) continue;
        const std::string inner = path + "." + record.names[i];
        Json& value = record.items[i];
        std::int64_t number = 0;
        if (field->kind == Shape::record) convert(value, field->shape(), inner);
        else if (field->kind == Shape::rows || field->kind == Shape::rowsById)
            for (Json& row : value.items) convert(row, field->shape(), inner);
        else if (field->kind == Shape::text) {
            // The spelling has to survive the way to a number and back: "7" may turn into 7, while
            // "007" would come back as "7" and so stays a text. As the branches are one chain, a
            // value converted here isn't turned back below.
            if (value.to(number) && toText(number) == value.text && may("as number", inner))
                value = server::number(static_cast<double>(number));
        } else if (isScalar(*field) && value.kind == Json::Kind::number && may("as text", inner))
            value = server::text(server::textIn(&value));
    }
}

void Retelling::convertAll(Json& named) {
    for (const Section& section : sections())
        if (named.find(section.name))
            convert(member(named, std::string(section.name)), section.shape(), std::string(section.name));
}

void Retelling::turn(Json& value, const std::string& path) {
    // Rows share the path of their list, so allowed settles it for all of them at once. The order
    // of the rows stays. names and items run in parallel, so both have to be reversed.
    for (std::size_t i = 0; i < value.items.size(); ++i)
        turn(value.items[i], value.names.empty() ? path : path + "." + value.names[i]);
    if (value.names.size() < 2 || !may("turned round", path)) return;
    std::ranges::reverse(value.names);
    std::ranges::reverse(value.items);
}

/// Of an answer all lists, of other records those of the answers in it. False if there was nothing in them.
bool emptyLists(Json& record, const Shape& shape, bool isAnswer) {
    // Collected with |=, which evaluates its right side each time; a short circuit would leave the
    // later lists full.
    bool hasBrought = false;
    for (std::size_t i = 0; i < record.names.size(); ++i) {
        const Field* field = fieldOf(shape, record.names[i]);
        if (!field || isScalar(*field) || !(isAnswer || field->isAnswer)) continue;
        Json& value = record.items[i];
        if (field->kind == Shape::record) hasBrought |= emptyLists(value, field->shape(), true);
        else hasBrought |= !std::exchange(value.items, {}).empty();
    }
    return hasBrought;
}

}  // namespace

bool bringNothing(std::string& reply) {
    auto tree = Json::parse(reply);
    // Up to here the reply is untouched; past this it is written anew even if the result is false.
    if (!tree || !tree->find("a")) return false;
    bool hasBrought = false;
    Json& replaced = member(*tree, "a");
    for (const Section& section : sections())
        if (replaced.find(section.name))
            hasBrought |= emptyLists(member(replaced, std::string(section.name)), section.shape(), section.isAnswer);
    reply = server::write(*tree);
    return hasBrought;
}

void Otherwise::retell(const std::string& action, std::string& reply) {
    auto tree = Json::parse(reply);
    if (!tree || tree->kind != Json::Kind::object) return;
    Retelling retelling(*this);
    // A login neither gets old results nor is told in part; it is just thinned, converted and
    // turned.
    const bool isLogin = action.starts_with("login.") || action == "guide.login";
    if (!isLogin) retelling.fillResults(action, *tree);
    if (!isLogin) retelling.tellInPart(*tree);
    // Only "a" can be lean: what an update leaves out keeps its old value instead of getting the
    // default. So this follows tellInPart, which picks what moves to "u".
    if (tree->find("a")) retelling.thin(member(*tree, "a"));
    for (const char* mode : {"a", "u"})
        if (tree->find(mode)) retelling.convertAll(member(*tree, mode));
    // Comes last, so that a "u" added above is turned too.
    retelling.turn(*tree, "reply");
    reply = server::write(*tree);
}

}  // namespace walk
