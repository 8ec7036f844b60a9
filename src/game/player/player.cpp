/*
 * Keeps the derived side of the player's record and controls which main page or feature is on
 * stage. Commands registered in init lead here: showHomePage swaps the pages and remembers the one
 * opened in isInHome, and a feature makes the main pages leave once it is really shown. When the
 * stage runs empty, the remembered page is opened again. Bindings on the user data pass changes on
 * to the proxy's signals and feed the crier's queue.
 */
#include "game/player/player.h"
#include <algorithm>
#include <functional>
#include "conf/conf.h"
#include "conf/player.h"
#include "cs/item.h"
#include "cs/user.h"
#include "game/achievement/achievement.h"
#include "game/charge/charge.h"
#include "game/city/city.h"
#include "game/guide/guide.h"
#include "game/home/home.h"
#include "game/package/package.h"
#include "game/player/bars.h"
#include "game/player/player_views.h"
#include "game/servant/servant.h"
#include "game/shop/shop.h"
#include "game/story/story.h"
#include "game/task/task.h"
#include "game/time/time.h"
#include "game/welfare/welfare.h"
#include "gameui/names.h"
#include "gameui/parts/attribute_lines.h"
#include "platform/platform.h"
#include "sc/chat.h"
#include "sornmvc/config.h"

