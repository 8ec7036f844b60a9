#include <algorithm>
#include <span>
#include "conf/conf.h"
#include "engine/codec.h"

/// A line is a key, the number of its arguments, which is for whoever writes the text, and the text.
static TextTable readTexts(std::string_view lines) {
    TextTable texts;
    lines.remove_prefix(std::min(lines.find('\n'), lines.size()));  // the names of the columns
    while (!lines.empty()) {
        const auto end = std::min(lines.find('\n'), lines.size());
        const auto line = lines.substr(0, end);
        lines.remove_prefix(std::min(end + 1, lines.size()));
        const auto first = line.find('\t'), second = line.find('\t', first + 1);
        if (second == line.npos) continue;
        std::string& text = std::get<std::string>(texts[std::string(line.substr(0, first))]);
        readCell(line.substr(second + 1), text);
    }
    return texts;
}

std::span<const std::string_view> textFiles();  // the build knows them

void loadTexts() {
    for (const std::string_view file : textFiles()) {
        const auto lines = process().files.read(file);
        if (!lines) sornWarn(std::string(file) + ": there is no such file, its texts show their keys");
        addTexts(readTexts(engine::plainLines(lines.value_or(""))));
    }
}
