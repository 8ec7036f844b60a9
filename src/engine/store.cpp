#include "engine/store.h"
#include <charconv>
#include "engine/log.h"

namespace engine {

// The note has one line a value: the key, a tab, the value. A backslash stands before what would break the line.

static std::string escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const auto special = std::string_view("\\\t\n").find(c);
        if (special == std::string_view::npos) escaped += c;
        else escaped += {'\\', "\\tn"[special]};
    }
    return escaped;
}

static std::string unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool special = text[i] == '\\' && i + 1 < text.size();
        const char c = special ? text[++i] : text[i];
        plain += !special ? c : c == 't' ? '\t' : c == 'n' ? '\n' : c;
    }
    return plain;
}

Store::Store(Clock& clock, const Files* files, std::string note)
    : files_(files), note_(std::move(note)), timers_(clock) {
    if (files_) read();
}

Store::~Store() {
    if (writing_.running()) write();
}

void Store::read() {
    const std::string lines = files_->load(note_).value_or("");
    for (std::size_t start = 0; start < lines.size();) {
        const std::size_t end = std::min(lines.find('\n', start), lines.size());
        const std::string_view line(lines.data() + start, end - start);
        const std::size_t tab = line.find('\t');
        if (tab == line.npos) log(note_ + ": a line without a value is left out");
        else values_[unescape(line.substr(0, tab))] = unescape(line.substr(tab + 1));
        start = end + 1;
    }
}

void Store::write() const {
    std::string lines;
    for (const auto& [key, value] : values_) lines += escape(key) + '\t' + escape(value) + '\n';
    if (!files_->save(note_, lines)) log(note_ + " cannot be written, so the next start will not know its values");
}

std::string Store::text(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? "" : found->second;
}

std::int64_t Store::number(std::string_view key) const {
    const std::string value = text(key);
    std::int64_t number = 0;
    std::from_chars(value.data(), value.data() + value.size(), number);
    return number;
}

bool Store::flag(std::string_view key) const { return number(key) != 0 || text(key) == "true"; }

void Store::set(std::string_view key, std::string_view value) {
    const auto [place, isNew] = values_.try_emplace(std::string(key), value);
    if (!isNew && place->second == value) return;
    place->second = value;
    if (files_ && !writing_.running()) writing_ = timers_.after(1, [this] { write(); });
}

}  // namespace engine
