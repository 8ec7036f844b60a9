// What opens over a servant's screen, and the first sight of a new servant.
#include <algorithm>
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/dress/dress.h"
#include "game/government/government.h"
#include "game/player/player.h"
#include "game/servant/training.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"

namespace game::servant {
namespace {

// Fills the dialogs that open for one servant. Apart from the view of a new servant, which is
// given an id, they find him through detailId in the store, so that must be set before they open.
// If he is not found, they leave their texts unfilled. The dialog for books stays open across
// upgrades and draws itself again on news; the promotion dialog waits for closeView, and a second
// one compares the new rank with the one before.
constexpr ArtPaths getServantAptitudeIconUrl{"disciple/aptitude/*.png"};  // attribute of a skill

// Null if the store does not have him. The callers ask anew for each drawing instead of keeping
// the pointer.
const ServantRecord* shownServant() {
    const auto& store = proxy<ServantProxy>();
    return store.getServantById(store.detailId);
}

void showNeed(const Node& label, const std::string& text, bool isMet) {
    label.text(text).as<Label>().colour(isMet ? Colour{32, 80, 48} : Colour{192, 2, 2});
}

// ---- where the attributes come from

class ServantInfoView : public Dialog {
public:
    ServantInfoView() : Dialog("servant.servantInfoView") {
        draws([this] { refill(); });
    }

private:
    void refill() const {
        const auto* servant = shownServant();
        if (!servant) return;
        // The name serves both as node and as text key, while the column goes to the node alone:
        // "pillAdd" with "2" writes to txt_pillAdd2 with the text servant.pillAdd.
        const auto show = [this](const std::string& name, std::int64_t value, const std::string& column = {}) {
            at("imgItemBg/txt_" + name + column).text(lang("servant." + name) + toText(value));
        };
        show("totalAttr", servant->totalEp);
        for (Id attribute = 0; const auto* name : {"forceAttr", "brainsAttr", "politicalAttr", "charmAttr"}) {
            // This call raises the attribute and the four below reuse it, so it has to stay first.
            show(name, epOf(servant->aep, ++attribute));
            show("aptitudeAdd", epOf(servant->zep, attribute), toText(attribute));
            show("pillAdd", epOf(servant->hep, attribute), toText(attribute));
            show("wifeSkill", epOf(servant->wep, attribute), toText(attribute));
            show("aureoleAdd", epOf(servant->gep, attribute), toText(attribute));
        }
    }
};

// ---- an aptitude skill

class BookUpLvView : public Dialog {
public:
    explicit BookUpLvView(Id skill);

private:
    void refill() const;
    void showSkill(const EpSkill& skill) const;
    void showWay(int way, const std::string& need, bool isMet, Id chance) const;
    void showBook(int way, Id item, Id chance) const;

