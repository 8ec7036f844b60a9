// Beside the track: what a box holds, what a step may bring, the exchange, and the rankings of the outings.
#include "game/activity/activity.h"
#include "game/seasons/seasons.h"
#include "game/track/track.h"
#include "gameui/effects.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "sc/player.h"
#include "sc/tracks.h"
#include "sornmvc/process.h"

namespace game::track {

// Copies the box out of a state made for this call, since a pointer into that local state would
// not outlive it. An id that is not there gives a default `Box`: locked, need 0, no rewards.
static Box foundBox(const Track& track, Id id) {
    const State state = stateOf(track);
    const Box* found = findById(state.boxes, id);
    return found ? *found : Box();
}

// The text and the rewards are fixed when the dialog is made, while the state of the claim is
// looked up again through its lambda, so a box that becomes ready meanwhile shows as such. The
// lambdas keep a reference to the track, which must outlive the dialog.
static RewardDialogSpec boxOf(const Track& track, Id id) {
    const Box box = foundBox(track, id);
    const std::string metres =
        lang(track.kind == Kind::boat ? "activity.rank339" : "activity.rank332") + toText(box.need) + "m";
    return {.title = "宝箱奖励",
            .text = lang("home.homeskinc", track.kind == Kind::dam ? lang("act.dam.donePre", box.need) : metres),
            .rewards = box.rewards,
            .grid = {.fill = true},
            .claim = ClaimSpec{.state = [&track, id] { return foundBox(track, id).state; },
                               .claim = [&track, id] { getBoxRwd(track, id); }},
            .closeOn = {&proxy<TrackProxy>().claimed}};
}

static RewardDialogSpec dropsOf(const Track& track) {
    RewardDialogSpec spec{.grid = {.glows = true, .onlyTips = true, .fill = track.kind == Kind::dam}};
    // This assignment replaces the whole grid, so `glows` and `onlyTips` have to be given again.
    if (track.kind == Kind::boat) spec.grid = {.perLine = 5, .cell = {115, 115}, .glows = true, .onlyTips = true};
    for (const Drop& drop : stateOf(track).drops) spec.rewards.push_back(drop.reward);
    return spec;
}

// Only for the outings: each id but `rainyOuting` reads the record of the spring outing.
static OwnLine ownOf(const Track& track) {
    const auto& own = track.id == rainyOuting ? sc::qmhuodong().myQmRid : sc::xjhuodong().myXjRid;
    return {own.name.empty() ? sc::user().user.name : own.name, placeOrUnranked(own.rid), toText(own.score) + "m"};
}

static RankScreenSpec ranksOf(const Track& track) {
    const auto& rows = track.id == rainyOuting ? sc::qmhuodong().qmlist : sc::xjhuodong().xjlist;
    // Builds the rows anew at each call and adds the unit to this copy; the server's list keeps
    // its bare numbers.
    const auto inMetres = [&rows] {
        auto list = rankRows(rows);
        for (RankRow& row : list) row.value += "m";
        return list;
    };
    return {.tabs = {{.list = {.rows = inMetres},
                      .own = [&track] { return ownOf(track); },
                      .heads = {"昵称", "", lang("activity.rank332")}}}};
}

static seasons::TiersSpec tiersOf(const Track& track) {
    // An entry without an id has no end to count down to, so nothing is returned rather than a
    // second 0.
    const auto end = [&track] {
        const auto& entry = activity::entryOf(track.id);
        return entry.id ? std::optional(entry.cd.next) : std::nullopt;
    };
    return {.backdrop = toText(track.backdrop),
            .note = lang("activity.qingMingTip8"),
            .tabs = {{.tiers = [&track] { return rankTiers(stateOf(track).tiers); },
                      .own = [&track] { return lang("activity.ranktips", ownOf(track).place); },
                      .ranking = [&track] { showRankView(track); }}},
            .time = {.end = end, .key = "activity.endtime"}};
}

namespace {
struct BoxPreView : RewardDialog {
    BoxPreView(const Track* track, Id box) : RewardDialog(boxOf(*track, box)) {}
};
struct RewardPreView : RewardDialog {
    explicit RewardPreView(const Track* track) : RewardDialog(dropsOf(*track)) {}
};
struct ExchangeView : seasons::Exchange {
    explicit ExchangeView(const Track* track)
        : Exchange({.offers = [track] { return seasons::offersOf(stateOf(*track).shop, "feast.jf"); },
                    .points = [track] { return lang(track->points, stateOf(*track).points); },
                    .exchange = [track](Id row) { exchangeRwd(*track, row); }}) {}
};
struct RankView : seasons::Ranks {
    explicit RankView(const Track* track) : Ranks(ranksOf(*track), {}, track->backdrop) {
        at("note").visible(true).at("words").text(lang("activity.qingMingTip8"));
    }
};
struct RewardRankView : seasons::Tiers {
    explicit RewardRankView(const Track* track) : Tiers(tiersOf(*track)) {}
};

/// On an outing the player earns the right to make one of the drops more likely.
class RaiseView : public Dialog {
public:
    explicit RaiseView(const Track* track);
    void close() override;

private:
    void draw();
    void fill(const Node& box, const Drop& drop) const;
    void ask() const;

