// The game server's replies in other words that mean the same, as other servers would say them.
#pragma once
#include <optional>
#include <set>
#include "sornmvc/text.h"

namespace walk {

/// What the player sees must not depend on the way of speaking:
///   lean       what is replaced leaves out empty lists, empty texts, and numbers that have their default
///   in part    an update tells only what has changed; a list without a key gets the newer row behind the older one
///   after an earlier one   an answer still holds past prizes when the reply comes, such as nobody ever wins
///   turned round           members stand in reverse order
///   as text or number      numbers are spelt, texts that spell a number are one
class Otherwise {
public:
    /// The reply has to arrive right away, since what it says depends on what the client knows by now.
    void retell(const std::string& action, std::string& reply);

    Texts said{};                                    // "lean trade.win.items"; in the order in which they first came
    std::optional<std::set<std::string>> allowed{};  // of these; all unless it is set
};

/// The same reply to an action that has brought nothing: each list of its result is there, and empty. False if it never
/// brings a list of anything.
bool bringNothing(std::string& reply);

}  // namespace walk
