/*
 * Gathers into one Book what the JSON files of replies and the compiled rule files bring. The
 * constructor hands each JSON object to read(), which sorts its members by name, and then lets
 * each rule file register itself through a Rules object that passes the calls on to the book. The
 * path in file_ must be set before either step, because shares and faults are named after it.
 * Clashes do not stop the reading but gather in faults. The shares are put in order at the very
 * end.
 */
#include "server/book.h"
#include <algorithm>
#include <set>
#include "engine/files.h"
#include "engine/folders.h"
#include "server/tree.h"
#include "sornmvc/text.h"

namespace server {

const Book& Book::get() {
    // Built by the first call, even if several threads arrive at once, and constant from then on.
    static const Book book;
    return book;
}

Book::Book() {
    const auto home = engine::packagedFolder();
    const engine::Files files({home}, {});
    // A directory is listed in no certain order. The set sorts the names, so that the same file
    // wins a clash on every machine.
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(home / "server/replies"))
        names.insert("server/replies/" + entry.path().filename().string());
    for (const std::string& name : names) {
        file_ = name;
        const auto content = Json::parse(files.read(name).value_or(""));
        if (content && content->kind == Json::Kind::object) read(*content);
        else faults.push_back(name + " is no JSON object");
    }
    Rules offer(*this);
    for (const auto& [name, init] : ruleFiles()) {
        file_ = "server/rules/" + std::string(name) + ".cpp";
        init(offer);
    }
    // Newcomers' shares come first, as false sorts before true, then by turn; equal ones keep the
    // order in which they were read.
    std::ranges::stable_sort(shares, {}, [](const Share& share) { return std::pair(share.isVeterans, share.turn); });
}

void Book::read(const Json& file) {
    for (std::size_t i = 0; i < file.names.size(); ++i) {
        const std::string& name = file.names[i];
        const Json& content = file.items[i];
        if (name == "newcomer" || name == "veteran") {
            // The content goes into data under this key and the rule carries only the key, looking
            // the content up when it is given to a player.
            const std::string key = file_ + " " + name;
            member(data, key) = content;
            addShare(name == "veteran", Rules::early, [key](Player& player) { player[""].update(player.data(key)); });
        } else if (name == "switches") join(switches, content);
        else if (name == "data") join(data, content);
        else addOnce(name.starts_with('/') ? pages : replies, name, name, content);
    }
}

// The file's path is part of the name, as in "server/rules/x.cpp veteran activity 7", so renaming
// a file renames its shares for saved players too. Unlike addOnce(), a clash is noted but the
// second share is kept.
void Book::addShare(bool isVeterans, Rules::Turn turn, Rule rule, const std::string& name) {
    const std::string full = file_ + (isVeterans ? " veteran" : " newcomer") + (name.empty() ? "" : " ") + name;
    if (std::ranges::count(shares, full, &Share::name) > 0) faults.push_back("two shares are called " + full);
    shares.push_back({full, isVeterans, turn, std::move(rule)});
}

// The own values override the common ones in a copy, and the result reads like "a:1;b:0".
std::string Book::switchesWith(const Value& own) const {
    Value all = switches;
    for (const std::string& name : own.names) member(all, name) = own[name];
    std::string line;
    for (const std::string& name : all.names) line += (line.empty() ? "" : ";") + name + ":" + all.words(name);
    return line;
}

// ---- what a file of rules calls

void Rules::on(const std::string& action, Rule rule) { book_.addOnce(book_.rules, action, action, std::move(rule)); }
void Rules::newcomer(Rule share, Turn turn, const std::string& name) {
    book_.addShare(false, turn, std::move(share), name);
}
void Rules::veteran(Rule share, Turn turn, const std::string& name) {
    book_.addShare(true, turn, std::move(share), name);
}
void Rules::onLogin(Rule rule) { book_.atLogin.push_back(std::move(rule)); }
void Rules::onNewDay(Rule rule) { book_.atNewDay.push_back(std::move(rule)); }
void Rules::holdBack(const std::string& path) { book_.heldBack.push_back(path); }

void Rules::onTime(const std::string& label, std::function<void(Player&, const Spot&)> rule) {
    book_.addOnce(book_.timers, label, "the label " + label, std::move(rule));
}

// A deed may have many listeners, hence no addOnce() here.
void Rules::hear(const std::string& deed, std::function<void(Player&, Id)> listener) {
    book_.listeners.emplace(deed, std::move(listener));
}

void Rules::gives(Id kind, std::function<void(Player&, const Item&)> give) {
    book_.addOnce(book_.givers, kind, "the kind " + toText(kind), std::move(give));
}

void Rules::counts(Id kind, Id id, const std::string& path) {
    book_.addOnce(book_.counters, std::pair(kind, id), "a counter of " + toText(kind) + ":" + toText(id), path);
}

void Rules::activity(const Activity& activity) {
    // Runs at each login and new day and moves the activity on: it reports the end once, waits
    // until showTime has passed, then starts the next round. The activity is captured as a copy
    // because the rule outlives this call.
    const Rule open = [activity](Player& player) {
        const Spot entry = player.activity(activity.id), isEnded = player.round(activity.id)["isEnded"];
        if (!activity.isForNewcomers && !player.isVeteran()) return;
        if (entry && entry["title"].text() != activity.title) entry["title"] = activity.title;
        if (entry && entry["eTime"] < player.now() && !isEnded) {
            isEnded = 1;
            player.did("ended." + toText(activity.id));
        }
        if (entry["showTime"] > player.now()) return;
        const bool beginsAgain = bool(entry["showTime"]);
        if (beginsAgain) player.did("over." + toText(activity.id));
        // A first round is dated back one day, a repeated one starts today. With 5 days the first
        // ends two seconds short of six days after today(), a later one two seconds short of
        // seven.
        const Id start = player.today() - (beginsAgain ? 0 : day);
        const Id end = start + (activity.days + 2) * day - 2;  // the sticks' page names the hour of the next second
        entry = {{"type", activity.type},
                 {"title", activity.title},
                 {"pindex", activity.pindex},
                 {"sTime", start},
                 {"eTime", end},
                 {"showTime", end + day},
                 {"cd", {{"next", end}, {"label", "huodong_" + toText(activity.id) + "_ltime"}}}};
        if (!beginsAgain) return;
        // Replacing the whole round drops its progress and isEnded, without which the next end
        // would go unreported; only the count of repeats is carried over.
        player.round(activity.id) = {{"isLater", player.round(activity.id)["isLater"] + 1}};
        player.did("anew." + toText(activity.id));
    };
    const Rule openFirst = [open, id = activity.id](Player& player) {
        if (!player.activity(id)) open(player);
    };
    book_.addShare(!activity.isForNewcomers, early, openFirst, "activity " + toText(activity.id));
    // Put in front, so that activities are up to date before the other rules of login and new day
    // run.
    for (auto* moment : {&book_.atLogin, &book_.atNewDay}) moment->insert(moment->begin(), open);
}

}  // namespace server
