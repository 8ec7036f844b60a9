/*
 * Draws the college hall and its dialogs from sc::gzj() and the configuration tables, and sends
 * the player's taps on as commands. The hall is a SeatHall fed with callbacks that look a desk up
 * by its number; a chest leads to its reward once ready, and to a preview before that. The
 * countdowns and the clock signal refresh what changes with time alone, between two replies. The
 * bribe dialog keeps one chosen child across its refills and sends a tier together with it. A desk
 * found by lookup is good only until the next reply, so later callbacks hold a number, an id or a
 * copy.
 */
#include "game/imperialCollege/imperialCollege_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/imperialCollege.h"
#include "game/bag/bag.h"
#include "game/child/child.h"
#include "game/help/help.h"
#include "game/time/time.h"
#include "gameui/effects.h"

namespace game::imperialCollege {

constexpr ArtPaths getChildHonorIconUrl{"imperialCollege/child/*.png"};  // academy child picture
constexpr ArtPaths getImperialBgUrl{"imperialCollege/cb*.png"};          // imperial college background

static ImperialCollegeProxy& college() { return proxy<ImperialCollegeProxy>(); }

// Returns a copy, and an empty child for an unknown id, so callers can draw without testing for
// null.
static child::Child childOf(Id id) {
    const auto* own = proxy<child::ChildProxy>().getChildById(id);
    return own ? *own : child::Child{};
}

static std::string titleOf(const Desk& desk) {
    const auto* title = conf().imperialTitle.find(desk.level);
    return title ? title->name : "";
}

// ---- the hall

static void drawChest(const Node& seat, const Desk& desk) {
    constexpr Id closed = 1, open = 2, empty = 3;
    const bool isReady = isChestReady(desk), hasEnded = isOver(desk);
    seat.at("button").image(getImperialBgUrl(hasEnded ? 2 : 1));
    // The waiting line needs both a chest and a running study; once the study is over it is
    // hidden, even if the chest is still there.
    seat.at("taken/wait").visible(desk.giftId > 0 && !hasEnded).at("text").colour(isReady ? "jade" : "sand");

    const Node chest = seat.at("taken/chest"), glow = seat.at("taken/glow");
    // A missing gift outranks readiness: `giftId` 0 gives state 3, drawn grey. With a gift the
    // state is 2 when ready and 1 before.
    const Id state = desk.giftId <= 0 ? empty : isReady ? open : closed;
    chest.image(getRewardIcon1Url(desk.giftId, state)).grey(state == empty);
    // The glow's visibility serves as memory of the last state. This function runs again from the
    // countdown, and without this return the shake would start afresh at every call.
    if (glow.visible() == isReady) return;
    glow.visible(isReady);
    // The turn back to 0 is needed because a shake may be stopped while the chest is tilted.
    chest.stopActions().turn(0);
    if (isReady) repeatShake(chest);
}

// Looks the desk up again at the tap, since the study may have ended or the chest been taken since
// it was drawn. A ready chest is claimed by the child's id; otherwise its contents are shown for
// the child's honour.
static void tapChest(Id number) {
    const Desk* desk = college().getDeskInfoByWid(number);
    if (!desk || desk->giftId <= 0) return;
    if (isChestReady(*desk)) getDailyRwd(desk->sid);
    else showRwdView(desk->giftId, childOf(desk->sid).honor);
}

static void drawStudent(const Node& seat, int number) {
    // The lookup is dereferenced at once, so `number` must be a taken desk; for a free one it
    // would be null. The copy keeps the values steady while the seat is drawn.
    const Desk desk = *college().getDeskInfoByWid(number);
    const child::Child student = childOf(desk.sid);
    seat.at("taken/window/role").image(child::adultIcon(student));
    seat.at("taken/badge").image(getChildHonorIconUrl(student.honor));
    seat.at("taken/knowledge").text(lang("imperialCollege.knowledge", desk.popular) + "(" + titleOf(desk) + ")");
    seat.at("taken/chest").onTap([number] { tapChest(number); });
    // Holds the number, not the desk, so that each look reads the newest reply and does nothing
    // once the desk is free.
    const auto look = [seat, number](std::int64_t) {
        if (const Desk* now = college().getDeskInfoByWid(number)) drawChest(seat, *now);
    };
    countDown(seat.at("taken/wait/text"),
              {.end = fixedEnd(desk.lqcd.next), .over = lang("imperialCollege.canget"), .look = look});
}

// A desk missing from the list is a free one and gives a default Seat.
static Seat seatAt(int number) {
    const Desk* desk = college().getDeskInfoByWid(number);
    return desk ? Seat{desk->sid, desk->cd.next} : Seat{};
}

// Keeps the server's count within the price table: with 5 rows, a count of 7 becomes 5 and -1
// becomes 0.
static int ownedDesks() {
    return static_cast<int>(std::clamp<Id>(sc::gzj().base.desk, 0, static_cast<Id>(conf().imperialDeskCost.size())));
}

// Prices the desk after the last owned one: with 2 owned it reads row 3. When no such row exists
// there is no price, which also hides the buy button.
static std::optional<std::int64_t> priceOfDesk() {
    const auto* next = conf().imperialDeskCost.find(ownedDesks() + 1);
    return next ? std::optional(next->cash) : std::nullopt;
}

ImperialCollegeView::ImperialCollegeView()
    : Screen("imperialCollege.imperialCollegeMainView"),
      hall_(*this, {.seat = "imperialCollege/speakDesk",
                    .owned = ownedDesks,
                    .at = seatAt,
                    .draw = drawStudent,
                    .price = priceOfDesk,
                    .buy =
                        [](const Price& price) {
                            bag::newThingSure(bag::gold, lang("imperialCollege.extend"), price, addDesk);
                        },
                    .choose = showChildrenListView,
                    .finished = overWork,
                    .all = getAll,
                    .time = {.over = lang("imperialCollege.finish")}}) {
    on("bribeEvent", showBribeView);
    on("helpEvent", [] { help::showHelp("imperialCollege"); });
    // Studies and chests come due by the clock without a new reply, so the label must be checked
    // on this signal as well as on a redraw.
    listen(proxy<time::TimeProxy>().dida, [this] { showButtons(); });
    draws([this] { showButtons(); });
}

void ImperialCollegeView::showButtons() const {
    // Follows the order in which `getAll` works, chests before studies, so the label names what a
    // tap will do.
    const bool endsStudies = !college().canGet() && college().canOver();
    at("allButton").text(lang(endsStudies ? "imperialCollege.allComplete" : "imperialCollege.allGet"));
    at("buyButton").visible(priceOfDesk().has_value());
}

// ---- who shall study

static PersonRow studentRow(const child::Child& own) {
    return {.face = pictureFace(child::headIcon(own)),
            .name = own.name,
            .lines = {{lang("player.zhili"), toText(own.ep.e2)}}};
}

ChildrenChooseListView::ChildrenChooseListView(Id desk)
    : PersonPicker({.layout = "imperialCollege.childList",
                    .header = lang("imperialCollege.preGet") + "\n" + lang("imperialCollege.studyTime"),
                    .empty = lang("imperialCollege.noChild"),
                    .rows = [this, desk] { return rows(desk); },
                    .sorts =
                        [this] {
                            return std::vector{sortBy(true), sortBy(false)};
                        }}) {
    // Fired when the server has answered the study request, not at the tap.
    listen(college().closeChoose, [this] { close(); });
}

std::vector<PersonRow> ChildrenChooseListView::rows(Id desk) const {
    auto free = college().getLearnableChildrenList();
    // Descending order comes from negating the key: intellects 30 and 50 become -30 and -50, so 50
    // leads. The sort is stable, so equal children keep their order in both directions.
    std::ranges::stable_sort(free, {},
                             [this](auto& own) { return (byHonor_ ? own.honor : own.ep.e2) * (isDown_ ? -1 : 1); });
    std::vector<PersonRow> rows;
    for (const auto& own : free) {
        PersonRow& row = rows.emplace_back(studentRow(own));
        row.lines.emplace_back(lang("look.identity"), child::honorName(own.honor));
        row.buttons = {{lang("imperialCollege.study"), [desk, id = own.id](const Call&) { study(desk, id); }}};
    }
    return rows;
}

PickSort ChildrenChooseListView::sortBy(bool honor) {
    // Picking the other key starts descending; picking the same one again flips the direction.
    // From intellect descending, a tap on honour finds the old key different and sets `isDown_` to
    // true; a second tap finds it equal and turns it to false.
    const auto turn = [this, honor] { isDown_ = std::exchange(byHonor_, honor) != honor || !isDown_; };
    return {lang(honor ? "imperialCollege.byHonor" : "imperialCollege.byIntellect"), turn, byHonor_ == honor};
}

// ---- bribes

static Node tierOf(const PanelUI& view, Id tier) { return view.at("tier" + toText(tier)); }

BribeView::BribeView() : Dialog("imperialCollege.bribeView", "closeEvent") {
    const auto& free = sc::gzj().gifts;
    // Pairs tier 1 with the primary wait and tier 2 with the middle one. The buttons keep the
    // pointer and read `next` through it when asked, so they follow later replies.
    for (Id tier = 0; const wire::CdLabel* wait : {&free.primary, &free.middle}) {
        ++tier;
        freeTiers_.emplace_back(Site(*this, tierOf(*this, tier)), "btn",
                                FreeButtonSpec{.next = [wait] { return wait->next; },
                                               .freeText = lang("look.free") + lang("imperialCollege.bribe"),
                                               .paidText = lang("imperialCollege.bribe"),
                                               .time = "time",
                                               .tap = [this, tier](bool isFree) { offer(tier, isFree); }});
    }
    // Tier 3 has no free turn, so it gets a plain button that always asks for payment.
    tierOf(*this, 3).at("btn").onTap([this] { offer(3, false); });
    on("helpEvent", [] { help::showHelp("imperialBribe"); });
    draws([this] { refill(); });
}

void BribeView::refill() {
    for (const auto& tier : conf().imperialBribe.rows()) {
        const Thing gift = getSomeByKindAndId(1, tier.need.id);
        tierOf(*this, tier.id).at("icon").image(gift.icon);
        tierOf(*this, tier.id).at("owned").text(gift.name + "×" + toText(bag::owned(tier.need.id)));
    }

    // Forgets the choice when that child no longer sits at a desk, so a bribe cannot go out for a
    // child missing from the rows.
    if (!findBy(sc::gzj().list, &Desk::sid, chosen_)) chosen_ = 0;
    std::vector<PersonRow> rows;
    for (const Desk& desk : sc::gzj().list) rows.push_back(rowOf(desk));
    at("noChild").visible(rows.empty());
    students_.show(std::move(rows));
}

PersonRow BribeView::rowOf(const Desk& desk) {
    PersonRow row = studentRow(childOf(desk.sid));
    row.lines.emplace_back(lang("imperialCollege.prestige"), toText(desk.popular));
    // The desk is captured by value because the row is filled later, when the list element may
    // have been replaced.
    row.more = [this, desk](const Node& box) {
        box.at("title").text(titleOf(desk));
        countDown(box.at("time"), {.end = fixedEnd(desk.cd.next), .over = ""});
        // The box is for show only; being untouchable, it leaves the tap to the whole row.
        box.at("checkBox").as<CheckBox>().checked(desk.sid == chosen_).touchable(false);
        box.onTap([this, student = desk.sid] {
            // A second tap on the chosen child clears the choice, and the refill then redraws the
            // marks of both the old and the new row.
            chosen_ = chosen_ == student ? 0 : student;
            refill();
        });
    };
    return row;
}

void BribeView::offer(Id tier, bool isFree) const {
    if (chosen_ == 0) return tip(lang("imperialCollege.choose"));
    // The child is fixed here, so a change of choice while the question is open does not alter who
    // is bribed.
    const auto send = [tier, student = chosen_] { bribe(tier, student); };
    if (isFree) return send();
    // The price callback below keeps a reference to this row's `need`, so the row must outlive the
    // question.
    const auto& need = conf().imperialBribe[tier].need;
    bag::newThingSure(
        need.id, lang("imperialCollege.sendTip"), [&need] { return need.count; }, send);
}

// ---- chests

static RewardDialogSpec contentsOf(Id kind, Id honor) {
    const auto& chest = conf().imperialDailyGift[kind];
    return {.title = chest.name,
            .text = lang("imperialCollege.rwdTip", conf().add[honor].djc),
            .rewards = rewards(chest.rwd),
            .grid = {.glows = true, .fill = true}};
}

RwdView::RwdView(Id chest, Id honor) : RewardDialog(contentsOf(chest, honor)) {}

static std::vector<SummaryCell> cellsOf(const Gains& gains) {
    std::vector<SummaryCell> cells;
    for (const auto& gain : gains) {
        // Gives the text of one item, or an empty one past the end. A cell has room for two, so a
        // child with one item gets a blank second line and a third item is not shown.
        const auto line = [&](std::size_t place) {
            if (place >= gain.items.size()) return std::string();
            const auto& item = gain.items[place];
            return getSomeByKindAndId(item.kind, item.id).name + " × " + toText(item.count);
        };
        const child::Child student = childOf(gain.sid);
        const auto face = [head = child::headIcon(student)](const Node& image) { image.image(head); };
        cells.push_back({face, student.name, line(0), line(1)});
    }
    return cells;
}

AllGetView::AllGetView(const Gains& gains)
    : SummaryGrid({.title = lang("imperialCollege.harvest"), .cells = cellsOf(gains), .closed = dropAwards}) {}

}  // namespace game::imperialCollege
