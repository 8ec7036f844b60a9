// How a table works. Only the source that the build makes from tables.conf reads this, once for all kinds of rows.
#pragma once
#include "conf/table.h"

template <class Row> auto Table<Row>::rows() const -> const Rows& {
    if (!rows_) {
        const auto rows = std::make_shared<Rows>();
        // Set before the rows are made: a make function that asks for this same table gets the
        // empty rows instead of calling itself without end.
        rows_ = rows;
        if (make_) *rows = make_(*tables_);
        else if (const TableText* text = files_.find(file_, name_)) {
            TableReader reader(file_, *text, Row::columns());
            rows->reserve(text->lines);
            while (reader.next())
                if (!reader.read(&rows->emplace_back())) rows->pop_back();
        }
        keys_.reserve(rows->size());
        for (const Row& row : *rows) keys_.push_back(row.key());
        sortKeys();
    }
    return *static_cast<const Rows*>(rows_.get());
}

template <class Row> const Row* Table<Row>::find(Id key) const {
    // rows() has to run before placeOf, as it fills the keys that are searched.
    const Row* first = rows().data();
    const auto place = placeOf(key);
    return place ? first + *place : nullptr;
}

template <class Row> const Row& Table<Row>::operator[](Id key) const {
    static const Row none;
    if (const Row* found = find(key)) return *found;
    complain(key);
    return none;
}

template <class Row> std::span<const Row> Table<Row>::all(Id key) const {
    // find gives the last row with the key and the loop walks back from there, so rows of one key
    // have to stand together: of the keys 5, 7, 5 just the last row comes back.
    const Row* last = find(key);
    if (!last) return {};
    const Row* first = last;
    while (first != rows().data() && first[-1].key() == key) --first;
    return {first, last + 1};
}

template <class Row> std::size_t Table<Row>::size() const { return rows().size(); }

template <class Row> void Table<Row>::change(const std::function<void(Row&)>& change) {
    // Reads the table if nobody has yet. The keys are not collected again afterwards, so a change
    // must leave the key of a row alone.
    rows();
    for (Row& row : *static_cast<Rows*>(rows_.get())) change(row);
}

template <class Row> const void* Table<Row>::cell(Id key, std::string_view column, const std::type_info& type) const {
    const Row* row = find(key);
    for (const Column& known : Row::columns())
        if (row && known.name == column && *known.type == type) return known.of(row);
    return nullptr;
}
