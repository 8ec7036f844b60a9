/*
 * Takes a line apart from the left, with rest_ as the part not yet read. It is a view, so the text
 * given to the constructor must outlive the Line. After each step rest_ is empty or begins with
 * something other than a blank, which isOver, take and sign rely on. What does not fit throws
 * Stuck.
 */
#include "walk/line.h"

namespace walk {

static constexpr std::string_view blanks = " \t\r";

// A comment needs a blank on both sides of its #, so "mail #2" keeps its number.
Line::Line(std::string_view text) : rest_(text.substr(0, text.find(" # "))) {
    rest_ = rest_.substr(0, rest_.find_last_not_of(blanks) + 1);
    drop(0);
    if (rest_.starts_with('#')) rest_ = {};
}

void Line::drop(std::size_t count) {
    rest_.remove_prefix(std::min(rest_.find_first_not_of(blanks, count), rest_.size()));
}

// Compares a whole word: "in" is not taken from "inbox", nor from a quoted "in", which can thus
// still be a name.
bool Line::take(std::string_view word) {
    if (rest_.substr(0, rest_.find_first_of(blanks)) != word) return false;
    drop(word.size());
    return true;
}

std::string Line::word() {
    if (isOver()) throw Stuck("the line ends too soon");
    const bool isQuoted = rest_.starts_with('"');
    const std::size_t end = isQuoted ? rest_.find('"', 1) : std::min(rest_.find_first_of(blanks), rest_.size());
    if (end == rest_.npos) throw Stuck("a quote is not closed");
    std::string word(isQuoted ? rest_.substr(1, end - 1) : rest_.substr(0, end));
    drop(isQuoted ? end + 1 : end);
    return word;
}

Texts Line::words() {
    Texts all;
    while (!isOver()) all.push_back(word());
    return all;
}

std::string Line::rest() { return std::string(std::exchange(rest_, {})); }

static double numberOf(const std::string& word) {
    constexpr double most = 1e9;
    double number = 0;
    // Written as a negation so that NaN is refused too.
    if (!fromText(word, number) || !(std::abs(number) < most)) throw Stuck(word + " is no number");
    return number;
}

double Line::number() { return numberOf(word()); }

// "15m" is 15 * 60 = 900; without a letter the number is in seconds.
double Line::seconds() {
    constexpr std::pair<char, double> units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    const std::string time = word();
    for (const auto& [letter, seconds] : units)
        if (time.ends_with(letter)) return numberOf(time.substr(0, time.size() - 1)) * seconds;
    return numberOf(time);
}

Sign Line::sign() {
    Sign sign{word()};
    // "mail #2" and "mail#2" end up the same: joined first, then split at the last # into "mail"
    // and 2. If no number follows the #, it stays part of the text.
    if (rest_.starts_with('#')) sign.what += word();
    if (const auto hash = sign.what.rfind('#');
        hash != sign.what.npos && fromText(sign.what.substr(hash + 1), sign.number))
        sign.what.erase(hash);
    for (bool goesOn = true; goesOn;) {
        if (take("in")) sign.in = word();
        else if (take("near")) sign.near = word();
        else goesOn = false;
    }
    return sign;
}

void Line::end() const {
    if (!isOver()) throw Stuck("\"" + std::string(rest_) + "\" is left over; a text with blanks stands in quotes");
}

}  // namespace walk
