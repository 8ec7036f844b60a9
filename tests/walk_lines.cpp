// The walks with hasty fingers, and on lines that are slow or lose what they carry.
#include <ranges>
#include <regex>
#include <set>
#include <sstream>
#include "engine/reach.h"
#include "platform/server_info.h"
#include "server/tree.h"
#include "sornmvc/popup.h"
#include "walk/line.h"
#include "walk_runner.h"
#include "wire/prices.h"

// ---- what has become of a tap

namespace {

/// Text by text. A few seconds more or less make no difference.
using Pieces = std::set<std::string>;

struct Way {
    std::string_view name;
    double delay;  // seconds until an answer comes
    enum Second { none, soon, atTheAnswer } second = none;
    bool loses = false;  // each answer once, and he taps again just as the one comes that he has asked for anew
};
constexpr Way once{"a single tap", 0.05}, twice{"a double tap", 0.05, Way::soon},
    lost{"a double tap, whose answers are lost and asked for again", 0.4, Way::soon, true}, slow{"a slow line", 2};
constexpr Way impatient[] = {{"who taps again as the answer comes, after 0.4 seconds,", 0.4, Way::atTheAnswer},
                             {"who taps again as the answer comes, after 0.6 seconds,", 0.6, Way::atTheAnswer},
                             {"who taps again as the answer comes, after 0.8 seconds,", 0.8, Way::atTheAnswer}};

struct Outcome {
    std::string asked;     // "mail.redMails"
    std::string paid{};    // "50" in gold, or "things", or nothing
    std::string sum{};     // of what the server knows of him: his purse, his deeds, his limits
    std::string state{};   // all that. Empty: the same as before
    std::string sight{};   // in the end
    std::string sights{};  // each half second
};

}  // namespace

static constexpr char border = '\x1e';

static std::string reportOf(const Outcome& outcome) {
    return outcome.asked + border + outcome.paid + border + outcome.sum + border + outcome.state + border +
           outcome.sight + border + outcome.sights;
}

static Outcome outcomeOf(const std::optional<std::string>& report) {
    std::istringstream text(report.value_or(""));
    Texts parts;
    for (std::string part; std::getline(text, part, border);) parts.push_back(part);
    parts.resize(6);
    if (!report) return {" nothing more, as the game crashes or hangs, see above", "", "", "unknown"};
    return {parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]};
}

static bool isMoment(const Json& value) {
    constexpr double longAgo = 1500000000, farAhead = 2100000000;
    return value.kind == Json::Kind::number && value.number > longAgo && value.number < farAhead;
}

/// Of what is in it, but for what others say, what he was told, and the time. A copy of a whole state takes far longer.
static std::size_t sumOf(const Json& value) {
    static constexpr std::string_view passing[] = {"chat", "answers", "lastAnswer", "paidAnswers"};
    std::size_t sum = std::hash<std::string_view>()(value.text);
    const auto add = [&](std::size_t part) { sum = sum * 1099511628211 + part; };
    add(static_cast<std::size_t>(value.kind));
    add(std::hash<double>()(isMoment(value) ? 1 : value.number));
    for (std::size_t i = 0; i < value.items.size(); ++i) {
        const std::string_view name = value.names.empty() ? std::string_view() : value.names[i];
        if (std::ranges::count(passing, name) > 0) continue;
        add(std::hash<std::string_view>()(name));
        add(sumOf(value.items[i]));
    }
    return sum;
}

static std::size_t sumOfState(const Client& client) { return sumOf(client.game.stateOf(serverinfo().uid)); }

static constexpr double betweenTaps = 0.15;
static void touch(Point place) {
    auto& finger = process().touches;
    finger.begin(place);
    finger.move(place + Point{1, 1});
    finger.end(place);
}

static void touchAgain(const walk::Hand& hand, const Way& way, Point place) {
    hand.wait(way.second == Way::soon ? betweenTaps : 0.02);
    while (way.second == Way::atTheAnswer && proxy<PopupProxy>().isWaiting()) hand.pass(1);
    touch(place);
}

namespace {
struct Purse {
    explicit Purse(const Json& state) : gold(goldIn(state)) {
        const Json *section = state.find("item"), *list = section ? section->find("itemList") : nullptr;
        for (const Json& thing : list ? list->list() : std::span<const Json>())
            things[server::wholeIn(thing.find("id"))] = server::wholeIn(thing.find("count"));
    }
    std::string paidSince(const Purse& before) const {
        const auto isLess = [&](const auto& thing) {
            const auto left = things.find(thing.first);
            return left == things.end() || left->second < thing.second;
        };
        if (gold < before.gold) return toText(before.gold - gold);
        return std::ranges::any_of(before.things, isLess) ? "things" : "";
    }

