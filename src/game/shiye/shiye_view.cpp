/*
 * Draws either the pending affair with its two answers or the wait for the next one, chosen by
 * cd.num. The buttons send the commands and change nothing here; the view moves on when doAction
 * fires. Then the gain floats up, and the redraw happens halfway through a fade, while the old
 * affair is out of sight.
 */
#include "game/shiye/shiye_view.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"
#include "conf/player.h"
#include "conf/zw.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sornmvc/format.h"

namespace game::shiye {

constexpr ArtPaths getAffairsBgUrl{"beijing/shiye/*.png"};  // government affair background

ShiyeView::ShiyeView() : Dialog("shiye") {
    on("firstEvent", first);
    on("secondEvent", second);
    on("useItemEvent", usezwl);
    listen(proxy<ShiyeProxy>().doAction, [this](Id choice) { doAction(choice); });
    draws([this] { draw(); });
}

void ShiyeView::showMerit() const {
    const std::int64_t merit = sc::user().user.exp, needed = ShiyeProxy::officerConf().need_exp;
    at("imgProgressBg/txtProgress").text(meritText(merit, sc::user().user.level));
    // Merit may exceed what the rank needs, so the bar stops at 100 while the text beside it gets
    // the uncapped number.
    at("imgProgressBg/LoadingBar").as<Bar>().percent(std::min(percent(merit, needed, 100), 100.0));
}

static void drawAnswer(const Node& answer, const std::string& words, const std::string& gain) {
    answer.at("content").text(words);
    const Node text = answer.at("getTxt").text(gain), bracket = answer.at("gAnswerOthers3");
    // The bracket follows the gain, so it has to be placed after the text is set and its width is
    // known.
    placeAfter(bracket, text);
}

void ShiyeView::draw() {
    showMerit();
    const std::int64_t pending = sc::jingYing().exp.cd.num;
    affair_.visible(pending > 0);
    none_.visible(pending <= 0);
    none_.at("itemName").text(conf().item[writ].name);
    none_.at("explain").text(conf().item[writ].explain);
    none_.at("cntText").text(lang("shiye.cntText", bag::owned(writ)));
    countDown(none_.at("timeTxt"), {.end = [] { return sc::jingYing().exp.cd.next; }, .over = ""});
    // With nothing pending there is no affair to look up; shown_ keeps the last one, whose node is
    // hidden.
    if (pending <= 0) return;

    // Kept for doAction(), which needs the affair that the player has answered even if the data
    // already holds the next one.
    shown_ = ShiyeProxy::getExpInfo();
    const auto& [matter, itemid, count] = shown_;
    const auto& rank = ShiyeProxy::officerConf();
    affair_.at("Image_30/num").text(lang("shiye.affairCnt", pending, rank.max_zw));
    affair_.at("content").text(matter->msg1);
    affair_.at("eventImg").image(getAffairsBgUrl(std::max<Id>(matter->img, 1)));
    drawAnswer(affair_.at("answer1"), "1. " + matter->msg2, conf().item[itemid].name + "+" + toText(count));
    drawAnswer(affair_.at("answer2"), "2. " + matter->msg3, lang("shiye.exp", rank.zw_exp));
}

void ShiyeView::doAction(Id choice) {
    using namespace engine;
    const Node marker = at("itemABg" + toText(choice));
    if (choice == 1) marker.image(getIconUrl(shown_.itemid));
    marker.at("cntText").text(toText(choice == 1 ? shown_.count : ShiyeProxy::officerConf().zw_exp));
    moveUpAndFadeOut(marker);
    getsomething();
    // The fade-out ends at 0.4 + 0.4 = 0.8 seconds, draw() then replaces shown_ and the texts, and
    // the new state is fully visible at 1.2. Drawing earlier would swap the words before the
    // player's eyes.
    affair_.run(inTurn({wait(0.4), fadeOut(0.4), call([this] { draw(); }), fadeIn(0.4)}));
    none_.opacity(0).run(inTurn({wait(0.8), fadeIn(0.4)}));  // if that was the last one
    // Slightly longer than the 1.2 seconds that both sequences take.
    hold(*this, 1.3);                                        // until the next affair stands
}

}  // namespace game::shiye
