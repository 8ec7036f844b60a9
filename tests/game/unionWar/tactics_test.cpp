// Each tactic of the union's war does what its text says, and no other does the same.
#include <gtest/gtest.h>
#include <set>
#include "server/stand_in.h"
#include "server/value.h"

using server::Id, server::Value;

namespace {

/// How a war goes for the player, who fights first.
struct War {
    // Each servant who fought for the player, once; two ids mean that a substitute stepped in.
    std::set<Id> servants{};
    // The three powers come from his first round: his own, his foe's, and what he has left after
    // it. They stay 0 if no round of his was found, while wins counts all his rounds.
    Id power = 0, firstFoe = 0, afterFirst = 0, wins = 0;
};

class Tactics : public testing::Test {
protected:
    Value ask(const std::string& action, const Value& fields = {}, const char* section = "club") {
        return Value(*Json::parse(game_.ask(uid_, action, fields)))["a"][section];
    }
    void given(const std::string& path, const Value& value) { game_.given(uid_, path, value); }
    void skip(Id seconds) {
        second_ += seconds;
        ask("user.adok");
    }
    // Plays one whole war with the given tactic, or none for 0, and leaves the clock far enough on
    // for the next call.
    War fightWith(Id tactic, Id power = 60'000'000) {
        given("notes.unionWar.wars", Value(0));  // so the foes are always the same
        ask("club.kuaPKinfo");
        ask("club.kuaPKAdd", {{"hid", 1}});
        // Set after the servant was sent, so that each war starts from the power asked for and not
        // from his own.
        given("club.clubKuaInfo.hpower", Value(power));
        if (tactic != 0) {
            given("item.itemList", Value(List{{{"id", tactic}}}));
            // Servant 2 goes along with each tactic, but only the substitute is expected to bring
            // him into the fight.
            ask("club.kuaPKusejn", {{"id", tactic}, {"heroid", 2}});
        }
        // The phases are passed one by one, 900 seconds in all, with a request in each. The log is
        // read before the clock goes on by another 1800.
        for (const Id phase : {600, 60, 180, 60}) skip(phase);
        const Value own = Value(game_.stateOf(uid_))["club"]["clubInfo"]["id"];
        const War war = read(ask("club.kuaPKbflog", {{"cid", own}})["clubKuapklog"].rows());
        skip(1800);
        return war;
    }

private:
    using List = server::List;

    War read(const List& rounds) const {
        War war;
        bool isHis = false;
        for (const Value& round : rounds) {
            const Value entry = round["in"]["my"], outcome = round["pk"]["my"];
            // An entry without a name goes on with the fighter of the entry before, so isHis keeps
            // its value. The first round of somebody else ends the reading, which works because
            // the player fights first.
            if (!entry.words("name").empty()) isHis = std::to_string(entry.whole("uid")) == uid_;
            if (!isHis) break;
            if (entry.whole("hid") != 0) war.servants.insert(entry.whole("hid"));
            war.wins += outcome.whole("is_win");
            // A power other than 0 marks that the first round has been taken. Servants and wins
            // are counted above this line and so include the later rounds.
            if (war.power != 0) continue;
            war.power = entry.whole("power");
            war.firstFoe = round["in"]["f"].whole("power");
            war.afterFirst = outcome.whole("power");
        }
        return war;
    }

    server::StandIn game_;
    // Members are initialized in the order of their declaration. The clock is therefore set up
    // inside this initializer, after game_ exists and before uid_ enters the game and may ask for
    // the time.
    Id second_ = (
        game_.now = [this] { return second_; }, 1893499200);
    const std::string uid_ = game_.enter("veteran").uid;
};

TEST_F(Tactics, EachHelpsInItsOwnWay) {
    // The ids run on from 280: drum is 281, leakyDrum 282, fog 283, soup 284 and letter 285.
    enum { substitute = 280, drum, leakyDrum, fog, soup, letter };
    const War plain = fightWith(0);
    EXPECT_EQ(plain.wins, 1);
    EXPECT_EQ(fightWith(substitute).servants, (std::set<Id>{1, 2}));
    EXPECT_GT(fightWith(drum).power, plain.power);
    EXPECT_LT(fightWith(leakyDrum).firstFoe, plain.firstFoe);
    // In fog the first round costs him nothing.
    EXPECT_EQ(fightWith(fog).afterFirst, plain.power);
    const Id afterSoup = fightWith(soup).afterFirst;
    // Soup gives back a part of what the round has cost, but not all of it.
    EXPECT_GT(afterSoup, plain.afterFirst);
    EXPECT_LT(afterSoup, plain.power);
    constexpr Id weak = 20'000'000;
    EXPECT_EQ(fightWith(0, weak).wins, 0);
    // The letter adds one victory at either power: from 0 to 1 for the weak, from 1 to 2 for the
    // strong.
    EXPECT_EQ(fightWith(letter, weak).wins, 1);
    constexpr Id strong = 120'000'000;
    EXPECT_EQ(fightWith(0, strong).wins, 1);  // his second foe comes in fog
    EXPECT_EQ(fightWith(letter, strong).wins, 2);
}

TEST_F(Tactics, OnlyAVictoryCountsInTheRankingOfTheWars) {
    const auto score = [this] {
        return ask("ranking.paihang", {{"type", 6}}, "ranking")["myclubkuaRid"].whole("score");
    };
    const Id before = score();
    given("user.ep.e1", Value(90'000'000));
    fightWith(0);
    // The score is read before and after a single war, so whatever the veteran starts with doesn't
    // matter.
    EXPECT_EQ(score(), before + 30);
}

TEST_F(Tactics, WhoeverDissolvesHisUnionGetsWhatItHasWon) {
    ask("club.kuaPKinfo");
    for (const Id phase : {600, 60, 180, 60}) skip(phase);
    const auto letters = [this] { return ask("guide.login", {}, "mail")["mailList"].rows().size(); };
    const auto before = letters();
    ask("club.delClub", {{"password", "123456"}});
    // The war's phases are over but its reward hasn't been fetched, so dissolving the union has to
    // send it as one letter.
    EXPECT_EQ(letters(), before + 1);
}

TEST_F(Tactics, EachUnionHasAWarOfItsOwn) {
    // Joins the union and tells which servant is entered for its war, 0 for none.
    const auto servantIn = [this](Id club) {
        skip(61);
        ask("club.clubApply", {{"cid", club}});
        skip(61);
        return ask("club.kuaPKinfo")["clubKuaInfo"].whole("heroid");
    };
    ask("club.kuaPKinfo");
    ask("club.kuaPKAdd", {{"hid", 1}});
    ask("club.delClub", {{"password", "123456"}});
    EXPECT_EQ(servantIn(20002), 0);
    ask("club.kuaPKAdd", {{"hid", 1}});
    ask("club.outClub");
    EXPECT_EQ(servantIn(20004), 0);
    ask("club.outClub");
    // The servant he sent for union 20002 is still entered there after his stay in 20004, where
    // none was. The entry belongs to the union's war and doesn't follow the player.
    EXPECT_EQ(servantIn(20002), 1);
}

}  // namespace
