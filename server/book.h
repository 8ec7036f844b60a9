// All that the features have brought: the files of server/replies and server/rules, read once a process.
#pragma once
#include <map>
#include "server/rules.h"

namespace server {

struct Refusal {
    std::string reason;
    Id state = 0, code = 0;
};

class Book {
public:
    static const Book& get();

    struct Share {
        std::string name;  // by which a saved player knows that he has it, so it stays
        bool isVeterans;
        Rules::Turn turn;
        Rule rule;
    };
    std::vector<Share> shares;                   // in their order
    std::map<std::string, Json> replies, pages;  // by action; by the path of an address
    std::map<std::string, Rule> rules;
    std::vector<Rule> atLogin, atNewDay;
    std::map<std::string, std::function<void(Player&, const Spot&)>> timers;
    std::multimap<std::string, std::function<void(Player&, Id)>> listeners;
    std::map<Id, std::function<void(Player&, const Item&)>> givers;
    std::map<std::pair<Id, Id>, std::string> counters;  // by kind and id
    std::vector<std::string> heldBack;
    Value switches, data;
    std::vector<std::string> faults;  // found while reading

    std::string switchesWith(const Value& own) const;  // as they travel
    void addShare(bool isVeterans, Rules::Turn turn, Rule rule, const std::string& name = "");
    template <class Map, class Key, class Entry>
    void addOnce(Map& map, const Key& key, const std::string& name, Entry entry) {
        if (!map.emplace(key, std::move(entry)).second) faults.push_back(file_ + ": another file has " + name + " too");
    }

private:
    Book();
    void read(const Json& file);

    std::string file_;  // that is being read
};

struct RuleFile {
    const char* name;
    void (*init)(Rules& rules);
};
std::vector<RuleFile> ruleFiles();  // written by the build

}  // namespace server
