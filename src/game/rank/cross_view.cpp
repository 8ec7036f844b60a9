/*
 * Shows the rankings across servers as three tabs: players, unions and servants. Each tab is a
 * bundle of functions that read sc::ranking() whenever they are called, so a new reply needs no
 * copying into the screen. Entering a tab runs enter(), which resets the bow button and sends the
 * request; the drawn function then chooses between the player's own line and the "unranked" box.
 * The servants' tab depends on servant_ as well, the choice made in the drop-down list.
 */
#include <algorithm>
#include <ranges>
#include "conf/hero.h"
#include "game/player/player.h"
#include "game/rank/rank_views.h"
#include "game/union/union.h"
#include "gameui/names.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/format.h"

namespace game::rank {

// These must match the order in which describe() adds the tabs, as they are compared with
// ranks_.current(). They also build node names, such as "tab2" and "box2".
constexpr int players = 1, unions = 2, servants = 3;  // the tabs
// So many unions stand on cards above the list, and the list leaves out just as many.
constexpr std::size_t unionCards = 3;

// ---- players

static std::vector<RankRow> playerRows() {
    std::vector<RankRow> rows;
    for (const auto& one : sc::ranking().shiliKua)
        rows.push_back({.place = one.rid,
                        .uid = one.uid,
                        .name = one.name,
                        .value = parseNum(one.num),
                        .server = player::serverOf(one.uid)});
    return rows;
}

// Empty when the player is not in the list; the drawn function of the tab turns that into the
// "unranked" box.
static std::optional<OwnLine> ownPower() {
    const auto* me = findBy(sc::ranking().shiliKua, &wire::fUserInfo::uid, sc::user().user.uid);
    if (!me) return {};
    return OwnLine{me->name, toText(me->rid), toText(me->num), player::serverOf(me->uid)};
}

// ---- unions

static std::string serverOf(const wire::SClubList& club) { return serverName(union_::getArea(club.id)); }

static std::string leaderOf(const wire::SClubList& club) {
    // A union in which no member holds the leader's post gets a dash.
    const auto* leader = findBy(club.members, &wire::membersInfo::post, union_::post::leader);
    return leader ? leader->name : "-";
}

static std::string headsOf(const wire::SClubList& club) {
    return outOf(club.members.size(), union_::maxMember(club.level));
}

static std::string powerOf(const wire::SClubList& club) { return lang("union.allsl") + parseNum(club.allShiLi); }

/// Two may share a place.
static std::vector<wire::SClubList> clubsInOrder() {
    // Sorts a copy, so the reply keeps its order. The sort is stable because cards and list call
    // this separately and must cut at the same union: with places 1, 2, 2, 3 the cards take the
    // first three and the list starts at place 3.
    auto clubs = sc::ranking().clubKua;
    std::ranges::stable_sort(clubs, {}, &wire::SClubList::rid);
    return clubs;
}

static std::vector<RankRow> unionRows() {
    std::vector<RankRow> rows;
    const auto clubs = clubsInOrder();
    // With three unions or fewer nothing is left after the drop, and the list has no rows.
    for (const auto& club : clubs | std::views::drop(unionCards))
        rows.push_back({.place = club.rid,
                        .name = club.name,
                        .value = powerOf(club),
                        .server = serverOf(club),
                        .extra = lang("union.pos1") + "：" + leaderOf(club) + "　" + lang("rank.peoplenum") + "：" +
                                 headsOf(club)});
    return rows;
}

// The player's union is the one that has his uid among its members; without such a union there is
// no own line.
static std::optional<OwnLine> ownUnion() {
    for (const auto& club : sc::ranking().clubKua)
        if (findById(club.members, sc::user().user.uid))
            return OwnLine{.name = club.name,
                           .place = toText(club.rid),
                           .value = powerOf(club),
                           .server = toText(union_::getArea(club.id))};
    return {};
}

void CrossServerRankView::showUnionCards() const {
    const auto clubs = clubsInOrder();
    // Counts from 0 while the cards are numbered from 1. When there are fewer unions than cards,
    // club is null and the card shows "vacant" and dashes.
    for (std::size_t place = 0; place < unionCards; ++place) {
        const auto* club = place < clubs.size() ? &clubs[place] : nullptr;
        const Node card = at("box2/card" + toText(place + 1));
        card.at("vacant").visible(!club);
        card.at("nameText").text(club ? club->name : "-");
        card.at("infoText").text(club ? lang("union.shilitip") + parseNum(club->allShiLi) : "-");
        card.at("area").text(club ? serverOf(*club) : "-");
        card.at("members").text(club ? headsOf(*club) : "-");
        card.at("leader").text(club ? leaderOf(*club) : "-");
    }
    // Asks about the whole ranking, not the rows of the list: two unions fill two cards and leave
    // the list without rows, yet the ranking is not empty.
    showEmpty(at("box2").find("listView"), sc::ranking().clubKua.empty());
}

// ---- servants

static std::string nameOfChoice(Id servant) {
    return servant == 0 ? lang("rank.servanttitle") : conf().hero[servant].name;
}

/// The list names its servants in texts.
Id CrossServerRankView::servantOf(const wire::fHeroData& row) const {
    // Once a servant is picked, all rows are about him and servant_ answers. With 0 or no pick the
    // rows are mixed, and each one's own hid has to be parsed.
    Id id = servant_.value_or(0);
    if (id == 0) fromText(row.hid, id);
    return id;
}

std::vector<RankRow> CrossServerRankView::servantRows() const {
    std::vector<RankRow> rows;
    for (const auto& one : sc::ranking().heroKua)
        rows.push_back({.place = one.rid,
                        .uid = one.uid,
                        .name = one.name,
                        .value = parseNum(one.score),
                        .server = player::serverOf(one.uid),
                        .extra = conf().hero[servantOf(one)].name});
    return rows;
}

RankTab CrossServerRankView::servantsTab(CrossServerRankView* view) {
    const auto own = [view]() -> std::optional<OwnLine> {
        // Finds the first row with the player's uid, though under "all" he may have several
        // servants in the ranking.
        const auto* me = findBy(sc::ranking().heroKua, &wire::fHeroData::uid, sc::user().user.uid);
        if (!me) return {};
        // The fourth field is the server elsewhere; here it carries the servant's name.
        return OwnLine{me->name, toText(me->rid), toText(me->score), conf().hero[view->servantOf(*me)].name};
    };
    const auto tap = [view](const RankRow& row) {
        view->choiceBox_.visible(false);
        // A RankRow does not hold the servant, so the original row is searched for again. The uid
        // alone would not do, as one player can have several rows; the place tells them apart. If
        // both agree twice, the search from the end takes the later row.
        for (const auto& one : sc::ranking().heroKua | std::views::reverse)
            if (one.uid == row.uid && one.rid == row.place) return showServantView(one, view->servantOf(one));
    };
    const auto drawn = [view, own] { view->showOwn(own().has_value()); };
    return {.button = "tab3",
            .box = "box3",
            .list = {.rows = [view] { return view->servantRows(); }, .row = "ranking/ranking10", .tap = tap},
            .own = own,
            .request = [view] { view->enter(); },
            .drawn = drawn};
}

void CrossServerRankView::toggleChoices() {
    showSoftly(choiceBox_, !choiceBox_.visible());
    // The names are filled in at the first opening and kept from then on.
    if (!choices_.data().empty()) return;
    // 0 stands for all servants, and sorting puts it ahead of the positive ids.
    std::vector<Id> ids{0};
    for (const auto& hero : conf().hero.rows()) ids.push_back(hero.heroid);
    std::ranges::sort(ids);
    choices_.show(ids);
}

void CrossServerRankView::pick(Id servant) {
    // Has to be set before the new rows are drawn, since servantOf() names them by it. Picking 0
    // is not the same as never having picked, see bow().
    servant_ = servant;
    showSoftly(choiceBox_, false);
    at("box3/chosen").text(nameOfChoice(servant));
    at("box3/unranked/why").text(lang(servant == 0 ? "rank.kua_totalservant_tip" : "rank.kua_servant_tip"));
    at("box3").find("listView").as<Scroll>().to(0);
    requestServantRankData(servant);
}

// ---- the screen

RankScreenSpec CrossServerRankView::describe(CrossServerRankView* view) {
    // This runs while the base class is being built, before the members of the view exist. So view
    // may only be captured here, and its members touched only when the functions are called later.
    const auto enter = [view] { view->enter(); };
    const auto showCard = [](const RankRow& row) { showRoleView(row.uid, Card::cross); };
    const auto unionsDrawn = [view] {
        view->showUnionCards();
        view->showOwn(ownUnion().has_value());
    };
    RankScreenSpec spec{.layout = "ranking.ranking_6"};
    spec.tabs.push_back({.button = "tab1",
                         .box = "box1",
                         .list = {.rows = playerRows, .row = "ranking/itemShili", .tap = showCard},
                         .own = ownPower,
                         .request = enter,
                         .drawn = [view] { view->showOwn(ownPower().has_value()); }});
    spec.tabs.push_back({.button = "tab2",
                         .box = "box2",
                         .list = {.rows = unionRows, .row = "ranking/itemUnion", .medal = false},
                         .own = ownUnion,
                         .request = enter,
                         .drawn = unionsDrawn});
    // Must come third to agree with the constant servants.
    spec.tabs.push_back(servantsTab(view));
    return spec;
}

// choices_ is built inside choiceBox_, so choiceBox_ has to stay declared before it in the class.
CrossServerRankView::CrossServerRankView()
    : RankScreen(describe(this)),
      choices_(choiceBox_, "names", "ranking/ranking9",
               [](const Node& box, Id servant) { box.at("btn").text(nameOfChoice(servant)); }),
      bow_(*this, "tip/btnMobai", {.done = [this] { return hasBowed(); }, .worship = [this] { bow(); }}) {
    draws([this] { at("tab3").visible(isSwitchedOn("isOpenCrossHero")); });
    on("showName", [this] { toggleChoices(); });
    for (const char* event : {"hideList", "HIT"}) on(event, [this] { showSoftly(choiceBox_, false); });
    choices_.on("pickEvent", [this](Id servant) { pick(servant); });
    listen(proxy<RankProxy>().mobaiAction, [this] {
        // Makes hasBowed() true at once, without waiting for sc::ranking().mobai to change. It
        // must be set before the refill, which is there to show the new state.
        hasJustBowed_ = true;
        bow_.refill();
    });
}

void CrossServerRankView::enter() {
    constexpr ArtPaths titleUrl{"rank/13-**.png"};
    constexpr std::pair<int, Id> titles[] = {{players, 4}, {unions, 2}, {servants, 5}};
    const int current = ranks_.current();
    // The current tab's title picture gets an empty suffix, the others a "-".
    for (const auto& [tab, title] : titles)
        at("tab" + toText(tab) + "/title").image(titleUrl(title, tab == current ? "-" : ""));
    choiceBox_.visible(false);
    // The flag belongs to the tab that was just left. Were it kept, the next tab would count as
    // bowed to as well.
    hasJustBowed_ = false;
    bow_.refill();
    // A tab entered without a pick asks for all servants, and an earlier pick is asked for again.
    if (current == servants) requestServantRankData(servant_.value_or(0));
    else requestRankData(current == unions ? "cross_club" : "cross_shili");
}

void CrossServerRankView::showOwn(bool isRanked) const {
    const Node box = at("box" + toText(ranks_.current()));
    box.find("myInfo").visible(isRanked);
    box.at("unranked").visible(!isRanked);
}

bool CrossServerRankView::hasBowed() const {
    const auto& bowed = sc::ranking().mobai;
    if (hasJustBowed_) return true;
    // All servants share one flag, whichever of them is picked.
    if (ranks_.current() == servants) return bowed.heroKua == 1;
    return ranks_.current() == unions ? bowed.clubKua == 1 : bowed.shiliKua == 1;
}

void CrossServerRankView::bow() const {
    // Hands over the optional itself, so that "never picked" reaches the request as an empty value
    // and 0 as 0.
    if (ranks_.current() == servants) mobaiServant(servant_);
    else mobai(ranks_.current() == unions ? "cross_club" : "cross_shili");
}

}  // namespace game::rank
