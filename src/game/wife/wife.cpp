/*
 * Ties the keys of the wives' screens to views and commands, sends the requests and takes in the
 * answers. Commands leave ids in the proxy (`currentWifeId`, `xxooId`, `babyId`), and the views
 * and later commands read them there, so an id is set before anything is shown. Each section from
 * the server passes through `takeSection()`, which rebuilds the records and the marks at home.
 */
#include "game/wife/wife.h"
#include <climits>
#include "cs/wife.h"
#include "game/bag/bag.h"
#include "game/home/home.h"
#include "game/popups/popups.h"
#include "game/time/time.h"
#include "game/universe/universe.h"
#include "game/wife/detail_views.h"
#include "game/wife/list_view.h"
#include "game/wife/rank_views.h"
#include "game/wife/scenes.h"
#include "gameui/early_tap.h"
#include "gameui/keys.h"
#include "gameui/parts/count_picker.h"

namespace game::wife {

// ---- visits

/// A visit to somebody who is not among the player's wives has no scene: only its gains are shown.
static cs::Request visit(const cs::Action& action, const std::function<void()>& showScene) {
    const auto come = [showScene](const wire::WifeWin& brought) {
        // Both ids are stored before the scene starts, since the card, the scene and the birth
        // after it read them from the proxy.
        wives().xxooId = brought.ooxx.id;
        wives().babyId = brought.baby.id;
        if (wives().getWifeById(wives().xxooId)) showScene();
        else floatAwards();
    };
    // Not sent yet: the caller may still add an `end` and has to call `send()`.
    return newCS(action).take(sc::wife().win, come);
}

static void visitAtRandom(bool isOneKey, const std::function<void()>& end) {
    if (!isOneKey) return visit(cs::wife::sjxo{}, tells(&WifeProxy::scrollToWife)).end(end).send();
    const auto come = [](const wire::WifeWin& brought) {
        // Many visits have no single wife, so `xxooId` stays as it was; the summary reads its
        // visits from the section.
        wives().babyId = brought.baby.id;
        wives().showYjXxoo();
    };
    newCS(cs::wife::yjxo{}).take(sc::wife().win, come).end(end).send();
}

// She has been chosen already, so her card comes up at once, without the run through the gallery.
static void visitForGold() { visit(cs::wife::xxoo{.id = wives().currentWifeId}, showWifeItem).send(); }

static void presentNewWife() {
    // 0 means that there is nobody to present.
    if (wives().newWifeId == 0) return;
    getWifeView.show(wives().newWifeId);
    universe::dealSysFuncs();
}

static void addVisits(Package& package) {
    package.view<WifeListView>(wifeListView);
    package.view<WifeItemView>(wifeItemView, showWifeItem);
    package.view<MoreXxooView>(moreXxooView, showMoreXxoo);
    package.view<XxooView>(xxooView, openXxoo);
    package.view<BirthView>(birthView);
    package.view<GetWifeView>(getWifeView);
    package.command(randomf, visitAtRandom);
    package.command(love, visitForGold);
    package.command(reset, [] { newCS(cs::wife::weige{}).send(); });
    package.command(openBirth, [] {
        // Reads the child and clears it in one step. The scene, the summary and the closing
        // gallery all call this, and only the first of them shows the birth.
        if (const Id child = std::exchange(wives().babyId, 0)) birthView.show(child);
    });
    package.command(setNewWifeId, [](Id id) { wives().newWifeId = id; });
    package.command(showGetWifeView, presentNewWife);
}

// ---- her page

static void markGifts() {
    std::int64_t owned = 0;
    for (const Id item : gifts) owned += bag::owned(item);
    // The sum has 64 bits and the mark takes an int, so it is limited before the cast.
    mark(static_cast<int>(std::clamp<std::int64_t>(owned, 0, INT_MAX / 2)), "wife/gift");
}

static void give(Id item) {
    // Keeps the wife of this moment, so a count picked later still goes to her even if
    // `currentWifeId` has changed.
    const auto send = [item, wife = wives().currentWifeId](std::int64_t count) {
        newCS(cs::wife::reward{.itemId = item, .count = count, .id = wife}).then(floatAwards).send();
    };
    // The first two items belong to the intimacy race, the other two to the charm race: 92 falls
    // under the first, 93 under the second. While that race is ending, one item is sent at once,
    // without asking for a count.
    if (bag::isRaceEnding(item <= gifts[1] ? bag::Race::intimacy : bag::Race::charm)) return send(1);
    useSome({.item = item, .owned = bag::owned(item), .use = send});
}

static void addPage(Package& package) {
    package.view<WifeView>(wifeView);
    package.view<GiftView>(giftView, gift);
    package.view<WifeSkillView>(wifeSkillView, skill);
    package.command(wifeInfo, [](Id id) {
        // Before `show()`, because gifts, skills and visits for gold go by this id.
        wives().currentWifeId = id;
        wifeView.show();
    });
    package.command(btnUse, give);
    // The proxy listens, not a view, so the mark follows the bag even while her page is closed.
    wives().listen(proxy<bag::BagProxy>().upItemList, markGifts);
    package.command(skillLvUp, [](Id id) {
        notePaysPoints();  // her experience
        newCS(cs::wife::upskill{.skillId = id, .id = wives().currentWifeId})
            .then([] { tip(lang("wife.upSkill")); })
            .send();
    });
}

// ---- consort ranks

static void confer(const Conferral& conferral) {
    // The two dialogs still show the old rank, so they are hidden before the signal that brings up
    // the result.
    const auto conferred = [conferral] {
        wifeWeifenList.hide();
        wifeOrderDetail.hide();
        wives().updateCefengSuccess(conferral);
    };
    newCS(cs::wife::cefeng{.wifeid = conferral.wife, .id = conferral.to}).then(conferred).send();
}

static void addRanks(Package& package) {
    package.view<WifeOrderView>(wifeOrderView, showCefengView);
    package.view<WifeOrderDetail>(wifeOrderDetail);
    package.view<WifeWeifenList>(wifeWeifenList);
    package.view<WifeWeifenResult>(wifeWeifenResult);
    package.view<CommonDialog>(commonDialog);
    package.command(getWifeCefengInfo, [] { newCS(cs::wife::weifen{}).send(); });
    package.command(cefeng, confer);
    package.command(showCommonConfirm, [](const Runs& runs, const Buttons& answers) {
        commonDialog.show({.runs = runs, .answers = answers});
    });
    package.command(showCommonConfirm1, [](const std::string& text, const Buttons& answers) {
        commonDialog.show({.text = text, .answers = answers});
    });
}

// ---- the state

/// It runs before all who are bound to a part of the section, so they find the records in place.
static void takeSection(const wire::SC_Wife& section) {
    // Must be read before the records are loaded. The guide for the first wife starts only on the
    // step from none to exactly one, and only if `first` is set.
    const bool hadNone = wives().wifeSortList().empty();
    if (hadNone && section.wifeList.size() == 1 && proxy<universe::UniverseProxy>().first)
        proxy<popups::AwardProxy>().isFirstWifeGuide = true;
    wives().loadWifeList(section.wifeList);
    const bool hasWife = !section.wifeList.empty();
    // The mark at home needs both a wife and some vigour left.
    home::setIsCan("wife", hasWife && section.jingLi.num > 0);
    // Only ever switched on here; a section without wives leaves it as it is.
    if (hasWife) home::setIsShowYard(true);
}

void init(Package& package) {
    addVisits(package);
    addPage(package);
    addRanks(package);
    package.bind(sc::wife(), takeSection);
    time::addTime(package, sc::wife().jingLi);
}

}  // namespace game::wife
