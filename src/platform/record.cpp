/*
 * Turns the packaged channel texts into a Record for one channel. loadRecord hands each file to
 * readRecord, which walks it line by line: an unindented head opens a block, and the indented
 * lines below go to the defaults, to the wanted channel or nowhere. Once the whole text is read,
 * addDefaults fills in what the channel's own lines leave out.
 */
#include "platform/record.h"
#include <algorithm>
#include "engine/codec.h"
#include "platform/record_line.h"
#include "platform/values.h"
#include "sornmvc/process.h"

namespace channels {

// The order counts: a word that stands in both files is loaded from the first.
static constexpr const char* files[] = {"channels/android.txt", "channels/ios.txt"};

std::string Line::option(std::string_view name) const {
    const auto found = options.find(name);
    return found == options.end() ? "" : found->second;
}

const Line* Record::first(std::string_view operation) const {
    const auto found = std::ranges::find(lines, operation, &Line::operation);
    return found == lines.end() ? nullptr : &*found;
}

bool isPayment(std::string_view operation) {
    return operation == "pay" || operation == "alipay" || operation == "weixinPay" || operation == "otherPay";
}

/// The word behind "channel" or "defaults".
static std::string_view nameIn(std::string_view head) {
    // For "channel abc x" the blank is at 7, so 8 letters go and "abc" is left. Without a blank
    // the whole head goes, and the name is empty.
    head.remove_prefix(std::min(head.find(' '), head.size() - 1) + 1);
    return head.substr(0, head.find(' '));
}

static Record readHead(std::string_view head, System system) {
    constexpr std::string_view flags[] = {"isSdkExit", "bySdkLogout", "notSdkPayBack", "briefResume", "ad",
                                          "game",      "td"};
    const auto words = piecesOf(head, ' ');
    std::string name = "Platform" + std::string(words[1]);
    // "Platform" has eight letters, so index 8 is the first of the word: abc gives PlatformAbc. A
    // class= entry replaces the whole name.
    name[8] = static_cast<char>(std::toupper(static_cast<unsigned char>(name[8])));
    Record record{std::string(words[1]), "AppController", system};
    for (const auto word : std::span(words).subspan(2)) {
        if (word.starts_with("class=")) name = word.substr(6);
        else if (std::ranges::count(flags, word) > 0) record.flags.emplace(word);
        else throw std::invalid_argument("an unknown flag " + std::string(word));
    }
    if (system == System::android) record.className = "com/game/platform/" + name;
    return record;
}

// Own steps replace the usual ones as a whole, but fields are merged by key. Usual a=1, b=2 with
// own b=3, c=4 gives a=1, b=3, c=4. Guards and options are not taken over.
static void complete(Line& line, const Line& usual) {
    if (line.steps.empty()) line.steps = usual.steps;
    Arguments fields = usual.fields;
    for (const Argument& own : line.fields) {
        const auto same = std::ranges::find(fields, own.key, &Argument::key);
        if (same == fields.end()) fields.push_back(own);
        else *same = own;
    }
    line.fields = std::move(fields);
}

static void addDefaults(Record& record, const std::vector<Line>& defaults) {
    for (const Line& usual : defaults) {
        for (Line& line : record.lines)
            if (line.operation == usual.operation) complete(line, usual);
        if (!record.first(usual.operation)) record.lines.push_back(usual);
    }
}

std::optional<Record> readRecord(std::string_view word, std::string_view text, const std::string& file) {
    std::optional<Record> record;
    std::vector<Line> defaults, *lines = nullptr;  // those of other channels are not read
    System system = System::android;
    const auto read = [&](std::string_view line) {
        if (line.starts_with(' ')) return lines ? lines->push_back(readLine(line)) : void();
        // The old block is closed first, so when readHead throws, the lines below that head are
        // skipped with it.
        lines = nullptr;
        if (line.starts_with("defaults ")) {
            // This also sets the system for the channel heads that follow, up to the next
            // defaults.
            system = nameIn(line) == "ios" ? System::ios : System::android;
            lines = &defaults;
        } else if (line.starts_with("channel ") && !word.empty() && nameIn(line) == word) {
            lines = &record.emplace(readHead(line, system)).lines;
        }
    };
    for (int number = 0; const std::string& whole : cutAt(text, "\n")) {
        ++number;
        // A comment needs a blank behind its sign, so a field such as #fen is kept.
        const auto line = std::string_view(whole).substr(0, whole.find("# "));
        try {
            // Blank and pure comment lines never reach read, and so don't end a block.
            if (line.find_first_not_of(' ') != line.npos) read(line);
        } catch (const std::invalid_argument& fault) {
            sornWarn(file + ":" + toText(number) + ": " + fault.what() + ", the line is left out");
        }
    }
    if (record) addDefaults(*record, defaults);
    return record;
}

static std::string textOf(const char* file) { return engine::plainLines(process().files.read(file).value_or("")); }

std::optional<Record> loadRecord(std::string_view word) {
    for (const char* file : files)
        if (auto record = readRecord(word, textOf(file), file)) return record;
    return std::nullopt;
}

Texts allWords() {
    Texts words;
    for (const char* file : files)
        for (const std::string& line : cutAt(textOf(file), "\n"))
            if (line.starts_with("channel ")) words.emplace_back(nameIn(line));
    return words;
}

}  // namespace channels
