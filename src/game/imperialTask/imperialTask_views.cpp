/*
 * Shows the cabinet's events, one event with its seats or its ranking, the choice of servants, and
 * the awards. What is drawn follows the phase in sc::cabinet().info and the event in `curTask`,
 * which must be set before the event's screen or the picker is built. A tap on a free seat opens
 * the picker, whose choice goes out as `paiQianSure` together with the call that closes it. When
 * the phase ends, the main screen asks the server again, and the changed info makes an open seat
 * screen leave.
 */
#include "game/imperialTask/imperialTask_views.h"
#include <algorithm>
#include <numeric>
#include <tuple>
#include "conf/cabinet.h"
#include "cs/cabinet.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/person_stage.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/things.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::imperialTask {

constexpr ArtPaths junJiChuSetNeedProperty{"imperialTask/*.png"};          // imperial task requirement icon
constexpr ArtPaths junJiChuSetNeedBgProperty{"imperialTask/event/*.png"};  // imperial task event background

static constexpr int mostServants = 5;
static constexpr Colour sand{0xD9, 0xCB, 0xAF};

static ImperialTaskProxy& cabinet() { return proxy<ImperialTaskProxy>(); }
static const wire::CabinetInfo& info() { return sc::cabinet().info; }
// Keeps the number in text keys within 1 to 3: phase 0 reads as 1, and phase 5 as 3.
static std::string phaseInTexts() { return toText(std::clamp(info().type, dispatching, lastOpenPhase)); }
static std::string colon() { return lang("imperialTask.maoHao"); }

/// The text for an event's attribute or level; empty for one that we do not know.
static std::string wordFor(const std::string& prefix, const std::string& name) {
    // Only these names are turned into keys, and they must match whole: "pro_" with "e1" asks for
    // imperialTask.pro_e1, while "e6" gives an empty string.
    constexpr std::string_view known[] = {"e1", "e2", "e3", "e4", "e5", "low", "middle", "high"};
    return std::ranges::count(known, name) > 0 ? lang("imperialTask." + prefix + name) : "";
}

static std::string neededFor(const Event& event) {
    return lang("imperialTask.need_pro_title") + wordFor("pro_", event.nature);
}

// ---- all events

static CountdownSpec untilPhaseEnds(std::function<void()> atEnd = {}) {
    // The end is read through a function rather than stored, so a running countdown can follow an
    // `endT` that a later reply has moved.
    return {.end = [] { return info().endT; }, .over = "", .extra = 0, .atEnd = std::move(atEnd)};
}

static void fillEvent(const Node& box, const Event& event) {
    const bool hasSent = event.dispatch_type != 0;
    box.at("window/scene").image(junJiChuSetNeedBgProperty(event.nature));
    box.at("sign").image(junJiChuSetNeedProperty(event.nature));
    box.at("title").text(conf().taskList[event.id].title + colon() + wordFor("taskEvt_", event.type));
    box.at("phase").text(lang("imperialTask.phase_state" + phaseInTexts()));
    box.at("need").text(neededFor(event));
    box.at("sent").text(lang(hasSent ? "imperialTask.paiQianTxt2" : "imperialTask.paiQianTxt1"));
    box.at("sent").colour(hasSent ? "jade" : "coral");
    box.at("seats").text(lang("imperialTask.paiQianRsTitle") + outOf(event.dispatched, info().maxSeat));
    countDown(box.at("time"), untilPhaseEnds());
}

ImperialTaskMainView::ImperialTaskMainView()
    : Screen("imperialTask.imperialMainView"), events_(*this, "listView", "imperialTask/iTaskItem", fillEvent) {
    on("helpEvent", [] { help::showHelp("junjchu"); });
    events_.on("openEvent", [](const Event& event) { getTaskInfo(event.id); });
    showPhaseTime();
    draws([this] { refill(); });
}

/// At its end it asks for the next phase: whatever else the answer is, again and again, after ever longer pauses.
void ImperialTaskMainView::showPhaseTime() {
    // Starting again from `end` puts a new countdown on the same node, with the end time taken
    // from the info as it then stands.
    const auto ask = [this] { request(cs::cabinet::cabinetInfo{}).end([this] { showPhaseTime(); }).send(false); };
    countDown(at("phaseTime"), untilPhaseEnds(ask));
}

void ImperialTaskMainView::refill() {
    createRichText(at("statement"), formatRichText(lang("imperialTask.sayThingInfo" + phaseInTexts()), 26, sand));
    events_.show(info().list);
}

// ---- one event

