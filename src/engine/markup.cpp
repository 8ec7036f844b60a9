/*
 * Cuts marked-up text into runs of words and pictures. The loop in runsOf hands the words before a
 * "<" and then the tag itself to a Reader, which keeps a stack of looks: an opening div pushes a
 * changed copy of the top, a closing one pops it. The caller's look lies at the bottom and is not
 * popped, so there is a look for words at any time. What the Reader refuses as a tag goes back to
 * it as words.
 */
#include "engine/markup.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace engine {

static constexpr std::size_t mostRuns = 500, deepest = 16, longestTag = 300;
static constexpr float smallest = 8, largest = 60;

/// The value of name=value in a tag, with quotes or without; empty if there is none.
static std::string_view attribute(std::string_view tag, std::string_view name) {
    // The name counts only after a space and before "=". In "img mysrc=a src=b" the first hit for
    // src has a "y" before it, so the search goes on and gives "b".
    for (std::size_t at = tag.find(name); at != std::string_view::npos; at = tag.find(name, at + 1)) {
        const std::size_t equals = at + name.size();
        if (at == 0 || tag[at - 1] != ' ' || equals >= tag.size() || tag[equals] != '=') continue;
        tag.remove_prefix(equals + 1);
        // Without quotes the value ends at the next space. If the closing mark is missing, find
        // gives npos and the rest of the tag is the value.
        const char quote = tag.empty() || (tag[0] != '"' && tag[0] != '\'') ? ' ' : tag[0];
        if (quote != ' ') tag.remove_prefix(1);
        return tag.substr(0, tag.find(quote));
    }
    return {};
}

static std::optional<float> numberOf(std::string_view text) {
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Characters after the number are ignored, so "20px" gives 20. from_chars also reads "inf" and
    // "nan", hence the test for finite.
    return error == std::errc() && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

static std::optional<Colour> colourOf(std::string_view text) {
    std::uint32_t number = 0;
    if (text.size() != 7 || text[0] != '#') return std::nullopt;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, number, 16);
    // from_chars stops at the first character that is no hex digit, so "#12345g" is refused here.
    if (error != std::errc() || end != text.data() + 7) return std::nullopt;
    // The casts keep the low eight bits: #FF8000 becomes 255, 128, 0.
    return Colour{static_cast<std::uint8_t>(number >> 16), static_cast<std::uint8_t>(number >> 8),
                  static_cast<std::uint8_t>(number), 255};
}

namespace {

struct Reader {
    std::vector<Run> runs{};
    std::vector<Run> looks;  // of the tags that are open, the innermost last
    int tooDeep = 0;         // open tags that change nothing

    void text(std::string_view words) {
        if (words.empty()) return;
        const Run& look = looks.back();
        // Words of the same look join the run before them, so "a<b", which arrives in three
        // pieces, is one run. This works even when the runs are used up; words that would need a
        // new one are then dropped.
        if (!runs.empty() && runs.back().picture.empty() && runs.back().points == look.points &&
            runs.back().colour == look.colour) {
            runs.back().text += words;
        } else if (runs.size() < mostRuns) {
            runs.push_back(look);
            runs.back().text = words;
        }
    }

    /// What stands between < and >. False: it is no tag of ours.
    bool tag(std::string_view tag) {
        if (tag == "/div") {
            // Tags beyond the depth are the innermost, so closing tags use them up before a look
            // is popped.
            if (tooDeep > 0) return --tooDeep, true;
            if (looks.size() == 1) return false;
            return looks.pop_back(), true;
        }
        if (tag == "div" || tag.starts_with("div ")) {
            // The bottom look is counted too: sixteen nested tags change the look, the seventeenth
            // is only counted.
            if (looks.size() > deepest) return ++tooDeep, true;
            Run look = looks.back();
            // What is absent or unreadable is taken over from the enclosing look.
            look.colour = colourOf(attribute(tag, "fontcolor")).value_or(look.colour);
            look.points = std::clamp(numberOf(attribute(tag, "fontsize")).value_or(look.points), smallest, largest);
            looks.push_back(std::move(look));
            return true;
        }
        if (!tag.starts_with("img ") || attribute(tag, "src").empty()) return false;
        // True, so that the tag is swallowed and not shown as words.
        if (runs.size() >= mostRuns) return true;
        runs.push_back({.text = "",
                        .picture = std::string(attribute(tag, "src")),
                        .scale = std::clamp(numberOf(attribute(tag, "scale")).value_or(1), 0.0f, 10.0f)});
        return true;
    }
};

}  // namespace

std::vector<Run> runsOf(std::string_view markup, float points, Colour colour) {
    Reader reader{.looks = {{.text = "", .points = points, .colour = colour}}};
    while (!markup.empty()) {
        const std::size_t open = std::min(markup.find('<'), markup.size());
        reader.text(markup.substr(0, open));
        markup.remove_prefix(open);
        if (markup.empty()) break;
        // The text starts with "<" here, so a close that is found is at least 1 and close - 1
        // cannot wrap around. The limit also keeps a lone "<" from searching a long text to its
        // end.
        const std::size_t close = markup.substr(0, longestTag).find('>');
        if (close == std::string_view::npos || !reader.tag(markup.substr(1, close - 1))) {
            reader.text("<");
            // Only the "<" is used up, for a tag of ours may follow: in "<b <div>" the div is
            // still found.
            markup.remove_prefix(1);
        } else {
            markup.remove_prefix(close + 1);
        }
    }
    return std::move(reader.runs);
}

}  // namespace engine
