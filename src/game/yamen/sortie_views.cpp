// Before a fight: the servant who asks leave, the choice of one, the opponent's line-up and the buffs.
#include <algorithm>
#include "conf/item.h"
#include "conf/yamen.h"
#include "game/bag/bag.h"
#include "game/servant/servant.h"
#include "game/yamen/hall_views.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

namespace game::yamen {

constexpr ArtPaths getYamenSkillUrl{"package/tribunalskill/*.png"};  // court-hall shop icon

/// What it says, and what it does.
static std::pair<std::string, Command<Id, Target>> buttonFor(const HallProxy& hall, Target::Reason reason) {
    // A reason without a case of its own lands in the default and sends tiaozhan, so a new reason
    // needs its own case here to get another word and command.
    switch (reason) {
        case Target::revenge:
            return {lang("yamen.fuchou"), hall.fuchou};
        case Target::chase:
            return {lang("yamen.zhuisha"), hall.zhuisha};
        default:
            return {lang("yamen.tiaozhan"), hall.tiaozhan};
    }
}

// The rows are worked out from the hall's state on each call: take the servants, drop those who
// may not go, sort, then give each one a button that sends its id together with the target.
static std::vector<PersonRow> candidates(const HallProxy& hall, const Target& target) {
    // The bound itself is allowed: level 60 stays in the list, level 59 is dropped.
    constexpr Id leastLevel = 60;
    auto servants = proxy<servant::ServantProxy>().getUnexileServantList();
    // A servant without a record in fclist stays, since he has no h to look at. With a record he
    // goes only if its h is 0, so at level 80 a record with h 1 keeps him and one with h 0 removes
    // him.
    std::erase_if(servants, [&](const auto& one) {
        const auto* record = findById(hall.state.fclist, one.id);
        return one.level < leastLevel || (record && record->h == 0);
    });
    // The minus puts the highest totalEp first, and equal ones follow by rising id: (500, id 7),
    // (900, id 3), (500, id 2) come out as 3, 2, 7. The id matters because this sort does not keep
    // the order of equals.
    std::ranges::sort(servants, {}, [](const auto& one) { return std::pair(-one.totalEp, one.id); });

    // Word and command are the same for each row, so they are chosen once. The buttons hold copies
    // of the command, the servant's id and the target, because they are tapped long after this
    // function and its loop variable are gone.
    const auto [word, send] = buttonFor(hall, target.reason);
    std::vector<PersonRow> rows;
    for (const auto& one : servants)
        rows.push_back({.id = one.id,
                        .face = servantFace(one.id),
                        .name = one.name,
                        .lines = {{lang("yamen.level"), toText(one.level)},
                                  {lang("yamen.aptitude"), toText(one.rTotalZz)},
                                  {lang("yamen.attributes"), toText(one.totalEp)}},
                        .buttons = {{word, [=, id = one.id](const Call&) { send(id, target); }}}});
    return rows;
}

// Shared by the line-up and the shop, so both layouts need nodes with these three names under the
// place that is passed in.
static void showBonuses(const Node& place, const wire::PVP_fight& fight) {
    place.find("ackText").text(toText(fight.ackadd) + "%");
    place.find("skillText").text(toText(fight.skilladd) + "%");
    place.find("hpBar").as<Bar>().percent(percent(fight.hp, fight.hpmax));
}

/// Who comes to court does not say his name.
static void fillEnemy(const Node& box, const wire::HeroIcon& enemy) {
    constexpr ArtPaths frame{"disciple/nameless/*.png"};
    constexpr float border = 15;
    // The row layout is a general one for servants, and these parts would tell who the enemy is.
    // Image_down has to start hidden too, as ChooseView shows it while the card is pressed.
    for (const char* name : {"txt_lv", "Image_2", "txt_name", "imgRed", "Image_mark", "Image_down"})
        box.find(name).visible(false);
    // A senior below 1 takes the frame of 1, a senior of 4 its own.
    const Node card = box.at("Image_1").image(frame(std::max<Id>(1, enemy.senior)));
    const Node face = card.at("Image_half");
    // Half the height is added to the border, so a face 200 high is placed at 15 + 100 = 115. The
    // height is read before the picture is exchanged below.
    face.place(face.place().x, border + face.size().h / 2);
    // An id that the configuration does not know keeps the picture of the layout.
    if (conf().hero.find(enemy.id)) face.image(servantIcon(enemy.id, enemy.skin));
}

namespace {

// One panel with two uses. The mode "over" reports a finished fight, and every other mode asks
// leave for the servant who is waiting. The yes button sends pizhun only when leave is asked, and
// closes the panel either way.
class SeeView : public PanelUI {
public:
    SeeView(HallProxy* hall, const std::string& mode) : PanelUI(hall->layout("seeView"), dimmed), hall_(*hall) {
        const bool isOver = mode == "over";
        if (isOver) report();
        else askLeave();
        moveDownAndFadeIn(at("bg"));
        closeOn("close");
        on("yesEvent", [this, isOver] {
            if (!isOver) hall_.pizhun();
            close();
        });
    }

private:
    void askLeave() const {
        const auto& info = hall_.state.info;
        // In another state the words of the layout stay as they are, while the servant and the
        // button are still filled in below.
        if (info.state == asksLeave) say("yamen.qbdr", info.fuser, "yamen.mkjn");
        show(info.qhid, "yamen.zhunzou");
        speak(at("bg/hero"));
    }

