// The terrace under the moon, and the four boxes of the jade rabbit.
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/midAutumn/midAutumn.h"
#include "game/seasons/seasons.h"
#include "game/wife/wife.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/twilight.h"
#include "sc/player.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::midAutumn {

namespace {
// Draws the terrace from the shared state, and plays a drink when doAction reports that the server
// has accepted one. A button never starts the animation itself: it goes through drink() and the
// request.
class MidAutumnView : public Screen {
public:
    MidAutumnView();

private:
    void draw() const;
    void drawWife() const;
    void showGuest(std::string_view does) const;
    void showDrink(Id drink);
    void raiseCups(bool raised, bool isAlone) const;
    void foldPanel();

    const wire::SC_zqhuodong& zq_ = sc::zqhuodong();
    // Looked up once, while the members are initialised; that works because the Screen base has
    // been constructed before them.
    const Node bubble_ = at("bubble");
    const Node guest_ = at("guest");
    bool isFolded_ = false;
};

class FindView : public Dialog {
public:
    FindView();

private:
    static constexpr Id boxes = 4;

    Node box(Id number) const { return at("box" + toText(number)); }
    // A target of 0 means that there is no search yet: the boxes are grey and cannot be tapped,
    // and the prize stays locked unless it is already claimed.
    bool hasBegun() const { return zq_.cfg.seek_need > 0; }
    Claim prize() const;
    void draw() const;
    void reveal(Id chosen);
    void open(Id number, Id outcome) const;

    const wire::SC_zqhuodong& zq_ = sc::zqhuodong();
};
}  // namespace

// Two conditions stand before the request: he must own the drink, else he is sent to the shop, and
// for two cups a wife must be invited, else he is asked to choose one. Nothing resumes by itself
// afterwards; he has to tap again.
static void drink(Id which) {
    if (proxy<MidAutumnProxy>().held(which) <= 0) return seasons::askToBuy(shopShow);
    if (which == together && sc::zqhuodong().user.wife == 0)
        return newPopup("#D" + lang("activity.midWife"), sureOrCancel(chooseShow));
    useTool(which);
}

static Texts drinkLog() {
    Texts lines;
    for (const auto& entry : sc::zqhuodong().rwdLog) lines.push_back(lang("activity.midLog", entry.name, entry.itemid));
    return lines;
}

MidAutumnView::MidAutumnView() : Screen("activity.midAutumn.midAutumnView") {
    on("zqGuide", [] { help::showHelp("midAutumn"); });
    on("preRwd", [] { rewardShow(drinkPrizes); });
    on("alone", [] { drink(alone); });
    on("together", [] { drink(together); });
    on("choose", chooseShow);
    on("find", findView);
    on("exchange", exchangeShow);
    on("rankRwd", rankRewardShow);
    on("clothes", clothesView);
    on("shop", shopShow);
    on("rank", [] { rankView.show(0); });
    on("fold", [this] { foldPanel(); });
    on("closeStory", [this] {
        showSoftly(at("storyPanel"), false);
        sayAgain(bubble_);
        at("host").opacity(0).run(engine::fadeIn(0.5));
    });
    imageViewClickAction(at("wifeBtn"), 1.1f);
    getRoleImg(at("host"), figureOf(sc::user().user));
    // The function itself is handed over, not its result, so the log is not yet read here.
    runLines(at("racePanel"), {.lines = drinkLog});
    listen(proxy<MidAutumnProxy>().doAction, [this](Id which) { showDrink(which); });
    draws([this] { draw(); });
}

void MidAutumnView::draw() const {
    // Without an entry for the event there are no dates to tell, and the text is left as it is.
    if (const auto& entry = activity::entryOf(event); entry.id)
        at("datetxt").text(lang("activity.datetips", dateRange(entry.sTime, entry.eTime, DateForm::hours)));
    for (const char* button : {"aloneBtn", "togetherBtn"}) greyAfter(activity::entryOf(event).eTime, at(button));
    const auto& autumn = proxy<MidAutumnProxy>();
    // Stops at whichever ends first, the two drinks or the configured tools: with one tool only
    // tool1 is written, and with none the loop does not run.
    for (Id which = alone; which <= std::min<Id>(together, std::ssize(zq_.cfg.use)); ++which) {
        const std::string name = getSomeByKindAndId(1, zq_.cfg.use[which - 1].need).name;
        at("tool" + toText(which)).text(name + "：" + toText(autumn.held(which)));
    }
    // hd_score is what the exchange counts against its prices, as the red dot below does; score is
    // the running total.
    at("current").text(lang("activity.midCurr", zq_.user.hd_score));
    at("total").text(lang("activity.midTotal", zq_.user.score));
    at("side/panel/clothesBtn").visible(zq_.user.cz_rwd != 1);
    const auto cheapest = autumn.minScore();
    // Lit once the points reach the price that minScore() gives: 25 points against 20 light it.
    // With no offers there is no price, and it stays dark.
    at("side/panel/exchangeBtn/red").visible(cheapest && zq_.user.hd_score >= *cheapest);
    drawWife();
}

