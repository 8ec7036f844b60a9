/*
 * Turns strings with marks into runs of text and pictures, and puts runs into boxes, strips and
 * banners. Chat passes through `readable` and knows emotions only; `formatRichText` adds colours
 * and line breaks and hands its pieces to the same `withEmotions`; `taggedText` leaves its tags to
 * the caller's makers. What players typed goes through `asTyped` before it is set into a formatted
 * text, or its signs would act as marks.
 */
#include "gameui/rich_text.h"
#include <algorithm>
#include "engine/scroll.h"
#include "gameui/build.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "sornmvc/process.h"

/// The picture of "[smile]" at the start of the text; none if nobody knows such an emotion.
static std::string emotionAt(std::string_view text, std::size_t& length) {
    if (!text.starts_with('[')) return {};
    // Only these signs make a name, so no dot or slash gets into the path. The byte is unsigned
    // because `isalnum` is undefined for negative values.
    const auto isPlain = [](unsigned char sign) { return std::isalnum(sign) || sign == '_'; };
    // Counted from the bracket: in "[smile] hi" it is 6, the name is the 5 signs before it, and
    // the length becomes 7. The length is written on success only.
    const auto end = std::ranges::find_if_not(text.substr(1), isPlain) - text.begin();
    const auto name = text.substr(1, end - 1);
    if (name.empty() || !text.substr(end).starts_with(']')) return {};
    std::string path = "assetsRes/res/friends/emotion/" + std::string(name) + ".png";
    if (!process().files.exists(path)) return {};
    length = end + 1;
    return path;
}

// "hi[smile]!" becomes three runs: "hi", the picture, "!". A picture has a run to itself, and
// empty runs are left out.
static Runs withEmotions(std::string_view text, float points, engine::Colour colour) {
    Runs runs;
    const engine::Run plain{.text = {}, .points = points, .colour = colour};
    engine::Run run = plain;
    const auto close = [&] {
        if (!run.text.empty() || !run.picture.empty()) runs.push_back(run);
        run = plain;
    };
    for (std::size_t i = 0, length = 1; i < text.size(); i += length) {
        // Set back each time, since `emotionAt` leaves it alone when it finds nothing, and the
        // walk would skip letters after a picture.
        length = 1;
        std::string emotion = emotionAt(text.substr(i), length);
        if (emotion.empty()) {
            run.text += text[i];
            continue;
        }
        close();
        run.picture = std::move(emotion);
        close();
    }
    close();
    return runs;
}

std::string_view readable(std::string_view written) {
    constexpr std::size_t most = 4000;  // bytes
    // A cut inside a UTF-8 character moves back to its first byte: if three bytes begin at 3999,
    // byte 4000 is a continuation and the text ends before 3999.
    std::size_t end = std::min(written.size(), most);
    while (end < written.size() && (written[end] & 0xC0) == 0x80) --end;
    return written.substr(0, end);
}

Runs formatStrForChat(std::string_view text, float points, engine::Colour colour) {
    return withEmotions(readable(text), points, colour);
}

Runs formatRichText(std::string_view text, float points, engine::Colour colour) {
    Runs runs;
    std::string words;
    engine::Colour current = colour;
    // All three channels must be above 150: (200, 190, 160) is light, (44, 44, 44) is not. The
    // codes take their shade for that ground.
    const bool isOnWood = std::min({colour.r, colour.g, colour.b}) > 150;  // light words have a dark ground
    const auto close = [&] {
        std::ranges::move(withEmotions(std::exchange(words, {}), points, current), std::back_inserter(runs));
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        // At the last sign this is one byte long, so a lone "#" at the end falls to the plain
        // branch.
        const std::string_view two = text.substr(i, 2);
        const auto code = std::ranges::find(colours, two.back(), &NamedColour::code);
        if (two == "\\n") {
            words += '\n';
        } else if (text[i] != '#' || two.size() < 2) {
            words += text[i] == '\r' ? '\n' : text[i];
            continue;
        } else if (two == "#n" || (two.back() && code != std::end(colours))) {
            // The words so far must be closed before the colour changes, or they would take the
            // new one. "#n" returns to the colour of the call.
            close();
            current = two == "#n" ? colour : isOnWood ? onWood(code->colour) : onPaper(code->colour);
        } else {
            words += two;  // no code: both stay, so "##D" shows as it is
        }
        // Steps over the second sign of the pair; a plain sign has left by `continue` and moves on
        // by one.
        ++i;
    }
    close();
    return runs;
}

