// What to paint: the lines of art/*.art, with their families spread out.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>
#include "canvas.h"

namespace art {

std::filesystem::path artFolder();  // where the painters find their own files

/// What a recipe tells its painter: "colour=red pressed".
class Values {
public:
    Values() = default;
    Values(std::initializer_list<std::pair<const std::string, std::string>> told) : values_(told) {}
    void set(std::string key, std::string value) { values_[std::move(key)] = std::move(value); }
    Values without(const std::string& key) const;
    Values over(Values below) const;  // what isn't said here is as there
    bool has(std::string_view key) const { return !text(key).empty(); }
    std::string text(std::string_view key, std::string_view fallback = "") const;
    double number(std::string_view key, double fallback = 0) const;
    int whole(std::string_view key, int fallback = 0) const { return static_cast<int>(number(key, fallback)); }
    Colour colour(std::string_view key, Colour fallback) const;  // a name of palette.h
    std::string all() const;

private:
    std::map<std::string, std::string, std::less<>> values_;
};

struct Recipe {
    std::string path, painter;
    int width = 0, height = 0;  // sounds have none
    Values values;
    std::string place;  // file and line, for complaints
};

/// All recipes of a folder. Later lines win, so that one member of a family can have a recipe of its own.
std::map<std::string, Recipe> readRecipes(const std::string& folder, const std::string& tableFolder);

}  // namespace art
