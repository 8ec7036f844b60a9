// A channel as it is written down in res/channels; format.txt there explains every word.
#pragma once
#include <map>
#include <optional>
#include <set>
#include "platform/native.h"
#include "sornmvc/text.h"

namespace channels {

/// `#fen`, `orderId+"_"+money`, `roleName?"default"`
struct Expression {
    struct Change {
        char sign;         // | when unset, ? when empty, : a filter
        std::string text;  // what takes its place, or the filter's name
    };
    struct Term {
        enum class Kind { unset, text, word, field, answer } kind = Kind::unset;
        std::string text{};  // the text itself, a name, or the number of the answer's field
        std::vector<Change> changes{};
    };
    std::vector<Term> terms{};
    bool isNumber = false;
};

enum class Callback { own, login, pay, answer, nothing, quit, leave, log, ownExit };

struct Argument {
    std::string key;
    Expression value{};
    std::optional<Callback> callback{};  // in place of a value
};
using Arguments = std::vector<Argument>;

struct Guard {
    Expression value;
    Texts oneOf{};  // empty: it holds for every value that is not empty
};

// clang-format off
enum class Verb {
    call, login, logout, switchAccount, restart, leave, loginOrRestart, forget, keep, resume, set, device, await, go,
    unwait, after, tip, nothing, open, page, prepay, fail, sendReceipt, logReceipt, lateReceipts
};
// clang-format on

struct Step {
    Verb verb;
    std::string method{};  // of a call
    Expression value{};    // of a step that has one
    std::optional<Arguments> arguments{};
};

struct Line {
    std::string operation;  // that of an extra is "extra NAME"
    std::vector<Guard> guards{};
    std::map<std::string, std::string, std::less<>> options{};  // [any] is among them
    Arguments fields{};                                         // what `login` keeps, what `enter` sends
    std::vector<Step> steps{};

    bool has(std::string_view option) const { return options.contains(option); }
    std::string option(std::string_view name) const;  // empty without it
};

struct Record {
    std::string word, className;
    System system;
    std::set<std::string, std::less<>> flags{};
    std::vector<Line> lines{};  // with those that come from the defaults

    bool has(std::string_view flag) const { return flags.contains(flag); }
    const Line* first(std::string_view operation) const;
};

bool isPayment(std::string_view operation);  // `pay`, or one of the ways to pay

/// A line that can't be read is reported with its file and number, and left out.
std::optional<Record> readRecord(std::string_view word, std::string_view text, const std::string& file);
std::optional<Record> loadRecord(std::string_view word);  // from the packaged files
Texts allWords();

}  // namespace channels
