// Development builds write down what goes to the game server and what comes back, without its secrets.
#pragma once
#include "sornmvc/package.h"
#include "sornmvc/timers.h"

/// JSON under a tag: "send" for a request, "server" for a reply. Only the view below listens.
inline constexpr Command<std::string, std::string> zz{"zz"};

inline constexpr View<> debugView{"game.zz.DebugView"};  // it has no screen: while it is shown, it writes

struct DebugProxy : Proxy {
    Signal<std::string, std::string> ouput;
};

/// Two presses of Z within a second show and hide the view, each F7 logs all touches from then on.
class DebugConsole : public Proxy {
public:
    DebugConsole();
    void release(std::string_view key);  // for whoever owns the keyboard

    // A second log, of all that goes over HTTP. Nothing tells these today.
    void sent(const std::string& body) const;
    void received(const std::string& answer) const;
    void failed(int status) const;

private:
    Timer second_{1000, 1};
    int presses_ = 0;
};

void initDebug(Package& package);  // does nothing in other builds

/// One value a line, seven levels deep. Tokens, passwords, receipts, identity and phone numbers show as ***.
std::string withoutSecrets(std::string_view json);
