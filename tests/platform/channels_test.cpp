// Every channel is walked through the scenario of expected_calls.txt.
#include <algorithm>
#include <fstream>
#include <regex>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/codec.h"
#include "game/baner/baner.h"
#include "platform/payment.h"
#include "platform/phone.h"
#include "platform/record_line.h"
#include "platform/values.h"

namespace {

using channels::piecesOf;
using Phases = std::map<std::string, Texts>;  // also "flags" and "class"

/// Marks may stand anywhere in a line, so they go to its end.
void order(Phases& phases) {
    // Both sides of the comparison pass through here, the expectations and what a walk has heard,
    // so the place of a mark cannot make them differ.
    for (auto& [phase, events] : phases) {
        // The calls keep their order, as the partition is stable, and what it returns are the
        // marks behind them. In "flags" and "reports" the condition fails for all entries, so
        // these lists are sorted as a whole.
        const auto marks = std::ranges::stable_partition(events, [&](const std::string& event) {
            return phase != "flags" && phase != "reports" && event != "wait" && event != "tip" && event != "paid" &&
                   event != "polls";
        });
        std::ranges::sort(marks);
    }
    // An empty phase counts as none at all. A phase written as "-" therefore vanishes here.
    std::erase_if(phases, [](const auto& phase) { return phase.second.empty(); });
}

// ---- what is expected

/// As `written` has it.
std::string tidied(std::string_view call, bool isIos) {
    // Calls without a bracket stay as they are, and so do Android calls other than loginAccount,
    // because there the order of the arguments matters.
    const auto open = call.find('(');
    if (open == call.npos || !(isIos || call.starts_with("loginAccount"))) return std::string(call);
    // Entries are kept by the name before "=", so a later one replaces an earlier one and "-name"
    // removes it: f(a=1 b=2 a=3 -b) becomes f(a=3). This lets a line change what a let has brought
    // in.
    std::map<std::string, std::string> byKey;
    for (const auto entry : piecesOf(call.substr(open + 1, call.size() - open - 2), ' ')) {
        if (entry[0] == '-') byKey.erase(std::string(entry.substr(1)));
        else if (entry == "@") byKey["callback"] = "callback=@";
        else byKey[std::string(entry.substr(0, entry.find('=')))] = entry;
    }
    Texts entries;
    for (const auto& [key, entry] : byKey) entries.push_back(entry);
    // The map is ordered by name, the result by whole entry. Names a and a1 show the difference:
    // "a1=" sorts before "a=", since the digit comes before the equals sign.
    std::ranges::sort(entries);
    std::string all;
    for (const auto& entry : entries) all += (all.empty() ? "" : " ") + entry;
    return std::string(call.substr(0, open + 1)) + all + ")";
}

// Reads line by line; a phase line belongs to the channel named last. A reference to another
// channel takes what has been read of it so far, so the order of the lines in the file matters.
std::map<std::string, Phases> readExpectations() {
    std::map<std::string, Phases> all;
    std::map<std::string, std::string> lets;
    // Returns a copy, so what is changed afterwards in the new channel leaves its model alone.
    const auto higherUp = [&all](std::string_view word) {
        EXPECT_TRUE(all.contains(std::string(word))) << word << " does not stand higher up";
        return all[std::string(word)];
    };
    std::ifstream file("tests/platform/expected_calls.txt");
    const std::regex let(R"(\$(\w+))");
    std::string word;
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        // Each round replaces one $name and searches again, since the replacement invalidates the
        // match. A name without a let above it makes at() throw. The let lines pass through here
        // as well, so their values are stored already expanded.
        for (std::smatch use; std::regex_search(line, use, let);)
            line.replace(use.position(), use.length(), lets.at(use[1]));
        // The words are views into the line, which must stay unchanged from here on. The let below
        // relies on it: it finds its value by the distance of the third word from the start of the
        // line, and so keeps the spaces within.
        const auto words = piecesOf(line, ' ');
        const std::string first(words.at(0)), second(words.at(1));
        if (first == "let") {
            lets[second] = line.substr(words.at(2).data() - line.data());
        } else if (first == "channel") {
            word = second;
            EXPECT_FALSE(all.contains(word)) << word << " stands there twice";
            // In "channel b as a ad" the flags begin at the fifth word, in "channel b ad" at the
            // third.
            const bool hasModel = words.size() > 3 && words[2] == "as";
            Phases& phases = all[word] = hasModel ? higherUp(words[3]) : Phases();
            std::string name = "Platform" + std::string(1, static_cast<char>(std::toupper(word[0]))) + word.substr(1);
            // Flags and class are not taken over from the model; they are set anew from this line.
            // Without class= the word oppo gives PlatformOppo.
            phases["flags"] = {};
            for (const auto flag : std::span(words).subspan(hasModel ? 4 : 2)) {
                if (flag.starts_with("class=")) name = flag.substr(6);
                else phases["flags"].emplace_back(flag);
            }
            phases["class"] = {word.starts_with("appstore") ? "AppController" : "com/game/platform/" + name};
        } else {
            // "login as a" takes that one phase from channel a, "login -" clears one that came
            // from the model. Otherwise the old events are replaced, not added to.
            Texts& events = all[word][first] = second == "as" ? higherUp(words.at(2))[first] : Texts();
            if (second == "as" || second == "-") continue;
            for (const auto event : std::span(words).subspan(1))
                events.push_back(tidied(event, word.starts_with("appstore")));
        }
    }
    for (auto& [name, phases] : all) order(phases);
    return all;
}

