/*
 * Turns the text of one record line into a Line and throws at the first word that doesn't fit.
 * readLine takes the operation, then guards in square brackets, then options up to a ":", and cuts
 * the remainder into steps at ";". Steps, guards and options hand their values down to
 * readArgument and readExpression, which build terms from atoms. Splitting is left to piecesOf,
 * whose pieces are views into the text they came from, while the terms copy their words into
 * strings.
 */
#include "platform/record_line.h"
#include <algorithm>
#include <span>
#include "platform/moment.h"
#include "platform/values.h"

namespace channels {

using Word = std::string_view;

[[noreturn]] static void refuse(const char* what, Word word) {
    throw std::invalid_argument(std::string(what) + " " + std::string(word));
}

/// The place of the word in a list of words with blanks between them.
static std::optional<int> placeIn(Word list, Word word) {
    // The place is later cast to an enum, so the order of such a list is part of its meaning.
    // Callers test the optional and not the number, as place 0 is a find, too.
    const auto words = piecesOf(list, ' ');
    const auto found = std::ranges::find(words, word);
    return found == words.end() ? std::nullopt : std::optional(static_cast<int>(found - words.begin()));
}

// Cuts at the sign in one pass, with the end of the text acting as a last sign. Cutting a "b c"
// d(e f) at blanks gives a, "b c" and d(e f). Brackets inside quotation marks don't count, and
// brackets don't nest: the first ")" ends the inside.
std::vector<Word> piecesOf(Word text, char sign) {
    std::vector<Word> pieces;
    bool isQuoted = false, isInside = false;
    for (std::size_t begin = 0, i = 0; i <= text.size(); ++i) {
        if (i == text.size() || (text[i] == sign && !isQuoted && !isInside)) {
            if (i > begin) pieces.push_back(text.substr(begin, i - begin));
            begin = i + 1;
        } else if (text[i] == '"') {
            isQuoted = !isQuoted;
        } else if (!isQuoted && (text[i] == '(' || text[i] == ')')) {
            isInside = text[i] == '(';
        }
    }
    return pieces;
}

// ---- values

/// Takes a name or a quoted text, with its marks, from the beginning.
static Word takeAtom(Word& rest) {
    const bool isQuoted = rest.starts_with('"');
    // A quoted atom ends with its second mark, which belongs to it: of "ab"|"x" the mark is found
    // at 3 and four characters are taken. Any other atom ends before a change sign or with the
    // text.
    const auto end = isQuoted ? rest.find('"', 1) : std::min(rest.find_first_of("|?:"), rest.size());
    if (end == rest.npos) refuse("an open text", rest);
    const Word atom = rest.substr(0, end + isQuoted);
    rest.remove_prefix(atom.size());
    return atom;
}

static std::string unquoted(Word text) {
    return std::string(text.size() >= 2 && text.starts_with('"') ? text.substr(1, text.size() - 2) : text);
}

// One atom, then changes, each a sign with its own atom. A bare number is a literal in an
// expression that began with "#" and refers to an answer elsewhere: #2 gives the text 2, but 2
// alone gives an answer term.
static Expression::Term readTerm(Word rest, bool isNumber) {
    using enum Expression::Term::Kind;
    const Word atom = takeAtom(rest);
    Expression::Term term{word, unquoted(atom)};
    if (std::size_t number = 0; fromText(atom, number)) term.kind = isNumber ? text : answer;
    else if (atom.starts_with('"')) term.kind = text;
    else if (atom.starts_with('.')) term = {field, std::string(atom.substr(1))};
    else if (atom == "unset") term.kind = unset;
    else if (!isWord(atom)) refuse("an unknown value", atom);
    while (!rest.empty()) {
        const char sign = rest[0];
        rest.remove_prefix(1);
        const Word change = takeAtom(rest);
        // After ":" a filter's name must follow, after "|" or "?" a quoted text. A sign with
        // nothing behind it gives an empty change and is refused here.
        const bool isKnown = sign == ':' ? isFilter(change) : (sign == '|' || sign == '?') && change.starts_with('"');
        if (!isKnown) refuse("an unknown change", change);
        term.changes.push_back({sign, unquoted(change)});
    }
    return term;
}

static Expression readExpression(Word text) {
    Expression value{.isNumber = text.starts_with('#')};
    for (const Word term : piecesOf(text.substr(value.isNumber), '+'))
        value.terms.push_back(readTerm(term, value.isNumber));
    // No expression leaves here without a term, so readArgument may use terms[0] unasked.
    if (value.terms.empty()) refuse("no value in", text);
    return value;
}

static Callback readCallback(Word word) {
    // The lone "@" holds place 0; a new callback needs the same place here as in the enum.
    const auto place = placeIn("@ @login @pay @answer @nothing @quit @leave @log @ownExit", word);
    if (!place) refuse("an unknown callback", word);
    return static_cast<Callback>(*place);
}

static Argument readArgument(Word word) {
    const auto parts = piecesOf(word, '=');
    if (parts.empty() || parts.size() > 2) refuse("no argument:", word);
    const bool hasKey = parts.size() == 2;
    // A leading dot is dropped from the key: .token=.id has the key token.
    const std::string key(hasKey ? parts[0].substr(parts[0].starts_with('.')) : "");
    if (parts.back().starts_with('@')) return {hasKey ? key : "callback", {}, readCallback(parts.back())};
    Expression value = readExpression(parts.back());
    // Without a key the first term names the argument, so .uid goes under uid. The key comes first
    // in the braces and is copied before the value is moved from.
    return {hasKey ? key : value.terms[0].text, std::move(value)};
}

static Arguments readArguments(std::span<const Word> words) {
    Arguments arguments;
    for (const Word word : words) arguments.push_back(readArgument(word));
    return arguments;
}

// ---- steps

/// Takes "(…)" from the end.
static std::optional<Arguments> takeBrackets(Word& word) {
    // A word without brackets gives none, one with "()" an empty list. Of f(a b) the bracket is at
    // 1, so 6 - 1 - 2 = 3 characters are inside, and the word shrinks to f.
    const auto open = word.find('(');
    if (open == word.npos) return std::nullopt;
    if (!word.ends_with(')')) refuse("an open bracket in", word);
    const Word inside = word.substr(open + 1, word.size() - open - 2);
    word = word.substr(0, open);
    return readArguments(piecesOf(inside, ' '));
}

static Step readStep(Word text) {
    constexpr Word verbs =  // in the order of Verb
        "> login logout switch restart leave loginOrRestart forget keep resume set device await go unwait "
        "after tip nothing open page prepay fail sendReceipt logReceipt lateReceipts";
    auto words = piecesOf(text, ' ');
    const auto place = words.empty() ? std::nullopt : placeIn(verbs, words[0].starts_with('>') ? ">" : words[0]);
    if (!place) refuse("an unknown step", text);
    Step step{static_cast<Verb>(*place)};
    // These three take any number of arguments as plain words, so the count below doesn't apply to
    // them.
    if (placeIn("keep set device", words[0])) {
        step.arguments = readArguments(std::span(words).subspan(1));
        return step;
    }
    const bool hasValue = placeIn("after unwait tip open page prepay lateReceipts", words[0]).has_value();
    if (words.size() != (hasValue ? 2 : 1)) refuse("a wrong number of values in", text);
    // Has to come before the method is read: in a step of one word, words.back() is words[0], and
    // the method must not keep its brackets.
    step.arguments = takeBrackets(words.back());
    if (step.verb == Verb::call) step.method = words[0].substr(1);
    // The added "#" makes the number of "after 2" a literal; "tip 2" shows an answer.
    if (hasValue) step.value = readExpression((placeIn("after unwait", words[0]) ? "#" : "") + std::string(words[1]));
    return step;
}

// ---- the line

static void readGuard(Word word, Line& line) {
    const auto parts = piecesOf(word.substr(1, word.size() - 2), '=');
    if (!word.ends_with(']') || parts.empty() || parts.size() > 2) refuse("no guard:", word);
    // [.state=1,2] becomes the expression .state with the texts 1 and 2; without "=" the texts
    // stay empty.
    if (parts[0] == "any") line.options["any"];
    else line.guards.push_back({readExpression(parts[0]), parts.size() == 2 ? cutAt(parts[1], ",") : Texts()});
}

/// Empty for an operation that has only steps.
static Word optionsOf(Word operation) {
    // A word ending in "=" takes a value of the line's choice, while one such as hook=signed is
    // matched whole.
    if (operation == "login") return "stays= quiet drop retry single tips sdkTip split= account";
    if (operation == "enter") return "once idsInAddress hook=signed hook=guestLogin";
    if (isPayment(operation))
        return "wait drop tips failTip sdkTip fixedTips failWord= ignore endsAwait split= purchaseLog checked "
               "hook=appStore hook=playStore hook=choice hook=resultAddress";
    if (!placeIn("init entered logout switch sdkSwitch exit ftTongji extra report paid answer", operation))
        refuse("an unknown operation", operation);
    return "";
}

static void readOption(Word word, Word known, Line& line) {
    const auto equals = std::min(word.find('='), word.size());
    const Word name = word.substr(0, equals), value = word.substr(std::min(equals + 1, word.size()));
    // Known options go first; what is left may be a field. In an enter line that is anything but a
    // hook, in a login line only a word with a leading dot.
    const bool isField = line.operation == "enter" ? name != "hook" : line.operation == "login" && word[0] == '.';
    if (placeIn(known, word) || (!value.empty() && placeIn(known, word.substr(0, equals + 1))))
        line.options[std::string(name)] = unquoted(value);
    else if (isField) line.fields.push_back(readArgument(word));
    else refuse("an unknown option", word);
}

Line readLine(Word text) {
    const auto words = piecesOf(text, ' ');
    auto word = words.begin();
    Line line{std::string(*word++)};
    // Asked before the next line joins a second word to "extra", since the joined name is in no
    // list.
    const Word known = optionsOf(line.operation);
    if (line.operation == "extra" && word != words.end()) line.operation += " " + std::string(*word++);
    while (word != words.end() && word->starts_with('[')) readGuard(*word++, line);
    while (!known.empty() && word != words.end() && *word++ != ":") readOption(word[-1], known, line);
    if (word == words.end()) return line;
    // The words are views into the text, so the distance of their addresses is the offset at which
    // the steps begin. That remainder is cut anew, because cutting at blanks ignored the ";".
    for (const Word step : piecesOf(text.substr(word->data() - text.data()), ';')) line.steps.push_back(readStep(step));
    return line;
}

}  // namespace channels
