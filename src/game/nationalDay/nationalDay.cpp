// The hub, with the gifts for logging in.
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/charge/charge.h"
#include "game/nationalDay/page.h"
#include "gameui/keys.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/twilight.h"
#include "sc/event_hubs.h"
#include "sc/new_year.h"

namespace game::nationalDay {

// Shows the hub and answers for its login gifts. The server's list of entries decides which
// buttons appear; choosing one shows its page, and the chosen page is kept across redraws while
// its entry runs. The same list also triggers the request for the login gifts, whose answer
// drawGifts turns into chests. BoxPreView serves both these gifts and the boxes of the fete,
// taking its contents, state and claim from the kind it is given. init() registers all this along
// with the sticks, the fete and the parade.
static constexpr Id feteEntry = 1, giftsEntry = 4, entries = 5, giftDays = 7;

// The times arrive as text. A start of "0" means the entry runs without limit; a time that cannot
// be read counts as not running. Both ends of the window are included.
static bool isRunning(const wire::GqhuodonfInfo& entry) {
    std::int64_t start = 0, end = 0;
    if (entry.sTime == "0") return true;
    return fromText(entry.sTime, start) && fromText(entry.eTime, end) && start <= now() && now() <= end;
}

/// No two icons twinkle alike, and only two of them gleam.
static void twinkle(const Node& tab, Id entry) {
    // One row per entry, in the order of their ids, so entry 4 uses the fourth row. A gleam speed
    // of 0 hides the gleam. The id must lie between 1 and entries, which listEntries makes sure
    // of.
    constexpr struct {
        float scale, speed, gleamSpeed;
    } looks[entries] = {{1, 1, 0.6f}, {1.3f, 0.5f, 0}, {0.8f, 1, 0}, {0.5f, 0.4f, 0}, {1, 1, 0.35f}};
    const auto& look = looks[entry - 1];
    tab.at("sparks").scale(look.scale).as<Animation>().speed(look.speed);
    tab.at("gleam").visible(look.gleamSpeed > 0).as<Animation>().speed(look.gleamSpeed);
}

namespace {
class NationalDayView : public Screen {
public:
    NationalDayView();

private:
    Node tab(Id entry) const { return at("entry" + toText(entry)); }
    void listEntries();
    void choose(Id entry);
    void drawGifts() const;

