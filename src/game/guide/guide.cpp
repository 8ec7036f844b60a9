/*
 * Connects the role forms and the tutorial with the server. Views run commands; the handlers here
 * read the choice from GuideProxy, send it, and use the callbacks to open what comes next or to
 * signal other proxies. GuideProxy is the shared state, so a form must have filled in its user and
 * name before setUinfo or reSetImage runs.
 */
#include "game/guide/guide.h"
#include "cs/guide.h"
#include "cs/user.h"
#include "game/guide/create_role_view.h"
#include "game/guide/guide_view.h"
#include "game/home/home.h"
#include "game/package/package.h"
#include "game/player/player.h"
#include "gameui/keys.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/latest.h"

namespace game::guide {

std::optional<Id> getVipOfPortrait(Id job) {
    if (job < 3001 || job > 3018) return std::nullopt;
    // 3001 and 3002 give 9, 3005 to 3009 give 0, and the rest, such as 3003 or 3018, give 10. 0 is
    // a value of its own: fillFace shows a badge for it, but none for nullopt.
    if (job <= 3002) return 9;
    return job >= 3005 && job <= 3009 ? 0 : 10;
}

static void reportRole() {
    // This is the player's state in sc::user(), not the draft in GuideProxy, so createRole reports
    // only from its callback.
    const auto& user = sc::user().user;
    const std::string event = "createRole", account = channel().loginId();
    channel().doSubmitGameInfo(event);
    channel().adReyunFunc(event, {account, "预留参数"});
    channel().gameReyunFunc(event, {account, "registered", toText(user.sex), "20", serverinfo().id, user.name});
}

static void createRole() {
    const auto& role = proxy<GuideProxy>();
    newCS(cs::guide::setUinfo{.sex = role.user.sex, .name = role.name, .job = role.user.job})
        .then([] {
            reportRole();
            createRoleView.hide();
            package::hideCreateRoleView();
            player::showHomePage(player::residence);
            guideView.show();
        })
        .send();
}

static void startGuide(Id guide) {
    constexpr Id lastOfTheTutorial = 100;  // after a guide of its own no other one starts
    auto& asked = proxy<player::PlayerProxy>().gnew;
    // Once 101 has been asked for, a later 5 is ignored; 5 followed by 101 still starts.
    if (asked > lastOfTheTutorial) return;
    asked = guide;
    proxy<GuideProxy>().showGuide(guide);
}

static void saveStep(Id step) {
    channel().ftTongji("NoticeGuild");
    newCS(cs::guide::guide{.gnew = step}).then(tells(&home::HomeProxy::upNoticeView)).send();
}

static void addTutorial(Package& package) {
    auto& guides = proxy<GuideProxy>();
    package.command(showGuide, startGuide);
    package.command(goStep, [&guides] { guides.goStep(); });
    package.command(upOffice, [] { newCS(cs::guide::guideUpguan{}).then(goStep).send(); });
    package.command(saveNewerStep, saveStep);
    package.command(showNewFuncGuide, [&guides](Id guide) {
        // The id is stored before the signal fires, so that listeners already find it; hiding
        // clears it first in the same way.
        guides.newFuncGuidId = guide;
        guides.newFuncGuide(guide);
    });
    package.command(hideNewFuncGuide, [&guides] {
        guides.newFuncGuidId.reset();
        guides.hideNewFuncGuide();
    });
    for (const auto& change : {showView, hideView})
        package.command(change, [&guides](const std::string&) { guides.changeView(); });
    package.layer<GuideView>(guideView);
    guideView.show();
}

void init(Package& package) {
    addTutorial(package);
    package.view<PlainRoleView>(package::createRoleView);
    package.view<PlainRoleView>(package::createRoleView1);
    package.view<CreateRoleView>(createRoleView);
    package.view<ChangeRoleSuccessView>(changeRoleSuccessView);
    package.command(randName, [] { newCS(cs::guide::randName{}).send(); });
    package.command(setUinfo, createRole);
    package.command(reSetImage, [] {
        const Figure& role = proxy<GuideProxy>().user;
        newCS(cs::user::resetImage{.sex = role.sex, .job = role.job})
            .before([] {
                tip(lang("guide.resetimg"));
                package::hideCreateRoleView();
            })
            .send();
    });
    package.command(openReSetImage, [](Id mode) {
        // The form opens from the callback, not beside the request, because CreateRoleView reads
        // specialIcons while it is being built.
        newCS(cs::user::backJob{}).then([=] { package::showCreateRoleView(mode); }).send();
    });
    package.command(saveGuideStep, [](const StoryPosition& at) {
        // The same message as in saveStep, with the story's position in place of gnew.
        newCS(cs::guide::guide{.bmap = at.bmap, .smap = at.smap, .mmap = at.mmap})
            .then(tells(&home::HomeProxy::upNoticeView))
            .send();
    });
    package.bind(sc::user().job, [](const auto& owned) {
        // Sex and job together form the key, so the same job owned for both sexes counts as two
        // portraits.
        proxy<GuideProxy>().specialIcons = latest(owned, [](const auto& one) { return std::pair(one.sex, one.job); });
    });
}

}  // namespace game::guide
