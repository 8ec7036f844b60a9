// Build tool: makes the structs of the rows and the list of all tables.
// generate tables.conf FOLDER
#include <algorithm>
#include <iostream>
#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>
#include "wire/write_made.h"

using std::string;

// The text in fresh ends up between the braces behind the field: `lv{1}` for 1, `lv{}` when it is
// empty.
struct Column {
    string name, type, fresh{};  // the type is C++'s
};
struct Table {
    string file, name;
    bool made = false;  // its rows follow from other tables
    std::vector<Column> columns{};
};

/// What C++ calls a type of tables.conf; empty for one that nobody knows.
static string cppType(const string& type) {
    static const std::map<string, string> plain = {
        {"int", "Id"},
        {"real", "double"},
        {"flag", "bool"},
        {"text", "std::string"},
        {"key", "std::string"},
        {"ints", "std::vector<Id>"},
        {"percents", "std::vector<Id>"},
        {"texts", "std::vector<std::string>"},
        {"levels", "std::vector<SkillLevel>"},
        {"reward", "wire::ItemInfo"},
        {"rewards", "std::vector<wire::ItemInfo>"},
    };
    // An arrow or an at sign in front decides before the test for '|' and the lookup get a look at
    // the rest. A star at the very end makes a list of the reference: `->wife*` is
    // std::vector<Id>, `->wife` a single Id.
    if (type.starts_with("->")) return type.ends_with('*') ? "std::vector<Id>" : "Id";
    if (type.starts_with('@')) return type.find('$') == string::npos ? "Id" : "std::string";
    if (type.find('|') != string::npos) return "std::string";
    const auto known = plain.find(type);
    return known == plain.end() ? "" : known->second;
}

// For `~lv int?=1` the name becomes lv, the default 1 and the type Id. The default has to go
// first, since the question mark stands before the equals sign and cppType knows neither. An
// unknown type leaves column.type empty, which readSchema takes as an error.
static Column parseColumn(const string& line) {
    std::istringstream words(line);
    Column column;
    words >> column.name >> column.type;
    if (column.name[0] == '~') column.name.erase(0, 1);
    // Without an equals sign find gives npos; the smaller of both is then the full length, so
    // nothing is cut off. resize(npos) would throw.
    const auto equals = std::min(column.type.find('='), column.type.size());
    if (equals < column.type.size()) column.fresh = column.type.substr(equals + 1);
    column.type.resize(equals);
    if (column.type.ends_with('?')) column.type.pop_back();
    column.type = cppType(column.type);
    return column;
}

// A file line holds for the tables after it, a table line opens a table, and a line indented by
// exactly two spaces adds a column to the table opened last. So the order of the lines carries
// meaning, and a column needs a table line above it.
static std::vector<Table> readSchema(const string& path) {
    std::ifstream schema(path);
    std::vector<Table> tables;
    string file;
    int number = 1;
    for (string line; std::getline(schema, line); ++number) {
        std::istringstream words(line);
        string word, name;
        words >> word >> name;
        if (word == "file") file = name;
        else if (word == "table") tables.push_back({file, name, line.ends_with(" made")});
        if (!line.starts_with("  ") || line[2] == ' ' || word == "-") continue;
        tables.back().columns.push_back(parseColumn(line));
        if (!tables.back().columns.back().type.empty()) continue;
        // Leaving here keeps the earlier output whole, as main writes nothing before the schema is
        // read.
        std::cerr << path << ":" << number << ": there is no type " << name << "\n";
        std::exit(1);
    }
    return tables;
}

// Changes members in C++ alone: the column long becomes the field long_, while the data file still
// calls it long. A name that is another keyword needs an entry here.
static string cppName(const string& name) {
    static const string keywords[] = {"union", "long", "do"};
    return std::ranges::count(keywords, name) ? name + "_" : name;
}

static string rowName(string table) {
    table[0] = static_cast<char>(std::toupper(table[0]));
    return table;
}

