// What a battle skill says it adds, the stand-in's debates have.
#include <gtest/gtest.h>
#include "server/stand_in.h"
#include "server/value.h"

using server::Id, server::Value;

namespace {

// What one sortie showed. own and critical hold the damage of the latest blow of their kind, not a
// sum, while criticals and dodged add up over all the duels. suffered and the two healths come
// from the first duel alone.
struct Blows {
    Id own = 0, critical = 0, suffered = 0;  // damage of one
    Id criticals = 0, dodged = 0;            // how many
    Id health = 0, foesHealth = 0;           // at the beginning
    std::vector<Id> winsUntilCard{};         // as each result tells it; 3: turn one
};

class Debate : public testing::Test {
protected:
    /// A whole sortie of a servant who cannot be beaten, and knows this skill only.
    Blows withSkill(Id skill) {
        constexpr Id servant = 2, asksLeave = 2, enemies = 5, cardIsDue = 3;
        const Value skills = skill != 0 ? List{{{"id", skill}, {"level", 200}}} : List{};
        game_.given(uid_, "hero.heroList.2.pkskill", skills);
        game_.given(uid_, "yamen.info", Value{{"state", asksLeave}, {"qhid", servant}});
        ask("yamen.pizun");
        Blows blows;
        for (Id duel = 1; duel <= enemies; ++duel) {
            // Refilled before each duel, so that no earlier loss can end the sortie before its
            // fifth foe.
            game_.given(uid_, "yamen.fight.hp", Value(Id(1e15)));
            // Read anew for each duel, since the foes on offer belong to the state that the last
            // duel or card has left.
            const Value foes = Value(game_.stateOf(uid_))["yamen"]["fight"]["fheros"];
            const Value fight = ask("yamen.fight", {{"id", foes.rows().front()["id"]}})["win"]["fight"];
            count(blows, fight, duel == 1);
            blows.winsUntilCard.push_back(fight.whole("nrwd"));
            if (blows.winsUntilCard.back() == cardIsDue) ask("yamen.getrwd");
        }
        return blows;
    }

private:
    using List = server::List;

    Value ask(const std::string& action, const Value& fields = {}) {
        return Value(*Json::parse(game_.ask(uid_, action, fields)))["a"]["yamen"];
    }
    static void count(Blows& blows, const Value& fight, bool isFirst) {
        // The order of the tests matters: a blow with a type counts as critical whoever strikes
        // it, then aid 0 makes it the servant's own. What is left comes from the foe, and no
        // damage there means a dodge.
        for (const Value& blow : fight["log"].rows()) {
            const Id damage = blow.whole("damge");
            blows.criticals += blow.whole("type");
            if (blow.whole("type")) blows.critical = damage;
            else if (!blow.whole("aid")) blows.own = damage;
            else if (damage == 0) ++blows.dodged;
            else if (isFirst) blows.suffered = damage;
        }
        if (!isFirst) return;
        blows.health = fight["base"].rows()[0].whole("hpmax");
        blows.foesHealth = fight["base"].rows()[1].whole("hpmax");
    }

    server::StandIn game_;
    // The comma sets the fixed clock before the account enters. game_ has to stay declared above
    // uid_, because members are initialised in that order.
    const std::string uid_ = (
        game_.now = [] { return 1893499200; }, game_.enter("veteran").uid);
};

TEST_F(Debate, EachSkillAddsWhatItSays) {
    const Blows plain = withSkill(0);
    EXPECT_EQ(plain.dodged, 0);
    EXPECT_GT(withSkill(1).criticals, plain.criticals);
    EXPECT_NEAR(withSkill(2).critical, plain.own * 3.5, 5);  // in place of twice as much
    EXPECT_NEAR(withSkill(3).suffered, plain.suffered * 0.6, 5);
    EXPECT_NEAR(withSkill(4).own, plain.own * 2, 5);
    EXPECT_EQ(withSkill(5).health, plain.health * 2);
    EXPECT_EQ(withSkill(5).foesHealth, plain.foesHealth);
    EXPECT_GT(withSkill(6).dodged, 0);
}

TEST_F(Debate, TheLastFoeBringsTheCardThatTheOneBeforePromises) {
    // Each third win brings a card, so the count goes 2, 1, 3. After the fourth win it would be 2
    // again, but only one foe is left, so it says 1 and the fifth win brings the card.
    EXPECT_EQ(withSkill(0).winsUntilCard, (std::vector<Id>{2, 1, 3, 1, 3}));
}

}  // namespace
