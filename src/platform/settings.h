// What a channel has to know of this build, and what the gateway changes of it at each start: logins, stores, payment.
#pragma once
#include <string>
#include <vector>

struct ChannelSettings {
    std::string pelmorAppid = "189";  // the game's id at the account centre
    std::vector<std::string> cfgPriceAppstore{
        // the store's products; the first belongs to charge tier 1
        "com.pelmor.tamberlo.6",   "com.pelmor.tamberlo.28",  "com.pelmor.tamberlo.30",  "com.pelmor.tamberlo.68",
        "com.pelmor.tamberlo.198", "com.pelmor.tamberlo.288", "com.pelmor.tamberlo.328", "com.pelmor.tamberlo.648"};

    // The gateway's switches, all texts; "1" is usually on.
    std::string haiWai;       // an overseas edition
    std::string payState;     // how Android pays
    std::string appPayState;  // how iOS pays
    std::string rechargeUrl;  // a page to pay on
    std::string noGameLogin, avmp, printDebug, showBAH, other;
};