namespace game::player {

// ---- the record

bool PlayerProxy::isGuided() const { return guideStep() <= guide::totalStep; }

Id PlayerProxy::guideStep() const {
    constexpr Id over = 10000;  // while a store reviews the game there is no tutorial
    return config().appHide == "1" ? over : sc::user().guide.gnew;
}

std::int64_t PlayerProxy::totalEp() const { return sumOf(sc::user().ep); }

// The need is that of the present rank, not of the next. A level without a row and the highest
// rank both give false.
bool PlayerProxy::canRise() const {
    const auto& user = sc::user().user;
    const auto* rank = conf().officer.find(user.level);
    return rank && user.level < highestRank && user.exp >= rank->need_exp;
}

Id PlayerProxy::getArea(Id uid) {
    // The server number is what stands before the last six digits: 3000021 belongs to 3. Smaller
    // ids, 0 among them, count as the test server, 999.
    constexpr Id perArea = 1000000, test = 999;
    return uid < perArea ? test : uid / perArea;
}

std::string serverOf(Id uid) { return serverName(PlayerProxy::getArea(uid)); }

void followGold(PanelUI& view, std::string_view label, std::string (*written)(double)) {
    // The label is looked up once and kept by the callback, which reads the gold afresh whenever
    // it runs.
    view.draws([label = view.at(label), written] { label.text(written(sc::user().user.cash)); });
}

void PlayerProxy::loadRunText(const std::vector<wire::pmdList>& rows) {
    // New rows join the end of the queue, so those still waiting are cried first.
    runText_.insert(runText_.end(), rows.begin(), rows.end());
}

std::optional<wire::pmdList> PlayerProxy::getRunText() {
    if (runText_.empty()) return std::nullopt;
    const wire::pmdList first = runText_.front();
    // Each message is handed out once; the copy above is needed because the pop destroys the
    // original.
    runText_.pop_front();
    return first;
}

// Keeps a sorted copy, and the server's record stays as it came. Heroes go by seniority and then
// id, both descending: (2, 5), (3, 1), (2, 9) become (3, 1), (2, 9), (2, 5). Wives go by id, the
// greatest first.
void PlayerProxy::loadPlayerInfo(const wire::FuserDataHeroWife& household) {
    playerMes = household;
    std::ranges::sort(playerMes.hero, std::greater(), [](const auto& hero) { return std::pair(hero.senior, hero.id); });
    std::ranges::sort(playerMes.wife, std::greater(), &wire::FuserDataWife::id);
}

// ---- the main screens

static constexpr View<> pages[] = {home::homeView, city::cityView, home::backyardView};

static void openHomePage(Id page) {
    auto& player = proxy<PlayerProxy>();
    for (const auto& shown : pages) shown.hide();
    // A page outside this range, such as `current`, leaves the remembered one alone, so it is
    // reopened.
    if (page >= residence && page <= innerCourt) player.isInHome = page;
    // The page numbers start at 1 and must keep the order of `pages`. Nothing is shown as long as
    // no page was ever chosen.
    if (player.isInHome != current) pages[player.isInHome - 1].show();
    // This tests what was asked for, not what is shown: coming back by `current` does not start
    // the tutorial again.
    if (page == residence && player.isGuided()) guide::showGuide(player.guideStep() + 1);
    if (page == innerCourt) guide::goStep();
    story::check();
}

/// The inner court stays: what opens covers it.
static void closeHomePage() { pages[proxy<PlayerProxy>().isInHome == residence ? 0 : 1].hide(); }

/// Every one of them, so that it comes back anew.
static void leaveHomePage() {
    // This command spares the inner court, so that one is hidden separately.
    hideHomePage();
    home::backyardView.hide();
}

void enterFeature(View<> screen) {
    // The screen is shown first and then checked: if it did not open, the main page stays and the
    // player is not left with nothing.
    screen.show();
    if (screen.isShown()) leaveHomePage();
}

/// It comes back when the last screen closes, and that may happen behind a dialog.
void MainScreen::enterStage() {
    panel_.order(-1);
    answerBars(*this);
    PanelUI::enterStage();
    topView.show(at("gTop"));
    bottomView.show(at("gBottom"));
}

// Adds a group behind the rest of the body, lowered by the screen's height: with a height of 1280,
// a bottom of 200 puts it at y -1080.
Node MainScreen::scene(float bottom) const { return body_.add(group()).order(-1).place(0, bottom - screenSize.h); }

void MainScreen::leaveStage() {
    // The bars go before the screen itself, because they draw into nodes of its layout.
    topView.hide();
    bottomView.hide();
    PanelUI::leaveStage();
}

// ---- the package

static void openBag(Id page) {
    newCS(cs::item::itemlist{})
        .then([page] {
            // Whether the bag opened is told by the number of shown screens: from 1 to 2 it did,
            // and the main page leaves; still 1, and the page stays.
            const auto before = session().shown().size();
            package::showBagView(page);
            if (session().shown().size() > before) leaveHomePage();  // the bag is open
        })
        .send();
}

static void askForPromotion() {
    // At the highest rank there is nothing to rise to, so a tip replaces the dialog.
    if (sc::user().user.level >= highestRank) return tip(lang("user.maxLevel"));
    playerUpView.show();
}

Id sceneOf(Id skin) {
    // Unless ver is 2, the first three skins trade scenes in a ring: 0 gives 1, 1 gives 2 and 2
    // gives 0. Other values, negative ones included, pass unchanged.
    const bool isMoved = sc::user().changjing.ver != 2 && skin >= 0 && skin < 3;
    return isMoved ? (skin + 1) % 3 : skin;
}

static void takeSkins(const wire::SChangjing& skins) {
    for (const auto& skin : skins.list)
        if (skin.id == timedSkin && skin.cd.num == 0) proxy<time::TimeProxy>().checkTime(skin.cd);
}

static void addCommands(Package& package) {
    package.command(showHomePage, openHomePage);
    package.command(hideHomePage, closeHomePage);
    package.command(stageIsEmpty, [] {
        // Before a first page was chosen there is none to come back to.
        if (proxy<PlayerProxy>().isInHome != current) showHomePage(current);
    });
    package.command(goldBuy, charge::chargeView);
    package.command(bag, openBag);
    package.command(servant, [] { enterFeature(servant::servantView); });
    package.command(task, [] { enterFeature(task::taskView); });
    package.command(achievement, [] { enterFeature(achievement::achievementView); });
    package.command(shop, shop::getShopList);
    package.command(welfare, [] { enterFeature(welfare::welfareView); });
    package.command(showPlayerView, [] { enterFeature(playerView); });
    package.command(showUpView, askForPromotion);
    package.command(showUpEffect, [] {
        // Level 1 and below get no effect, as no promotion led there.
        if (sc::user().user.level > 1) playerUpEffect.show();
    });
    package.command(upLv,
                    [] { newCS(cs::user::shengguan{}).then([] { channel().doSubmitGameInfo("levelUp"); }).send(); });
    package.command(upHorseEffect, [](Id effect) { proxy<PlayerProxy>().upHorseEffect(effect); });
    package.command(getPlayerInfo, [](Id id) {
        const auto open = [](const auto& household) {
            // The household must be loaded before the view is shown, so that playerMes already
            // holds the person asked for.
            proxy<PlayerProxy>().loadPlayerInfo(household);
            playerInfoView.show();
        };
        newCS(cs::user::getFuserHeroWife{.id = id}).take(sc::user().fuserhw, open).send();
    });
}

void init(Package& package) {
    addCommands(package);
    package.view<PlayerView>(playerView);
    package.view<PlayerUpView>(playerUpView);
    package.view<PlayerUpEffect>(playerUpEffect);
    package.view<PlayerInfoView>(playerInfoView);
    package.layer<TopView>(topView);
    package.layer<BottomView>(bottomView);
    package.bind(sc::user().user, tells(&PlayerProxy::upUser));
    package.bind(sc::user().user.level, tells(&PlayerProxy::upLevel));
    package.bind(sc::user().ep, tells(&PlayerProxy::upEp));
    package.bind(sc::user().changjing, takeSkins);
    package.bind(sc::user().paomadeng, [](const auto& rows) { proxy<PlayerProxy>().loadRunText(rows); });
}

}  // namespace game::player
