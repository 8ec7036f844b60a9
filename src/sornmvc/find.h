// Finding a record in a list of the state. What is found is good until the next reply.
#pragma once
#include <cstdint>
#include <ranges>
#include <vector>

/// The last one that has the value there, or none: findBy(sc::hero().skin.dressList, &wire::SkinHd::hid, servant).
/// A server that has news of a thing may leave its earlier row in the list, so the later one counts.
template <class Row, class Field, class Value>
const Row* findBy(const std::vector<Row>& list, Field Row::*field, const Value& value) {
    for (const Row& row : std::views::reverse(list))
        if (row.*field == value) return &row;
    return nullptr;
}
template <class Row> const Row* findById(const std::vector<Row>& list, std::int64_t id) {
    return findBy(list, &Row::id, id);
}

// A list made on the spot would be gone before the record is read.
template <class Row, class Field, class Value> void findBy(std::vector<Row>&&, Field Row::*, const Value&) = delete;
template <class Row> void findById(std::vector<Row>&&, std::int64_t) = delete;
