// A line to the servers that spoils their replies at random.
#pragma once
#include "engine/http.h"
#include "server/stand_in.h"
#include "sornmvc/text.h"
#include "walk/dice.h"
#include "walk/otherwise.h"

namespace walk {

/// Replies come refused, as nonsense, late or never; or with other numbers, other texts and empty lists in them.
class Mischief : public engine::Http {
public:
    Mischief(std::unique_ptr<engine::Http> line, const server::StandIn& game) : line_(std::move(line)), game_(game) {}

    void send(const engine::HttpRequest& request, Call call) override;
    void receive() override;
    std::string spoilValues(std::string& body);  // says how; empty if all has stayed as it was
    void end();                                  // from now on all is honest, and nothing is held back any longer

    Dice dice;
    int percent = 0;  // of the replies
    bool saysItOtherwise = false;
    /// Hears of each reply as it was, and what has been done to it; that is empty for an honest one.
    std::function<void(const std::string& action, const std::string& reply, const std::string& harm)> tell;

private:
    struct Held {
        std::string action;
        std::int64_t until;  // the step
        engine::HttpAnswer answer;
        Call call;
    };
    std::string spoil(Held& reply, double patience);
    std::string spoilValue(Json& value);

    const std::unique_ptr<engine::Http> line_;
    const server::StandIn& game_;
    std::vector<Held> held_;
    Otherwise voice_;
};

const Texts& oddTexts();  // empty, long, with markup, with placeholders …

}  // namespace walk
