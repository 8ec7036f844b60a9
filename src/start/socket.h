// Messages over TCP, each behind its length: four bytes, the highest first. The game itself speaks HTTP.
#pragma once
#include "sornmvc/timers.h"

class SornSocket {
public:
    using Receive = std::function<void(SornSocket& socket, const std::string& message)>;
    /// `status` is what the system says about it; "closed" when the other side has gone.
    using Report = std::function<void(SornSocket& socket, bool success, const std::string& status)>;
    SornSocket(Receive receive, Report msgHd);
    ~SornSocket() { disconnect(); }

    bool connect(const std::string& host, int port);  // the game stands still meanwhile, at most 100 seconds
    void disconnect();
    void send(std::string_view message);  // without a connection, and when it is empty, nothing happens
    bool isConnect() const { return tcp_ >= 0; }

private:
    void poll();
    bool read();  // false: the other side has closed
    void write();
    bool deliver(bool isLast);

    const Receive receive_;
    const Report msgHd_;
    Timer loadTimer_{1000 / 60};
    int tcp_ = -1;
    std::string saveDate_, unsent_;  // received and not yet delivered; what the connection could not take yet
};
