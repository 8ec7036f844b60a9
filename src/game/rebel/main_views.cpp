// The camp from which the player explores, and the list of what his union has found.
#include "conf/reward_kinds.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/rebel/rebel_views.h"
#include "game/time/time.h"
#include "game/union/union.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/fighters.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::rebel {

namespace {

// Key in the process store for the place of the running log. The constructor of RebelView writes
// it and hands the same key to runLines, so both must use this constant.
constexpr const char* logPosition = "rebel_run_text";

// Builds the lines anew from the reward log at each call. It is passed to runLines as a function,
// not as a finished list, so entries that come later can be picked up.
Texts logLines() {
    Texts lines;
    for (const auto& entry : sc::peacekingdom().rwdLog) lines.push_back(logLine(entry));
    return lines;
}

// Describes the score list inside the camp. The rows are a function over scoreRank, so they are
// read when asked for. Odd places are coloured "blood" and even ones "ink": place 1 is blood,
// place 2 ink, place 3 blood again.
RankListSpec scoreList() {
    const auto rows = [] { return inWords(rankRows(sc::peacekingdom().scoreRank), "rebel.point_title"); };
    const auto colour = [](const Node& row, const RankRow& one) {
        for (const char* text : {"rankText", "nameText", "infoText"})
            row.at(text).colour(one.place % 2 == 1 ? "blood" : "ink");
    };
    return {.rows = rows, .row = "rebel/itemRebel", .medal = false, .numberKey = "act.baiFu.rank", .more = colour};
}

/// At its end the server is asked what follows.
CountdownSpec countdownTo(const wire::CdLabel& cd, std::string key, std::string over) {
    // The label is copied into the lambda because it runs long after this call, when the cd that
    // was passed in may have been overwritten by a newer answer.
    const auto ask = [label = cd.label] { time::adok(label); };
    return {.end = fixedEnd(cd.next), .key = std::move(key), .over = std::move(over), .atEnd = ask};
}

// Refuses a player whose member record is there and has cid 0. Without a record it goes on, since
// his union is not known yet. The dialog opens without waiting for the answer, so it may first
// show older finds.
void lookAtUnion() {
    const auto* member = proxy<union_::UnionProxy>().memberInfo();
    if (member && member->cid == 0) return tip(lang("union.talk1"));
    csGetUnionSituation();
    showUnionSituation();
}

// The camp has two panels, preview before the hunt and running during it, and info_.state chooses
// between them. Changes of info arrive through updateState and changes of the explore times
// through updateExploreInfo; both signals are raised by the bindings in rebel.cpp.
class RebelView : public Screen {
public:
    RebelView() : Screen("rebel.rebelView") {
        on("helpEvent", [] { help::showHelp("rebel"); });
        on("shopEvent", showShopView);
        on("rewardEvent", showRankRewardView);
        on("zhengjiEvent", lookAtUnion);
        on("exploreEvent", csExplore);
        // The purchase is tied to the first button of the popup; the second one carries no
        // command, so cancelling sends nothing.
        on("buyExploreTimes", [] {
            popup(lang("rebel.buy_tip"), {{lang("login.sure"), csBuyExploreTimes}, {lang("login.cancle")}});
        });
        listen(rebels_.updateState, [this] { showState(); });
        listen(rebels_.updateExploreInfo, [this] { showExplores(); });
        setStrongestFirst(FightersSpec().order, true);
        // Must come before runLines below, which is given this key: the log then starts from
        // position 1 whenever the camp is opened, not where an earlier camp left it.
        process().store.set(logPosition, 1);
        // Signals tell of later changes alone. The answer to csEnter came before this view was
        // made, so the present state has to be drawn once by hand.
        showState();
        draws([this] {
            showOwnRank();
            showHours();
        });
        runLines(at("racePanel"), {.lines = logLines, .key = logPosition, .runOut = 144});
        repeatScale2(running_.at("status"));
        resetCheck_ = body_.every(60, [this] { checkReset(); });
    }

private:
    // The order of the values matters: everything from open upwards counts as running, so a new
    // state must be placed on the right side of 2.
    static constexpr Id ended = 0, open = 2, paying = 3, won = 4;  // 1: on show

