// The stand-in server on a port of this machine: velk_server [FOLDER [PORT]]; port 0 is any free one
#include <httplib.h>
#include <csignal>
#include <iostream>
#include <optional>
#include <thread>
#include "engine/codec.h"
#include "engine/folders.h"
#include "engine/notes.h"
#include "server/stand_in.h"

constexpr std::size_t longestBody = 1'000'000;  // bytes
constexpr std::size_t mostTalks = 512;  // each has a thread: who says nothing, or says it slowly, keeps nobody waiting

/// Whoever ends this process loses nothing.
static void saveAtTheEnd(server::StandIn& game, std::mutex& one) {
    sigset_t endings;
    sigemptyset(&endings);
    for (const int number : {SIGINT, SIGTERM}) sigaddset(&endings, number);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);  // for all threads from here on
    std::thread([&game, &one, endings] {
        int heard = 0;
        sigwait(&endings, &heard);
        const std::lock_guard lock(one);
        game.saveLate();
        std::_Exit(0);  // idle connections would hold it for seconds
    }).detach();
}

/// What he sends may also come without its length. None when it is longer than anybody's request.
static std::optional<std::string> bodyOf(const httplib::ContentReader& read) {
    std::string body;
    const bool isWhole = read([&](const char* part, std::size_t size) {
        body.append(part, size);
        return body.size() <= longestBody;
    });
    return isWhole ? std::optional(body) : std::nullopt;
}

int main(int count, char** arguments) try {
    const std::string folder = count > 1 ? arguments[1] : engine::notesFolder("velk") / "players";
    const std::string port = count > 2 ? arguments[2] : "8330";
    const engine::Lock players(folder);
    if (!players.isOurs()) {
        std::cerr << folder << " belongs to another stand-in server, the process " << players.owner() << ".\n";
        return 1;
    }
    server::StandIn game(folder);
    game.log = [](const std::string& line) { std::cout << engine::printable(line) << std::endl; };
    game.random.seed(game.now());

    std::mutex one;  // question at a time
    const auto answer = [&](const httplib::Request& request, const std::string& body, httplib::Response& response) {
        const std::lock_guard lock(one);
        response.set_content(game.answer({request.path, body, {request.params.begin(), request.params.end()}}),
                             "application/json");
    };
    saveAtTheEnd(game, one);

    httplib::Server server;
    server.set_socket_options([](socket_t socket) {  // the library's own would let a second server share the port
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server.set_tcp_nodelay(true);  // else the second half of an answer waits 40 ms for the first one's receipt
    server.new_task_queue = [] { return new httplib::ThreadPool(mostTalks); };
    server.set_payload_max_length(longestBody);
    server.Get(".*", [&](const auto& request, auto& response) { answer(request, "", response); });
    server.Post(".*", [&](const auto& request, auto& response, const httplib::ContentReader& read) {
        if (const auto body = bodyOf(read)) answer(request, *body, response);
    });
    int bound = std::stoi(port);
    if (bound == 0) bound = server.bind_to_any_port("127.0.0.1");
    else if (!server.bind_to_port("127.0.0.1", bound)) bound = -1;
    if (bound < 0) {
        std::cerr << "Port " << port << " is taken, perhaps by another stand-in server.\n";
        return 1;
    }
    game.address = "http://127.0.0.1:" + std::to_string(bound);
    std::cout << "The stand-in server is at " << game.address << " and keeps its players in " << folder << std::endl;
    server.listen_after_bind();
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
