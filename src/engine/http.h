// Requests to servers. Each of them has exactly one answer.
#pragma once
#include <functional>
#include <list>
#include <memory>
#include <string>
#include "engine/loop.h"

namespace engine {

struct HttpRequest {
    std::string address, method = "GET", body{};
    double patience = 30;  // seconds; then it ends without an answer
};

struct HttpAnswer {
    int status = 0;  // 0: nobody answered, or the answer broke off
    std::string body{};
};

/// Whoever carries requests. Tests and the stand-in server bring their own.
class Http {
public:
    using Call = std::function<void(const HttpAnswer& answer)>;
    virtual ~Http() = default;

    /// Only the end of the game drops the call.
    virtual void send(const HttpRequest& request, Call call) = 0;
    virtual void receive() = 0;  // once a step: calls whoever has been answered
};

/// The network. Addresses and bodies hold passwords, so nothing of them is ever logged.
class Network : public Http {
public:
    /// Each answer is an event of the loop. Servers are believed by that file of certificates, or by the system's.
    explicit Network(Loop& loop, std::string certificates = "");
    ~Network() override;

    void send(const HttpRequest& request, Call call) override;
    void receive() override;
    bool isBusy() const { return !running_.empty(); }
    void wait(double seconds);  // until there is something to read; for a game without a window

private:
    struct Transfer;

    Loop& loop_;
    const std::string certificates_;
    void* const transfers_;  // the library's
    std::list<std::unique_ptr<Transfer>> running_;
};

}  // namespace engine
