/*
 * Ties the commands of the war to requests to the server and to the screens that open once the
 * answer is there. Most requests go the same way: a command sends a message, take names the
 * records of sc::club() to be filled, and then opens a screen that reads them. The helpers at the
 * top turn servers, posts and battles into the words these screens show. init puts it all together
 * and hands the two times of clubKuaInfo to the TimeProxy.
 */
#include "cs/club.h"
#include "game/time/time.h"
#include "game/union/union.h"
#include "game/unionWar/keys.h"
#include "gameui/keys.h"
#include "gameui/names.h"
#include "sornmvc/format.h"

namespace game::unionWar {

namespace ask = cs::club;

// Guards the lookups by post number: for a post outside the range memberName leaves out the title
// and postTitle gives an empty text, so no key is made for a post that has none.
static bool isPost(Id post) { return post >= union_::post::leader && post <= union_::post::member; }

std::string withServer(Id server, const std::string& name) {
    return lang("union.war.outGameMsg0", serverName(server)) + name;
}

std::string memberName(const wire::SCcslist& member) {
    return (isPost(member.post) ? lang("union.war.pos" + toText(member.post)) + " " : "") + member.name;
}

std::string postTitle(Id post) { return isPost(post) ? lang("union.war.tpos" + toText(post)) : ""; }

std::string getLogStr(const wire::SCclubKualooklog& battle) {
    // Only a lower power than the opponent's gets moreLogDes1; 500 against 500 reads like the
    // stronger case.
    return lang(battle.power < battle.fpower ? "union.war.moreLogDes1" : "union.war.moreLogDes", parseNum(battle.power),
                battle.fname);
}

bool isSigningUp() { return sc::club().clubKuaInfo.tType == 1; }
bool hasRewards() { return sc::club().clubKuaInfo.rwdltype == 1; }

// A given club wins, even 0; otherwise it is his own union, and 0 if he has none.
static Id orOwn(std::optional<Id> club) {
    const auto* own = proxy<union_::UnionProxy>().unionInfo();
    return club.value_or(own ? own->id : 0);
}

static void enter() {
    const auto* own = proxy<union_::UnionProxy>().unionInfo();
    // A union of level 2 gets the tip and no request is sent; level 3 passes. Without union data
    // the check is skipped and the server is asked all the same.
    if (own && own->level < fromLevel) return tip(lang("union.war.limitedLvOpen", fromLevel));
    newCS(ask::kuaPKinfo{}).then(showMainView).send();
}

static void dispatch(Id servant, const std::function<void()>& close) {
    newCS(ask::kuaPKAdd{.hid = servant}).then(close).send();
}

static void useTactic(const TacticUse& use) {
    newCS(ask::kuaPKusejn{.heroid = use.heroid, .id = use.id})
        .then([close = use.close] {
            tip(lang("union.war.useJnPrompt2"));
            // The caller may leave close empty. The signal after it goes out either way.
            if (close) close();
            proxy<UnionWarProxy>().closeJinNangList();
        })
        .send();
}

static void addScreenCommands(Package& package) {
    package.command(showHurtRankView, [] { hurtRankView.show(1); });
    package.command(showUnionRankView, union_::unionRankView);
}

static void addRequests(Package& package) {
    package.command(kuaPKinfo, enter);
    package.command(kuaPKCszr, [] { newCS(ask::kuaPKCszr{}).then(shoMemberListView).send(); });
    package.command(kuaPKAdd, dispatch);
    package.command(kuaPKBack, [] { newCS(ask::kuaPKBack{}).send(); });
    package.command(kuaPKJinNangUse, useTactic);
    package.command(kuaPKzr,
                    [] { newCS(ask::kuaPKzr{}).take(sc::club().clubKuapkzr).then(showJoinWarListView).send(); });
    package.command(kuaPKbflog, [](std::optional<Id> club) {
        newCS(ask::kuaPKbflog{.cid = orOwn(club)})
            .take(sc::club().clubKuaWin)
            .take(sc::club().clubKuapkzr)
            .take(sc::club().clubKuapklog)
            .then(showFightView)
            .send();
    });
    package.command(kuaLookWin, [](std::optional<Id> club) {
        // Opened with false, so the play button of the result asks for the playback instead of
        // repeating one.
        const auto open = [](const auto&) { fightResult(false); };
        newCS(ask::kuaLookWin{.cid = orOwn(club)}).take(sc::club().clubKuaWin, open).send();
    });
    package.command(kuaLookHit, [] {
        const auto open = [](const auto&) { showHurtRankView(); };
        // The battle is the one last put into clubKuaWin, so a result has to be fetched before its
        // damage ranking.
        newCS(ask::kuaLookHit{.cid = sc::club().clubKuaWin.cid}).take(sc::club().clubKuahit, open).send();
    });
    package.command(kuaPKrwdinfo, [] { newCS(ask::kuaPKrwdinfo{}).then(showResultRewardView).send(); });
    package.command(kuaPKrwdget, [](Id reward) { newCS(ask::kuaPKrwdget{.id = reward}).then(floatAwards).send(); });
}

void init(Package& package) {
    addHub(package);
    addEntering(package);
    addPlayback(package);
    addResults(package);
    addScreenCommands(package);
    addRequests(package);
    package.bind(sc::club().clubKuaInfo, [](const auto& state) {
        proxy<time::TimeProxy>().checkTime(state.ltime);
        proxy<time::TimeProxy>().checkTime(state.rwdltime);
    });
}

}  // namespace game::unionWar
