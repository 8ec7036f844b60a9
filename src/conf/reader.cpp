#include "conf/reader.h"
#include <algorithm>
#include <cstring>
#include <set>

/// Nearly all cells are short whole numbers.
bool readCell(std::string_view cell, std::int64_t& to) {
    constexpr std::size_t surelyFits = 18;  // digits
    if (cell.empty() || cell.size() > surelyFits) return fromText(cell, to);
    std::int64_t number = 0;
    for (const char c : cell) {
        if (c < '0' || c > '9') return fromText(cell, to);
        number = number * 10 + (c - '0');
    }
    to = number;
    return true;
}
bool readCell(std::string_view cell, double& to) { return fromText(cell, to); }
bool readCell(std::string_view cell, bool& to) { return fromText(cell, to); }

bool readCell(std::string_view cell, std::string& to) {
    to = std::string(cell);  // at once as long as it has to be
    for (std::size_t at = 0; (at = to.find("\\n", at)) != std::string::npos; ++at) to.replace(at, 2, "\n");
    return true;
}

/// Cuts what stands before the mark off the cell; all of it when there is none.
static std::string_view cut(std::string_view& cell, char mark) {
    const char *const from = cell.data(), *const last = from + cell.size(), *end = from;
    while (end != last && *end != mark) ++end;  // most are so short that a search would only begin
    cell = {end + (end != last), last};
    return {from, end};
}

bool readCell(std::string_view cell, SkillLevel& to) {
    const auto id = cut(cell, '*');
    return readCell(id, to.id) && readCell(cell, to.lv);
}

/// kind:id*count@chance. The chance is the server's business.
bool readCell(std::string_view cell, wire::ItemInfo& to) {
    to.count = 0;  // without an amount
    const auto kind = cut(cell, ':'), id = cut(cell, '*'), count = cut(cell, '@');
    return readCell(kind, to.kind) && readCell(id.substr(0, id.find('@')), to.id) &&
           (count.empty() || readCell(count, to.count));
}

static void tellSecondTables(const std::string& file, std::string_view text) {
    std::set<std::string_view> titles;
    for (int number = 1; !text.empty(); ++number) {
        const auto end = std::min(text.find('\n'), text.size());
        const auto line = text.substr(0, end);
        if (line.starts_with("table ") && !titles.insert(line).second)
            sornWarn(file + ":" + toText(number) + ": a second " + std::string(line) + " is left out");
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

const std::string& TableFiles::read(const std::string& name) {
    const auto [known, isNew] = texts_.try_emplace(name);
    if (!isNew) return known->second;
    known->second = files_.read(name).value_or("");
    tellSecondTables(name, known->second);
    return known->second;
}

/// Where the lines behind the title begin; at the end without one.
static std::string_view after(const std::string& title, std::string_view text) {
    if (text.starts_with(title)) return text.substr(title.size());
    const std::string line = "\n" + title;
    const void* const found = memmem(text.data(), text.size(), line.data(), line.size());
    return text.substr(found ? static_cast<const char*>(found) - text.data() + line.size() : text.size());
}

TableReader::TableReader(const std::string& file, std::string_view text, std::string_view table,
                         std::span<const Column> columns)
    : file_(file), text_(text) {
    const std::string title = "table " + std::string(table) + "\n";
    rest_ = after(title, text_);
    if (rest_.empty()) sornWarn(file_ + ": no table " + std::string(table) + ", it stays empty");
    line_ = cut(rest_, '\n');
    for (auto names = line_; !names.empty();) {
        const auto name = cut(names, '\t');
        const auto column = std::ranges::find(columns, name, &Column::name);
        columns_.push_back(column == columns.end() ? nullptr : &*column);
        if (!columns_.back()) complain("nobody reads the column " + std::string(name));
    }
}

std::size_t TableReader::size() const {
    std::size_t lines = 1;
    for (auto end = rest_.find('\n'); end != rest_.npos && !rest_.substr(end).starts_with("\n\n"); ++lines)
        end = rest_.find('\n', end + 1);
    return lines;
}

bool TableReader::next() {
    const auto end = std::min(rest_.find('\n'), rest_.size());
    line_ = rest_.substr(0, end);
    rest_.remove_prefix(std::min(end + 1, rest_.size()));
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
