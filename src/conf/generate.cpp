// Build tool: makes the structs of the rows and the list of all tables.
// generate tables.conf FOLDER
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

using std::string;

struct Column {
    string name, type, fresh{}, comment{};
};
struct Table {
    string file, name;
    bool made = false;  // its rows follow from other tables
    std::vector<Column> columns{};
};

static Column parseColumn(const string& line) {
    std::istringstream words(line);
    Column column;
    words >> column.name >> column.type;
    std::getline(words >> std::ws, column.comment);
    if (column.name[0] == '~') column.name.erase(0, 1);
    const auto equals = std::min(column.type.find('='), column.type.size());
    if (equals < column.type.size()) column.fresh = column.type.substr(equals + 1);
    column.type.resize(equals);
    if (column.type.ends_with('?')) column.type.pop_back();
    return column;
}

static std::vector<Table> readSchema(const string& path) {
    std::ifstream schema(path);
    std::vector<Table> tables;
    string file;
    for (string line; std::getline(schema, line);) {
        std::istringstream words(line);
        string word, name;
        words >> word >> name;
        if (word == "file") file = name;
        else if (word == "table") tables.push_back({file, name, line.ends_with(" made")});
        else if (line.starts_with("  ") && line[2] != ' ' && word != "-")
            tables.back().columns.push_back(parseColumn(line));
    }
    return tables;
}

static string cppName(const string& name) {
    static const string keywords[] = {"union", "long", "do"};
    return std::ranges::count(keywords, name) ? name + "_" : name;
}

static string rowName(string table) {
    table[0] = static_cast<char>(std::toupper(table[0]));
    return table;
}

static string cppType(const string& type) {
    if (type == "real") return "double";
    if (type == "flag") return "bool";
    if (type == "text" || type == "key" || type.find('$') != string::npos) return "std::string";
    if (type == "texts") return "std::vector<std::string>";
    if (type == "levels") return "std::vector<SkillLevel>";
    if (type == "reward") return "wire::ItemInfo";
    if (type == "rewards") return "std::vector<wire::ItemInfo>";
    if (type == "ints" || type.ends_with('*')) return "std::vector<Id>";
    return "Id";
}

static void writeHeader(std::ostream& out, const std::vector<Table>& tables) {
    out << "// Made from tables.conf.\n#pragma once\n#include \"conf/table.h\"\n#include "
           "\"sornmvc/process.h\"\n\nnamespace row {\n";
    for (const Table& table : tables) {
        out << "struct " << rowName(table.name) << " {\n";
        for (const Column& column : table.columns)
            out << "    " << cppType(column.type) << " " << cppName(column.name) << "{" << column.fresh << "};"
                << (column.comment.empty() ? "" : "  // ") << column.comment << "\n";
        out << "\n    Id key() const { return " << cppName(table.columns[0].name) << "; }\n"
            << "    static std::span<const Column> columns();\n};\n";
    }
    out << "}\n\n";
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

static void writeSource(std::ostream& out, const std::vector<Table>& tables) {
    out << "#include \"conf/rows.h\"\n#include \"conf/table_code.h\"\n\nnamespace row {\n";
    for (const Table& table : tables) {
        const string row = rowName(table.name);
        out << "std::span<const Column> " << row << "::columns() {\n    static constexpr Column known[] = {\n";
        for (const Column& column : table.columns)
            out << "        column<" << row << ", " << cppType(column.type) << ", &" << row
                << "::" << cppName(column.name) << ">(\"" << column.name << "\"),\n";
        out << "    };\n    return known;\n}\n";
    }
    out << "}\n\n";
    for (const Table& table : tables) out << "template class Table<row::" << rowName(table.name) << ">;\n";
    out << "\nConf::Conf(engine::Files from)\n    : files(std::move(from)),\n      ";
    for (const Table& table : tables)
        out << cppName(table.name) << "(files, \"auto/" << table.file << ".tsv\", \"" << table.name << "\"),\n      ";
    out << "all{";
    for (const Table& table : tables) out << "&" << cppName(table.name) << ", ";
    out << "} {\n";
    for (const Table& table : tables)
        if (table.made) out << "    " << table.name << ".makeRowsWith(make" << rowName(table.name) << ", *this);\n";
    out << "}\n";
}

/// Leaves an unchanged file alone, so that only what a change concerns is compiled again.
static void write(const std::filesystem::path& path, const string& text) {
    std::ostringstream old;
    old << std::ifstream(path).rdbuf();
    if (old.str() != text) std::ofstream(path) << text;
}

int main(int, char** arguments) {
    const auto tables = readSchema(arguments[1]);
    const std::filesystem::path folder = arguments[2];
    std::filesystem::create_directories(folder);
    std::ostringstream header, source;
    writeHeader(header, tables);
    writeSource(source, tables);
    write(folder / "rows.h", header.str());
    write(folder / "rows.cpp", source.str());
}
