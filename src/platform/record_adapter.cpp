/*
 * Carries out a channel's record. An operation goes to run, which looks for the first line that
 * applies and works through its steps; a Moment goes along and holds the line, the order and the
 * latest answer. Steps that must wait end the loop and leave a continuation for the rest. Answers
 * from the SDK come in through hear, which may choose another line before it passes them on to the
 * login, the payment or new lines. What steps keep for later operations lies in fields.
 */
#include "platform/record_adapter.h"
#include <algorithm>
#include <cmath>
#include "gameui/early_tap.h"
#include "platform/hooks.h"
#include "platform/platform.h"
#include "platform/receipts.h"
#include "platform/values.h"
#include "sc/player.h"
#include "sornmvc/process.h"

namespace channels {

static constexpr Command<> reGame{"game.set.SetCommand.reGame"};    // logs out and restarts
static constexpr Command<> reGame2{"game.set.SetCommand.reGame2"};  // only restarts

RecordAdapter::RecordAdapter(Record given) : record(std::move(given)), timers_(process().clock) {
    platformPrefix = record.word;
    platformClassName = record.className;
    // On other systems the flag has no effect, even when the record has it.
    isSdkExit = record.has("isSdkExit") && record.system == System::android;
    bySdkLogout = record.has("bySdkLogout");
    notSdkPayBack = record.has("notSdkPayBack");
    isNotShowAlipayCharge = !record.first("alipay");
    isNotShowWeixinCharge = !record.first("weixinPay");
    isNotShowOtherCharge = !record.first("otherPay");
    for (const char* device : {"uuid", "idfv", "idfa"}) fields[device] = textValue("");
}

// ---- the operations

void RecordAdapter::initSDK() {
    // The new Owner must be there before the init lines run, since callbackFor ties their
    // callbacks to it. It takes the place of the last start's Owner, so that old listeners fall
    // silent.
    listeners_ = std::make_unique<Owner>();
    isThirdPay = "0";
    run("init");
}

void RecordAdapter::gameLogin() {
    ChannelAdapter::gameLogin();
    run("entered");
}

void RecordAdapter::doSubmitGameInfo(const std::string& action) {
    if (action == "createRole") receipts().dealAll();  // the server may have refused them while he had none
    run("report", {.action = action});
}

void RecordAdapter::floatSwitchAccount(const std::string& report) {
    // The report is treated like an answer of the SDK, cut at each "|".
    run("sdkSwitch", Moment().withAnswer({textValue(report)}, "|"));
}

// The result tells whether the record knows this extra, not whether a line applied: it is true
// even when the guards held all of them back.
bool RecordAdapter::extra(const std::string& name, const Order& order, const std::string& type) {
    run("extra " + name, {.type = type, .order = order});
    return record.first("extra " + name) != nullptr;
}

void RecordAdapter::count(const std::string& service, const std::string& event, const Texts& values) {
    if (!record.has(service)) return;
    NativeArguments arguments{{event, service + "Type"}};
    // The event is already in the list, so the values are named from param1 on. An event with two
    // values gives the signature (SSS)V.
    for (const std::string& value : values) arguments.push_back({value, "param" + toText(arguments.size())});
    const std::string signature = "(" + std::string(arguments.size(), 'S') + ")V";
    platform().callNativeFunc({platformClassName, service + (service == "td" ? "Func" : "ReyunFunc"), arguments,
                               record.system == System::android ? signature : ""});
}

// ---- lines

static bool applies(const Line& line, const Moment& moment) {
    constexpr std::string_view usual[] = {"loginSuccess", "createRole", "levelUp"};
    // A report line without [any] hears only the three usual actions. Other operations are not
    // filtered by action.
    if (line.operation == "report" && !line.has("any") && std::ranges::count(usual, moment.action) == 0) return false;
    return std::ranges::all_of(line.guards, [&](const Guard& guard) { return holds(guard, moment); });
}

/// Gives the moment the next line of the operation that applies, or none.
static bool advance(Moment& moment, const Record& record, std::string_view operation) {
    // moment.line is both the result and the place to go on from: null starts at the first line,
    // else the search resumes behind it. At the end it is null again.
    const Line* const end = record.lines.data() + record.lines.size();
    for (moment.line = moment.line ? moment.line + 1 : record.lines.data(); moment.line != end; ++moment.line)
        if (moment.line->operation == operation && applies(*moment.line, moment)) return true;
    moment.line = nullptr;
    return false;
}

Moment RecordAdapter::choose(std::string_view operation, Moment moment) const {
    moment.line = nullptr;
    advance(moment, record, operation);
    return moment;
}

void RecordAdapter::run(std::string_view operation, Moment moment) {
    // The moment may come from a line of another operation, as in hear, and the search would else
    // start in the middle of the record.
    moment.line = nullptr;
    while (advance(moment, record, operation))
        if (isPayment(operation) ? startPayment(moment) : runSteps(moment)) return;
}

// ---- steps

static double secondsOf(const Step& step, const Moment& moment) { return evaluate(step.value, moment).number / 1000; }

// The moment is taken by value, so that a continuation has its own copy with all that earlier
// steps put into it. Its line points into the record, which is const and lives as long as the
// adapter, so it still holds when the rest runs later.
bool RecordAdapter::runSteps(Moment moment, std::size_t from) {
    constexpr double untilItShows = 1;
    const auto& steps = moment.line->steps;
    if (isPayment(moment.line->operation)) awaitNewTap(untilItShows);  // the SDK's own window
    for (std::size_t i = from; i < steps.size(); ++i) {
        const Step& step = steps[i];
        // With the steps call, after, page, the loop stops at index 1, and the timer later goes on
        // from index 2.
        const auto rest = [this, i](const Moment& then) { runSteps(then, i + 1); };
        // This is the one way to false: when nothing could be opened, run tries the operation's
        // next line. Behind a waiting step the result is dropped by rest, so there no other line
        // follows.
        if (step.verb == Verb::open) return openOutside(textFor(step.value, moment)) && runSteps(moment, i + 1);
        if (step.verb == Verb::prepay) {
            prepay(step, moment, rest);
        } else if (step.verb == Verb::after) {
            timers_.after(secondsOf(step, moment), [rest, moment] { rest(moment); });
        } else if (step.verb == Verb::restart || step.verb == Verb::leave) {
            if (step.verb == Verb::leave) reGame();
            else reGame2();
            process().loop.afterEvent([rest, moment] { rest(moment); });  // behind the restart, which waits there
        } else {
            runStep(step, moment);
            continue;
        }
        break;
    }
    return true;
}

void RecordAdapter::runStep(const Step& step, Moment& moment) {
    // The answer can come after this call has returned, so the moment is copied. Only what goes to
    // fields outlasts the callback; an orderId would be set in the copy alone.
    const auto keepDevice = [this, &step, moment](const NativeAnswer& answer) {
        Moment then = moment.withAnswer(answer, "");
        keep(*step.arguments, then);
    };
    switch (step.verb) {  // clang-format off
        case Verb::call: return callNative(step, moment);
        case Verb::login: return doLogin();
        case Verb::logout: return doLogout();
        case Verb::switchAccount: return doSwitchAccount();
        // Away from the title screen, the game restarts instead of opening the login.
        case Verb::loginOrRestart: return gameFacts().isOnTitle() ? doLogin() : reGame2();
        case Verb::forget: return forget();
        case Verb::keep: case Verb::set: return keep(*step.arguments, moment);
        case Verb::resume: resumes_ = true; return;
        case Verb::device: return callController("doIdfaInfo", {{asEvents(keepDevice), "idfaCallback"}});
        case Verb::await: return followPayment(moment.order);
        case Verb::go: return moment.go();
        case Verb::unwait: timers_.after(secondsOf(step, moment), [] { waiting(false); }); return;
        case Verb::tip: return tip(lang(textFor(step.value, moment)));
        case Verb::page: return openPage(step, moment);
        // Takes the same way as an SDK's answer to a payment, with whatever answer the moment
        // already has.
        case Verb::fail: return hearPayment(moment);
        case Verb::sendReceipt: return receipts().dealAll();
        case Verb::logReceipt: return logFirstReceipt();
        case Verb::lateReceipts: return collectLateReceipts(textFor(step.value, moment));
        // Only `nothing` gets here: runSteps deals with open, prepay, after, restart and leave
        // itself.
        default: return;
    }  // clang-format on
}

void RecordAdapter::keep(const Arguments& values, Moment& moment) {
    for (const Argument& value : values) {
        // The order's number belongs to this one payment, so it goes into the moment, where the
        // line's later steps find it. All other keys go to fields, which the moments share.
        if (value.key == "orderId") moment.order.id = textFor(value.value, moment);
        else fields[value.key] = evaluate(value.value, moment);
    }
}

// ---- native calls

static NativeValue nativeNumber(double number) {
    // Just below 2^53, up to which a double holds every whole number exactly. So 6.0 is passed as
    // the integer 6, while 0.5 or 1e16 stays a double.
    constexpr double exact = 9e15;
    if (number != std::floor(number) || std::abs(number) > exact) return number;
    return static_cast<std::int64_t>(number);
}

void RecordAdapter::callNative(const Step& step, const Moment& moment) {
    // Android matches arguments by their place in the signature, so an unset value must still be
    // passed. Elsewhere they go by key, and an unset one is left out.
    const bool isList = record.system == System::android;
    NativeArguments arguments;
    std::string letters;
    for (const auto& [key, expression, callback] : step.arguments.value_or(Arguments())) {
        // A callback is passed as a number, too: a text, a number and a callback give (SII)V.
        letters += callback || expression.isNumber ? 'I' : 'S';
        const Json value = callback ? Json() : evaluate(expression, moment);
        if (callback) arguments.push_back({callbackFor(*callback, moment), key});
        else if (!isSet(value) && !isList) continue;
        else if (expression.isNumber) arguments.push_back({nativeNumber(value.number), key});
        else arguments.push_back({textOf(value), key});
    }
    NativeCall call{platformClassName, step.method};
    // Elsewhere than on Android, a step written without an argument list leaves call.arguments
    // untouched, which differs from setting an empty list.
    if (step.arguments || isList) call.arguments = std::move(arguments);
    if (isList) call.signature = "(" + letters + ")V";
    try {
        platform().callNativeFunc(call);
    } catch (...) {
        // The call failed, so no answer will end this moment; it is given up before the error goes
        // on to the caller.
        moment.giveUp();
        throw;
    }
    // Without a native side the call does nothing and throws nothing, yet no answer can come
    // either.
    if (!platform().hasNative()) moment.giveUp();
}

NativeCallback RecordAdapter::callbackFor(Callback kind, const Moment& moment) {
    const auto callback = [this, kind, moment](const NativeAnswer& answer) { hear(kind, moment, answer); };
    // Only the listeners of init end with the next start. Other callbacks, such as a payment's,
    // are still heard after it.
    if (moment.line->operation == "init") return asEvents(listeners_->whileAlive(callback));
    return asEvents(callback);
}

void RecordAdapter::hear(Callback kind, const Moment& asked, const NativeAnswer& answer) {
    Moment moment = asked;
    // The SDK may report a login or a payment through a callback given by another line, such as
    // one of init. The matching line is then chosen now, by the guards as they stand; if none
    // applies, the answer is dropped.
    if (kind == Callback::login) moment = choose("login", asked);
    if (kind == Callback::pay) moment = choose("pay", asked);
    if (!moment.line) return;
    const char* usualSign = record.system == System::android ? "|" : "";
    // A line's own split sign goes before the system's usual one.
    moment = moment.withAnswer(answer, moment.line->has("split") ? moment.line->option("split") : usualSign);
    switch (kind) {  // clang-format off
        // An own callback follows the operation that asked: login goes to hearLogin, every other
        // one to hearPayment.
        case Callback::own: return moment.line->operation == "login" ? hearLogin(moment) : hearPayment(moment);
        case Callback::login: return hearLogin(moment);
        case Callback::pay: return hearPayment(moment);
        case Callback::answer: return run("answer", moment);
        case Callback::nothing: return;
        case Callback::quit: return platform().doExitApplication();
        case Callback::leave: return reGame();
        case Callback::log: return logProgress(moment);
        // The flag is cleared first, so that the command already finds isSdkExit false.
        case Callback::ownExit: isSdkExit = false; return command("game.baner.BanerCommand.exitGame");
    }  // clang-format on
}

}  // namespace channels
