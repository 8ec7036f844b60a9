// What the merge knows of a record: the names, kinds and places of its fields. The generator writes it down.
#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <typeinfo>
#include <vector>

struct Shape {
    enum Kind : std::uint8_t { number, real, text, choice, record, rows, rowsById, numbers };
    struct Field {
        std::string_view name;
        Kind kind;
        std::size_t offset;                 // from the start of the record, in bytes
        const Shape& (*shape)() = nullptr;  // of a record or of the rows of a list
        std::int64_t choices = 0;           // how many values an enum has
        bool isAnswer = false;              // to a single request: nothing of the last one stays
        bool isNews = false;                // within an answer: any reply may bring it
        bool isPrice = false;               // or what one is made of, or what it buys
    };
    struct Rows {
        std::byte* first;
        std::size_t count, size;  // the size in bytes
    };

    std::span<const Field> fields;
    const std::type_info &type, &listType;
    const void* (*fresh)();  // such a record before any reply
    void (*renew)(void* record);

    // What can be done with a list of such records.
    Rows (*all)(void* list);
    void (*clear)(void* list, std::size_t expected);
    std::byte* (*add)(void* list);
};

template <class R> const Shape& shapeOf();

// How it works

template <class R> constexpr Shape makeShape(std::span<const Shape::Field> fields) {
    using List = std::vector<R>;
    return {.fields = fields,
            .type = typeid(R),
            .listType = typeid(List),
            .fresh = []() -> const void* {
                static const R record;
                return &record;
            },
            .renew = [](void* record) { *static_cast<R*>(record) = R(); },
            .all = [](void* list) -> Shape::Rows {
                auto& rows = *static_cast<List*>(list);
                return {reinterpret_cast<std::byte*>(rows.data()), rows.size(), sizeof(R)};
            },
            .clear =
                [](void* list, std::size_t expected) {
                    static_cast<List*>(list)->clear();
                    static_cast<List*>(list)->reserve(expected);
                },
            .add = [](void* list) { return reinterpret_cast<std::byte*>(&static_cast<List*>(list)->emplace_back()); }};
}