// ---- what happens

/// With NOW and RANK in place of what they stand for.
std::string withNames(std::string text) {
    const std::string rank(conf().officer.find(4)->name);
    for (const auto& [value, name] : {std::pair(toText(process().clock.second()), "NOW"), {rank, "RANK"}})
        for (std::size_t at; (at = text.find(value)) != text.npos;) text.replace(at, value.size(), name);
    return text;
}

/// The game login, written like a native call.
std::string writtenLogin(const std::string& body) {
    // The names and items of the record run in parallel. A signed value is known by its raw and
    // sign texts and becomes the word "signed", so its content is not compared. Numbers stay
    // numbers, everything else goes as text.
    const Json request = Json::parse(body).value();
    const Json& fields = *request.find("login")->find("loginAccount");
    NativeArguments arguments;
    for (std::size_t i = 0; i < fields.names.size(); ++i) {
        const Json& value = fields.items[i];
        const bool isSigned = textIn(value, "raw").starts_with("uid=") && textIn(value, "sign").starts_with("sign");
        if (value.kind == Json::Kind::number) arguments.push_back({value.number, fields.names[i]});
        else arguments.push_back({isSigned ? "signed" : textOf(value), fields.names[i]});
    }
    return withNames(written({"", "loginAccount", arguments}));
}

// The JNI signature that fits the arguments: a text and a number give (Ljava/lang/String;I)V.
// Whatever is not a text counts as an int.
std::string signatureOf(const NativeCall& call) {
    std::string letters;
    for (const auto& argument : call.arguments.value())
        letters += std::holds_alternative<std::string>(argument.value) ? "Ljava/lang/String;" : "I";
    return "(" + letters + ")V";
}

// Sorts what a phone does into phases. The hooks set in the constructor hold this object, so the
// phone must make no calls or requests once the walk is gone.
class Walk {
public:
    explicit Walk(Phone& phone) : phone_(phone) {
        phone.native->onCall = [this](const NativeCall& call) { hear(call); };
        phone.servers->onRequest = [this](const auto& request) {
            if (request.body.starts_with(R"({"login":{"loginAccount")"))
                phone_.events.push_back(writtenLogin(request.body));
            if (request.body.starts_with(R"({"guide":{"login")")) phone_.events.emplace_back("go");
        };
        // The answer to the guide login divides the entry in two: what follows it belongs to
        // "entered". Later entries run outside "enter" and are not divided.
        phone.servers->onAnswer = [this](const auto& request) {
            if (phase_ == "enter" && request.body.starts_with(R"({"guide":{"login")")) begin("entered");
        };
    }