    std::int64_t gold;
    std::map<std::int64_t, std::int64_t> things{};  // how many he has of each
};
}  // namespace

/// At what the server knows of him by now, and at what he sees.
static void lookBack(Client& client, Outcome& outcome) {
    outcome.sum = toText(sumOfState(client));
    outcome.state = server::write(client.game.stateOf(serverinfo().uid));
    outcome.sight = walk::Sight().tell();
    for (const auto& complaint : client.complaints()) outcome.sight += "\n  complaint: " + complaint;
}

/// In a copy of the game. `before` is the sum of what the server knew of him.
static Outcome tryOut(Client& client, const Way& way, const std::string& line, bool isWatched, std::size_t before) {
    constexpr double glance = 0.5, untilAsked = 1.5;
    auto& hand = client.console.hand;
    const Purse purse(client.game.stateOf(serverinfo().uid));
    Outcome outcome;
    Point place{};
    std::int64_t start = process().clock.step();
    if (way.second != Way::none) hand.slide = {25, 0};
    hand.tapped = [&](Point tapped) {
        place = tapped;
        start = process().clock.step();
        if (way.second != Way::none) touchAgain(hand, way, place);
    };
    bool hasRepeated = false;
    std::set<std::string> heard;
    client.line->delay = engine::stepsOf(way.delay);
    client.line->spoil = [&, usual = client.line->spoil](const auto& request, auto& answer) {
        usual(request, answer);
        outcome.asked += " " + client.game.actionOf(server::questionOf(request));
        if (way.loses && heard.insert(request.address + request.body).second) answer = {};
    };
    try {
        client.console.play(line);
    } catch (const walk::Stuck&) {  // the straight run says why
    }
    const auto isEarly = [&](double seconds) { return process().clock.step() < start + engine::stepsOf(seconds); };
    while (isEarly(untilAsked) || (isEarly(isWatched ? 30 : 6) && (client.line->isBusy() || !outcome.asked.empty()))) {
        hand.wait(glance);
        if (isWatched) outcome.sights += walk::Sight().tell();
        const walk::Sign again{"确定", walk::Sign::front};
        if (proxy<PopupProxy>().reconnects == 0 || !hand.canTap(again)) continue;
        touch(*walk::Sight().aim(walk::Sight().find(again)[0]));
        if (std::exchange(hasRepeated, true)) continue;
        hand.wait(betweenTaps);
        while (client.line->isBusy()) hand.wait(betweenTaps);
        touch(place);
    }
    if (outcome.asked.empty() || sumOfState(client) == before) return {outcome.asked};
    outcome.paid = Purse(client.game.stateOf(serverinfo().uid)).paidSince(purse);
    lookBack(client, outcome);
    return outcome;
}

static Outcome outcomeOf(Client& client, const Way& way, const std::string& line, bool isWatched = false) {
    const auto before = sumOfState(client);  // here its pages are at hand
    const Copy copy;
    if (copy.isThis()) copy.end(reportOf(tryOut(client, way, line, isWatched, before)));
    return outcomeOf(copy.report());
}

// ---- what differs

/// What time or chance make different, wherever it stands.
static constexpr std::string_view differAnyway[] = {
    "chat.",                       // others talk on
    "notes.nobleVIP.hiddenUntil",  // a moment in a hundred years
    "notes.answers",               // what he was told, with the times of it
    "notes.lastAnswer",
    "notes.paidAnswers",
    "notes.guide.lastName",  // drawn by lot
    "txtReg_account",
    "=qe",  // the title screen makes up a name from the clock
};

static bool differsAnyway(const std::string& piece) {
    return std::ranges::any_of(differAnyway, [&](auto part) { return piece.find(part) != piece.npos; });
}

static void listValues(const Json& value, const std::string& path, Pieces& values) {
    if (!value.isContainer()) values.insert(path + " = " + (isMoment(value) ? "a moment" : server::write(value)));
    for (std::size_t i = 0; i < value.items.size(); ++i) {
        const Json* id = value.items[i].find("id");
        const std::string name = !value.names.empty() ? value.names[i] : id ? server::write(*id) : "#" + toText(i);
        listValues(value.items[i], path.empty() ? name : path + "." + name, values);
    }
}

static Pieces valuesIn(const std::string& state) {
    Pieces values;
    if (const auto whole = Json::parse(state)) listValues(*whole, "", values);
    return values;
}