    const Track& track_;
    // The ticked drop, 0 for none. Blanks have id 0 too, so `fill` checks their box while nothing
    // is chosen, but that box is hidden.
    Id chosen_ = 0;
    List<Drop> drops_{*this, "scrollView", "activity/qingMing/dropItem",
                      [this](const Node& box, const Drop& drop) { fill(box, drop); }};
};
}  // namespace

RaiseView::RaiseView(const Track* track) : Dialog("activity.qingMing.raiseView"), track_(*track) {
    on("getEvent", [this] { ask(); });
    // Only one drop can be chosen. Drawing again lets `fill` take the tick from the one chosen
    // before, and lets the button follow.
    drops_.on("tick", [this](const Drop& drop, const ControlEvent& box) {
        chosen_ = box.checked ? drop.id : 0;
        draw();
    });
    // A raised drop has no check box any more. If the choice stayed, the button would remain
    // enabled for it as long as further raises are left.
    listen(proxy<TrackProxy>().upPro, [this] { chosen_ = 0; });
    draws([this] { draw(); });
}

void RaiseView::draw() {
    State state = stateOf(track_);
    at("txt1").as<RichText>().runs(formatRichText(lang("activity.qingMingTip1", state.raise)));
    at("txt2").as<RichText>().runs(formatRichText(lang("activity.qingMingTip2", state.raises)));
    at("txt3").as<RichText>().runs(formatRichText(lang("activity.qingMingTip3", state.toNextRaise)));
    buttonClickEnabled(at("btn1"), chosen_ != 0 && state.raises > 0);
    // Rounds up to whole lines of four: 5 drops become (5 + 3) / 4 * 4 = 8, while 8 stay 8 and 0
    // stay 0. `state` is a copy of its own, so the blanks reach nobody else.
    state.drops.resize((state.drops.size() + 3) / 4 * 4);  // blanks fill the last line
    drops_.show(state.drops);
}

void RaiseView::fill(const Node& box, const Drop& drop) const {
    const bool isBlank = drop.reward.id == 0;
    // Cleared before the return for blanks, so that a place which held an icon does not keep it.
    const Node place = box.at("thingNode").clear();
    box.at("blank").visible(isBlank);
    box.at("raised").visible(drop.isRaised);
    box.at("CheckBox").visible(!isBlank && !drop.isRaised).as<CheckBox>().checked(drop.id == chosen_);
    if (isBlank) return;
    const Node icon = thingIcon(place, thingOf(drop.reward));
    if (drop.reward.tip == 1) loop(icon, "frame", 1.3f);
}

void RaiseView::ask() const {
    const Drop* drop = findById(drops_.data(), chosen_);
    if (!drop) return;
    const std::string name = thingOf(drop->reward).name;
    // The id is copied into the answer, so the drop named in the question is the one that is
    // raised, even if `chosen_` changes while the popup is open.
    newPopup(lang("activity.qingMingTip6", name, stateOf(track_).raise, name),
             sureOrCancel([&track = track_, id = chosen_] { incPro(track, id); }));
}

// Asks before it closes if a raise is unused and some drop can still take it; without drops
// `all_of` is true and nothing is asked. The mark is written only when the player agrees to leave,
// so after a cancel the question comes again. The key names neither track nor player: one answer
// counts for both outings.
void RaiseView::close() {
    static constexpr std::string_view reminded = "qmTiped";  // once on this device
    const State state = stateOf(track_);
    const bool couldRaise = state.raises > 0 && !std::ranges::all_of(state.drops, &Drop::isRaised);
    if (!couldRaise || process().store.text(reminded) == "1") return Dialog::close();
    const auto leave = whileAlive([this] {
        process().store.set(reminded, 1);
        Dialog::close();
    });
    newPopup(lang("activity.qingMingTip7"), sureOrCancel(leave));
}

void addDialogs(const Track& track) {
    addView<BoxPreView, Id>(track, "BoxPreView");
    addView<ExchangeView>(track, "ExchangeView");
    if (track.kind != Kind::outing) return addView<RewardPreView>(track, "RewardPreView");
    // Outings put `RaiseView` under the name that the others use for the plain list of drops.
    // `showRawardView` can therefore open "RewardPreView" for each kind without asking which it
    // is.
    addView<RaiseView>(track, "RewardPreView");
    addView<RankView>(track, "RankView");
    addView<RewardRankView>(track, "RewardRankView");
}

}  // namespace game::track
