// The duel's hub: the two candidates, the phase, and what there is to win.
#include <algorithm>
#include "cs/huodong.h"
#include "game/help/help.h"
#include "game/manDuel/manDuel_views.h"
#include "gameui/close_after.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/rules.h"
#include "gameui/pictures.h"
#include "gameui/tabs.h"
#include "sornmvc/format.h"

namespace game::manDuel {

// Scales a tall picture down to the height in the layout but never enlarges a small one. With 400
// in the layout, a picture 800 high gets 0.5 and one 300 high stays at 1. The inner max keeps a
// picture without height from dividing by zero.
void showFigure(const Node& image, std::string_view path) {
    const float own = image.image(path).as<Picture>().natural().size().h;
    image.scale(std::min(1.0f, image.laidOut().size.h / std::max(1.0f, own)));
}

void showCandidates(const Node& site) {
    // side moves on only in the loop's last statement, so all three nodes belong to the same
    // candidate. ofSide adds one: side 0 fills figure1 and name1.
    for (int side = 0; const Candidate& one : proxy<ManDuelProxy>().fightHeros) {
        showFigure(site.at(ofSide("figure", side)), one.fullIcon);
        getSkinface(site.at(ofSide("figure", side)), one.entry.pkID, one.entry);
        site.at(ofSide("name", side++)).text(one.name);
    }
}

static GridSpec filledLines() { return {.perLine = 5, .glows = true, .fill = true}; }

TierListSpec teamRewards(const std::string& row) {
    const auto sides = [] {
        const auto& team = ManDuelProxy::cfg().teamRank;
        return std::vector<RankTier>{{.member = rewards(team.victory), .name = lang("duel.team.result_win")},
                                     {.member = rewards(team.defeat), .name = lang("duel.team.result_fail")}};
    };
    const auto hideTitle = [](const Node& box, const RankTier&) { box.at("memberTitle").visible(false); };
    return {.tiers = sides, .row = row, .grid = filledLines(), .more = hideTitle};
}

void closeWithDuel(PanelUI& view) {
    // left refers into the proxy, while id is a copy of the value at opening. The two differ as
    // soon as setFightHeros puts someone else on the left.
    const auto& left = proxy<ManDuelProxy>().fightHeros[0].entry;
    closeAfter(view, [&left, id = left.pkID] { return left.pkID == id; });
}

namespace {

TierListSpec rankRewards() {
    const auto tellSkins = [](const Node& box, const RankTier& tier) {
        Texts lines;
        for (const Candidate& one : proxy<ManDuelProxy>().fightHeros)
            lines.push_back(lang("duel.topRank_awardIntro", one.name, one.skinName + "x1"));
        // Only the tier that starts where the first configured range starts gets the title and the
        // lines about the skins.
        const bool isFirst = tier.first == ManDuelProxy::cfg().winnerRank.front().rand.rs;
        box.at("memberTitle").visible(isFirst).at("intro").text(joined(lines, "\n"));
    };
    return {.tiers = [] { return rankTiers(ManDuelProxy::cfg().winnerRank); },
            .row = "activity/manDuel/item2",
            .title = TierTitle::plain,
            .grid = filledLines(),
            .more = tellSkins};
}

std::string ownResult() {
    const auto& own = ManDuelProxy::duiJueInfo();
    // The order matters: a player without a side and a duel without a winner both have 0, and
    // comparing those two would read as a victory. The last line therefore runs only when both ids
    // are set.
    if (own.cfg.state < decided) return lang("duel.team.act_unStart");
    if (own.pkID == 0) return lang("duel.team.unJoin");
    if (own.winID == 0) return lang("duel.nojiesuan");
    return lang(own.winID == own.pkID ? "duel.team.result_win" : "duel.team.result_fail");
}

class ManDuelView : public Screen {
public:
    explicit ManDuelView(int firstTab) : Screen("activity.manDuel.indexPageView") {
        on("helpEvent", [this] { help::showHelp(duel_.isOfServants() ? "servantPk" : "wifePk"); });
        on("enterAct", getEnterActCall);
        on("rankEvent", getRankCall);
        on("getRewardsEvent", getRewardsCall);
        for (const std::string tab : {"1", "2", "3"}) tabs_.addBtn(at("tabBtn" + tab), at("box" + tab));
        // The tabs count from 1, so a firstTab of 0 opens the first and 9 the third. This has to
        // follow the loop, because the upper bound is the number of tabs added.
        tabs_.cut(std::clamp(firstTab, 1, tabs_.getSize()));
        draws([this] {
            showCandidates(at(""));
            skins_.show({duel_.fightHeros.begin(), duel_.fightHeros.end()});
            showIntro();
            showStatus();
        });
        timers.every(1, [this] { tick(); });
    }

private:
    void showIntro() const {
        const auto& cfg = duel_.cfg();
        const auto& [left, right] = duel_.fightHeros;
        // The text is cut at its first comma: "1,20" gives "1" and "20". Without a comma, npos + 1
        // wraps to 0, so "5" fills both places with "5".
        const auto comma = cfg.pkSev.find(',');
        at("scene").image(getServantWifeStarbg(duel_.kind()));
        at("titleImg").image(getServantWifeTitle(duel_.kind()));
        at("areaInfo").text(lang("duel.join.areaTxt", cfg.pkSev.substr(0, comma), cfg.pkSev.substr(comma + 1)));
        at("fight_title/data").text(datesIn("duel.act_time_title", cfg.info.sTime, cfg.info.eTime));
        at("rtxt_node/detail").text(lang("duel.act_detail_type" + toText(duel_.kind()), left.name + "、" + right.name));
    }

