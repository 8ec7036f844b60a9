/*
 * Adjusts nodes of screens that are already built, and remembers the newest union message, each
 * function behind its own feature switch. With the switch off, a function returns before it
 * touches a node or the store.
 */
#include "gameui/overseas.h"
#include "conf/hero.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sc/player.h"
#include "sornmvc/process.h"

static bool isOverSeas(std::string_view feature) { return proxy<GobalSwitchProxy>().isOverSeas(feature); }

void setTaskItem(const Node& box, Id task) {
    if (!isOverSeas("task")) return;
    const Node row = box.at("bg");
    row.at("Image_15").image("assetsRes/res/hint/duty/" + toText(task) + "_1.png").visible(true);
    row.at("Image_15").as<Picture>().natural();
    row.at("Image_14").visible(false);
    row.at("taskImage").visible(false);
}

void changeOneKeyText(const Node& estate) {
    if (!isOverSeas("jingying")) return;
    const auto& player = sc::user().user;
    // Either is enough: level 10 with VIP 0 unlocks, level 9 with VIP 4 does not.
    const bool isUnlocked = player.level >= 10 || player.vip >= 5;
    estate.find("btn_oneKey").visible(isUnlocked);
    estate.find("txt_oneKey").visible(!isUnlocked).text(lang("jingying.unlock_condition"));
}

void setSkipTip(const Node& battle) {
    if (!isOverSeas("fight")) return;
    const auto& player = sc::user().user;
    // Both are needed: level 7 with VIP 2 still gets the tip, provided that btnSkip is on.
    const bool maySkip = player.vip >= 3 && player.level >= 7;
    battle.find("skipTip").text(lang("fight.skip_condition")).visible(isSwitchedOn("btnSkip") && !maySkip);
}

void setGHSkillItem(const Node& box, const row::PkSkill& skill) {
    if (!isOverSeas("servant")) return;
    // The upgrade counts hundredths of a percent: 1250 stands for 12.5.
    const std::string percent = skill.comm1 + toText(static_cast<double>(skill.upgrade) / 100) + "%";
    box.at("skillName").text(skill.name + ":" + (skill.comm1.empty() ? skill.comm : percent));
    box.at("Image_8").image("assetsRes/res/beijing/beijing131_1.png");
}

bool isShowUnionRedDot(Id newestMessage, Id sender) {
    if (!isOverSeas("union") || newestMessage == 0) return false;
    const std::string key = "UnionChat_" + toText(sc::user().user.uid);
    // Read before the new id is stored, or the two would match each time. The player's own message
    // is stored as well, though it shows no dot.
    const Id seen = process().store.number(key);
    process().store.set(key, newestMessage);
    return sender != sc::user().user.uid && seen != newestMessage;
}
