// Founding, finding and looking at unions.
#include <algorithm>
#include "cs/ranking.h"
#include "game/union/keys.h"
#include "game/union/rules.h"
#include "gameui/list.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/parts/rank_list.h"
#include "gameui/switches.h"
#include "sc/player.h"
#include "sc/ranking.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"

namespace game::union_ {
namespace {

bool isTakenIn() { return proxy<UnionProxy>().isInUnion(); }

// Gives nothing while the member's data is missing, 0 for somebody in a union, who has no wait,
// and otherwise the second at which his waiting time ends.
std::optional<std::int64_t> endOfWait() {
    const auto* own = proxy<UnionProxy>().memberInfo();
    return own ? std::optional(isTakenIn() ? 0 : own->ltime.next) : std::nullopt;
}

struct AddUnionView : Screen {
    AddUnionView() : Screen("union.union") {
        on("createEvent", unionCreateView);
        on("randomEvent", randomAddUnion);
        on("searchEvent", unionSearchView);
        on("rankEvent", [] { requestRankList(0); });
        on("enterEvent", [] { enterUnionMenu(""); });
        // Decided once when the screen is built, whereas what depends on membership is set in the
        // drawing below.
        at("ways/rankBtn").visible(config().appHide != "1");
        draws([this] {
            at("ways").visible(!isTakenIn());
            at("enterBtn").visible(isTakenIn());
            // The words for after the countdown. They are chosen anew at each drawing, so that
            // joining or leaving a union changes them.
            const std::string words = lang(isTakenIn() ? "union.takenIn" : "union.talk1");
            countDown(at("bubble/text"), {.end = endOfWait, .key = "union.cooling1", .over = words});
        });
    }
};

struct UnionCreateView : Dialog {
    UnionCreateView() : Dialog("union.union1") {
        // The fields are read at the tap, so the command gets what is typed at that moment.
        // Nothing is checked here, and the notice stays empty.
        on("createEvent", [this] {
            createUnion({.name = at("name").text(),
                         .qq = at("qq").text(),
                         .weixin = at("weixin").text(),
                         .password = at("password").text(),
                         .outmsg = at("outmsg").text(),
                         .isJoin = at("isJoin").as<CheckBox>().checked()});
        });
    }
};

/// Fills the piece "union/facts".
void showFacts(const Node& sheet, const Profile& club) {
    // Works from a Profile alone, so the search result and the info dialog can share it. An empty
    // outmsg shows the piece "silent" instead.
    sheet.at("name").text(lang("union.infoName", club.name, club.level));
    sheet.at("leader").text(lang("union.pos1") + "：" + leaderOf(club.members));
    sheet.at("members").text(headCount(club.members.size(), club.level));
    sheet.at("exp").text(lang("union.infoExp", club.exp));
    sheet.at("fund").text(lang("union.infoFund", club.fund));
    sheet.at("power").text(lang("union.infoSl", parseNum(club.power)));
    sheet.at("qq").text(lang("union.infoQQ", club.qq));
    sheet.at("words/outmsg").text(club.outmsg);
    sheet.at("silent").visible(club.outmsg.empty());
}

class UnionSearchView : public Dialog {
public:
    UnionSearchView() : Dialog("union.union23") {
        listen(proxy<UnionProxy>().updateUnionInfo, [this] { find_.refill(); });
    }

private:
    static bool showFound(const Node& result) {
        const auto& club = sc::club().clubInfo;
        showFacts(result, profileOf(club));
        // Has to follow showFacts, which has just written the name in another wording.
        result.at("name").text(lang("yamen.dj", club.name, club.level));
        // An id of 0 stands for no union found. Somebody already in a union gets false as well,
        // whatever he found.
        return club.id != 0 && !isTakenIn();  // else it is his own
    }

    // The id is stored before the search is sent, and applying uses the stored one rather than its
    // argument. Text changed after the search therefore does not redirect the application.
    FindById find_{*this,
                   "find",
                   {.placeholder = lang("rank.search"),
                    .hides = true,
                    .find = [](const std::string& id) { searchUnion(proxy<UnionProxy>().searchedId = id); },
                    .go = [](const std::string&) { applyUnion(proxy<UnionProxy>().searchedId); },
                    .found = showFound}};
};

class UnionInfoView : public Dialog {
public:
    // Takes the profile by value, because its members are sorted and then moved into the list. The
    // facts must be written first, as they need the leader and the head count from those same
    // members.
    explicit UnionInfoView(Profile club) : Dialog("union.union4") {
        showFacts(at("facts"), club);
        // Lower post numbers come first, and members of equal post keep the order they came in.
        std::ranges::stable_sort(club.members, {}, &wire::membersInfo::post);
        members_.show(std::move(club.members));
    }

private:
    static void fill(const Node& box, const wire::membersInfo& member) {
        const bool isOwn = member.id == sc::user().user.uid;
        const Node name = box.at("name").text(member.name), post = box.at("post").text(getPosition(member.post));
        box.at("own").visible(isOwn);
        for (const Node& text : {name, post}) text.colour(isOwn ? "gold" : "ink");
    }