/// What all read: it names the rows, and only a new table changes it.
static void writeTables(std::ostream& out, const std::vector<Table>& tables) {
    out << "// Made from tables.conf. What a row holds stands in the header of its file.\n#pragma once\n"
        << "#include \"conf/table.h\"\n#include \"sornmvc/process.h\"\n\nnamespace row {\n";
    for (const Table& table : tables)
        out << "struct " << rowName(table.name) << ";  // #include \"conf/" << table.file << ".h\"\n";
    out << "}\n\n";
    // Sources that use a table compile no code for it; writeColumns writes the matching
    // instantiation.
    for (const Table& table : tables) out << "extern template class Table<row::" << rowName(table.name) << ">;\n";
    out << "\n/// All tables, by the names of their files and their own.\nstruct Conf {\n"
        << "    explicit Conf(engine::Files files = process().files);\n\n    TableFiles files;\n";
    for (const Table& table : tables)
        out << "    Table<row::" << rowName(table.name) << "> " << cppName(table.name) << ";\n";
    out << "    std::vector<const AnyTable*> all;  // in this order\n};\n";
    for (const Table& table : tables)
        if (table.made)
            out << "std::vector<row::" << rowName(table.name) << "> make" << rowName(table.name)
                << "(const Conf& tables);\n";
}

static void writeTablesSource(std::ostream& out, const std::vector<Table>& tables) {
    out << "#include \"conf/tables.h\"\n\nConf::Conf(engine::Files from)\n    : files(std::move(from)),\n      ";
    // Same order as the members in writeTables. The name goes out as a literal, since a table
    // keeps a mere string_view of it.
    for (const Table& table : tables)
        out << cppName(table.name) << "(files, \"auto/" << table.file << ".tsv\", \"" << table.name << "\"),\n      ";
    out << "all{";
    for (const Table& table : tables) out << "&" << cppName(table.name) << ", ";
    out << "} {\n";
    // This hands over the function and the address of Conf but calls nothing: the rows are made on
    // first use, when the other tables are there.
    for (const Table& table : tables)
        if (table.made) out << "    " << table.name << ".makeRowsWith(make" << rowName(table.name) << ", *this);\n";
    out << "}\n";
}

/// Without the comments on the columns, so that a better one compiles nothing.
static void writeRow(std::ostream& out, const Table& table) {
    out << "struct " << rowName(table.name) << " {\n";
    for (const Column& column : table.columns)
        out << "    " << column.type << " " << cppName(column.name) << "{" << column.fresh << "};\n";
    // The first column of a table is its key, so putting another column in front in tables.conf
    // changes what find looks for.
    out << "\n    Id key() const { return " << cppName(table.columns[0].name) << "; }\n"
        << "    static std::span<const Column> columns();\n};\n";
}

static void writeColumns(std::ostream& out, const Table& table) {
    const string row = rowName(table.name);
    // The array is static because columns() returns a span of it, which must outlive the call.
    out << "\nstd::span<const Column> row::" << row << "::columns() {\n    static constexpr Column known[] = {\n";
    // The pointer to the member takes the C++ name, the string the name from tables.conf, which
    // TableReader compares with the head of the data.
    for (const Column& column : table.columns)
        out << "        column<" << row << ", " << column.type << ", &" << row << "::" << cppName(column.name) << ">(\""
            << column.name << "\"),\n";
    out << "    };\n    return known;\n}\ntemplate class Table<row::" << row << ">;\n";
}

/// The rows of a file of tables, and how they are read.
static void writeFile(const std::filesystem::path& folder, const string& file, const std::vector<Table>& tables) {
    std::ostringstream header, source;
    header << "// Made from tables.conf, which says what the columns mean.\n#pragma once\n"
           << "#include \"conf/reader.h\"\n\nnamespace row {\n";
    source << "#include \"conf/" << file << ".h\"\n#include \"conf/table_code.h\"\n";
    for (const Table& table : tables)
        if (table.file == file) {
            writeRow(header, table);
            writeColumns(source, table);
        }
    header << "}\n";
    writeMade(folder / (file + ".h"), header.str());
    writeMade(folder / (file + ".cpp"), source.str());
}

int main(int, char** arguments) {
    const auto tables = readSchema(arguments[1]);
    const std::filesystem::path folder = arguments[2];
    std::filesystem::create_directories(folder);
    std::ostringstream header, source;
    writeTables(header, tables);
    writeTablesSource(source, tables);
    writeMade(folder / "tables.h", header.str());
    writeMade(folder / "tables.cpp", source.str());
    // insert tells whether the file is new, so each file is written once, with its tables gathered
    // from the whole list even when they stand apart.
    std::set<string> files;
    for (const Table& table : tables)
        if (files.insert(table.file).second) writeFile(folder, table.file, tables);
}
