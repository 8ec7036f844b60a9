// What the war has brought: the result of a battle, the rewards, all battles, and the two rankings.
#include <algorithm>
#include <ranges>
#include "engine/action.h"
#include "game/union/union.h"
#include "game/unionWar/keys.h"
#include "gameui/close_after.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/names.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/steps.h"
#include "gameui/rankings.h"
#include "platform/server_info.h"
#include "sc/ranking.h"
#include "sornmvc/format.h"

namespace game::unionWar {
namespace {

// The full-width colon is added here, so a text used as a label must not end in a colon of its
// own.
std::string titled(std::string_view key, const std::string& value) { return lang(key) + "：" + value; }
std::string scoreText(Id score) { return titled("union.war.clubFighScoreTitle", toText(score)); }

// The window reads clubKuaWin once, in its constructor, and does not redraw when the record
// changes. The record must therefore be filled before the window opens, which is why kuaLookWin
// opens it from its reply.
class ResultView : public Dialog {
public:
    explicit ResultView(bool isAfterPlayback) : Dialog("union.fightResult") {
        const auto& result = sc::club().clubKuaWin;
        // Only 1 counts as a victory; 0 and every other value show the defeat.
        const bool hasWon = result.isWin == 1;
        const Node box = at("box");
        box.at(hasWon ? "victory" : "defeat").visible(true);
        // Without an opponent's name the pairing keeps whatever the layout gives it, rather than
        // showing a name against nothing.
        if (!result.fname.empty())
            box.at("pairing").text(result.name + "  " + lang("union.war.VS_title") + "  " + result.fname);
        box.at("score").text(scoreText(result.gejifen));
        // The box is first moved by 1334 and then travels the same distance back in half a second,
        // so it comes to rest where the layout put it. The two numbers must stay equal.
        box.place(box.place().x, box.place().y + 1334).run(engine::easeInOut(2.5f, engine::moveBy(0.5, {0, -1334})));

        // The winner is settled when the window opens: with isWin 0, cid 5 and fcid 9 the button
        // asks for the playback of 9. After a playback nothing is asked, as replay shows the
        // records already held.
        on("playEvt", [this, isAfterPlayback, winner = hasWon ? result.cid : result.fcid] {
            if (isAfterPlayback) return replay();
            kuaPKbflog(winner);
            PanelUI::close();
        });
        // kuaLookHit takes its club from clubKuaWin.cid, so the ranking belongs to the battle
        // shown here only while that record is unchanged.
        on("hurtRankEvt", [this] {
            kuaLookHit();
            PanelUI::close();
        });
    }

private:
    // Sends no request: the black mask starts at once, and 1.2 seconds later this window closes
    // and the fight view opens on the data already there.
    void replay() {
        maskBlackAction(panel_);
        const auto show = [this] {
            PanelUI::close();
            showFightView();
        };
        play(*this, {{1.2, show}});
    }
};

// Both chests and all captions are drawn again by refill, so a claimed reward shows as soon as the
// records behind it are redrawn. The buttons only send kuaPKrwdget with 1 or 2 and change nothing
// here themselves.
class UnionWarRewardView : public Dialog {
public:
    UnionWarRewardView() : Dialog("union.union26") {
        on("addDeskEvent1", [] { kuaPKrwdget(1); });
        on("addDeskEvent2", [] { kuaPKrwdget(2); });
        at("own/caption").text(titled("union.war.clubRewardTitle2", lang("union.war.clubRewardDes")));
        draws([this] { refill(); });
        closeAfter(*this, hasRewards);
    }

private:
    /// It beats while he may open it.
    void showChest(std::string_view path, bool isClaimed, bool isForHim) const {
        const std::string picture = "assetsRes/res/stage/unionWar/btn/" + toText(isClaimed ? 26 : 27) + ".png";
        // refill runs many times on the same node. Stopping the old beat and restoring the scale
        // keeps a claimed chest from beating on or staying enlarged, and keeps beats from piling
        // up on an unclaimed one.
        const Node chest = at(path).stopActions().scale(1);
        chest.as<engine::Button>().images(picture, picture);
        if (isForHim && !isClaimed) repeatScale(chest);
    }

