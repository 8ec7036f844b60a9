// Checks the tables and the texts of the game against what their readers rely on. A line for each fault, with its
// place. check_tables [FOLDER OF THE SOURCES]
#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <regex>
#include <set>
#include <sstream>
#include <vector>
#include "engine/codec.h"

using std::string;
using Strings = std::vector<string>;

// type is the word from the schema without its default or question mark; checkCell tells what it
// asks of a cell.
struct Column {
    string name, type;
    bool mayBeEmpty;
};
// cells[i] belongs to columns[i] of the table, whatever the order in the file. A column that the
// file lacks has an empty cell here.
struct Row {
    string place;  // file and line
    Strings cells;
};
// count is "?", a number, or a number with "+" for a lower bound. keys has the first cell of each
// row once, so it is smaller than rows when a key repeats. The rows of a made table are not
// checked.
struct Table {
    string file, count;  // of the rows
    bool gapless, made;
    std::vector<Column> columns{};
    std::vector<Row> rows{};
    std::set<string> keys{};
};

// Every complaint adds one; the exit code of the program depends on it.
static int faults = 0;
static std::filesystem::path painted;  // none: pictures are not looked for
static string sources;                 // all code, to see which keys somebody answers

static void complain(const string& place, const string& what) {
    std::cout << place << ": " << what << '\n';
    ++faults;
}

// Keeps empty parts: "a||b" gives three, "a|" gives "a" and "". An empty text gives one empty
// part, so the result always has a last element.
static Strings split(const string& text, char between) {
    Strings parts;
    for (std::size_t from = 0, to; from <= text.size(); from = to + 1) {
        to = std::min(text.find(between, from), text.size());
        parts.push_back(text.substr(from, to - from));
    }
    return parts;
}

/// As the game reads them.
static Strings linesOf(const std::filesystem::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    Strings lines = split(engine::plainLines(text.str()), '\n');
    // The line break at the end of the file leaves an empty part behind it. Only this one is
    // dropped; further empty lines stay and count.
    if (lines.back().empty()) lines.pop_back();
    for (int number = 1; const auto& line : lines) {
        // A line that the conversion would change was not valid as it stood.
        if (engine::toUtf8(line) != line) complain(path.string() + ":" + std::to_string(number), "it is no UTF-8");
        ++number;
    }
    return lines;
}

// Several blanks in a row separate like one. Tabs do not separate.
static Strings wordsOf(const string& line) {
    Strings words = split(line, ' ');
    std::erase(words, "");
    return words;
}

