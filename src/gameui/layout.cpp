/*
 * Turns the indented text of a layout into a tree of Parts. Reader::read splits the text into
 * words, fills the slots of shared pieces and keeps the lines; readBlock then walks them, calling
 * itself for children and readPart for the words of a line. A "use" line starts another Reader on
 * the named piece and puts its parts in the same place. The tables of kinds, flags and keys decide
 * which word sets which field. Mistakes do not stop the reading: they are collected as complaints,
 * in one list for all nested readers, and the rest is still read.
 */
#include "gameui/layout.h"
#include <algorithm>
#include <cstdio>
#include <map>
#include <sstream>
#include <variant>
#include "engine/codec.h"
#include "gameui/colours.h"
#include "sornmvc/text.h"

using engine::Edge, engine::Point, engine::Size;
using Kind = Part::Kind;

namespace {

// The words of a line

constexpr std::pair<std::string_view, Kind> kinds[] = {
    {"group", Kind::group}, {"image", Kind::image},        {"panel", Kind::panel}, {"text", Kind::text},
    {"rich", Kind::rich},   {"button", Kind::button},      {"check", Kind::check}, {"slider", Kind::slider},
    {"bar", Kind::bar},     {"input", Kind::input},        {"list", Kind::list},   {"scroll", Kind::scroll},
    {"pages", Kind::pages}, {"animation", Kind::animation}};

// A flag can only be switched on by its word. "left" here sets Part::left, which is something else
// than keep=left.
constexpr std::pair<std::string_view, bool Part::*> flags[] = {
    {"hidden", &Part::hidden},     {"grey", &Part::grey},   {"clip", &Part::clip},
    {"mirrored", &Part::mirrored}, {"deaf", &Part::deaf},   {"upsideDown", &Part::upsideDown},
    {"left", &Part::left},         {"right", &Part::right}, {"top", &Part::top},
    {"bottom", &Part::bottom},     {"rigid", &Part::rigid}, {"sideways", &Part::sideways},
    {"masked", &Part::masked},     {"once", &Part::once},   {"held", &Part::held},
    {"clean", &Part::clean}};

// Declared ahead of its body because the table of keys needs its address.
bool keep(Part& part, std::string_view edges);
using Value = std::variant<int Part::*, float Part::*, Point Part::*, Size Part::*, std::string Part::*, Art Part::*,
                           std::vector<float> Part::*, std::optional<engine::Colour> Part::*,
                           bool (*)(Part& part, std::string_view text)>;
// The type of the field picks the take() that reads the value, so a new key needs only an entry
// here if its type is in Value. Some keys share a field: "tick", "fill" and "pressed" all write
// Part::pressed, so the last one on a line wins.
constexpr std::pair<std::string_view, Value> keys[] = {
    {"tag", &Part::tag},         {"order", &Part::order},     {"anchor", &Part::anchor},
    {"scale", &Part::scale},     {"turn", &Part::turn},       {"keep", keep},
    {"colour", &Part::colour},   {"tint", &Part::tint},       {"opacity", &Part::opacity},
    {"slice", &Part::slice},     {"pressed", &Part::pressed}, {"disabled", &Part::disabled},
    {"tick", &Part::pressed},    {"fill", &Part::pressed},    {"knob", &Part::disabled},
    {"text", &Part::text},       {"hint", &Part::hint},       {"font", &Part::font},
    {"spacing", &Part::spacing}, {"outline", &Part::outline}, {"thickness", &Part::thickness},
    {"way", &Part::way},         {"percent", &Part::percent}, {"limit", &Part::limit},
    {"content", &Part::content}, {"gap", &Part::gap},         {"movement", &Part::movement},
    {"on", &Part::on},           {"touch", &Part::touch},     {"step", &Part::step},
    {"perLine", &Part::perLine}};

// Gives a pointer into the table, or null for an unknown name.
template <class Table> auto find(const Table& table, std::string_view name) {
    const auto found = std::ranges::find(table, name, [](const auto& entry) { return entry.first; });
    return found == std::end(table) ? nullptr : &found->second;
}

// Their values

bool take(std::string_view text, int& to) { return fromText(text, to); }
bool take(std::string_view text, float& to) { return fromText(text, to); }
bool take(std::string_view text, std::string& to) { return to = text, true; }
bool take(std::string_view text, std::optional<engine::Colour>& to) { return (to = readColour(text)).has_value(); }

// "common/a" becomes "assetsRes/res/common/a.png", "/common/a" becomes "common/a.png". Any dot in
// the text keeps the ending from being added.
bool take(std::string_view text, Art& to) {
    to.path = text.starts_with('/') ? text.substr(1) : "assetsRes/res/" + std::string(text);
    if (text.find('.') == text.npos) to.path += ".png";
    return true;
}

bool take(std::string_view text, Size& to) {
    // Without the min, a missing "x" would make cross + 1 wrap round to 0, and a lone "128" would
    // be read twice, as 128x128. With it the second half is empty.
    const auto cross = std::min(text.find('x'), text.size() - 1);
    return take(text.substr(0, cross), to.w) && take(text.substr(cross + 1), to.h);
}

// Takes one number or four: "8" becomes 8,8,8,8, while "4,8" is refused. It appends, so the field
// has to be empty before.
bool take(std::string_view text, std::vector<float>& to) {
    for (bool more = true; more;) {
        const auto comma = text.find(',');
        if (!take(text.substr(0, comma), to.emplace_back())) return false;
        more = comma != text.npos;
        if (more) text.remove_prefix(comma + 1);
    }
    if (to.size() == 1) to.resize(4, to[0]);  // all sides alike
    return to.size() == 4;
}

bool take(std::string_view text, Point& to) {
    const auto comma = text.find(',');
    // A single number counts for both directions, so scale=0.8 sets x and y to 0.8.
    if (comma == text.npos) return take(text, to.x) && (to.y = to.x, true);
    return take(text.substr(0, comma), to.x) && take(text.substr(comma + 1), to.y);
}

// "left,top" sets one edge for each direction. Two words for the same direction do not add up, the
// later one wins; "width" and "height" are the words for both edges. What was set before an
// unknown word stays set.
bool keep(Part& part, std::string_view edges) {
    for (std::istringstream words{std::string(edges)}; !words.eof();) {
        std::string edge;
        std::getline(words, edge, ',');
        if (edge == "left") part.across = Edge::start;
        else if (edge == "right") part.across = Edge::end;
        else if (edge == "width") part.across = Edge::both;
        else if (edge == "bottom") part.up = Edge::start;
        else if (edge == "top") part.up = Edge::end;
        else if (edge == "height") part.up = Edge::both;
        else return false;
    }
    return true;
}

/// What stands without a name: the place, the size, the size of the letters, a picture, or a flag.
bool takePlain(std::string_view word, int& places, Part& part) {
    // The order of these tests decides what a word means: flags come first, then the first two
    // numbers become x and y, and only then letters, size and picture get their turn.
    if (const auto* flag = find(flags, word)) return part.*(*flag) = true;
    if (places < 2 && take(word, places == 0 ? part.place.x : part.place.y)) return ++places > 0;
    if (word.ends_with("pt") && take(word.substr(0, word.size() - 2), part.points)) return true;
    if (take(word, part.size)) return true;
    // Only a slash marks a word as a picture, so a misspelt flag is reported instead of becoming a
    // path.
    if (part.kind != Kind::animation && word.find('/') == word.npos) return false;
    // The name of an animation is kept as it is written, without the folder and ending that
    // pictures get.
    if (part.kind == Kind::animation) return take(word, part.picture.path);
    return take(word, part.picture);
}

// The lines

struct Word {
    std::string text;
    // True if any piece of the word stood in quotation marks. The marks themselves are dropped, so
    // this is the only trace of them; readValue needs it for Part::literal.
    bool quoted = false;
};

struct Line {
    int number;
    // Holds the number of leading blanks, so children of a line at 2 stand at 4.
    std::size_t level;  // two blanks each
    std::vector<Word> words;
};

/// Words are parted by blanks, those between quotation marks belong together. "#" begins a comment.
std::vector<Word> split(std::string_view text) {
    std::vector<Word> words;
    // "#" begins a comment only at the start of a word, so one inside a value, as after "=", is
    // kept. If the line has nothing but blanks, i is npos and the loop does not run.
    for (std::size_t i = text.find_first_not_of(' '); i < text.size() && text[i] != '#';) {
        Word word;
        // Marks may open in the middle of a word: text="a b" is one word, text=a b. Without a
        // closing mark the word runs to the end of the line.
        for (bool inside = false; i < text.size() && (inside || text[i] != ' '); ++i) {
            if (text[i] == '"') inside = !inside, word.quoted = true;
            else if (text.substr(i, 2) == "\\n") word.text += '\n', ++i;
            else word.text += text[i];
        }
        words.push_back(std::move(word));
        i = text.find_first_not_of(' ', i);
    }
    return words;
}

using Values = std::map<std::string, Word, std::less<>>;  // what a shared piece is told

/// "{title}" becomes what the piece was told under that name, "{close:closeEvent}" without it "closeEvent".
void fill(Word& word, const Values& values) {
    for (std::size_t open = 0; (open = word.text.find('{', open)) != word.text.npos;) {
        const auto close = word.text.find('}', open);
        // An open brace without its partner stays in the text as it is.
        if (close == word.text.npos) return;
        const std::string slot = word.text.substr(open + 1, close - open - 1);
        const auto colon = slot.find(':');
        const auto value = values.find(slot.substr(0, colon));
        std::string text = colon == slot.npos ? "" : slot.substr(colon + 1);
        // The mark of quotation travels with the value, so a text that was quoted in the "use"
        // line is literal in the piece too.
        if (value != values.end()) text = value->second.text, word.quoted |= value->second.quoted;
        word.text.replace(open, close - open + 1, text);
        // Goes on behind the inserted text: braces inside a value are not filled again, which also
        // keeps a value that names its own slot from looping for ever.
        open += text.size();
    }
}

/// A shared piece takes another size: what keeps an edge moves or stretches, all else stays around the middle.
void fit(Part& part, Size more) {
    // Places count from the middle, so an edge moves by half of the growth. From 200 to 300 wide,
    // a part that keeps its right edge moves by +50, one at the left by -50, and one that keeps
    // both gets 100 wider.
    const auto one = [](std::optional<Edge> edge, float more, float& place, float& size) {
        if (edge == Edge::both) size += more;
        else if (edge) place += edge == Edge::end ? more / 2 : -more / 2;
    };
    const Size before = part.size;
    one(part.across, more.w, part.place.x, part.size.w);
    one(part.up, more.h, part.place.y, part.size.h);
    // Children see only what their own parent grew by: below a part that kept its size nothing
    // changes.
    for (Part& child : part.children) fit(child, {part.size.w - before.w, part.size.h - before.h});
}

/// "*" stands for the number of a copy.
void number(Part& part, const std::string& copy) {
    // The names are not among these texts, so children have the same names in each copy. Inner
    // families were numbered before this runs for the outer one, so their stars already hold the
    // inner number.
    for (std::string* text : {&part.picture.path, &part.pressed.path, &part.disabled.path, &part.text, &part.on})
        for (std::size_t star = 0; (star = text->find('*', star)) != text->npos;) text->replace(star, 1, copy);
    for (Part& child : part.children) number(child, copy);
}

/// Of "seat1..8": the name without numbers, and the first and the last one.
struct Family {
    std::string name;
    // A last of 0 means that this is no family. It stays so without ".." and also when a number
    // cannot be read.
    int first = 1, last = 0;
    explicit Family(const std::string& range) {
        const auto dots = range.find("..");
        if (dots == range.npos) return;
        // Walks back from the dots over the digits: in "seat1..8" they begin at 4, which leaves
        // "seat" as the name.
        const auto digits = range.find_last_not_of("0123456789", dots - 1) + 1;
        name = range.substr(0, digits);
        if (!take(range.substr(digits, dots - digits), first) || !take(range.substr(dots + 2), last)) last = 0;
    }
};

// Reads one text and is then used up, since read() does not reset lines_ and next_. The texts and
// the list of complaints belong to the caller and must outlive it.
class Reader {
public:
    Reader(const LayoutTexts& texts, std::vector<std::string>& complaints) : texts_(texts), complaints_(complaints) {}
    Layout read(const std::string& name, const Values& values = {});

private:
    void readHead(const std::vector<Word>& words, Layout& layout);
    void readBlock(std::size_t level, std::vector<Part>& to);
    void readUse(const std::vector<Word>& words, std::vector<Part>& to);
    Part readPart(const std::vector<Word>& words);
    void readValue(const Word& word, Part& part);
    void complain(const std::string& what);

