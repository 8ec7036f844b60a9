// How a file of tables becomes the fields of structs.
#pragma once
#include <algorithm>
#include <map>
#include <span>
#include <typeinfo>
#include "engine/files.h"
#include "sc/common.h"
#include "sornmvc/keys.h"

/// The texts of the files, each read once for all tables in it.
class TableFiles {
public:
    explicit TableFiles(engine::Files files) : files_(std::move(files)) {}
    const std::string& read(const std::string& name);  // empty without the file

private:
    engine::Files files_;
    std::map<std::string, std::string> texts_;
};

struct Column;

/// Walks through the lines of one table.
class TableReader {
public:
    TableReader(const std::string& file, std::string_view text, std::string_view table,
                std::span<const Column> columns);
    std::size_t size() const;  // of the lines that are left
    bool next();               // false at the end of the table
    bool read(void* row);      // false and a complaint when a cell does not fit

private:
    void complain(const std::string& what) const;

    const std::string& file_;
    std::string_view text_, rest_, line_;
    std::vector<const Column*> columns_;  // of the cells of a line; none for a column that nobody reads
};

/// An entry of a list like 1001*5: the level of a skill.
struct SkillLevel {
    Id id = 0, lv = 0;
};

/// False when the cell does not spell such a value. Empty cells are left out, the fields keep their defaults.
bool readCell(std::string_view cell, std::int64_t& to);
bool readCell(std::string_view cell, double& to);
bool readCell(std::string_view cell, bool& to);
bool readCell(std::string_view cell, std::string& to);
bool readCell(std::string_view cell, wire::ItemInfo& to);
bool readCell(std::string_view cell, SkillLevel& to);
template <class T> bool readCell(std::string_view cell, std::vector<T>& to);

// How it works

/// A column of a row's struct.
struct Column {
    std::string_view name;
    const std::type_info* type;
    const void* (*of)(const void* row);
    bool (*read)(std::string_view cell, void* row);
};

template <class Row, class Cell, Cell Row::*Member> constexpr Column column(std::string_view name) {
    return {.name = name,
            .type = &typeid(Cell),
            .of = [](const void* row) -> const void* { return &(static_cast<const Row*>(row)->*Member); },
            .read = [](std::string_view cell, void* row) { return readCell(cell, static_cast<Row*>(row)->*Member); }};
}

template <class T> bool readCell(std::string_view cell, std::vector<T>& to) {
    constexpr char between = std::is_class_v<T> && !std::is_same_v<T, std::string> ? ' ' : '|';
    if (!cell.empty()) to.reserve(1 + std::ranges::count(cell, between));
    while (!cell.empty()) {
        const auto end = std::min(cell.find(between), cell.size());
        if (!readCell(cell.substr(0, end), to.emplace_back())) return false;
        cell.remove_prefix(std::min(end + 1, cell.size()));
    }
    return true;
}
