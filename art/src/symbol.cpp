/*
 * Draws things from pictures written as text: two files are read once into names, strokes and
 * dyes. A thing's name picks the symbol by symbolOf, and drawStroke paints its strokes in the
 * order of the file, so later ones lie on top. drawSymbol answers false for an unknown thing,
 * while drawProp and gripOf go through propOf and throw.
 */
#include "symbol.h"
#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <vector>
#include "palette.h"
#include "recipe.h"
#include "text.h"

namespace art {

namespace {

struct Stroke {
    std::string colour;
    double width;  // 0: a shape, below 0: a gleam
    Shape shape;
    std::string text;  // written where the shape begins, so high as the width says
    Point at;
};
struct Symbol {
    std::vector<std::string> names;
    std::vector<Stroke> strokes;
    Point grip;
};
struct Symbols {
    std::vector<Symbol> all;
    std::vector<std::pair<std::string, std::string>> dyes;  // the word in a name, its colour
};

Stroke readStroke(const std::string& style, const std::string& rest) {
    const auto end = style.find_first_of("*!@");
    const std::string colour = style.substr(0, end);
    if (end == std::string::npos) return {colour, 0, path(rest), "", {}};
    const double width = style[end] == '!' ? -1 : std::atof(style.c_str() + end + 1);
    if (style[end] != '@') return {colour, width, path(rest), "", {}};
    Stroke stroke{colour, width, {}, "", {}};
    std::istringstream(rest) >> stroke.at.x >> stroke.at.y >> stroke.text;
    return stroke;
}

// The first word of a line decides; one that is no keyword is a stroke's style. Grips and strokes
// belong to the latest symbol above them, so a symbol line has to come first.
void readSymbols(const char* name, Symbols& symbols) {
    std::ifstream file(artFolder() / name);
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string first, word;
        if (!(words >> first) || first == "#") continue;
        if (first == "symbol") {
            symbols.all.emplace_back();
            while (words >> word) symbols.all.back().names.push_back(word);
        } else if (first == "dye") {
            words >> first;
            while (words >> word) symbols.dyes.emplace_back(word, first);
        } else if (first == "grip") {
            words >> symbols.all.back().grip.x >> symbols.all.back().grip.y;
        } else if (std::getline(words, word) && !symbols.all.empty()) {
            symbols.all.back().strokes.push_back(readStroke(first, word));
        }
    }
}

const Symbols& symbols() {
    static const Symbols all = [] {
        Symbols symbols;
        // The order counts: between equal matches the symbol or dye read first wins.
        for (const char* name : {"symbols.txt", "companions.txt"}) readSymbols(name, symbols);
        return symbols;
    }();
    return all;
}

/// The word that stands latest in the name tells what it is; of two, the longer one.
const Symbol* symbolOf(const std::string& thing) {
    const Symbol* best = nullptr;
    std::size_t bestEnd = 0, bestLength = 0;
    for (const auto& symbol : symbols().all)
        for (const auto& name : symbol.names) {
            const auto at = thing.rfind(name);
            if (at == std::string::npos) continue;
            const std::size_t end = at + name.size();
            // For "red wine cup", "wine" ends at 8 and "cup" at 12, so the cup wins; in "teacup"
            // both "cup" and "teacup" end at 6 and the longer one wins.
            if (end < bestEnd || (end == bestEnd && name.size() <= bestLength)) continue;
            best = &symbol;
            bestEnd = end;
            bestLength = name.size();
        }
    return best;
}

const Symbol& propOf(const std::string& thing) {
    if (const Symbol* symbol = symbolOf(thing)) return *symbol;
    throw std::runtime_error("no symbol is called \"" + thing + "\"");
}

/// "any" and "red?" are the colour that the name tells, or one by chance, or red.
Colour colourOf(std::string name, const std::string& thing) {
    static constexpr Colour any[] = {palette::lacquer, palette::indigo, palette::jade,
                                     palette::plum,    palette::amber,  palette::rose};
    // A dye's word may stand anywhere in the name. Without one, "any" seeds its chance with a hash
    // of the name, so that a thing keeps its colour from one drawing to the next.
    if (name == "any" || name.ends_with('?')) {
        const auto dye = std::ranges::find_if(
            symbols().dyes, [&](const auto& one) { return thing.find(one.first) != std::string::npos; });
        if (dye != symbols().dyes.end()) name = dye->second;
        else if (name == "any") return Chance(std::hash<std::string>()(thing)).of(any);
        else name.pop_back();
    }
    const auto found = palette::names.find(name);
    return found == palette::names.end() ? palette::ink : found->second;
}

/// "$" are the first two characters of the thing's own name, one below the other, "$1" the first that says no size.
void writeOn(Canvas& canvas, const Stroke& stroke, const std::string& thing, Colour colour) {
    const bool isShort = stroke.text == "$1";
    auto characters = letters(isShort || stroke.text == "$" ? thing : stroke.text);
    std::erase(characters, "《");
    if (isShort && characters.size() > 1 && (characters[0] == "大" || characters[0] == "小"))
        characters.erase(characters.begin());
    // min keeps a short name from being padded with empty characters.
    characters.resize(std::min<std::size_t>(characters.size(), isShort ? 1 : 2));
    // The column is centred on the point: two characters of size 20 at y 10 are written at 0 and
    // 20.
    double y = stroke.at.y - (static_cast<double>(characters.size()) - 1) * stroke.width / 2;
    for (const auto& character : characters) {
        canvas.write(character, {stroke.at.x, y}, {.size = stroke.width, .colour = colour});
        y += stroke.width;
    }
}

/// Small and large ones of a kind differ in price.
double growth(const std::string& thing) {
    return thing.find("小") != std::string::npos ? 0.85 : thing.find("大") != std::string::npos ? 1.1 : 1;
}

void drawStroke(Canvas& canvas, const Stroke& stroke, const std::string& thing, double ink) {
    const auto& [name, width, shape, text, at] = stroke;
    const Colour colour = colourOf(name, thing);
    if (!text.empty()) return writeOn(canvas, stroke, thing, colour);
    if (width < 0) return canvas.fill(shape, colour.fade(0.5));
    if (width == 0) return canvas.draw(shape, {colour.light(0.3), colour.dark(0.22)}, ink);
    // A darker, wider line below leaves a rim: with width 3 and ink 2.2 it is 5.64 wide and shows
    // 1.32 on either side.
    canvas.line(shape, colour.dark(0.65), width + ink * 1.2);
    canvas.line(shape, colour.light(0.1), width);
}

}  // namespace

