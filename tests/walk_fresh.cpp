// An open screen tells the same as one that is opened anew. In a copy of the game both stand above each other.
#include <cstdlib>
#include <ctime>
#include <ranges>
#include <regex>
#include "platform/payment.h"
#include "sornmvc/bindings.h"
#include "sornmvc/here.h"
#include "walk/line.h"
#include "walk_runner.h"

namespace {

/// What may differ, and why.
struct Exception {
    std::regex viewAndText;  // "game.mail.MailView title=信函"
    std::string_view why;
};
const Exception exceptions[] = {
    {std::regex(" txt[12]="), "one line after the other passes by"},
    {std::regex("(CashCow|Lantern|NewYear|Palace)View text="), "people speak now and then"},
    {std::regex(" =点击任意位置继续$"), "it is asked for once somebody has spoken"},
    {std::regex("Union(Elite|kill)Reward (line|name)="), "the log behind it runs on"},
    {std::regex("task.TaskView "), "claimed tasks keep their places until it opens again"},
    {std::regex("(CreateRole|ReName)View (input|nameField)?="), "a name is proposed by lot"},
    {std::regex("(\\.FightView|FightEnemyView|FightViewPopup) "), "a battle begins anew"},
    {std::regex("GovernmentFightView "), "a debate begins anew"},
};

using Pieces = std::multiset<std::string>;

/// At one moment. A fresh one may show another tab, and lacks what the player has typed.
struct Reading {
    Pieces open{}, anew{};
};

/// The view in front once more. It covers the one that stands open.
class Anew {
public:
    Anew() {
        const auto& shown = session().shown();
        const Session::Made made = &view_;
        const void* const address = &made;
        session().event([&] {
            std::ranges::find(shown, walk::topView(), &Session::Shown::key)->make(&address);
            view_->enterStage();
        });
    }
    ~Anew() {
        session().event([this] {
            view_->end();
            view_->timers.clear();
            view_->leaveStage();
        });
    }

private:
    std::unique_ptr<Mediator> view_{};
};

}  // namespace

// ---- what happens beneath an open screen

static void buyGold(Client& client) {
    for (const char* line :
         {"given user.user.coin 87654321", "given user.user.food 76543210", "given user.user.army 65432109",
          R"(given notes.charge.bills [{"id":1,"bill":"a","price":30}])"})
        client.console.play(line);
    session().event([] { orderBack2({.id = "1"}); });
}

static void reachMidnight(Client& client) {
    const auto& clock = process().clock;
    const auto date = clock.dateOf(clock.second());
    const int left = 86400 - (date.hour * 60 + date.minute) * 60 - date.second;
    process().clock.pretend(clock.milliseconds() + (left - 2) * 1000);
    client.console.hand.wait(4);
}

constexpr struct {
    std::string_view name;
    void (*happen)(Client&);
} changes[] = {{"a purchase, and other silver, grain and soldiers", buyGold}, {"midnight", reachMidnight}};

// ---- what there is to read

constexpr std::string_view betweenSights = "\x1e";

/// As `Sight::tell` says it: "name=甲 | value=5 ×2".
static std::string readSoon(const Client& client) {
    constexpr double settling = 1.5;
    constexpr std::string_view title = "to read: ";
    client.console.hand.wait(settling);
    const std::string told = walk::Sight().tell();
    const auto start = told.find(title);
    return (start == told.npos ? "" : told.substr(start + title.size())) + std::string(betweenSights);
}

/// The same twice if something else has come up, or a movement comes first.
static std::string readBoth(const Client& client, const std::string& view) {
    const std::string open = readSoon(client);
    const auto isAtRest = [&] {
        const auto* panel = dynamic_cast<const PanelUI*>(frontView());
        constexpr int known = 2;  // to the view, and here
        return walk::topView() == view && !walk::Sight().isOverlaid() && panel && panel->moves().use_count() <= known;
    };
    if (!isAtRest()) return open + open;
    const Anew anew;
    const std::string fresh = readSoon(client);
    return open + (isAtRest() ? fresh : open);
}

/// Without what only time changes.
static Pieces piecesOf(std::string_view view, std::string_view told) {
    static const std::regex times(R"(\d+(:\d\d)+|\d+秒|刚刚|\d+(分钟|小时|天)前)"), often(R"( ×(\d+)$)");
    Pieces pieces;
    for (const auto part : std::views::split(told, std::string_view(" | "))) {
        std::string piece(part.begin(), part.end());
        std::smatch count;
        const int copies = std::regex_search(piece, count, often) ? std::stoi(count[1]) : 1;
        piece = std::regex_replace(std::regex_replace(piece, often, ""), times, "");
        const bool isExcused = std::ranges::any_of(exceptions, [&](const Exception& one) {
            return std::regex_search(std::string(view) + " " + piece, one.viewAndText);
        });
        for (int copy = 0; copy < copies && !isExcused; ++copy) pieces.insert(piece);
    }
    return pieces;
}