static Pieces sightsIn(const std::string& told) {
    static const std::regex title(R"(^ *(shown|to tap|to read): *)"), blurred(R"(\d+(:\d\d)+|\d+s\b| ×\d+$| +$|^ +)");
    Pieces pieces, sights;
    std::string piece;
    for (const char c : told + "\n")
        if (c != '|' && c != '\n') piece += c;
        else pieces.insert(std::exchange(piece, ""));
    for (const auto& one : pieces) sights.insert(std::regex_replace(std::regex_replace(one, title, ""), blurred, ""));
    return sights;
}

static std::string onlyIn(const Pieces& some, const Pieces& others, const std::string& title) {
    constexpr std::size_t most = 8;
    Texts own;
    std::ranges::set_difference(some, others, std::back_inserter(own));
    std::erase_if(own, differsAnyway);
    std::string told;
    for (const auto& piece : own | std::views::take(most)) told += "\n    " + title + piece;
    return told;
}

static std::string changeOfState(const Outcome& usual, const Outcome& now) {
    if (usual.sum == now.sum && usual.state.empty() == now.state.empty()) return "";
    if (usual.state.empty() || now.state.empty()) return now.state.empty() ? " in vain" : ", and should do so in vain";
    const Pieces before = valuesIn(usual.state), after = valuesIn(now.state);
    return onlyIn(before, after, "no longer ") + onlyIn(after, before, "but ");
}

/// What one of them shows in the end the other has to show at some time, since movements may take long.
static std::string changeOfSight(Client& client, const std::string& line) {
    const Outcome usual = outcomeOf(client, once, line, true), now = outcomeOf(client, slow, line, true);
    return onlyIn(sightsIn(usual.sight), sightsIn(now.sights), "never ") +
           onlyIn(sightsIn(now.sight), sightsIn(usual.sights), "but ");
}

// ---- each tap

/// Has a count of his fallen by one of these? Silver may, and what stands in a list is no purse.
static bool hasFallen(const Json& before, const Json& after, const std::set<double>& prices) {
    if (before.kind == Json::Kind::number) return prices.contains(before.number - after.number);
    for (std::size_t i = 0; i < before.names.size(); ++i) {
        const Json* const now = after.find(before.names[i]);
        if (now && before.names[i] != "user" && hasFallen(before.items[i], *now, prices)) return true;
    }
    return false;
}

/// Each event keeps its own points, so they are known by the prices that the state tells.
static bool paysPoints(const Client& client, const Outcome& outcome) {
    constexpr std::int64_t least = 10;  // by less all sorts of counts fall
    std::set<double> prices;
    eachPrice([&](const Shape::Field& field, std::int64_t number) {
        if (field.name != "id" && number >= least) prices.insert(static_cast<double>(number));
    });
    const auto now = Json::parse(outcome.state);
    return now && hasFallen(client.game.stateOf(serverinfo().uid), *now, prices);
}

/// Who only looks pays nothing, however often he taps. What a view asks for at a price is tried once.
static std::string tryAll(Client& client, const std::string& line, std::set<std::string>& tried) {
    const Outcome hasty = outcomeOf(client, twice, line);
    if (hasty.state.empty()) return "";
    if (!tried.insert(std::string(walk::topView()) + hasty.asked + " " + hasty.paid).second) return "";

    std::string trouble;
    const Outcome usual = outcomeOf(client, slow, line);
    const auto tell = [&](const Way& way, const Outcome& now, const std::string& change) {
        if (!change.empty()) trouble += "\n  " + std::string(way.name) + " asks" + now.asked + change;
    };
    const Outcome repeated = outcomeOf(client, lost, line);
    const bool looksSame = usual.sight == hasty.sight || sightsIn(usual.sight) == sightsIn(hasty.sight);
    tell(twice, hasty, changeOfState(usual, hasty));
    tell(lost, repeated, changeOfState(usual, repeated));
    tell(slow, usual, looksSame ? "" : changeOfSight(client, line));
    if (usual.paid.empty() && !paysPoints(client, usual)) return trouble;  // in rhythm he may take all that is free
    const Way& way = impatient[std::hash<std::string>()(line) % std::size(impatient)];  // all three would take long
    const Outcome again = outcomeOf(client, way, line);
    tell(way, again, changeOfState(usual, again));
    std::int64_t paid = 0;
    if (fromText(usual.paid, paid)) trouble += playDearer(client, line, paid);
    return trouble;
}