void MidAutumnView::drawWife() const {
    const auto* wife = proxy<wife::WifeProxy>().getWifeById(zq_.user.wife);
    const Node face = at("wifeBtn/face").visible(wife);
    at("wifeBtn/caption").text(wife ? wife->wname : "邀请佳人");
    at("wifeBtn/plus").visible(!wife);
    guest_.visible(wife);
    if (!wife) return;
    setWifeHeadImg(face, wife->id, wife->dress());
    face.mask(at("wifeBtn/stencil"));
    showGuest("guest");
}

// The pose comes first in the path and then the number, of the dress if she wears one and else of
// the wife: "toast" gives beauty/toast/12.png for wife 12, but dress/toast/7.png in dress 7. The
// test for a wife is needed here as well, because raiseCups() calls this without one.
void MidAutumnView::showGuest(std::string_view does) const {
    constexpr ArtPaths plain{"beauty/*/*.png"}, dressed{"dress/*/*.png"};
    const auto* wife = proxy<wife::WifeProxy>().getWifeById(zq_.user.wife);
    if (!wife) return;
    const Id dress = wife->dress();
    guest_.at("figure").image(dress ? dressed(does, dress) : plain(does, wife->id));
}

/// Whoever drinks has an arm for the cup, in the sleeve of the robe that he or she wears.
void MidAutumnView::raiseCups(bool raised, bool isAlone) const {
    at("host/role/robe").image(robeOf(figureOf(sc::user().user), raised ? "toast" : ""));
    // When he drinks alone she has faded out, so raising the cup leaves her picture as it was.
    // Lowering it restores "guest" in both cases.
    if (!raised || !isAlone) showGuest(raised ? "toast" : "guest");
}

// Plays one drink from the first raised cup to the last one put down. Both kinds share the same
// steps, and each step asks isAlone for its own part.
void MidAutumnView::showDrink(Id which) {
    const bool isAlone = which == alone;
    const auto start = [this](const char* path, const char* movement) {
        at(path).visible(true).as<Animation>().play(movement);
    };
    const auto toast = [=, this] {
        raiseCups(true, isAlone);
        start("toast", isAlone ? "zi_2" : "zi");
        if (isAlone) start("hisCup", "alone");
        else start("herCup", "animation");
    };
    const auto answerHer = [=] {
        if (!isAlone) start("hisCup", "together");
    };
    // The prizes are worked out now, while win still holds the reply to this drink, and carried
    // along until the popup opens.
    const auto showResult = [isAlone, won = rewards(zq_.win.items)] {
        if (isAlone) return floatAwards();
        activity::showComPreRwd(
            {.rewards = won, .again = [] { useTool(together); }, .btnTxt = lang("activity.oneMore"), .isPart = true});
    };
    const auto floatIntimacy = [isAlone] {  // before the popup opens: it would rise over the icons
        if (!isAlone) floatOtherAwards();
    };
    // Undoes what toast and answerHer have done, so it has to be the last step. All three
    // animations are hidden, whichever of them ran.
    const auto putDown = [this, isAlone] {
        for (const char* path : {"hisCup", "herCup", "toast"}) at(path).visible(false);
        raiseCups(false, isAlone);
        if (isAlone) guest_.run(engine::fadeIn(0.5));
        at(isAlone ? "rest1" : "rest2").visible(true);
    };
    // Clears away the speech and the leftovers of the drink before, since putDown shows one of the
    // two rests and leaves it standing.
    for (const char* path : {"bubble", "rest1", "rest2"}) at(path).visible(false);
    if (isAlone) guest_.run(engine::fadeOut(0.5));
    playLocked(*this, {{0.5, toast},
                       {0.55, answerHer},
                       {1.5, floatIntimacy, Keep::atOnce},
                       {2.4, showResult, Keep::atOnce},
                       {2.5, putDown}});
}

void MidAutumnView::foldPanel() {
    constexpr float way = 750;
    isFolded_ = !isFolded_;
    // The move is relative, 750 one way to fold and 750 back, so the panel ends in its place only
    // if each move runs to its end before the next. The toggle therefore takes no taps until
    // giveBack.
    const Node toggle = at("foldBtn").touchable(false).mirror(false, isFolded_);
    const auto giveBack = [toggle] { toggle.touchable(true); };
    at("side/panel").run(engine::inTurn({engine::moveBy(0.3, {0, isFolded_ ? way : -way}), engine::call(giveBack)}));
}

// ---- the rabbit

