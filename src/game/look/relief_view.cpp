/*
 * Lets the player give relief by hand and set when it is given automatically. The two paths are
 * separate: a gift is sent at the tap, and its reply makes the gained luck float up, while the
 * settings collect in `draft_` and are sent on closing. refill() draws money, luck and prices from
 * the server's data and leaves the draft alone.
 */
#include "game/look/relief_view.h"
#include "conf/vip.h"
#include "game/vip/vip.h"
#include "gameui/effects.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::look {

static constexpr Id highestMark = 90;

void showStars(const Node& place) {
    constexpr Id stars = 10, luckAStar = 10;
    // A star lights up once luck passes the tens before it: 20 lights two stars, 21 lights three,
    // 0 none.
    for (Id star = 1; star <= stars; ++star)
        place.find("Image_star" + toText(star)).visible(sc::xunfang().recover.num > (star - 1) * luckAStar);
}

// The slider reads `draft_` and `settings_` while it is constructed, so both must stay declared
// before `mark_`.
ReliefView::ReliefView()
    : Dialog("look.look2"),
      mark_({*this, settings_}, "Image_45",
            {.first = 0,
             .last = highestMark,
             .start = std::clamp<Id>(draft_.ysSet, 0, highestMark),
             .changed = [this](Id luck) { setMark(luck); }}) {
    on("checkBox1Event", [this](const ControlEvent& box) { draft_.auto2 = box.checked; });
    on("checkBox2Event", [this](const ControlEvent& box) { draft_.auto3 = box.checked; });
    for (const auto& [card, kind] : {std::pair(silver_, withSilver), {food_, withFood}, {gold_, withGold}}) {
        card.at("give").onTap([kind] { zzHand(kind); });
        card.at("effect").text(lang("look.addLuck", luckOf(kind)));
    }
    listen(proxy<LookProxy>().addLuckEffect, [this](Id luck) { gains_.add(lang("look.addLuck", luck)); });

    settings_.at("CheckBox_1").as<CheckBox>().checked(draft_.auto2 == 1);
    settings_.at("CheckBox_2").as<CheckBox>().checked(draft_.auto3 == 1);
    repeatRotateCircle(at("baguaImage"));
    setMark(draft_.ysSet);
    draws([this] { refill(); });
}

void ReliefView::close() {
    // The check keeps a second call during closing from sending the settings again.
    if (!isClosing) setAutoRelief(draft_);
    Dialog::close();
}

void ReliefView::setMark(Id luck) {
    draft_.ysSet = luck;
    settings_.at("luckSetValText").text(toText(luck));
}

void ReliefView::refill() const {
    constexpr double dearerEachTime = 20000;
    const auto& user = sc::user().user;
    at("coinText").text(parseNum(user.coin));
    at("foodText").text(parseNum(user.food));
    at("cashText").text(parseNum(user.cash));
    const Id free = vip::getVipConf().free_zy;
    at("cntText").visible(free > 0).text(lang("look.cntText", user.vip, free));

    const auto& given = sc::xunfang().zhenZai;
    // Gold relief gets dearer with luck: 50 up to 60, 150 from 61 to 80, 250 above.
    const Id luck = sc::xunfang().recover.num, goldPrice = luck <= 60 ? 50 : luck <= 80 ? 150 : 250;
    at("luckText").text(lang("look.dqys", luck));
    showStars(body_);
    gold_.at("price").text(given.used < vip::getVipConf().free_zy ? lang("look.free") : toText(goldPrice));
    // Silver and food share one counter. With none given the price is 20000, after two it is
    // 60000.
    for (const Node& card : {silver_, food_})
        card.at("price").text(toText((static_cast<double>(given.num) + 1) * dearerEachTime));
}

}  // namespace game::look