// The number has to fill the whole text: "", "12a", " 12" and "+5" give nothing, and neither does
// a number too large for the type.
template <class Number> static std::optional<Number> as(const string& text) {
    Number number;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
static bool isWhole(const string& text) { return as<std::int64_t>(text).has_value(); }

// What the tables should be like

using Tables = std::map<string, Table>;

// Either a question mark or a default lets the cell be empty. "~cash int=0" becomes the name cash
// and the type int, and it may be empty.
static Column parseColumn(const Strings& words) {
    string type = words[1].substr(0, words[1].find('='));
    const bool optional = type.ends_with('?') || type.size() < words[1].size();
    if (type.ends_with('?')) type.pop_back();
    return {words[0].starts_with('~') ? words[0].substr(1) : words[0], type, optional};
}

// Reads line by line: a file line holds for all tables after it, and a table line opens the table
// that takes the columns below. Columns are indented by exactly two blanks; deeper lines and those
// with a dash there are passed over.
static Tables readSchema(const string& path) {
    Tables tables;
    // Points into the map, whose elements stay where they are when others are added.
    Table* table = nullptr;
    string file;
    std::ifstream schema(path);
    for (string line; std::getline(schema, line);) {
        const auto words = wordsOf(line);
        if (line.starts_with("file ")) file = words[1];
        else if (line.starts_with("table "))
            table = &(tables[words[1]] = {file, words[2].substr(5), std::ranges::count(words, "gapless") > 0,
                                          std::ranges::count(words, "made") > 0});
        else if (line.starts_with("  ") && line[2] != ' ' && line[2] != '-')
            table->columns.push_back(parseColumn(words));
    }
    return tables;
}

// What they are like

static void checkNames(const Table& table, const string& place, const Strings& names) {
    // Looks both ways, so the order of the columns is free. A column whose cells may be empty must
    // still be named in the file.
    for (const auto& name : names)
        if (!std::ranges::count(table.columns, name, &Column::name)) complain(place, "nobody reads the column " + name);
    for (const auto& column : table.columns)
        if (!std::ranges::count(names, column.name)) complain(place, "the column " + column.name + " is missing");
}

/// The rows keep the cells in the order of the schema.
static void readRows(const std::filesystem::path& path, Tables& tables) {
    // These two are the state of the reader. Without a table, lines are skipped up to the next
    // "table "; with a table but no names, the next line is the heading.
    Table* table = nullptr;
    Strings names;
    int number = 0;
    for (const auto& line : linesOf(path)) {
        const string place = path.string() + ":" + std::to_string(++number);
        if (line.empty()) {
            table = nullptr;
        } else if (line.starts_with("table ")) {
            const auto known = tables.find(line.substr(6));
            // A table is accepted only in the file that the schema gives for it. Elsewhere its
            // rows are skipped after one complaint.
            table = known == tables.end() || known->second.file != path.stem() ? nullptr : &known->second;
            if (!table) complain(place, "nobody reads this table here");
            else if (!table->rows.empty()) complain(place, "there is another table of this name");
            names.clear();
        } else if (table && names.empty()) {
            names = split(line, '\t');
            checkNames(*table, place, names);
        } else if (table) {
            auto cells = split(line, '\t');
            if (cells.size() > names.size()) complain(place, "more cells than columns");
            // Empty cells at the end of a line may be left out; they are filled up here. Cells
            // beyond the heading are dropped, so that each index below stays within names.
            cells.resize(names.size());
            Row row{place, {}};
            for (const auto& column : table->columns) {
                // Brings the cells from the order of the file into that of the schema.
                const auto at = std::ranges::find(names, column.name) - names.begin();
                row.cells.push_back(at < std::ssize(names) ? cells[at] : "");
            }
            // The first column of the schema is the key, even if it stands elsewhere in the file.
            table->keys.insert(row.cells[0]);
            table->rows.push_back(std::move(row));
        }
    }
}

// The check of a cell. Each gives what is wrong with it, or nothing.

static string checkKey(const Tables& tables, const string& table, const string& key) {
    // at() throws for an unknown name, so each table that a type or a reward refers to must be in
    // the schema. For a made table any whole number passes as a key.
    const Table& other = tables.at(table);
    const bool known = other.made ? isWhole(key) : other.keys.contains(key);
    return known ? "" : "there is no " + table + " " + key;
}

// A reward is kind:id with an optional *amount. In "1:89*5" the colon is at 1 and the star at 4,
// which gives kind 1, id 89 and amount 5. Without a star the length becomes huge and substr takes
// the rest as the id.
static string checkReward(const Tables& tables, const string& reward) {
    // The kind tells in which table the id is looked up; several kinds share one.
    static const std::map<string, string> tablesOfKinds = {
        {"1", "item"}, {"2", "enumItem"}, {"3", "wife"}, {"4", "wife"},  {"5", "hero"},  {"6", "hero"},
        {"7", "hero"}, {"8", "wife"},     {"9", "wife"}, {"10", "item"}, {"11", "item"}, {"12", "wife"}};
    const auto colon = reward.find(':'), star = reward.find('*');
    const string kind = reward.substr(0, colon), id = reward.substr(colon + 1, star - colon - 1);
    if (colon == string::npos || !tablesOfKinds.contains(kind)) return "there is no reward " + reward;
    if (star != string::npos && !isWhole(reward.substr(star + 1))) return "no amount in " + reward;
    return checkKey(tables, tablesOfKinds.at(kind), id);
}

static string checkRewards(const Tables& tables, const string& rewards) {
    // Stops at the first fault. Two blanks in a row make an empty reward between them, which is a
    // fault as well.
    for (const auto& reward : split(rewards, ' '))
        if (auto fault = checkReward(tables, reward); !fault.empty()) return fault;
    return "";
}

// "30|70" adds up to 100 and passes; "30|60" is reported with its sum of 90.
static string checkPercents(const string& percents) {
    std::int64_t sum = 0;
    for (const auto& percent : split(percents, '|')) sum += as<std::int64_t>(percent).value_or(0);
    return sum == 100 ? "" : "the chances add up to " + std::to_string(sum);
}

// The path counts from the painted folder or from res; one of them is enough. Without a painted
// folder every picture passes.
static string checkPicture(const string& path) {
    if (painted.empty() || std::filesystem::exists(painted / path) || std::filesystem::exists("res/" + path)) return "";
    return "there is no picture " + path;
}

/// The number of a picture, in a type like @plat/plat/#.jpg; where a $ stands, its name.
static string checkPicture(const string& type, const string& cell) {
    // For the type @plat/plat/#.jpg a cell of 12 becomes assetsRes/res/plat/plat/12.jpg. The type
    // must have a # or a $, since its place is used without a further look.
    string path = "assetsRes/res/" + type.substr(1);
    const auto place = path.find_first_of("#$");
    if (path[place] == '#' && !isWhole(cell)) return "it is no whole number";
    // 0 stands for no picture.
    return cell == "0" ? "" : checkPicture(path.replace(place, 1, cell));
}

/// A view or a command that a table names: somebody answers it.
static string checkKey(const string& key) {
    // The key has to stand in quotes somewhere in the code, so readSources must have run before.
    const bool known = sources.find('"' + key + '"') != string::npos;
    return known ? "" : "nobody answers " + key;
}

static string checkCell(const Tables& tables, const Column& column, const string& cell) {
    // Empty cells are settled here; all the checks below can count on some text.
    if (cell.empty()) return column.mayBeEmpty ? "" : "it is empty";
    const string& type = column.type;
    const auto all = [&](char between, auto check) { return std::ranges::all_of(split(cell, between), check); };
    if (type == "int") return isWhole(cell) ? "" : "it is no whole number";
    if (type == "real") return as<double>(cell) ? "" : "it is no number";
    if (type == "flag") return cell == "0" || cell == "1" ? "" : "it is neither 0 nor 1";
    if (type == "ints") return all('|', isWhole) ? "" : "it is no list of numbers";
    if (type == "percents") return checkPercents(cell);
    if (type == "texts") return all('|', [](const string& text) { return !text.empty(); }) ? "" : "a text is empty";
    if (type == "reward" || type == "rewards") return checkRewards(tables, cell);
    if (type == "levels") return cell.find('*') != string::npos ? "" : "it is no list of levels";
    if (type == "key") return checkKey(cell);
    if (type.starts_with("@")) return checkPicture(type, cell);
    // A type such as a|b lists the words that are allowed. Types with a prefix of @ have returned
    // before this.
    if (type.find('|') != string::npos)
        return std::ranges::count(split(type, '|'), cell) ? "" : "it is none of " + type;
    // A type that no line above knows is free text. Only a cell that looks like the path of a
    // picture is followed up.
    if (!type.starts_with("->")) return cell.starts_with("assetsRes/") ? checkPicture(cell) : "";
    // "->hero" and "->hero*" both give hero: without a star the length runs past the end and
    // substr stops there.
    const string table = type.substr(2, type.find('*') - 2);
    // A single reference may be 0 for nobody if the column may be empty. In a list, which the star
    // marks, each key has to exist, 0 included.
    if (!type.ends_with('*')) return cell == "0" && column.mayBeEmpty ? "" : checkKey(tables, table, cell);
    for (const auto& key : split(cell, '|'))
        if (auto fault = checkKey(tables, table, key); !fault.empty()) return fault;
    return "";
}

static void checkTable(const Tables& tables, const string& name, const Table& table) {
    if (table.made) return;
    const string place = "res/auto/" + table.file + ".tsv", count = std::to_string(table.rows.size());
    const bool open = table.count == "?", least = table.count.ends_with('+');
    // "?" asks for at least one row and "40+" for 40 or more, where stoul stops at the plus. Any
    // other count is compared as text and must be met exactly.
    if (open ? table.rows.empty() : least ? table.rows.size() < std::stoul(table.count) : count != table.count)
        complain(place, name + " has " + count + " rows, not " + table.count);
    // Where the first column refers to another table, several rows may belong to the same key
    // there.
    const bool mayRepeat = table.columns[0].type.starts_with("->");
    if (!mayRepeat && table.keys.size() < table.rows.size()) complain(place, "a key of " + name + " repeats");
    for (const Row* last = nullptr; const Row& row : table.rows) {
        for (std::size_t i = 0; i < table.columns.size(); ++i)
            if (const auto fault = checkCell(tables, table.columns[i], row.cells[i]); !fault.empty())
                complain(row.place, name + "." + table.columns[i].name + ": " + fault);
        // Compares with the row before, so the order in the file matters: 1, 2, 4 is reported at
        // 4. The first row may start at any number, but a later key that is no number is reported
        // too.
        if (last && table.gapless && as<double>(row.cells[0]) != as<double>(last->cells[0]).value_or(0) + 1)
            complain(row.place, name + " has a gap before " + row.cells[0]);
        last = &row;
    }
}

// Texts

/// The "%" places that need an argument; -1 for a percent sign that stands alone.
static int placesIn(const string& text) {
    int places = 0;
    // Steps over the sign and the character after it, so "%%" is passed as one. "%d of %s, 50%%"
    // has 2 places; "50%" at the end of a text gives -1, and so does "%5d".
    for (std::size_t at = 0; (at = text.find('%', at)) != string::npos; at += 2) {
        const char next = at + 1 < text.size() ? text[at + 1] : ' ';
        if (next == 'd' || next == 's') ++places;
        else if (next != '%') return -1;
    }
    return places;
}

static void checkTexts(const std::filesystem::path& path, std::set<string>& known) {
    for (int number = 0; const auto& line : linesOf(path)) {
        if (++number == 1) continue;  // the names of the columns
        const string place = path.string() + ":" + std::to_string(number);
        const auto cells = split(line, '\t');
        if (cells.size() != 3 || cells[2].empty()) {
            complain(place, "a line is a key, the number of its arguments and a text");
            continue;
        }
        // known is shared by all files of texts, so a key may not come back in another file
        // either.
        if (!known.insert(cells[0]).second) complain(place, cells[0] + " has a text already");
        const int places = placesIn(cells[2]);
        // An empty cell means no arguments. A text may use fewer than its number says, but not
        // more.
        const auto arguments = as<int>(cells[1].empty() ? "0" : cells[1]);
        if (!arguments) complain(place, "the number of its arguments is none");
        else if (places < 0) complain(place, "a percent sign is written %%");
        else if (places > *arguments) complain(place, "more places than arguments");
    }
}

/// Every key that the code asks lang for has a text. Of a family of keys the code names only the beginning.
static void checkUses(const std::filesystem::path& path, const string& code, const std::set<string>& known) {
    // The second group matches when the key is followed by " +", that is, when the code adds the
    // rest of the key.
    static const std::regex use("lang\\(\"([^\"]+)\"( \\+)?");
    // These names are accepted without a text.
    static const std::set<string> functions = {"time", "timeStamp", "timeYMD", "parseNum", "dateDiff", "speTimeDiff"};
    for (std::sregex_iterator found(code.begin(), code.end(), use), end; found != end; ++found) {
        const string key = (*found)[1];
        // The first key that is not less than the beginning. If any key starts with it, this one
        // does, so one look is enough.
        const auto next = known.lower_bound(key);
        const bool family = (*found)[2].matched && next != known.end() && next->starts_with(key);
        if (!family && !known.contains(key) && !functions.contains(key))
            complain(path.string() + ":" + std::to_string(1 + std::count(code.begin(), (*found)[0].first, '\n')),
                     "there is no text " + key);
    }
}

// Also fills sources with all the code joined together, which checkKey searches later.
static std::map<std::filesystem::path, string> readSources() {
    std::map<std::filesystem::path, string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (!entry.is_regular_file()) continue;
        std::ostringstream code;
        code << std::ifstream(entry.path()).rdbuf();
        sources += files[entry.path()] = code.str();
    }
    return files;
}

int main(int count, char** arguments) {
    // Comes first, because all paths below are relative to this folder, and so is a relative
    // second argument.
    if (count > 1) std::filesystem::current_path(arguments[1]);
    // Only a folder with the mark .painted in it is used; otherwise painted stays empty and
    // pictures are not checked.
    if (count > 2 && std::filesystem::exists(string(arguments[2]) + "/.painted")) painted = arguments[2];
    const auto files = readSources();
    Tables tables = readSchema("src/conf/tables.conf");
    for (const auto& entry : std::filesystem::directory_iterator("res/auto"))
        if (entry.path().extension() == ".tsv") readRows(entry.path(), tables);
    // References go from table to table, so this can start only when all files have been read.
    for (const auto& [name, table] : tables) checkTable(tables, name, table);
    std::set<string> texts;
    for (const auto& entry : std::filesystem::directory_iterator("res/auto/lang")) checkTexts(entry.path(), texts);
    // Needs the texts of all files, or keys from a later one would be reported as missing.
    for (const auto& [path, code] : files) checkUses(path, code, texts);
    std::cout << tables.size() << " tables, " << texts.size() << " texts, " << faults << " faults\n";
    return faults > 0;
}