static void search(Id box) {
    const auto& zq = sc::zqhuodong();
    const auto find = [box, &zq] { findRabit(zq.user.num > 0 ? 0 : 1, box); };  // free, if a new day has begun
    const auto price = [&zq] { return zq.cfg.recover_money; };
    // A free try goes out at once as type 0. Otherwise the price is put to him first, and find
    // runs only after that.
    if (zq.user.num > 0) return find();
    askGold({.price = price, .text = lang("activity.mrabit"), .mark = dayMark(event), .go = find});
}

FindView::FindView() : Dialog("activity.midAutumn.findView") {
    for (Id number = 1; number <= boxes; ++number) box(number).onTap([number] { search(number); });
    // One chest, three answers: a claimed prize gives a hint, a ready one is fetched, and a locked
    // one shows what it would hold.
    on("preRwd", [this] {
        if (prize() == Claim::claimed) return tip(lang("activity.midRwd"));
        if (prize() == Claim::ready) getRabitRwd();
        else rewardShow(rabbitBox);
    });
    listen(proxy<MidAutumnProxy>().upResult, [this](Id chosen) { reveal(chosen); });
    // The counter lives in the lambda, hence mutable. Turns 0, 1, 2, 3 move rabbits 1, 2, 3 and 1
    // again, one each second.
    body_.every(1, [this, turn = 0]() mutable {
        const auto rabbit = at("rabbit" + toText(turn++ % 3 + 1)).as<Animation>();
        followWith(rabbit.speed(0.5f).play("jump"), "jump", "rest");
    });
    draws([this] { draw(); });
}

// Claimed is tested first, because the rabbits found still reach the target after the prize has
// been fetched. hasBegun() is needed too: with a target of 0, no rabbits at all would already be
// enough.
Claim FindView::prize() const {
    if (zq_.user.lq == 1) return Claim::claimed;
    return hasBegun() && zq_.user.rabbit >= zq_.cfg.seek_need ? Claim::ready : Claim::locked;
}

void FindView::draw() const {
    at("notBegun").visible(!hasBegun());
    for (const char* part : {"tries", "progress", "chest"}) at(part).visible(hasBegun());
    for (Id number = 1; number <= boxes; ++number) box(number).touchable(hasBegun()).grey(!hasBegun());
    at("tries").text(zq_.user.num > 0 ? lang("activity.midFree", zq_.user.num)
                                      : lang("activity.midBox", zq_.cfg.recover_money));
    at("progress/loadingBar").as<Bar>().percent(percent(zq_.user.rabbit, zq_.cfg.seek_need));
    at("progress/progressText").text(outOf(zq_.user.rabbit, zq_.cfg.seek_need));
    showChest(at("chest"), prize());
}

/// The server draws one outcome; the other three are dealt to the other boxes.
void FindView::reveal(Id chosen) {
    floatAwards();
    // Forced into 1 to 4, so that exactly one outcome is struck from the list below and three are
    // left for the three other boxes. An id of 9 would otherwise remove nothing.
    const Id drawn = std::clamp<Id>(zq_.win.gift.id, 1, boxes);
    const auto openOthers = [=, this] {
        // Must name as many outcomes as there are boxes. If box 2 was chosen and 1 drawn, then 2,
        // 3 and 4 are dealt at random to boxes 1, 3 and 4, each once.
        std::vector<Id> left{1, 2, 3, 4};
        std::erase(left, drawn);
        for (Id number = 1; number <= boxes && !left.empty(); ++number) {
            if (number == chosen) continue;
            const auto next = left.begin() + process().random.between(0, std::ssize(left) - 1);
            // Reads the outcome before the erase below, which makes the iterator invalid.
            open(number, *next);
            left.erase(next);
        }
    };
    // Each box is cleared before it gets its closed picture, as open() may have put a looping
    // effect on it.
    const auto closeAll = [this] {
        for (Id number = 1; number <= boxes; ++number)
            box(number).clear().image(ArtPaths{"activity/midAutumn/boxD.png"}());
    };
    open(chosen, drawn);
    playLocked(*this, {{0.5, openOthers}, {2, closeAll}});
}

// Outcome 1 is the rabbit, with a picture of its own and a glow that loops on the box. The others
// go by their number: 3 shows activity/midAutumn/3.png.
void FindView::open(Id number, Id outcome) const {
    constexpr Id rabbit = 1;
    const Node place =
        box(number).image(ArtPaths{"activity/midAutumn/*.png"}(outcome == rabbit ? "boxB2" : toText(outcome)));
    if (outcome == rabbit) loop(place, "zhongqiu-UI-texiao").as<Animation>().play("zhongqiu-lixiang");
}

void addScreens(Package& package) {
    package.view<MidAutumnView>(midAutumnView, showMidAutumnView);
    package.view<FindView>(findView);
}

}  // namespace game::midAutumn
