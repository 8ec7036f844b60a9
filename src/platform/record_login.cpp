// From the channel's login to that at the game server.
#include "platform/hooks.h"
#include "platform/platform.h"
#include "platform/record_adapter.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/process.h"

namespace channels {

static constexpr double longestLogin = 30;  // seconds; then the indicator and the lock end, but an answer still counts

// Requests carry these two, so this must run after the fields are kept and before the request is
// made.
static void putIdsInAddress() {
    serverinfo().uid = channel().loginId();
    serverinfo().token = textOf(channel().field("token"));
}

// ---- the account

bool RecordAdapter::hasAccount() const {
    // A login line that keeps its token as unset belongs to a channel without one; there the id
    // alone makes an account.
    for (const Argument& kept : record.first("login")->fields)
        if (kept.key == "token" && kept.value.terms[0].kind == Expression::Term::Kind::unset) return isSet(field("id"));
    return ChannelAdapter::hasAccount();
}

void RecordAdapter::takeOwnAccount(const std::string& name, const std::string& token, const std::string& password) {
    ChannelAdapter::takeOwnAccount(name, token, password);
    // Only this hook needs name and password again: doGameLogin hands them to logInWithOwnToken.
    if (record.first("enter")->option("hook") == "guestLogin") ownAccount_ = {name, password};
}

void RecordAdapter::forget() {
    const Line& login = *record.first("login");
    for (const Argument& kept : login.fields)
        if ("." + kept.key != login.option("stays")) fields.erase(kept.key);
    // For "single" the running timer is also the lock, so it must end here or the next login would
    // be ignored.
    if (login.has("single")) openLogin_.stop();
    if (record.has("briefResume")) resumes_ = false;
}

// ---- at the channel

void RecordAdapter::doLogin() {
    // A resumed session skips the channel just once, as the flag is cleared before success is
    // reported.
    if (resumes_ && (hasAccount() || record.has("briefResume"))) {
        resumes_ = false;
        return platform().onLoginSuccess();
    }
    Moment moment = choose("login", {});
    if (!moment.line || (moment.line->has("single") && openLogin_.running())) return;
    if (moment.line->has("account")) return command("game.login.LoginCommand.showLogin");

    const bool isShown = !moment.line->has("quiet");
    // Serves the steps as well as the timer below, so it has to be set before either gets the
    // moment.
    moment.giveUp = [this, isShown] {
        openLogin_.stop();
        if (isShown) waiting(false);
    };
    // A fresh login may be sent to the game server again, even under "once".
    hasSend_ = false;
    askedAt_ = process().clock.step();
    retry_.stop();
    openLogin_.stop();
    openLogin_ = session().timers.after(longestLogin, moment.giveUp);
    if (isShown) waiting(true);
    runSteps(moment);
}

void RecordAdapter::hearLogin(Moment moment) {
    const Line& line = *moment.line;
    openLogin_.stop();
    retry_.stop();
    // With "quiet" doLogin showed no indicator; "drop" ends one all the same.
    if (!line.has("quiet") || line.has("drop")) waiting(false);
    if (moment.isOk()) {
        // Comes first, because the address and the success handlers need the new account.
        keep(line.fields, moment);
        if (record.first("enter")->has("idsInAddress")) putIdsInAddress();
        if (line.has("tips") || line.has("sdkTip")) tip(lang("common.loginSuccess"));
        return platform().onLoginSuccess();
    }
    forget();
    hasSend_ = false;
    if (line.has("tips")) tip(lang("common.loginFail"));
    if (line.has("sdkTip")) moment.tipOfSdk();
    // If a second has 60 steps, a failure 59 steps after the question waits one second before the
    // retry, and one after 60 steps doesn't wait. This keeps a channel that fails at once from
    // being asked without pause.
    const bool wasAtOnce = process().clock.step() - askedAt_ < engine::stepsPerSecond;  // nobody was asked
    if (line.has("retry")) retry_ = session().timers.after(wasAtOnce ? 1 : 0, [this] { doLogin(); });
}

// ---- at the game server

void RecordAdapter::doGameLogin(const Call& entered) {
    const Moment moment = choose("enter", {.go = entered});
    if (!moment.line || (record.first("login")->has("single") && openLogin_.running())) return;
    const std::string hook = moment.line->option("hook");
    // Holds copies, as the signature may arrive long after this method has returned.
    const auto send = [this, moment](const cs::Fields& more) { enter(moment, more); };
    if (hook == "guestLogin") return logInWithOwnToken(ownAccount_, send);
    // Under "once", a request still without its reply isn't repeated; the player goes back to the
    // channel's login.
    if (!hasAccount() || (moment.line->has("once") && hasSend_)) return doLogin();
    if (hook != "signed") return send({});
    // A switch may take the account away while the signature is awaited.
    signLogin([this, send](const cs::Fields& more) {
        if (hasAccount()) send(more);
        else doLogin();
    });
}

void RecordAdapter::enter(const Moment& moment, const cs::Fields& more) {
    cs::Fields request;
    for (const Argument& sent : moment.line->fields)
        request.emplace_back(sent.key, asItCame(evaluate(sent.value, moment)));
    // The line's own fields go first, the signature's or guest's behind them.
    request.insert(request.end(), more.begin(), more.end());
    if (moment.line->has("idsInAddress")) putIdsInAddress();
    hasSend_ = true;
    newCS("login.loginAccount", request)
        .then([this, moment] {
            hasSend_ = false;
            runSteps(moment);
        })
        .send();
}

}  // namespace channels
