// How a file of tables becomes the fields of structs.
#pragma once
#include <algorithm>
#include <map>
#include <span>
#include <typeinfo>
#include "engine/files.h"
#include "sc/common.h"
#include "sornmvc/keys.h"

/// A table in the text of its file.
struct TableText {
    std::size_t line;       // of the file, where the names of its columns stand
    std::string_view text;  // from there on
    std::size_t lines = 0;  // of these names and the rows
};

/// The files, each read and cut into its tables once.
class TableFiles {
public:
    explicit TableFiles(engine::Files files) : files_(std::move(files)) {}
    const TableText* find(const std::string& file, std::string_view table);  // none, and a complaint, without it

private:
    struct File {
        std::string text;
        std::map<std::string_view, TableText> tables;
    };
    const File& read(const std::string& name);

    engine::Files files_;
    std::map<std::string, File> known_;
};

struct Column;

/// Walks through the rows of a table.
class TableReader {
public:
    TableReader(const std::string& file, const TableText& table, std::span<const Column> columns);
    bool next();           // false behind the last row
    bool read(void* row);  // false and a complaint when a cell does not fit

private:
    void complain(const std::string& what) const;

    const std::string& file_;
    const TableText& table_;
    std::string_view rest_, line_;
    std::size_t read_ = 0;                // lines
    std::vector<const Column*> columns_;  // of the cells of a line; none for a column that nobody reads
};

/// Takes what stands before the mark off the text; all of it when there is none.
std::string_view cut(std::string_view& text, char mark);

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

inline std::string_view cut(std::string_view& text, char mark) {
    const auto end = std::min(text.find(mark), text.size());
    const auto first = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    return first;
}

/// Reads what stands before the mark, and takes it off the text.
template <class T> bool takeCell(std::string_view& text, char mark, T& to) { return readCell(cut(text, mark), to); }

/// Nearly all cells are short whole numbers: they end where their digits do.
inline bool takeCell(std::string_view& text, char mark, std::int64_t& to) {
    constexpr std::size_t surelyFits = 18;  // digits
    const auto last = std::min(text.size(), surelyFits);
    std::int64_t number = 0;
    std::size_t at = 0;
    for (; at < last && text[at] >= '0' && text[at] <= '9'; ++at) number = number * 10 + (text[at] - '0');
    if (at == 0 || (at < text.size() && text[at] != mark)) return readCell(cut(text, mark), to);
    to = number;
    text.remove_prefix(std::min(at + 1, text.size()));
    return true;
}

/// A column of a row's struct.
struct Column {
    std::string_view name;
    const std::type_info* type;
    const void* (*of)(const void* row);
    bool (*take)(std::string_view& cells, void* row);
};

template <class Row, class Cell, Cell Row::*Member> constexpr Column column(std::string_view name) {
    return {.name = name,
            .type = &typeid(Cell),
            .of = [](const void* row) -> const void* { return &(static_cast<const Row*>(row)->*Member); },
            .take = [](auto& cells, void* row) { return takeCell(cells, '\t', static_cast<Row*>(row)->*Member); }};
}

template <class T> bool readCell(std::string_view cell, std::vector<T>& to) {
    constexpr char between = std::is_class_v<T> && !std::is_same_v<T, std::string> ? ' ' : '|';
    if (!cell.empty()) to.reserve(1 + std::ranges::count(cell, between));
    while (!cell.empty())
        if (!takeCell(cell, between, to.emplace_back())) return false;
    return true;
}
