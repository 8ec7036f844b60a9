/*
 * Turns a recipe into a fingerprint: its own words, hashed, are mixed with a hash of the source
 * text behind its painter. collect walks from that painter's files through quoted includes and
 * calls that paint, adding data files on the way, and codeOf keeps each result for as long as the
 * program runs.
 */
#include "stamp.h"
#include <fstream>
#include <set>
#include <sstream>
#include "painters.h"

namespace art {

std::filesystem::path artFolder() { return ART_FOLDER; }

namespace {

const std::filesystem::path sources = artFolder() / "src";

/// The source of the painter whom a line lets paint, be it only a part of its picture.
std::string helperIn(std::string_view line) {
    constexpr std::string_view call = "(canvas, ";
    const std::size_t at = line.find(call);
    if (at == line.npos) return "";
    std::string_view name = line.substr(0, at), rest = line.substr(at + call.size());
    // In "  slat(canvas, values);" this leaves "slat"; without a space, brace or bracket before
    // it, npos + 1 is 0 and the name stays whole.
    name.remove_prefix(name.find_last_of(" {(") + 1);
    if (name == "paintPart") name = rest.substr(0, rest.find(','));
    const auto painter = painters().find(name);
    return painter == painters().end() ? "" : std::filesystem::path(painter->second.source).stem().string();
}

/// A source with those behind the headers that it includes and those of the painters that it lets paint, and so on.
void collect(const std::string& name, std::set<std::string>& seen, std::string& text) {
    static const std::set<std::string> neutral = {"painters", "recipe"};  // they know every painter, but draw nothing
    // Marked as seen before its lines are followed, so headers that include each other come to an
    // end.
    if (neutral.contains(name) || !seen.insert(name).second) return;
    const std::string code = contentOf(sources / (name + ".h")) + contentOf(sources / (name + ".cpp"));
    text += code;
    static const std::multimap<std::string, std::string> data = {
        {"symbol", "symbols.txt"},  {"symbol", "companions.txt"}, {"score", "music.txt"},  {"rooms", "rooms.txt"},
        {"person", "servants.txt"}, {"person", "wives.txt"},      {"person", "faces.txt"}, {"person", "poses.txt"}};
    for (auto [file, end] = data.equal_range(name); file != end; ++file)
        text += contentOf(sources / ".." / file->second);
    if (name == "person")  // its header speaks for these, too
        for (const char* part :
             {"armour", "arms", "badge", "born", "features", "hair", "hats", "head", "held", "robe", "young"})
            collect(part, seen, text);
    std::istringstream lines(code);
    for (std::string line; std::getline(lines, line);) {
        // The name begins after the 10 characters up to the opening quote: for "palette.h" rfind
        // gives 17, so 7 are taken.
        if (line.starts_with("#include \"")) collect(line.substr(10, line.rfind(".h\"") - 10), seen, text);
        if (const auto helper = helperIn(line); !helper.empty()) collect(helper, seen, text);
    }
}

std::size_t codeOf(const std::string& source) {
    static std::map<std::string, std::size_t> known;
    const auto [entry, isNew] = known.emplace(source, 0);
    if (isNew) {
        std::set<std::string> seen;
        std::string text;
        collect(source, seen, text);
        entry->second = std::hash<std::string>()(text);
    }
    return entry->second;
}

}  // namespace

std::string contentOf(const std::filesystem::path& path) {
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

std::string stampOf(const Recipe& recipe) {
    const auto painter = painters().find(recipe.painter);
    // A name that no painter has falls back on score.cpp, and with it on music.txt.
    const std::string source(painter == painters().end() ? "score.cpp" : painter->second.source);
    std::string told =
        recipe.painter + " " + recipe.values.all() + std::to_string(recipe.width) + "x" + std::to_string(recipe.height);
    if (recipe.values.has("from")) told += contentOf(sources / ".." / recipe.values.text("from"));
    return std::to_string(std::hash<std::string>()(told) ^ codeOf(source.substr(0, source.find('.'))));
}

}  // namespace art
