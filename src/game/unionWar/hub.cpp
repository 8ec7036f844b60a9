// The main screen of the war, and the two line-ups before the battle.
#include "conf/conf.h"
#include "game/help/help.h"
#include "game/rank/rank.h"
#include "game/servant/servant.h"
#include "game/time/time.h"
#include "game/unionWar/keys.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/names.h"
#include "gameui/parts/part.h"
#include "gameui/portraits.h"
#include "sornmvc/format.h"

namespace game::unionWar {
namespace {

// The numbers are those of the server's tType, from 1 to 5. They also end the language keys of the
// countdown, so neither the order nor the start may change.
enum Phase { signingUp = 1, matching, waiting, fighting, resting };

const wire::SCclubKuaInfo& state() { return sc::club().clubKuaInfo; }
bool isQualified() { return state().mytype == 1; }
bool hasOpponent() { return state().mType == 1; }
time::TimeProxy& clock() { return proxy<time::TimeProxy>(); }

/// Empty when the time is up.
std::string timeLeft(const wire::CdLabel& countdown) {
    // An unset countdown of 0 is sorted out before the clock is asked.
    return countdown.next > 0 && clock().getLong(countdown.next) > 0 ? clock().showTime(countdown.next) : "";
}

// The fight has a fixed text instead of a countdown. For the rest the phase becomes part of the
// key: phase 2 asks for union.war.joinCd2. A phase outside 1 to 5 has no such key and gives an
// empty text, as does a time that has run out.
std::string phaseCountdown() {
    const Id phase = state().tType;
    if (phase == fighting) return lang("union.war.tip6");
    const std::string time = timeLeft(state().ltime);
    return time.empty() || phase < signingUp || phase > resting ? "" : lang("union.war.joinCd" + toText(phase), time);
}

// The sentence on the board, in pieces, so that the opponent's name can have its own colour.
std::vector<engine::Run> phaseText() {
    const auto plain = [](std::string_view key) { return engine::Run{lang(key), 22, {0x2C, 0x2C, 0x2C}}; };
    const Id phase = state().tType;
    // The opponent is recognised in two ways: while matching by a name that is there, while
    // waiting by mType. This has to come before the plain texts for the same two phases.
    if ((phase == matching && !state().mName.empty()) || (phase == waiting && hasOpponent()))
        return {plain("union.war.tip4"),
                {withServer(state().msevid, state().mName), 22, *readColour("crimson")},
                plain("union.war.tip4_1")};
    if (phase == signingUp) return {plain("union.war.tip3")};
    if (phase == matching) return {plain("union.war.tip5")};
    if (phase == waiting) return {plain(isQualified() ? "union.war.tip7" : "union.war.tip1")};
    // Left for the fight. Resting would get it as well, but showState() hides this board then.
    return {plain("union.war.tip6")};
}

// One button for two phases: who has entered while the unions sign up, and both line-ups while a
// union with an opponent waits. In any other phase the tap does nothing.
void start() {
    if (isSigningUp()) kuaPKCszr();
    else if (state().tType == waiting && hasOpponent()) kuaPKzr();
}

// The main screen takes its state from the server's clubKuaInfo. The countdowns have a method of
// their own, so that a tick of the clock does not redraw the rest.
class UnionWarMainView : public Screen {
public:
    UnionWarMainView() : Screen("union.union24") {
        on("resultRewardEvt", kuaPKrwdinfo);
        on("fightRankEvt", [] { rank::requestRankData("crossFight_score"); });
        on("ruleEvt", [] { help::showHelp("unionWar"); });
        on("fightOverEvt", [] {
            // A union that does not take part has no result to look at. The empty argument stands
            // for the player's own union.
            if (isQualified()) kuaLookWin({});
        });
        on("startFightEvt", start);
        on("moreEvent", showMoreFightLogView);
        // Both seals are set going once, though showState() shows one of the two boards at a time.
        for (const char* seal : {"phaseBoard/seal", "endBoard/seal"})
            repeScale(at(seal), {1.8, 0.95f, 0.95f}, {1.8, 1.05f, 1.05f});

        // The phase and the rewards have separate clocks, but one method writes both texts, so
        // either tick refreshes both.
        for (const char* label : {"kuaclubpktime", "kuaclubrwdtime"})
            listen(clock().upTime[label], [this] { showCountdowns(); });
        draws([this] {
            showState();
            showLastBattle();
        });
    }

private:
    void showState() const {
        at("scene").image(isQualified() ? "assetsRes/res/stage/union/backdrop/bg5_2.jpg"
                                        : "assetsRes/res/unionWar/field.jpg");
        // The two boards exclude each other: this one belongs to resting, phaseBoard to the other
        // phases.
        at("endBoard").visible(state().tType == resting);
        at("endBoard/text").text(lang(isQualified() ? "union.war.tip2" : "union.war.tip1"));
        at("phaseBoard").visible(state().tType != resting);
        at("phaseBoard/text").as<RichText>().runs(phaseText());
        at("rewardBtn").visible(hasRewards());
        showForces();
        showCountdowns();
    }

