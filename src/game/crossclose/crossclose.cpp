/*
 * Sets up the race of intimacy by handing the shared race code its own event, texts and data. init
 * passes the proxy to crossshili::addRace, which adds the views, commands and bindings, so no
 * request or screen is handled here.
 */
#include "game/crossclose/crossclose.h"
#include "game/activity/activity.h"
#include "sc/races.h"

namespace game::crossclose {

namespace {

// The spec keeps the sc fields as references, so the shared code reads the current data without
// copying it. hasSecondLook makes the main screen show the other set of backgrounds and titles in
// its layout.
struct CrossCloseProxy : crossshili::RaceProxy {
    CrossCloseProxy()
        : RaceProxy(raceKeys, {.event = activity::races::crossIntimacy,
                               .help = "crossclose",
                               .score = lang("activity.rank253"),
                               .ownScore = lang("activity.rank253") + "：",
                               .notAdmitted = lang("crossclose.314nojoin"),
                               .hasSecondLook = true,
                               .status = sc::kuacbhuodong().kualove,
                               .personalRank = sc::kuacbhuodong().userlovelist,
                               .areaRank = sc::kuacbhuodong().qufulovelist,
                               .ownRow = sc::kuacbhuodong().mykualoveRid,
                               .ownServersRow = sc::kuacbhuodong().mykuaquloveRid,
                               .chat = sc::kuacbhuodong().lovechat,
                               .preRankList = sc::cbhuodong().lovelist,
                               .myPreRank = sc::cbhuodong().myloveRid}) {}
};

}  // namespace

void init(Package& package) { crossshili::addRace(package, proxy<CrossCloseProxy>()); }

}  // namespace game::crossclose
