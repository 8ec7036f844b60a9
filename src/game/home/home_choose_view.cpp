/*
 * Lists the looks with one tab for each and derives everything else from the chosen tab. A cut
 * leads to select, fresh data to draw, and both end in upMessage, which describes the look.
 * Changing and claiming go out as commands, and the view closes when upNewSkin comes back. Looks
 * count from 0 and tabs from 1, hence the steps of one between them.
 */
#include "game/home/home_choose_view.h"
#include <algorithm>
#include "conf/homeSkin.h"
#include "game/help/help.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::home {

using player::timedSkin;

static bool isNewer() { return sc::user().changjing.ver == 2; }
static const wire::SCJhlist* entryOf(Id skin) { return findById(sc::user().changjing.list, skin); }
// A look without an entry is not owned; one with an entry is, unless cd.num is 1.
static bool isOwned(Id skin) { return entryOf(skin) && entryOf(skin)->cd.num != 1; }
static Id skinCount() { return isNewer() ? std::ssize(conf().homeSkin1.rows()) : std::ssize(conf().homeSkin.rows()); }

/// Pictures are numbered as the older accounts have the first three.
static Id artOf(Id skin) { return isNewer() && skin < 3 ? (skin + 2) % 3 : skin; }

// No entry gives no end at all, an entry that he does not own gives 0, and an owned one gives its
// cd.next.
static std::optional<std::int64_t> endOfTimedSkin() {
    const auto* entry = entryOf(timedSkin);
    if (!entry) return std::nullopt;
    return isOwned(timedSkin) ? entry->cd.next : 0;
}

HomeChooseView::HomeChooseView() : Screen("changeHomeView") {
    static constexpr Id anyGift = 5;  // the number by which the server hands out that of every look
    on("lastEvent", [this] { turn(-1); });
    on("nextEvent", [this] { turn(1); });
    on("skinGuide", [] { help::showHelp("homeSkin"); });
    on("setEvent", [this] { setHomeSkin(tabs_.getId() - 1); });
    on("claimEvent", [] { getSkinRwd(anyGift); });
    listen(proxy<HomeProxy>().upNewSkin, [this] { close(); });
    countDown(at("cdTimeTxt"), {.end = endOfTimedSkin,
                                .text = [](const std::string& time) { return lang("home.zbtime") + time; },
                                .over = lang("home.zbover")});
    for (Id skin = 0; skin < skinCount(); ++skin) addSkin(skin);
    // Set before the first cut, so that the opening look goes through select like any later one.
    tabs_.onCut([this](int tab) { select(tab - 1); });
    tabs_.cut(1);
    draws([this] { draw(); });
}

void HomeChooseView::addSkin(Id skin) {
    const Node item = strip_.append(loadBox("changeHomeItem"));
    const std::string icon = ArtPaths{"homeSkin/*.png"}(artOf(skin));
    // Without a file the item keeps the picture of its layout.
    if (process().files.exists(icon)) item.at("Button_1").image(icon);
    // For the newer accounts looks 0, 1 and 2 have pictures 2, 0 and 1, and so the panels box3,
    // box1 and box2.
    tabs_.addBtn(item.at("Button_2"), at("box" + toText(artOf(skin) + 1)));
}

void HomeChooseView::draw() const {
    const auto& skins = sc::user().changjing.list;
    const auto owned = std::ranges::count_if(skins, [](auto& skin) { return skin.cd.num == 0; });
    at("getTxt").text(lang("home.getskin") + outOf(owned, skinCount()));
    for (Id skin = 0; const Node& item : strip_.rows()) {
        item.at("Button_1").grey(!isOwned(skin));
        // The counter moves on only here, after its last use for the row. Rows stand in the order
        // of the looks because the constructor adds them so.
        item.at("Image_2").visible(!isOwned(skin++));
    }
    showChest(findBy(skins, &wire::SCJhlist::get, 0) != nullptr);
    upMessage(tabs_.getId() - 1);
}

void HomeChooseView::turn(int steps) {
    ka(0.5);
    // At least 1, as the remainder below cannot be taken by 0.
    const int count = std::max(tabs_.getSize(), 1);
    // Goes round at both ends. With 9 tabs, a step back from tab 1 gives (0 - 1 + 9) % 9 + 1 = 9,
    // and a step on from tab 9 gives 1.
    tabs_.cut((tabs_.getId() - 1 + steps + count) % count + 1);
}

void HomeChooseView::select(Id skin) const {
    constexpr int before = 2;  // looks that stay in view on its left
    for (Id place = 0; const Node& item : strip_.rows()) item.scale(place++ == skin ? 0.95f : 0.75f);
    // Look 5 scrolls to row 3; looks 0 to 2 all give row 0.
    strip_.toRow(std::max(static_cast<int>(skin) - before, 0));
    upMessage(skin);
}

void HomeChooseView::upMessage(Id skin) const {
    const Id inUse = sc::user().changjing.set;
    at("selectbtn").visible(isOwned(skin) && skin != inUse);
    at("inUse").visible(skin == inUse);
    const auto describe = [this](const auto& row) {
        for (const char* place : {"skinName", "skinName1"}) at(place).text(row.name);
        at("condition").text(lang("home.homeskinc", row.msg));
        at("depictTxt").text(row.text);
        at("skilltxt").text(row.smsg.empty() ? lang("home.nozbadd") : lang("home.zbadd", row.smsg));
    };
    // The two tables are read through one generic lambda, so both kinds of row need the same field
    // names.
    if (isNewer()) describe(conf().homeSkin1[skin]);
    else describe(conf().homeSkin[skin]);

    // Three cases: a running end shows the clock, a look without an end shows timeTxt, and a lent
    // one that he lacks, with no end set, shows only its name.
    const bool isTimed = skin == timedSkin && entryOf(skin) && entryOf(skin)->cd.next != 0;
    const bool isForEver = skin != timedSkin || (isOwned(skin) && !isTimed);
    at("timeTxt").visible(isForEver);
    at("cdTimeTxt").visible(isTimed);
    at("skinName").visible(isForEver || isTimed);
    at("skinName1").visible(!isForEver && !isTimed);  // alone on its plate
}

void HomeChooseView::showChest(bool isFull) const {
    const Node chest = at("xiang"), light = chest.at("imgLight");
    // Only ever shown here, not hidden: once emptied, the chest stays as the layout or an earlier
    // draw left it.
    if (isFull) chest.visible(true);
    chest.at("imgBoxOpen").visible(isFull);
    chest.at("imgBoxEmpty").visible(!isFull);
    // Drawing repeats, so the light is added only where there is none yet.
    if (!isFull) light.clear();
    else if (light.children().empty()) loop(light, "tubiao", 1.4f);
}

}  // namespace game::home