/// First as things are, then after each change, if they are asked for. None if the game has crashed or hangs.
static std::vector<Reading> readInCopy(Client& client, const std::string& view, bool withChanges) {
    const Copy copy;
    if (copy.isThis()) {
        std::string told = readBoth(client, view);
        for (const auto& change : changes) {
            if (!withChanges) break;
            change.happen(client);
            told += readBoth(client, view);
        }
        copy.end(told);
    }
    std::vector<Reading> readings;
    Pieces open;
    const std::string told = copy.report().value_or("");
    for (bool isOpen = true; const auto sight : std::views::split(told, betweenSights)) {
        const Pieces pieces = piecesOf(view, {sight.begin(), sight.end()});
        if (isOpen) open = pieces;
        else readings.push_back({open, pieces});
        isOpen = !isOpen;
    }
    return readings;
}

// ---- what is old

static std::string difference(const Reading& reading) {
    std::string told;
    const auto tell = [&](const Pieces& some, const Pieces& others, const char* title) {
        constexpr std::size_t most = 4;
        Texts own;
        std::ranges::set_difference(some, others, std::back_inserter(own));
        for (const auto& piece : own | std::views::take(most)) told += std::string("\n    ") + title + piece;
    };
    tell(reading.open, reading.anew, "it says ");
    tell(reading.anew, reading.open, "anew it says ");
    return told;
}

/// What a fresh view no longer says, and the open one still does. The player's own choices don't count.
static std::string oldWords(const Pieces& before, const Reading& reading) {
    std::string told;
    const auto& [open, anew] = reading;
    for (auto piece = open.begin(); piece != open.end(); piece = open.upper_bound(*piece)) {
        const auto now = anew.count(*piece);
        if (open.count(*piece) > now && before.count(*piece) > now) told += "\n    it still says " + *piece;
    }
    return told;
}

/// One that tells the same as a fresh one has to do so afterwards, too.
static std::string oldAfterChanges(const std::vector<Reading>& readings) {
    std::string told;
    const Reading& first = readings.front();
    for (std::size_t i = 0; i < std::size(changes); ++i) {
        const Reading& now = readings[i + 1];
        const std::string found = first.open == first.anew ? difference(now) : oldWords(first.anew, now);
        if (!found.empty()) told += "\n  after " + std::string(changes[i].name) + ":" + found;
    }
    return told;
}

namespace {

/// Each view meets the changes once, and is looked at after each line that has changed the state beneath it, unless
/// the same actions have done so before.
class Freshness {
public:
    std::string lookAt(Client& client, const std::string& news) {
        const std::string view(walk::topView());
        if (view != std::exchange(view_, view)) before_.reset();
        if (view.empty() || walk::Sight().isOverlaid()) return "";
        static std::set<std::string> known;
        if (before_ && (news.empty() || !known.insert(view + news).second)) return "";
        const bool isNew = known.insert(view).second;
        const auto readings = readInCopy(client, view, isNew);
        if (readings.size() != (isNew ? 1 + std::size(changes) : 1)) return "\n  the game crashes or hangs, see above";
        std::string found = before_ ? oldWords(*before_, readings[0]) : "";
        if (isNew) found += oldAfterChanges(readings);
        before_ = readings[0].anew;
        return found.empty() ? "" : "\n  " + view + " is old:" + found;
    }

private:
    std::string view_{};
    std::optional<Pieces> before_{};  // what a fresh one said the last time
};

}  // namespace

Texts playFresh(const std::vector<Road>& roads) {
    ::setenv("TZ", "UTC-8", 1);  // as the game's clock has it: the stand-in's days are the device's
    ::tzset();
    Texts failures;
    for (const Road& road : roads) {
        Client client(road.start);
        client.console.shoot = [](const auto&) {};
        std::string asked;
        client.console.overhear = [&asked](const std::string& action, const auto&) { asked += " " + action; };
        bool hasChanged = false;
        Freshness freshness;
        for (const auto& [place, line] : road.steps) {
            Owner ear;  // a line may restart the game
            proxy<Bindings>().onChange(ear, [&hasChanged] { hasChanged = true; });
            try {
                client.console.play(line);
            } catch (const walk::Stuck&) {
                if (!walk::Line(line).take("sees")) break;  // the straight run says why
            }
            client.complaints();
            const std::string cause = std::exchange(asked, "");
            const std::string news = !std::exchange(hasChanged, false) ? "" : cause.empty() ? line : cause;
            const std::string found = freshness.lookAt(client, news);
            if (!found.empty()) failures.push_back(place + ": " + line + found);
        }
    }
    return failures;
}