    void report() const {
        const auto& over = hall_.over;
        // The win is looked at first, so it counts even with a killnum of 0. Without it, killnum 0
        // gives "yamen.fail" and killnum 3 gives "yamen.over". The ending is only the stem of two
        // keys: "yamen.fail1" goes before the opponent's name and "yamen.fail2" after it.
        const std::string end = over.win == 1 ? "yamen.quanjian" : over.killnum == 0 ? "yamen.fail" : "yamen.over";
        say(end + "1", over.fuser, end + "2");
        show(over.hid, over.win == 1 ? "yamen.dkrx" : over.killnum == 0 ? "yamen.heyong" : "yamen.xinku");
        laughOrSulk(at("bg/hero"), over.win == 1);
        at("bg/noBtn").visible(false);
        // With the other button hidden, this one moves to x 0 and keeps its height.
        yes_.place(0, yes_.place().y);
    }

    void say(std::string_view before, const wire::fUserInfo& opponent, std::string_view after) const {
        const std::string name = hall_.serverOf(opponent.uid) + asTyped(opponent.name);
        writeLight(at("bg/words"), lang(before) + "#F" + name + "#n" + lang(after));
    }

    // The button gets its word in any case, but the picture changes only for a servant whom the
    // configuration knows.
    void show(Id servant, std::string_view answer) const {
        yes_.text(lang(answer));
        if (conf().hero.find(servant)) setServantImg(at("bg/hero"), servant, servant::getCurrentDressedSkin(servant));
    }

    HallProxy& hall_;
    // Looked up before the constructor's body runs, which is needed because askLeave and report,
    // called from there, both write to it.
    const Node yes_ = at("bg/yesBtn");
};

// The picker gets a function instead of finished rows, so they can be worked out again. That
// function holds its own copy of the target, since the constructor's argument does not last.
struct ServantView : PersonPicker {
    ServantView(HallProxy* hall, const Target& target)
        : PersonPicker({.layout = hall->layout("servantView"), .row = hall->layout("servantItem"), .rows = [=] {
                            return candidates(*hall, target);
                        }}) {
        const bool isChase = target.reason == Target::chase;
        const Id token = isChase ? chaseOrder : challengeToken;
        draws([=, this] { at("cntText").text(conf().item[token].name + ":" + toText(bag::owned(token))); });
        // A row's button only sends its command. The view goes when the hall raises
        // closeServantView.
        listen(hall->closeServantView, [this] { close(); });
        // A challenge or a revenge keeps the title and the target text of the layout.
        if (!isChase) return;
        at("targetText").text(lang("yamen.zsdx") + hall->state.zhuisha.fuser.name);
        at("titleImg").image("assetsRes/res/headline/headline146.png");
    }
};

// Shows the player's servant against the opponent's cards. A tapped card starts the fight with
// that enemy's id, and the other two buttons lead to the buffs and to the one-key confirmation.
class ChooseView : public Screen {
public:
    explicit ChooseView(HallProxy* hall) : Screen("yamen.chooseView"), hall_(*hall) {
        on("attrEvent", hall->showShopView);
        on("oneKeyEvent", hall->showOneKeyConfirm);
        enemies_.on("pickEvent", [hall](const wire::HeroIcon& enemy) { hall->fight(enemy.id); });
        // The mark is there from the start of the touch until its next phase. The event has to
        // come from a touch, because a tap brings no touch to read the phase from.
        enemies_.on("pressEvent", [](const wire::HeroIcon&, const ControlEvent& event) {
            event.control.find("Image_down").visible(event.touch->phase == Touch::Phase::began);
        });
        // The switch decides whether the button is there at all, the VIP level whether it is
        // bright. A level equal to oneKeyVip is enough.
        const Node oneKey = at("oneKeyBtn").visible(isSwitchedOn(hall->oneKeySwitch));
        oneKey.as<engine::Button>().bright(sc::user().user.vip >= oneKeyVip);
        repeatScale(at("vs"));
        draws([this] { upChooseView(); });
    }

private:
    void upChooseView() {
        const auto& fight = hall_.state.fight;
        const auto* own = proxy<servant::ServantProxy>().getServantById(fight.hid);
        // Without a servant of this id nothing below is written, and what was drawn before stays.
        if (!own) return;
        const auto& me = sc::user().user;
        const auto& enemy = fight.fuser;
        at("enemy/nameText").text(hall_.serverOf(enemy.uid) + lang("yamen.fenshu", enemy.name, enemy.num));
        // The first number is what is left: with 20 servants and 5 beaten it is 15, the second is
        // 20.
        at("enemy/cntText").text(lang("yamen.mksl", fight.fheronum - fight.killnum, fight.fheronum));
        enemies_.show(fight.fheros);

        const Node mine = at("mine");
        mine.at("nameText").text(hall_.serverOf(me.uid) + lang("yamen.fenshu", me.name, hall_.ownScore()));
        mine.at("servantText").text(lang("yamen.dj", own->name, own->level));
        mine.at("zzText").text(toText(sumOf(own->zz)));
        mine.at("hpText").text(outOf(fight.hp, fight.hpmax));
        showBonuses(mine, fight);
        setServantImg(at("hero"), own->id, own->dress);
    }

