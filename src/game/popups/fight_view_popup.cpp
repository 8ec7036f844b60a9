#include "game/popups/fight_view_popup.h"
#include <algorithm>
#include <cmath>
#include "conf/conf.h"
#include "game/taofa/taofa.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"

namespace game::popups {

static void showSide(const Node& side, const wire::FightMember& member) {
    constexpr Id noPlayer = 2;
    const auto* rank = conf().officer.find(member.level);
    side.at("txtName").text(member.name);
    side.at("txtForce").text(lang("fight.force", member.e1));
    side.at("txtOffice").text(rank ? rank->name : "");
    if (member.itype == noPlayer) side.at("imgHeadBg/Image_head").image(getNpcHeadUrl(member.index));
    else addHeadImg(side.at("imgHeadBg"), figureOf(member.user));
}

FightViewPopup::FightViewPopup(const wire::FightWin& battle)
    : PanelUI("fight.enemyView", {0, 0, 0, 200}), battle_(battle) {
    closeOn("closeEvent");
    for (int i = 1; i <= 8; ++i) find("Image_fill" + toText(i)).visible(false);
    at("gBack/gStrongholdImg/Image_bg").image(ArtPaths{"plat/strongholdplat/*.jpg"}(battle.map.bgimg));
    at("gBack/taofaBg").visible(true);
    at("gBack/nameTxt").visible(true).text("");
    at("gBack/taofaTitle").visible(isExpedition_);
    at("txtStrongholdName").text(isExpedition_ ? "" : battle.map.title);
    at("gRole/btnStart").visible(false);
    showSide(at("gRole/gEnemy"), enemy_);
    showSide(at("gRole/gUser"), own_);
    showDeaths(0, 1);
    timers.after(0.5, [this] { start(); });
}

/// There are no figures on the field yet: the bars alone tell the battle.
void FightViewPopup::start() {
    constexpr int blows = 20;
    constexpr double pause = 0.08;  // seconds
    at("Button_close").touchable(false);
    command("game.fight.start");
    for (int blow = 1; blow <= blows; ++blow) timers.after(blow * pause, [=, this] { showDeaths(blow, blows); });
    timers.after(blows * pause + 0.5, [this] { stop(); });
}

/// Both bars are measured against the soldiers with whom the opponent came.
void FightViewPopup::showDeaths(int dead, int count) const {
    const auto show = [&](const Node& side, std::string_view bar, const wire::FightMember& member) {
        const double left = std::floor(member.army - static_cast<double>(member.die) * dead / count);
        const double percent = enemy_.army > 0 ? std::floor(left * 100 / enemy_.army) : 0;
        side.at("txtProgress").text(lang("fight.soldier") + lang("parseNum", std::max(0.0, left)));
        side.at("imgProgressBg").at(bar).as<Bar>().percent(std::clamp(percent, 0.0, 100.0));
    };
    show(at("gRole/gEnemy"), "loadingBar", enemy_);
    show(at("gRole/gUser"), "userLoadingBar", own_);
}

void FightViewPopup::stop() {
    close();
    if (!isExpedition_) return;
    const bool isWon = battle_.win == 1;
    if (isWon) taofa::showTaoFaWin(rewards(battle_.items), 1);
    else taofa::showTaoFaFail();
    command(isWon ? "game.fight.win" : "game.fight.fail");
}

}  // namespace game::popups