// The signs that start a mark become their full-width twins, which look alike but mean nothing to
// the parsers above. Going byte by byte is fine in UTF-8, where no part of a longer character
// equals an ASCII sign.
std::string asTyped(std::string_view text) {
    constexpr std::pair<char, std::string_view> codes[] = {{'#', "＃"}, {'\\', "＼"}, {'[', "［"}};
    std::string typed;
    for (const char sign : text) {
        const auto code = std::ranges::find(codes, sign, &std::pair<char, std::string_view>::first);
        if (code == std::end(codes)) typed += sign;
        else typed += code->second;
    }
    return typed;
}

// "Take <item:5:2> now" gives "Take ", then whatever the maker of "item" returns for "5" and "2",
// then " now". A tag without a maker vanishes whole, and a "<" that is not closed stays as text.
Runs taggedText(std::string_view text, const TagMakers& makers, const engine::Run& plain) {
    Runs runs;
    const auto add = [&](std::string_view words) {
        if (words.empty()) return;
        runs.push_back(plain);
        runs.back().text = words;
    };
    for (auto open = text.find('<'), end = text.find('>', open); end != text.npos && open != text.npos;
         open = text.find('<'), end = text.find('>', open)) {
        add(text.substr(0, open));
        // There is one word from the start, so `front` exists even for "<>".
        std::vector<std::string> words(1);
        for (const char sign : text.substr(open + 1, end - open - 1)) {
            if (sign == ':') words.emplace_back();
            else words.back() += sign;
        }
        const auto maker = makers.find(words.front());
        words.erase(words.begin());
        if (maker != makers.end()) std::ranges::move(maker->second(words), std::back_inserter(runs));
        text.remove_prefix(end + 1);
    }
    add(text);
    return runs;
}

engine::RichText createRichText(const engine::Node& box, Runs runs) {
    const auto area = box.as<engine::Scroll>();
    engine::Size size = box.size();
    // In a scroll area the height is left open and the text finds its own; elsewhere it is given
    // the box's height.
    const auto text = box.clear().add(engine::richText(std::move(runs), {size.w, area ? 0 : size.h}));
    // The content is at least as high as the box, so short words start at the top: in a box of
    // 100, a text of 40 hangs from 100 and one of 250 from 250.
    if (area) size.h = std::max(size.h, text.size().h);
    area.contentSize(size);
    return text.anchor(0, 1).place(0, size.h).as<engine::RichText>();
}

/// A character or a picture.
static void dropLast(Runs& runs) {
    // There must be a run. The continuation bytes go first and then the byte that leads them; a
    // picture has no text, so its run goes at once.
    std::string& text = runs.back().text;
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
    if (text.empty()) runs.pop_back();
}

void showInStrip(const engine::Node& strip, Runs runs) {
    constexpr float widest = 64, beside = 0.6f;  // of what can be dropped; an emotion among the words
    for (engine::Run& run : runs) run.scale = beside;
    const auto line = strip.clear().add(engine::richText(runs)).as<engine::RichText>();
    line.anchor(0, 0.5f).place(0, strip.size().h / 2);
    // The dots are not kept in `runs`, so the next round cuts words again and not the dots. It
    // ends when the line fits or nothing but the dots is left.
    while (!runs.empty() && line.textSize().w > strip.size().w) {
        const engine::Run dots{.text = "…", .points = runs.back().points, .colour = runs.back().colour};
        // Nothing dropped is wider than 64, so an excess of 130 needs at least three drops, and
        // these are made before measuring again. This saves laying out the line after each
        // character without cutting too much.
        for (float excess = line.textSize().w - strip.size().w; excess > 0 && !runs.empty(); excess -= widest)
            dropLast(runs);
        Runs shortened = runs;
        shortened.push_back(dots);
        line.runs(std::move(shortened));
    }
}

void showWindow8(const engine::Node& screen, Runs runs) {
    const Point middle = screen.fromStage({screenSize.w / 2, screenSize.h / 2});
    const Node banner = screen.add(loadBox("window/window8")).place(middle.x, middle.y);
    const Size room = banner.at("box1").size();
    const auto text = createRichText(banner.at("box1"), std::move(runs));
    // The text hangs from its upper left corner, hence the sum for the height: in a room of 400 by
    // 100, words of 200 by 40 start at 100 and hang from 70, with 30 free above and below.
    text.place((room.w - text.textSize().w) / 2, (room.h + text.textSize().h) / 2);
    delayAndFadeOut(banner, 3);
}
