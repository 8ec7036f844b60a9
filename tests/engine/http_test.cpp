/*
 * Sends requests through the real network code to servers that run on threads of this process, and
 * checks that each request ends in one answer or, if its network closes first, in none. Status 0
 * with an empty body stands for a request that got no proper answer. Answers arrive only while the
 * test calls receive(), so the tests wait and receive in turns. A replaced name lookup lets one
 * host hang, to show that neither a request nor the end of a network waits for it.
 */
#include "engine/http.h"
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <filesystem>
#include <future>

using namespace engine;

// A promise can be kept once, so a single test in the process may do it.
static std::promise<void> nameServerIsBack;

/// In place of the system's: its name server does not answer for this host.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wanted, addrinfo** found) {
    // RTLD_NEXT skips this function and finds the one of the system; a plain call by name would
    // end up here again.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // get_future() may be called just once, hence the static. Each lookup then waits on its own
    // copy, as several threads may be here at a time.
    static const std::shared_future<void> back = nameServerIsBack.get_future().share();
    // Eight seconds is twice what the test below allows, so whoever waits for the lookup fails
    // there, and yet nothing hangs for good.
    if (host && std::string_view(host) == "silent.test") std::shared_future(back).wait_for(std::chrono::seconds(8));
    return real(host, service, wanted, found);
}

namespace {

// There is no limit of time in here: a request that never ends makes the test hang.
HttpAnswer askThrough(Network& network, const HttpRequest& request) {
    std::vector<HttpAnswer> answers;
    network.send(request, [&](const HttpAnswer& answer) { answers.push_back(answer); });
    EXPECT_TRUE(answers.empty()) << "answered before its time";
    while (answers.empty()) {
        network.wait(1);
        network.receive();
    }
    // Once more, so that a second answer to the same request would show up in the count.
    network.receive();
    EXPECT_EQ(answers.size(), 1);
    return answers[0];
}

/// A server in this process that can misbehave in every way.
struct Line : testing::Test {
    Line() {
        server.set_keep_alive_max_count(1);  // else it waits for more when it ends
        server.Post("/echo", [](const auto& request, auto& answer) { answer.set_content(request.body, "text/plain"); });
        server.Get("/refuse", [](const auto&, auto& answer) { answer.status = 500; });
        // It waits until the fixture ends. The future can be taken once, so a test may ask for
        // this once.
        server.Get("/hang", [this](const auto&, auto&) { end.get_future().wait(); });
        // 17 << 20 is 17 MiB, more than the network accepts.
        server.Get("/flood", [](const auto&, auto& answer) { answer.set_content(std::string(17 << 20, 'x'), "a/b"); });
        server.Get("/packed", [](const auto& request, auto& answer) {  // which the library does for whoever wants it
            answer.set_content(request.has_header("Accept-Encoding") ? "packed" : "plain", "text/plain");
        });
        server.Get("/moved/(.*)", [this](const auto& request, auto& answer) {
            answer.set_redirect(request.matches[1].str() + "://127.0.0.1:" + std::to_string(port) + "/refuse");
        });
        // It promises 100 bytes, sends 4 and returns false, which breaks the connection off.
        server.Get("/vanish", [](const auto&, auto& answer) {
            answer.set_content_provider(100, "text/plain",
                                        [](auto, auto, auto& sink) { return !sink.write("half", 4); });
        });
        setenv("http_proxy", "http://127.0.0.1:1", 1);  // which has no say on this machine
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();  // else it can't be stopped
    }
    // The promise comes first: a handler still waiting in /hang would keep the server from ending,
    // and join() with it.
    ~Line() override {
        end.set_value();
        server.stop();
        thread.join();
    }

    HttpAnswer ask(HttpRequest request) {
        if (request.address.starts_with('/'))
            request.address = "http://127.0.0.1:" + std::to_string(port) + request.address;
        return askThrough(network, request);
    }

