/*
 * Fills two dialogs from replies of the server: a player's card out of sc::user().fuser, and one
 * servant of another player out of sc::user().fhero. The card works on its own copy, shown_, which
 * is renewed when upCard fires; its texts, pictures and buttons all go by that copy. The servant's
 * dialog is filled once, in its constructor, so the reply has to be there before the dialog is
 * built.
 */
#include "game/rank/card_views.h"
#include "game/chat/chat.h"
#include "game/feast/feast.h"
#include "game/fight/fight.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/title_badge.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/switches.h"
#include "gameui/titles.h"
#include "platform/platform.h"
#include "sornmvc/format.h"

namespace game::rank {

RankRoleView::RankRoleView(Card card)
    : Dialog("ranking.ranking3"),
      card_(card),
      shown_(sc::user().fuser),
      titles_(*this, "chListView", "ranking/ranking5",
              [](const Node& box, Id title) { showTitleBadge(box.at("chImg"), title); }) {
    on("copy", [this] { platform().setClipText(toText(shown_.id)); });
    on("infoEvent", [this] { player::getPlayerInfo(shown_.id); });
    on("addToBlackList", [this] { chat::getBlackListInfo(shown_, whileAlive([] { rankRoleView.hide(); })); });
    on("gofeast", [this] {
        feast::goto_(shown_.id);
        rankRoleView.hide();
    });
    // A cross card has no stage line, so the club's name moves into the gap. "alone" goes to the
    // same spot, which works because showNumbers() shows just one of the two.
    if (card == Card::cross) {
        const Point free = at("gkText").visible(false).place();
        for (const char* line : {"bhText", "alone"}) at(line).place(free.x, free.y);
    }
    draws([this] { refill(); });
    // A card may already be open when the next player's data comes. The copy has to be replaced
    // before refill(), which reads nothing but shown_ about that player.
    listen(proxy<RankProxy>().upCard, [this] {
        shown_ = sc::user().fuser;
        refill();
    });
}

void RankRoleView::refill() {
    const Node stage = at("stage");
    if (isSwitchedOn("isShowUerInfo")) stage.at("scene").image(getSkinImgUrl(player::sceneOf(shown_.set)));
    getRoleImg(stage.at("surfacePanel"), figureOf(shown_));
    stage.at("txtName").text(shown_.name);
    // Level 0 borrows the picture of level 1.
    stage.at("office").image(getOfficeName1IconUrl(std::max<Id>(1, shown_.level)));
    const Node badge = stage.at("vipImg").visible(shown_.vip != 0);
    if (shown_.vip != 0) badge.image(getVipIconUrl(shown_.vip));
    showNumbers();
    showButtons();

    std::vector<Id> badges;
    for (const auto& title : shown_.chlist)
        if (getIsShowChengHao(title.id)) badges.push_back(title.id);
    titles_.show(badges);
    at("chText").visible(shown_.chlist.empty());
}

void RankRoleView::showNumbers() const {
    const auto& ep = shown_.ep;
    // Each key serves twice: "wlText" is the node to fill and also the end of the text's key,
    // "rank.wlText". A new line needs both.
    const std::pair<std::string, std::int64_t> lines[] = {
        {"no", shown_.id}, {"zhsl", sumOf(ep)}, {"wlText", ep.e1},       {"zlText", ep.e2},
        {"zzText", ep.e3}, {"mlText", ep.e4},   {"qmText", shown_.love}, {"zjText", shown_.exp}};
    for (const auto& [name, value] : lines) at(name).text(lang("rank." + name, value));
    at("bhText").visible(!shown_.clubname.empty()).text(lang("rank.bhText", shown_.clubname));
    at("alone").visible(shown_.clubname.empty());
    if (card_ != Card::cross) at("gkText").text(lang("rank.guanka") + "：" + fight::getPveString(shown_.smap));
}

void RankRoleView::showButtons() const {
    constexpr Id feastsFrom = 5;  // the official rank
    // On the player's own card the info, blacklist and feast buttons are hidden; copying depends
    // on its switch alone.
    const bool isOther = shown_.id != sc::user().user.uid;
    at("btnCopy").visible(isSwitchedOn("copyUID"));
    at("infoBtn").visible(isOther && isSwitchedOn("isShowUerInfo"));
    at("blackListBtn").visible(isOther && isSwitchedOn("blacklist"));
    // The level tested is that of the player who looks, not of the one shown: at 4 the button is
    // hidden, at 5 it can appear.
    at("goFeast").visible(isOther && card_ == Card::withFeast && sc::user().user.level >= feastsFrom &&
                          !feast::isShut());
}

static void fillSkill(const Node& box, const wire::EpSkilInfo& skill) {
    constexpr Id skin = 2;
    const auto& row = conf().epSkill[skill.id];
    // Both levels count together: level 10 with hlv 3 is shown as 13.
    servant::showAptitude(box, row, skill.level + skill.hlv);
    box.at("tag").visible(row.source == skin);
}

OtherServantView::OtherServantView(Id id, const wire::fHeroData& owner)
    : Dialog("ranking.ranking12"), skills_(*this, "skills", "ranking/ranking13", fillSkill) {
    const auto& hero = sc::user().fhero;
    const Node stage = at("stage"), senior = stage.at("Image_senior").visible(hero.senior > 1);
    // The icon is asked for from senior 2 upwards; at 0 or 1 the node stays hidden and gets no
    // picture.
    if (hero.senior > 1) senior.image(getServantHonorIconUrl(hero.senior));
    setServantImg(stage.at("roleImg"), id, hero.skin);
    stage.at("txtName").text(conf().hero[id].name);
    stage.at("txtLv").text(lang("servant.txtLv") + toText(hero.level));
    stage.at("zzbg/rs").text(toText(sumOf(hero.zz)));
    // Name and uid come from the ranking row that was tapped, the servant's own figures from the
    // reply.
    at("userName").text(lang("rank.kua_namemes", owner.name, player::PlayerProxy::getArea(owner.uid)));
    at("uid").text(lang("rank.kua_topmes", owner.uid));
    showAttributes(at("gAttr"), attributesOf(hero.aep));
    at("gAttr/total/value").text(parseNum(sumOf(hero.aep)));
    skills_.show(hero.epskill);
}

}  // namespace game::rank
