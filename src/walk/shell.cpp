/*
 * Answers the game's native calls from the channel's record, with a popup where a player has to
 * decide. A call is matched to a line of the record by the method of one of its steps and served
 * from a timer, so the game has its return value before any callback runs. Logging in, paying and
 * quitting go through ask, which keeps one open question and its choice until answerQuestion runs
 * it. These paths share the account, the signed-in flag and two kept callbacks, and signOut is the
 * one place that switches the account.
 */
#include "walk/shell.h"
#include <algorithm>
#include "engine/codec.h"
#include "gameui/dialog.h"
#include "platform/game_facts.h"
#include "platform/platform.h"
#include "platform/record_adapter.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

namespace channels {

// Fixed, so doIdfaInfo and getImei name the same device in each run.
static constexpr const char* device = "stand-in-device";

// ---- what the record expects

static std::optional<Callback> callbackOf(const Step& step) {
    for (const Argument& argument : step.arguments.value_or(Arguments()))
        if (argument.callback) return argument.callback;
    return std::nullopt;
}

// The call's first callback, or one that does nothing, so that whoever answers can run it without
// a test.
static NativeCallback callbackIn(const NativeCall& call) {
    for (const NativeArgument& argument : call.arguments.value_or(NativeArguments()))
        if (const auto* callback = std::get_if<NativeCallback>(&argument.value)) return *callback;
    return [](const auto&) {};
}

/// Whether the operation comes to a new login without a report of the SDK.
static bool goesOn(const Record& record, std::string_view operation) {
    const Line* line = record.first(operation);
    // One such step is enough. A logout step counts only through the logout line: an sdkSwitch
    // with nothing but a logout goes on if that line has, say, a login step.
    return line && std::ranges::any_of(line->steps, [&](const Step& step) {
               using enum Verb;
               const auto callback = callbackOf(step);
               return step.verb == login || step.verb == restart || step.verb == leave || step.verb == loginOrRestart ||
                      callback == Callback::login || callback == Callback::answer ||
                      (step.verb == logout && goesOn(record, "logout"));
           });
}

NativeAnswer StandInShell::answer(const Line* line, bool isOk, const Texts& fields) const {
    // A null line, as for a logout or a quit, is allowed and means no split option.
    const bool isSplit = line && line->has("split");
    NativeAnswer values{flagValue(isOk)};
    std::string text = isOk ? "success" : "failed";
    for (const std::string& field : fields) {
        values.push_back(textValue(field));
        text += (isSplit ? line->option("split") : "|") + field;
    }
    // One joined text or separate values. A refusal with the field "x" becomes "failed|x" on
    // Android; elsewhere, without a split option, it is the flag false followed by "x".
    return isSplit || record_.system == System::android ? NativeAnswer{textValue(text)} : values;
}

// ---- the calls

StandInShell::StandInShell(const Record& record) : record_(record), timers_(process().clock) {
    timers_.every(0.25, [this] { keepButton(); });
}

std::optional<std::string> StandInShell::call(const NativeCall& call) {
    if (const auto result = Desktop::call(call)) return result;
    const NativeCallback callback = callbackIn(call);
    // Callback and values are copied into the timer, since it runs after this call and its
    // references have ended.
    const auto later = [&](const NativeAnswer& values) { timers_.after(0, [=] { callback(values); }); };
    if (call.method == "doIdfaInfo") later({textValue(device), textValue(engine::md5(device)), textValue(device)});
    if (call.method == "getImei") later({textValue(device)});
    if (call.method == "avmpSign") later({flagValue(true), textValue("stand-in-signature")});
    // Kept for later logouts, which then go to it instead of floatSwitchAccount.
    if (call.method == "goubleLogout") logoutListener_ = callback;
    for (const Line& line : record_.lines) {
        const auto step = std::ranges::find(line.steps, call.method, &Step::method);
        if (step == line.steps.end()) continue;
        // The title is looked up now, because the game may have moved on when the timer runs. The
        // line is held by reference, so the record has to outlive the timers.
        timers_.after(0, [this, &line, kind = callbackOf(*step), callback, wasOnTitle = gameFacts().isOnTitle()] {
            serve(line, kind, callback, wasOnTitle);
        });
        // The first line with this method wins, even if a later one has it too.
        break;
    }
    return "";
}

void StandInShell::serve(const Line& line, std::optional<Callback> kind, const NativeCallback& callback,
                         bool wasOnTitle) {
    const std::string& operation = line.operation;
    const bool isLeaving = operation == "logout" || operation == "switch";
    // Comes before the branches, so a logout that leads straight to a login already offers the
    // other account. The signOut in askToLogIn then finds nobody and does not switch back.
    const bool wasSignedIn = isLeaving && signOut();
    // Here the logout's own callback waits for the next account, so it gets a login's answer
    // instead of a bare success.
    const bool bringsAccount = isLeaving && kind == Callback::answer && record_.has("bySdkLogout");
    if (operation == "login" || kind == Callback::login || bringsAccount) return askToLogIn(callback);
    if (isPayment(operation) || kind == Callback::pay) return askToPay(line, callback);
    if (operation == "exit" && popup_) return answerQuestion(false);  // an SDK's window takes the back key
    if (operation == "exit")
        return ask(lang("shell.exit"), [this, kind, callback](bool agrees) {
            if (!agrees) return;
            if (kind == Callback::quit || kind == Callback::ownExit) callback(answer(nullptr, true));
            else process().system.quit();
        });
    if (!isLeaving) return;
    callback(answer(nullptr, true));
    // A report follows if the record has bySdkLogout, or if the game was on its title and its
    // switch does not lead to a login by itself.
    const bool isAwaited = record_.has("bySdkLogout") || (wasOnTitle && !goesOn(record_, "switch"));
    if (isAwaited && wasSignedIn) reportLogout();  // once: a report may be answered with a logout
}

/// Some channels have a listener of their own for it. Where the game does nothing about it, the SDK asks anew itself.
void StandInShell::reportLogout() {
    // With a listener the report ends here, and no new login is asked for.
    if (logoutListener_) return logoutListener_(answer(nullptr, true));
    floatSwitchAccount("logout");
    if (!goesOn(record_, "sdkSwitch") && loginCallback_) askToLogIn(loginCallback_);
}

bool StandInShell::signOut() {
    // Account 1 becomes 2 and 2 becomes 1, but only if somebody was signed in: a second call in a
    // row changes nothing.
    if (isSignedIn_) account_ = 3 - account_;
    return std::exchange(isSignedIn_, false);
}

/// Whoever is asked anew, or has refused, may want to play with his other account.
void StandInShell::askToLogIn(const NativeCallback& callback) {
    signOut();
    loginCallback_ = callback;
    constexpr std::size_t longestAnswer = 6;
    const Line* line = record_.first("login");
    const std::string name = record_.word + "-" + toText(account_);
    // Five fields, which make six values with the flag in front. Each holds the token until the id
    // takes its place.
    Texts fields(longestAnswer - 1, "token-of-" + name);
    const auto& id = std::ranges::find(line->fields, "id", &Argument::key)->value.terms[0];
    // The flag is value 1 of the answer, so an id at "2" goes to fields[0] and one at "6" to
    // fields[4]. Beyond these, at throws.
    if (id.kind == Expression::Term::Kind::answer) fields.at(std::stoul(id.text) - 2) = name;
    ask(lang("shell.login", name), [=, this](bool agrees) {
        // Set even for a refusal, so that signOut finds somebody and switches to the other account
        // for the next question.
        isSignedIn_ = true;
        if (!agrees) signOut();
        callback(answer(line, agrees, agrees ? fields : Texts{lang("common.loginFail")}));
    });
}

/// A store hands out a receipt. Every other channel tells the game's server itself.
void StandInShell::askToPay(const Line& line, const NativeCallback& callback) {
    // A copy, so an order placed while the popup is open does not change what this answer is
    // about.
    const auto order = platform().lastOrder;
    const std::string bill = serverinfo().uid + ":" + toText(order.money) + ":" + order.id;
    const std::string till = setting("standInTill") + "?bill=" + engine::percentEncode(bill);
    ask(lang("shell.pay", order.money, order.product), [=, this, &line](bool agrees) {
        const std::string hook = line.option("hook");
        // With a hook, a refusal carries no text for the player, only the failure itself.
        if (!agrees) return callback(answer(&line, false, hook.empty() ? Texts{lang("common.payFail")} : Texts()));
        if (hook == "appStore") return callback(answer(&line, true, {bill, order.id}));
        if (hook == "playStore") return callback(answer(&line, true, {bill, "signature", order.id, "gold"}));
        if (hook == "resultAddress") return callback(answer(&line, true, {till}));
        // Another hook, or none, comes down to here: the till is asked, and the game hears nothing
        // until it has replied.
        process().http->send({.address = till}, [=, this, &line](const engine::HttpAnswer& reply) {
            const auto verdict = reply.status == 200 ? Json::parse(reply.body) : std::nullopt;
            // It takes status 200, readable JSON and a zero as its "status". A failed request is
            // therefore a failed payment.
            const bool isPaid = verdict && isZero(verdict->find("status"));
            callback(answer(&line, isPaid, {lang(isPaid ? "common.paySuccess" : "common.payFail")}));
        });
    });
}

// ---- what it shows. As on a phone, it lies over all of the game, the sign of waiting included.

void StandInShell::ask(const std::string& question, const Choice& choice) {
    // One question at a time: a new one replaces the open one, whose choice is dropped without
    // being run.
    popup_.remove();
    popup_ = stage().super.add(group()).name("shellPopup").place(0, 0);  // which Escape refuses
    swallow(popup_);
    choice_ = choice;
    const Layout& layout = layoutOf("shell/question");
    const Node window = rootOf(popup_, layout);
    build(window, layout, [this](const ControlEvent& event) { answerQuestion(event.name == "agree"); });
    window.at("shellTitle").text(lang("shell.title", record_.word));
    window.at("shellQuestion").text(question);
}

void StandInShell::answerQuestion(bool agrees) {
    popup_.remove();
    // Popup and choice are both cleared before the choice runs, because it may ask the next
    // question. Clearing them afterwards would take that new question away at once.
    std::exchange(choice_, {})(agrees);
}

// Polled four times a second, so the button also comes back after a session has ended and taken it
// along.
void StandInShell::keepButton() {
    const Line* report = record_.first("sdkSwitch");
    // No button where a report would do nothing: it takes a listener, or an sdkSwitch line whose
    // first step has an effect.
    const bool hearsOfIt = logoutListener_ || (report && report->steps.at(0).verb != Verb::nothing);
    if (!hearsOfIt) return;
    if (!button_) {
        const Layout& layout = layoutOf("shell/floating");
        button_ = rootOf(stage().super, layout);
        build(button_, layout, [this](const ControlEvent&) {
            signOut();
            reportLogout();
        });
    }
    button_.visible(isSignedIn_ && !popup_);
}

// A channel whose adapter is no RecordAdapter keeps the native side it has.
void playSdk() {
    if (const auto* withSdk = dynamic_cast<const RecordAdapter*>(platform().adapter.get()))
        platform().native = std::make_unique<StandInShell>(withSdk->record);
}

}  // namespace channels