/// A copy of the game asks him whether to leave, as the back key does wherever he is, and he says no twice.
static std::string refuseTwice(Client& client) {
    const Copy copy;
    if (!copy.isThis()) return copy.report().value_or("\n  the game crashes or hangs as he is asked whether to leave");
    std::string trouble;
    auto& hand = client.console.hand;
    hand.tapped = [&](Point place) {
        hand.wait(betweenTaps);
        const Node behind = engine::reachedAt(place);
        auto& finger = process().touches;
        finger.begin(place);
        if (std::ranges::count(finger.followers(), behind) > 0)
            trouble = "\n  who taps 取消 twice when he is asked whether to leave hits " + walk::captionOf(behind);
    };
    try {
        client.console.play("do exitGame");
        hand.tap({"取消", walk::Sign::front});
    } catch (const walk::Stuck& stuck) {
        trouble = std::string("\n  ") + stuck.what();
    }
    copy.end(trouble);
}

/// A sign for each line: can a second touch do harm? Only if the first changes what the server knows of him, or brings
/// another view with something to tap beneath his finger. One copy of the game tells it of the whole road.
static std::string chancesOf(Client& client, const Road& road) {
    const Copy copy;
    if (!copy.isThis()) return copy.report().value_or("");
    std::string chances, view;
    bool isOther = false;
    auto& hand = client.console.hand;
    hand.tapped = [&](Point place) {
        hand.wait(betweenTaps);
        isOther = walk::topView() != view && std::ranges::count(walk::Sight().controls(), engine::reachedAt(place)) > 0;
    };
    auto known = sumOfState(client);
    for (const Road::Step& step : road.steps) {
        view = walk::topView();
        isOther = false;
        try {
            client.console.play(step.line);
        } catch (const walk::Stuck&) {
        }
        const auto before = std::exchange(known, sumOfState(client));
        chances += isOther || known != before ? '+' : '-';
    }
    copy.end(chances);
}

static Texts playHastily(const std::vector<Road>& roads) {
    static std::set<std::string> tried, views;  // in other walks, too
    Texts failures;
    for (const Road& road : roads) {
        Client client(road.start);
        client.console.shoot = [](const auto&) {};
        std::string chances = chancesOf(client, road);
        chances.resize(road.steps.size(), '+');
        for (std::size_t i = 0; i < chances.size(); ++i) {
            const auto& [place, line] = road.steps[i];
            const bool isNew = chances[i] == '+' && walk::Line(line).take("tap") &&
                               tried.insert(std::string(walk::topView()) + line).second;
            std::string trouble = isNew ? tryAll(client, line, tried) : "";
            try {
                client.console.play(line);
            } catch (const walk::Stuck&) {  // the straight run says why
            }
            if (views.emplace(walk::topView()).second) trouble += refuseTwice(client);
            if (!trouble.empty()) failures.push_back(place + ": " + line + trouble);
        }
        client.complaints();
    }
    return failures;
}

// ---- slow

/// He waits while the game does, and then has a look at what has come. What a walk does from outside, such as `given`,
/// it does between two questions.
static void awaitAnswers(const Client& client, const std::string& line) {
    static constexpr std::string_view ofPlayer[] = {"tap",   "hold", "drag", "type", "clear",
                                                    "press", "sees", "wait", "shot"};
    const auto isWord = [&](std::string_view word) { return walk::Line(line).take(word); };
    const bool isHis = std::ranges::any_of(ofPlayer, isWord);
    const auto mustWait = [&] { return isHis ? proxy<PopupProxy>().isWaiting() : client.line->isBusy(); };
    const auto& hand = client.console.hand;
    if (!mustWait()) return;
    for (int steps = engine::stepsOf(60); mustWait() && steps > 0; --steps) hand.pass(1);
    hand.wait(0.5);
}

static Texts playSlowly(const std::vector<Road>& roads) {
    Texts failures;
    for (const Road& road : roads) {
        Client client(road.start);
        client.console.shoot = [](const auto&) {};
        client.line->delay = engine::stepsOf(slow.delay);
        client.console.hand.patience += slow.delay;
        for (const auto& [place, line] : road.steps) {
            std::string trouble;
            awaitAnswers(client, line);
            try {
                client.console.play(line);
            } catch (const walk::Stuck& stuck) {
                trouble = std::string("\n  ") + stuck.what();
            }
            const bool isStuck = !trouble.empty();
            for (const auto& complaint : client.complaints()) trouble += "\n  complaint: " + complaint;
            if (!trouble.empty()) failures.push_back(place + ": " + line + trouble);
            if (isStuck) break;
        }
    }
    return failures;
}

static bool addSuites() {
    addWalkTests("WalkSlow", playSlowly);
    addWalkTests("WalkHasty", playHastily);
    return true;
}

[[maybe_unused]] static const bool areAdded = addSuites();