    // Redraws all that depends on the state. A value outside 0 to 4 leaves the screen as it was.
    // States 0 and 1 show the preview with background 1; states 2, 3 and 4 show the running panel
    // with background 2.
    void showState() const {
        if (info_.state < ended || info_.state > won) return;
        const bool isRunning = info_.state >= open;
        at("scene").image(ArtPaths{"rebel/BG*.jpg"}(isRunning ? 2 : 1));
        preview_.visible(!isRunning);
        running_.visible(isRunning);
        if (!isRunning) return showPreview();
        showGreatBoss();
        running_.at("notice").visible(info_.state == paying);
        running_.at("explore").visible(info_.state != paying);
        at("zhengjiBtn/red").visible(info_.tip > 0);
        // Each running state must end the preview clock, or it could still ask the server at its
        // end while hidden. showExplores does so itself; while paying it is not called, hence the
        // other branch.
        if (info_.state != paying) showExplores();
        else stopPreview();
    }

    void showPreview() const {
        countDown(preview_.at("time"), countdownTo(info_.cd, "rebel.activity_time", lang("activity.end")));
        const auto& event = activity::entryOf(eventId);
        // An entry with id 0 means that the activity is not known; the date text is then left
        // alone instead of showing a range made of empty times.
        if (event.id != 0) preview_.at("date").text(dateRange(event.sTime, event.eTime, DateForm::hours));
    }

    // An empty spec takes the place of the earlier countdown and carries neither an end nor a
    // question to the server.
    void stopPreview() const { countDown(preview_.at("time"), {}); }

    void showHours() const {
        const auto& hours = sc::peacekingdom().hdTime;
        preview_.at("hours").text(toText(hours.startTime) + "点-" + toText(hours.endTime) + "点");
    }

    // Draws the boss that the whole server fights. A kill.id above 0 means he is dead: the
    // killer's line appears and the figure turns grey. With hp 2000 and hurt 500 the name is
    // followed by 75%.
    void showGreatBoss() const {
        const auto& great = info_.boss;
        const Node status = running_.at("status");
        const Node name = status.at("name"), killer = status.at("killer").visible(great.kill.id > 0);
        name.text(nameOf(boss, great.type_id) + "（" + toText(shareLeft(great.hp, great.hurt)) + "%）");
        // The shift starts from the laid-out place, not the current one, so repeated redraws do
        // not move the name another 14 each time. With a laid-out y of 100 it stands at 86 without
        // a killer and at 100 with one.
        name.place(0, name.laidOut().place.y - (killer.visible() ? 0 : 14));  // no empty line below it
        killer.text(lang("rebel.hp", lang("rebel.killer", great.kill.name)));
        status.at("enemies").text(lang("rebel.remaining_enemies", info_.enemy_num));
        status.at("boxes").text(lang("rebel.remaining_box", info_.box_num));
        // A type without a name in the tables hides the figure, and the picture is then not asked
        // for.
        const Node figure = running_.at("boss").visible(!nameOf(boss, great.type_id).empty()).grey(great.kill.id > 0);
        if (figure.visible()) figure.image(getBossIcon(great.type_id));
    }

    // Until the server has sent the times, both buttons stay hidden. After that exactly one shows:
    // 3 times left gives "go", 0 gives "buy" with a clock to the next free one. When "buy" is
    // hidden its clock gets an empty spec, so it cannot ask the server.
    void showExplores() const {
        const auto& times = sc::peacekingdom().times;
        const Node explore = running_.at("explore/go").visible(rebels_.hasTimes && times.num > 0);
        const Node buy = running_.at("explore/buy").visible(rebels_.hasTimes && times.num <= 0);
        explore.at("text").text(lang("rebel.remaining_explore_times", times.num));
        stopPreview();
        countDown(buy.at("text"),
                  buy.visible() ? countdownTo(times.cd, "rebel.next_explore_time", "") : CountdownSpec());
    }

    void showOwnRank() const {
        if (!rebels_.hasMyScore) return;
        const auto& own = sc::peacekingdom().myScore;
        running_.at("myInfo/name").text(own.myName);
        running_.at("myInfo/score").text(lang("rebel.point_title", own.myScore));
        running_.at("myInfo/rank").text(placeOrUnranked(own.myScorerank, "crossyamen.rank"));
    }

    // Runs from the alarm and asks the server once the daily reset is due. A reset of 0 means none
    // is set, and a positive rest means it lies ahead. The alarm is stopped before asking,
    // otherwise the same question would go out at each beat until the answer came.
    void checkReset() {
        const std::int64_t reset = info_.onedaycd.next;
        if (reset == 0 || proxy<time::TimeProxy>().getLong(reset) > 0) return;
        resetCheck_.stop();
        time::adok(info_.onedaycd.label);
    }

