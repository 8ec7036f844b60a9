// Holds each open view against one that is opened anew.
#pragma once
#include <set>
#include "client.h"

using Pieces = std::multiset<std::string>;  // what there is to read: "name=甲"

/// Each page of a view meets a purchase and midnight once, and is looked at when the state has changed beneath it,
/// unless the same actions have done so before. All that happens in copies of the game.
class Freshness {
public:
    void beginLine();
    void overhear(const std::string& action);
    std::string endLine(Client& client, const std::string& place, const std::string& line);  // what is old

private:
    bool isChoice(const Mediator& front, const std::string& line) const;

    struct Seen {
        Pieces said{};                 // ever since it opened, or the player has chosen another page
        std::set<std::string> news{};  // what has changed the state since it was last looked at
        Texts choices{};               // his lines that have changed nothing else
    };
    std::map<std::weak_ptr<void>, Seen, std::owner_less<>> seen_{};  // by their lives
    std::optional<Owner> ear_{};                                     // a line may restart the game
    bool hasChanged_ = false, hasActed_ = false;                     // in this line: the state, the player
    std::set<std::string> asked_{};
    std::weak_ptr<void> front_{};  // the life of the view in which the line began
};