    // The phase is empty at first, so the events of the first start are dropped, though hear()
    // already checks its calls and notes their classes. The steps build on each other: every way
    // of leaving needs the login that comeBack() has restored before it.
    Phases run(const std::string& mark = "") {
        phone_.start();
        phone_.logIn();  // the first start lets no lock or indicator stand in the way
        logIn();
        begin("enter");
        phone_.enter();
        begin("");
        EXPECT_TRUE(phone_.native->fails || !proxy<game::baner::BanerProxy>().isInBaner) << "he has not come in";
        report();
        pay(mark);
        begin("exit");
        if (channel().isSdkExit) phone_.act([] { game::baner::exitGame(); });
        leave("sdkSwitch", [] { floatSwitchAccount("logout"); });
        comeBack(true);
        leave("logout", [] { channel().doLogout(); });
        comeBack(false);
        leave("switch", [] { channel().doSwitchAccount(); });
        comeBack(false);

        // Read at the end, since the last three depend on calls counted over the whole walk.
        const std::pair<const char*, bool> flags[] = {
            {"isSdkExit", channel().isSdkExit},          {"bySdkLogout", channel().bySdkLogout},
            {"notSdkPayBack", channel().notSdkPayBack},  {"ad", phone_.count("adReyunFunc") > 0},
            {"game", phone_.count("gameReyunFunc") > 0}, {"td", phone_.count("tdFunc") > 0}};
        for (const auto& [flag, isSet] : flags)
            if (isSet) phases_["flags"].emplace_back(flag);
        order(phases_);
        return phases_;
    }

private:
    /// What has happened so far belongs to the phase before.
    void begin(const std::string& phase) {
        // Marks are kept in "login" and "pay" alone, and once per phase, so two polls and two tips
        // give one of each. "paid" is not among them and counts every time. With no phase open,
        // everything heard is thrown away.
        const bool hasMarks = phase_ == "login" || phase_ == "pay";
        for (std::string event : phone_.heard()) {
            if (event.starts_with("tip:")) event = "tip";
            if (event == "poll") event = "polls";
            const bool isMark = event == "tip" || event == "polls" || event == "wait";
            if (phase_.empty() || (isMark && (!hasMarks || std::ranges::count(phases_[phase_], event) > 0))) continue;
            phases_[phase_].push_back(event);
        }
        phase_ = phase;
    }

    // Classes and signatures are checked for all calls, also outside the phases. The calls left
    // out below show up as flags in run(). "wait" says that the indicator was up when the call was
    // made.
    void hear(const NativeCall& call) {
        if (std::ranges::count(phases_["class"], call.className) == 0) phases_["class"].push_back(call.className);
        EXPECT_EQ(call.signature, phone_.native->kind == System::android ? signatureOf(call) : "") << call.method;
        if (call.method.ends_with("ReyunFunc") || call.method == "tdFunc") return;
        if (phone_.isWaiting()) phone_.events.emplace_back("wait");
        phone_.events.push_back(withNames(written(call)));
    }

    void logIn() {
        begin("init");
        phone_.act([] { channel().initSDK(); });
        begin("login");
        phone_.act([] { channel().doLogin(); });
        // Some channels call a little later than doLogin(). The pause brings such a call into this
        // phase before it is answered.
        phone_.wait(0.6);
        phone_.logIn();
    }

    // Notes merely which actions lead to a call, by comparing the number of calls. The calls
    // themselves fall outside the phases.
    void report() {
        for (const char* action : {"createRole", "levelUp", "other"}) {
            const auto before = phone_.native->calls.size();
            phone_.act([action] { channel().doSubmitGameInfo(action); });
            if (phone_.native->calls.size() > before) phases_["reports"].emplace_back(action);
        }
    }

