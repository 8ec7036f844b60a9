// The races of players and of unions.
#include "conf/item.h"
#include "server/rules/activity.h"

namespace server::activityRaces {

using namespace activity;

namespace {
struct Race {
    Id id;
    const char *key, *own;
    Id top;    // the best score
    Id title;  // of the winner; 0: a race of unions
};
}  // namespace

static constexpr Race races[] = {{250, "club", "myclubRid", 9000, 0},
                                 {251, "guanqia", "myguanqiaRid", 400, 3},
                                 {252, "shili", "myshiliRid", 2600000, 1},
                                 {253, "love", "myloveRid", 1800, 2},
                                 {254, "yamen", "myyamenRid", 960, 4},
                                 {255, "yinliang", "myYinLiangRid", 9000000000, 10},
                                 {256, "jiulou", "myJiuLouRid", 52000, 11},
                                 {257, "shibing", "myShiBingRid", 6000000000, 5},
                                 {258, "meili", "myMeiLiRid", 2400, 15},
                                 {259, "liangshi", "myLiangShiRid", 7000000000, 13},
                                 {310, "clubshili", "myclubShiliRid", 48000000, 0},
                                 {311, "zsshili", "myzsShiliRid", 360000, 18},
                                 {312, "clublove", "myclubLoveRid", 21000, 0},
                                 {315, "clubyamen", "myclubyamen", 8800, 0}};

static Ranking standing(Player& player, const Race& race) {
    const Id own = race.top * 3 / 5;
    return race.title == 0 ? player.unionRanking(own, race.top) : player.ranking(own, race.top);
}

static void tell(Player& player, const Race& race) {
    const Spot section = player["cbhuodong"];
    const bool isOfUnions = race.title == 0;
    section[race.key].tell({{"cfg",
                             {{"info", player.info(race.id)},
                              {"showNeed", {{"wang", race.title}}},
                              {"rwd", isOfUnions ? unionTiers() : rankTiers(conf().fashion[race.title].img)}}}});
    standing(player, race).tell(section[std::string(race.key) + "list"], section[race.own]);
}

void init(Rules& rules) {
    for (const Race& race : races) {
        const Rule answer = [&race](Player& player) { tell(player, race); };
        rules.activity({.id = race.id, .type = 3, .days = 2 + race.id % 3, .isForNewcomers = race.id == 252});
        rules.on(actionOf(race.id, "Info"), answer);
        if (race.title > 0)
            paysPlaces(
                rules, race.id, [&race](Player& player) { return standing(player, race); },
                conf().fashion[race.title].img);
        if (race.id == 315) rules.on(actionOf(race.id, "Rank"), answer);
    }
}

}  // namespace server::activityRaces
