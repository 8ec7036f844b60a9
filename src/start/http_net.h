// The line to the game servers and to the list of them.
#pragma once
#include "sornmvc/signal.h"
#include "wire/request.h"

/// Any number of requests may be under way; they are answered in the order in which they end.
class HttpNet : public Proxy {
public:
    struct Question {
        std::string address{}, body{};
        cs::Server::Answer answer;
        bool isWaiting = true;  // the sign shows while it is under way
        bool isQuiet = false;   // a loss is answered by an empty text, and `fail` doesn't hear of it
        int failures = 0;
    };
    /// It has got no usable answer. Whoever hears of it may load it once more, in the same words, or give it up.
    Signal<Question> fail;
    static constexpr const char* givenUp = R"({"s":0})";  // what it is answered with then: a refusal

    void load(const Question& question);
    // To the chosen game server
    void play(const std::string& body, const cs::Server::Answer& answer, bool isWaiting);
    void playQuietly(const std::string& body, const cs::Server::Answer& answer);
};