    HallProxy& hall_;
    List<wire::HeroIcon> enemies_{*this, "enemy/cards", "servant/servantItem", fillEnemy};
};

class ShopView : public Dialog {
public:
    explicit ShopView(HallProxy* hall) : Dialog(hall->layout("shopView")), hall_(*hall) {
        at("checkBox").as<CheckBox>().checked(hall->isHideShop());
        on("checkBoxEvent", [hall](const ControlEvent& event) { hall->setHideShop(event.checked); });
        // Buying only sends the id of the buff. The dialog changes when the hall raises
        // upShopView.
        buffs_.on("buyEvent", [hall](const wire::YaMenAddShop& buff) { hall->seladd(buff.id); });
        listen(hall->upShopView, [this] { upShopView(); });
        draws([this] { refill(); });
    }

private:
    void refill() {
        const auto& fight = hall_.state.fight;
        at("cash/text").text(toText(sc::user().user.cash));
        at("skill/text").text(toText(sc::yamen().fight.money));  // both halls spend the points of this one
        at("hpText").text(hpShare(fight.hp, fight.hpmax));
        showBonuses(body_, fight);
        buffs_.show(fight.shop);
    }

    void fill(const Node& box, const wire::YaMenAddShop& offer) const {
        const auto& buff = conf().yamenShop[offer.id];
        box.at("txt_name").text(buff.name);
        box.at("txt_val").text(buff.desc + toText(offer.add) + "%");
        box.at("cnt").text(toText(buff.need.count));
        box.at("propIcon").image(getResIconUrl(buff.need.id));
        box.at("skillIcon").image(getYamenSkillUrl(buff.icon));
        // isBuy takes the button from every offer at once, while the stamp below marks just the
        // offers whose type is 1.
        box.at("btn").visible(!hall_.isBuy());
        showStamp(box.at("geted"), offer.type == 1);
    }

    // Refilled first, so that the new figures and the stamp can be seen before the step that
    // closes the dialog.
    void upShopView() {
        refill();
        play(*this, {{1, [this] { close(); }}});
    }

    HallProxy& hall_;
    // Has to stay below hall_: members are initialised in the order of their declaration, and this
    // initialiser already calls hall_.layout.
    List<wire::YaMenAddShop> buffs_{*this, "listView", hall_.layout("skillItem"),
                                    [this](const Node& box, const wire::YaMenAddShop& offer) { fill(box, offer); }};
};

struct OneKeyConfirm : Dialog {
    explicit OneKeyConfirm(HallProxy* hall) : Dialog("yamen.oneKeyConfirm") {
        on("yes", [this, hall] {
            hall->oneKeyPlay();
            close();
        });
    }
};

}  // namespace

// The names of the views come from the hall that is passed in, so the same classes can serve
// another hall under its own names.
void addSortieViews(HallProxy& hall) {
    addTwinView<SeeView>(hall.seeView, hall);
    addTwinView<ServantView>(hall.servantView, hall);
    addTwinView<ChooseView>(hall.chooseView, hall);
    addTwinView<ShopView>(hall.shopView, hall);
    addTwinView<OneKeyConfirm>(hall.oneKeyConfirm, hall);
}

}  // namespace game::yamen
