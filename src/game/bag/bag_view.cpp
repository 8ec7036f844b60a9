/*
 * Draws the pages of the bag and the details of what is picked on them. A tap on a cell does not
 * alter the page itself: it sends pick, fashionPick or dressPick, which store the choice in
 * BagProxy, and drawing reads it back from there. showPage is the centre, run both by a redraw and
 * by a change of tab; it refills the open page's list and switches the parts around it. The
 * numbers of the tabs have to agree with the page constants in bag.h.
 */
#include "game/bag/bag_view.h"
#include "conf/conf.h"
#include "game/dress/dress.h"
#include "game/guide/guide.h"
#include "game/marks/marks.h"
#include "gameui/alternate_layouts.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

namespace game::bag {

static constexpr std::string_view cellLayout = "item/bagCell";

/// Returns the icon. The cell is called after what it holds.
static Node fillCell(const Node& cell, const Thing& thing, bool isPicked, std::function<void()> tap) {
    // The icon is handed back because some callers go on with it: titles dim it when they are not
    // owned, and empty skin cells switch off its taps.
    const Node icon = cell.name("item" + toText(thing.id)).at("icon/box");
    setThing(icon, thing);
    icon.at("btn").onTap(std::move(tap));
    cell.at("caption").text(thing.name);
    cell.at("picked").visible(isPicked);
    return icon;
}

static void fillDetail(const Node& detail, const Thing& thing) {
    thingIcon(detail.at("imgPropsBg"), {.icon = thing.icon}).at("btn").touchable(false);
    detail.at("txtPropName").text(lang("bag.name", thing.name));
    for (const char* heading : {"txtPropTip1", "txtPropTip2"}) detail.at(heading).visible(true);
    const Node effect = detail.at("txtEffect").text(thing.explain), source = detail.at("txtFrom").text(thing.source);
    // The second heading goes below the explanation, however many lines that has. Subtracting
    // moves down: with the text at 300 and 60 high, the heading lands at 300 - 60 - 29 = 211.
    const float below = effect.place().y - effect.as<Label>().textSize().h - 29;
    const Node heading = detail.at("txtPropTip2");
    // The source keeps its distance from the heading, so it has to move first, while the heading
    // still stands at its old place. With the heading at 250 and the source at 215, a new heading
    // at 211 puts the source at 176. As the distance is kept, this can be repeated for every pick.
    source.place(source.place().x, below + source.place().y - heading.place().y);
    heading.place(heading.place().x, below);
}

static void fillRecipe(const Node& box, const Recipe& recipe) {
    const Thing product = getSomeByKindAndId(1, recipe.itemid);
    const Node card = box.at("Image_1");
    setThing(card.at("icon/box"), product);
    card.at("Text_6").text(product.name);
    card.at("xianshi").visible(recipe.limit.has_value());
    // Shown when the stock suffices for at least one and the offer is not sold out. A recipe that
    // needs nothing passes too, since "none" differs from 0.
    card.at("box27_1").visible(proxy<BagProxy>().can(recipe));
}

BagView::BagView(Id page, bool isPlain)
    : Screen("propsView"),
      isPlain_(isPlain),
      items_(*this, "box1", cellLayout, [this](const Node& cell, const Reward& item) { fillItem(cell, item); }),
      recipes_(*this, "box2", "item/thingGroup", fillRecipe),
      titles_(*this, "box3", cellLayout, [this](const Node& cell, const Title& title) { fillTitle(cell, title); }) {
    // The choice is read at the tap, not when the handler is made, so the button follows every
    // later pick.
    itemDetail_.at("btnUse/btn").onTap([this] { use(bag_.getPick()); });
    titleDetail_.at("btnUse/btn").onTap([this] { fashionUse(bag_.getFashionPick()); });
    recipes_.on("use", [](const Recipe& recipe) { pickGroup(recipe.itemid); });
    addTabs();
    draws([this] { showPage(tabs_.getId()); });
    // This needs the tabs to be there already, as it checks against their number. Page 0 becomes
    // the first page; page 4 is ignored in the plain bag, which has only three tabs.
    if (page >= 0 && page <= tabs_.getSize()) tabs_.cut(std::max<int>(itemPage, page));
}

// The order of the calls to addBtn gives the tabs their numbers, 1 to 3 here and 4 in addSkins, so
// it must stay that of itemPage to skinPage.
void BagView::addTabs() {
    tabs_.addBtn(at("gProps/btn"), at("box1"));
    tabs_.addBtn(at("gMaterial/btn"), at("box2"));
    tabs_.addBtn(at("gCloth/btn"), at("box3"));
    tabs_.onCut([this](int page) { showPage(page); });
    marks::showMark(*this, at("gMaterial/imgRed"), "bag/hecheng");
    // Hidden tabs have still been added, so the numbers of the pages do not shift.
    for (const auto* tab : {"gMaterial", "gCloth"}) at(tab).visible(!isNewerSkin());
    if (!isPlain_) addSkins();
}

/// The others are drawn once he opens them: each may have hundreds of cells.
void BagView::showPage(int page) {
    constexpr Size low{720, 770}, high{720, 1080};  // recipes have nothing below them
    if (page == itemPage) showPick();
    if (page == recipePage) recipes_.show(bag_.groupList());
    if (page == titlePage) showFashionPick();
    if (page == skinPage) showDressPick();
    itemDetail_.visible(page == itemPage);
    titleDetail_.visible(page == titlePage);
    skinDetail_.visible(page == skinPage);
    find("gDress").visible(!isPlain_ && isSwitchedOn("dress"));
    at("gSceneBg/imgTopBg").size(page == recipePage ? high : low);
    // Has to come after showPick, which has just refilled the list that is tested here.
    at("gSceneBg/empty").visible(page == itemPage && items_.data().empty());
    const auto isNews = [this](const Title& title) { return isNew(title); };
    // Uses the view's own isNew, so the dot can go out as soon as the last new title is tapped,
    // without waiting for the server.
    at("gCloth/imgRed").visible(std::ranges::any_of(bag_.fashionList(), isNews));
}

// ---- items

void BagView::fillItem(const Node& cell, const Reward& item) const {
    // The handler keeps just the id, as the list's entries may be replaced while the cell stands.
    fillCell(cell, thingOf(item), item.id == bag_.getPick(), [id = item.id] { pick(id); });
    const auto vip = isPlain_ ? std::nullopt : guide::getVipOfPortrait(item.id);
    const Node badge = cell.at("badge").visible(vip.has_value());
    if (vip) badge.image("assetsRes/res/role/t_v" + toText(*vip) + ".png");
}

// The list is refilled even when nothing is picked; the details are then left as they were.
void BagView::showPick() {
    items_.show(bag_.thingList());
    const auto thing = bag_.getThingById(bag_.getPick());
    if (!thing) return;
    fillDetail(itemDetail_, *thing);
    itemDetail_.at("txtPropNum").text(lang("bag.num", owned(thing->id)));
    // The last one may have been used up while it was picked. getThingById still yields the item,
    // with a count of 0, so the details stay and the button goes dim.
    itemDetail_.at("btnUse/btn").as<engine::Button>().bright(owned(thing->id) > 0);
    itemDetail_.at("btnUse").visible(thing->use == "item" || thing->use == "hero" ||
                                     (thing->use == "tdwife" && !isPlain_));
}

// ---- titles

void BagView::fillTitle(const Node& cell, const Title& title) {
    constexpr Id emperor = 22;
    const bool isPicked = title.id == bag_.getFashionPick();
    // The handler holds a copy of the title, because the next reply may replace the list. Titles
    // that are not owned are listed too, but dimmed.
    setBright(fillCell(cell, getSomeByKindAndId(1, title.item), isPicked, [this, title] { lookAt(title); }),
              title.have);
    cell.at("light").visible(isNew(title));
    cell.at("crown").visible(title.id == emperor && title.have);
}

void BagView::lookAt(const Title& title) {
    // The copy from the cell may still call the title new after it was reported, so seen_ is asked
    // as well and one view reports a title once. It is entered before the commands go out, so that
    // a redraw they cause already leaves the light off.
    if (isNew(title)) {
        seen_.insert(title.id);
        upChinfo(title.id);
    }
    fashionPick(title.id);
}

void BagView::showFashionPick() {
    titles_.show(bag_.fashionList());
    const Title* title = bag_.getFashionById(bag_.getFashionPick());
    if (!title) return;
    fillDetail(titleDetail_, getSomeByKindAndId(1, title->item));
    titleDetail_.at("txtTimeTip").visible(title->have);
    titleDetail_.at("txtTime").text(title->have ? timeStamp(title->endTime) : "");
    // A title that is not owned can be looked at, but has neither a time nor a button. Text and
    // colour follow the same flag by which wearOrTakeOff chooses its request.
    const Node button = titleDetail_.at("btnUse").visible(title->have);
    button.at("btnTip").text(lang(title->used ? "bag.unuse" : "bag.use"));
    paintButton(button.at("btn"), title->used ? "red" : "green");
}

// ---- skins

static std::vector<Id> ownedSkins() {
    constexpr std::size_t fewestCells = 25;
    std::vector<Id> items;
    for (const Id kind : {dress::servantSkin, dress::wifeSkin})
        for (const dress::Skin& skin : dress::getDresses(kind))
            if (dress::getDressListById(kind, skin.id)) items.push_back(skin.itemid);
    // Fills up with zeros, which stand for empty cells: 7 skins get 18 of them, while 30 skins
    // stay 30.
    items.resize(std::max(items.size(), fewestCells));
    return items;
}

void BagView::addSkins() {
    skins_.emplace(*this, "box4", cellLayout, [this](const Node& cell, Id item) {
        const Thing skin = item == 0 ? Thing{.icon = "assetsRes/res/common/noThing.png"} : getSomeByKindAndId(1, item);
        // A pick of 0 means that nothing is chosen. Without the test for 0 every empty cell would
        // then appear as picked.
        const Node icon = fillCell(cell, skin, item != 0 && item == bag_.getDressPick(), [item] { dressPick(item); });
        icon.at("btn").touchable(item != 0);
    });
    tabs_.addBtn(at("gDress/btn"), at("box4"));
}

void BagView::showDressPick() {
    // skins_ exists only after addSkins, which the plain bag skips. That holds here because the
    // page of skins is reached through the tab that addSkins adds.
    skins_->show(ownedSkins());
    if (const auto thing = bag_.getThingById(bag_.getDressPick())) fillDetail(skinDetail_, *thing);
}

}  // namespace game::bag