    const LayoutTexts& texts_;
    std::vector<std::string>& complaints_;
    std::string name_{};
    std::vector<Line> lines_{};
    // The line to be read next. complain() reports the one before it, so a line has to be taken,
    // with next_++, before its words are examined.
    std::size_t next_ = 0;
    // How many "use" lines lead to this reader; readUse stops at 8.
    int depth_ = 0;
};

void Reader::complain(const std::string& what) {
    const int line = next_ == 0 ? 1 : lines_[next_ - 1].number;
    complaints_.push_back("res/stu/" + name_ + ".stu:" + toText(line) + ": " + what);
}

void Reader::readValue(const Word& word, Part& part) {
    // Only the first "=" parts key and value, so a value may contain more of them.
    const auto equals = word.text.find('=');
    const auto value = std::string_view(word.text).substr(equals + 1);
    const auto* key = find(keys, std::string_view(word.text).substr(0, equals));
    if (!key) return complain("there is no key for " + word.text);
    // The field keeps its default then. The key was looked up before, so an unknown one is
    // reported even without a value.
    if (value.empty()) return;  // a slot that nobody filled
    // Fields go to the take() for their type; keep, the one function in the table, gets the whole
    // part because it sets two fields.
    const auto read = [&](auto field) {
        if constexpr (std::is_member_pointer_v<decltype(field)>) return take(value, part.*field);
        else return field(part, value);
    };
    if (!std::visit(read, *key)) complain("the value does not fit in " + word.text);
    if (word.text.starts_with("text=")) part.literal = word.quoted;
}

// Expects at least one word, which read() ensures by dropping empty lines. The kind comes first,
// then the name or "-", and the rest may be mixed: what has a "=" is a key, all else a plain word.
Part Reader::readPart(const std::vector<Word>& words) {
    Part part;
    if (const auto* kind = find(kinds, words[0].text)) part.kind = *kind;
    else complain("there is no kind " + words[0].text + ", a group takes its place");
    if (words.size() > 1 && words[1].text != "-") part.name = words[1].text;
    int places = 0;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::string& text = words[i].text;
        if (text.find('=') != text.npos) readValue(words[i], part);
        else if (!text.empty() && !takePlain(text, places, part)) complain("nobody knows the word " + text);
    }
    if (places == 1) complain("a place needs two numbers");
    return part;
}

