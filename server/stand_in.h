// Plays all servers of the game on this machine: the gateway, the server list, the account centre, the error log and
// the game servers. server/README.md says how a feature adds its answers.
#pragma once
#include <functional>
#include <map>
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/random.h"
#include "server/store.h"

namespace server {

class Player;

struct Question {
    std::string path, body{};
    std::map<std::string, std::string> query{};  // decoded
    std::string operator[](const std::string& name) const;
};

class StandIn {
public:
    /// Keeps accounts and players in the folder, without one only in memory.
    explicit StandIn(std::filesystem::path folder = {});
    StandIn(const StandIn&) = delete;
    ~StandIn() { saveLate(); }

    std::string answer(const Question& question);  // never empty
    void saveLate();                               // what could not be written; each question and the end try it again

    // For tests and tools: a player without an account, and what they do to him.
    struct Login {
        std::string url, server, uid, token;  // what his requests need; the first of them is guide.login
    };
    Login enter(const std::string& who);  // "veteran" or "newcomer"
    // These return the reply that tells his client.
    std::string ask(const std::string& uid, const std::string& action, const Json& values = {});
    /// Sets "user.user.level", "mail.mailList.7", "notes.…" or "switch.exile". A record is joined, all else replaced.
    std::string given(const std::string& uid, const std::string& path, const Json& value);
    const Json& stateOf(const std::string& uid) const;     // as his client has it, and our notes
    std::string actionOf(const Question& question) const;  // "mail.redMails"; the path unless it asks the game

    std::string address = "http://127.0.0.1:8330";                          // under which the clients find it
    std::function<void(const std::string& line)> log = [](const auto&) {};  // what is missing or wrong
    std::function<std::int64_t()> now;                                      // in seconds since 1970
    std::function<engine::Date(std::int64_t second)> dateOf;                // by the calendar of the clients
    engine::Random random;

private:
    std::string showPage(const std::string& path);
    std::string visitAccountCentre(const Question& question);
    std::string play(const Question& question);
    std::optional<Json> read(const Question& question) const;
    std::string accountOf(const Json& login);
    Json loginAccount(const std::string& server, const Json& request);
    bool hasEntered(Id uid, const std::string& token) const;
    bool knows(Id uid) const;  // also one who has not come since our start
    std::string performOnce(Id uid, const Json& request);
    Store& storeOf(Id uid);
    std::string work(Id uid, const std::function<void(Player& player)>& work, const std::string& mark = "");
    void prepare(Store& store) const;
    Json load(const std::string& note) const;
    void save(const std::string& note, const Json& content);
    void tellFullDisk(Player& player) const;

    // channels.cpp
    std::string visitTill(const Question& question);  // receipts, prepayments, and the bills of the stand-in shell
    bool takeBill(const std::string& bill);
    bool hasOwnToken(const Value& login) const;
    std::string sharedKey(std::string_view name) const;

    const bool lasting_;
    const engine::Files files_;
    Json accounts_;  // by name: the digest of the password, the token of the account centre, that of the game
    std::map<Id, Store> players_;              // by uid
    std::map<std::string, const Json*> late_;  // what could not be written, by the note
    std::int64_t lateSince_ = 0;               // the second; 0: all is written
};

}  // namespace server
