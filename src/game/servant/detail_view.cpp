// One servant: his values, the way to the next level, and what he can learn, take and wear.
#include <algorithm>
#include "game/bag/bag.h"
#include "game/dress/dress.h"
#include "game/government/government.h"
#include "game/marks/marks.h"
#include "game/player/player.h"
#include "game/servant/training.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "gameui/tabs.h"
#include "sornmvc/format.h"

namespace game::servant {
namespace {

// Shows one servant and keeps its own copy of his record, so that a change can be drawn as a step
// from the old values to the new. Buttons start commands, and news from the servant store or the
// bag leads to upServantList(), which swaps the copy and draws the screen again. The tabs and two
// buttons go through showContent(), which notes the choice in content_ and decides which panels
// are visible. The list fillers and handlers read content_ later, so it has to be right before a
// list is shown.
constexpr ArtPaths getServantAdvantageIconUrl{"servant/spec*.png"};  // what he is good at
constexpr ArtPaths getServantSkillIconUrl{"disciple/skill/*.png"};   // skill icon
constexpr ArtPaths getServantSpIconUrl{"hint/hint*.png"};            // speciality hint

// ---- rows

std::string effectAt(const PkSkill& skill, Id level) {
    // Base and upgrade are hundredths of a percent: base 500 and upgrade 50 at level 3 make 650,
    // shown as 6.5 percent.
    return toText(static_cast<double>(skill.base + skill.upgrade * level) / 100) + "%" + skill.comm;
}

// The number put into the condition is the next level, or, if the halo rises by an item, how many
// of the first such item the player owns.
std::string needOfHalo(const PkSkill& skill) {
    std::string text = skill.condition;
    const auto number = skill.upItem.empty() ? skill.level + 1 : bag::owned(skill.upItem.front().id);
    // The test for npos is needed because replace() throws when the position lies past the end of
    // the text.
    if (const auto slot = text.find("%d"); slot != text.npos) text.replace(slot, 2, toText(number));
    return text;
}

// Serves battle skills and halos alike. A halo shows its condition instead of an experience cost,
// and its button also needs skill.up.
void fillSkill(const Node& box, const PkSkill& skill, bool isHalo) {
    const bool isMax = skill.level >= skill.maxLevel;
    const std::string need = isHalo ? needOfHalo(skill) : toText(skill.exp) + lang("servant.skillExp");
    box.at("Image_icon").image(getServantSkillIconUrl(skill.id));
    box.at("txt_name").text(skill.name + "  " + lang("servant.lv") + toText(skill.level));
    box.at("txt_nowState1").text(effectAt(skill, skill.level));
    box.at("txt_upState1").visible(!isMax).text(effectAt(skill, skill.level + 1));
    const Node next = box.at("txt_upState").visible(!isMax);
    // At the highest level the line for the next effect is hidden and the need moves to its
    // height. Below it the need goes back to its own height from the layout, because a box may
    // have been moved by an earlier filling.
    for (const Node& part : {box.at("txt_upNeed"), box.at("txt_upNeed1").text(isMax ? "MAX" : need)})
        part.place(part.place().x, (isMax ? next : part).laidOut().place.y);
    box.at("btnUpG").visible(!isMax && (!isHalo || skill.up));
    box.at("txt_max").visible(isMax);
}

void fillPowder(const Node& box, const Reward& powder) {
    const Thing thing = thingOf(powder);
    thingIcon(box.at("thingNode"), thing);
    box.at("name").text(thing.name);
    box.at("effect").text(lang("bag.xiaoguo") + thing.explain);
}

// Being at the cap of a rank is not enough: the rank must also ask for no items, otherwise he can
// still be promoted.
bool isAtTop(const ServantRecord& servant) {
    return servant.level >= servant.nobilityConf.max_level && servant.nobilityConf.need.empty();
}

// Whole percents, rounded down: 50 of 300 gives 16. The top counts as full, and a cost of zero
// gives 0 instead of a division by zero.
double percentOf(const ServantRecord& servant) {
    if (isAtTop(servant)) return 100;
    const auto cost = static_cast<double>(servant.heroLvUpConf.cost);
    return cost > 0 ? std::floor(static_cast<double>(servant.exp) * 100 / cost) : 0;
}

// ---- the screen

class ServantDetailView : public Screen {
public:
    ServantDetailView();
    void close() override;

private:
    // The values of the tabs must match the tab numbers, since addTabs() casts one to the other.
    // The powders are opened by powderEvent, and attrEvent leads back to the aptitudes.
    enum Content { aptitudes = 1, battleSkills, halos, skins, powders };  // the tabs, and the other side of the first

