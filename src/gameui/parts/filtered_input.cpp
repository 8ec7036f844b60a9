/*
 * Keeps an edit field and its counter in step, and hands out the text only after filterSpecChars
 * has cleaned and cut it.
 */
#include "gameui/parts/filtered_input.h"
#include "engine/screen_keyboard.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

FilteredInput::FilteredInput(const Site& site, const InputSpec& spec)
    : edit_(site.at(spec.input).as<Edit>()),
      counter_(spec.counter.empty() ? Node() : site.at(spec.counter)),
      most_(spec.most) {
    if (most_ > 0) edit_.limit(most_);
    edit_.filter([](const std::string& text) { return filterSpecChars(text); }, spec.atEnd);
    // The handler holds a copy of this object, not `this`, so it does not depend on where the
    // FilteredInput lives.
    edit_.onEvent([input = *this](Edit::Event) { input.count(); });
    count();
}

std::string FilteredInput::text() const {
    // Without a limit of its own (most 0), npos leaves the length uncut.
    return filterSpecChars(typed(), most_ > 0 ? static_cast<std::size_t>(most_) : std::string::npos);
}

void FilteredInput::set(std::string_view text) const {
    edit_.text(text);
    count();
}

void FilteredInput::typeOn() const {
    if (!engine::hasScreenKeyboard()) process().keyboard.focus(edit_);
}

void FilteredInput::count() const { counter_.text(outOf(stringToChar(text()).size(), most_)); }
