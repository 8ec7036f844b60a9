// The configuration tables, as far as pictures show something of them: names, above all.
#pragma once
#include <map>
#include <string>
#include <vector>

namespace art {

using Row = std::map<std::string, std::string>;  // cells by column
using Tables = std::map<std::string, std::vector<Row>>;

Tables readTables(const std::string& folder);
/// The texts of the screens by their keys.
std::map<std::string, std::string> readTexts(const std::string& folder);
std::vector<std::string> split(const std::string& text, char at);

}  // namespace art
