/*
 * Tests SornSocket over a real TCP connection to this machine, with both ends driven by one
 * thread. Peer listens from its construction on, and the fixture's callbacks write what the socket
 * reports into one log, messages in brackets and states bare. A test lets the peer send bytes,
 * steps the process loop and compares the log. As nothing runs beside the test, a blocking call on
 * the peer's side needs its data or its caller to be there already.
 */
#include "unused/socket.h"
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include "client.h"

namespace {

/// The other side, on this machine.
struct Peer {
    Peer() {
        bind(door, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(door, 1);
        // Port 0 lets the system choose a free one. getsockname then writes it into address, so
        // port() is good only after that.
        socklen_t size = sizeof address;
        getsockname(door, reinterpret_cast<sockaddr*>(&address), &size);
    }
    ~Peer() {
        hangUp();
        close(door);
    }
    int port() const { return ntohs(address.sin_port); }
    void pickUp() { line = accept(door, nullptr, nullptr); }
    // The exchange leaves -1 behind, so that the destructor, after an earlier hangUp, can't close
    // a number that has since been given to another file.
    void hangUp() { close(std::exchange(line, -1)); }
    void say(const std::string& bytes) const { EXPECT_EQ(write(line, bytes.data(), bytes.size()), std::ssize(bytes)); }
    std::string hear(std::size_t size) const {
        std::string bytes(size, ' ');
        EXPECT_EQ(recv(line, bytes.data(), size, MSG_WAITALL), std::ssize(bytes));
        return bytes;
    }

    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr{htonl(INADDR_LOOPBACK)}, .sin_zero{}};
    const int door = socket(AF_INET, SOCK_STREAM, 0);
    int line = -1;
};

struct SocketTest : testing::Test {
    void SetUp() override {
        ASSERT_EQ(connect(), "open");
        peer.pickUp();
    }
    /// What is reported once the attempt is over.
    std::string connect() {
        // Text left from before would end the wait below at once.
        log.clear();
        socket.connect("127.0.0.1", peer.port());
        while (log.empty()) process().loop.step();
        return log;
    }
    /// What the client hears in its next step.
    std::string step() {
        log.clear();
        process().loop.step();
        return log;
    }

    Client client;
    Peer peer;
    std::string log;
    SornSocket socket{[this](auto&, const std::string& message) { log += "[" + message + "]"; },
                      [this](auto&, bool success, const std::string& status) { log += success ? "open" : status; }};
};

// Four bytes of length and then the text: "one" becomes 0 0 0 3 o n e. A single byte carries the
// length, so a message must stay below 256 bytes.
std::string frame(const std::string& message) { return std::string(3, '\0') + char(message.size()) + message; }

TEST_F(SocketTest, BringsOneWholeMessageAStep) {
    peer.say(frame("one") + frame("two") + frame(""));
    EXPECT_EQ(step(), "[one]");
    EXPECT_EQ(step(), "[two]");
    EXPECT_EQ(step(), "") << "an empty one waits for what follows";
    std::string heard;
    for (const char c : frame("three")) {
        peer.say({c});
        heard += step();
    }
    EXPECT_EQ(heard, "[][three]");
}

TEST_F(SocketTest, BringsWhatCameBeforeTheEnd) {
    peer.say(frame("last") + frame("words") + "half");
    peer.hangUp();
    EXPECT_EQ(step(), "[last][words]closed");
    EXPECT_FALSE(socket.isConnect());
    EXPECT_EQ(connect(), "open");
    peer.pickUp();
    // If the four letters of "half" were still kept, they would be read as the length of this
    // frame, and it would not arrive.
    peer.say(frame("again"));
    EXPECT_EQ(step(), "[again]");
}

TEST_F(SocketTest, SendsAllOfABigMessage) {
    socket.send("abc");
    EXPECT_EQ(peer.hear(7), frame("abc"));
    const std::string big(20'000'000, 'x');
    socket.send(big);
    std::string heard;
    // 20 MB overfill the buffers between the two ends, so the rest goes out in later steps. A
    // waiting recv would stop the very thread that has to send it.
    while (heard.size() < 4 + big.size()) {
        char bytes[100'000];
        const auto size = recv(peer.line, bytes, sizeof bytes, MSG_DONTWAIT);
        if (size > 0) heard.append(bytes, static_cast<std::size_t>(size));
        else step();
    }
    EXPECT_TRUE(heard.ends_with(big));
}

TEST_F(SocketTest, TellsWhyThereIsNoConnection) {
    log.clear();
    socket.connect("127.0.0.1", peer.port());
    EXPECT_TRUE(socket.isConnect()) << "it stands already";
    EXPECT_EQ(log, "");
    socket.disconnect();
    close(peer.door);
    EXPECT_EQ(connect(), "Connection refused");
    EXPECT_FALSE(socket.isConnect());
    socket.send("nobody hears this");
}

TEST_F(SocketTest, TheGameGoesOnWhileNobodyAnswers) {
    const Peer busy;
    // On Linux a backlog of 1 holds two finished connections, so a third attempt gets no answer,
    // neither success nor refusal.
    for (int waiting = 0; waiting < 2; ++waiting)  // more don't get through to him
        ::connect(::socket(AF_INET, SOCK_STREAM, 0), reinterpret_cast<const sockaddr*>(&busy.address),
                  sizeof busy.address);
    socket.disconnect();
    socket.connect("127.0.0.1", busy.port());
    for (int i = 0; i < 60; ++i) EXPECT_EQ(step(), "");
    EXPECT_FALSE(socket.isConnect());
    EXPECT_EQ(connect(), "open") << "another attempt takes the place of the first";
}

}  // namespace