static void fillSeat(const Node& box, Id number) {
    const auto& taken = sc::cabinet().thing.list;
    const auto* seat = findBy(taken, &wire::cabinetThingList::seat_id, number);
    const auto isOwn = [](const auto& one) { return one.fuidInfo.id == sc::user().user.uid; };
    // Invites only to a free seat, and only while the player holds none in this event.
    box.at("invitation").visible(!seat && std::ranges::none_of(taken, isOwn));
    const Node arrow = box.at("invitation/arrow");
    // Seats are filled again on redraws, so the arrow is put back and its old movement stopped
    // before a new one starts; otherwise the movements would add up.
    repeatUpAndDown(putBack(arrow).stopActions());
    box.onTap([number] {
           // Checked at the tap, because the player may have sent servants since this seat was
           // drawn.
           if (cabinet().curTask.dispatch_type == 0) showIMyPaiQianListView(number);
           else tip(lang("imperialTask.yiPaiQian"));
       })
        .touchable(!seat);

    // The figure is cleared and the plate hidden before the return, so a box that showed a player
    // earlier looks empty once its seat is free.
    const Node figure = box.at("figure").clear(), name = box.at("plate").visible(seat).at("name");
    if (!seat) return;
    getRoleImg(figure, figureOf(seat->fuidInfo));
    name.text(seat->fuidInfo.name).colour(seat->fuidInfo.name == sc::user().user.name ? "jade" : "white");
}

static void fillRank(const Node& box, const wire::cabinetRwdUser& row) {
    const Id rank = row.fuidInfo.rid;
    showPlace(rank, box.at("medal"), box.at("rankbg"));
    box.at("rankbg/rankText").text(lang("crossyamen.rank", rank));
    addRoundHeadImg(box.at("head"), figureOf(row.fuidInfo));
    box.at("name").text(row.fuidInfo.name);
    box.at("total").text(wordFor("total_pro_", cabinet().curTask.nature) + colon() + toText(row.total));
    const auto award = cabinet().awardOf(rank);
    // A rank beyond the award table gets an empty text, which also overwrites what the box showed
    // before.
    box.at("award").text(!award ? ""
                                : lang("imperialTask.reward_title") + lang("imperialTask.awardTxt1", award->exp) + " " +
                                      lang("imperialTask.awardTxt2", award->zzexp));
    // Visits the five slots whatever the number of servants, so that unused ones are hidden: with
    // 3 servants, slots 4 and 5 vanish. Servants past the fifth are not drawn.
    for (std::size_t i = 0; i < mostServants; ++i) {
        const bool isTaken = i < row.heroes.size();
        const Node slot = box.at("slot" + toText(i + 1)).visible(isTaken);
        if (isTaken) forServantFace(slot, row.heroes[i].heroid, row.heroes[i].skin, row.heroes[i].senior);
    }
}

// The phase at opening decides between seats and ranking for the whole life of the screen. The
// seat side redraws and watches for the end of the phase; the ranking is filled once, as the
// event's replies were taken before the screen was shown.
ISubTaskView::ISubTaskView()
    : Screen("imperialTask.iSubView"),
      hasSeats_(info().type == dispatching),
      seats_(*this, "seats", "imperialTask/iSeatItem", fillSeat),
      ranks_(*this, "ranks", "imperialTask/iPaiQianLeaderItem", fillRank) {
    const auto& task = conf().taskList[cabinet().curTask.id];
    on("awardEvent", showIPaiQianAwardView);
    at("title").text(task.title);
    at("attribute").text(lang("imperialTask.belongs") + wordFor("", cabinet().curTask.nature));
    at("seats").visible(hasSeats_);
    at("ranks").visible(!hasSeats_);
    if (hasSeats_) {
        showWords(cabinet().hasSeats, task.introduce);
        draws([this] { showSeats(); });
        listen(cabinet().upInfo, [this] { leaveIfOver(); });
    } else {
        showWords(cabinet().hasRanks, lang("imperialTask.sayThingInfo4"));
        // Rows are keyed by the player's id, the same id by which the player's own rank is found.
        ranks_.show(latest(sc::cabinet().rwd.list, [](const auto& row) { return row.fuidInfo.id; }));
        // Delayed so that the pop-up comes after this screen is built. The command itself does
        // nothing if no award is waiting.
        timers.after(0.2, showPopAwardInfo);
    }
}

void ISubTaskView::showSeats() {
    constexpr Id mostSeats = 1000;
    // The server's seat count is clamped before it becomes a size: -1 would otherwise turn into a
    // huge unsigned number, and the upper bound limits how many boxes are made. A count of 3 gives
    // seats 1, 2 and 3.
    std::vector<Id> numbers(static_cast<std::size_t>(std::clamp<Id>(info().maxSeat, 0, mostSeats)));
    std::iota(numbers.begin(), numbers.end(), 1);
    seats_.show(std::move(numbers));
}

/// Nobody takes a seat any more once the next phase has begun.
void ISubTaskView::leaveIfOver() {
    // Runs on every change of info, so most of the work is this test. When the event is over, the
    // picker is hidden first, because it belongs to a seat of the screen about to close.
    if (cabinet().isOpen()) return;
    iMyPaiQianListView.hide();
    close();
}