    void pay(const std::string& mark) {
        const OrderPoll screen;
        begin("pay");
        const auto before = std::ssize(phone_.native->calls);
        phone_.pay();
        if (!phone_.waysToPay.empty()) phone_.act(phone_.waysToPay[0]);
        phone_.wait(0.1);
        // Looks only at calls made since the payment began, so a callback from the login does not
        // cause an answer here.
        if (std::any_of(phone_.native->calls.begin() + before, phone_.native->calls.end(), callbackIn))
            phone_.answerLast(true, {"x2" + mark, "x3" + mark, "x4", "x5"});
        phone_.wait(2);
        EXPECT_FALSE(phone_.isWaiting()) << "after the payment";
        begin("");
        // This answer comes after the phase is closed, so what it sets off is not compared.
        if (phone_.count("gameLogin") > 0) phone_.answer("gameLogin", {flagValue(true), textValue("late" + mark)});
        phone_.wait(0.1);
    }

    void leave(const std::string& phase, const std::function<void()>& action) {
        // Lets pending steps finish while the phase before is still open.
        phone_.wait(0.05);
        begin(phase);
        phone_.act(action);
        // After a restart the new session would soon make calls of its own, which do not belong to
        // this phase.
        if (std::ranges::count(phone_.events, "restart") == 0) phone_.wait(1);
        begin("");
    }

    // Runs with no phase open, so the calls of the new login are not counted again.
    void comeBack(bool enters) {
        phone_.act([] { session().restart(); });
        phone_.wait(0.6);
        phone_.logIn();
        if (enters) phone_.enter();
    }

    Phone& phone_;
    std::string phase_;
    Phases phases_;
};

TEST(Channels, AllMakeTheCallsThatAreExpected) {
    auto expected = readExpectations();
    const Texts words = Phone::words();
    EXPECT_EQ(std::set(words.begin(), words.end()).size(), 246U);
    for (const std::string& word : words) {
        SCOPED_TRACE("channel " + word);
        Phone phone(word);
        Phases found = Walk(phone).run();
        EXPECT_FALSE(phone.isWaiting());
        // Taken out of the map, so that what is left at the end are entries without a channel.
        auto wanted = expected.extract(word);
        EXPECT_TRUE(wanted) << word << " has no entry in expected_calls.txt";
        if (!wanted) continue;
        // Gives both sides the same phases. One that was found but is not in the file is compared
        // with an empty list and fails, instead of being passed over.
        for (const auto& [phase, events] : found) wanted.mapped()[phase];
        for (const auto& [phase, events] : wanted.mapped()) EXPECT_EQ(found[phase], events) << word << " " << phase;
    }
    for (const auto& [word, phases] : expected) ADD_FAILURE() << "there is no channel " << word;
}

/// With the developer's view of the line switched on, and once more with every native call failing.
TEST(Channels, NoneTellsASecret) {
    // The mark is part of the values that the phone and the walk hand in, so wherever it turns up
    // in the output, a value has leaked.
    const std::string mark = "SECRET";
    const std::string noSecret = R"("channel_code":"x4)" + mark;  // it only names the channel
    const std::string tokenAsOpenid = engine::toBase64("id");     // appstorerovfal takes the first value for its token
    for (const std::string& word : Phone::words())
        for (const bool fails : {false, true}) {
            Phone phone(word, mark);
            phone.native->fails = fails;
            phone.isTalkative = true;
            testing::internal::CaptureStdout();
            Walk(phone).run(mark);
            std::string told = testing::internal::GetCapturedStdout();
            // Complaints are allowed only where calls fail, and they are searched as well, like
            // the reports sent to the server.
            for (const std::string& line : phone.complaints()) {
                EXPECT_TRUE(fails && line.starts_with("native call error:")) << word << ": " << line;
                told += line;
            }
            for (const std::string& report : phone.sent("front_log")) told += report;
            // Cuts out just this one harmless field; the mark in any other place is still found.
            for (std::size_t at; (at = told.find(noSecret)) != told.npos;) told.erase(at, noSecret.size());
            for (const std::string& secret : {mark, engine::md5("password"), tokenAsOpenid})
                EXPECT_EQ(told.find(secret), told.npos) << word << " tells " << told;
            // Guards against passing for the wrong reason: an empty log would hold no secret
            // either.
            EXPECT_TRUE(fails || told.find("loginAccount") != told.npos) << word << ": the test sees no log";
            EXPECT_FALSE(phone.isWaiting()) << word;
        }
}

}  // namespace