    void showStatus() const {
        const auto side = duel_.ownSide();
        showPhase();
        // The reward can be fetched only after the decision, by a player who has a side and whose
        // get is still 0.
        buttonClickEnabled(at("box2/btn3_0"), duel_.cfg().state == decided && side && duel_.duiJueInfo().get == 0);
        at("box2/txt1").text(lang("duel.team.atTeam", side ? duel_.fightHeros[*side].name : lang("duel.team.unJoin")));
        at("box2/txt2").text(lang("duel.team.teamResult", ownResult()));
    }

    void showPhase() const {
        const Id state = duel_.cfg().state;
        // The clamp keeps the key within the titles 0 to 3, so a state of 5 would show the title
        // of 3.
        const std::string phase = lang("duel.statu_title" + toText(std::clamp<Id>(state, 0, decided)));
        const auto left = duel_.secondsLeft();
        at("rtxt_node/countdown").text(left > 0 ? lang("duel.cd_time_title", phase, lang("time", left)) : phase);
        buttonClickEnabled(at("btn1"), state > preparing);
        buttonClickEnabled(at("box1/btn3"), state == decided);
    }

    void tick() {
        showPhase();
        // The server is asked for news only when the time of an undecided phase has run out;
        // decided is the last phase, with nothing to wait for.
        if (duel_.secondsLeft() > 0 || duel_.cfg().state == decided) return;
        // The callback holds the proxy and not this screen, which may be closed before the answer
        // comes.
        const auto answered = [&duel = duel_] { duel.isAsking = false; };
        // The flag goes up only if poll() returns true, and the end callback takes it down. While
        // it is up, new duel data does not reopen the hub for a player who has left it.
        if (newCS(cs::huodong::hd342Info{}).end(answered).poll()) duel_.isAsking = true;
    }

    static void showSkin(const Node& box, const Candidate& one) {
        showFigure(box.at("figure"), one.skinIcon);
        box.at("skinName").text(one.skinName);
        box.at("name").text(one.name);
        box.at("intro").text(one.skinIntro);
    }

    ManDuelProxy& duel_ = proxy<ManDuelProxy>();
    TabFM tabs_{};
    // The Screen base is built before these fields, so the lists can be given *this, and the
    // fields are ready before the constructor's body uses them.
    List<Candidate> skins_{*this, "box3/listView3", "activity/manDuel/item3", showSkin};
    TierList places_{*this, "box1/listView1", rankRewards()};
    TierList sides_{*this, "box2/listView2", teamRewards("activity/manDuel/item2")};
};

}  // namespace

// Both names open the same class. It takes its pictures and texts from the kind of duel in the
// proxy, not from the name it was opened by.
void addMainViews(Package& package) {
    package.view<ManDuelView>(manDuelView);
    package.view<ManDuelView>(womanDuelView);
}

}  // namespace game::manDuel
