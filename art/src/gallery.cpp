#include "gallery.h"
#include <algorithm>
#include <cmath>
#include <regex>
#include "painters.h"
#include "palette.h"

namespace art {

int gallery(const std::map<std::string, Recipe>& recipes, const std::string& word, const std::string& sheet) {
    std::vector<const Recipe*> wanted;
    for (const auto& [path, recipe] : recipes)
        if (std::regex_search(path, std::regex(word)) && painters().contains(recipe.painter)) wanted.push_back(&recipe);
    if (wanted.empty()) return 1;

    const int count = static_cast<int>(wanted.size());
    const int columns = count > 24 ? 10 : std::min(count, 6), rows = (count + columns - 1) / columns;
    const double cell = 1500.0 / columns;
    Canvas canvas(1500, static_cast<int>(rows * cell));
    canvas.fill(rect(canvas.all()), {palette::paperShade, palette::stone});
    for (int i = 0; i < count; ++i) {
        const Recipe& recipe = *wanted[i];
        const Point middle{(i % columns + 0.5) * cell, (i / columns + 0.5) * cell};
        Canvas picture(recipe.width, recipe.height);
        painters().at(recipe.painter).paint(picture, recipe.values);
        const double scale = std::min({1.0, (cell - 26) / picture.width(), (cell - 26) / picture.height()});
        const double width = picture.width() * scale, height = picture.height() * scale;
        canvas.image(picture, {middle.x - width / 2, middle.y - 8 - height / 2, width, height});
        canvas.write(recipe.path, {middle.x, middle.y + cell / 2 - 9}, {.size = 12, .colour = palette::ink}, cell - 6);
    }
    canvas.save(sheet);
    return 0;
}

}  // namespace art
