/*
 * Paints the recipes whose path matches a regular expression, and whose painter is registered,
 * side by side on one captioned sheet. The matches are gathered as pointers into the caller's map,
 * so the map has to outlive them. Each then gets its box, row by row, and the height of the sheet
 * follows from the lowest box, which is why the layout comes before the canvas.
 */
#include "gallery.h"
#include <algorithm>
#include <regex>
#include "painters.h"
#include "palette.h"

namespace art {

namespace {

constexpr double sheetWidth = 1500, gap = 12, caption = 18;

struct Hung {
    const Recipe* recipe;
    Box place;
};

/// Pictures in rows, each at its own size unless it is larger than the limit.
std::vector<Hung> hang(const std::vector<const Recipe*>& recipes, double limit) {
    std::vector<Hung> result;
    double x = gap, y = gap, rowHeight = 0;
    for (const Recipe* recipe : recipes) {
        const double scale = std::min({1.0, limit / recipe->width, limit / recipe->height});
        const double width = recipe->width * scale, height = recipe->height * scale;
        if (x + width > sheetWidth - gap) {
            x = gap;
            y += rowHeight + caption + gap;
            rowHeight = 0;
        }
        result.push_back({recipe, {x, y, width, height}});
        // A picture narrower than 60 still takes 60, the least width its caption is given below.
        x += std::max(width, 60.0) + gap;
        rowHeight = std::max(rowHeight, height);
    }
    return result;
}

}  // namespace

int gallery(const std::map<std::string, Recipe>& recipes, const std::string& word, const std::string& sheet) {
    std::vector<const Recipe*> wanted;
    for (const auto& [path, recipe] : recipes)
        if (std::regex_search(path, std::regex(word)) && painters().contains(recipe.painter)) wanted.push_back(&recipe);
    // Without a match there is no sheet to measure, so 1 is returned and no file is saved.
    if (wanted.empty()) return 1;

    // The more pictures, the smaller the limit: 12 get 720, 13 get 340, 41 get 180.
    const auto hung = hang(wanted, wanted.size() > 40 ? 180 : wanted.size() > 12 ? 340 : 720);
    double bottom = 0;
    for (const auto& [recipe, place] : hung) bottom = std::max(bottom, place.y + place.height + caption + gap);
    Canvas canvas(static_cast<int>(sheetWidth), static_cast<int>(bottom));
    canvas.fill(rect(canvas.all()), {palette::paperShade, palette::stone});
    for (const auto& [recipe, place] : hung) {
        Canvas picture(recipe->width, recipe->height);
        painters().at(recipe->painter).paint(picture, recipe->values);
        canvas.image(picture, place);
        canvas.write(recipe->path.substr(recipe->path.rfind('/') + 1), {place.middle().x, place.y + place.height + 10},
                     {.size = 12, .colour = palette::ink}, std::max(place.width, 60.0));
    }
    canvas.save(sheet);
    return 0;
}

}  // namespace art
