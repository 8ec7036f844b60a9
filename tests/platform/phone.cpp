/*
 * Plays a whole phone for the tests: the native side, the servers, the clock and the player's
 * hands, around the real game core. Calls from the game to the SDK end up in Recorder and requests
 * in Script, and both wait there until a test answers them or lets the loop run. What the game
 * does in return is noted as short words in events, which the tests compare. A test goes through
 * start, logIn and enter before it pays, since each step needs what the one before has fetched.
 * Complaints are collected on the way and fail the test at the end if nobody has taken them.
 */
#include "platform/phone.h"
#include <unistd.h>
#include <algorithm>
#include "drawer.h"
#include "engine/log.h"
#include "game/baner/baner.h"
#include "game/charge/charge.h"
#include "game/login/login.h"
#include "game/set/set.h"
#include "platform/payment.h"
#include "platform/values.h"
#include "sc/player.h"
#include "sornmvc/config.h"
#include "sornmvc/debug.h"
#include "sornmvc/popup.h"

std::optional<std::string> Recorder::call(const NativeCall& call) {
    // Stored before onCall runs, so a hook already finds the call at the end of the list.
    calls.push_back(call);
    if (onCall) onCall(call);
    return fails ? std::nullopt : std::optional("");
}

static bool holds(const engine::HttpRequest& request, const std::string& piece) {
    return request.address.find(piece) != piece.npos || request.body.find(piece) != piece.npos;
}

void Script::send(const engine::HttpRequest& request, Call call) {
    requests.push_back(request);
    // Nothing is answered here. The request stays open until receive(), so a test can look at the
    // game while it waits.
    open_.emplace_back(request, std::move(call));
    if (onRequest) onRequest(request);
}

void Script::receive() {
    // The open requests are taken out first. An answer may make the game send again, and that
    // request waits for the next receive() and does not disturb this loop.
    for (const auto& [request, call] : std::exchange(open_, {})) {
        engine::HttpAnswer answer{200, "{}"};
        // The longest matching piece wins: if a request held both "&cstoken=" (9 characters) and
        // "&purchase=" (10), the second would answer. Of two with equal length the first in the
        // map's order stays. Without a match the reply is 200 with {}.
        for (std::size_t longest = 0; const auto& [piece, given] : answers)
            if (piece.size() > longest && holds(request, piece)) longest = piece.size(), answer = given;
        if (onAnswer) onAnswer(request);
        process().loop.event([&] { call(answer); });
    }
}

// The replies of a game that goes well, by the piece of a request that calls for them. The mark
// goes into the session token, the back address and pftoken, so it can be found again in what the
// game sends; an empty mark leaves the address without a question mark.
static std::map<std::string, engine::HttpAnswer> scenario(const std::string& mark) {
    const std::map<std::string, std::string> bodies{
        {"/gateway", R"({"avmp":"1","payState":"1","appPayState":"1","printDebug":"1","cfg":["a","b","sku"]})"},
        {"/serverlist", R"({"a":{"system":{"server_list":[{"id":7,"name":"my server","url":"http://game/"}]}}})"},
        {"loginAccount", R"({"a":{"loginMod":{"loginAccount":{"uid":7001,"token":"session)" + mark +
                             R"(","backurl":"http://back)" + (mark.empty() ? "" : "?" + mark) +
                             R"(","num1":"num1","pftoken":"cGYh)" + mark +
                             R"(","useraccount":"account","gamename":"game"}}}})"},
        {R"("guide":{"login")",
         R"({"a":{"user":{"user":{"uid":7001,"name":"name","level":4,"vip":5,"cash":50,"coin":900,"sex":2,"step":11,
            "regtime":1700,"job":8,"cashbuy":21}},
            "club":{"memberInfo":{"cid":9},"clubInfo":{"id":9,"name":"union"}}}})"},
        {"&package_name=", R"({"errorCode":0,"data":{"prepay_id":"prepay","timestamp":1234,"sign":"sign"}})"},
        {"http://prepay", R"({"data":"data"})"},
        {"&purchase=", R"({"status":0})"},
        {"&cstoken=", R"({"ret":0})"},
        {R"("orderBack")", R"({"s":2})"},  // the gold takes its time
    };
    std::map<std::string, engine::HttpAnswer> answers;
    for (const auto& [piece, body] : bodies) answers[piece] = {200, body};
    return answers;
}

std::span<const PackageEntry> Phone::packages() {
    // Static, because the returned span only points at the entries.
    static constexpr PackageEntry needed[] = {{"sornmvc.popup", initPopup},
                                              {"game.baner", game::baner::init},
                                              {"game.login", game::login::init},
                                              {"game.set", game::set::init},
                                              {"game.charge", game::charge::init}};
    return needed;
}

