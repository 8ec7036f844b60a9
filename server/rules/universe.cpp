// What opens as a player rises is shut until then, whichever way he has come.
#include "conf/iconOpen.h"
#include "server/kit.h"

namespace server::universe {

enum Feature : Id { prison = 4, tavern = 6, club, drillGround, rebels, visits = 11, silkRoad = 19, cabinet = 24 };

/// What brings something there, or leads inside.
static constexpr std::pair<const char*, Feature> doors[] = {
    {"laofang.bianDa", prison},      {"jiulou.yhHold", tavern},    {"jiulou.yhChi", tavern},
    {"boite.yhHold", tavern},        {"boite.yhChi", tavern},      {"club.clubCreate", club},
    {"club.clubApply", club},        {"club.clubRand", club},      {"hanlin.sitdown", drillGround},
    {"hanlin.upskill", drillGround}, {"taofa.play", rebels},       {"taofa.rootPlay", rebels},
    {"xunfang.xunfan", visits},      {"xunfang.zzHand", visits},   {"silkroad.play", silkRoad},
    {"silkroad.rootPlay", silkRoad}, {"cabinet.dispatch", cabinet}};

static void refuseWhileShut(const Player& player, Feature feature) {
    constexpr Id byRank = 2;  // the others of these by chapter
    const auto& row = conf().iconOpen[feature];
    if (player.user()[row.type == byRank ? "level" : "bmap"] < row.pram) refuse(row.errmsg);
}

void init(Rules& rules) {
    for (const auto& [deed, feature] : doors)
        rules.hear(deed, [feature](Player& player, Id) { refuseWhileShut(player, feature); });
}

}  // namespace server::universe
