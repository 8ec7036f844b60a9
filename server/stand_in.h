// Plays all servers of the game on this machine: the gateway, the server list, the account centre, the error log and
// the game servers. What they say stands in server/replies.
#pragma once
#include <functional>
#include <map>
#include "engine/files.h"
#include "server/fill.h"
#include "server/player.h"

namespace server {

struct Question {
    std::string path, body{};
    std::map<std::string, std::string> query{};  // decoded
    std::string operator[](const std::string& name) const;
};

class StandIn {
public:
    /// Keeps accounts and players in the folder, without one only in memory.
    explicit StandIn(std::filesystem::path folder = {});

    std::string answer(const Question& question);  // never empty

    std::string address = "http://127.0.0.1:8330";                          // under which the clients find it
    std::function<void(const std::string& line)> log = [](const auto&) {};  // what is missing or wrong
    std::function<std::int64_t()> now;                                      // in seconds since 1970
    engine::Random random;

private:
    std::string visitAccountCentre(const Question& question);
    std::string play(const Question& question);
    Json act(const Question& question, const std::string& action, const Json& request);
    Json loginAccount(const Question& question, const Json& request);
    Json data(const std::string& action, const Scope& scope, Player& player);

    Json replies(const std::string& section) const;
    Player& playerOf(const std::string& uid);
    void save(const std::string& note, const Json& content) const;

    const bool lasting_;
    const engine::Files files_;
    Json accounts_;  // by name: the digest of the password, the token of the account centre, that of the game
    std::map<std::string, Player> players_;  // by uid
};

}  // namespace server
