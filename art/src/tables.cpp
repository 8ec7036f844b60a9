/*
 * Cuts tab-separated text files into maps: readTables collects rows under the name of their table,
 * readTexts keeps a text for each key. Both take lines from nextLine, which strips marks of other
 * editors, and cells from split; a folder that doesn't exist gives an empty result.
 */
#include "tables.h"
#include <filesystem>
#include <fstream>

namespace art {

std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> parts;
    // from may equal the size, so a separator at the end still gives a last empty part: "a,"
    // becomes "a" and "", and an empty text one empty part.
    for (std::size_t from = 0, to; from <= text.size(); from = to + 1) {
        to = std::min(text.find(at, from), text.size());
        parts.push_back(text.substr(from, to - from));
    }
    return parts;
}

/// Other editors put a mark before the first line, and end each with "\r\n".
static bool nextLine(std::istream& file, std::string& line) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (!std::getline(file, line)) return false;
    if (line.starts_with(byteOrderMark)) line.erase(0, byteOrderMark.size());
    std::erase(line, '\r');
    return true;
}

static void readTable(std::istream& file, Tables& tables) {
    std::vector<Row>* rows = nullptr;
    std::vector<std::string> columns;
    for (std::string line; nextLine(file, line);) {
        if (line.empty() || line.front() == '#') continue;
        if (line.starts_with("table ")) {
            // Tables of one name, even from several files, grow the same list, while each brings
            // its own line of columns.
            rows = &tables[split(line, ' ')[1]];
            columns.clear();
        } else if (rows && columns.empty()) {
            columns = split(line, '\t');
        } else if (rows) {
            const auto cells = split(line, '\t');
            Row& row = rows->emplace_back();
            // A short line is filled up with empty cells; cells beyond the last column are
            // dropped.
            for (std::size_t i = 0; i < columns.size(); ++i) row[columns[i]] = i < cells.size() ? cells[i] : "";
        }
    }
}

Tables readTables(const std::string& folder) {
    Tables tables;
    if (!std::filesystem::exists(folder)) return tables;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        std::ifstream file(entry.path());
        if (entry.path().extension() == ".tsv") readTable(file, tables);
    }
    return tables;
}

std::map<std::string, std::string> readTexts(const std::string& folder) {
    std::map<std::string, std::string> texts;
    if (!std::filesystem::exists(folder)) return texts;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        std::ifstream file(entry.path());
        for (std::string line; nextLine(file, line);) {
            const auto cells = split(line, '\t');  // key, arguments, text
            // Of two lines with one key, the one read later stays.
            if (cells.size() == 3) texts[cells[0]] = cells[2];
        }
    }
    return texts;
}

}  // namespace art
