#include "game/guide/guide.h"
#include "cs/guide.h"
#include "cs/user.h"
#include "game/guide/create_role_view.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "platform/platform.h"
#include "platform/server_info.h"

namespace game::guide {

std::optional<Id> getVipOfPortrait(Id job) {
    if (job < 3001 || job > 3018) return std::nullopt;
    if (job <= 3002) return 9;
    return job >= 3005 && job <= 3009 ? 0 : 10;
}

static void reportRole() {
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
            player::showHomePage(player::residence);
        })
        .send();
}

void init(Package& package) {
    package.view<CreateRoleView>(createRoleView);
    package.view<ChangeRoleSuccessView>(changeRoleSuccessView);
    package.command(randName, [] { newCS(cs::guide::randName{}).send(); });
    package.command(setUinfo, createRole);
    package.command(reSetImage, [] {
        const Figure& role = proxy<GuideProxy>().user;
        newCS(cs::user::resetImage{.sex = role.sex, .job = role.job})
            .before([] {
                tip(lang("guide.resetimg"));
                createRoleView.hide();
            })
            .send();
    });
    package.command(openReSetImage,
                    [](Id mode) { newCS(cs::user::backJob{}).then([=] { createRoleView.show(mode); }).send(); });
    package.command(saveGuideStep, [](const StoryPosition& at) {
        newCS(cs::guide::guide{.bmap = at.bmap, .smap = at.smap, .mmap = at.mmap})
            .then([] { proxy<home::HomeProxy>().upNoticeView(); })
            .send();
    });
    package.bind(sc::user().job, [](const auto& owned) { proxy<GuideProxy>().specialIcons = owned; });
}

}  // namespace game::guide
