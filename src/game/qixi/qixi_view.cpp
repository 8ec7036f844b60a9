// The river under the bridge of magpies.
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/qixi/qixi.h"
#include "game/xingQin/xingQin.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/filtered_input.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/steps.h"
#include "gameui/twilight.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::qixi {

namespace {
// A release goes from the button through the question about gold to qixiPlay, and comes back as
// qixiAnimtionX, which starts launch. Two covers can lie over the river: editor_ while a blessing
// is written, and stopClick_ from the launch of ten lanterns until their result is shown.
class QiXiView : public Screen {
public:
    QiXiView();

private:
    void draw() const;
    void wireEditor();
    void openEditor() const;
    void bless();
    void launch(Id lanterns);

    const wire::QxUser& user_ = sc::qxhuodong().user;
    const Node editor_ = at("writeBlessing"), stopClick_ = at("stopClick");
    const FilteredInput input_{{*this, editor_.at("editor")}, {.input = "input", .counter = "cntText", .most = 14}};
};
}  // namespace

static std::string sample(int among) { return lang("qixi.random" + toText(process().random.between(1, among))); }

static void release(Id lanterns) {
    // A lantern needs a blessing to carry, so without one the player is sent to write it, and
    // nothing is asked or paid.
    if (sc::qxhuodong().user.bless.empty())
        return xingQin::showDoIntervieView(lang("qixi.qixiTishiyu"), xingQin::writesBlessing);
    const bool isOne = lanterns == oneLantern;
    const Price price = isOne ? always(priceOfOne) : always(priceOfTen);
    // The purse is read at each call, as the gold may change while the question stands open.
    const auto canPay = [price] { return sc::user().user.cash >= price(); };
    // One and ten lanterns have separate marks, so a tick for the cheap release doesn't silence
    // the question about the dear one.
    Mark mark =
        isOne ? utcDayMark("checkStateTime", "qixigetServerId") : utcDayMark("checkStateTime2", "qixigetServerId2");
    // A tick counts only if the gold suffices: with 500 in the purse and a price of 900 it is
    // stored as false. The former keep is copied into the capture because the assignment replaces
    // it and the new function still calls it.
    mark.keep = [canPay, keep = mark.keep](bool isTicked) { keep(isTicked && canPay()); };
    const auto pay = [=] {
        if (canPay()) qixiPlay(lanterns);
        else tip(lang("activity.nonetips"));
    };
    askGold({.price = price, .text = lang("qixi.playHuadeng"), .mark = mark, .go = pay});
}

QiXiView::QiXiView() : Screen("activity.qiXiView") {
    player::hideHomePage();
    on("skinCharge", actSkinView);
    on("lookReward", [] { qixiRewardShow(lanternPrizes); });
    on("ranking", [] { qixiRankView.show(0); });
    on("rankReward", qixiRankRewardShow);
    on("duiHuan", qixiExchangeShow);
    on("explain", [] { help::showHelp("qixi"); });
    on("pick", pickFeslanternView);
    on("buyGold", player::goldBuy);
    on("one", [] { release(oneLantern); });
    on("ten", [] { release(tenLanterns); });
    on("closeStory", [this] { showSoftly(at("storyPanel"), false); });
    // The empty handlers take the taps, so that they don't reach the buttons of the river beneath.
    for (const Node& cover : {editor_, stopClick_}) cover.onTap([] {});
    wireEditor();

    auto& qixi = proxy<QixiProxy>();
    listen(qixi.qixiAnimtionX, [this](Id lanterns) { launch(lanterns); });
    listen(qixi.qixiReleaseBtn, [this] { stopClick_.visible(false); });
    const auto magpies = at("nodeAnm").as<Animation>();
    followWith(magpies, "cross", "twinkle");
    body_.every(12, [magpies] { magpies.play("cross"); });
    draws([this] { draw(); });

    Texts lines;
    // The log is read once, when the screen is built; entries that come later appear at the next
    // opening.
    for (const auto& entry : sc::qxhuodong().rwdLog)
        lines.push_back(lang("activity.splogs") + entry.name + lang("qixi.jiqiHuadeng"));
    at("racePanel").visible(!lines.empty());
    const std::vector label{at("racePanel/txt1")};
    if (!lines.empty()) runLines(label, {.lines = [lines] { return lines; }, .speed = 80});
}

