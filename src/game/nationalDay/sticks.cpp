// One fortune stick a day. It may be drawn anew until it has been read.
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/nationalDay/page.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/twilight.h"
#include "sc/event_hubs.h"

namespace game::nationalDay {

namespace {
// The page is drawn from two sources: the server's data in stick_, where qq holds the drawn stick
// and jq the read one, and the nodes that cover the page. draw() asks whether reveal_ is visible,
// so whoever shows or hides it has to do so before calling draw(). Both ways to a reveal end in
// reveal(): a new stick passes through shake() first, a reading goes there at once.
class AskSignView : public Page {
public:
    AskSignView();

private:
    static constexpr Id kinds = 7;

    void draw() const;
    void drawStick() const;
    void shake();
    void reveal(bool isRead);
    void closeReveal() const;

    // A reference and not a copy, so that a redraw reads the values as they are now.
    const wire::QiqnInfo& stick_ = sc::qqhuodong().info;
    const Node question_ = at("question"), reveal_ = at("reveal"), lock_ = at("lock");
    bool isShaking_ = false;  // the new stick is still a secret
};
}  // namespace

// An id of 0 means that there is no such entry; endOfStick() and draw() test it before they use
// the event's dates.
static const wire::Shdallinfo& entry() { return proxy<activity::ActivityProxy>().getFilteredInfo(sticks); }

// Shortly after midnight the countdown still aims at the midnight just past: at 00:00:03 the
// search starts from 23:59:58 and finds 00:00:00. At 00:00:10 it starts from 00:00:05 and finds
// the next one. Without an entry, pickEnd gets no event window.
static PickedEnd endOfStick() {
    constexpr int grace = 5;  // seconds
    const auto window = entry().id ? std::optional(EventWindow{entry().eTime, entry().showTime}) : std::nullopt;
    return pickEnd(now(), midnightAfter(now() - grace), window);
}

// The price is known once the server's data has come, hence the test of hasStick before it is
// read. A free draw, at price 0, passes the test for cash and goes out unasked; a paid one is
// confirmed first.
static void drawAnother() {
    const Price price = [] { return sc::qqhuodong().info.qq.money; };
    if (!state().hasStick) return;
    if (sc::user().user.cash < price()) return tip(lang("activity.nonetips"));
    if (price() == 0) return qiuQian();
    askGold({.price = price, .text = lang("nationalDay.jianquTxt"), .mark = dayMark(sticks), .go = qiuQian});
}

AskSignView::AskSignView() : Page("nationalDay.askSignView", true) {
    on("explain", [] { help::showHelp("qiuQian"); });
    on("draw", drawAnother);
    on("hint", [] { tip(lang("nationalDay.notJieqian")); });
    on("read", [this] { showSoftly(question_, true); });
    // The question stays open while the request is under way. reveal() closes it, after it has
    // looked whether it was there.
    on("confirm", jieQian);
    on("cancel", [this] { showSoftly(question_, false); });
    on("closeReveal", [this] { closeReveal(); });
    for (const char* exit : {"cancel", "closeReveal"}) leaveBy(exit);
    for (const Node& cover : {question_, reveal_, lock_}) cover.onTap([] {});
    // A fresh stick starts with "chouqu" and goes on to "daiji"; for a stick being read, reveal()
    // starts "daiji" directly.
    followWith(reveal_.at("drawn/motion").as<Animation>(), "chouqu", "daiji");
    listen(state().qiuqianSuccess, [this] { shake(); });
    listen(state().jieQianSuccess, [this] { reveal(true); });
    const auto text = [](const std::string& time) {
        return lang(endOfStick().isDisplay ? "dinner.time" : "nationalDay.dayEndCountTime") + time;
    };
    countDown(at("card/time"), {.end = [] { return endOfStick().second; }, .text = text});
    draws([this] { draw(); });
}

void AskSignView::draw() const {
    const bool isRead = stick_.jq.qian != 0, isDrawn = stick_.qq.qian != 0, isRevealed = reveal_.visible();
    if (!isDrawn || isRead) question_.visible(false);  // a new day has begun
    at("buttons").visible(!isRead && !isRevealed);
    buttonClickEnabled(at("buttons/readBtn"), isDrawn);
    greyAfter(entry().eTime, at("buttons/drawBtn"));
    at("buttons/hintBtn").visible(!isDrawn);
    at("buttons/price").text(stick_.qq.money == 0 ? lang("look.free") : "   " + toText(stick_.qq.money));
    at("buttons/coin").visible(stick_.qq.money != 0);
    at("readMark").visible(isRead && !isRevealed);
    at("card/time").visible(isRead);
    if (entry().id) at("datetxt").text(windowText(entry().sTime, entry().eTime + 1));
    drawStick();
}

// A kind outside 1 to 7 counts as no stick: 0 or 8 shows the waiting picture, and no name or image
// is looked up for it. While isShaking_ is set, a valid kind is hidden in the same way.
void AskSignView::drawStick() const {
    const Id kind = stick_.qq.qian;
    const bool isShown = kind >= 1 && kind <= kinds && !isShaking_, isRead = stick_.jq.qian != 0;
    // The card gives way to a reveal when the stick has been read. For a stick just drawn and
    // still unread, the card stays beside the open reveal, and "drawn" is hidden.
    at("card").visible(isShown && !(isRead && reveal_.visible()));
    at("drawn").visible(isShown && !reveal_.visible());
    at("waiting").visible(!isShown);
    if (!isShown) return;
    const std::string name = lang("nationalDay.jieqian" + toText(kind)),
                      effect = lang("nationalDay.unlock" + toText(kind));
    for (const Node& place : {at("card"), question_, reveal_.at("info")}) {
        place.at("name").text(name);
        place.at("effect").text(lang(isRead ? "nationalDay.jieqinaxiaoguo" : "nationalDay.jieqinahou") + effect);
    }
    for (const Node& picture : {at("drawn/stick"), reveal_.at("drawn/stick")})
        picture.image(getNationalIcon("stick" + toText(kind)));
}

// The answer has already arrived, so isShaking_ has to be set before drawStick(), or the new stick
// would show before the tube has shaken. The lock laid here stays until the reveal that follows
// after 1.5 seconds has faded in.
void AskSignView::shake() {
    lock_.visible(true);
    isShaking_ = true;
    drawStick();
    at("tube").as<Animation>().play("shake");
    play(*this, {{1.5, [this] { reveal(false); }}});
}

void AskSignView::reveal(bool isRead) {
    constexpr float dark = 200;
    // Read before draw(), which hides the question as soon as the stick counts as read.
    const bool isDark = question_.visible();
    changeSoftly();
    isShaking_ = false;
    // Visible before draw(), so that the buttons make room; the info waits until the shade is
    // dark.
    reveal_.visible(true).at("info").visible(false);
    draw();
    question_.visible(false);
    lock_.visible(true);
    // A stick being read grows from 0.7, the size to which closeReveal() shrinks it. A new one
    // starts at full size, so the scaling changes nothing.
    reveal_.at("drawn").scale(isRead ? 0.7f : 1).run(engine::scaleTo(0.2, 1));
    reveal_.at("drawn/motion").as<Animation>().play(isRead ? "daiji" : "chouqu");
    const auto done = [this, isRead] {
        lock_.visible(false);
        if (isRead) showDark(reveal_.at("info"));
    };
    // Coming from the question, the shade starts at 200 and seems to stand still. The fade still
    // takes its half second, and then done lifts the lock.
    reveal_.at("shade").opacity(isDark ? dark : 0).run(engine::inTurn({engine::fadeTo(0.5, dark), engine::call(done)}));
}

/// Then the stick hangs beside the tube, and the buttons are back.
void AskSignView::closeReveal() const {
    lock_.visible(true);
    reveal_.at("drawn").run(engine::scaleTo(0.2, 0.7f));
    // The reveal is hidden after the fade and before draw(), which would otherwise still keep the
    // buttons away.
    const auto done = [this] {
        lock_.visible(false);
        changeSoftly();
        reveal_.visible(false);
        draw();
    };
    reveal_.at("shade").run(engine::inTurn({engine::fadeOut(0.2), engine::call(done)}));
}

void addSticks(Package& package) {
    using namespace cs::huodong;
    package.view<AskSignView>(askSignView);
    package.command(showAskSign, sendHdinfo);
    package.command(sendHdinfo, [] { newCS(hd464Info{}).then(askSignView).send(); });
    package.command(qiuQian, [] { newCS(hd464Qiuqian{}).then(tells(&NationalDayProxy::qiuqianSuccess)).send(); });
    package.command(jieQian, [] { newCS(hd464Jieqian{}).then(tells(&NationalDayProxy::jieQianSuccess)).send(); });
    package.bind(sc::qqhuodong().info, [](const auto& info) {
        // Set with the first data and not cleared here; until then drawAnother() does nothing.
        state().hasStick = true;
        proxy<time::TimeProxy>().checkTime(info.cd);
    });
}

}  // namespace game::nationalDay
