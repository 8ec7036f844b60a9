// What a feature adds to the stand-in. Its file server/rules/NAME.cpp defines `void server::NAME::init(Rules& rules)`.
#pragma once
#include "server/player.h"

namespace server {

using Rule = std::function<void(Player& player)>;

/// An entry of the list of open activities. The first time it began yesterday; later it begins on the first day after
/// its end, and is as long.
struct Activity {
    Id id, type;
    std::string title{};
    Id pindex = 0;
    Id days = 6;  // that are left; its results are shown one day longer
    bool isForNewcomers = false;
};

class Rules {
public:
    explicit Rules(Book& book) : book_(book) {}

    void on(const std::string& action, Rule rule);  // "mail.redMails"; after its fixed reply, if it has one too

    /// The feature's share of a player. The veteran is a newcomer first. Of one turn the shares in server/replies
    /// come first; who needs the share of another feature takes a later turn, who measures the whole player the last.
    /// A player keeps all his shares by name, and when he comes back after an update, he gets those that he lacks. A
    /// file's second one of a kind has a name of its own, which never changes.
    enum Turn { early, usual, late, last };
    void newcomer(Rule share, Turn turn = usual, const std::string& name = "");
    void veteran(Rule share, Turn turn = usual, const std::string& name = "");

    void onLogin(Rule rule);
    void onNewDay(Rule rule);  // before the first request of each day but his first
    /// A countdown with this label has ended. Unless the rule starts it again, its `next` becomes 0.
    void onTime(const std::string& label, std::function<void(Player& player, const Spot& countdown)> rule);

    /// Deeds are: each granted action by its name, while `player.request` is still its own; "paid.ITEM" and
    /// "gained.ITEM" with the amount; "anything" after each granted action; "ended.ACTIVITY" when its time is up, and a
    /// day later, when it begins again, "over.ACTIVITY" and "anew.ACTIVITY"; and what features tell with `did`.
    void hear(const std::string& deed, std::function<void(Player& player, Id count)> listener);

    void gives(Id kind, std::function<void(Player& player, const Item& reward)> give);  // servants, wives …
    void counts(Id kind, Id id, const std::string& path);  // where such a thing is paid from and granted to

    void activity(const Activity& activity);
    void holdBack(const std::string& path);  // a section or a field of one that the login does not send

private:
    Book& book_;
};

}  // namespace server