void QiXiView::draw() const {
    at("gold/txtGold").text(parseNum(sc::user().user.cash));
    // Without an entry for the event there are no times to show, and the text stays as it was.
    if (const auto& entry = activity::entryOf(event); entry.id)
        at("actTime").text(lang("activity.time") + timeFormatCN(entry.sTime) + "-" + timeFormatCN(entry.eTime));
    for (const char* button : {"place1", "place10"}) greyAfter(activity::entryOf(event).eTime, at(button));
    // hd_score is also the number that the exchange shows as points; score is counted separately.
    at("currBlessings").text(lang("qixi.currBlessings") + toText(user_.hd_score));
    at("actBlessings").text(lang("qixi.actBlessings") + toText(user_.score));
    at("btnbg").visible(user_.cz.rwd != 1);
}

void QiXiView::wireEditor() {
    editor_.at("blurBg").as<Picture>().blurred(true);
    on("write", [this] { openEditor(); });
    listen(proxy<QixiProxy>().writeZhufu, [this] { openEditor(); });
    on("ok", [this] { bless(); });
    on("cancel", [this] { showSoftly(editor_, false); });
    leaveBy("cancel");
    // The blessing is held by reference, so the fallback is the one valid at that moment, even
    // after a change. Before the first blessing it is empty, and so is the field.
    const auto clean = [&own = user_.bless](const std::string& typed) {
        const std::string text = filterSpecChars(typed);
        return text.empty() ? own : text;  // where nothing is left the blessing comes back
    };
    input_.node().filter(clean, true);
    on("random", [this] {
        std::string line;
        // Drawn again until it differs from what is in the field, so each tap visibly changes the
        // text. This ends only because the samples aren't all alike.
        do line = sample(10);
        while (line == input_.typed());
        input_.set(line);
    });
}

void QiXiView::openEditor() const {
    const bool isFirst = user_.bless.empty();
    // A newcomer starts with one of the first four samples, while the random button draws from
    // ten.
    input_.set(isFirst ? sample(4) : user_.bless);
    editor_.at("Text_4").text(isFirst ? "还没有写下祝福" : user_.bless);
    // The price is shown only if there is a blessing to change, as the first one costs nothing.
    editor_.at("Text_10").visible(!isFirst).text(lang("qixi.userGoldx", sc::qxhuodong().cfg.change_bless_use));
    showSoftly(editor_, true);
}

void QiXiView::bless() {
    constexpr std::size_t shortest = 3;
    const std::string text = input_.text();
    // The text is split before it is counted, since size() of the string itself gives bytes: a
    // single Chinese character has three of them in UTF-8 and would already pass.
    if (stringToChar(text).size() < shortest) return tip(lang("qixi.zhufutishi"));
    // Turned away before the question, so nobody pays for the blessing he already has.
    if (text == user_.bless) return tip(lang("qixi.zhufutishiDu"));
    // Text and editor are copied, because the answer about gold may come after this method has
    // returned. The editor closes without waiting for the server.
    const auto send = [text, editor = editor_] {
        qixibless(text, 0);
        showSoftly(editor, false);
    };
    if (user_.bless.empty()) return send();
    const auto price = [] { return sc::qxhuodong().cfg.change_bless_use; };
    askGold({.price = price, .text = lang("qixi.changeZhufuyu"), .go = send});
}

void QiXiView::launch(Id lanterns) {
    constexpr int places = 7;
    const auto light = [this](Id place) {
        at("huaKai/lantern" + toText(place)).visible(true).as<Animation>().play("drift");
    };
    // A single lantern lights one place at random and needs no cover, as no dialog follows.
    if (lanterns != tenLanterns) return light(process().random.between(1, places));
    stopClick_.visible(true);
    // The places light up a quarter of a second apart, beginning with the second: i = 1 gives 1 %
    // 7 + 1 = 2, i = 6 gives 7, and i = 7 gives 0 + 1 = 1. The last starts at 1.75 seconds,
    // shortly before the points float at 2.
    for (int i = 1; i <= places; ++i) body_.after(0.25 * i, [=] { light(i % places + 1); });
    // The points are copied now, so a later result can't change what floats. The common list was
    // emptied by the release of ten, which is why they are added to it again.
    const auto floatPoints = [points = proxy<QixiProxy>().points] {
        popups::addAwards(points);
        floatAwards();
    };
    // The dialog opens before the cover is lifted, so no tap can slip through to the river in
    // between.
    const auto showRest = [] {
        qixiGetRewardView.show();
        proxy<QixiProxy>().qixiReleaseBtn();
    };
    play(*this, {{2, floatPoints, Keep::onTime}, {2.7, showRest, Keep::onTime}});
}

void addScreen(Package& package) { package.view<QiXiView>(qiXiView); }

}  // namespace game::qixi