    void refill() const {
        const auto& rewards = sc::club().clubKuapkrwd;
        // A getCuid of 0 means that nobody has taken the club's chest yet.
        const bool isTaken = rewards.getCuid != 0, isLeader = union_::isMengZhu(sc::club().memberInfo.post);
        // His own chest beats only if clubKuaInfo has a heroid and isGet is still 0; the club's
        // chest beats only for the leader, though others see it too.
        showChest("own/chest", rewards.isGet != 0, sc::club().clubKuaInfo.heroid != 0);
        showChest("club/chest", isTaken, isLeader);
        at("club/victory").visible(rewards.isWin == 1);
        at("club/defeat").visible(rewards.isWin != 1);
        // The taker's name is used only once the chest is taken. Until then the leader and the
        // other members read different waiting texts.
        const std::string taker = rewards.getCname.empty() ? "" : lang("union.war.lingquzhe1") + rewards.getCname;
        const std::string waiting = lang(isLeader ? "union.war.lingquzhe3" : "union.war.lingquzhe2");
        at("club/caption").text(titled("union.war.clubRewardTitle1", isTaken ? taker : waiting));
        const std::string opponent =
            withServer(rewards.fservid, rewards.fname) + lang("union.war.Duishoudengji", rewards.flevel);
        // An fcid of 0 means there was no opponent; the text built above is then dropped in favour
        // of the word for none.
        at("opponent").text(lang("union.war.benciDuishou") + (rewards.fcid == 0 ? lang("union.war.none") : opponent));
    }
};

class MoreFightLogView : public Dialog {
public:
    MoreFightLogView() : Dialog("union.moreFightLog") {
        closeOn("HIT");
        // The row hands over its own cid, so kuaLookWin fetches that battle and not the one of his
        // own union.
        list_.on("lookEvent", [](const wire::SCclubKualooklog& battle) { kuaLookWin(battle.cid); });
        draws([this] {
            list_.show(sc::club().clubKualooklog);
            at("empty").visible(list_.data().empty());
        });
    }

private:
    static void fill(const Node& box, const wire::SCclubKualooklog& battle, std::size_t row) {
        // Rows count from 0 and the numbers shown from 1, so the first battle starts with "1.".
        box.at("name").text(toText(row + 1) + "." + withServer(battle.servid, battle.name));
        box.at("line").text(getLogStr(battle));
    }

    List<wire::SCclubKualooklog> list_{*this, "list", "union/moreFightLogItem", fill};
};

// Both tabs are built from clubKuahit while the dialog is constructed and keep their own copies of
// rows and footer. A later change of the record does not reach an open window.
class HurtRankView : public RankScreen<Dialog> {
public:
    // Tab 1 holds the winners and tab 2 the losers. A number outside is pulled to the nearest tab:
    // 0 opens 1, and 5 opens 2.
    explicit HurtRankView(int first)
        : RankScreen({.layout = "union.hurtRank",
                      .tabs = {tabOf(this, "winBtn", true), tabOf(this, "faildBtn", false)},
                      .first = std::clamp(first, 1, 2)}) {}

private:
    // Takes the list by value because it sorts it; the record keeps the order in which it came.
    static std::vector<RankRow> byDamage(std::vector<wire::SChitlist> hits) {
        // Highest damage first, and equal damage stays in the order received. Places are then
        // counted by row, so hits of 900, 700 and 700 get 1, 2 and 3 and no place is shared.
        std::ranges::stable_sort(hits, std::greater(), &wire::SChitlist::hit);
        std::vector<RankRow> rows;
        for (const auto& one : hits)
            rows.push_back(
                {.place = std::ssize(rows) + 1, .name = one.name, .value = parseNum(one.hit), .extra = toText(one.hh)});
        return rows;
    }

