// Stands in for the phone's shell and the channel's SDK, so that every channel can be played on the desktop.
#pragma once
#include "engine/node.h"
#include "platform/record.h"

namespace channels {

/// It asks in plain popups whether to log in, pay or quit, has a floating button that reports a switch of the account,
/// and answers in the record's form, in a later step. It knows two accounts and offers the other after each logout.
class StandInShell : public Desktop {
public:
    explicit StandInShell(const Record& record);
    std::optional<std::string> call(const NativeCall& call) override;

private:
    using Choice = std::function<void(bool agrees)>;
    void serve(const Line& line, std::optional<Callback> kind, const NativeCallback& callback, bool wasOnTitle);
    void askToLogIn(const NativeCallback& callback);
    void askToPay(const Line& line, const NativeCallback& callback);
    void ask(const std::string& question, const Choice& choice);
    void answerQuestion(bool agrees);  // which is open
    bool signOut();                    // false: nobody was logged in
    void reportLogout();
    void keepButton();
    NativeAnswer answer(const Line* line, bool isOk, const Texts& fields = {}) const;  // behind the first field

    const Record& record_;
    engine::Timers timers_;
    NativeCallback loginCallback_, logoutListener_;  // the last ones
    engine::Node popup_, button_;                    // they go with the session
    Choice choice_;                                  // what the popup asks
    int account_ = 1;
    bool isSignedIn_ = false;
};

/// From now on the stand-in plays the SDK of this build's channel, if that has one.
void playSdk();

}  // namespace channels
