/*
 * Reads a text of nested tables by recursive descent and looks values up in the result.
 * Literal::read starts a reader at the outer brace; table and value call each other for what lies
 * inside, and all of them take signs off the front of one shared view of the text. A failure at
 * any depth goes up as false, and the caller then gets no table at all, not the half that was
 * read. Keys are kept as text, also those that are only counted.
 */
#include "gameui/literal.h"
#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include "sornmvc/numbers.h"
#include "sornmvc/text.h"

class LiteralReader {
public:
    explicit LiteralReader(std::string_view text) : rest_(text) {}

    // The depth bounds the recursion: the outer table has 0 and one at 32 is refused.
    bool table(Literal& to, int depth = 0) {
        if (depth == 32 || !skip('{')) return false;
        to.isTable_ = true;
        for (int next = 1; !skip('}');) {
            // Both references stay valid while the value is read, as a nested table grows its own
            // entries and not these.
            auto& [key, value] = to.entries_.emplace_back(std::string(), Literal());
            // Only values without a key are counted: {5, a=1, 6} keeps 5 under 1 and 6 under 2. A
            // word that name left in the key is overwritten by the count.
            if (name(key)) to.hasKeys_ = true;
            else key = toText(next++);
            if (!this->value(value, depth + 1)) return false;
            // A separator may stand before the closing brace, as in {1, 2,}, but {1 2} fails.
            if (!skip(',') && !skip(';') && peek() != '}') return false;
        }
        return true;
    }
    bool atEnd() { return peek() == 0; }

private:
    char peek() {
        while (!rest_.empty() && std::isspace(static_cast<unsigned char>(rest_[0]))) rest_.remove_prefix(1);
        return rest_.empty() ? '\0' : rest_[0];
    }
    bool skip(char sign) {
        if (peek() != sign) return false;
        rest_.remove_prefix(1);
        return true;
    }

    /// `name =` or `[key] =`; otherwise nothing is read.
    bool name(std::string& to) {
        const auto before = rest_;
        const auto isPart = [](unsigned char sign) { return std::isalnum(sign) || sign == '_'; };
        if (skip('[')) {
            Literal key;
            // At depth 32 table refuses at once, so a key can be a text or a number but no table.
            if (value(key, 32) && skip(']') && skip('='))
                return to = key.number_ ? toText(*key.number_) : key.text_, true;
        } else if (isPart(peek()) && !std::isdigit(static_cast<unsigned char>(peek()))) {
            const auto end = std::ranges::find_if_not(rest_, isPart);
            to.assign(rest_.begin(), end);
            rest_.remove_prefix(to.size());
            if (skip('=')) return true;
        }
        rest_ = before;
        return false;
    }

    /// "two\nlines and a \" sign"
    bool quoted(std::string& to) {
        for (std::size_t i = 1; i < rest_.size(); ++i) {
            if (rest_[i] == rest_[0]) return rest_.remove_prefix(i + 1), true;
            to += rest_[i] == '\\' && i + 1 < rest_.size() ? escaped(++i) : rest_[i];
        }
        return false;
    }

    /// What follows a backslash: n, t, a byte in up to three digits, or a sign that stands for itself.
    char escaped(std::size_t& last) const {
        const auto digits = rest_.substr(last, 3);
        unsigned char byte = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), byte);
        if (error != std::errc()) return digits[0] == 'n' ? '\n' : digits[0] == 't' ? '\t' : digits[0];
        // Stops on the last digit, as the loop in quoted steps on by one: for \065 it moves two
        // signs and returns byte 65, an A.
        last += end - digits.data() - 1;
        return static_cast<char>(byte);
    }

    bool value(Literal& to, int depth) {
        const char first = peek();
        if (first == '{') return table(to, depth);
        if (first == '"' || first == '\'') return quoted(to.text_);
        // from_chars takes no plus sign.
        skip('+');
        double number = 0;
        const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
        // from_chars also accepts inf and nan; they are no numbers here.
        if (error != std::errc() || !std::isfinite(number)) return false;
        rest_.remove_prefix(end - rest_.data());
        to.number_ = number;
        return true;
    }

    std::string_view rest_;
};

std::optional<Literal> Literal::read(std::string_view text) {
    LiteralReader reader(text);
    Literal table;
    if (!reader.table(table) || !reader.atEnd()) return {};
    return table;
}

// Of two entries with the same key the first is found; null if there is none.
const Literal* Literal::at(std::string_view key) const {
    const auto found = std::ranges::find(entries_, key, &std::pair<std::string, Literal>::first);
    return found == entries_.end() ? nullptr : &found->second;
}

std::optional<std::vector<Literal>> Literal::list() const {
    if (!isTable_ || hasKeys_) return std::nullopt;
    std::vector<Literal> values;
    for (const auto& [key, value] : entries_) values.push_back(value);
    return values;
}

std::vector<std::int64_t> Literal::numbers() const {
    std::vector<std::int64_t> list;
    // Ends at the first number that is no key. Texts and tables are passed over without ending it:
    // {3, "x", 2} gives 3 and 2.
    for (int i = 1; const Literal* entry = at(toText(i)); ++i)
        if (entry->number_) list.push_back(wholeOf(*entry->number_));
    return list;
}
