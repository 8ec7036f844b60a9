/*
 * Shows the wife who is currently chosen: her page, the dialog for giving her gifts and the dialog
 * for raising her skills. None of the three views is handed a wife; each looks her up through
 * current() whenever it draws, so they all follow the shared currentWifeId. The constructors
 * connect the buttons to actions and register the drawing functions, which copy her record, the
 * bag and the switches into the nodes. The page also remembers the last skin and fondness, to tell
 * a real change from a plain redraw.
 */
#include "game/wife/detail_views.h"
#include "conf/dress.h"
#include "conf/hero.h"
#include "conf/item.h"
#include "game/bag/bag.h"
#include "game/dress/dress.h"
#include "game/marks/marks.h"
#include "gameui/alternate_layouts.h"
#include "gameui/dress.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

namespace game::wife {

// Gives null when the id matches no wife, so callers check it. The record is looked up anew each
// time instead of being kept in a view.
static const WifeRecord* current() { return wives().getWifeById(wives().currentWifeId); }

// ---- her page

static void askForVisit() {
    constexpr std::int64_t goldAPoint = 50, mostPoints = 100;  // of closeness
    const auto price = [=] {
        // Closeness of 30 costs 50 * 30 = 1500 gold; from 100 on the price stays at 5000. It is a
        // function, so it can be worked out from her closeness at the time it is called, and it
        // yields no price when there is no wife.
        return current() ? std::optional(goldAPoint * std::min(current()->love, mostPoints)) : std::nullopt;
    };
    bag::thingSure(bag::gold, lang(milder("wife.makeLove")), price, love);
}

WifeView::WifeView() : Screen("wife.wifeView") {
    on("love", askForVisit);
    on("gift", gift);
    on("skill", skill);
    // The id is read at the tap, so the dress view opens for the wife chosen then.
    on("dress", [] { dress::showWifeDressView(wives().currentWifeId); });
    // Read once, when the page is constructed; a later change of this switch doesn't reach a
    // standing page. The dress button's switch, in contrast, is read on each draw.
    if (isSwitchedOn("isHideForCheck")) showReviewWords();
    marks::showMark(*this, at("gButton/gButton2/imgRed"), "wife/gift");
    marks::showMark(*this, at("gButton/gButton3/imgRed"), "wife/skill");
    draws([this] { upWifeList(); });
}

void WifeView::showReviewWords() const {
    const bool hasSkins = isSwitchedOn("dress");
    at("gButton/gButton1/imgBtnTip")
        .image(hasSkins ? "assetsRes/res/dress/ui/wife_t01.png" : "assetsRes/res/hint/hint31_1.png");
    at("gBack/imgTitle").image(hasSkins ? "assetsRes/res/dress/ui/wifeTitle2.png" : getTitleIconUrl("23_1"));
}

void WifeView::upWifeList() {
    at("gButton/gButton4").visible(isSwitchedOn("dress"));
    const auto* wife = current();
    // Without a wife the page keeps what it last showed.
    if (!wife) return;
    at("txt_Instro").text(wife->info);
    at("txt_ChatContent").text(getWifeTalkMsg(wife->id, wife->dress()));
    at("txt_love").text(lang("wife.love", wife->love));
    at("txt_charm").text(lang("wife.charm", wife->flower));
    at("txt_child").text(lang("wife.child", wife->num));
    at("txt_exp").text(lang("wife.exp", wife->exp));
    at("Image_name").image(getWifeNameIconUrl(wife->id));
    // The exchange stores the present skin and returns the former one. Picture, greeting and room
    // are redone only on a change, so an ordinary redraw doesn't make her greet again.
    if (std::exchange(skin_, wife->dress()) != wife->dress()) showHer(*wife);
    const Id fondness = wife->love + wife->flower;
    // A sum that rises from 40 to 42 makes her glad. While no earlier value is known, value_or
    // compares the sum with itself, so that draw stays quiet.
    if (std::exchange(fondness_, fondness).value_or(fondness) < fondness) feel(at("Image_role"), "glad");  // of a gift
    // A skill's exp is the price of its next level, and the wife's exp is what she can spend. Each
    // skill is held against the full amount: with 100 exp, skills at 60 and 80 both count, though
    // she can't pay for both.
    const auto canRaise = [wife](const WifeSkill& one) { return one.level > 0 && one.exp <= wife->exp; };
    mark(std::ranges::count_if(wife->skill, canRaise), "wife/skill");
}

void WifeView::showHer(const WifeRecord& wife) const {
    constexpr Id legendary = 3, limited = 4;
    const Id skin = wife.dress();
    setWifeImg(at("Image_role"), wife.id, skin);
    greet(at("Image_role"));
    setWifeRoomBackgroundImg(at("gBack/imgBg"), skin);
    // Cleared for every skin, so the effect of a former one doesn't remain behind a skin that has
    // none.
    const Node effect = at("gBack/bgEffNode").clear();
    // Skin 0 means she wears no dress; it skips the lookup and gives a grade that matches neither
    // effect.
    const Id grade = skin == 0 ? 0 : conf().wifeDress[skin].step;
    if (grade == legendary) build(effect, layoutOf("dress.wifeGuiFangBgEff.legendBbEff"));
    if (grade == limited) build(effect, layoutOf("dress.wifeGuiFangBgEff.limitationBgEff"));
}

// ---- gifts

GiftView::GiftView() : Dialog("wife.giftView") {
    // Slots are numbered from 1 in the order of gifts, and showGifts numbers them the same way.
    // The two must stay in step, or a button would use a different item from the one shown beside
    // it.
    for (int slot = 0; const Id item : gifts) on("btn_use" + toText(++slot), [item] { btnUse(item); });
    draws([this] { showWife(); });
    draws([this] { showGifts(); });
}

void GiftView::showWife() const {
    const auto* wife = current();
    if (!wife) return;
    setWifeHeadImg(at("portrait/face"), wife->id, wife->dress());
    at("txt_loveNum").text(toText(wife->love));
    at("txt_charmNum").text(toText(wife->flower));
}

void GiftView::showGifts() const {
    at("tip").visible(isSwitchedOn("isLimitPro"));
    // Every item in gifts needs its numbered name, count, text and icon nodes in the layout, so a
    // longer list calls for more slots there.
    for (int number = 0; const Id item : gifts) {
        const std::string slot = toText(++number);
        at("txt_name" + slot).text(conf().item[item].name);
        at("txt_num" + slot).text(lang("wife.itemNum", bag::owned(item)));
        at("txt_info" + slot).text(conf().item[item].explain);
        at("Image_icon" + slot).image(getIconUrl(item));
    }
}

// ---- skills

static constexpr Id inPoints = 1, inPercent = 2;  // the types of skills

// The switches can set the highest levels; without them the cap is 300 for skills in points and
// 200 for all other types.
static Id capOf(const WifeSkill& skill) {
    const auto& switches = proxy<GobalSwitchProxy>();
    return skill.type == inPoints ? switches.getNumber("wifeSkillLevalMax1").value_or(300)
                                  : switches.getNumber("wifeSkillLevalMax2").value_or(200);
}

static std::string gainOf(const WifeSkill& skill, Id level) {
    // The gain grows in step with the level. In points, a base of 20 at level 3 gives 60. In
    // percent the base counts hundredths, so 50 at level 3 gives 150 / 100 = 1.5%; whole-number
    // division would cut that to 1. Other types give an empty text.
    const double amount = static_cast<double>(skill.base) * static_cast<double>(level);
    if (skill.type == inPoints) return toText(amount);
    return skill.type == inPercent ? toText(amount / 100) + "%" : "";
}

/// The servant, his attributes, and by how much they rise.
static std::string effectOf(const WifeSkill& skill, Id level) {
    Texts attributes;
    // Each attribute's name has its number in the key, such as wife.attr2 for 2, while the bare
    // wife.attr is the text between the names and the gain.
    for (const Id attribute : skill.epid) attributes.push_back(lang("wife.attr" + toText(attribute)));
    return conf().hero[skill.heroid].name + joined(attributes, "、") + lang("wife.attr") + gainOf(skill, level);
}

static void fillSkill(const Node& box, const WifeSkill& skill, std::size_t row) {
    // A skill is locked, able to rise, or at its cap. A level above the cap, possible if a switch
    // lowers it, also counts as the highest.
    const bool isLocked = skill.level <= 0, canRise = !isLocked && skill.level < capOf(skill);
    const std::string level = isLocked ? "" : canRise ? lang("wife.lv", skill.level) : "(Max)";
    box.at("txt_name").text(toText(row + 1) + "." + skill.wsname + level).colour(isLocked ? "grey" : "blood");
    // A locked skill shows what level 1 would bring, since its own level would give a gain of
    // nothing.
    box.at("txt_nowState")
        .text(lang(isLocked ? "wife.unLockState" : "wife.nowState") + effectOf(skill, isLocked ? 1 : skill.level))
        .colour(isLocked ? "grey" : "ink");
    // Shows the effect of the next level, and is blank and hidden when the skill is locked or at
    // its cap.
    box.at("txt_upState").visible(canRise).text(canRise ? lang("wife.upState") + effectOf(skill, skill.level + 1) : "");
    // A locked skill names the closeness that opens it, and one that can rise names its price in
    // exp. At the cap there is nothing to ask for, so the line is hidden.
    box.at("txt_lvUpNeed")
        .visible(isLocked || canRise)
        .text(isLocked ? lang("wife.unLockCondition", skill.love) : lang("wife.lvUpNeed", skill.exp))
        .colour(isLocked ? "grey" : "leaf");
    box.at("btn_lvUp").visible(canRise);
    box.at("lock").visible(isLocked);
}

WifeSkillView::WifeSkillView()
    : Dialog("wife.wifeSkillView"), skills_(*this, "listView", "wife/wifeSkillItem", fillSkill) {
    // The handler gets the skill of the tapped row and passes on just its id.
    skills_.on("lvUpEvent", [](const WifeSkill& one) { skillLvUp(one.id); });
    draws([this] { refill(); });
}

void WifeSkillView::refill() {
    const auto* wife = current();
    at("txt_expValue").text(toText(wife ? wife->exp : 0));
    // Without a wife the dialog shows 0 exp and an empty list, instead of keeping the old contents
    // as the other two views do.
    showOrEmpty(skills_, wife ? wife->skill : std::vector<WifeSkill>());
}

}  // namespace game::wife
