// Trying on the looks of one servant or wife.
#include <algorithm>
#include <cmath>
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/dress/dress_views.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "sornmvc/format.h"

namespace game::dress {

void showFigure(const Node& image, const Skin& look) {
    image.image(look.picture());  // a moving one takes the size of the still
    if (look.kind == servantSkin) setServantImg(image, look.owner, look.id);
    else setWifeImg(image, look.owner, look.id);
}

// The scale comes from the heights: a picture 600 high in a parent of 300 gets 0.5 for a servant
// and 0.75 for a wife. The natural size is used, so an earlier scale does not add up. A height of
// 0 would divide by zero and leaves the scale alone.
void showPortrait(const Node& image, const Skin& look) {
    const Size room = image.parent().size(), own = image.image(look.picture()).as<Picture>().natural().size();
    if (own.h > 0) image.scale(room.h / own.h * (look.kind == servantSkin ? 1 : 1.5f));  // of a wife, the upper part
}

// Writes both names downwards, one character a line, and fits the plate to them. Names 200 and 120
// high with the margin of 60 make 380. A classic look has no name of its own, so the same owner
// gives 120 plus 40, which is 160.
void showNames(const Node& plate, const Skin& look) {
    constexpr float margin = 60;
    const auto writeDown = [&](std::string_view label, const std::string& name) {
        const float height = plate.at(label).text(joined(stringToChar(name), "\n")).size().h;
        // An empty label could still report a height, so it is counted as 0 here.
        return name.empty() ? 0 : height;
    };
    plate.size({plate.size().w, writeDown("name1", look.name) + writeDown("name2", look.ownerName()) +
                                    (look.id ? margin : margin * 2 / 3)});
    setSkinQuality(plate.at("qimg").visible(look.id != 0), look.step);
}

// ---- the strip

constexpr float besideScale = 0.7f, middleScale = 0.95f;

// looks_ and cards_ run in parallel: card n shows look n, and current_ is the index into both. The
// constructor does not call refill(); whoever owns the wardrobe does so once it is built.
Wardrobe::Wardrobe(PanelUI& view, Spec spec)
    : spec_(std::move(spec)),
      strip_(spec_.place.at(spec_.strip).as<engine::List>()),
      looks_(getDressesOf(spec_.kind, spec_.owner)) {
    // With the classic look in front, looks_ is never empty, so shown() has something to return
    // and index 0 is a valid fallback for worn().
    looks_.insert(looks_.begin(), getClassicSkinVO(spec_.kind, spec_.owner));
    current_ = worn();
    for (const Skin& look : looks_) {
        // The size of cards_ before the push is the index of this card, both here and in the
        // comparison with current_ below, which is why current_ is set before the loop.
        const auto tapped = [this, place = cards_.size()](const ControlEvent&) { scrollTo(place); };
        const Node card = strip_.append(loadBox("dress/dressSelectItem", tapped)).at("card");
        cards_.push_back(card.scale(cards_.size() == current_ ? middleScale : besideScale));
        showPortrait(card.at("rolePanel/role"), look);
        card.at("lbDressName").text(look.id == 0 ? look.ownerName() : look.name);
        setSkinQuality(card.at("quality").visible(look.id != 0), look.step);
    }
    const Size cell = cards_.front().parent().size();  // an empty one at each end lets all reach the middle
    strip_.insert(0, engine::create(group(cell)));
    strip_.append(engine::create(group(cell)));
    // Look n is in the middle at an offset of n cells: with cells 200 wide, look 2 is at 400. Once
    // the strip comes to rest between two looks, it is drawn to the current one.
    strip_.to(static_cast<float>(current_) * cell.w).onScroll([this](Scroll::Event event) {
        if (event == Scroll::Event::moved) follow();
        if (event == Scroll::Event::settled) scrollTo(current_);
    });

    view.on("use", [this] { use(); });
    view.on("lvup", [this] { showDressUseListView({shown(), true}); });
    // The button depends on the owned and worn skins and on the item in the bag, so news of either
    // redraws it.
    listen(proxy<DressProxy>().updateSkin, [this] { refill(); });
    listen(proxy<bag::BagProxy>().upItemList, [this] { refill(); });
}

std::size_t Wardrobe::worn() const {
    const auto look = std::ranges::find(looks_, getWorn(spec_.kind, spec_.owner), &Skin::id);
    return look == looks_.end() ? 0 : look - looks_.begin();  // what belongs to somebody else is none
}

void Wardrobe::toWorn() const { scrollTo(worn()); }

// The time grows with the distance, for an even speed: 500 across cells of 200 takes 0.75 seconds.
// Less than 1 is left alone, which also ends the chain of settling and scrolling again. current_
// is not touched here; follow() changes it as the strip passes.
void Wardrobe::scrollTo(std::size_t look) const {
    constexpr double secondsALook = 0.3;
    const float cell = cards_.front().parent().size().w, offset = static_cast<float>(look) * cell;
    const float way = std::abs(offset - strip_.offset());
    if (way >= 1) strip_.to(offset, secondsALook * way / cell);
}

void Wardrobe::follow() {
    // With cells of 200 an offset of 290 still means look 1 and 310 means look 2. The clamp covers
    // a strip pulled beyond its ends, where the rounding could give -1 or one too many.
    const auto nearest = std::lround(strip_.offset() / cards_.front().parent().size().w);
    const auto middle = static_cast<std::size_t>(std::clamp<long>(nearest, 0, std::ssize(looks_) - 1));
    if (middle == current_) return;
    // exchange() hands out the old index while setting the new one, so this line shrinks the card
    // that leaves the middle. Stopping running actions first keeps a half-finished scaling from
    // working against the new one when the strip turns back.
    cards_[std::exchange(current_, middle)].stopActions().run(engine::scaleTo(0.2, besideScale));
    cards_[middle].stopActions().run(engine::scaleTo(0.2, middleScale));
    refill();
}

void Wardrobe::refill() const {
    const Node& place = spec_.place;
    const Skin& look = shown();
    // The classic look counts as owned by everybody, though it is in no list; the total below
    // leaves it out for that reason.
    const bool isOwned = look.id == 0 || getDressListById(look.kind, look.id),
               isWorn = look.id == getWorn(look.kind, look.owner);
    place.at("getCnt").text(toText(getOwned(look.kind, look.owner).size()));
    place.at("allCnt").text("/" + toText(looks_.size() - 1));
    place.at("effTxt").text(lang("dress.effect_title", look.intro));
    showNames(place.at(spec_.plate), look);

    // A worn look has no button. An owned one can be put on, and one not owned can be used only
    // while its item is in the bag.
    const Node button = place.at("use").visible(!isWorn);
    button.at("Text").text(lang(isOwned ? "dress.btnDress" : "dress.btnUse"));
    buttonClickEnabled(button, isOwned || proxy<bag::BagProxy>().hasBagItem(look.itemid));
    place.at("geted").visible(isWorn);
    place.at("lvup").visible(isOwned && look.id != 0);
    spec_.show(look);
}

// Follows the same split as the button: a skin not yet owned leads to its item, with isLvup left
// false, and an owned one is worn. For the classic look the id 0 is sent, which takes the skin
// off.
void Wardrobe::use() const {
    const Skin& look = shown();
    if (look.id != 0 && !getDressListById(look.kind, look.id)) return showDressUseListView({look});
    if (look.kind == servantSkin) heroDress(look.owner, look.id);
    else wifeDress(look.owner, look.id);
}

// ---- the screen of a wife; that of a servant has a tab for it

namespace {

// The strip drives the figure and the scene through show(), which touches only nodes of the layout
// and not wardrobe_.
class WifeDressView : public Screen {
public:
    explicit WifeDressView(Id wife)
        : Screen("dress.wifeDressView"),
          wardrobe_(*this, {wifeSkin, wife, at("img"), "skillScrollView", "namebg",
                            [this](const Skin& look) { show(look); }}) {
        on("fullScreenEvt", [this] { showFullScreenPreView(wardrobe_.shown()); });
        // The first filling, which the constructor of Wardrobe leaves to its owner; it also calls
        // show() for the look worn now.
        wardrobe_.refill();
    }

private:
    void show(const Skin& look) const {
        setWifeImg(at("role"), look.owner, look.id);
        setWifeBackgroundImg(at("scene"), look.id);
    }

    Wardrobe wardrobe_;
};

}  // namespace

void initWardrobe(Package& package) { package.view<WifeDressView>(wifeDressView, showWifeDressView); }

}  // namespace game::dress
