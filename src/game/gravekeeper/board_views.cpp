// The way into the tomb, and the tomb itself.
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/gravekeeper/gravekeeper_views.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/pictures.h"

namespace game::gravekeeper {

namespace {

constexpr ArtPaths getBoxState{"gravekeeper/box/*_*.png"};  // tomb chest in a state

/// The three fall in turn, one a second.
void dropStones(const Node& place) {
    // The number of the last stone lives behind a shared pointer because the callback cannot
    // change its own captures. It runs 1, 2, 3 and then 1 again, since 3 % 3 + 1 is 1.
    place.every(1, [place, last = std::make_shared<int>(0)] {
        *last = *last % 3 + 1;
        place.at("luoshi" + toText(*last)).as<Animation>().play("luoshi3");
    });
}

// Shows one of three states of the event: still to come, running or over. The state is worked out
// again on each redraw and when the countdown ends.
class GravekeeperWaitView : public Screen {
public:
    GravekeeperWaitView() : Screen("gravekeeper.gravekeepWaitView") {
        on("fight", showAdventureView);
        on("shop", showShopView);
        on("award", showRewardView);
        draws([this] {
            showState();
            // An entry with id 0 means that there is no such event, and the date is left as it is.
            if (const auto& event = activity::entryOf(eventId); event.id != 0)
                at("date").text(lang("grave.datetime", dateRange(event.sTime, event.eTime, DateForm::days)));
        });
        // At the end the state is drawn again, which is enough to bring up the fight button:
        // showState() sees for itself that the start is due.
        countDown(at("startxt/time"), {.end = [] { return sc::tomb().info.cd.next; },
                                       .over = "",
                                       .atEnd = [this] { showState(); },
                                       .late = false});
        dropStones(body_);
        const auto& event = activity::entryOf(eventId);
        // Data is asked for only while the event has not ended; its last second still counts.
        if (event.id != 0 && proxy<ServerClock>().second <= event.eTime) requestEnterAct(true);
    }

private:
    static constexpr Id toCome = 1, running = 2, over = 3;

    void showState() const {
        const auto& info = sc::tomb().info;
        const bool isDue = secondsLeft(info.cd.next, proxy<ServerClock>().second) == 0;
        // The stored state may still say "to come" when the start has passed, so the clock
        // overrules it. The other states are taken as they are.
        const Id state = info.state == toCome && isDue ? running : info.state;
        // An unknown state changes nothing on the screen.
        if (state < toCome || state > over) return;
        at("startxt").visible(state == toCome);
        at("infobg").visible(state != running);
        at("infotxt").visible(state == over);
        at("fightBtn").visible(state == running);
    }
};

// ---- the board

constexpr std::size_t spacers = 5;  // rows that the scenery of the entrance covers
constexpr ArtPaths cellPicture{"gravekeeper/bg/wabao*.jpg"}, slabPicture{"gravekeeper/slab/*.png"};

// A cell without an entry has not been dug and keeps its slab. With an entry, npc 1 to 7 is a
// boss, 8 to 10 a chest, and 0 leaves the cell empty; status 1 means beaten or opened.
void fillCell(const Node& button, Id cell, const std::optional<wire::TombGrid>& entry) {
    constexpr Id lastBoss = 7, lastBox = 10, slabs = 4;
    const Id npc = entry ? entry->npc : 0;
    const bool isDone = entry && entry->status == 1;
    button.image(cellPicture(entry ? 2 : 1)).onTap([cell] { requestExplore(cell); });
    // Four slabs take turns, and adding the number of layers above shifts the pattern by one in
    // each layer. Cell 1 gets 1 + (1 + 0) % 4 = 2, cell 3 gets 4.
    button.at("slab").visible(!entry).image(slabPicture(1 + (cell + (cell - 1) / cellsPerLayer) % slabs));
    const Node boss = button.at("boss").visible(npc >= 1 && npc <= lastBoss);
    const Node box = button.at("baoxiang").visible(npc > lastBoss && npc <= lastBox);
    if (boss.visible())
        boss.image(getFightingBoss(npc)).grey(isDone).onTap([=] {
            // The handler keeps the state from the time of drawing. meetBoss() therefore looks at
            // the entry again before a fight opens.
            showFightView(cell, isDone ? deadBoss : aliveBoss, npc);
        });
    if (box.visible())
        box.image(getBoxState(npc, isDone ? 1 : 0)).onTap([=] {
            // An opened chest sends a request for this cell, while a closed one first opens the
            // dialog with its key.
            if (isDone) requestGoProbe(cell, openedBox, npc);
            else showOpenBoxView(cell, npc);
        });
}

void fillLayer(const Node& box, const Layer& layer) {
    // Layer 0 is a spacer: its row stays in the list but shows nothing, so that the scenery is
    // seen there.
    for (const Node& part : box.children()) part.visible(layer.layerNum > 0);
    if (layer.layerNum == 0) return;
    box.at("layer").text(toText(layer.layerNum) + lang("grave.ceng"));
    for (Id position = 0; const auto& entry : layer.cells) {
        ++position;
        // Cells are numbered through all layers from 1, so position 2 of layer 3 is cell 2 *
        // cellsPerLayer + 2. crack() does this sum backwards.
        fillCell(box.at("btnbox" + toText(position)), (layer.layerNum - 1) * cellsPerLayer + position, entry);
    }
}

// Both arguments are held by reference and read whenever the tab asks, so it shows current scores.
// They must outlive the tabs, as the members of sc::tomb() do; a temporary would not.
template <class Rows, class Own> RankTab scoreTab(std::string button, const Rows& rows, const Own& own) {
    const auto worded = [&rows] { return inWords(rankRows(rows), "grave.totalscore"); };
    const auto mine = [&own] {
        OwnLine line = ownLine(own, "grave.ranking");
        line.value = lang("grave.totalscore", line.value);
        return line;
    };
    return {.button = std::move(button),
            .box = "",
            .list = {.rows = worded, .row = "gravekeeper/graveScoreItem", .medal = false, .numberKey = "grave.ranking"},
            .own = mine};
}

// More can be bought only when none are left.
void buyExplore() {
    const auto& times = sc::tomb().times;
    if (times.num > 0) return tip(lang("grave.enough"));
    // The price is passed as a function that reads the number of purchases when called, because it
    // depends on how many were made before.
    bag::newBlackThingSure(
        bag::gold, lang("grave.buyExplore"), [] { return priceOfExplore(sc::tomb().times.buy); }, requestBuyProbe);
}

/// The boss may have died since the board was drawn.
void meetBoss(Id cell, Id visit, Id npc) {
    // Without an entry there is nothing to meet. A visit to a dead boss always opens its report; a
    // visit to a living one opens the fight only if the status still allows it.
    const auto* entry = findById(sc::tomb().info.grid, cell);
    if (!entry) return;
    if (visit == deadBoss || entry->status != 1) return gravefightView.show(cell, visit, npc);
    tip(lang("grave.died"));
}

// The column of layers scrolls over the scenery of the entrance. Taps send requests, and the
// proxy's signals bring back what to show: a dug cell, a jump or a boss.
class GraveadventureView : public Screen {
public:
    GraveadventureView() : Screen("gravekeeper.graveadventureView", "back") {
        using namespace engine;
        on("use", buyExplore);
        on("choose", showChooseView);
        listen(tomb_.dug, [this](Id cell) { crack(cell); });
        listen(tomb_.updateJumpOne, [this](Id layer) { jumpTo(layer); });
        listen(tomb_.updateBossIsdie, meetBoss);
        column_.area().onScroll([this](Scroll::Event) { followScroll(); });
        scenery_.at("ma").run(forever(inTurn({fadeIn(1), fadeOut(1)})));
        dropStones(scenery_);
        countDown(at("next/time"), {.end = [] { return sc::tomb().times.cd.next; }, .over = ""});
        draws([this] {
            showTimes();
            showLayers();
        });
    }

private:
    // The wait for the next try matters only when none are left, so it is hidden otherwise.
    void showTimes() const {
        at("useBtn").text("x" + toText(sc::tomb().times.num));
        at("next").visible(sc::tomb().times.num <= 0);
    }