    void openControls();
    void addTabs();
    void upServantList();
    void showValues() const;
    void showLevelUp() const;
    void showProgress(const ServantRecord& before) const;
    void showTabs() const;
    void showContent(Content content);
    void showLook(Id dress) const;
    void fillAptitude(const Node& box, const EpSkill& skill) const;

    ServantProxy& store_ = proxy<ServantProxy>();
    // Read once from store_, so it must stay declared below it. The screen keeps to this servant
    // even if detailId changes later.
    const Id id_ = store_.detailId;
    ServantRecord servant_{};  // as it has been drawn
    Content content_ = aptitudes;
    // The lists below are built inside box_, so it has to be declared before them.
    const Node box_ = at("box1"), figure_ = at("gCenter/gServantRole/Image_2");
    List<EpSkill> aptitudes_{box_, "attrPanel/listView2", "servant/aptitudeItem",
                             [this](const Node& box, const EpSkill& skill) { fillAptitude(box, skill); }};
    // One list for two contents: the filler asks content_ at the time of filling whether the rows
    // are halos.
    List<PkSkill> skills_{box_, "listView", "servant/skillItem",
                          [this](const Node& box, const PkSkill& skill) { fillSkill(box, skill, content_ == halos); }};
    List<Reward> powders_{*this, "box4/powderListView", "servant/medicinalPowerItem", fillPowder};
    // Stays empty if the servant is not found. The handlers that use it are set up after it has
    // been filled.
    std::optional<dress::Wardrobe> wardrobe_{};
    TabFM tabs_{};
};

ServantDetailView::ServantDetailView() : Screen("servant.servantDetailView") {
    const auto* servant = store_.getServantById(id_);
    // Without a record nothing is connected, so no handler can reach the empty wardrobe.
    if (!servant) return;
    servant_ = *servant;
    // A look reported while another tab is open must not replace the worn dress on the figure.
    const auto tryOn = [this](const auto& look) {
        if (content_ == skins) showLook(look.id);
    };
    wardrobe_.emplace(
        *this, dress::Wardrobe::Spec{
                   .owner = id_, .place = at("box5"), .strip = "listView", .plate = "heroSkinNameBg", .show = tryOn});
    openControls();
    addTabs();
    const auto showSilver = [this] { at("money/txtValue").text(parseNum(sc::user().user.coin)); };
    listen(proxy<player::PlayerProxy>().upUser, showSilver);
    for (auto* news : {&store_.upServantList, &store_.upSkinList, &proxy<bag::BagProxy>().upItemList})
        listen(*news, [this] { upServantList(); });
    showSilver();
    // The bar needs its start value here: in the first upServantList() the old and the new record
    // are equal, so showProgress() returns before touching it.
    box_.at("LoadingBar").as<Bar>().percent(percentOf(servant_));
    upServantList();
    draws([this] {  // the server may switch parts of it on and off
        showLevelUp();
        showTabs();
    });
    greet(figure_);
}

void ServantDetailView::openControls() {
    on("lvUp", lvUp);
    on("advancement", showAdvance);
    on("info", info);
    on("powderEvent", [this] { showContent(powders); });
    on("attrEvent", [this] { showContent(aptitudes); });
    // The choice is stored first, because showLevelUp() reads it back from the store.
    on("tenEvent", [this](const ControlEvent& event) {
        setTenLvUp(event.checked);
        showLevelUp();
        if (event.checked) tip(lang("servant.upTenTip"));
    });
    // On the skins tab this is the look being tried on, elsewhere the one he wears.
    on("fullScreenEvt", [this] {
        dress::showFullScreenPreView(content_ == skins ? wardrobe_->shown()
                                                       : dress::getWornLook(dress::servantSkin, id_));
    });
    aptitudes_.on("pickEvent", [](const EpSkill& skill) { upZzSkill(skill.id); });
    aptitudes_.on("pressEvent", [](const auto&, const ControlEvent& event) {
        showWhilePressed(event.control.at("Image_mask"), *event.touch);
    });
    skills_.on("upEvent", [this](const PkSkill& skill) {
        if (content_ == halos) upGhSkill(skill.id);
        else upPkSkill(skill.id);
    });
    powders_.on("useEvent", [this](const Reward& powder) { bag::useForHero({.item = powder.id, .to = id_}); });
}

void ServantDetailView::addTabs() {
    for (const Node& tab : at("gBottom").children()) tabs_.addBtn(tab.at("btn"));
    // Cut before the handler is set, so nothing is drawn from here; the constructor does that
    // through upServantList().
    tabs_.cut(aptitudes);
    // The content comes first: the list must have its new rows before it goes to the first, and
    // the wardrobe is refilled before it turns to the worn look.
    tabs_.onCut([this](int tab) {
        showContent(static_cast<Content>(tab));
        skills_.toRow(0);
        if (tab == skins) wardrobe_->toWorn();
    });
    marks::showMark(*this, at("gBottom/gBtnSkill/imgRed"), dotOf(id_, "/pkSkill"));
    marks::showMark(*this, at("gBottom/gBtnGh/imgRed"), dotOf(id_, "/ghSkill"));
}

// If the servant is no longer found, the last drawn values stay. The exchange stores the new
// record before showProgress() runs, which therefore gets the old one as its argument and finds
// the new one in servant_.
void ServantDetailView::upServantList() {
    const auto* servant = store_.getServantById(id_);
    if (!servant) return;
    showProgress(std::exchange(servant_, *servant));
    showValues();
    showLevelUp();
    showTabs();
    showContent(content_);
}

void ServantDetailView::showValues() const {
    box_.at("heroNameBg/txtName").text(servant_.name);
    box_.at("txtLv").text(lang("servant.txtLv") + toText(servant_.level));
    box_.at("txtAttr").text(lang("servant.txtAttr") + parseNum(servant_.totalEp));
    // The attribute is raised before use, so txtForce gets number 1 and txtCharm number 4.
    for (Id attribute = 0; const auto* value : {"txtForce", "txtBrains", "txtPolitical", "txtCharm"})
        box_.at(value).text(parseNum(epOf(servant_.aep, ++attribute)));
    for (int place = 0; const Id speciality : servant_.spec)
        box_.find("advantage" + toText(++place)).visible(true).image(getServantAdvantageIconUrl(speciality));
    at("Image_senior").image(getServantHonorIconUrl(servant_.nobilityConf.id));
}

// Three cases: below the cap of his rank he can gain levels, at the cap he can be promoted if the
// rank asks for items, and otherwise he is at the top. With level 100, a cap of 100 and one item
// needed, the button for promotion shows.
void ServantDetailView::showLevelUp() const {
    const bool isBelowCap = servant_.level < servant_.nobilityConf.max_level;
    const bool isTop = isAtTop(servant_), canRise = !isBelowCap && !isTop;
    const bool offersTen = isSwitchedOn("upLvTen"), isTen = offersTen && store_.isTenLvUp;
    box_.at("btnTba").visible(isBelowCap);
    box_.at("btnGet").visible(canRise);
    box_.at("imgRedTba").visible(canRise && proxy<marks::MarkProxy>().getVal(dotOf(id_, "/advancement")) > 0);

    // While ten levels at once are chosen, the toggle shows its own caption, so this one gives way
    // to it.
    const Node caption = box_.at("btnText").visible(!isTen || !isBelowCap);
    caption.text(lang(isBelowCap ? "servant.lvUp" : canRise ? "servant.advancement" : "servant.btnMaxTip"));
    if (isTop) caption.as<Label>().colour({94, 8, 8});
    const Node toggle = box_.at("CheckBox").visible(offersTen && isBelowCap).as<CheckBox>().checked(isTen);
    toggle.at("btnText").visible(isTen);

    const auto& costs = servant_.heroLvUpConf;
    // Experience already gathered counts: a cost of 1000 with 300 gathered leaves 700.
    const std::int64_t missing = (isTen ? costs.tenCost : costs.cost) - servant_.exp;
    box_.at("txtProgress").visible(!isTop).text(lang("servant.lvUpByCost", missing));
}

// Moves the bar from the old percentage to the new one. Without a new level it returns early if
// the experience has not grown, or if the growth does not change the whole percent. A new level
// also plays the effect once the bar is given its callback.
void ServantDetailView::showProgress(const ServantRecord& before) const {
    constexpr double speed = 2.5;
    const bool hasRisen = before.level != servant_.level;
    if (!hasRisen && before.exp >= servant_.exp) return;
    const auto bar = box_.at("LoadingBar").as<Bar>().percent(percentOf(before));
    if (!hasRisen && percentOf(before) == percentOf(servant_)) return;  // the bar would go round once
    // Holds the effect by value, because it may be called after this function has returned.
    const auto shine = [effect = box_.at("upLevelAct").as<Animation>()] {
        effect.play("better", Animation::Times::once);
    };
    loadingTo(bar, percentOf(servant_), speed, hasRisen ? std::function(shine) : nullptr);
    if (hasRisen) servantLvUp();
}

void ServantDetailView::showTabs() const {
    const auto& bag = proxy<bag::BagProxy>();
    // A dot on the aptitudes needs both a book in the bag and a skill that can still take one.
    const bool hasBooks =
        std::ranges::any_of(std::array{1, 2, 3, 4}, [](Id attribute) { return bag::owned(bookOf(attribute)) > 0; });
    at("gBottom/gBtnAttr/imgRed").visible(hasBooks && !servant_.getEpSkillIsFull());
    at("gBottom/gBtnGh").visible(!servant_.ghskill.empty());
    at("gBottom/gBtnDress").visible(isSwitchedOn("dress"));
    for (const auto* way : {"box1/attrPanel/dyBtn", "box4/zzBtn"})
        at(way).visible(isSwitchedOn("showPowderAndWifeSkill"));
    box_.at("attrPanel/dyBtn/imgRed").visible(!bag.getHeroMedicinalPowder().empty());

    // Each visible tab takes the next place of the layout: if the second of four is hidden, the
    // third moves to place two and the fourth to place three. The places come from laidOut(),
    // since the current ones may have been shifted by an earlier call.
    const auto tabs = at("gBottom").children();
    for (auto slot = tabs.begin(); const Node& tab : tabs) {  // the visible ones close up
        if (!tab.visible()) continue;
        const Point place = slot++->laidOut().place;
        tab.place(place.x, place.y);
    }
}

void ServantDetailView::showContent(Content content) {
    constexpr Id aptitudeCaption = 157, experienceCaption = 159;
    // Set before a list is shown, because the filler of skills_ reads it.
    content_ = content;
    const bool isAptitudes = content == aptitudes;
    box_.visible(content != skins).at("attrPanel").visible(isAptitudes);
    skills_.area().visible(content == battleSkills || content == halos);
    at("box4").visible(content == powders);
    at("box5").visible(content == skins);
    at("Image_senior").visible(servant_.senior > 1 && content != skins);
    const Node sum = box_.at("zzbg").visible(isAptitudes || content == battleSkills);
    sum.at("caption").image(getServantSpIconUrl(isAptitudes ? aptitudeCaption : experienceCaption));
    sum.at("rs").text(toText(isAptitudes ? servant_.rTotalZz : servant_.pkexp));

    // The wardrobe takes care of the figure itself. The other contents put the worn dress back,
    // which undoes a look that was tried on.
    if (content == skins) return wardrobe_->refill();
    showLook(servant_.dress);
    if (isAptitudes) return aptitudes_.show(servant_.epskill);
    if (content != powders) return skills_.show(content == halos ? servant_.ghskill : servant_.pkskill);
    powders_.show(proxy<bag::BagProxy>().getHeroMedicinalPowder());
    // Adds up the counts, not the rows: two kinds with 3 and 5 pieces give 8.
    std::int64_t total = 0;
    for (const Reward& powder : powders_.data()) total += powder.count;
    at("box4/num").text(toText(total));
    at("box4/empty").visible(total == 0);
}

void ServantDetailView::showLook(Id dress) const {
    setServantImg(figure_, id_, dress);
    setServantBackgroundImg(at("Image_1"), dress);
}

// The level shown includes the bonus from the government, so it can be higher than the one in the
// record.
void ServantDetailView::fillAptitude(const Node& box, const EpSkill& skill) const {
    showAptitude(box, skill, skill.level + government::getSkillLv(skill.id));
    box.at("imgRed").visible(bag::owned(bookOf(skill.ep)) > 0 && !servant_.getSingleEpSkillIsFull(skill));
    box.at("tag").visible(skill.isOfSkin());
}

void ServantDetailView::close() {
    Screen::close();
    refreshServant();
}

}  // namespace

void initDetail(Package& package) { package.view<ServantDetailView>(servantDetailView); }

}  // namespace game::servant
