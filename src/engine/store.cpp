/*
 * Values live in a sorted map, filled from the note at the start and written back whole. Reading a
 * value looks only at the map; set changes it and asks the writer for a later write, which calls
 * write(). A note that could not be read at the start is tried again there, before anything
 * replaces it.
 */
#include "engine/store.h"
#include <charconv>
#include "engine/log.h"

namespace engine {

static constexpr std::string_view note = "store.tsv";

// The note has one line a value: the key, a tab, the value. A backslash stands before what would break the line.

static std::string escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const auto special = std::string_view("\\\t\n").find(c);
        // The position found picks the letter from the second string: a newline is at 2 and
        // becomes a backslash and an n.
        if (special == std::string_view::npos) escaped += c;
        else escaped += {'\\', "\\tn"[special]};
    }
    return escaped;
}

static std::string unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A lone backslash at the end of the text stands for itself, as nothing follows that it
        // could change.
        const bool special = text[i] == '\\' && i + 1 < text.size();
        const char c = special ? text[++i] : text[i];
        plain += !special ? c : c == 't' ? '\t' : c == 'n' ? '\n' : c;
    }
    return plain;
}

// Members are set up in the order of the class, not of this list: read() fills values_, so values_
// has to be declared before isRead_.
Store::Store(Clock& clock, const Files* files)
    : files_(files),
      folder_(files ? files->writable() : Files::Path()),
      isRead_(!files || read()),
      writer_(clock, [this] { return write(); }) {
    if (!folder_.isOurs())
        log("another window has " + files->writable().string() + ", so the settings of this one end with it");
}

/// What has been set meanwhile counts more than the note.
bool Store::read() {
    const auto lines = files_->load(note);
    // No note at all counts as read, with nothing in it. One that is there but does not load gives
    // false.
    if (!lines) return !files_->hasNote(note);
    for (std::size_t start = 0; start < lines->size();) {
        const std::size_t end = std::min(lines->find('\n', start), lines->size());
        const std::string_view line(lines->data() + start, end - start);
        // Tabs inside a key are escaped, so the first one always ends the key.
        const std::size_t tab = line.find('\t');
        if (tab == line.npos) log(std::string(note) + ": a line without a value is left out");
        else values_.try_emplace(unescape(line.substr(0, tab)), unescape(line.substr(tab + 1)));
        start = end + 1;
    }
    return true;
}

bool Store::write() {
    // If the note still can't be read, it must be put aside first. When that fails too, nothing is
    // saved, so its old values are not overwritten.
    if (!isRead_) isRead_ = read() || putAside(*files_, std::string(note));
    if (!isRead_) return false;
    std::string lines;
    for (const auto& [key, value] : values_) lines += escape(key) + '\t' + escape(value) + '\n';
    const bool isWritten = files_->save(note, lines);
    if (!isWritten) log(std::string(note) + " can't be written now, so its values wait");
    return isWritten;
}

std::string Store::text(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? "" : found->second;
}

std::int64_t Store::number(std::string_view key) const {
    const std::string value = text(key);
    std::int64_t number = 0;
    // Digits at the start are enough: "12 px" gives 12. Text without them, or a number too large
    // for 64 bits, leaves the 0.
    std::from_chars(value.data(), value.data() + value.size(), number);
    return number;
}

bool Store::flag(std::string_view key) const { return number(key) != 0 || text(key) == "true"; }

void Store::set(std::string_view key, std::string_view value) {
    const auto [place, isNew] = values_.try_emplace(std::string(key), value);
    // Setting the same value again causes no write. A new key does, even with an empty value.
    if (!isNew && place->second == value) return;
    place->second = value;
    if (files_ && folder_.isOurs()) writer_.soon();
}

}  // namespace engine
