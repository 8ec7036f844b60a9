/*
 * Plays back a battle whose result is already known. The constructor dresses the layout and hands
 * both armies to the field, and half a second later start() names the winner. The field then
 * reports losses as a share and finally its stop, which closes the popup.
 */
#include "game/popups/fight_view_popup.h"
#include "game/taofa/taofa.h"
#include "gameui/colours.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"

namespace game::popups {

// A side of this itype has a head picture by index and its own army type; any other shows the
// figure of its user.
static constexpr Id noPlayer = 2;

static battle::Army armyOf(const wire::FightMember& member) {
    return {member.e1, member.army, member.itype == noPlayer ? member.army_type : ""};
}

static void showSide(const Node& side, const wire::FightMember& member) {
    battle::showCommander(side, member.name, toText(member.e1), member.level);
    if (member.itype == noPlayer) side.at("imgHeadBg/Image_head").image(getNpcHeadUrl(member.index));
    else addHeadImg(side.at("imgHeadBg"), figureOf(member.user));
}

/// Data may open a battle that nobody has fought.
static wire::FightWin withBothSides(wire::FightWin battle) {
    // enemy_ and own_ refer to members 0 and 1, so both must exist. A missing side is added with
    // default values.
    battle.members.resize(2);
    return battle;
}

FightViewPopup::FightViewPopup(const wire::FightWin& battle)
    : PanelUI("fight.enemyView", dimmed), battle_(withBothSides(battle)) {
    closeOn("closeEvent");
    for (int i = 1; i <= 8; ++i) find("Image_fill" + toText(i)).visible(false);
    at("gBack/gStrongholdImg/Image_bg").image(ArtPaths{"plat/strongholdplat/*.jpg"}(battle.map.bgimg));
    at("gBack/taofaBg").visible(true);
    at("gBack/nameTxt").visible(true).text("");
    at("gBack/taofaTitle").visible(isExpedition_);
    at("txtStrongholdName").text(isExpedition_ ? "" : battle.map.title);
    at("gRole/btnStart").visible(false);
    at("mottos").visible(true);
    showSide(at("gRole/gEnemy"), enemy_);
    showSide(at("gRole/gUser"), own_);
    showLosses(0);
    field_.world.initBattle({.left = armyOf(own_),
                             .right = armyOf(enemy_),
                             .fallen = [this](double share) { showLosses(share); },
                             .stopped = [this] { close(); }});
    timers.after(0.5, [this] { start(); });
}

void FightViewPopup::start() {
    // Once the fight runs, the button no longer closes it.
    at("Button_close").touchable(false);
    field_.world.start(battle_.win == 1 ? battle::Side::left : battle::Side::right);
    command("game.fight.start");
}

void FightViewPopup::showLosses(double share) const {
    // Losses grow with the share: of 1000 soldiers with 400 to die, 800 are left at 0.5 and 600 at
    // 1.
    const auto left = [=](const wire::FightMember& member) { return member.army - member.die * share; };
    battle::showSoldiers(at("gRole"), left(own_), left(enemy_), enemy_.army);
}

/// An expedition waits for the result, however the battle ends.
void FightViewPopup::close() {
    PanelUI::close();
    if (!isExpedition_) return;
    const bool isWon = battle_.win == 1;
    if (isWon) taofa::showTaoFaWin(rewards(battle_.items), 1);
    else taofa::showTaoFaFail();
    command(isWon ? "game.fight.win" : "game.fight.fail");
}

}  // namespace game::popups