std::filesystem::path Phone::folder() {
    // The process id keeps test programs that run side by side out of each other's folder, which
    // the destructor deletes.
    static const auto folder = std::filesystem::temp_directory_path() / ("velk_phone_" + toText(getpid()));
    return folder;
}

Texts Phone::words() {
    // A Process that lives only for this call, so no Phone is needed to list the channels.
    const Process process(gameSettings());
    return channels::allWords();
}

Phone::Phone(const std::string& channel, const std::string& mark) : mark_(mark) {
    engine::sendLogTo([this](const std::string& complaint) { complaints_.push_back(complaint); });
    process_.loop.onError = [this](const std::string& error) {
        complaints_.push_back(error);
        reportError(error);
    };
    process_.clock.pretend(1800000000000);
    process_.secrets.keepIn(std::make_unique<Drawer>());
    auto script = std::make_unique<Script>();
    // process_ owns the script after the move; servers only looks at it, so it has to be taken
    // before.
    servers = script.get();
    servers->answers = scenario(mark);
    process_.http = std::move(script);
    const std::pair<const char*, std::string> settings[] = {{"channel", channel},
                                                            {"edition", "ed"},
                                                            {"loginKey", "key"},
                                                            {"receiptKey", "key"},
                                                            {"gonghui", "gonghui"},
                                                            {"prepayUrl", "http://prepay"},
                                                            {"pageHost", "http://pages/"},
                                                            {"notify.alipay", "http://alipay/*"},
                                                            {"notify.weixinPay", "http://weixin/*"}};
    for (const auto& [name, value] : settings) overrideSetting(name, value);

    auto recorder = std::make_unique<Recorder>();
    native = recorder.get();
    // The system comes from the channel's record, so the settings have to be in place by now. The
    // recorder in turn must be in before core_.init(), or calls made there would escape it.
    native->kind = record().system;
    platform().native = std::move(recorder);
    isPrinting = false;
    core_.init();
    watch();
}

Phone::~Phone() {
    EXPECT_EQ(complaints_, Texts());
    // The first log receiver holds this Phone. It is replaced before the Phone goes, and a
    // complaint that comes later fails the test directly.
    engine::sendLogTo([](const std::string& complaint) { ADD_FAILURE() << complaint; });
    remove_all(folder());
    isPrinting = true;
    // start() may have switched this global on, and it would stay on for the next Phone.
    isDev = false;
}

/// Each session anew. Nobody looks, so no screen is built.
void Phone::watch() {
    // The listeners below belong to one session. The wrapped begin() sets up the new one first,
    // and only then can watch() listen to it.
    session().begin = [this, begin = session().begin] {
        begin();
        watch();
    };
    Package package;
    // The tests compare these words: "paid" is the question through orderBack, "poll" the one
    // through orderBack2.
    const auto note = [this](const char* event) { return [this, event] { return events.emplace_back(event); }; };
    package.onCommand(game::set::reGame2.key, note("restart"));
    package.onCommand(game::login::showLogin.key, note("showLogin"));
    package.onCommand(orderBack.key, note("paid"));
    package.onCommand(orderBack2.key, note("poll"));
    package.command(tip, [this](const std::string& text) { events.push_back("tip:" + text); });
    package.command(showPay, [this](const PayChoice& choice) {
        events.emplace_back("choice");
        // Tests pick a way by its index: 0 alipay, 1 weixinPay, 2 otherPay. A way that the channel
        // lacks is an empty function.
        waysToPay = {choice.alipay, choice.weixinPay, choice.otherPay};
    });
    constexpr int first = -1;
    for (const auto view : {game::baner::banerView, game::login::loginView})
        session().views.add<>(
            view.key, [] { return Flow::stop; }, first);
}

// ---- the player

void Phone::wait(double seconds) {
    // Time passes in steps of the loop, not on a real clock, so a test can wait for two hours.
    for (int steps = engine::stepsOf(seconds); steps > 0; --steps) process_.loop.step();
}

void Phone::act(const std::function<void()>& action) { process_.loop.event(action); }

void Phone::start() {
    if (isTalkative) {
        isDev = isPrinting = true;
        Package package;
        initDebug(package);
        for (int press = 0; press < 2; ++press) process_.system.press("Z");
    }
    core_.getServer();
    wait(0.6);  // one channel lets half a second pass
}

void Phone::logIn() {
    // Questions about the device come first, since a channel may hold its login back until they
    // are answered.
    answerDevice();
    // Such a channel has no login of an SDK to answer; the account is handed over as if the player
    // had typed it.
    if (record().first("login")->has("account")) {
        return channel().takeOwnAccount("id", "token" + mark_, "password");
    }
    if (count("login") > 0) answerLast(true, {"id", "token" + mark_, "x4" + mark_, "x5" + mark_, "x6" + mark_});
}

