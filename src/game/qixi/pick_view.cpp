// Lanterns are picked from the river. Each holds a scroll: the blessing of somebody else, or one of four verses.
#include "engine/action.h"
#include "game/player/player.h"
#include "game/qixi/qixi.h"
#include "game/xingQin/xingQin.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/twilight.h"

namespace game::qixi {

namespace {
// The scroll runs through a fixed round: unroll raises the cover and starts the rods, follow marks
// the scroll as open, a tap makes rollUp close it, and the end of that movement leads to putAway.
// verse_ is set at the start and read until the end, so it must not change in between.
class PickFeslanternView : public Dialog {
public:
    PickFeslanternView();

private:
    static constexpr std::string_view opening = "juanzhou-dakai", closing = "juanzhou-guanbi";
    static constexpr Id verses = 4, blessing = 1;  // the latter is a type of lantern

    Node slot(Id verse) const;
    bool holds(Id verse) const { return findBy(qixi_.user.flower, &wire::QxUserFlower::fid, verse) != nullptr; }
    bool holdsAll() const { return holds(1) && holds(2) && holds(3) && holds(4); }
    void draw();
    void countDown();
    void pick();
    void unroll(Id verse);  // 0: the blessing that has been picked
    void write(const Node& writing) const;
    void follow(const Animation::Event& event);
    void rollUp();
    void putAway();