    httplib::Server server;
    // Bound here, before the constructor starts the thread, so the port is known and the server
    // must be declared above it.
    const int port = server.bind_to_any_port("127.0.0.1");
    std::promise<void> end;
    std::thread thread;
    Clock clock;
    Loop loop{clock};
    Network network{loop};
};

TEST_F(Line, EveryRequestEndsExactlyOnce) {
    const std::string body("a\0b", 3);
    const auto echo = ask({.address = "/echo", .method = "POST", .body = body});
    EXPECT_EQ(echo.status, 200);
    EXPECT_EQ(echo.body, body);
    // An error status is still an answer and comes through as it is.
    EXPECT_EQ(ask({.address = "/refuse"}).status, 500);
    EXPECT_EQ(ask({.address = "/packed"}).body, "packed");
    const HttpRequest lost[] = {{.address = "/hang", .patience = 0.05},
                                {.address = "/flood"},
                                {.address = "/vanish"},
                                {.address = "/moved/https"},  // there nobody speaks that, but it is where the way leads
                                {.address = "/moved/http"},
                                {.address = "http://127.0.0.1:1/"},
                                {.address = "file:///etc/passwd"},
                                {.address = "no address"}};
    for (const auto& request : lost) {
        const auto answer = ask(request);
        // Nothing of a broken answer may leak out, not even the four bytes of /vanish.
        EXPECT_EQ(answer.status, 0) << request.address;
        EXPECT_EQ(answer.body, "") << request.address;
    }
}

TEST(Network, BelievesOnlyTheServersOfItsCertificates) {
    const std::string paper = testing::TempDir() + "velk_" + std::to_string(getpid()) + ".pem", key = paper + ".key";
    const std::string write =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -days 1 -subj /CN=us"
        " -addext subjectAltName=IP:127.0.0.1 -out " +
        paper + " -keyout " + key + " 2>/dev/null";
    ASSERT_EQ(std::system(write.c_str()), 0);
    httplib::SSLServer server(paper.c_str(), key.c_str());
    server.Get("/", [](const auto&, auto& answer) { answer.status = 204; });
    const std::string address = "https://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    std::thread thread([&] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
    Clock clock;
    Loop loop{clock};
    // Only the second one is given the new certificate, which signs itself, so nobody else vouches
    // for it.
    Network strange(loop), own(loop, paper);
    EXPECT_EQ(askThrough(strange, {.address = address}).status, 0);
    EXPECT_EQ(askThrough(own, {.address = address}).status, 204);
    server.stop();
    thread.join();
    std::filesystem::remove(paper);
    std::filesystem::remove(key);
}

TEST_F(Line, ADeadNameServerHoldsNobodyUp) {
    const auto begin = std::chrono::steady_clock::now();
    {
        Network closing(loop);
        // The lookup is still under way when this network closes. Its handler must not be called
        // any more.
        closing.send({.address = "https://silent.test/"}, [](const auto&) { FAIL(); });
        closing.receive();
    }
    EXPECT_EQ(ask({.address = "https://silent.test/", .patience = 0.05}).status, 0);
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(4));
    // Lets go of the lookups that still wait in their threads.
    nameServerIsBack.set_value();
}

TEST_F(Line, AHandlerMayAskAgainAndTheEndDropsTheRest) {
    int calls = 0;
    const std::string address = "http://127.0.0.1:" + std::to_string(port);
    {
        Network closing(loop);
        closing.send({.address = address + "/hang"}, [&](const auto&) { ++calls; });
        closing.receive();
    }
    // The inner request is sent before the throw and must be answered all the same. The fault
    // itself goes to onError instead of out of receive().
    network.send({.address = address + "/refuse"}, [&](const auto&) {
        network.send({.address = address + "/refuse"}, [&](const auto&) { ++calls; });
        throw std::runtime_error("a fault in a handler");
    });
    loop.onError = [](const auto&) {};
    while (calls == 0) {
        network.wait(1);
        network.receive();
    }
    // The one call is that of the inner request; the one to /hang was dropped with its network.
    EXPECT_EQ(calls, 1);
}

}  // namespace
