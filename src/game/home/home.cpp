/*
 * Registers the views and commands of the residence and keeps what they share in HomeProxy. Other
 * features report through commands, which write into the proxy; the screens read it when they draw
 * or hear a signal. Commands that need the server first send a request and go on in its reply, so
 * nothing opens or changes before that.
 */
#include "game/home/home.h"
#include <algorithm>
#include <map>
#include "cs/user.h"
#include "game/child/child.h"
#include "game/guide/guide.h"
#include "game/home/backyard_view.h"
#include "game/home/home_choose_view.h"
#include "game/home/home_view.h"
#include "game/home/notices.h"
#include "game/mainTask/mainTask.h"
#include "game/wife/wife.h"
#include "gameui/keys.h"
#include "sc/chat.h"

namespace game::home {

// True as soon as one entry numbered 5 to 7 has get at 0: number 6 with get 0 counts, number 4
// does not.
bool HomeProxy::isShowSkinRedDot() {
    return std::ranges::any_of(sc::user().changjing.list,
                               [](const auto& skin) { return skin.id >= 5 && skin.id <= 7 && skin.get == 0; });
}

// Turns the name of a building into a member of the proxy: "son" with true sets sonCan.
static void takeCan(const std::string& building, bool can) {
    static const std::map<std::string, bool HomeProxy::*> flags{{"huaan", &HomeProxy::huaanCan},
                                                                {"shiye", &HomeProxy::shiyeCan},
                                                                {"laoshi", &HomeProxy::learnCan},
                                                                {"wife", &HomeProxy::wifeCan},
                                                                {"son", &HomeProxy::sonCan}};
    auto& home = proxy<HomeProxy>();
    if (const auto found = flags.find(building); found != flags.end()) home.*found->second = can;
    // Raised even for an unknown name or an unchanged value, so listeners must cope with calls
    // that bring nothing new.
    home.upCan();
}

// The newer list goes first; the older is shown only when that is empty, and with both empty
// nothing opens.
static void openNotice() {
    const auto& notice = sc::notice();
    if (!notice.listNew.empty()) newNoticeView.show();
    else if (!notice.list.empty()) noticeView.show();
}

/// What other features tell the residence.
static void addReports(Package& package) {
    package.command(setIsCan, takeCan);
    package.command(setIsShowYard, [](bool isShown) { proxy<HomeProxy>().isShowYard = isShown; });
    package.command(setFirstPay, [](Id state) { proxy<HomeProxy>().firstPayType = state; });
    package.command(setCanType, [](Id state) { proxy<HomeProxy>().canGetType = state; });
    package.command(setCanReceive, [](bool can) { proxy<HomeProxy>().isReceive = can; });
}

static void addSkins(Package& package) {
    package.command(getHomeSkin,
                    [] { newCS(cs::user::getuback{}).then([] { player::enterFeature(homeChooseView); }).send(); });
    package.command(setHomeSkin, [](Id skin) {
        // Runs on the reply; upNewSkin is what closes the choice of looks.
        const auto done = [] {
            proxy<HomeProxy>().upNewSkin();
            skinSuccess();
        };
        newCS(cs::user::setuback{.id = skin}).then(done).send();
    });
    package.command(getSkinRwd, [](Id skin) { newCS(cs::user::get_cj{.id = skin}).then(floatAwards).send(); });
}

void init(Package& package) {
    package.view<HomeView>(homeView);
    package.view<BackyardView>(backyardView);
    package.view<HomeChooseView>(homeChooseView);
    package.view<NoticeView>(noticeView);
    package.view<NewNoticeView>(newNoticeView);
    // Of these only setIsCan raises a signal. The others just store their value, and whoever shows
    // it has to read it again.
    addReports(package);
    addSkins(package);
    package.command(showNotice, openNotice);
    package.command(showWifeView,
                    [] { newCS(cs::user::refwife{}).then([] { player::enterFeature(wife::wifeListView); }).send(); });
    package.command(showSonView, [] { player::enterFeature(child::childView); });
    package.command(mainTask, [] {
        mainTask::mainTaskDetailView.show();
        guide::goStep();
    });
}

}  // namespace game::home
