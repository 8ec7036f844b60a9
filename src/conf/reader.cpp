/*
 * Turns the text of table files into fields of row structs. TableFiles reads a file on first
 * request, cuts it at the lines that start with "table " and remembers the result. TableReader
 * walks one such table: its constructor matches the line of names with the known columns, next
 * steps to a row, and read fills a struct through the take of its columns. The views point into
 * the text that TableFiles keeps, so it must outlive the readers.
 */
#include "conf/reader.h"
#include <algorithm>
#include "engine/codec.h"

bool readCell(std::string_view cell, std::int64_t& to) { return fromText(cell, to); }
bool readCell(std::string_view cell, double& to) { return fromText(cell, to); }
bool readCell(std::string_view cell, bool& to) { return fromText(cell, to); }

bool readCell(std::string_view cell, std::string& to) {
    to = std::string(cell);  // at once as long as it has to be
    for (std::size_t at = 0; (at = to.find("\\n", at)) != std::string::npos; ++at) to.replace(at, 2, "\n");
    return true;
}

bool readCell(std::string_view cell, SkillLevel& to) {
    return takeCell(cell, '*', to.id) && takeCell(cell, '*', to.lv);
}

/// kind:id*count.
bool readCell(std::string_view cell, wire::ItemInfo& to) {
    to.count = 0;  // without an amount
    if (!takeCell(cell, ':', to.kind)) return false;
    // 1:1001*5 gives kind 1, id 1001 and count 5; 8:12 leaves the count at 0.
    return takeCell(cell, '*', to.id) && (cell.empty() || readCell(cell, to.count));
}

const TableFiles::File& TableFiles::read(const std::string& name) {
    const auto [known, isNew] = known_.try_emplace(name);
    File& file = known->second;
    if (!isNew) return file;
    // The text must be in its final place before it is cut, as the tables hold views of it; nodes
    // of a std::map do not move.
    file.text = engine::plainLines(files_.read(name).value_or(""));
    TableText* table = nullptr;  // none between two tables
    std::string_view rest = file.text;
    for (std::size_t number = 1; !rest.empty(); ++number) {
        const auto line = cut(rest, '\n');
        if (line.starts_with("table ")) {
            const auto [added, isFirst] = file.tables.try_emplace(line.substr(6), TableText{number + 1, rest});
            if (!isFirst) sornWarn(name + ":" + toText(number) + ": a second " + std::string(line) + " is left out");
            table = isFirst ? &added->second : nullptr;
        } else if (line.empty()) table = nullptr;
        else if (table) ++table->lines;
    }
    return file;
}

const TableText* TableFiles::find(const std::string& file, std::string_view table) {
    const auto& tables = read(file).tables;
    const auto found = tables.find(table);
    if (found != tables.end()) return &found->second;
    sornWarn(file + ": no table " + std::string(table) + ", it stays empty");
    return nullptr;
}

TableReader::TableReader(const std::string& file, const TableText& table, std::span<const Column> columns)
    : file_(file), table_(table), rest_(table.text) {
    // Takes the line of names, so the next call gives the first row.
    next();
    for (auto names = line_; !names.empty();) {
        const auto name = cut(names, '\t');
        const auto column = std::ranges::find(columns, name, &Column::name);
        columns_.push_back(column == columns.end() ? nullptr : &*column);
        if (!columns_.back()) complain("nobody reads the column " + std::string(name));
    }
}

bool TableReader::next() {
    if (read_ == table_.lines) return false;
    line_ = cut(rest_, '\n');
    ++read_;
    return true;
}

bool TableReader::read(void* row) {
    auto cells = line_;
    for (const Column* column : columns_) {
        auto here = cells;
        // An empty cell or an unread column is skipped, and a short line leaves the fields of its
        // missing cells as they were.
        if (!column || cells.starts_with('\t')) cut(cells, '\t');
        else if (!cells.empty() && !column->take(cells, row)) {
            const std::string cell(cut(here, '\t'));
            complain(std::string(column->name) + " cannot be \"" + cell + "\", the row is left out");
            return false;
        }
    }
    return true;
}

void TableReader::complain(const std::string& what) const {
    sornWarn(file_ + ":" + toText(table_.line + read_ - 1) + ": " + what);
}
