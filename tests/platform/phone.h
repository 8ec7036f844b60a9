// The client as one channel's build on a phone. The test is the native side; the servers say what
// expected_calls.txt tells of them.
#pragma once
#include <gtest/gtest.h>
#include <filesystem>
#include "platform/platform.h"
#include "platform/record_adapter.h"
#include "sornmvc/process.h"
#include "start/startup.h"

/// The native side for tests. It writes down every call; the test answers it, fails it or keeps silent.
struct Recorder : NativeBridge {
    System system() const override { return kind; }
    std::optional<std::string> call(const NativeCall& call) override;

    System kind = System::android;
    bool fails = false;
    std::vector<NativeCall> calls;
    std::function<void(const NativeCall& call)> onCall;
};

/// All servers. They answer in the next step.
struct Script : engine::Http {
    void send(const engine::HttpRequest& request, Call call) override;
    void receive() override;

    std::map<std::string, engine::HttpAnswer> answers;  // by a piece of the address or the body; the longest counts
    std::vector<engine::HttpRequest> requests;
    std::function<void(const engine::HttpRequest&request)> onRequest, onAnswer;

private:
    std::vector<std::pair<engine::HttpRequest, Call>> open_;
};

class Phone {
public:
    /// The game starts at the first `wait`. All secrets of the scenario end with the mark.
    explicit Phone(const std::string& channel, const std::string& mark = "");
    ~Phone();  // a complaint that the test did not take is a failure

    // The player
    void wait(double seconds);
    void act(const std::function<void()>& action);  // as an event
    void start();                                   // up to the title screen; the SDK is asked
    void logIn();                                   // the SDK, or the login screen, agrees
    void enter();                                   // taps the button and waits
    void play() { start(), logIn(), enter(); }
    void pay(double money = 6);

    // The native side
    void answer(const std::string& method, const NativeAnswer& values);  // the last call of that method
    void answerLast(bool isOk, const Texts& fields = {});  // the last with a callback, in the record's form
    void answerDevice();                                   // all questions for ids and signatures
    std::ptrdiff_t count(const std::string& method) const;

    Texts sent(const std::string& piece) const;  // address and body of the requests that have it in either
    bool isWaiting() const;
    Texts complaints() { return std::exchange(complaints_, {}); }
    Texts heard() { return std::exchange(events, {}); }
    const channels::Record& record() const { return static_cast<channels::RecordAdapter&>(channel()).record; }
    static std::filesystem::path folder();  // the writable one
    static Texts words();                   // of all channels

    Recorder* native = nullptr;
    Script* servers = nullptr;
    bool isTalkative = false;                      // from the start on it prints all that a developer can ask for
    Texts events;                                  // tip:TEXT, restart, showLogin, choice, paid, poll
    std::vector<std::function<void()>> waysToPay;  // of the last choice

private:
    static std::span<const PackageEntry> packages();  // those that a channel deals with
    void watch();

    const std::string mark_;
    std::size_t answered_ = 0;  // the calls that `answerDevice` has seen
    Texts complaints_;
    Process process_{gameSettings("", folder())};
    GameCore core_{packages()};
};

NativeCallback callbackIn(const NativeCall& call);  // the first; none without any
std::string written(const NativeCall& call);        // pay(@ order #6), as in expected_calls.txt