bool drawSymbol(Canvas& canvas, const std::string& thing, Point middle, double size) {
    const Symbol* symbol = symbolOf(thing);
    if (!symbol) return false;
    canvas.at(middle, size / 100 * growth(thing), [&] {
        // All shadows come before the first stroke, or they would darken shapes already drawn.
        for (const auto& stroke : symbol->strokes)
            if (stroke.width == 0) canvas.shadow(stroke.shape, 6, {0, 4}, rgb(0x1c0a08, 0.4));
        for (const auto& stroke : symbol->strokes) drawStroke(canvas, stroke, thing, 2.2);
    });
    return true;
}

void drawProp(Canvas& canvas, const std::string& thing, Point middle, double size) {
    const double scale = size / 100 * growth(thing);
    canvas.at(middle, scale, [&] {
        // Divided by the scale, outlines keep their width: at scale 0.5 an ink of 3.4 comes out as
        // 1.7.
        for (const auto& stroke : propOf(thing).strokes) drawStroke(canvas, stroke, thing, 1.7 / scale);
    });
}

// Growth is in it, but size / 100 isn't: whoever draws the prop at another size than 100 has to
// apply that to the grip, too.
Point gripOf(const std::string& thing) { return propOf(thing).grip * growth(thing); }

}  // namespace art
