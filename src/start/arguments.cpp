/*
 * Walks through the words of the command line and hands each row its value; at the first word that
 * is unknown or lacks its value it gives up, though the rows before it have been taken.
 */
#include "start/arguments.h"
#include <algorithm>
#include <cstdlib>
#include <iostream>

static void print(const std::vector<Argument>& table) {
    for (const auto& [name, value, help, take] : table) {
        const std::string left = name + (value.empty() ? "" : " " + value);
        // `--shot FILE` has 11 letters, so 15 spaces follow; one longer than 24 still gets two.
        std::cerr << "  " << left << std::string(std::max<std::size_t>(left.size(), 24) + 2 - left.size(), ' ') << help
                  << '\n';
    }
}

bool readArguments(const std::vector<Argument>& table, const std::vector<std::string>& words) {
    for (auto word = words.begin(); word != words.end(); ++word) {
        if (*word == "--help") {
            print(table);
            std::exit(0);
        }
        const auto row = std::ranges::find(table, *word, &Argument::name);
        // Any next word counts as the value, even one that looks like a name.
        const bool isKnown = row != table.end(), isWhole = isKnown && (row->value.empty() || word + 1 != words.end());
        if (!isWhole) {
            std::cerr << *word << (isKnown ? " lacks its value.\n" : " is unknown. These are known:\n");
            print(table);
            return false;
        }
        row->take(row->value.empty() ? "" : *++word);
    }
    return true;
}
