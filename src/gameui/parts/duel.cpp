/*
 * Shows one duellist and his health. `enter` must come first, as it sets the full value against
 * which `fallTo` measures the bar; both keep the numbers, move the bars and then rewrite the text.
 */
#include "gameui/parts/duel.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/hero.h"
#include "engine/action.h"
#include "gameui/dress.h"
#include "gameui/parts/hp_bars.h"
#include "gameui/parts/rules.h"

DuelSide::DuelSide(const Node& place, bool showsFull)
    : place_(place), figure_(place.find("servantImg")), hpBars_(place.find("hp")), showsFull_(showsFull) {}

void DuelSide::enter(const Duellist& duellist) {
    if (conf().hero.find(duellist.servant)) setServantImg(figure_, duellist.servant, duellist.dress);
    feel(figure_, "");  // he may have won the last one
    place_.find("name").text(duellist.name);
    place_.find("detail").text(duellist.detail);
    hp_ = duellist.hp;
    full_ = duellist.full;
    showHp(hpBars_, percent(hp_, full_));
    writeHp();
}

void DuelSide::fallTo(std::int64_t hp) {
    // Takes what is left, not the damage: after a blow of 300 at 200 the caller may pass -100, and
    // 0 is kept.
    hp_ = std::max<std::int64_t>(0, hp);
    hitHp(hpBars_, percent(hp_, full_));
    writeHp();
}

void flush(const Node& figure) {
    figure.run(engine::inTurn({engine::tintTo(0.3, 255, 0, 0), engine::tintTo(0.3, 255, 255, 255)}));
}

// The `::` is needed: the bare name would find this method, which takes no figure.
void DuelSide::flush() const { ::flush(figure_); }

void DuelSide::writeHp() const { place_.find("hpText").text(toText(hp_) + (showsFull_ ? "/" + toText(full_) : "")); }
