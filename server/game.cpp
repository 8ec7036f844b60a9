#include "server/game.h"
#include "server/book.h"
#include "sornmvc/text.h"

namespace server {

/// Until the shares had names, he knew them by their numbers in the files, and got all that there were.
static void readNumbers(Value& had) {
    const auto& earlier = Book::get().data.find("earlier.shares")->items;
    if (had.names.empty() || had.find(earlier.front().text)) return;
    for (const Json& name : earlier) member(had, name.text) = Value(1);
}

/// He may go back to an earlier version, which would begin him anew.
static void noteNumbers(Value& had) {
    std::map<std::string, int> numbers;  // by file
    for (const Book::Share& share : Book::get().shares) {
        const std::string file = share.name.substr(0, share.name.find(' '));
        member(had, file + " " + toText(++numbers[file])) = Value(1);
    }
}

/// What comes with time or an update can't be refused, and all that comes beside it goes on.
static void attempt(const Store& store, const std::string& what, const std::function<void()>& rule) try {
    rule();
} catch (const Refusal& refusal) {
    store.complain(what + " is refused: " + refusal.reason);
} catch (const std::exception& error) {
    store.complain(what + " ends early: " + error.what());
}

static void addShares(Store& store, Id uid, bool isVeteran) {
    engine::Random random;
    random.seed(uid);
    Player player(store, Book::get(), random);
    player.user()["uid"] = uid;
    player.notes("").update({{"isVeteran", isVeteran}, {"isBeingMade", 1}});
    Value had = player.notes("shares");
    readNumbers(had);
    for (const Book::Share& share : Book::get().shares) {
        if ((share.isVeterans && !isVeteran) || had.find(share.name)) continue;
        member(had, share.name) = Value(1);
        attempt(store, "the share " + share.name, [&] { share.rule(player); });
    }
    noteNumbers(had);
    player.notes("shares") = had;
    player.notes("isBeingMade").remove();
    store.forgetMentions();
}

void bringUp(Store& store, Id uid, bool isVeteran) {
    static Store last;  // tests make the same veteran again and again
    static Id lastUid = 0;
    const bool isNewVeteran = isVeteran && store.state.names.empty();
    if (isNewVeteran && lastUid == uid && last.now == store.now) {
        store.state = last.state;
        return;
    }
    addShares(store, uid, isVeteran);
    if (!isNewVeteran) return;
    last.state = store.state;
    last.now = store.now;
    lastUid = uid;
}

static void passTime(Store& store, Player& player) {
    const Book& book = Book::get();
    const Spot lastDay = player.notes("day");
    if (const Id last = lastDay; std::abs(store.today - last) < day / 2) {
        store.today = last;  // summer time has moved midnight
    } else {
        for (const Rule& rule : book.atNewDay)
            if (last != 0) attempt(store, "a new day", [&] { rule(player); });
        lastDay = player.today();  // only now: the rules may ask for it
        if (last != 0) player.notes("dayBegan") = player.now();
    }
    const auto ended = store.endedCountdowns();
    for (auto path = ended.rbegin(); path != ended.rend(); ++path) {  // from the back, since a rule may remove its row
        const Spot countdown(store, *path);
        const std::string label = countdown["label"].text();
        const auto timer = book.timers.find(label);
        if (countdown && timer != book.timers.end())
            attempt(store, "the end of " + label, [&] { timer->second(player, countdown); });
        if (countdown["next"] != 0 && countdown.left() == 0) countdown["next"] = 0;
    }
}

Json serve(Store& store, engine::Random& random, const std::function<void(Player& player)>& work) {
    Player player(store, Book::get(), random);
    try {
        passTime(store, player);
        store.mark();
        store.hasWritten = store.hasPaid = false;
        work(player);
    } catch (const Refusal& refusal) {
        store.rollBack();
        player.state = refusal.state;
        if (!refusal.reason.empty()) player["system.errror"] = {{"msg", refusal.reason}, {"type", refusal.code}};
    } catch (...) {
        store.rollBack();
        throw;
    }
    Json reply = store.takeReply();
    if (player.state != 1) member(reply, "s") = Value(player.state);
    return reply;
}

}  // namespace server
