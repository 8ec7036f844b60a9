// Who comes back after an update finds what he has earned. last_version.json is the long-time player as the version
// before it has saved him, cut down to what that named by numbers.
#include <gtest/gtest.h>
#include <unistd.h>
#include <set>
#include "conf/achievement.h"
#include "server/book.h"
#include "server/kit.h"
#include "server/stand_in.h"

namespace server {
namespace {

// Each one puts the old save into a folder, starts a game on it and deletes the folder at the end.
// The folder's name differs only by process id, so two of these alive in one process would share
// it. The old save is read by a relative path, so the working directory matters.
struct Returned {
    Returned() {
        const engine::Files files({"tests/server"}, folder);
        files.save("accounts.json", R"({"the veteran":{}})");
        files.save("players/2000001.json", *files.read("last_version.json"));
        saved = *Json::parse(*files.read("last_version.json"));
        start();
    }
    ~Returned() { std::filesystem::remove_all(folder); }

    // Called again it is a restart: emplace destroys the running game and builds a new one on the
    // same folder, while the time in second stays as it was.
    void start() {
        game.emplace(folder);
        // Reads second at each call, so a test moves the time by adding to it. The lambda holds
        // this, so a Returned has to stay where it was built.
        game->now = [this] { return second; };
        game->log = [](const std::string& line) { ADD_FAILURE() << line; };
        EXPECT_EQ(game->enter("veteran").uid, uid);
        ask("guide.login");
    }
    Value ask(const std::string& action, const Value& fields = {}) {
        return *Json::parse(game->ask(uid, action, fields));
    }
    Value state() const { return game->stateOf(uid); }
    // How many stages of an achievement line he has claimed, 0 if no row has that id. The count is
    // also the index of the next stage in the table.
    Id claimedOf(Id line) const {
        for (const Value& row : state()["chengjiu"]["cjlist"].rows())
            if (row.whole("id") == line) return row.whole("rwd");
        return 0;
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("velk-returned-" + toText(getpid()));
    const std::string uid = "2000001";
    Value saved;
    Id second = 1893499200;
    std::optional<StandIn> game;
};

TEST(Update, HeGetsNothingTwiceAndNothingThatHeHasDeleted) {
    Returned player;
    // The second round sees the state after a restart, where a gift made at each start would show.
    for (int start = 0; start < 2; ++start) {
        for (const auto& [section, field] : {std::pair{"user", "user"}, {"item", "itemList"}, {"mail", "mailList"}})
            EXPECT_EQ(write(player.state()[section][field]), write(player.saved[section][field]));
        player.start();
    }
}

TEST(Update, WhatHeHasReachedCanStillBeClaimed) {
    constexpr Id children = 17, stages = 5, claimedVictories = 1601;
    Returned player;
    for (int waiting = 16; waiting > 0; --waiting) player.ask("chengjiu.rwd", {{"id", children}});
    // Sixteen claims were waiting, so the seventeenth request is refused; the cash below has grown
    // by 400 for the sixteen together.
    EXPECT_EQ(player.ask("chengjiu.rwd", {{"id", children}}).find("s")->number, 0);
    EXPECT_EQ(player.state()["user"]["user"].whole("cash"), player.saved["user"]["user"].whole("cash") + 400);

    const auto& table = conf().achieve.all(stages);
    EXPECT_LE(table[player.claimedOf(stages) - 1].need, claimedVictories);
    EXPECT_GT(table[player.claimedOf(stages)].need, claimedVictories) << "whatever the table asks for by now";
    const Id before = player.claimedOf(children);
    // The dotted path names the row by its id, 17. Three is fewer than he has just claimed, so the
    // start has to get the count from something other than this field.
    player.game->given(player.uid, "chengjiu.cjlist.17.rwd", Value(3));  // as if the table had had fewer stages
    player.start();
    EXPECT_EQ(player.claimedOf(children), before);
}

TEST(Update, WhatEverybodyMayMakeOnceHeMayMakeToo) {
    Returned player;
    const Value once{{"id", 79}, {"count", 1}};
    // Here s marks a refusal: the first making succeeds and the second is refused, although the
    // server has restarted in between.
    EXPECT_FALSE(player.ask("item.hecheng", once).find("s"));
    player.start();
    EXPECT_TRUE(player.ask("item.hecheng", once).find("s"));
}

TEST(Update, HeMayGoBackAndComeAgain) {
    constexpr Id children = 17;
    Returned player;
    player.game->given(player.uid, "chengjiu.cjlist.17.rwd", Value(9));  // claimed in the earlier version
    player.start();
    EXPECT_EQ(player.claimedOf(children), 9);

    const std::string newcomer = player.game->enter("newcomer").uid;
    player.game->ask(newcomer, "guide.login");
    const Value shares = Value(player.game->stateOf(newcomer))["notes"]["shares"];
    EXPECT_TRUE(shares.find("server/replies/player.json 1")) << "it would begin him anew";
}

TEST(Update, HisServantsCountAsMuchAsNewOnesAndWinNoRace) {
    Returned player;
    // What his power gained from the update mustn't appear as progress in the races, so his score
    // in them is still 0.
    for (const auto& [action, event] : {std::pair{"huodong.hd206Info", "shili"}, {"huodong.hd221Info", "meilizhi"}})
        EXPECT_EQ(player.ask(action)["a"]["xshuodong"][event].whole("cons"), 0) << "no feat: " << event;
    const Value power = player.state()["user"]["ep"];
    Id atStart = 0;  // of his union's race
    for (const Value& race : player.state()["notes"]["races"]["atStart"].rows())
        if (race.whole("id") == 310) atStart = race.whole("total");
    // The race has to begin from his power after the update, all four values together; from a
    // lower total the difference would count as gained in the race.
    EXPECT_EQ(atStart, power.whole("e1") + power.whole("e2") + power.whole("e3") + power.whole("e4"));
    EXPECT_EQ(player.state()["hero"]["heroList"].rows().front()["aep"].whole("e3"), 56 * (60 + 4 * 89));
    std::set<std::string> titles;
    for (int day = 0; day < 8; ++day) {
        player.second += server::day;
        player.ask("guide.login");
    }
    for (const Value& letter : player.state()["mail"]["mailList"].rows()) {
        if (letter.words("mtitle").ends_with("放榜"))
            EXPECT_TRUE(titles.insert(letter.words("mtitle")).second) << letter.words("mtitle");
        // The full stop after the 1 keeps ranks such as 10 or 12 from matching.
        EXPECT_EQ(letter.words("mcontent").find("名列第1。"), std::string::npos) << letter.words("mcontent");
    }
    // Shows that letters with results did come, or the check for doubled titles would have had
    // nothing to look at.
    EXPECT_TRUE(titles.contains("势力冲榜放榜"));
}

TEST(Update, WhatHeHasEarnedCountsOnceAndStaysHis) {
    Returned player;
    const Value state = player.state(), servant = state["hero"]["heroList"].rows().front();
    EXPECT_EQ(servant["epskill"].rows().front().whole("level"), 7) << "the client adds what the academy has taught";
    EXPECT_EQ(servant["zz"].whole("e1"), 8);
    EXPECT_EQ(servant["wep"].whole("e2"), 30 * 21) << "as his wife's page says";
    EXPECT_EQ(write(state["user"]["job"]), R"([{"sex":1,"job":3001}])");

    Id force = 0;
    for (const Value& one : state["hero"]["heroList"].rows()) force += one["aep"].whole("e1");
    for (const Value& child : state["son"]["sonList"].rows()) {
        force += child["ep"].whole("e1") + child["spouse"]["ep"].whole("e1");
        // Divided child by child, with the remainder dropped: two children with 7 each add 1 + 1,
        // where 14 / 4 would add 3.
        force += (child.whole("myqjadd") + child.whole("fqjadd")) / 4;
    }
    EXPECT_EQ(state["user"]["ep"].whole("e1"), force);
}

TEST(Update, HisRelativesCountTheWeddingsThatHisChildrenTellOf) {
    Returned player;
    std::map<Id, Id> weddings;
    // Counts the children by the relative their spouse comes from. For a relative whom no child
    // names the map gives 0 below, so his num2 has to be 0 too.
    for (const Value& child : player.state()["son"]["sonList"].rows()) ++weddings[child["spouse"].whole("fuid")];
    for (const Value& relative : player.state()["friends"]["qjlist"].rows())
        EXPECT_EQ(relative.whole("num2"), weddings[relative.whole("uid")]);
    EXPECT_EQ(weddings[2000501], 10) << "his children may visit them as before";
    EXPECT_LT(player.ask("huodong.hd311Info")["a"]["cbhuodong"]["myzsShiliRid"].whole("score"), 20000) << "no feat";
}

TEST(Update, TheUnionThatHeHasLeftTodayStillKnowsHisBlows) {
    Returned player;
    player.game->given(player.uid, "club.memberInfo.post", Value(4));
    player.ask("club.outClub");
    // What he did today for union 20002, kept while he is outside it: once he has applied there,
    // part3 has to come back as damage and part4 as earned.
    const Value left{{"id", 20002},
                     {"day", player.state()["notes"].whole("day")},
                     {"part3", {{"boss7", 5000000}}},
                     {"part4", {{"boss7", 2}}}};
    player.game->given(player.uid, "notes.union.bosses", Value(List{left}));
    player.second += server::hour;
    player.ask("club.clubApply", {{"cid", 20002}});
    const Value notes = player.state()["notes"]["union"];
    EXPECT_EQ(notes["damage"].whole("boss7"), 5000000);
    EXPECT_EQ(notes["earned"].whole("boss7"), 2);
}

TEST(Update, HeIsOfferedWhatIsSoldToday) {
    constexpr Id smallest = 1, monthCard = 2;
    Returned player;
    const auto packageIn = [](const Value& order, Id number) {
        for (const Value& package : order["rshop"].rows())
            if (package.whole("dc") == number) return package;
        return Value();
    };
    const Value own = player.state()["order"], today = Book::get().data["server/replies/charge.json newcomer"]["order"];
    EXPECT_EQ(own["rshop"].rows().size(), today["rshop"].rows().size());
    EXPECT_EQ(write(packageIn(own, monthCard)), write(packageIn(today, monthCard)));
    EXPECT_EQ(packageIn(own, smallest).whole("beishu"), 1) << "he has had it doubled";
    EXPECT_EQ(packageIn(today, smallest).whole("beishu"), 2);

    // Paid at 25, the bill still has to bring the card, seen here by its thirty days.
    player.game->answer({.path = "/pay/", .query = {{"bill", player.uid + ":25:1"}}});  // the card at its earlier price
    player.ask("order.orderBack");
    EXPECT_NE(write(player.state()["fuli"]["mooncard"]).find(R"("days":30)"), std::string::npos);
}

// Goes one way only: shares may be added, but one from the earlier list mustn't be renamed or
// dropped.
TEST(Update, ASharesNameStays) {
    std::set<std::string> names;
    for (const auto& share : Book::get().shares) names.insert(share.name);
    for (const Json& name : Book::get().data.find("earlier.shares")->items)
        EXPECT_TRUE(names.contains(name.text)) << name.text;
}

}  // namespace
}  // namespace server
