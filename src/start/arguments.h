// The command line. Each part of the client adds its own rows.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Argument {
    std::string name, value;  // --shot FILE; a switch has no value
    std::string help;
    std::function<void(const std::string& value)> take;
};

/// False when a word is unknown or lacks its value; then it has printed the table. "--help" prints it and ends.
bool readArguments(const std::vector<Argument>& table, const std::vector<std::string>& words);
