// An open screen tells the same as one that is opened anew. Copies of the game hold the two against each other.
#include <unistd.h>
#include <ranges>
#include "sornmvc/bindings.h"
#include "walk/line.h"
#include "walk_runner.h"

namespace {

/// What may differ, and why: by the end of the view's key.
struct Exception {
    std::string_view view, why;
};
constexpr Exception exceptions[] = {
    {"TaskView", "claimed tasks keep their places until it opens again"},
};

/// What happens beneath an open screen.
struct Change {
    std::string_view name, lines;
};
constexpr Change changes[] = {
    {"a purchase, and other silver, grain and soldiers",
     R"(given user.user.coin 87654321
given user.user.food 76543210
given user.user.army 65432109
given notes.charge.bills [{"id":1,"bill":"a","price":30}]
do orderBack2)"},
    {"midnight", "midnight"},
};

using Pieces = std::multiset<std::string>;

}  // namespace

static bool isExcused(std::string_view view) {
    return std::ranges::any_of(exceptions, [&](const Exception& one) { return view.ends_with(one.view); });
}

static void toMidnight(const Client& client) {
    const auto& clock = process().clock;
    const auto date = clock.dateOf(clock.second());
    const int left = 86400 - (date.hour * 60 + date.minute) * 60 - date.second;
    process().clock.pretend(clock.milliseconds() + (left - 2) * 1000);
    client.console.hand.wait(4);
}

static void happen(Client& client, std::string_view lines) {
    if (lines == "midnight") return toMidnight(client);
    std::istringstream text{std::string(lines)};
    for (std::string line; std::getline(text, line);) client.console.play(line);
}

/// What there is to read after a while, and once the view in front has been opened anew.
static std::string readLater(Client& client, bool isAnew) {
    constexpr double settling = 1.5;
    client.console.hand.wait(settling);
    const std::string top(walk::topView());
    if (isAnew) session().event([&] { session().showAnew(top); });
    client.console.hand.wait(settling);
    const std::string told = walk::Sight().tell();
    return told.substr(std::min(told.find("to read"), told.size()));
}

static Pieces piecesOf(const std::optional<std::string>& told) {
    constexpr std::string_view between = " | ";
    Pieces pieces;
    for (const auto piece : std::views::split(told.value_or("the game crashes or hangs, see above"), between))
        pieces.emplace(piece.begin(), piece.end());
    return pieces;
}

static Pieces readInCopy(Client& client, std::string_view lines, bool isAnew) {
    const Copy copy;
    if (!copy.isThis()) return piecesOf(copy.report());
    try {
        happen(client, lines);
        copy.end(readLater(client, isAnew));
    } catch (const walk::Stuck& stuck) {
        copy.end(stuck.what());
    }
}

namespace {

/// A copy from before a line. It tells only if it is asked what a fresh view said then.
class Past {
public:
    explicit Past(Client& client) {
        if (pipe(asks_) != 0) return;
        copy_.emplace();
        if (!copy_->isThis()) return;
        char answer = 0;
        const bool isAsked = ::read(asks_[0], &answer, 1) == 1 && answer == 'y';
        copy_->end(isAsked ? readLater(client, true) : "");
    }
    ~Past() {
        if (!isAsked_) ask('n');
        for (const int end : asks_) close(end);
    }
    Pieces read() { return piecesOf(ask('y')); }

private:
    std::optional<std::string> ask(char answer) {
        isAsked_ = true;
        return write(asks_[1], &answer, 1) == 1 ? copy_->report() : std::nullopt;
    }

    int asks_[2]{};
    std::optional<Copy> copy_{};
    bool isAsked_ = false;
};

}  // namespace

static std::string difference(const Pieces& open, const Pieces& anew) {
    std::string told;
    const auto tell = [&](const Pieces& some, const Pieces& others, const char* title) {
        constexpr std::size_t most = 4;
        Texts own;
        std::ranges::set_difference(some, others, std::back_inserter(own));
        for (const auto& piece : own | std::views::take(most)) told += std::string("\n    ") + title + piece;
    };
    tell(open, anew, "it says ");
    tell(anew, open, "anew it says ");
    return told;
}

/// What a fresh view no longer says, and the open one still does. The player's own choices don't count.
static std::string oldWords(const Pieces& open, const Pieces& before, const Pieces& anew) {
    std::string told;
    for (auto piece = open.begin(); piece != open.end(); piece = open.upper_bound(*piece)) {
        const auto now = anew.count(*piece);
        if (open.count(*piece) > now && before.count(*piece) > now) told += "\n    it still says " + *piece;
    }
    return told;
}

/// One that tells the same as a fresh one has to do so afterwards, too.
static std::string meetChanges(Client& client) {
    const Pieces open = readInCopy(client, "", false), anew = readInCopy(client, "", true);
    std::string told;
    for (const auto& [name, lines] : changes) {
        const Pieces openNow = readInCopy(client, lines, false), anewNow = readInCopy(client, lines, true);
        const std::string found = open == anew ? difference(openNow, anewNow) : oldWords(openNow, anew, anewNow);
        if (!found.empty())
            told += "\n  " + std::string(walk::topView()) + " is old after " + std::string(name) + ":" + found;
    }
    return told;
}

/// Each view meets the changes once, and each line that has changed the state beneath its view is looked into.
Texts playFresh(const std::vector<Road>& roads) {
    static std::set<std::string> known;
    Texts failures;
    for (const Road& road : roads) {
        Client client(road.start);
        client.console.shoot = [](const auto&) {};
        int replies = 0;
        session().listen(proxy<Bindings>().changed, [&replies] { ++replies; });
        for (const auto& [place, line] : road.steps) {
            const std::string before(walk::topView());
            const int heard = replies;
            std::optional<Past> past;
            if (!before.empty() && !walk::Line(line).take("sees") && !isExcused(before)) past.emplace(client);
            try {
                client.console.play(line);
            } catch (const walk::Stuck&) {
                if (!walk::Line(line).take("sees")) break;  // the straight run says why
            }
            client.complaints();
            const std::string view(walk::topView());
            if (view.empty() || isExcused(view) || walk::Sight().isOverlaid()) continue;
            std::string found;
            if (past && view == before && replies > heard)
                found = oldWords(readInCopy(client, "", false), past->read(), readInCopy(client, "", true));
            if (!found.empty()) found = "\n  " + view + " is old:" + found;
            if (known.insert(view).second) found += meetChanges(client);
            if (!found.empty()) failures.push_back(place + ": " + line + found);
        }
    }
    return failures;
}
