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
        try {
            share.rule(player);
        } catch (const Refusal& refusal) {
            store.complain(share.name + ": a share is refused, " + refusal.reason);
        }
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
    if (const Id last = lastDay; last != player.today()) {
        for (const Rule& rule : book.atNewDay)
            if (last != 0) rule(player);
        lastDay = player.today();  // only now, see Player::daysPassed
    }
    const auto ended = store.endedCountdowns();
    for (auto path = ended.rbegin(); path != ended.rend(); ++path) {  // from the back, since a rule may remove its row
        const Spot countdown(store, *path);
        const auto timer = book.timers.find(countdown["label"].text());
        if (countdown && timer != book.timers.end()) timer->second(player, countdown);
        if (countdown["next"] != 0 && countdown.left() == 0) countdown["next"] = 0;
    }
}

Json serve(Store& store, engine::Random& random, const std::function<void(Player& player)>& work) {
    Player player(store, Book::get(), random);
    try {
        passTime(store, player);
        store.mark();
        store.hasWritten = false;
        work(player);
    } catch (const Refusal& refusal) {
        store.rollBack();
        player.state = refusal.state;
        if (!refusal.reason.empty()) player["system.errror"] = {{"msg", refusal.reason}, {"type", refusal.code}};
    }
    Json reply = store.takeReply();
    if (player.state != 1) member(reply, "s") = Value(player.state);
    return reply;
}

}  // namespace server
