// One table of the game's rules: constant rows, read from their file when somebody first asks for one.
#pragma once
#include <functional>
#include <span>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include "engine/files.h"
#include "sc/common.h"
#include "sornmvc/keys.h"

/// What all tables have in common, for names that come from data.
class AnyTable {
public:
    AnyTable(const engine::Files& files, std::string file, std::string_view name)
        : files_(files), file_(std::move(file)), name_(name) {}
    AnyTable(const AnyTable&) = delete;
    virtual ~AnyTable() = default;

    std::string_view name() const { return name_; }
    virtual std::size_t size() const = 0;

    /// None when no row has the key, or when the column is missing or holds something else.
    template <class T> const T* cell(Id key, std::string_view column) const;

protected:
    virtual const void* cell(Id key, std::string_view column, const std::type_info& type) const = 0;

    const engine::Files& files_;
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
    mutable std::unordered_map<Id, std::size_t> places_;
};

/// An entry of a list like 1001*5: the level of a skill.
struct SkillLevel {
    Id id = 0, lv = 0;
};

// How it works

/// A column of a row's struct. Reading fails when the cell does not spell such a value.
struct Column {
    std::string_view name;
    const std::type_info* type;
    const void* (*of)(const void* row);
    bool (*read)(std::string_view cell, void* row);
};

bool readCell(std::string_view cell, std::int64_t& to);
bool readCell(std::string_view cell, double& to);
bool readCell(std::string_view cell, bool& to);
bool readCell(std::string_view cell, std::string& to);
bool readCell(std::string_view cell, wire::ItemInfo& to);
bool readCell(std::string_view cell, SkillLevel& to);
template <class T> bool readCell(std::string_view cell, std::vector<T>& to);

template <class Row, class Cell, Cell Row::*Member> constexpr Column column(std::string_view name) {
    return {.name = name,
            .type = &typeid(Cell),
            .of = [](const void* row) -> const void* { return &(static_cast<const Row*>(row)->*Member); },
            .read = [](std::string_view cell, void* row) { return readCell(cell, static_cast<Row*>(row)->*Member); }};
}

/// Walks through the lines of one table.
class TableReader {
public:
    TableReader(const engine::Files& files, std::string file, std::string_view table, std::span<const Column> columns);
    bool next();           // false at the end of the table
    bool read(void* row);  // false and a complaint when a cell does not fit

private:
    void complain(const std::string& what) const;

    std::string file_, text_;
    std::string_view rest_, line_;
    std::vector<const Column*> columns_;  // of the cells of a line; none for a column that nobody reads
};

template <class T> bool readCell(std::string_view cell, std::vector<T>& to) {
    constexpr char between = std::is_class_v<T> && !std::is_same_v<T, std::string> ? ' ' : '|';
    while (!cell.empty()) {
        const auto end = std::min(cell.find(between), cell.size());
        if (!readCell(cell.substr(0, end), to.emplace_back())) return false;
        cell.remove_prefix(std::min(end + 1, cell.size()));
    }
    return true;
}

template <class T> const T* AnyTable::cell(Id key, std::string_view column) const {
    return static_cast<const T*>(cell(key, column, typeid(T)));
}

template <class Row> auto Table<Row>::read() const -> Rows {
    Rows rows;
    for (TableReader reader(files_, file_, name_, Row::columns()); reader.next();)
        if (Row row; reader.read(&row)) rows.push_back(std::move(row));
    return rows;
}

template <class Row> auto Table<Row>::rows() const -> const Rows& {
    if (std::exchange(isRead_, true)) return rows_;
    rows_ = make_();
    places_.reserve(rows_.size());
    for (std::size_t i = 0; i < rows_.size(); ++i) places_[rows_[i].key()] = i;
    return rows_;
}

template <class Row> const Row* Table<Row>::find(Id key) const {
    const auto& rows = this->rows();
    const auto place = places_.find(key);
    return place == places_.end() ? nullptr : &rows[place->second];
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