void Phone::enter() {
    act([] { game::baner::initGame(); });
    // Entering can raise new questions about the device, so they are answered again before the
    // loop goes on.
    answerDevice();
    wait(0.1);
}

void Phone::pay(double money) {
    // The buyer is the player logged in at this moment, so a payment before logIn() would not
    // carry the scenario's uid 7001. The 3 is the charge index.
    act([money] { platform().pay({"order", money, 60, "product", 3, sc::user().user.uid}); });
}

// ---- the native side

NativeCallback callbackIn(const NativeCall& call) {
    // The first callback among the arguments, copied out because the list may be a temporary. A
    // call without one gives an empty function, so this also serves as the test in a search.
    for (const auto& argument : call.arguments.value_or(NativeArguments()))
        if (const auto* callback = std::get_if<NativeCallback>(&argument.value)) return *callback;
    return nullptr;
}

void Phone::answer(const std::string& method, const NativeAnswer& values) {
    // Searched from the end, so after two calls of a method the later one is answered. That call
    // must carry a callback.
    const auto call = std::ranges::find(native->calls.rbegin(), native->calls.rend(), method, &NativeCall::method);
    ASSERT_NE(call, native->calls.rend()) << "nobody has called " << method;
    callbackIn (*call)(values);
}

void Phone::answerLast(bool isOk, const Texts& fields) {
    // The latest call with a callback, whatever its name; calls without one, such as the analytics
    // after a payment, are passed over.
    const auto call = std::find_if(native->calls.rbegin(), native->calls.rend(), callbackIn);
    ASSERT_NE(call, native->calls.rend()) << "nobody waits for an answer";
    // Any call but "login" is answered in the form of the "pay" line, the ways of the choice
    // included.
    const auto* line = record().first(call->method == "login" ? "login" : "pay");
    // The answer is built in both forms. For a success with "id" and "token" one is the list of
    // flag, id, token, the other the text success|id|token, with the record's own separator if it
    // names one. Android and records with "split" get the text, the rest the list.
    NativeAnswer values{flagValue(isOk)};
    std::string text = isOk ? "success" : "failed";
    for (const auto& field : fields) {
        values.push_back(textValue(field));
        text += (line->has("split") ? line->option("split") : "|") + field;
    }
    callbackIn (*call)(line->has("split") || native->kind == System::android ? NativeAnswer{textValue(text)} : values);
}

void Phone::answerDevice() {
    // answered_ moves on with each call, so none is answered twice. The size is read anew each
    // time, so calls that an answer brings about get their turn, too.
    for (; answered_ < native->calls.size(); ++answered_) {
        // A copy, since the callback may add to native->calls and so move its elements.
        const NativeCall call = native->calls[answered_];
        if (call.method == "doIdfaInfo") callbackIn(call)({textValue("d1"), textValue("d2"), textValue("d3")});
        if (call.method == "getImei") callbackIn(call)({textValue("d1")});
        if (call.method == "avmpSign") callbackIn(call)({flagValue(true), textValue("sign" + mark_)});
    }
}

std::ptrdiff_t Phone::count(const std::string& method) const {
    return std::ranges::count(native->calls, method, &NativeCall::method);
}

Texts Phone::sent(const std::string& piece) const {
    Texts found;
    for (const auto& request : servers->requests)
        if (holds(request, piece)) found.push_back(request.address + (request.body.empty() ? "" : " " + request.body));
    return found;
}

bool Phone::isWaiting() const { return proxy<PopupProxy>().isWaiting(); }

// Writes a call as one line to compare. With a signature the values stand in their order, as in
// pay(@ #7 #2800); without one they are named, as in adReyunFunc(adType=startPay param1=order). A
// call that has no argument list is its bare name, while an empty list gives name().
std::string written(const NativeCall& call) {
    if (!call.arguments) return call.method;
    Texts values;
    for (const auto& [value, name] : *call.arguments) {
        // Stays for what is neither number nor text, such as a callback. Numbers get a #, so the
        // number 6 differs from the text 6.
        std::string text = "@";
        if (const auto* whole = std::get_if<std::int64_t>(&value)) text = "#" + toText(*whole);
        if (const auto* real = std::get_if<double>(&value)) text = "#" + toText(*real);
        // Empty texts and those with a blank or an equals sign are quoted, or they could not be
        // told from the gaps and names around them.
        if (const auto* words = std::get_if<std::string>(&value))
            text = words->empty() || words->find_first_of(" =") != text.npos ? '"' + *words + '"' : *words;
        values.push_back(call.signature.empty() ? name + "=" + text : text);
    }
    // Named arguments are sorted, so the line does not depend on the order in which they were
    // given.
    if (call.signature.empty()) std::ranges::sort(values);
    std::string all;
    for (const auto& value : values) all += (all.empty() ? "" : " ") + value;
    return call.method + "(" + all + ")";
}
