// Texts in several colours, and the messages of players. Both become runs, so nothing in them is markup.
#pragma once
#include <map>
#include "engine/text.h"

using Runs = std::vector<engine::Run>;

/// A text of the game with colour codes: "#D已选择：#G3" is dark, then red. See colours.h; "#n" is the colour given
/// here. Green and red are those for the ground: where that is light, for dark wood, else for paper.
Runs formatRichText(std::string_view text, float points = 24, engine::Colour colour = {0x2C, 0x2C, 0x2C});

/// What a player has written: one colour, with pictures for the emotions that he picked, like "[smile]".
Runs formatStrForChat(std::string_view text, float points = 24, engine::Colour colour = {0x2C, 0x2C, 0x2C});

/// As much of it as anybody reads. Without this an endless message would hold up whoever receives it.
std::string_view readable(std::string_view written);

/// A name or message of a player as part of a text with codes: it brings neither colours nor emotions.
std::string asTyped(std::string_view text);

/// Nothing uses this today. A text with tags like "<item:7:3>". Whoever is called so makes what stands there from the
/// arguments, "7" and "3"; a tag that nobody knows disappears.
using TagMakers = std::map<std::string, std::function<Runs(const std::vector<std::string>& arguments)>, std::less<>>;
Runs taggedText(std::string_view text, const TagMakers& makers, const engine::Run& plain);

/// Fills the box with a text that breaks at its width, from its upper edge down. A scroll area becomes as high as that.
engine::RichText createRichText(const engine::Node& box, Runs runs);

/// A banner with such a text in the middle of the stage. It goes by itself after three seconds.
void showWindow8(const engine::Node& screen, Runs runs);

/// One line in place of what the strip held, from its left edge; what is too long for it ends in "…".
void showInStrip(const engine::Node& strip, Runs runs);
