/*
 * Spreads the lines of .art files into a map of recipes keyed by picture path, and holds the
 * lookups by which painters read their values. readRecipes loads tables and texts first, because
 * membersOf turns a line into one member for each combination of its braces, and resolve then
 * fills the line's values from that member's choices and table cells. References by "of" are
 * followed only once the files have been read, so a line may refer to one that comes after it.
 */
#include "recipe.h"
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>
#include "palette.h"
#include "tables.h"

namespace art {

// The fallback serves a missing key only: a key set to an empty value gives the empty string,
// which has() counts as absent.
std::string Values::text(std::string_view key, std::string_view fallback) const {
    const auto found = values_.find(key);
    return found == values_.end() ? std::string(fallback) : found->second;
}
// Text that doesn't begin with a number gives 0, not the fallback, as atof reports no failure.
double Values::number(std::string_view key, double fallback) const {
    const auto found = values_.find(key);
    return found == values_.end() ? fallback : std::atof(found->second.c_str());
}
Colour Values::colour(std::string_view key, Colour fallback) const {
    // A name that the palette lacks gives the fallback without complaint.
    const auto found = palette::names.find(text(key));
    return found == palette::names.end() ? fallback : found->second;
}
Values Values::without(const std::string& key) const {
    Values result = *this;
    result.values_.erase(key);
    return result;
}
// The argument is a copy, so neither side changes: a=1 over a=2 b=3 gives a=1 b=3.
Values Values::over(Values below) const {
    for (const auto& [key, value] : values_) below.set(key, value);
    return below;
}
// The map keeps its keys sorted, so equal values give equal text in whatever order they were set.
std::string Values::all() const {
    std::string result;
    for (const auto& [key, value] : values_) result += key + "=" + value + " ";
    return result;
}

namespace {

/// One member of a family: what was chosen for each pair of braces, and the rows that were chosen from tables.
struct Member {
    // Grows brace by brace; what follows the last brace is added at the end of membersOf.
    std::string path;
    std::vector<std::string> choices;
    // Where each choice stood among those of its braces, from 0. The first one picks from
    // "[a,b,c]" in resolve.
    std::vector<std::size_t> positions;
    Row cells;
};

struct Choice {
    std::string text;
    Row cells;  // "hero.name" and its like
};

// Digits must stand on both sides of the dash, so "half-open" remains a word. The cast is needed
// because isdigit is undefined for negative values, which bytes beyond ASCII can be.
bool isRange(const std::string& text, std::size_t dash) {
    const auto isDigit = [&](std::size_t at) {
        return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
    };
    return dash != std::string::npos && dash > 0 && isDigit(dash - 1) && isDigit(dash + 1);
}

/// "red,green", "1-8", "npc1-15,hero", or "hero.heroid" for a column of a table.
std::vector<Choice> choicesOf(const std::string& braces, const Tables& tables) {
    std::vector<Choice> result;
    for (const auto& part : split(braces, ',')) {
        const auto dot = part.find('.'), dash = part.find('-');
        if (dot != std::string::npos) {
            const auto table = tables.find(part.substr(0, dot));
            // An unknown table adds no choices. If its braces hold nothing else, the family has no
            // members and the line yields no recipe.
            if (table == tables.end()) continue;
            for (const auto& row : table->second) {
                Choice choice{row.contains(part.substr(dot + 1)) ? row.at(part.substr(dot + 1)) : "", {}};
                for (const auto& [column, cell] : row) choice.cells[table->first + "." + column] = cell;
                // Rows without text in this column are skipped here, so positions count only the
                // rows that were kept.
                if (!choice.text.empty()) result.push_back(choice);
            }
        } else if (isRange(part, dash)) {
            // In "npc1-15" the last character before the dash that is no digit is at 2, so the
            // prefix is "npc" and the count runs from 1 to 15. In "1-8" nothing is found, and npos
            // + 1 wraps to 0: an empty prefix.
            const auto digits = part.find_last_not_of("0123456789", dash - 1) + 1;
            for (int i = std::stoi(part.substr(digits)); i <= std::stoi(part.substr(dash + 1)); ++i)
                result.push_back({part.substr(0, digits) + std::to_string(i), {}});
        } else {
            result.push_back({part, {}});
        }
    }
    return result;
}

std::vector<Member> membersOf(const std::string& family, const Tables& tables) {
    // One empty member to start from, so that a family without braces still gives one.
    // "{a,b}{1-3}" makes 2, then 6, with the last braces changing fastest.
    std::vector<Member> members{{}};
    std::size_t from = 0;
    for (std::size_t open; (open = family.find('{', from)) != std::string::npos;) {
        // Without a closing brace find gives npos, and close + 1 would wrap to 0 and start the
        // loop over; the limit keeps it moving forward.
        const std::size_t close = std::min(family.find('}', open), family.size() - 1);
        const auto choices = choicesOf(family.substr(open + 1, close - open - 1), tables);
        std::vector<Member> longer;
        for (const auto& member : members)
            for (std::size_t i = 0; i < choices.size(); ++i) {
                Member& next = longer.emplace_back(member);
                next.path += family.substr(from, open - from) + choices[i].text;
                next.choices.push_back(choices[i].text);
                next.positions.push_back(i);
                // insert leaves existing keys alone: if two braces choose from the same table, the
                // cells of the first row stay.
                next.cells.insert(choices[i].cells.begin(), choices[i].cells.end());
            }
        members = std::move(longer);
        from = close + 1;
    }
    for (auto& member : members) {
        member.path += family.substr(from);
        // "a/{x,y}/$1" becomes "a/x/x" and "a/y/y". A path without braces keeps its "$1".
        for (std::size_t at; !member.choices.empty() && (at = member.path.find("$1")) != std::string::npos;)
            member.path.replace(at, 2, member.choices.front());
    }
    return members;
}

/// "$1" is the first choice, "$hero.name" a cell of the chosen row, "[a,b,c]" goes in step with the first choice.
std::string resolve(const std::string& value, const Member& member) {
    // The list starts again when it runs out: with three entries, the fourth member gets the
    // first.
    if (value.starts_with('[') && value.ends_with(']') && !member.positions.empty()) {
        const auto list = split(value.substr(1, value.size() - 2), ',');
        return list[member.positions.front() % list.size()];
    }
    const auto dollar = value.find('$');
    if (dollar == std::string::npos) return value;
    const std::string before = value.substr(0, dollar), name = value.substr(dollar + 1);
    // The whole rest of the value is taken as the cell's name, so "$hero.name" has to come last in
    // it. After a number more may follow: "$2.png" is the second choice and ".png". What matches
    // neither gives an empty string, and readLine then leaves the value out.
    if (const auto cell = member.cells.find(name); cell != member.cells.end()) return before + cell->second;
    const std::size_t number = std::atoi(name.c_str()),
                      end = std::min(name.find_first_not_of("0123456789"), name.size());
    return number >= 1 && number <= member.choices.size() ? before + member.choices[number - 1] + name.substr(end) : "";
}

/// As in layouts, "btn/red" is the file assetsRes/res/btn/red.png; "/plist/m1" starts at the root.
std::string fileOf(const std::string& picture) {
    // Both recipe paths and the names in "of" go through here, so that they meet under the same
    // key.
    const std::string path = picture.starts_with('/') ? picture.substr(1) : "assetsRes/res/" + picture;
    return std::filesystem::path(path).has_extension() ? path : path + ".png";
}

/// What recipes may refer to.
struct Known {
    Tables tables;
    std::map<std::string, std::string> texts;
};

void readLine(const std::string& line, const std::string& place, const Known& known,
              std::map<std::string, Recipe>& recipes) {
    std::istringstream words(line);
    std::string family, size, painter, word;
    if (!(words >> family) || family.front() == '#') return;
    words >> size >> painter;
    std::vector<std::string> told;
    while (words >> word && word != "#") told.push_back(word);

    for (const auto& member : membersOf(family, known.tables)) {
        // atoi stops at the "x": "120x80" gives a width of 120 here and a height of 80 below;
        // without an "x" the height stays 0.
        Recipe recipe{member.path, painter, std::atoi(size.c_str()), 0, {}, place};
        const auto times = size.find('x');
        if (times != std::string::npos) recipe.height = std::atoi(size.c_str() + times + 1);
        for (const auto& one : told) {
            const auto equals = one.find('=');
            const std::string value = equals == std::string::npos ? "1" : one.substr(equals + 1);
            std::string resolved = resolve(value, member);
            // Texts are looked up after resolving, so a key may be put together from "$1" or a
            // cell.
            if (const auto text = known.texts.find(resolved); text != known.texts.end()) resolved = text->second;
            if (!resolved.empty()) recipe.values.set(one.substr(0, equals), resolved);
        }
        recipe.path = fileOf(recipe.path);
        recipes[recipe.path] = recipe;
    }
}

/// "of=PICTURE": as large as that one and painted as it is, but for what the line itself says.
void takeAfter(Recipe& recipe, const std::map<std::string, Recipe>& recipes) {
    const auto original = recipes.find(fileOf(recipe.values.text("of")));
    if (original == recipes.end())
        throw std::runtime_error(recipe.place + ": nobody paints " + recipe.values.text("of") + ", for " + recipe.path);
    // Size and values are taken over, but the painter remains the one named on the recipe's own
    // line.
    recipe.width = original->second.width;
    recipe.height = original->second.height;
    recipe.values = recipe.values.without("of").over(original->second.values);
}

}  // namespace

std::map<std::string, Recipe> readRecipes(const std::string& folder, const std::string& tableFolder) {
    Known known{readTables(tableFolder), readTexts(tableFolder + "/lang")};
    // merge moves only tables whose names aren't taken yet, so those of tableFolder win over those
    // beside the recipes.
    known.tables.merge(readTables(folder));
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".art") files.push_back(entry.path());
    // A directory is listed in no particular order, and later lines replace earlier ones, so the
    // result would otherwise depend on the file system.
    std::ranges::sort(files);

    std::map<std::string, Recipe> recipes;
    for (const auto& path : files) {
        std::ifstream file(path);
        int number = 0;
        for (std::string line; std::getline(file, line);)
            readLine(line, path.filename().string() + ":" + std::to_string(++number), known, recipes);
    }
    // takeAfter changes a recipe in place and adds no keys, so the map can be read while it is
    // walked.
    for (auto& [path, recipe] : recipes)
        if (recipe.values.has("of")) takeAfter(recipe, recipes);
    return recipes;
}

}  // namespace art
