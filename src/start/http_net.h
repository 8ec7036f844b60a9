// The line to the game servers and to the list of them.
#pragma once
#include "sornmvc/signal.h"
#include "wire/request.h"

/// Any number of requests may be under way; they are answered in the order in which they end.
class HttpNet : public Proxy {
public:
    /// A request has got no usable answer. The call sends the same once more, in the same words.
    Signal<std::function<void()>> fail;

    void load(const std::string& address, const std::string& body, const cs::Server::Answer& answer);
    void play(const std::string& body, const cs::Server::Answer& answer);  // to the chosen game server
};
