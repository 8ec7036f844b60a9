// The one adapter of all channels with an SDK or a store: it runs the lines of a record.
#pragma once
#include "platform/game_facts.h"
#include "platform/moment.h"
#include "wire/request.h"

namespace channels {

class RecordAdapter : public ChannelAdapter {
public:
    explicit RecordAdapter(Record record);
    const Record record;

    // record_adapter.cpp
    void initSDK() override;
    void doLogout() override { run("logout"); }
    void doSwitchAccount() override { run("switch"); }
    void gameLogin() override;
    void doSubmitGameInfo(const std::string& action) override;
    void doExitGame() override { run("exit"); }
    void floatSwitchAccount(const std::string& report) override;
    bool extra(const std::string& name, const Order& order, const std::string& type) override;
    void adReyunFunc(const std::string& event, const Texts& values) override { count("ad", event, values); }
    void gameReyunFunc(const std::string& event, const Texts& values) override { count("game", event, values); }
    void tdFunc(const std::string& event, const Texts& values) override { count("td", event, values); }
    void ftTongji(const std::string& event) override { run("ftTongji", {.action = event}); }

    // record_login.cpp
    bool hasAccount() const override;
    void takeOwnAccount(const std::string& name, const std::string& token, const std::string& password) override;
    void doLogin() override;
    void doGameLogin(const Call& entered) override;

    // record_pay.cpp
    void pay(const Order& order) override;

private:
    void run(std::string_view operation, Moment moment = {});        // the first of its lines that applies
    Moment choose(std::string_view operation, Moment moment) const;  // with that line, if there is one
    bool runSteps(Moment moment, std::size_t from = 0);              // false: the next line shall try
    void runStep(const Step& step, Moment& moment);
    void callNative(const Step& step, const Moment& moment);
    NativeCallback callbackFor(Callback kind, const Moment& moment);
    void hear(Callback kind, const Moment& moment, const NativeAnswer& answer);
    void keep(const Arguments& values, Moment& moment);
    void count(const std::string& service, const std::string& event, const Texts& values);

    void hearLogin(Moment moment);
    void forget();
    void enter(const Moment& moment, const cs::Fields& more);

    bool startPayment(Moment moment);
    void hearPayment(const Moment& moment);
    void endPayment(const Moment& moment);

    engine::Timers timers_;             // they outlive restarts
    std::unique_ptr<Owner> listeners_;  // those that the last start has given to the SDK
    engine::Alarm openLogin_, retry_;   // of the session
    std::int64_t askedAt_ = 0;          // the step of the last login
    bool resumes_ = false;              // the next login may go on with the account that is held
    bool hasSend_ = false;              // a game login has had no successful reply yet
    GameFacts::Account ownAccount_;     // this run's login or guest
};

}  // namespace channels
