// Replies about a union, for the tests of all that a union does.
#pragma once
#include "client.h"
#include "game/union/union.h"
#include "gameui/switches.h"

inline std::string club(const std::string& fields) { return R"({"a":{"club":{)" + fields + "}}}"; }
inline void switchOn(const std::string& switches) { proxy<GobalSwitchProxy>().setSettings(switches); }

/// The player holds this post in union 12.
inline void join(Client& client, Id post, Id level = 2) {
    client.reply(club(R"("memberInfo":{"cid":12,"post":)" + toText(post) +
                      R"(},"clubInfo":{"id":12,"name":"甲","level":)" + toText(level) + "}"));
}