    List<wire::membersInfo> members_{*this, "listView", "union/union5", fill};
};

// ---- the ranking

std::string powerText(std::int64_t power) { return lang("union.allsl") + toText(power); }

// The rows keep the order of the club list and show the rank sent with each club, not one counted
// here. The column for the server carries the head count.
std::vector<RankRow> byPower() {
    std::vector<RankRow> rows;
    for (const auto& club : sc::club().clubList)
        rows.push_back({.place = club.rid,
                        .uid = club.id,
                        .name = club.name + "(Lv:" + toText(club.level) + ")",
                        .value = powerText(club.allShiLi),
                        .server = headCount(club.members.size(), club.level),
                        .extra = lang("union.pos1") + ":" + leaderOf(club.members)});
    return rows;
}

void addButtons(const Node& box, const RankRow& row) {
    box.at("nameBtn").onTap([id = row.uid] {
        // The button keeps only the id and looks the club up at the tap, since the list may have
        // been replaced since the row was filled. A club no longer listed opens nothing.
        if (const auto* club = findById(sc::club().clubList, id)) unionInfoView.show(profileOf(*club));
    });
    box.at("applyBtn").visible(!proxy<UnionProxy>().isInUnion()).onTap([id = row.uid] { applyUnion(id); });
}

// Without a union, or while its name is still empty, the line shows the two substitute texts and
// no value. A member whose place is 0 keeps name and value and only reads as unranked; place 3
// gives "3".
OwnLine lineOf(const std::string& name, Id place, const std::string& value) {
    const bool isKnown = proxy<UnionProxy>().isInUnion() && !name.empty();
    return {.name = isKnown ? name : lang("union.nounion"),
            .place = isKnown && place > 0 ? toText(place) : lang("union.norank"),
            .value = isKnown ? value : ""};
}

std::optional<OwnLine> ownPower() {
    const auto& club = sc::club();
    // The club's entry in the list is preferred, so that his own line agrees with the row above. A
    // club outside the list falls back to the rank sent separately, with the power worked out from
    // his own union.
    const auto* listed = findById(club.clubList, club.memberInfo.cid);
    return listed ? lineOf(listed->name, listed->rid, powerText(listed->allShiLi))
                  : lineOf(club.myClubRid.cName, club.myClubRid.cRid, powerText(profileOf(ownUnion()).power));
}

// These rows carry no uid, which is fine because this tab adds no buttons that would need one.
std::vector<RankRow> byWarScore() {
    std::vector<RankRow> rows;
    for (const auto& club : sc::ranking().clubkuajf)
        rows.push_back({.place = club.rid, .name = club.cname, .value = toText(club.score), .extra = club.mzname});
    return rows;
}

std::optional<OwnLine> ownWarScore() {
    const auto& own = sc::ranking().myclubkuaRid;
    return lineOf(ownUnion().name, own.rid, toText(own.score));
}

struct UnionRankView : RankScreen<Dialog> {
    // Any number but 2 opens the first tab. The first tab needs no request of its own, as
    // requestRankList has asked for the clubs before this view is shown; the second asks for its
    // scores itself.
    explicit UnionRankView(int first)
        : RankScreen({.layout = "union.union2",
                      .tabs = {{.button = "tab1",
                                .box = "box1",
                                .list = {.rows = byPower, .row = "union/union3", .number = true, .more = addButtons},
                                .own = ownPower},
                               {.button = "tab2",
                                .box = "box2",
                                .list = {.rows = byWarScore},
                                .own = ownWarScore,
                                .request = [this] { askWarScores(); }}},
                      .first = first == 2 ? 2 : 1}) {
        draws([this] { at("tab2").visible(isSwitchedOn("mengZhan")); });
    }

    void askWarScores() {
        constexpr Id warScores = 6;
        // The list is refilled from the reply, because the rows are read from the ranking data and
        // would otherwise show the scores of an earlier request.
        request(cs::ranking::paihang{.type = warScores}).then([this] { ranks_.refill(); }).send();
    }
};

}  // namespace

void showOwnUnion() { unionInfoView.show(profileOf(ownUnion())); }

void addJoining(Package& package) {
    package.view<AddUnionView>(addUnionView);
    package.view<UnionCreateView>(unionCreateView);
    package.view<UnionSearchView>(unionSearchView);
    package.view<UnionInfoView>(unionInfoView);
    package.view<UnionRankView>(unionRankView);
}

}  // namespace game::union_