void Reader::readUse(const std::vector<Word>& words, std::vector<Part>& to) {
    Values values;
    Size size;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const auto equals = words[i].text.find('=');
        // The words have been filled already, so a piece can hand on to another what it was told
        // itself.
        if (equals != std::string::npos)
            values[words[i].text.substr(0, equals)] = {words[i].text.substr(equals + 1), words[i].quoted};
        else if (!take(words[i].text, size)) complain("nobody knows the word " + words[i].text);
    }
    // The limit on the depth is what ends a piece that uses itself, directly or through others.
    if (words.size() < 2 || depth_ == 8) return complain("nothing to use here, or a piece that uses itself");
    // A reader of its own, because the lines and the position belong to a single text.
    Reader reader(texts_, complaints_);
    reader.depth_ = depth_ + 1;
    Layout piece = reader.read(words[1].text, values);
    if (piece.parts.empty()) complain("there is no piece " + words[1].text);
    for (Part& part : piece.parts) {
        // Needs a width in the "use" line and one in the head of the piece; otherwise its parts
        // keep their sizes.
        if (size.w > 0 && piece.size.w > 0) fit(part, {size.w - piece.size.w, size.h - piece.size.h});
        to.push_back(std::move(part));
    }
}

// Takes lines until one stands further left than level, and leaves that one to the caller. A line
// too far to the right is reported but still read, as a part of this block.
void Reader::readBlock(std::size_t level, std::vector<Part>& to) {
    while (next_ < lines_.size() && lines_[next_].level >= level) {
        const Line& line = lines_[next_++];
        if (line.level > level) complain("it stands too far to the right");
        if (line.words[0].text == "use") {
            readUse(line.words, to);
            continue;
        }
        Part part = readPart(line.words);
        // The children are read before the family is spread out, so that each copy gets all of
        // them.
        readBlock(level + 2, part.children);
        constexpr int largest = 999;  // of the numbers in a family
        Family family(part.name);
        if (family.last > largest) {
            complain(part.name + ": a family ends at " + std::to_string(largest) +
                     " at the latest, one node stands for it");
            family.last = 0;
        }
        for (int copy = family.first; copy <= family.last; ++copy) {
            const int i = copy - family.first, column = part.perLine > 0 ? i % part.perLine : i;
            Part& one = to.emplace_back(part);
            one.name = family.name + toText(copy);
            one.place.x += column * part.step.x;
            one.place.y += (part.perLine > 0 ? i / part.perLine : i) * part.step.y;
            number(one, toText(copy));
        }
        // Only here may the part be moved away, as the copies above are made from it.
        if (family.last == 0) to.push_back(std::move(part));
    }
}

