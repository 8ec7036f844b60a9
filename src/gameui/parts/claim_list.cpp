/*
 * Draws a list of steps with their rewards, a chest or icons, and a button that claims. Each
 * drawing asks the spec for its rows anew and compares them with `shown_`, those of the last
 * rebuild. If nothing differs the boxes stay and only `more` runs again; otherwise every box is
 * rebuilt. That old copy also tells which step has just turned from ready to claimed.
 */
#include "gameui/parts/claim_list.h"
#include <algorithm>
#include <tuple>
#include "gameui/build.h"
#include "gameui/effects.h"
#include "gameui/parts/same_rewards.h"
#include "gameui/some.h"
#include "sornmvc/find.h"
#include "sornmvc/latest.h"

static std::function<void()> withId(const std::function<void(Id)>& call, Id id) {
    // An empty call must stay empty: wrapped in a lambda it would count as given, and `showClaim`
    // would take a missing `locked` for a present one.
    if (!call) return {};
    return [call, id] { call(id); };
}

// `drawing_` is the last member, so the list, the spec and `shown_` are built before its callback
// can use them.
ClaimList::ClaimList(const Site& site, std::string_view path, ClaimListSpec spec)
    : area_(site.at(path).as<engine::List>()), spec_(std::move(spec)), drawing_(site, [this] { draw(); }) {}

/// It has just been claimed.
static void seal(const Node& box) {
    stampAction(box.find("getedImg"));
    popOpen(box.find("imgBoxEmpty"));
}

static bool areSameRows(const ClaimRow& one, const ClaimRow& other) {
    const auto words = [](const ClaimRow& row) {
        return std::tie(row.id, row.title, row.progress, row.percent, row.state);
    };
    return words(one) == words(other) && areSame(one.rewards, other.rewards);
}

/// Rows that stay as they are keep their movements. What a view adds to them may still be another.
void ClaimList::draw() {
    auto rows = latest(spec_.rows(), &ClaimRow::id);
    // No rows never take the short way: `shown_` starts out empty too, and the first drawing would
    // then miss `showEmpty`.
    if (!rows.empty() && std::ranges::equal(rows, shown_, areSameRows)) {
        const auto boxes = area_.rows();
        for (std::size_t i = 0; spec_.more && i < std::min(boxes.size(), rows.size()); ++i)
            spec_.more(boxes[i], rows[i]);
        return;
    }
    area_.clearRows();
    for (const ClaimRow& row : some(rows)) {
        const Node box = area_.append(makeRow(row));
        const auto* before = findById(shown_, row.id);
        // Needs the old rows, so `shown_` is replaced only after the loop. On the first drawing
        // there are none, and a step claimed long ago is not sealed again.
        if (before && before->state == Claim::ready && row.state == Claim::claimed) seal(box);
    }
    showEmpty(area_, rows.empty());
    shown_ = std::move(rows);
}

Kept ClaimList::makeRow(const ClaimRow& row) const {
    Kept box = loadBox(spec_.row);
    box->find("titleText").text(row.title);
    box->find("progress").visible(!row.progress.empty());
    box->find("progressText").text(row.progress);
    box->find("loadingBar").as<Bar>().percent(row.percent);

    const Node icons = box->find("scrollView"), chest = box->find("chest");
    GridSpec grid = spec_.grid;
    grid.glows = grid.glows && row.state != Claim::claimed;
    if (icons) showIcons(icons, row.rewards, grid);
    stack(*box, {icons});
    showChest(chest, row.state, spec_.chest);
    if (spec_.look) chest.onTap(withId(spec_.look, row.id));

    // The state is fixed for this box. A changed one makes the rows differ, which builds a new
    // box.
    showClaim(box->at("Button"), {.state = [state = row.state] { return state; },
                                  .claim = withId(spec_.claim, row.id),
                                  .locked = withId(spec_.locked, row.id),
                                  .readyText = lang("activity.geting"),
                                  .lockedText = spec_.lockedText,
                                  .overText = spec_.overText,
                                  .stamp = box->find("getedImg") ? "getedImg" : "",
                                  .lockedStamp = spec_.lockedMark ? "lockedImg" : ""});
    if (row.state == Claim::locked && spec_.locked)  // it leads elsewhere, and must not look like one that pays
        paintButton(box->find("Button"), "gold");
    if (spec_.more) spec_.more(*box, row);
    return box;
}
