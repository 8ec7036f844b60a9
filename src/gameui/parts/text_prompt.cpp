#include "gameui/parts/text_prompt.h"
#include "gameui/colours.h"
#include "gameui/parts/part.h"
#include "sornmvc/format.h"

TextPrompt::TextPrompt(TextPromptSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    if (!spec_.title.empty()) find("title").text(spec_.title);
    if (!spec_.hint.empty()) input_.placeholder(spec_.hint, *readColour("grey"));
    find("note").text(spec_.note);
    input_.limit(spec_.limit).filter([this](const std::string&) { return text(); }, true);
    input_.onEvent([this](Edit::Event) { count(); });
    put(spec_.text);

    find("randomBtn").visible(static_cast<bool>(spec_.dice));
    on("random", [this] { spec_.dice(whileAlive([this](const std::string& name) { put(name); })); });
    on("confirm", [this] { agree(); });
}

void TextPrompt::put(const std::string& text) const {
    input_.text(text);
    count();
}

std::string TextPrompt::text() const { return filterSpecChars(input_.text(), static_cast<std::size_t>(spec_.limit)); }

void TextPrompt::count() const {
    find("cntText").text(toText(stringToChar(text()).size()) + "/" + toText(spec_.limit));
}

void TextPrompt::agree() {
    if (text().empty() && !spec_.emptyTip.empty()) return tip(spec_.emptyTip);
    spec_.done(text(), whileAlive([this] { close(); }));
}

void askText(TextPromptSpec spec) { showPart<TextPrompt>("gameui.TextPrompt", spec); }