    void showForces() const {
        at("forces/total").text(lang("union.war.joinAllCombat") + parseNum(state().allshili));
        at("forces/servant")
            .text(lang("union.war.menke", state().hname.empty() ? lang("union.war.none") : state().hname));
        at("forces/power").text(lang("fight.fight") + parseNum(state().hpower));
        // The figure needs the servant's dress, which is taken from the player's own servants and
        // not from the war's data. If he is not found there, the figure is hidden, while name and
        // power still come from the server.
        const auto* sent = proxy<servant::ServantProxy>().getServantById(state().heroid);
        if (sent) setServantImg(at("champion"), state().heroid, sent->dress);
        at("champion").visible(sent != nullptr);
    }

    void showCountdowns() const {
        find("clock/time").text(phaseCountdown());
        at("rewardBtn/time").text(timeLeft(state().rwdltime));
    }

    void showLastBattle() const {
        const auto& battles = sc::club().clubKualooklog;
        at("ticker/empty").visible(battles.empty());
        // back() needs at least one battle, so the empty list is tested first, here and in the
        // next line. Both texts are cleared then, and the sign for an empty list stands instead.
        at("ticker/name").text(battles.empty() ? "" : withServer(battles.back().servid, battles.back().name));
        at("ticker/line").text(battles.empty() ? "" : getLogStr(battles.back()));
    }
};

// Both line-ups side by side, the player's union at the left. They are filled once, at the
// opening; afterwards just the countdown moves.
class JoinWarListView : public Dialog {
public:
    JoinWarListView() : Dialog("union.union30") {
        showSide(at("left"), left_, sc::club().clubKuapkzr.myclub);
        showSide(at("right"), right_, sc::club().clubKuapkzr.diclub);
        const auto tick = [this] { find("clock/time").text(phaseCountdown()); };
        listen(clock().upTime["kuaclubpktime"], tick);
        // The listener waits for the next tick, so the first text is set by hand.
        tick();
    }

private:
    static void fill(const Node& box, const wire::SCcslist& member) {
        box.at("name").text(memberName(member)).colour(member.post == 1 ? "white" : "sand");
    }

    // One method for both sides. It relies on the two layouts having the same names inside.
    static void showSide(const Node& side, List<wire::SCcslist>& list, const wire::SCclubKuaCszr& club) {
        showOrEmpty(list, club.list);
        const Node leader = side.at("window/leader");
        // A union from which nobody has entered gets the empty figure, and its header and count
        // are not written. The cast drops the result, so that a void method can return in the same
        // line.
        if (club.allnum == 0) return (void)showNobody(leader);
        getRoleImg(leader, figureOf(club.mzpic), "akimbo");
        side.at("header").text(serverName(club.servid) + "  " + club.cname);
        side.at("count").text(toText(club.allnum));
    }

    // Set before the constructor's body runs, which is why showSide() can fill them there.
    List<wire::SCcslist> left_{*this, "left/list", "union/union29", fill};
    List<wire::SCcslist> right_{*this, "right/list", "union/union29", fill};
};

}  // namespace

// The commands are how the rest of the war reaches these two views; the classes themselves stay
// private to this place.
void addHub(Package& package) {
    package.view<UnionWarMainView>(unionWarMainView, showMainView);
    package.view<JoinWarListView>(joinWarListView, showJoinWarListView);
}

}  // namespace game::unionWar
