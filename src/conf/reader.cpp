#include "conf/reader.h"
#include <algorithm>

bool readCell(std::string_view cell, std::int64_t& to) { return fromText(cell, to); }
bool readCell(std::string_view cell, double& to) { return fromText(cell, to); }
bool readCell(std::string_view cell, bool& to) { return fromText(cell, to); }

bool readCell(std::string_view cell, std::string& to) {
    to = cell;
    for (std::size_t at = 0; (at = to.find("\\n", at)) != std::string::npos; ++at) to.replace(at, 2, "\n");
    return true;
}

/// Cuts what stands before the mark off the cell; all of it when there is none.
static std::string_view cut(std::string_view& cell, char mark) {
    const auto end = std::min(cell.find(mark), cell.size());
    const auto part = cell.substr(0, end);
    cell.remove_prefix(std::min(end + 1, cell.size()));
    return part;
}

bool readCell(std::string_view cell, SkillLevel& to) {
    const auto id = cut(cell, '*');
    return fromText(id, to.id) && fromText(cell, to.lv);
}

/// kind:id*count@chance. The chance is the server's business.
bool readCell(std::string_view cell, wire::ItemInfo& to) {
    to.count = 0;  // without an amount
    const auto kind = cut(cell, ':'), id = cut(cell, '*'), count = cut(cell, '@');
    return fromText(kind, to.kind) && fromText(id.substr(0, id.find('@')), to.id) &&
           (count.empty() || fromText(count, to.count));
}

const std::string& TableFiles::read(const std::string& name) {
    const auto [known, isNew] = texts_.try_emplace(name);
    if (isNew) known->second = files_.read(name).value_or("");
    return known->second;
}

/// Where the lines behind the title begin; at the end without one.
static std::string_view after(const std::string& title, std::string_view text) {
    if (text.starts_with(title)) return text.substr(title.size());
    const auto start = text.find("\n" + title);
    return text.substr(start == text.npos ? text.size() : start + 1 + title.size());
}

TableReader::TableReader(const std::string& file, std::string_view text, std::string_view table,
                         std::span<const Column> columns)
    : file_(file), text_(text) {
    const std::string title = "table " + std::string(table) + "\n";
    rest_ = after(title, text_);
    if (rest_.empty()) sornWarn(file_ + ": no table " + std::string(table) + ", it stays empty");
    line_ = cut(rest_, '\n');
    if (!after(title, rest_).empty()) complain("a second table " + std::string(table) + " is left out");
    for (auto names = line_; !names.empty();) {
        const auto name = cut(names, '\t');
        const auto column = std::ranges::find(columns, name, &Column::name);
        columns_.push_back(column == columns.end() ? nullptr : &*column);
        if (!columns_.back()) complain("nobody reads the column " + std::string(name));
    }
}

std::size_t TableReader::size() const {
    const auto lines = rest_.substr(0, rest_.find("\n\n"));
    return std::ranges::count(lines, '\n') + 1;
}

bool TableReader::next() {
    line_ = cut(rest_, '\n');
    return !line_.empty();
}

bool TableReader::read(void* row) {
    auto cells = line_;
    for (const Column* column : columns_) {
        const auto cell = cut(cells, '\t');
        if (!column || cell.empty() || column->read(cell, row)) continue;
        complain(std::string(column->name) + " cannot be \"" + std::string(cell) + "\", the row is left out");
        return false;
    }
    return true;
}

void TableReader::complain(const std::string& what) const {
    const auto line = 1 + std::count(text_.data(), line_.data(), '\n');
    sornWarn(file_ + ":" + toText(line) + ": " + what);
}