    Id chosen_ = 0;
};
}  // namespace

NationalDayView::NationalDayView() : Screen("nationalDay.nationalDayView") {
    player::hideHomePage();
    on("fete", [] { showFete({.isFromHub = true}); });
    on("parade", [] { showParadeArmy({.isFromHub = true}); });
    on("sticks", showAskSign);
    on("charge", charge::chargeView);
    for (Id day = 1; day <= giftDays; ++day)
        at("page4/gift" + toText(day)).onTap([day] {
            // Until the gifts have arrived there is nothing to preview, so the tap does nothing.
            if (!sc::gqdlhuodong().info.brwd.empty()) showBoxPreView(day, loginBox);
        });
    draws([this] {
        listEntries();
        drawGifts();
    });
}

void NationalDayView::listEntries() {
    constexpr float pitch = 144;
    // A copy, since the erasing below must not touch the section that others read.
    auto running = sc::gqhuodong().info;
    std::erase_if(running, [](const auto& entry) { return entry.id < 1 || entry.id > entries || !isRunning(entry); });
    // All are hidden first, so an entry that has ended since the last draw disappears.
    for (Id id = 1; id <= entries; ++id) tab(id).visible(false);
    // Centres the row around the laid-out place: three entries are shifted by -144, 0 and 144, two
    // by -72 and 72.
    for (float x = -pitch * (static_cast<float>(running.size()) - 1) / 2; const auto& entry : running) {
        const Node button = tab(entry.id).visible(true).onTap([this, id = entry.id] {
            changeSoftly();
            choose(id);
        });
        // exchange yields this button's shift and moves x on for the next. The shift is added to
        // the place in the layout, not to the current one, so redraws do not push the buttons
        // further.
        button.place(button.laidOut().place.x + std::exchange(x, x + pitch), button.place().y);
        twinkle(button, entry.id);
    }
    // The player's choice survives a redraw unless its entry has ended. Then the first running one
    // takes over, or 0, which matches no page and hides them all.
    if (!findById(running, chosen_)) choose(running.empty() ? 0 : running.front().id);
    at("empty").visible(running.empty());
    at("shade").visible(!running.empty());
}

void NationalDayView::choose(Id entry) {
    chosen_ = entry;
    for (Id id = 1; id <= entries; ++id) {
        at("page" + toText(id)).visible(id == entry);
        tab(id).at("light").visible(id == entry);
    }
}

void NationalDayView::drawGifts() const {
    if (const auto& entry = activity::entryOf(hub); entry.id) at("datetxt").text(windowText(entry.sTime, entry.eTime));
    const auto& gifts = sc::gqdlhuodong().info;
    for (Id day = 1; day <= giftDays; ++day) {
        const Claim claim = claimState(day, std::min(gifts.rwd, gifts.day), day, gifts.day);
        const Node gift = at("page4/gift" + toText(day));
        gift.at("caption").text(claim == Claim::claimed ? lang("task.geted") : lang("nationalDay.desc1", day));
        // A gift for a later day is drawn as a locked chest.
        showChest(gift.at("chest"), claim == Claim::later ? Claim::locked : claim, {.glow = 1.5});
    }
    // Lit while a day's gift is waiting: day 3 with 2 taken lights it, day 3 with 3 taken does
    // not, and after the seventh gift it stays dark however high the day climbs.
    tab(giftsEntry).at("red").visible(gifts.day != gifts.rwd && gifts.rwd < giftDays);
    tab(feteEntry).at("red").visible(activity::entryOf(fete).news == 1);
}

static std::vector<Reward> contentsOf(const wire::Gqjtdayrwd* box) {
    std::vector<Reward> contents;
    if (box)
        for (const auto& item : box->items) contents.push_back({item.kind, item.id, item.count});
    return contents;
}

// Days count from 1. A day outside the list gives null, which contentsOf turns into no rewards and
// stateOfGift into locked.
static const wire::Gqjtdayrwd* giftFor(Id day) {
    const auto& gifts = sc::gqdlhuodong().info.brwd;
    return day >= 1 && day <= std::ssize(gifts) ? &gifts[day - 1] : nullptr;
}

// Gifts are taken one after another, so readiness is judged by the next number, rwd + 1. With 2
// taken on day 4, a gift that needs 3 is ready and one that needs 4 is locked until the third is
// taken. With 4 taken on day 4 nothing is ready.
static Claim stateOfGift(Id day) {
    const auto& gifts = sc::gqdlhuodong().info;
    const auto* gift = giftFor(day);
    const bool isReady = gift && gifts.rwd + 1 >= gift->need && gifts.rwd + 1 <= gifts.day;
    return day <= gifts.rwd ? Claim::claimed : isReady ? Claim::ready : Claim::locked;
}

static RewardDialogSpec giftOf(Id day) {
    // The dialog is hidden at once, without waiting for the answer, unlike that of a fete box.
    const auto take = [day] {
        getRewards(day);
        boxPreView.hide();
    };
    return {.text = lang("nationalDay.logindayRes", day),
            .rewards = contentsOf(giftFor(day)),
            .grid = {.fill = true},
            .claim = ClaimSpec{.state = [day] { return stateOfGift(day); }, .claim = take}};
}

// A box that the configuration does not list is locked, unless it is recorded as claimed.
static Claim stateOfFeteBox(Id id) {
    const auto& altar = sc::gqjthuodong();
    const auto* box = findById(altar.cfg.dayrwd, id);
    const bool isReady = box && altar.user.fq >= box->need;
    return findById(altar.user.myrwd, id) ? Claim::claimed : isReady ? Claim::ready : Claim::locked;
}

// Stays open after the claim is sent and closes on upRwdInfo, which getBoxRwd raises once the
// claim is granted.
static RewardDialogSpec feteBoxOf(Id id) {
    return {.rewards = contentsOf(findById(sc::gqjthuodong().cfg.dayrwd, id)),
            .grid = {.fill = true},
            .claim = ClaimSpec{.state = [id] { return stateOfFeteBox(id); }, .claim = [id] { getBoxRwd(id); }},
            .closeOn = {&state().upRwdInfo}};
}

namespace {
struct BoxPreView : RewardDialog {
    BoxPreView(Id box, Id kind) : RewardDialog(kind == loginBox ? giftOf(box) : feteBoxOf(box)) {}
};
}  // namespace

void init(Package& package) {
    using namespace cs::huodong;
    package.view<NationalDayView>(nationalDayView);
    package.view<BoxPreView>(boxPreView, showBoxPreView);
    package.command(showNationalDay, [] { newCS(hd466Info{}).then(nationalDayView).send(); });
    package.command(getLoginReward, [] {
        if (std::exchange(state().isAskingGifts, true)) return;  // the answer may repeat the list that asks for it
        // The flag is cleared in end, not in then, so that a refused request does not block later
        // ones.
        newCS(hd465Info{}).end([] { state().isAskingGifts = false; }).send();
    });
    package.command(getRewards, [](Id day) { newCS(hd465Getrwd{.id = day}).then(floatAwards).send(); });
    package.bind(sc::gqhuodong().info, [](const auto& list) {
        // Runs whenever the list of entries arrives, and asks for the gifts only if their entry is
        // in it with a start time.
        if (const auto* gifts = findById(list, giftsEntry); gifts && !gifts->sTime.empty()) getLoginReward();
    });
    activity::onOpen(activity::types::nationalDay, showNationalDay);
    addSticks(package);
    addFete(package);
    addParade(package);
}

}  // namespace game::nationalDay