    // Runs before the base class is constructed, so view may only be stored here; it is first used
    // when the tab is drawn.
    static RankTab tabOf(const HurtRankView* view, std::string button, bool isWinner) {
        const auto& both = sc::club().clubKuahit;
        // Picks the side whose outcome fits the tab. If my.isWin is 0, the winners' tab compares
        // false with true and takes f, and the losers' tab takes my.
        const auto& side = (both.my.isWin == 1) == isWinner ? both.my : both.f;
        const std::string footer =
            lang(isWinner ? "union.war.winClubTitle" : "union.war.loseClubTitle", withServer(side.servid, side.cname));
        return {.button = std::move(button),
                .list = {.rows = [rows = byDamage(side.list)] { return rows; }, .stripe = Stripe::even},
                .drawn = [view, footer] { view->at("footer/text").text(footer); }};
    }
};

// The first three clubs of clubkuajf stand on cards and the rest in the list below. Both parts use
// the constant cards as the border, so no club is shown twice or left out.
class ClubRankView : public Dialog {
    static constexpr std::size_t cards = 3;

public:
    ClubRankView() : Dialog("union.clubFightRankView") {
        draws([this] { refill(); });
    }

private:
    void refill() const {
        const auto& all = sc::ranking().clubkuajf;
        // Each place shows either its card or its vacant sign. With two clubs, cards 1 and 2 and
        // the vacant sign 3 are visible.
        for (std::size_t i = 0; i < cards; ++i) {
            at("vacant" + toText(i + 1)).visible(i >= all.size());
            const Node card = at("card" + toText(i + 1)).visible(i < all.size());
            if (i < all.size()) fillCard(card, all[i]);
        }
        at("empty").visible(all.empty());
        showOwn();
    }

    static void fillCard(const Node& card, const wire::SCclubkuajf& club) {
        // The picture follows the rid of the club, not the number of the card, so the cards look
        // right only if the record comes in order of rank.
        for (const Id place : {1, 2, 3}) card.at("img" + toText(place)).visible(club.rid == place);
        card.at("cloud").visible(club.rid == 1);
        card.at("name").text(club.cname);
        card.at("score").text(scoreText(club.score));
        card.at("server").text(serverName(club.servid));
        card.at("leader").text(club.mzname);
    }

    static std::vector<RankRow> belowCards() {
        std::vector<RankRow> rows;
        // Dropping three from a shorter list leaves an empty one, so no check of the size is
        // needed.
        for (const auto& club : sc::ranking().clubkuajf | std::views::drop(cards))
            rows.push_back({.place = club.rid,
                            .name = club.cname,
                            .value = scoreText(club.score),
                            .server = titled("union.war.quFuTitle", serverName(club.servid)),
                            .extra = titled("union.war.tpos1", club.mzname)});
        return rows;
    }

    // Tells three cases apart by cname: "0" for no union, a name for a union in the record, and
    // empty for one the record does not give.
    static OwnLine ownLine() {
        const auto& own = sc::ranking().myclubkuaRid;
        const std::string unranked = lang("union.norank");
        // This test has to come first, since "0" is not empty and would otherwise be shown as the
        // name of a union.
        if (own.cname == "0") return {lang("union.nounion"), unranked, scoreText(own.score), toText(own.servid)};
        if (!own.cname.empty())
            return {own.cname, placeOrUnranked(own.rid), scoreText(own.score), serverName(own.servid)};
        // Here the name comes from the union's own data, or stays empty without it, and the server
        // is the one he is on. The score is shown as 0.
        const auto* club = proxy<union_::UnionProxy>().unionInfo();
        Id server = 0;
        fromText(serverinfo().id, server);
        return {club ? club->name : "", unranked, scoreText(0), serverName(server)};
    }

    void showOwn() const {
        const OwnLine own = ownLine();
        at("own/name").text(titled("union.war.myClubTitle", own.name));
        at("own/rank").text(titled("union.war.rankTitle", own.place));
        at("own/server").text(titled("union.war.quFuTitle", own.server));
        // ownLine has already put the label before the score, so unlike the other three it gets
        // none here.
        at("own/score").text(own.value);
    }

    RankList list_{*this, "list", {.rows = belowCards, .row = "union/clubFightRankItem", .medal = false}};
};

}  // namespace

// hurtRankView is given no command here; addScreenCommands opens it through showHurtRankView, on
// tab 1.
void addResults(Package& package) {
    package.view<ResultView>(resultView, fightResult);
    package.view<UnionWarRewardView>(unionWarRewardView, showResultRewardView);
    package.view<MoreFightLogView>(moreFightLogView, showMoreFightLogView);
    package.view<HurtRankView>(hurtRankView);
    package.view<ClubRankView>(clubRankView, showClubRankView);
}

}  // namespace game::unionWar