    RebelProxy& rebels_ = proxy<RebelProxy>();
    // A reference into the server state, not a copy, so the methods read the newest answer without
    // fetching it again.
    const wire::TptgInfo& info_ = sc::peacekingdom().info;
    const Node preview_ = at("preview"), running_ = at("running");
    RankList ranking_{*this, "running/listView", scoreList()};
    engine::Alarm resetCheck_{};
};

// ---- the union's finds

std::string spoilsOf(const wire::TptgEnemy& find) {
    // For a boss, a resource fills gain and another item fills name and count. A resource of 500
    // and an item twice give "500", the item's name and 2; the kill text takes gain in two slots.
    // If several items fall into the same slot, the last one stands.
    std::string gain, name;
    std::int64_t count = 0;
    for (const auto& item : find.item) {
        // Boxes are left out here because their text has no slot for gain: a resource from a box
        // is named and counted like an item.
        if (find.t != box && item.kind == reward::resource) {
            gain = toText(item.count);
            continue;
        }
        name = getSomeByKindAndId(item.kind, item.id).name;
        count = item.count;
    }
    return find.t == box ? lang("rebel.boxrwd", name, count) : lang("rebel.killrwd", gain, gain, name, count);
}

// Fills one row for four cases, box or boss, standing or finished. A find stands while hurt is
// below hp. The rest of its strength is shown for a standing boss, the rewards for a finished find
// that has items, and the button for a standing find.
void fillFind(const Node& row, const wire::TptgEnemy& find) {
    const bool isBox = find.t == box, isStanding = find.hurt < find.hp;
    const std::string name = nameOf(find.t, find.tid),
                      share = lang("rebel.hp", toText(shareLeft(find.hp, find.hurt)) + "%");
    const Node icon = row.at("icon").visible(!name.empty());
    if (icon.visible()) icon.image(isBox ? getBoxIcon(find.tid) : ArtPaths{"rebel/icon/role*.png"}(find.tid));
    row.at("name").text(isStanding && !isBox ? name + share : name);
    row.at("who").text(isStanding ? lang("rebel.finder", find.finder) : lang("rebel.killer", find.kill));
    row.at("reward").text(isStanding || find.item.empty() ? "" : spoilsOf(find));
    row.at("btn").visible(isStanding).text(lang(isBox ? "rebel.goto" : "rebel.fight"));
}

// Lists the union's finds on two tabs. A tab change, the sort button and a redraw all end in show,
// which reads the finds afresh from the state through standingFinds and finishedFinds.
class UnionSituation : public Dialog {
public:
    UnionSituation() : Dialog("rebel.unionSituation") {
        // The choice is kept in the proxy, where standingFinds reads it, so it outlasts the
        // dialog. The button is visible on the standing tab alone, so that tab can be drawn
        // directly.
        on("sortEvent", [this] {
            rebels_.isUpUnkill = !rebels_.isUpUnkill;
            show(standing);
        });
        finds_.on("goEvent", [this](const wire::TptgEnemy& find) {
            csGo({.type_id = find.tid, .id = find.id, .type = find.t});
            // A boss leads to the fight, so the list gives way. For a box it stays open, and
            // openBox asks for the union's finds again afterwards.
            if (find.t != box) close();
        });
        // Must be added before btnKill: its tab is addressed by standing = 1.
        tabs_.addBtn(at("btnUnKill"));
        tabs_.addBtn(at("btnKill"));
        // Set before the first cut below, so that the cut already fills the list. Returning to the
        // top belongs to a tab change; sorting and redrawing do not ask for it.
        tabs_.onCut([this](int tab) {
            show(tab);
            finds_.toRow(0);
        });
        tabs_.cut(standing);
        draws([this] { show(tabs_.getId()); });
    }

private:
    // mostFinds is just the second number of the count, as in 7 of 100; no list is shortened to
    // it.
    static constexpr int standing = 1, mostFinds = 100;

    // The standing finds are fetched on both tabs because the count above the list refers to them
    // even while the finished ones are shown. The sort button is hidden there, as finishedFinds
    // has an order of its own.
    void show(int tab) {
        const auto open = standingFinds();
        at("enemy/num").text(outOf(std::ssize(open), mostFinds));
        at("btnSort").visible(tab == standing).text(lang(rebels_.isUpUnkill ? "rebel.sort_down" : "rebel.sort_up"));
        showOrEmpty(finds_, tab == standing ? open : finishedFinds());
    }

    RebelProxy& rebels_ = proxy<RebelProxy>();
    List<wire::TptgEnemy> finds_{*this, "listView", "rebel/itemSituation", fillFind};
    TabFM tabs_{};
};

}  // namespace

void addMainViews(Package& package) {
    package.view<RebelView>(rebelView, showRebelView);
    package.view<UnionSituation>(unionSituation, showUnionSituation);
}

}  // namespace game::rebel
