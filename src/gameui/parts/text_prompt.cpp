/*
 * Asks for one line of text and hands it to `done`, together with a way to close the dialog.
 */
#include "gameui/parts/text_prompt.h"
#include "gameui/colours.h"

TextPrompt::TextPrompt(TextPromptSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    if (!spec_.title.empty()) find("title").text(spec_.title);
    if (!spec_.hint.empty()) input_.node().placeholder(spec_.hint, *readColour("grey"));
    find("note").text(spec_.note);
    put(spec_.text);

    find("randomBtn").visible(static_cast<bool>(spec_.dice));
    if (const Node line = find("gInput"); !spec_.dice) line.place(0, line.place().y);
    on("random", [this] { spec_.dice(whileAlive([this](const std::string& name) { put(name); })); });
    on("confirm", [this] { agree(); });
}

void TextPrompt::agree() {
    if (input_.text().empty() && !spec_.emptyTip.empty()) return tip(spec_.emptyTip);
    // `done` may keep the closing call for later, hence whileAlive: the dialog may be gone by
    // then.
    spec_.done(input_.text(), whileAlive([this] { close(); }));
}
