// Visits to the in-laws. A child stays two minutes and rests for ten; each day the first family sends two of its own.
#include "server/rules/children.h"

namespace server::xingQin {

namespace State = child::State;

constexpr Id sedanChair = 216;

static Spot visits(Player& player) { return player["xingqin.xingqinlist"]; }
static Spot guests(Player& player) { return player.notes("xingQin.guests"); }

static void send(Player& player) {
    const Spot own = child::inState(player, player.arg("sid"), State::baby, State::Student);
    const Spot relative = player["friends.qjlist"].find("uid", player.arg("fuid"));
    const Id id = own["id"];
    if (!relative || relative["num2"] < child::weddingsForVisits) refuse("双方已联姻子嗣未达10位");
    // The same timer serves for the stay and for the rest, so this refuses a child who is away as
    // well as one who is still tired.
    if (const Spot last = visits(player).find("sid", id); last && last["cd"].left()) refuse("孩子还不能出门");
    player.pay(sedanChair, 1);
    own["isxingqin"] = 1;
    // The finished visit goes first. The other methods find a visit by the child's id and rely on
    // there being one row for each.
    visits(player).removeIf([id](const Spot& visit) { return visit["sid"] == id; });
    visits(player).append({{"sid", id}, {"fuid", player.arg("fuid")}, {"time", player.now()}, {"is_xingqin", 1}});
    // Found again in the list, because the timer belongs to the stored row. When it ends, comeHome
    // is called.
    visits(player).find("sid", id)["cd"].start(2 * minute, "xingqin");
}

static void recall(Player& player) {
    const Spot visit = visits(player).find("sid", player.arg("sid"));
    // A visit with is_xingqin at 0 is over and only its rest remains, so there is no chair to give
    // back.
    if (!visit || !visit["is_xingqin"]) refuse("孩子已经回府了");
    child::children(player).row(visit["sid"])["isxingqin"] = 0;
    // With the row goes the timer, so a child called back gains nothing, needs no rest and may
    // leave again at once.
    visit.remove();
    player.grant(sedanChair, 1);
}

static void comeHome(Player& player, const Spot&) {
    // All visits are gone through, whichever timer has ended. The end of a rest brings it here as
    // well, but such rows have is_xingqin at 0 and are skipped.
    for (const Spot& visit : visits(player).rows()) {
        if (!visit["is_xingqin"] || visit["cd"].left()) continue;
        const Spot own = child::children(player).row(visit["sid"]);
        // Rolled once and used twice, so that the news tells exactly what the child has learned.
        const Value gains = child::attributes(player.roll(20, 60));
        child::educate(player, own, gains);
        own["isxingqin"] = 0;
        visit["is_xingqin"] = 0;
        visit["cd"].start(10 * minute, "xingqin");
        player["xingqin.successlist"].append(
            gains.with({{"sid", visit["sid"]}, {"fuid", visit["fuid"]}, {"wid", player.roll(1, 6)}}));
        player["xingqin.checknew.isNewSuc"] = 1;
    }
}

/// A return is news in one reply, and has been seen by the next.
static void tellReturns(Player& player) {
    const Spot returns = player["xingqin.successlist"];
    List rows = returns.value().rows();
    // The note says how many rows the last reply held, and new returns stand behind them. With 2
    // told and 3 in the list, one is left and the note becomes 1; if nobody else returns, the next
    // reply is empty. The minimum guards against a list shorter than the note.
    rows.erase(rows.begin(), rows.begin() + std::min<Id>(player.notes("xingQin.told"), std::ssize(rows)));
    player.notes("xingQin.told") = rows.size();
    returns = rows;
    player["xingqin.checknew.isNewSuc"] = 0;
}

static void listGuests(Player& player) {
    // Filtered in a copy, so guests of other families go on waiting.
    List waiting = guests(player).value().rows();
    std::erase_if(waiting, [&](const Value& guest) { return guest.whole("fuid") != player.arg("fuid"); });
    player["xingqin.jiejianlist"] = waiting;
}

/// Until the last of them has been received.
static void tellWhoWaits(Player& player) {
    const Spot news = player["xingqin.checknew"], waiting = guests(player);
    news["isNewSj"] = waiting.size() > 0;
    // Only the family of the first guest is named, as long as anyone is left.
    news["newListQj"] = waiting.size() > 0 ? List{Value{{"fuid", waiting.at(0)["fuid"]}, {"isNew", 1}}} : List{};
}

static void receive(Player& player) {
    const Spot guest = guests(player).find("sid", player.arg("sid"));
    const Spot wife = player["wife.wifeList"].row(player.arg("wifeid"));
    if (!guest) refuse("这位小客人已经回去了");
    // A wife receives one guest a day: the list of those who have is emptied by beginDay.
    if (!wife || wife["banish"] || player["xingqin.wifelist"].find("wid", wife["id"])) refuse("这位佳人今日不便见客");
    // The first number is rolled for show, and only the gain reaches her. Closeness 450 gives 20 +
    // 45 = 65, and the most is 220.
    const Id before = player.roll(800, 3000), gain = 20 + std::min<Id>(wife["love"] / 10, 200);
    player["xingqin.wifelist"].append({{"wid", wife["id"]}});
    player["xingqin.jiejianres"] = {{"wid", wife["id"]},
                                    {"fuid", guest["fuid"]},
                                    {"sid", guest["sid"]},
                                    {"ep_qian", before},
                                    {"ep_hou", before + gain}};
    wife["exp"] += gain;
    // Removed only after the reply has taken its values from the row.
    guest.remove();
    tellWhoWaits(player);
}

static void beginDay(Player& player) {
    if (!player.isVeteran()) return;
    const Id family = stranger(1).whole("uid");
    const auto guest = [&](Id sex) {
        return Value{
            {"fuid", family}, {"sid", sex}, {"sex", sex}, {"cpoto", 2 * sex + 1}, {"name", child::nameFor(8, sex)}};
    };
    // Yesterday's guests are replaced, not joined, so there are never more than two. Each has its
    // sex as its id, which keeps the two apart for receive.
    guests(player) = List{guest(1), guest(2)};
    player["xingqin.wifelist"] = List{};
    tellWhoWaits(player);
}

void init(Rules& rules) {
    rules.on("xingqin.xingqininfo", [](Player& player) { visits(player).send(); });
    rules.on("xingqin.doxingqin", send);
    rules.on("xingqin.dozhaohui", recall);
    rules.on("xingqin.xingqinsuc", tellReturns);
    rules.on("xingqin.jiejianlist", listGuests);
    rules.on("xingqin.dojiejian", receive);
    rules.onTime("xingqin", comeHome);
    rules.onNewDay(beginDay);
    rules.veteran([](Player& player) {
        // Called here too, so that guests wait from the start and not only from the next day.
        beginDay(player);
        player.give({{sedanChair, 5}});
    });
}

}  // namespace server::xingQin
