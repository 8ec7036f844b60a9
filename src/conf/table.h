// One table of the game's rules: constant rows, read from their file when somebody first asks for one.
#pragma once
#include <algorithm>
#include <functional>
#include <numeric>
#include <utility>
#include "conf/reader.h"

/// What all tables have in common, for names that come from data.
class AnyTable {
public:
    AnyTable(TableFiles& files, std::string file, std::string_view name)
        : files_(files), file_(std::move(file)), name_(name) {}
    AnyTable(const AnyTable&) = delete;
    virtual ~AnyTable() = default;

    std::string_view name() const { return name_; }
    virtual std::size_t size() const = 0;

    /// None when no row has the key, or when the column is missing or holds something else.
    template <class T> const T* cell(Id key, std::string_view column) const;

protected:
    virtual const void* cell(Id key, std::string_view column, const std::type_info& type) const = 0;

    TableFiles& files_;
    std::string file_;
    std::string_view name_;
};

template <class Row> class Table : public AnyTable {
public:
    using AnyTable::AnyTable;
    using Rows = std::vector<Row>;

    const Rows& rows() const;                // in the order of the file
    const Row* find(Id key) const;           // none when no row has the key; of several the last
    const Row& operator[](Id key) const;     // an empty row and a complaint when no row has the key
    std::span<const Row> all(Id key) const;  // of a table whose keys repeat
    std::size_t size() const override { return rows().size(); }

    void makeRowsWith(std::function<Rows()> make) { make_ = std::move(make); }  // in place of a file
    void change(const std::function<void(Row&)>& change);                       // every row, for good

private:
    const void* cell(Id key, std::string_view column, const std::type_info& type) const override;
    Rows read() const;

    std::function<Rows()> make_ = [this] { return read(); };
    mutable bool isRead_ = false;
    mutable Rows rows_;
    mutable std::vector<std::uint32_t> byKey_;  // places of the rows, by ascending key
};

// How it works

template <class T> const T* AnyTable::cell(Id key, std::string_view column) const {
    return static_cast<const T*>(cell(key, column, typeid(T)));
}

template <class Row> auto Table<Row>::read() const -> Rows {
    Rows rows;
    TableReader reader(file_, files_.read(file_), name_, Row::columns());
    rows.reserve(reader.size());
    while (reader.next())
        if (!reader.read(&rows.emplace_back())) rows.pop_back();
    return rows;
}

template <class Row> auto Table<Row>::rows() const -> const Rows& {
    if (std::exchange(isRead_, true)) return rows_;
    rows_ = make_();
    const auto key = [this](std::uint32_t place) { return rows_[place].key(); };
    byKey_.resize(rows_.size());
    std::iota(byKey_.begin(), byKey_.end(), 0);
    if (!std::ranges::is_sorted(byKey_, {}, key)) std::ranges::stable_sort(byKey_, {}, key);
    return rows_;
}

template <class Row> const Row* Table<Row>::find(Id key) const {
    const auto& rows = this->rows();
    const auto after =
        std::ranges::upper_bound(byKey_, key, {}, [&](std::uint32_t place) { return rows[place].key(); });
    if (after == byKey_.begin()) return nullptr;
    const Row& last = rows[after[-1]];
    return last.key() == key ? &last : nullptr;
}

template <class Row> const Row& Table<Row>::operator[](Id key) const {
    static const Row none;
    if (const Row* found = find(key)) return *found;
    sornWarn(file_ + ": no " + std::string(name_) + " " + toText(key) + ", an empty row takes its place");
    return none;
}

template <class Row> std::span<const Row> Table<Row>::all(Id key) const {
    const Row* last = find(key);
    if (!last) return {};
    const Row* first = last;
    while (first != rows_.data() && first[-1].key() == key) --first;
    return {first, last + 1};
}

template <class Row> void Table<Row>::change(const std::function<void(Row&)>& change) {
    rows();
    for (Row& row : rows_) change(row);
}

template <class Row> const void* Table<Row>::cell(Id key, std::string_view column, const std::type_info& type) const {
    const Row* row = find(key);
    for (const Column& known : Row::columns())
        if (row && known.name == column && *known.type == type) return known.of(row);
    return nullptr;
}
