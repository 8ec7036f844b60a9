/*
 * Turns replies about servants into stored records and red dots, and the player's taps into
 * requests. `init` registers the commands and binds two replies: a new list refills the
 * `ServantProxy` and then re-marks the dots, while a reply about skins only renews what is worn.
 * The requests take the servant from `detailId`, and the aptitude tries also take `zzSkillId`, so
 * both must be set before a button is used. `SkillDots` remembers which dots are lit, so that
 * repeated marking stays cheap.
 */
#include "game/servant/servant.h"
#include <algorithm>
#include <set>
#include "cs/hero.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/servant/training.h"
#include "game/welfare/welfare.h"
#include "gameui/early_tap.h"
#include "gameui/keys.h"
#include "gameui/switches.h"

namespace game::servant {

static ServantProxy& store() { return proxy<ServantProxy>(); }

// ---- red dots

namespace {
/// There are a thousand of them, and any reply about a servant looks at all. So only changes are reported.
struct SkillDots : Proxy {
    // The values index `folders` in `set`, so both must keep the same order.
    enum Kind { ep, pk, gh };
    void set(Id servant, Kind kind, Id skill, bool isLit) {
        constexpr const char* folders[] = {"/epSkill/", "/pkSkill/", "/ghSkill/"};
        // `insert` reports true only for a dot that was dark, and `erase` counts 1 only for one
        // that was lit. A skill that was never lit and still is not gives 0, and nothing is
        // marked.
        const bool isNew = isLit ? lit.insert({servant, kind, skill}).second : lit.erase({servant, kind, skill}) > 0;
        if (isNew) mark(isLit, dotOf(servant, folders[kind] + toText(skill)));
    }
    std::set<std::tuple<Id, Kind, Id>> lit;
};
}  // namespace

// The price of a level is compared with the experience in the servant's own record, so this has to
// run after the records are loaded. Battle skills must also be below their highest level.
static void markSkills() {
    auto& dots = proxy<SkillDots>();
    for (const auto& [id, servant] : store().getServantList()) {
        for (const auto& skill : servant.epskill) dots.set(id, dots.ep, skill.id, skill.exp <= servant.zzexp);
        for (const auto& skill : servant.pkskill)
            dots.set(id, dots.pk, skill.id, skill.exp <= servant.pkexp && skill.level < skill.maxLevel);
    }
}

/// Several servants may live on the same item, so all are looked at whenever the bag changes.
static void markHalos() {
    auto& dots = proxy<SkillDots>();
    for (const auto& [id, servant] : store().getServantList())
        for (const auto& skill : servant.ghskill) {
            // `front` needs at least one item.
            if (skill.upItem.empty()) continue;
            const auto& price = skill.upItem.front();
            dots.set(id, dots.gh, skill.id, bag::owned(price.id) >= price.count && skill.level < skill.maxLevel);
        }
}

// The dot asks for the stock of items and for a level exactly at the cap of the rank. A servant
// who is not owned is left alone.
static void markAdvance(Id id) {
    constexpr std::int64_t plenty = 3;  // of each item, though a promotion takes only one
    const auto* servant = store().getServantById(id);
    if (!servant) return;
    const auto& rank = servant->nobilityConf;
    const bool hasItems = std::ranges::all_of(rank.need, [](Id item) { return bag::owned(item) >= plenty; });
    // `all_of` is true for an empty list, so a rank that needs no items has to be ruled out here.
    mark(hasItems && servant->level == rank.max_level && !rank.need.empty(), dotOf(id, "/advancement"));
}

// ---- requests

constexpr double afterTheReply = 0.4;  // seconds without input

static void levelUp() {
    const Id id = store().detailId;
    const bool isTen = store().isTenLvUp && isSwitchedOn("upLvTen");  // else the screen tells the price of one
    auto request = isTen ? newCS(cs::hero::upgradeTen{.id = id}) : newCS(cs::hero::upgrade{.id = id});
    request.then(guide::goStep).then([] { ka(afterTheReply); }).send();
}

// The dots of all servants are looked at again, because the items used here may count towards the
// promotion of others too. The open view is told to close before the success screen is shown.
static void promote() {
    const auto granted = [] {
        for (const auto& [id, servant] : store().getServantList()) markAdvance(id);
        store().closeView();
        servantAdvSuc.show();
        servantStaUp();
        ka(afterTheReply);
    };
    newCS(cs::hero::upsenior{.id = store().detailId}).then(granted).send();
}

// `praise` is kept as a view until the reply comes, so it must point to text that lives that long,
// such as the literals passed below.
static void raiseSkill(const cs::Action& action, std::string_view praise) {
    notePaysPoints();  // his experience
    newCS(action).then([praise] { tip(lang(praise)); }).then(servantLvUp).send();
}

// Tries the skill that `upZzSkill` stored in `zzSkillId` when it opened the book view. A success
// and a lost book arrive as different results of the same request. Both hold back input for a
// moment and tell the screen through their own signal, but only a success floats awards.
static void tryAptitude(Id type) {
    constexpr int failed = 2;  // no refusal: the book is gone
    const auto succeed = [] {
        ka(afterTheReply);
        floatAwards();
        store().doSucAction();
    };
    const auto fail = [] {
        ka(afterTheReply);
        store().doFailAction();
    };
    newCS(cs::hero::upzzskill{.id = store().detailId, .type = type, .sid = store().zzSkillId})
        .then(succeed)
        .on(failed, fail)
        .send();
}

static void initTraining(Package& package) {
    // These numbers go to the server and do not follow the buttons: `btnUp1` sends 2, `btnUp2`
    // sends 1 and `btnUp3` sends 3.
    constexpr Id byExperience = 1, byBook = 2, byStarBook = 3;
    package.command(setTenLvUp, [](bool on) { store().isTenLvUp = on; });
    package.command(lvUp, levelUp);
    package.command(advancement, promote);
    package.command(upPkSkill, [](Id skill) {
        raiseSkill(cs::hero::uppkskill{.id = store().detailId, .sid = skill}, "wife.upSkill");
    });
    package.command(upGhSkill, [](Id skill) {
        raiseSkill(cs::hero::upghskill{.id = store().detailId, .sid = skill}, "servant.ghUp");
    });
    package.command(upZzSkill, [](Id skill) { bookUpLvView.show(store().zzSkillId = skill); });
    package.command(btnUp1, [] { tryAptitude(byBook); });
    package.command(btnUp2, [] { tryAptitude(byExperience); });
    package.command(btnUp3, [] { tryAptitude(byStarBook); });
}

// ---- the ways to the screens

static void openDetail(Id id) {
    // While the detail view is open `detailId` must not change, or its buttons would send requests
    // for another servant.
    if (!store().getServantById(id) || servantDetailView.isShown()) return;
    store().detailId = id;
    servantDetailView.show();
    guide::goStep();
}

// An id of 0 means that no story has named a servant, and then nothing opens.
static void reveal() {
    if (store().newHeroId != 0) servantGetView.show(store().newHeroId);
}

// `sortById` gives each servant the same value, so that only the tie-break by id in `sortBy`
// decides.
static void initWays(Package& package) {
    package.command(showForParade, [] {
        // The flag is up only while `show` runs, so the view has to read it while opening. Later
        // openings by other ways find it false.
        store().isForParade = true;
        servantView.show();
        store().isForParade = false;
    });
    package.command(showServantDetail, openDetail);
    package.command(setNewServantId, [](Id id) { store().newHeroId = id; });
    package.command(showNewServant, reveal);
    package.command(sortById, [] { store().sortBy([](const auto&) { return 0; }); });
    package.command(sortByLevel, [] { store().sortBy(&ServantRecord::level); });
    package.command(sortByAbility, [] { store().sortBy(&ServantRecord::rTotalZz); });
    package.command(sortByProperty, [] { store().sortBy(&ServantRecord::totalEp); });
    package.command(markServantAdvance, markAdvance);
    package.command(refreshServant, tells(&ServantProxy::refreshServant));
}

void init(Package& package) {
    for (const auto part : {initList, initDetail, initDialogs, initTraining, initWays}) part(package);
    package.bind(sc::hero().heroList, [](const auto& list) {
        constexpr Id giftOfTheGroup = 44;
        // Loading comes first, since the lookups and marks below read the new records. The signal
        // comes last, so listeners find records and dots up to date.
        store().loadServantList(list);
        if (store().getServantById(giftOfTheGroup)) welfare::isGetGuanqun();
        markSkills();
        markHalos();
        store().upServantList();
    });
    package.bind(sc::hero().skin, [](const auto&) {
        store().loadServantDress();
        store().upSkinList();
        store().refreshServant();
    });
    // Only halos are paid with items, so a change in the bag does not call for a look at the other
    // skills.
    store().listen(proxy<bag::BagProxy>().upItemList, markHalos);
}

}  // namespace game::servant