    const wire::SC_qxhuodong& qixi_ = sc::qxhuodong();
    const Node button_ = at("box/pickBtn"), line_ = at("box/pickText");
    const Node cover_ = at("box2"), scroll_ = cover_.at("scroll"), words_ = scroll_.at("sheet/text1");
    const Animation lantern_ = at("box/lantern").as<Animation>(), rods_ = scroll_.at("rods").as<Animation>();
    Id verse_ = 0;
    bool isOpen_ = false;    // the scroll stands still
    std::int64_t left_ = 0;  // seconds until the picking begins
    engine::Alarm countdown_;
};
}  // namespace

using engine::call, engine::fadeIn, engine::fadeOut, engine::inTurn, engine::scaleTo;

PickFeslanternView::PickFeslanternView() : Dialog("activity.qixi.pickFeslanternView") {
    on("pick", [this] { pick(); });
    on("gift", [this] {
        // With all four verses the button claims the gift; before that it only shows what is in
        // it.
        if (holdsAll()) qixigetGif();
        else qixiRewardShow(mysteryGift);
    });
    cover_.onTap([this] { rollUp(); });
    scroll_.at("sheet").mask(scroll_.at("window"));
    words_.mask(scroll_.at("sheet/img1"), true);
    rods_.onEvent([this](const Animation::Event& event) { follow(event); });
    followWith(lantern_, "open", "lit");
    for (Id verse = 1; verse <= verses; ++verse) slot(verse).onTap([this, verse] { unroll(verse); });
    listen(proxy<QixiProxy>().initQiXiData, [this, &lamp = qixi_.win.lamp] {
        // An id from 1 to 4 stays as it is, any other, such as 0 or 7, becomes 4, so that slot
        // never gets an index beyond its names. For a blessing the id doesn't count.
        const Id verse = lamp.id >= 1 && lamp.id <= verses ? lamp.id : verses;
        unroll(lamp.type == blessing ? 0 : verse);
    });
    draws([this] { draw(); });
}

Node PickFeslanternView::slot(Id verse) const {
    constexpr const char* names[] = {"zhi", "duan", "qing", "chang"};
    // The verse must be from 1 to 4: verse 1 reads names[0]. The 0 that stands for a blessing must
    // not come here.
    return at("box/getNode").at(names[verse - 1]);
}

void PickFeslanternView::draw() {
    // Only a verse that the player holds can be tapped and read again.
    for (Id verse = 1; verse <= verses; ++verse) buttonClickEnabled(slot(verse), holds(verse));
    const bool isClaimed = qixi_.user.lq != 0;
    at("box/jiqizhi").visible(holdsAll() && !isClaimed);
    at("box/shenmiGif").grey(isClaimed);

    // draw can run while a countdown is going. The old one has to stop first, as left_ is about to
    // be set anew from the server's clock.
    countdown_.stop();
    left_ = qixi_.cfg.cd.next - proxy<ServerClock>().second;
    buttonClickEnabled(button_, left_ <= 0);
    // A negative number of picks is shown as 0, and the price in gold is added whenever none is
    // free.
    const Id free = std::max<Id>(0, qixi_.user.num);
    line_.text(lang("qixi.haveCount") + toText(free) +
               (free > 0 ? "" : "　" + lang("activity.costtips", qixi_.cfg.recover_money)));
    // Once picking is open the line keeps the number of picks; the countdown replaces it only
    // while the button is shut.
    if (left_ <= 0) return;
    // With 3 seconds to go the line starts at 8.
    left_ += 5;  // so that the server has surely begun
    countDown();
    countdown_ = body_.every(1, [this] {
        --left_;
        countDown();
    });
}

void PickFeslanternView::countDown() {
    constexpr int freePicks = 5;
    // 3725 seconds read 1:2:5, as 3725 / 3600 is 1, the remaining 125 / 60 is 2, and 5 are left.
    // The parts get no leading zeros.
    line_.text(lang("qixi.countTime") + toText(left_ / 3600) + ":" + toText(left_ % 3600 / 60) + ":" +
               toText(left_ % 60));
    if (left_ > 0) return;
    // The line and the button don't wait for the answer to this request: the five picks are shown
    // at once.
    qixidata();
    countdown_.stop();
    line_.text(lang("qixi.haveCount") + toText(freePicks));
    buttonClickEnabled(button_, true);
}

void PickFeslanternView::pick() {
    // Without a blessing of his own the player can't pick; he is sent to write one, and this
    // dialog closes.
    if (qixi_.user.bless.empty()) {
        xingQin::showDoIntervieView(lang("qixi.qixiTishiyu2"), xingQin::writesBlessing);
        return close();
    }
    // The number is read when this runs, not when the button is tapped, for the question about
    // gold may have stood open for a while.
    const auto take = [] { qixiGetLantern(sc::qxhuodong().user.num > 0 ? 0 : 1); };  // free, if a new day has begun
    if (qixi_.user.num > 0) return take();
    Mark mark = utcDayMark("checkStateTime3", "qixigetServerId3");
    mark.label = lang("qixi.dialogTip2");
    const auto price = [] { return sc::qxhuodong().cfg.recover_money; };
    askGold({.price = price, .text = lang("qixi.dialogTip"), .mark = mark, .go = take});
}

/// From here until the scroll has gone its cover takes every touch.
void PickFeslanternView::unroll(Id verse) {
    // A visible cover means that a scroll is in use. Ignoring the call keeps verse_ unchanged for
    // follow and putAway.
    if (cover_.visible()) return;
    verse_ = verse;
    for (const Node& writing : words_.visible(true).children()) write(writing);
    lantern_.play("open");
    cover_.visible(true).at("box2Bg").opacity(0).run(inTurn({engine::wait(0.55), fadeIn(0.55)}));
    // The last putAway has left the scroll faded, or moved to a slot and shrunk to nothing, so
    // place, opacity and scale are all reset. It stays hidden until the first event of the rods.
    putBack(scroll_).stopActions().visible(false).opacity(255).scale(1);
    const Node veil = putBack(scroll_.at("sheet/img1")).stopActions();
    // The veil is the mask of words_. It slides away between 1.1 and 1.6 seconds, beginning with
    // the step below that speeds up the rods.
    veil.run(inTurn({engine::wait(1.1), engine::moveBy(0.5, {700, 0})}));
    const Node mirrored = scroll_.at("sheet/mirrored").stopActions().opacity(0);  // on the water, once it is dark
    mirrored.run(inTurn({engine::wait(1.1), fadeIn(0.5)}));
    constexpr float atOnce = 100;  // for who taps before it is open
    play(*this, {{0.55, [this] { rods_.speed(1).play(opening); }}, {1.1, [this] { rods_.speed(atOnce); }}});
}

void PickFeslanternView::write(const Node& writing) const {
    const auto& lamp = qixi_.win.lamp;
    const Node words = writing.at("text").visible(verse_ == 0), picture = writing.at("img2").visible(verse_ != 0);
    words.at("playerZhuFu").text(lamp.content);
    words.at("playerName").text("【" + player::serverOf(lamp.uid) + "】" + lamp.name);
    // The pictures are chosen by the number of the verse, so a blessing, with its 0, has none to
    // load.
    if (verse_ == 0) return;
    picture.at("Image_43").image(ArtPaths{"activity/qixi/txt*.png"}(verse_));
    picture.at("imageTxt").image(ArtPaths{"activity/qixi/shiju*.png"}(verse_));
}

void PickFeslanternView::follow(const Animation::Event& event) {
    const bool hasEnded = event.kind == Animation::Event::Kind::ended,
               hasClosed = hasEnded && event.movement == closing;
    // Only the end of the opening sets this. While the rods move in either direction it is false,
    // and taps have no effect.
    isOpen_ = hasEnded && !hasClosed;
    scroll_.visible(true);  // not before: its paper would lie there unrolled
    cover_.at("Text_10").visible(isOpen_);
    // The rays are shown only if they are hidden, as both the start and the end of the opening
    // come through here.
    if (const Node rays = scroll_.at("newTexiao"); hasClosed) hideDark(rays);
    else if (!rays.visible()) showDark(rays);
    if (!hasEnded) openJuanZhi();
    if (hasClosed) putAway();
}

void PickFeslanternView::rollUp() {
    // The flag is cleared with the first tap, so a second one can't start the closing again.
    if (!std::exchange(isOpen_, false)) return;
    // The veil doesn't come back while the scroll closes, so the words are hidden outright; unroll
    // shows them again.
    words_.visible(false);
    // unroll has left the rods at a hundredfold speed, at which the closing couldn't be seen.
    rods_.speed(1).play(closing);
}

/// A verse flies into its slot, a blessing fades.
void PickFeslanternView::putAway() {
    // The backdrop and the scroll share this time, so done removes the cover just as the scroll
    // arrives or has faded.
    const double seconds = verse_ == 0 ? 0.4 : 0.3;
    const auto done = [this] {
        cover_.visible(false);
        if (verse_ != 0) slot(verse_).at("light").visible(true).as<Animation>().play("flash");
    };
    cover_.at("box2Bg").run(inTurn({fadeOut(seconds), call(done)}));
    // The target is measured in cover_, the parent of the scroll, because the slot lies in another
    // branch of the tree.
    if (verse_ == 0) scroll_.run(fadeOut(seconds));
    else scroll_.run(engine::together({engine::moveTo(seconds, middleOf(slot(verse_), cover_)), scaleTo(seconds, 0)}));
}

void addPicking(Package& package) { package.view<PickFeslanternView>(pickFeslanternView); }

}  // namespace game::qixi
