// The board: its cells are dug by the server's choice, its boxes are claimed by a tap.
#include <algorithm>
#include "game/treasure/treasure_views.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/steps.h"

namespace game::treasure {

namespace {

// A dig goes out as a command, and its answer comes back through the proxy's signals: updateHoe
// plays the spade on the chosen cell, updateChutou releases the wait begun by the tap. Both waits
// go through busy_, so the buttons stay held until the reply is in and the animation is over. The
// boxes are drawn from cfg.rwd in order, one child of board_ for each entry.
class TreasureView : public Screen {
public:
    TreasureView() : Screen("treasure.treasureView") {
        on("dig", [this] {
            answered_ = busy_.start();
            dig();
        });
        on("add", treasureHoeView);
        on("browse", treasureRewardView);
        listen(proxy_.updateTreasure, [this] { redraw(); });
        listen(proxy_.updateHoe, [this](Id id) { playDig(id); });
        listen(proxy_.updateChutou, [this] {
            if (answered_) answered_();
            // Still busy here means that playDig() holds a wait of its own, and a redraw now would
            // cut into its animation.
            if (!busy_) redraw();  // nothing was found that could be shown
        });
        draws([this] { at("addBtn/red").visible(isAnyReady(proxy_.wabao().cfg.chutou)); });
        redraw();
        restUntil(*this, [this] { return !proxy_.wabao().cfg.rwd.empty(); }, {"digBtn"});
        greyAfterEnd(*this, proxy_.wabao().cfg.info, {"digBtn"});
    }

private:
    void redraw() {
        const auto& [cfg, dug, hoes] = proxy_.wabao();
        at("date").text(lang("activity.datetips", dateRange(cfg.info.sTime, cfg.info.eTime, DateForm::days)));
        at("hoes").text(lang("wabao.num", hoes));
        // Boxes are rebuilt only when the count changes. Equal counts are also what keeps the
        // index below within cfg.rwd.
        if (board_.children().size() != cfg.rwd.size()) layOut(static_cast<int>(cfg.rwd.size()));
        // Positions count from 1, as the proxy expects, so the third box has position 3 and entry
        // 2.
        for (int position = 1; const Node& box : board_.children()) {
            const auto& entry = cfg.rwd[position - 1];
            // Comes first because it names the box, and the lights are added and removed by that
            // name.
            showEntry(box, entry);
            if (proxy_.takeLineEffect(position)) playLine(box, proxy_.isRowBox(position));
            else if (entry.isGet == untouched) lights_.find(box.name()).remove();  // the field is a new one
            ++position;
        }
    }

    void layOut(int entries) const {
        board_.clear();
        for (int i = 0; i < entries; ++i) {
            const Node box = board_.add(loadBox("treasure/itemBox"));
            const int column = i % perRow, row = i / perRow;
            // Places centres, with rows running down from the top edge. If perRow were 5, entry 7
            // would fall in column 2, row 1; with boxes of 100 by 100 on a board 600 high that is
            // (250, 450).
            box.place((static_cast<float>(column) + 0.5f) * box.size().w,
                      board_.size().h - (static_cast<float>(row) + 0.5f) * box.size().h);
        }
    }

    static void showEntry(const Node& box, const wire::Swbrwd& entry) {
        const bool isCell = entry.type == cell;
        box.name("entry" + toText(entry.id));
        box.at("cell").visible(isCell).at("digged").visible(entry.isGet == done);
        const Node silver = box.at("silver").visible(entry.type == silverBox);
        const Node gold = box.at("gold").visible(entry.type == goldBox);
        if (!isCell) showChest(silver.visible() ? silver : gold, reportedClaim(entry.isGet));
        // The handler keeps its own copy of the entry, so it has to be set again on each redraw to
        // know the present state.
        box.onTap([entry] {
            if (entry.isGet == ready) getBox(entry.id, rewards(entry.items));
            else treasureBoxView.show(rewards(entry.items), entry.type);
        });
        box.touchable(!isCell);
    }

    /// Light runs along the line and stays on it.
    void playLine(const Node& box, bool isRow) const {
        // Goes into lights_ and not into board_, whose children must remain exactly the boxes that
        // redraw() counts and walks through.
        const Node line = lights_.add(loadBox("treasure/line")).name(box.name()).place(box.place().x, box.place().y);
        // A turned line has to span the height of a box in place of its width: for a box 100 wide
        // and 80 high it shrinks to 0.8.
        if (!isRow) line.turn(90).scale(box.size().h / box.size().w, 1);
        line.after(0.5, [line] { line.at("wabao2").visible(true); });
    }

    void playDig(Id id) {
        const Node ground = board_.find("entry" + toText(id)).find("cell");
        // An id that is not on the board starts no wait, so updateChutou can redraw at once.
        if (!ground) return;
        const Node spade = ground.at("digging");
        const auto open = [=] {
            spade.visible(false);
            ground.at("digged").visible(true);
        };
        // The find is read now, since a later reply may replace it before the popup opens.
        const auto showFind = [find = rewards({sc::wbhuodong().win.items})] { getRewardView.show({.items = find}); };
        spade.visible(true).at("wabao").as<Animation>().play({}, Animation::Times::forever);
        // busy_.start() runs while this list is built, so the buttons are held from now on; what
        // it returns lets them go at 2.4 seconds, just before the find is shown.
        play(*this, {{1.8, open}, {2.4, busy_.start()}, {2.4, showFind}});
    }

    TreasureProxy& proxy_ = proxy<TreasureProxy>();
    const Node board_ = at("board"), lights_ = at("lights");
    Busy busy_{*this, {"digBtn", "closeBtn", "addBtn", "browseBtn"}, true};
    // Empty until the first dig, hence the test before it is called.
    std::function<void()> answered_{};
};

}  // namespace

void addBoard(Package& package) { package.view<TreasureView>(treasureView, showView); }

}  // namespace game::treasure
