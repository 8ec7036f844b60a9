// Messages over TCP, each behind its length: four bytes, the highest first. The game speaks HTTP.
#pragma once
#include <future>
#include "sornmvc/timers.h"

class SornSocket {
public:
    using Receive = std::function<void(SornSocket& socket, const std::string& message)>;
    /// The connection stands, or why it doesn't: what the system says, or "closed" when the other side has gone.
    using Report = std::function<void(SornSocket& socket, bool success, const std::string& status)>;
    SornSocket(Receive receive, Report msgHd);
    ~SornSocket() { disconnect(); }

    void connect(const std::string& host, int port);  // the game goes on, the report comes later
    void disconnect();
    void send(std::string_view message);  // without a connection, and when it is empty, nothing happens
    bool isConnect() const { return line_.tcp >= 0; }

private:
    struct Line {
        explicit Line(int tcp = -1) : tcp(tcp) {}
        Line(Line&& other) noexcept : tcp(std::exchange(other.tcp, -1)) {}
        Line& operator=(Line other) noexcept;
        ~Line();
        int tcp;  // below 0: none
    };
    struct Attempt {
        Line line{};
        std::string status{};
    };
    static Attempt open(const std::string& host, int port);  // takes its time

    void poll();
    void finish(Attempt attempt);
    bool read();  // false: the other side has closed
    void write();
    bool deliver(bool isLast);

    const Receive receive_;
    const Report msgHd_;
    Timer loadTimer_{1000 / 60};
    std::future<Attempt> attempt_{};  // under way
    Line line_{};
    std::string saveDate_, unsent_;  // received and not yet delivered; what the connection could not take yet
};
