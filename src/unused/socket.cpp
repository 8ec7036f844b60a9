#include "unused/socket.h"
#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <system_error>
#include <thread>

constexpr std::size_t head = 4;   // bytes
constexpr int patience = 100000;  // milliseconds, for each address

// ---- the connection

SornSocket::Line& SornSocket::Line::operator=(Line other) noexcept {
    std::swap(tcp, other.tcp);
    return *this;
}

SornSocket::Line::~Line() {
    if (tcp >= 0) close(tcp);
}

/// The number of an error; 0 when the connection stands.
static int connectWithin(int tcp, const addrinfo& address) {
    if (::connect(tcp, address.ai_addr, address.ai_addrlen) == 0) return 0;
    if (errno != EINPROGRESS) return errno;
    pollfd ready{tcp, POLLOUT, 0};
    if (::poll(&ready, 1, patience) <= 0) return ETIMEDOUT;
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(tcp, SOL_SOCKET, SO_ERROR, &error, &size);
    return error;
}

/// A host may have several addresses; the first that answers is taken.
SornSocket::Attempt SornSocket::open(const std::string& host, int port) {
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (const int error = getaddrinfo(host.c_str(), toText(port).c_str(), &wanted, &found); error != 0)
        return {.status = gai_strerror(error)};
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> addresses(found, freeaddrinfo);
    Attempt attempt;
    for (const addrinfo* address = found; address; address = address->ai_next) {
        Line line(::socket(address->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
        const int error = line.tcp < 0 ? errno : connectWithin(line.tcp, *address);
        if (error == 0) return {.line = std::move(line)};
        attempt.status = std::generic_category().message(error);
    }
    return attempt;
}

SornSocket::SornSocket(Receive receive, Report msgHd) : receive_(std::move(receive)), msgHd_(std::move(msgHd)) {
    loadTimer_.listen(loadTimer_.timer, [this] { poll(); });
}

/// Names are looked up, and connections made, beside the game. Nobody waits for an attempt that has been given up.
void SornSocket::connect(const std::string& host, int port) {
    if (isConnect()) return msgHd_(*this, false, "");
    std::packaged_task<Attempt()> task([=] { return open(host, port); });
    attempt_ = task.get_future();
    std::thread(std::move(task)).detach();
    loadTimer_.play();
}

void SornSocket::finish(Attempt attempt) {
    line_ = std::move(attempt.line);
    if (!isConnect()) loadTimer_.stop();
    saveDate_.clear();  // half a message of the last connection
    unsent_.clear();
    msgHd_(*this, isConnect(), attempt.status);
}

void SornSocket::disconnect() {
    loadTimer_.stop();
    attempt_ = {};
    line_ = Line();
}

// ---- messages

void SornSocket::send(std::string_view message) {
    if (!isConnect() || message.empty()) return;
    for (const int shift : {24, 16, 8, 0}) unsent_ += static_cast<char>(message.size() >> shift);
    unsent_ += message;
    write();
}

void SornSocket::write() {
    const auto sent = ::send(line_.tcp, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
    if (sent > 0) unsent_.erase(0, static_cast<std::size_t>(sent));
}

bool SornSocket::read() {
    char bytes[16384];
    for (;;) {
        const auto size = recv(line_.tcp, bytes, sizeof bytes, 0);
        if (size < 0) return errno == EAGAIN || errno == EINTR;
        if (size == 0) return false;
        saveDate_.append(bytes, static_cast<std::size_t>(size));
    }
}

/// The next whole message. An empty one waits until something follows it, or until nothing can.
bool SornSocket::deliver(bool isLast) {
    if (saveDate_.size() < head + (isLast ? 0 : 1)) return false;
    std::size_t size = 0;
    for (std::size_t i = 0; i < head; ++i) size = size << 8 | static_cast<unsigned char>(saveDate_[i]);
    if (saveDate_.size() < head + size) return false;
    const std::string message = saveDate_.substr(head, size);
    saveDate_.erase(0, head + size);
    receive_(*this, message);
    return true;
}

/// One message a step. When the other side has gone, all that it has sent comes at once.
void SornSocket::poll() {
    if (attempt_.valid()) {
        if (attempt_.wait_for(std::chrono::seconds(0)) == std::future_status::ready) finish(attempt_.get());
        return;
    }
    if (!unsent_.empty()) write();
    if (read()) {
        deliver(false);
        return;
    }
    disconnect();
    while (deliver(true)) continue;
    msgHd_(*this, false, "closed");
}