    const Id skill_;
};

// Listens to the servants and to the bag, since the needs depend on both. The results of an
// attempt just play their effects; the figures change through refill().
BookUpLvView::BookUpLvView(Id skill) : Dialog("servant.bookUpLv"), skill_(skill) {
    auto& store = proxy<ServantProxy>();
    on("btnUp1", btnUp1);
    on("btnUp2", btnUp2);
    on("btnUp3", btnUp3);
    listen(store.upServantList, [this] { refill(); });
    listen(proxy<bag::BagProxy>().upItemList, [this] { refill(); });
    listen(store.doSucAction, [this] {
        at("upLevelAct").as<Animation>().play("better", Animation::Times::once);
        bookSuccess();
    });
    listen(store.doFailAction, [this] {
        at("fail").as<Animation>().play("failed", Animation::Times::once);
        bookFail();
    });
    refill();
}

// Offers up to three ways to raise the skill: a book of its attribute with the chance from the
// record, experience that is certain, and a book for its number of stars that is certain too.
void BookUpLvView::refill() const {
    // Indexed by stars minus one, so 3 stars use item 86. A skill with fewer than 1 or more than 7
    // stars has no third way.
    constexpr Id starBooks[] = {84, 85, 86, 147, 148, 149, 134}, certain = 100;
    const auto* servant = shownServant();
    if (!servant) return;
    const auto skill = std::ranges::find(servant->epskill, skill_, &EpSkill::id);
    if (skill == servant->epskill.end()) return;
    showSkill(*skill);
    showBook(1, bookOf(skill->ep), skill->prob_100);
    showWay(2, lang("servant.bookExp", servant->zzexp, skill->exp), servant->zzexp >= skill->exp, certain);
    if (skill->star >= 1 && skill->star <= std::ssize(starBooks))
        return showBook(3, starBooks[skill->star - 1], certain);

    // Hides the third way and shortens the frame by the distance between the second and third. A
    // height of 600 with items at 300 and 180 becomes 480. The size is taken from the layout, so
    // that a further refill does not shorten it again.
    const Node third = at("gBottom/gItem3").visible(false), frame = at("gBack/imgBg");
    const Size whole = frame.laidOut().size;
    frame.size({whole.w, whole.h - (at("gBottom/gItem2").place().y - third.place().y)});
}

void BookUpLvView::showSkill(const EpSkill& skill) const {
    const Node top = at("gBack/imgTopBg");
    // The level in the record contains what a skin adds, so the title takes that off: level 12
    // with 2 from a skin reads 10. The values below use the full level plus the bonus: with 3
    // stars and a bonus of 1 that is 39 now and 42 next.
    const Id bonus = government::getSkillLv(skill.id), ownLevel = skill.level - (skill.isOfSkin() ? skill.slv : 0);
    const auto valueAt = [&](Id level) { return attributeName(skill.ep) + " " + toText(skill.star * (level + bonus)); };
    top.at("Image_icon").image(getServantAptitudeIconUrl(skill.ep));
    top.at("tag").visible(skill.isOfSkin());
    top.at("txt_name").text(skill.name + "  " + lang("servant.lv") + toText(ownLevel));
    top.at("txt_nowState").text(lang("servant.nowState") + valueAt(skill.level));
    top.at("txt_upState").text(lang("servant.upState") + valueAt(skill.level + 1));
    // A skill of a skin names the skin's part even if there is a bonus from the government. The
    // empty text clears what an earlier refill wrote.
    top.at("txt2").text(skill.isOfSkin() ? lang("dress.skin_add", skill.slv)
                        : bonus > 0      ? lang("servant.government", bonus)
                                         : "");
    showStars(at("starNode"), skill.star);
}

// The number of the way picks the nodes, such as txt_need2 and txt_rate2.
void BookUpLvView::showWay(int way, const std::string& need, bool isMet, Id chance) const {
    showNeed(find("txt_need" + toText(way)), need, isMet);
    find("txt_rate" + toText(way)).text(lang("servant.lvUpRate", chance));
}

void BookUpLvView::showBook(int way, Id item, Id chance) const {
    const Thing book = getSomeByKindAndId(1, item);
    at("gBottom/gItem" + toText(way) + "/imgItemBg/Image_itemIcon").image(book.icon);
    // One book is needed per attempt, so with three in the bag the text ends in (3/1).
    showWay(way, book.name + "(" + toText(bag::owned(item)) + "/1)", bag::owned(item) > 0, chance);
}

// ---- promotion

struct ServantAdvance : Dialog {
    // The button and the news that closes the dialog are connected before the servant is looked
    // up, so they work even if he is not found.
    ServantAdvance() : Dialog("servant.servantAdvance") {
        on("advancement", advancement);
        listen(proxy<ServantProxy>().closeView, [this] { PanelUI::close(); });
        const auto* servant = shownServant();
        if (!servant) return;
        // Ranks are numbered in sequence. After the last one there is no next, and the dialog
        // stops at the current rank without listing items.
        const auto &rank = servant->nobilityConf, *next = conf().nobility.find(rank.id + 1);
        const Node top = at("gBack/imgTopBg");
        setServantImg(top.at("roleBox/roleImage"), servant->id, servant->dress);
        top.at("roleName").text(servant->name);
        top.at("identityText").text(lang("servant.identy", rank.name));
        top.at("lvMaxText").text(lang("servant.maxLv", rank.max_level));
        if (!next) return;
        top.at("nextIdentityText").text(lang("servant.advIdenty", next->name));
        top.at("nextLvMaxText").text(lang("servant.maxLv", next->max_level));
        for (int place = 0; const Id item : rank.need) {
            const Thing thing = thingOf({.id = item, .count = bag::owned(item)});
            // The tap keeps its own copy of the thing, because the one in the loop is gone when
            // the player taps.
            const Node icon = at("item_" + toText(++place)).image(thing.icon).onTap([thing] { thingInfo(thing); });
            showNeed(icon.at("cntText"), thing.count + "/1", bag::owned(item) > 0);
        }
    }
};

struct ServantAdvSuc : Dialog {
    // Expects the record to hold the new rank already. The old one is the number before it, but
    // not below 1, so at rank 1 both sides are the same.
    ServantAdvSuc() : Dialog("servant.servantAdvSuc") {
        closeOn("HIT");
        const auto* servant = shownServant();
        if (!servant) return;
        const auto &after = servant->nobilityConf, &before = conf().nobility[std::max<Id>(1, after.id - 1)];
        // Takes a pointer to a member and reads it from both ranks, so caps of 100 and 150 give
        // 100→150.
        const auto change = [&](auto value) { return toText(before.*value) + "→" + toText(after.*value); };
        const Node frame = at("Image_1").image(getServantSeniorIconUrl(after.id));
        frame.at("Image_half").image(servantIcon(servant->id, servant->dress));
        stampAction(frame.at("Image_senior").image(getServantHonorIconUrl(after.id)));
        at("Image_22/txt_name").text(servant->name);
        at("identyText/Text").text(change(&row::Nobility::name));
        at("maxLvText/Text").text(change(&row::Nobility::max_level));
        at("bookMaxText/Text").text(change(&row::Nobility::maxeplv));
        // The experience gained is listed with the rank he has left, not with the new one.
        at("advAwText/Text").text(lang("servant.bookexp") + "+" + toText(before.zzexp));
    }
};

// ---- a new servant

void fillTalent(const Node& box, const EpSkill& skill) {
    const Node icon = box.at("Image_icon").image(getServantBookIconUrl(skill.ep));
    icon.at("txt_name").text(quoted(skill.name));
    icon.at("txt_type").text(aptitudeName(skill.ep) + toText(skill.star));
    showStars(icon.at("starNode"), skill.star);
}

class ServantGetView : public Dialog {
public:
    // A tap on a row or on the list closes the dialog too. The figure is fully visible after 0.3 +
    // 1.7 = 2 seconds and the panels after 0.55.
    explicit ServantGetView(Id id) : Dialog("zhaomu") {
        using namespace engine;
        closeOn("HIT");
        talents_.on("pickEvent", [this](const auto&) { close(); });
        talents_.area().onTap([this] { close(); });
        at("heroImg").opacity(0).run(inTurn({wait(0.3), fadeIn(1.7)}));
        for (const auto* panel : {"nbg", "zzbg", "epView"}) at(panel).opacity(0).run(inTurn({wait(0.3), fadeIn(0.25)}));
        at("Image_3").scale(0).run(inTurn({wait(1.3), ease(Curve::elasticOut, scaleTo(1.5, 1))}));

        at("heroImg").image(dress::getWornLook(dress::servantSkin, id).picture());
        at("nbg/name").text(conf().hero[id].name);
        const auto* servant = proxy<ServantProxy>().getServantById(id);
        // The store may not have the servant yet; then the sum comes from getTotalZZ() and the
        // list of talents stays empty.
        at("zzbg/rs").text(toText(servant ? servant->totalZz : getTotalZZ(id)));
        if (servant) talents_.show(servant->epskill);
        hold(*this, 2);
    }

    // Whatever waits for the end of the scene goes on through this callback, so the taps call
    // close() and not PanelUI::close().
    void close() override {
        PanelUI::close();
        proxy<player::PlayerProxy>().storyEndCallback();
    }

private:
    List<EpSkill> talents_{*this, "epView", "zhaomuItem", fillTalent};
};

}  // namespace

void initDialogs(Package& package) {
    package.view<ServantInfoView>(servantInfoView, info);
    package.view<BookUpLvView>(bookUpLvView);
    package.view<ServantAdvance>(servantAdvance, showAdvance);
    package.view<ServantAdvSuc>(servantAdvSuc);
    package.view<ServantGetView>(servantGetView);
}

}  // namespace game::servant
