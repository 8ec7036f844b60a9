/*
 * Answers a few actions straight from a player's state, without a Player. ruleOf finds the
 * function for an action; that takes a Scope with the state and the time, builds a Json reply and
 * returns it. Countdowns are ended and mails removed in copies, so scope.state stays as it was.
 */
#include "server/rules.h"
#include <algorithm>
#include <map>

namespace server {

/// Puts a value into a reply: "a.mail.mailList".
static void put(Json& reply, std::string_view path, Json value) {
    // An empty path puts the value in place of the whole reply.
    Json* place = &reply;
    for (std::size_t end; !path.empty(); path.remove_prefix(std::min(end + 1, path.size()))) {
        end = std::min(path.find('.'), path.size());
        place = &member(*place, std::string(path.substr(0, end)));
    }
    *place = std::move(value);
}

// ---- time

/// Ends the countdowns that are over. True if there were any.
static bool settle(Json& tree, std::int64_t now) {
    bool settled = false;
    const Json* next = tree.find("label") ? tree.find("next") : nullptr;
    // An end of 0 means that nothing runs, so a settled countdown is not settled again.
    if (const double end = numberIn(next); end > 0 && end <= static_cast<double>(now)) {
        member(tree, "next") = number(0);
        settled = true;
    }
    // Each item is visited even after a hit; an "or" that stops early would leave later countdowns
    // running.
    for (Json& item : tree.items) settled |= settle(item, now);
    return settled;
}

/// The time, and the sections in which a countdown has ended.
static Json tellTime(const Scope& scope) {
    Json reply;
    put(reply, "a.system.sys.time", number(static_cast<double>(scope.now)));
    for (std::size_t i = 0; i < scope.state.names.size(); ++i)
        if (Json section = scope.state.items[i]; settle(section, scope.now))
            put(reply, "a." + scope.state.names[i], section);
    return reply;
}

/// The player's whole state.
static Json enterGame(const Scope& scope) {
    Json reply, state = scope.state;
    settle(state, scope.now);
    put(reply, "a", state);
    // This comes after the state, because putting "a" replaces all that stood there.
    put(reply, "a.system.sys.time", number(static_cast<double>(scope.now)));
    return reply;
}

// ---- mail

static Json deleteReadMails(const Scope& scope) {
    Json reply, mails = fill(text("$mail.mailList"), scope);
    std::erase_if(mails.items, [](const Json& mail) { return numberIn(mail.find("rts")) > 0; });
    put(reply, "a.mail.mailList", mails);
    return reply;
}

// Gives nullptr for an action that is not in the map, so look before calling.
Rule ruleOf(const std::string& action) {
    static const std::map<std::string, Rule> rules{
        {"guide.login", enterGame}, {"user.adok", tellTime}, {"mail.delMails", deleteReadMails}};
    const auto found = rules.find(action);
    return found == rules.end() ? nullptr : found->second;
}

}  // namespace server
