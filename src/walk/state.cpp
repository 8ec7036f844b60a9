/*
 * Turns records of the state into JSON by their shapes alone, without knowing their types.
 * recordAt and fieldAt call each other down through nested records and lists, and tellState
 * follows a dotted path through the result. They read raw memory, so the shape has to be that of
 * the record at the address.
 */
#include "walk/state.h"
#include <algorithm>
#include <ranges>
#include "server/tree.h"
#include "sornmvc/debug.h"
#include "walk/hand.h"
#include "wire/sections.h"

namespace walk {

static Json recordAt(std::byte* at, const Shape& shape, Numbers numbers) {
    Json record;
    // A field that comes out as null gets no key at all.
    for (const auto& field : shape.fields)
        if (Json value = fieldAt(at + field.offset, field, numbers); value.kind != Json::Kind::null)
            server::member(record, std::string(field.name)) = std::move(value);
    return record;
}

Json fieldAt(std::byte* at, const Shape::Field& field, Numbers numbers) {
    if (field.kind == Shape::record) return recordAt(at, field.shape(), numbers);
    if (field.kind == Shape::text) return server::text(as<std::string>(at));
    if (field.kind == Shape::real) return server::number(as<double>(at));
    // Relies on the order of Kind: of those before rows, only number and choice are left here.
    if (field.kind < Shape::rows) return server::number(static_cast<double>(as<std::int64_t>(at)));
    Json list;
    // Returned before it is made a list, so lists that were left out differ from empty ones.
    if (field.kind == Shape::numbers && numbers == Numbers::without) return list;
    list.kind = Json::Kind::list;
    if (field.kind == Shape::numbers) {
        for (const auto number : as<std::vector<std::int64_t>>(at))
            list.items.push_back(server::number(static_cast<double>(number)));
        return list;
    }
    const Shape::Rows rows = field.shape().all(at);
    // Rows are reached by bytes: with a size of 48, row 2 starts 96 bytes behind the first.
    for (std::size_t i = 0; i < rows.count; ++i)
        list.items.push_back(recordAt(rows.first + i * rows.size, field.shape(), numbers));
    return list;
}

std::string tellState(std::string_view path) {
    Json value;
    std::string name;
    for (const auto part : std::views::split(path, '.')) {
        const bool isFirst = name.empty();
        name.assign(part.begin(), part.end());
        const Json* next = value.find(name);
        if (isFirst) {
            const auto all = sections();
            const auto section = std::ranges::find(all, name, &Section::name);
            if (section != all.end()) next = &(value = recordAt(section->record(), section->shape(), Numbers::with));
        } else if (Id id = 0; value.kind == Json::Kind::list && fromText(name, id)) {
            // In a list the part is an id, not a position: in "hero.heroList.1.level" the 1 picks
            // the row with id 1.
            const std::size_t row = server::rowOf(value, id);
            if (row < value.items.size()) next = &value.items[row];
        }
        if (!next) throw Stuck("the client knows no " + name + " of " + std::string(path));
        // next may point into value, so it is copied first. A direct assignment would destroy its
        // source while reading it.
        value = Json(*next);
    }
    // The last part of the path becomes the key, so even a single number is written with its name.
    Json holder;
    server::member(holder, name) = std::move(value);
    return withoutSecrets(server::write(holder));
}

}  // namespace walk