std::vector<Holder> ISubTaskView::leader() const {
    const auto& leader = hasSeats_ ? sc::cabinet().thing.king : sc::cabinet().rwd.king;
    // Id 0 stands for no leader and gives an empty stage.
    if (leader.id == 0) return {};
    return {{.figure = figureOf(leader), .name = leader.name + "（" + player::serverOf(leader.id) + "）"}};
}

// Before the reply has ever come the speech is hidden, though its words are already set.
void ISubTaskView::showWords(bool hasCome, const std::string& words) const {
    createRichText(at("speech").visible(hasCome).at("words"), formatRichText(words, 22));
}

// ---- who shall go

static std::int64_t valueOf(const servant::ServantRecord& servant) {
    // Natures "e1" to "e4" pick that one attribute. Others, "e5" among them, fall through the loop
    // and count the servant's total.
    const std::string& nature = cabinet().curTask.nature;
    for (Id attribute = 1; attribute <= 4; ++attribute)
        if (nature == "e" + toText(attribute)) return servant::epOf(servant.aep, attribute);
    return servant.totalEp;
}

static std::vector<PersonRow> candidates() {
    const auto isAway = [](Id servant) { return findById(sc::cabinet().ft, servant) != nullptr; };
    auto servants = proxy<servant::ServantProxy>().getUnexileServantList();
    // Servants at home come first, as false sorts before true; then the higher value, then the
    // higher id. With values 80 at home, 95 at home and 99 away, the order is 95, 80, 99. The id
    // settles ties, so the order does not depend on the sort being stable.
    std::ranges::sort(servants, {},
                      [&](const auto& one) { return std::tuple(isAway(one.id), -valueOf(one), -one.id); });
    std::vector<PersonRow> rows;
    for (const auto& one : servants)
        rows.push_back({.id = one.id,
                        .face = servantFace(one.id),
                        .name = one.name,
                        .mark = isAway(one.id) ? lang("imperialTask.paiQianTxt2") : "",
                        .lines = {{lang("servant.dj"), toText(one.level)},
                                  {wordFor("pro_", cabinet().curTask.nature) + colon(), toText(valueOf(one))}}});
    return rows;
}

// Adds up the same value that the rows show, and skips an id that no longer belongs to a servant.
static std::string totalOf(const std::vector<Id>& picked) {
    std::int64_t total = 0;
    for (const Id id : picked)
        if (const auto* one = proxy<servant::ServantProxy>().getServantById(id)) total += valueOf(*one);
    return lang("imperialTask.cur_pro_title") + "#G" + toText(total);
}

IMyPaiQianListView::IMyPaiQianListView(Id seat)
    : PersonPicker({.layout = "imperialTask.iMyPaiqian",
                    .header = neededFor(cabinet().curTask),
                    .rows = candidates,
                    .several = SeveralSpec{.most = mostServants,
                                           .total = totalOf,
                                           .fullTip = lang("imperialTask.fullPaiQian"),
                                           .done = [seat](const std::vector<Id>& picked, const Call& close) {
                                               // `close` travels along as `callFunc`, so the picker
                                               // stays open through the question and closes only
                                               // after the server's answer.
                                               paiQianSure({seat, picked, close});
                                           }}}) {}

// ---- awards

static std::vector<RankRow> awards() {
    std::vector<RankRow> rows;
    // Counts up from rank 1 and stops at the first gap, so the table's ranks must be consecutive:
    // rows 1, 2 and 4 would show only two.
    for (Id rank = 1; const auto award = cabinet().awardOf(rank); ++rank)
        rows.push_back({.place = rank,
                        .name = lang("imperialTask.awardTxt1", award->exp),
                        .value = lang("imperialTask.awardTxt2", award->zzexp)});
    return rows;
}

IPaiQianAwardView::IPaiQianAwardView()
    : RankScreen(
          {.layout = "imperialTask.iPaiqianAward", .tabs = {{.list = {.rows = awards, .stripe = Stripe::even}}}}) {}

PopAwardView::PopAwardView(Id rank) : Dialog("imperialTask.awardPop") {
    std::string gains;
    // The flag flips with each gain, so a break follows the first, third and fifth. Five gains
    // thus fill lines of one, two and two.
    for (bool endsLine = true; const Reward& gain : rewards(sc::cabinet().win.rwd.items)) {
        gains += "#D" + thingOf(gain).name + "#E+" + toText(gain.count) + (endsLine ? "\n" : " ");
        endsLine = !endsLine;
    }
    at("heading").text(lang("imperialTask.getRankMsg", rank));
    constexpr Size room{600, 190};
    const auto list = at("gains").as<RichText>().runs(formatRichText(gains, 26));
    const Size size = list.textSize();
    // Shrinks the text to fit the room but does not enlarge it: 1200 by 100 gives the smallest of
    // 1, 0.5 and 1.9, so 0.5. Sizes are raised to at least 1 so that an empty text does not divide
    // by zero.
    list.scale(std::min({1.0f, room.w / std::max(1.0f, size.w), room.h / std::max(1.0f, size.h)}));
    closeOn("HIT");
}

}  // namespace game::imperialTask
