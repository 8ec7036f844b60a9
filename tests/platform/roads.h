// For tests of the engine: what a player goes through, each with one channel where it happens.
#pragma once
#include "platform/phone.h"

struct ChannelRoad {
    const char *name, *channel;
    void (*walk)(Phone& phone);

    void go(void (*begin)(Phone& phone)) const {
        SCOPED_TRACE(name);
        Phone phone(channel);
        begin(phone);
        walk(phone);
    }
};

inline void restart(Phone& phone) {
    phone.act([] { session().restart(); });
    phone.wait(0.1);
}
inline std::string lastCall(const Phone& phone) { return written(phone.native->calls.back()); }
inline bool has(const std::string& text, const std::string& piece) { return text.find(piece) != text.npos; }