void Reader::readHead(const std::vector<Word>& words, Layout& layout) {
    constexpr std::pair<std::string_view, Layout::Origin> origins[] = {{"centre", Layout::Origin::centre},
                                                                       {"topleft", Layout::Origin::topleft},
                                                                       {"row", Layout::Origin::row},
                                                                       {"world", Layout::Origin::world}};
    // Origin and size may come in either order, and both may be left out.
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (const auto* origin = find(origins, words[i].text)) layout.origin = *origin;
        else if (!take(words[i].text, layout.size)) complain("nobody knows the word " + words[i].text);
    }
}

Layout Reader::read(const std::string& name, const Values& values) {
    Layout layout{.name = name};
    name_ = name;
    // A text that does not exist is read like an empty one; for a shared piece readUse then
    // complains about the missing parts.
    std::istringstream text(engine::plainLines(texts_(name).value_or("")));
    int number = 0;
    for (std::string line; std::getline(text, line); ++number) {
        auto words = split(line);
        // Filled after the splitting, so a value with blanks remains one word.
        for (Word& word : words) fill(word, values);
        // Lines without words are dropped, but number has counted them, so complaints name the
        // line of the text. The level comes from the line as written.
        if (!words.empty()) lines_.push_back({number + 1, line.find_first_not_of(' '), std::move(words)});
    }
    // The head is optional and counts only as the first line that has words.
    if (!lines_.empty() && lines_[0].words[0].text == "layout") readHead(lines_[next_++].words, layout);
    readBlock(0, layout.parts);
    return layout;
}

}  // namespace

Layout readLayout(const std::string& name, const LayoutTexts& texts) {
    std::vector<std::string> complaints;
    Layout layout = Reader(texts, complaints).read(name);
    // Handed over only after the reading, when the readers no longer add to the list.
    layout.complaints = std::move(complaints);
    return layout;
}

// The views point to the literals in the tables, so they stay valid. "use", "layout" and the
// origins are not among them.
std::vector<std::string_view> layoutWords() {
    std::vector<std::string_view> words;
    for (const auto& kind : kinds) words.push_back(kind.first);
    for (const auto& flag : flags) words.push_back(flag.first);
    for (const auto& key : keys) words.push_back(key.first);
    return words;
}