    void showLayers() {
        auto rows = totalGrid();
        // The spacers push the first layer to row 5. Code that looks for a layer's row has to add
        // them, as crack() does.
        rows.insert(rows.begin(), spacers, Layer());
        column_.show(std::move(rows));
    }

    // The chosen layer becomes a share of the whole column: half of the layers gives 50, the last
    // one gives 100.
    void jumpTo(Id layer) const { column_.area().toPercent(100.0f * static_cast<float>(layer) / layers, 0.4); }

    void followScroll() const {
        constexpr float pastEntrance = 601;
        const float offset = column_.area().offset();
        // Counts from the laid-out place and not from the present one; otherwise the offset would
        // be added again at each scroll event.
        const Point top = scenery_.laidOut().place;
        scenery_.place(top.x, top.y + offset);
        at("jump").visible(offset >= pastEntrance);
    }

    // The second cell of the second layer has the number cellsPerLayer + 2, which gives row 5 + 1
    // and btnbox2. The - 1 before dividing keeps the last cell of a layer in its own row.
    void crack(Id cell) const {
        const Node row = column_.boxOf(spacers + static_cast<std::size_t>((cell - 1) / cellsPerLayer));
        const Node button = row.find("btnbox" + toText((cell - 1) % cellsPerLayer + 1));
        const Node burst = button.add(animation("mojinxiaowei-zhuangliekai"));
        burst.scale(1.25f).place(button.size().w / 2, button.size().h / 2);
        // The burst is added for a single play and removed after it, or each dug cell would leave
        // a node on its button.
        removeAtEnd(burst.as<Animation>().play());
    }

    GravekeeperProxy& tomb_ = proxy<GravekeeperProxy>();
    const Node scenery_ = at("blackbg/Image_1");
    List<Layer> column_{*this, "column", "gravekeeper/graveadventureItem", fillLayer};
    RankTabs ranks_{*this,
                    {.tabs = {scoreTab("bgrankinfo/personal", sc::tomb().scoreRank, sc::tomb().myScore),
                              scoreTab("bgrankinfo/union", sc::tomb().clublist, sc::tomb().myclubRid)}}};
};

// Picks a number up to the last layer and hands it to upChooseJump.
struct GravechooseView : CountPicker {
    GravechooseView() : CountPicker({.last = layers, .done = upChooseJump, .layout = "gravekeeper.graveChooseView"}) {}
};

}  // namespace

void addBoardViews(Package& package) {
    package.view<GravekeeperWaitView>(gravekeeperWaitView);
    package.view<GraveadventureView>(graveadventureView);
    package.view<GravechooseView>(gravechooseView, showChooseView);
}

}  // namespace game::gravekeeper
