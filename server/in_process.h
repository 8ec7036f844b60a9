// The stand-in server without a network: it answers in the client's next step, unless the line is slow.
#pragma once
#include "engine/http.h"
#include "server/stand_in.h"

namespace server {

class InProcess : public engine::Http {
public:
    InProcess(engine::Loop& loop, StandIn& game) : loop_(loop), game_(game) {}

    void send(const engine::HttpRequest& request, Call call) override;
    void receive() override;

    /// What is between the two may spoil an answer.
    std::function<void(const engine::HttpRequest& request, engine::HttpAnswer& answer)> spoil = [](auto&, auto&) {};
    int delay = 0;                                     // steps that a question is under way
    bool isBusy() const { return !waiting_.empty(); }  // one is

private:
    struct Waiting {
        engine::HttpRequest request;
        Call call;
        int steps;  // until the answer comes
    };
    engine::Loop& loop_;
    StandIn& game_;
    std::vector<Waiting> waiting_;
};

/// The parts of an address as the server sees them.
Question questionOf(const engine::HttpRequest& request);

}  // namespace server
