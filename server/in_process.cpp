/*
 * Answers HTTP requests inside the client's own process. send only queues a question; receive
 * counts the waiting ones down, and those that are due go through questionOf to the game, past
 * spoil and back to the caller through the loop.
 */
#include "server/in_process.h"
#include <utility>
#include "engine/alone.h"

namespace server {

static std::string decode(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Both digits must be there: "%41" becomes "A", while a percent sign too near the end
        // stays as it is.
        const bool encoded = text[i] == '%' && i + 2 < text.size();
        plain += encoded ? static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16)) : text[i];
        i += encoded ? 2 : 0;
    }
    return plain;
}

Question questionOf(const engine::HttpRequest& request) {
    const std::string& address = request.address;
    const std::size_t path = std::min(address.find('/', address.find("//") + 2), address.size());
    const std::size_t query = std::min(address.find('?', path), address.size());
    Question question{address.substr(path, query - path), request.body};
    for (std::size_t start = query + 1; start < address.size();) {
        const std::size_t end = std::min(address.find('&', start), address.size());
        const std::size_t equals = std::min(address.find('=', start), end);
        // A name without "=" gets an empty value, and of equal names the last one counts.
        question.query[address.substr(start, equals - start)] =
            decode(std::string_view(address).substr(equals, end - equals).substr(equals < end));
        start = end + 1;
    }
    return question;
}

void InProcess::send(const engine::HttpRequest& request, Call call) {
    waiting_.push_back({request, std::move(call), delay});
}

/// As in a program of its own, where there is no client that a rule could ask.
static std::string answerAlone(StandIn& game, const engine::HttpRequest& request) {
    const engine::Alone alone;
    return game.answer(questionOf(request));
}

void InProcess::receive() {
    // The queue is emptied first, so a question that is put back here waits for the next receive.
    for (Waiting& question : std::exchange(waiting_, {})) {
        // With a delay of 2, two calls put it back and the third answers.
        if (question.steps-- > 0) {
            waiting_.push_back(std::move(question));
            continue;
        }
        const auto& [request, call, steps] = question;
        engine::HttpAnswer answer{200, answerAlone(game_, request)};
        spoil(request, answer);
        loop_.event([&] { call(answer); });
    }
}

}  // namespace server
