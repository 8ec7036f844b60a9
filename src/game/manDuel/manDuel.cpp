/*
 * Holds the state of the duel and decides which of its screens opens. When new duel data arrives,
 * the binding in init rebuilds the two candidates from the tables before it opens the hub, so the
 * screens read fightHeros with names and pictures filled in. The commands for the phase and the
 * ranking send a request first and choose the screen in its callback. Sides are positions in
 * fightHeros, so setFightHeros has to run before questions about sides make sense.
 */
#include "game/manDuel/manDuel.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/dress.h"
#include "conf/hero.h"
#include "conf/wife.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/manDuel/manDuel_views.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"
#include "sc/player.h"

namespace game::manDuel {

// Fills the cells from the last to the first. A total of 123456789 rounds to 123457 tenths and
// gives 1, 2, 3, 4, 5 and 7, that is 12345.7 ten-thousands. With 3600 seconds left the first three
// are "?", as 60, 600 and 1800 are reached but 7200 is not. The first cell takes all that remains,
// so a larger total loses no digits.
std::array<std::string, 6> getTotalValArr(std::int64_t total, std::int64_t secondsLeft) {
    constexpr std::int64_t timeArea[] = {60, 600, 1800, 7200, 25200, 43200};  // from when on each place is hidden
    // Adding 500 rounds to the nearest tenth, and a negative total counts as 0.
    std::int64_t tenths = (std::max<std::int64_t>(0, total) + 500) / 1000;
    std::array<std::string, 6> cells;
    for (int place = 5; place >= 0; --place, tenths /= 10)
        cells[place] = secondsLeft >= timeArea[place] ? "?" : toText(place == 0 ? tenths : tenths % 10);
    return cells;
}

// Each phase takes its end from a different field, and the first one from the activity's entry
// instead of the duel's own data. An unknown state gives 0, which leaves no time.
static std::int64_t endOfPhase() {
    constexpr Id event = 342;
    const auto& cfg = ManDuelProxy::cfg();
    if (cfg.state == preparing) return activity::entryOf(event).yushowTime;
    if (cfg.state == supporting) return cfg.info.eTime;
    return cfg.state == decided ? cfg.info.showTime : 0;
}

std::int64_t ManDuelProxy::secondsLeft() { return ::secondsLeft(endOfPhase(), proxy<ServerClock>().second, 0); }

// An id of 0 means nobody and matches no side, even if a slot of fightHeros is still blank.
std::optional<int> ManDuelProxy::sideOf(Id candidate) const {
    for (const int side : {0, 1})
        if (candidate != 0 && fightHeros[side].entry.pkID == candidate) return side;
    return {};
}

std::optional<int> ManDuelProxy::winningSide() const {
    // The winner in details counts first; the one in duijue is used when that names neither
    // candidate.
    const auto side = sideOf(sc::djhuodong().details.winID);
    return side ? side : sideOf(duiJueInfo().winID);
}

wire::Scalldetails ManDuelProxy::getPkMembers(int side) const {
    const auto* sent = findBy(sc::djhuodong().details.pk, &wire::Scalldetails::pkID, fightHeros[side].entry.pkID);
    wire::Scalldetails members = sent ? *sent : wire::Scalldetails();
    // A player without a side has an empty optional, which equals neither 0 nor 1, so he is added
    // to no list.
    if (ownSide() != side) return members;
    const auto& me = sc::user().user;
    // He is removed before he is put in front, so he appears once whether or not the server listed
    // him.
    std::erase_if(members.user, [&](const auto& one) { return one.uid == me.uid; });
    members.user.insert(members.user.begin(), {.uid = me.uid, .name = me.name});
    return members;
}

const std::vector<wire::Sdjlist>& ManDuelProxy::ranksOf(int side) const {
    const auto& ranks = sc::djhuodong().rank_list;
    // The server splits the rankings by the candidates' ids, not by side: with 12 on the left and
    // 7 on the right, the left side's ranking is big.
    return fightHeros[side].entry.pkID < fightHeros[1 - side].entry.pkID ? ranks.small : ranks.big;
}

static Candidate servantOf(const wire::Herolist& entry) {
    const auto& skin = conf().servantDress[entry.skinID];
    return {.entry = entry,
            .name = conf().hero[entry.pkID].name,
            .fullIcon = getServantFullIconUrl(entry.pkID),
            .skinName = skin.name,
            .skinIntro = skin.intro,
            .skinIcon = getServantfullDressImgUrl(skin.id)};
}

static Candidate wifeOf(const wire::Herolist& entry) {
    const auto& skin = conf().wifeDress[entry.skinID];
    return {.entry = entry,
            .name = conf().wife[entry.pkID].wname,
            .fullIcon = getWifeIconUrl(entry.pkID),
            .skinName = skin.name,
            .skinIntro = skin.intro,
            .skinIcon = getWifefullDressImgUrl(skin.id)};
}

static Candidate candidateOf(std::size_t side) {
    const auto& entries = ManDuelProxy::cfg().set.pk;
    Candidate one;
    if (side < entries.size()) one = ManDuelProxy::isOfServants() ? servantOf(entries[side]) : wifeOf(entries[side]);
    // This comes before the fallback for the skin, so a candidate without name or skin gets the
    // default picture for both.
    if (one.name.empty()) one.fullIcon = defaultIcon;
    if (one.skinName.empty()) one.skinIcon = one.fullIcon;
    return one;
}

// The array is assigned in place, which keeps references to its entries valid, such as the one
// closeWithDuel holds.
void ManDuelProxy::setFightHeros() { fightHeros = {candidateOf(0), candidateOf(1)}; }

static void showMainView() {
    if (ManDuelProxy::isOfServants()) {
        manDuelView.show(1);
        womanDuelView.hide();
    } else {
        womanDuelView.show(1);
        manDuelView.hide();
    }
}

static void showIfSettled(View<> view) {
    if (ManDuelProxy::cfg().state != decided) return;
    if (!proxy<ManDuelProxy>().winningSide()) return tip(lang("duel.nojiesuan"));
    view.show();
}

static void enter() {
    const auto open = [] {
        if (ManDuelProxy::cfg().state == supporting) startDuelView.show();
        else showIfSettled(resultShowView);
    };
    newCS(cs::huodong::hd342Goto{}).then(open).send();
}

static void dispatch(Id person, const std::function<void()>& close) {
    // close is captured by copy because the reply comes after dispatch has returned. It may be
    // empty, and it runs before the signal.
    const auto tell = [close] {
        if (close) close();
        proxy<ManDuelProxy>().upPaiQianEffect();
    };
    newCS(cs::huodong::hd342Send{.id = person}).then(tell).send();
}

void init(Package& package) {
    addMainViews(package);
    addStartViews(package);
    addResultViews(package);
    package.command(showDuelView, showMainView);
    for (const auto& key : {getEnterActCall, showStartDuelView, showResultShowView}) package.command(key, enter);
    for (const auto& key : {getRankCall, showPersonRankView})
        package.command(key, [] { newCS(cs::huodong::hd342Rwd{}).then([] { showIfSettled(personRankView); }).send(); });
    package.command(getSendServantCall, dispatch);
    package.command(getRewardsCall, [] { newCS(cs::huodong::hd342Rewards{}).take(sc::djhuodong().win).send(); });

    package.bind(sc::djhuodong().duijue, [](const auto&) {
        proxy<ManDuelProxy>().setFightHeros();
        const bool isInHub = manDuelView.isShown() || womanDuelView.isShown();
        if (isInHub || !proxy<ManDuelProxy>().isAsking) showDuelView();  // he may have left the hub that asks
    });
    package.bind(sc::djhuodong().rank_list, [](const auto&) { proxy<ManDuelProxy>().hasRanks = true; });
    package.bind(sc::djhuodong().win, [](const auto& gains) {
        std::vector<wire::ItemInfo> items;
        for (const auto& gain : gains) items.push_back(gain.items);
        showAwardPopuInfoView(rewards(items));
    });
}

}  // namespace game::manDuel
