// Who is logged in, and where. Every request to the game server carries it.
#pragma once
#include <optional>
#include <string>
#include "sornmvc/session.h"

struct ServerInfo : Proxy {
    std::string url, id, name;  // the chosen server
    std::string ver = "1.0";
    std::string uid, token, backurl, gamename, parm1, ip;  // from the reply to the login
    std::optional<std::string> pftoken, useraccount;       // these, too; some channels tell "none yet" from "empty"
};

inline ServerInfo& serverinfo() { return proxy<ServerInfo>(); }
