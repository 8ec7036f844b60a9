#include "symbol.h"
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <vector>
#include "palette.h"
#include "recipe.h"

namespace art {

namespace {

struct Stroke {
    std::string colour;
    double width;  // 0: a shape, below 0: a gleam
    Shape shape;
};
struct Symbol {
    std::vector<std::string> names;
    std::vector<Stroke> strokes;
};

Stroke readStroke(const std::string& style, const std::string& letters) {
    const auto end = style.find_first_of("*!");
    const double width = end == std::string::npos ? 0 : style[end] == '!' ? -1 : std::atof(style.c_str() + end + 1);
    return {style.substr(0, end), width, path(letters)};
}

std::vector<Symbol> readSymbols() {
    std::vector<Symbol> symbols;
    std::ifstream file(artFolder() / "symbols.txt");
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string first, word;
        if (!(words >> first) || first == "#") continue;
        if (first == "symbol") {
            symbols.emplace_back();
            while (words >> word) symbols.back().names.push_back(word);
        } else if (std::getline(words, word) && !symbols.empty()) {
            symbols.back().strokes.push_back(readStroke(first, word));
        }
    }
    return symbols;
}

/// The word that stands latest in the name tells what it is; of two, the longer one.
const Symbol* symbolOf(const std::string& thing) {
    static const auto symbols = readSymbols();
    const Symbol* best = nullptr;
    std::size_t bestEnd = 0, bestLength = 0;
    for (const auto& symbol : symbols)
        for (const auto& name : symbol.names) {
            const auto at = thing.rfind(name);
            if (at == std::string::npos) continue;
            const std::size_t end = at + name.size();
            if (end < bestEnd || (end == bestEnd && name.size() <= bestLength)) continue;
            best = &symbol;
            bestEnd = end;
            bestLength = name.size();
        }
    return best;
}

Colour colourOf(const std::string& name, const std::string& thing) {
    static constexpr Colour any[] = {palette::lacquer, palette::indigo, palette::jade,
                                     palette::plum,    palette::amber,  palette::rose};
    if (name == "any") return Chance(std::hash<std::string>()(thing)).of(any);
    const auto found = palette::names.find(name);
    return found == palette::names.end() ? palette::ink : found->second;
}

}  // namespace

bool drawSymbol(Canvas& canvas, const std::string& thing, Point middle, double size) {
    const Symbol* symbol = symbolOf(thing);
    if (!symbol) return false;
    canvas.at(middle, size / 100, [&] {
        for (const auto& [name, width, shape] : symbol->strokes)
            if (width == 0) canvas.shadow(shape, 6, {0, 4}, rgb(0x1c0a08, 0.4));
        for (const auto& [name, width, shape] : symbol->strokes) {
            const Colour colour = colourOf(name, thing);
            if (width < 0) canvas.fill(shape, colour.fade(0.5));
            if (width == 0) canvas.draw(shape, {colour.light(0.3), colour.dark(0.22)}, 2.2);
            if (width > 0) {
                canvas.line(shape, colour.dark(0.65), width + 2.6);
                canvas.line(shape, colour.light(0.1), width);
            }
        }
    });
    return true;
}

}  // namespace art
