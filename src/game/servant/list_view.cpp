// The cards of all servants.
#include <algorithm>
#include "engine/action.h"
#include "game/guide/guide.h"
#include "game/help/help.h"
#include "game/marks/marks.h"
#include "game/nationalDay/nationalDay.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/servant/training.h"
#include "gameui/alternate_layouts.h"
#include "gameui/dress.h"
#include "gameui/list.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "gameui/tabs.h"

namespace game::servant {
namespace {

// Shows the servants as cards that can be sorted by four tabs and open the detail screen. Cutting
// a tab runs its sort command, then reads the sorted list from the store and fills the cards. News
// of a refresh replaces the records in place without sorting. Layouts with a "check" node get a
// second, plain list with the same servants.
constexpr ArtPaths getServantExileBgUrl{"exile/1.png"};  // frame of one in exile

// Sets each state both ways, because a box may have shown another servant before. One in exile
// gets another frame, a grey picture and a tag, but no red dot.
void fillCard(const Node& box, const ServantRecord& servant) {
    const bool isAway = servant.isExiling;
    const Node frame =
        box.at("Image_1").image(isAway ? getServantExileBgUrl() : getServantSeniorIconUrl(servant.senior));
    frame.at("Image_half").image(servantIcon(servant.id, servant.dress)).grey(isAway);
    frame.at("Image_half/txt_lv").ownColours(true).text(lang("servant.lv") + toText(servant.level));
    frame.at("txt_name").text(servant.name);
    frame.at("Image_down").visible(false);
    box.at("imgRed").visible(!isAway && proxy<marks::MarkProxy>().getVal(dotOf(servant.id)) > 0);
    box.at("exileTag").visible(isAway);

    const bool isNew = proxy<popups::AwardProxy>().newHero().contains(servant.id);
    // A card filled again may still be blinking or half faded, so the old action is stopped and
    // the opacity restored before a new one starts.
    const Node mark = box.at("Image_mark").stopActions().opacity(255).visible(isNew);
    if (isNew) mark.run(engine::forever(engine::inTurn({engine::fadeOut(1), engine::fadeIn(1)})));
}

void fillPlainRow(const Node& box, const ServantRecord& servant) {
    box.at("face").image(servantIcon(servant.id, servant.dress));
    box.at("name").text(servant.name);
    box.at("level").text(lang("servant.lv") + toText(servant.level));
}

// A servant in exile gives just a hint and keeps his mark as new. For others the mark is removed
// before the details open.
void open(const ServantRecord& servant) {
    if (servant.isExiling) return tip(lang("exile.servantAtExiling"));
    proxy<popups::AwardProxy>().setNewHero(servant.id, false);
    showServantDetail(servant.id);
}

class ServantView : public Screen {
public:
    ServantView();
    void close() override;

private:
    void showCounts() const;
    void addTabs();
    void refreshCards();

    ServantProxy& store_ = proxy<ServantProxy>();
    // Copied at opening, so that close() still knows where the player came from if the store
    // changes meanwhile.
    const bool isForParade_ = store_.isForParade;
    List<ServantRecord> cards_{*this, "scroll_servant", "servant/servantItem", fillCard};
    std::optional<List<ServantRecord>> plain_{};  // while a store reviews the game
    TabFM tabs_{};
};

ServantView::ServantView() : Screen(alternateLayout("servant/servantView")) {
    on("helpEvent", [] { help::showHelp("servant"); });
    cards_.on("pickEvent", open);
    cards_.on("pressEvent", [](const auto&, const ControlEvent& event) {
        showWhilePressed(event.control.at("Image_1/Image_down"), *event.touch);
    });
    listen(store_.refreshServant, [this] { refreshCards(); });
    // Done before addTabs() fills the first cards, since their red dots read the marks.
    for (const auto& [id, servant] : store_.getServantList()) markServantAdvance(id);
    draws([this] { showCounts(); });
    addTabs();
    // The plain list takes its rows from the cards, so this has to follow addTabs().
    if (!find("check")) return;
    plain_.emplace(*this, "check/ListView", newerSkin("itemServant"), fillPlainRow);
    plain_->on("pickEvent", open);
    plain_->show(cards_.data());
}

// The total includes those in exile, who are counted separately for the second text.
void ServantView::showCounts() const {
    const auto& servants = store_.getServantList();
    const auto away = std::ranges::count_if(servants, [](const auto& entry) { return entry.second.isExiling; });
    at("txt_num").text(lang("servant.num") + toText(servants.size()));
    find("empty").visible(servants.empty());
    find("exile_txt_num").visible(isSwitchedOn("exile")).text(lang("exile.hasExiledNum", away));
}

void ServantView::addTabs() {
    // Static, so the handler can use it after this function has returned. Its order gives the tab
    // numbers, which start at 1: tab 2 sorts by level.
    static constexpr std::pair<std::string_view, Command<>> sorts[] = {
        {"deBtn", sortById}, {"lvBtn", sortByLevel}, {"abBtn", sortByAbility}, {"proBtn", sortByProperty}};
    for (const auto& [button, sort] : sorts) tabs_.addBtn(at(button));
    tabs_.onCut([this](int tab) {
        // The command must run first, because the list read next is the one it has sorted.
        sorts[tab - 1].second();
        cards_.show(store_.servantSortList());
        cards_.toRow(0);
    });
    // Follows onCut(), so that this first cut already fills the cards.
    tabs_.cut(1);
}

/// Everybody keeps his place, so that the player finds him again.
void ServantView::refreshCards() {
    // Works on a copy of the rows shown. A servant the store no longer has keeps his old record,
    // and one who has joined since is not added here.
    Servants servants = cards_.data();
    for (auto& servant : servants)
        if (const auto* now = store_.getServantById(servant.id)) servant = *now;
    // Must come before the cards, which take the records over by move.
    if (plain_) plain_->show(servants);
    cards_.show(std::move(servants));
}

// Opened for the parade, the screen goes back there and skips the rest. Otherwise the home page
// comes first, then the guide, and the choice of ten levels at once is reset.
void ServantView::close() {
    PanelUI::close();
    if (isForParade_) return nationalDay::showParadeArmy({.isShown = true});
    player::showHomePage(player::current);
    guide::showGuide(guide::totalStep);
    setTenLvUp(false);
}

/// A gallery that nobody has filled yet.
struct ServantTujianView : Screen {
    // Borrows the layout of the servant list, so the controls that belong to the list are hidden.
    ServantTujianView() : Screen("servant.servantView") {
        for (const char* unused : {"helpBtn", "deBtn", "lvBtn", "abBtn", "proBtn", "recess", "garden"})
            at(unused).visible(false);
        at("scene").add(loadBox("servant/emptyGallery")).place(screenSize.w / 2, 618);
    }
};

}  // namespace

void initList(Package& package) {
    package.view<ServantView>(servantView);
    package.view<ServantTujianView>(servantTujianView, showTujian);
}

}  // namespace game::servant
