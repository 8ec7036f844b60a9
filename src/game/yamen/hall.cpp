// The state and the commands of a hall.
#include <algorithm>
#include "conf/conf.h"
#include "cs/kuayamen.h"
#include "cs/yamen.h"
#include "game/activity/activity.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "game/yamen/hall_views.h"
#include "gameui/names.h"
#include "sornmvc/process.h"

namespace game::yamen {

// The shop list itself carries the purchase: one entry of type 1 is enough, and no flag is kept
// here.
bool HallProxy::isBuy() const { return findBy(state.fight.shop, &wire::YaMenAddShop::type, 1) != nullptr; }

// Works on a copy, so the server's order in the state stays as it came.
std::vector<wire::ItemInfo> HallProxy::cards() const {
    auto faces = state.win.rwd.jiade;  // the server names the won one first
    // With card 3 tapped, the first and third faces change places and the won one lies third. A
    // seletid of 0 or 1 leaves the order alone, and so does one beyond the number of faces, which
    // would index past the end.
    if (seletid > 1 && seletid <= std::ssize(faces)) std::swap(faces.front(), faces[seletid - 1]);
    return faces;
}

// Sorts a copy. Kills of the same second keep the order in which the state holds them, so rows
// don't jump between two redraws.
std::vector<wire::Yamen20log> HallProxy::killLog() const {
    auto kills = state.kill20log;
    std::ranges::stable_sort(kills, std::greater(), &wire::Yamen20log::ktime);
    return kills;
}

std::string HallProxy::serverOf(Id uid) const {
    // Empty in a hall of one server, so callers can put it before a name without asking which hall
    // they are in.
    return isCross ? lang("crossyamen.area_id", player::PlayerProxy::getArea(uid)) : "";
}

bool HallProxy::isHideShop() const { return process().store.flag(hideShopKey); }

void HallProxy::setHideShop(bool hide) const { process().store.set(hideShopKey, hide ? 1 : 0); }

// ---- words

std::string deedOf(Id ftype, Id win, Id servant) {
    // Indexed by ftype, then by win. The second row runs backwards: ftype 1 with win 0 gives mt4,
    // with win 1 mt3.
    constexpr const char* keys[2][2] = {{"yamen.mt1", "yamen.mt2"}, {"yamen.mt4", "yamen.mt3"}};
    const auto isFlag = [](Id value) { return value == 0 || value == 1; };
    // Both values are tested before they index the table, since anything but 0 and 1 would read
    // outside it.
    return isFlag(ftype) && isFlag(win) ? lang(keys[ftype][win], servantName(servant)) : "";
}

// The result still holds its colour codes and must go through formatRichText before it is shown,
// as writeLight does. The "#H" is written even when the streak is empty.
std::string killText(const wire::Yamen20log& kill, char loser, const std::string& streak) {
    return deedOf(kill.ftype, kill.win, kill.hid) + '#' + loser + asTyped(kill.fuser.name) + "#n" +
           lang("yamen.mt5", kill.kill) + "#H" + streak + "#n" + (kill.ftype == 1 ? lang("yamen.mt6") : "");
}

void writeLight(const Node& box, std::string_view coded) {
    createRichText(box, formatRichText(coded, 24, {255, 255, 255}));
}

std::string hpShare(std::int64_t hp, std::int64_t full) {
    // Counts in ten-thousandths and cuts the rest: 2 of 3 gives 20000 / 3 = 6666, shown as 66.66%.
    // The product is taken in 128 bits because large hit points times 10000 may not fit in 64. A
    // full value of 0 or less gives 0 instead of a division by zero.
    const auto parts = full > 0 ? static_cast<__int128_t>(hp) * 10000 / full : 0;
    return toText(static_cast<double>(parts) / 100) + "%";
}

// ---- commands

/// Both halls take the same actions, each in its own section.
static cs::Request ask(const HallProxy& hall, cs::Action action) {
    // Only what stands before the first dot is replaced: with the section "kuayamen", a name like
    // "yamen.fight" would turn into "kuayamen.fight". A name without a dot would be replaced
    // whole. The action is a copy, so the caller's keeps its name.
    action.name.replace(0, action.name.find('.'), hall.section);
    return newCS(action);
}

// A servant who asks leave gets the "see" dialog and nothing else. In other stages the choice of
// enemies opens, and a card still to be turned is shown after it.
static void clickHero(HallProxy& hall) {
    if (hall.state.info.state == asksLeave) return hall.seeView.show("see");
    hall.chooseView.show();
    if (hall.isCardDue()) hall.awardView.show();
}

static void seladd(HallProxy& hall, Id buff) {
    const auto buy = [&hall, buff] {
        ask(hall, cs::yamen::seladd{.id = buff}).then([&hall] { hall.upShopView(); }).send();
    };
    constexpr Id healing[] = {4, 7, 10};
    const auto& fight = hall.state.fight;
    const auto* offer = findById(fight.shop, buff);
    // An unknown buff counts as not healing, so the test below never reads a null offer, and the
    // request goes out without a question.
    const bool heals = offer && std::ranges::count(healing, buff) > 0;
    // The buff adds a percentage of the present hit points. With 90 of 100 and an add of 10, 90 *
    // 110 = 9900 stays within 10000 and it is bought at once; with 95, 10450 goes over and the
    // player is asked first.
    if (!heals || fight.hp * (100.0 + offer->add) <= fight.hpmax * 100.0) return buy();
    popup(lang("yamen.bloodOver"), sureOrCancel(buy));
}

static void fight(HallProxy& hall, Id enemy) {
    // The card comes before the next fight; the enemy chosen here is dropped and has to be tapped
    // again.
    if (hall.isCardDue()) return hall.awardView.show();
    // hall.over is emptied for each fight, since checkPopup reads it and must not find the end of
    // an earlier sortie there. The binding on win.over in addSortie fills it again.
    const auto go = [&hall, enemy] {
        ask(hall, cs::yamen::fight{.id = enemy})
            .take(hall.state.win)
            .before([&hall] { hall.over = {}; })
            .then(hall.showFightView)
            .send();
    };
    // A bought buff ends the test before the flag is touched, so the question stays in reserve.
    // Otherwise the flag falls as the question is put, whatever the answer, and later fights start
    // unasked.
    if (hall.isBuy() || !std::exchange(hall.isTipBuyAttr, false)) return go();
    popup(lang("yamen.sure"), sureOrCancel(go));
}

// Reads the result that fight() took into the state. A win other than 0 or 1 opens neither dialog.
static void checkWinOrFailed(HallProxy& hall) {
    if (hall.state.win.fight.win == 1) hall.winView.show();
    if (hall.state.win.fight.win == 0) hall.failedView.show();
}

// Decides what follows a result. A due card goes first and ends the call; AwardView calls this
// again when it closes, and only then do the end of the sortie or the shop get their turn.
static void checkPopup(HallProxy& hall) {
    if (hall.isCardDue()) return hall.awardView.show();
    hall.fightView.hide();
    if (hall.over.isover == 1) {
        hall.chooseView.hide();
        hall.seeView.show("over");
    } else if (hall.isOpen() && !hall.isHideShop()) {
        hall.shopView.show();
    }
}

static void getrwd(HallProxy& hall, Id card) {
    // Set before the request goes out, because upAwardView asks cards() and that puts the won face
    // at this number.
    hall.seletid = card;
    ask(hall, cs::yamen::getrwd()).take(hall.state.win).then([&hall] { hall.upAwardView(); }).send();
}

static void showOneKeyConfirm(HallProxy& hall) {
    constexpr Id lastHours = 7200;  // seconds
    if (sc::user().user.vip < oneKeyVip) return tip(lang("yamen.Tip9"));
    const Id left = activity::entryOf(hall.race).eTime - process().clock.second();
    // Exactly 7200 seconds left is already refused, 7201 is not. With 0 or less the event's end
    // has passed and the dialog opens.
    if (left > 0 && left <= lastHours) return tip(lang("yamen.Tip10"));
    hall.oneKeyConfirm.show();
}

static void oneKeyPlay(HallProxy& hall) {
    const auto tell = [&hall](const wire::YamenOnekey& sortie) {
        if (sortie.kill == 0) hall.oneKeyFailed.show();
        else hall.oneKeyWin.show();
    };
    // The result dialogs take the servant from hall.over, which is bound to win.over, so win is
    // taken along with onekey.
    ask(hall, cs::yamen::oneKeyPlay()).take(hall.state.win).take(hall.state.onekey, tell).send();
}

/// The servant goes out at once, and the dialogs through which he was sent close.
static void sendOut(HallProxy& hall, const cs::Action& action, Signal<>& closeLog) {
    const auto begin = [&hall, &closeLog] {
        hall.clickHero();
        closeLog();
        hall.closeServantView();
    };
    ask(hall, action).then(begin).send();
}

// The player's own hall also sends the time of the entry among the enemies; the request between
// servers goes by servant and opponent alone.
static void takeRevenge(HallProxy& hall, Id servant, const Target& enemy) {
    if (hall.isCross) sendOut(hall, cs::kuayamen::fuchou{.hid = servant, .fuid = enemy.uid}, hall.closeMesView);
    else sendOut(hall, cs::yamen::fuchou{.hid = servant, .fuid = enemy.uid, .time = enemy.time}, hall.closeMesView);
}

// The closures hold the hall by reference, so it must outlive the package. After chushi the
// command clickHero runs again and chooses the dialog by the stage that then holds.
static void addSortie(Package& package, HallProxy& hall) {
    package.command(hall.clickHero, [&hall] { clickHero(hall); });
    package.command(hall.pizhun,
                    [&hall] { ask(hall, cs::yamen::pizun()).then([&hall] { hall.chooseView.show(); }).send(); });
    package.command(hall.chushi, [&hall] { ask(hall, cs::yamen::chushi()).then(hall.clickHero).send(); });
    package.command(hall.showShopView, hall.shopView);
    package.command(hall.seladd, [&hall](Id buff) { seladd(hall, buff); });
    package.command(hall.fight, [&hall](Id enemy) { fight(hall, enemy); });
    package.command(hall.showFightView, hall.fightView);
    package.command(hall.checkWinOrFailed, [&hall] { checkWinOrFailed(hall); });
    package.command(hall.checkPopup, [&hall] { checkPopup(hall); });
    package.command(hall.getrwd, [&hall](Id card) { getrwd(hall, card); });
    package.command(hall.showOneKeyConfirm, [&hall] { showOneKeyConfirm(hall); });
    package.command(hall.oneKeyPlay, [&hall] { oneKeyPlay(hall); });
    package.command(hall.oneKeyOver, [&hall] { hall.chooseView.hide(); });
    package.bind(hall.state.info, [](const auto& info) { proxy<time::TimeProxy>().checkTime(info.cd); });
    package.bind(hall.state.win.over, [&hall](const auto& over) { hall.over = over; });
}

// The hall between servers opens its log at the defence tab whatever tab was asked for. Each
// sortie closes the dialog it began in: a challenge the kill log, revenge and chase the messages.
static void addLogs(Package& package, HallProxy& hall) {
    package.command(hall.showMesView, [&hall](Id tab) { hall.mesView.show(hall.isCross ? defenceTab : tab); });
    package.command(hall.showMoreView, hall.moreView);
    package.command(hall.getMoreHistory, [&hall](Id kill) { ask(hall, cs::yamen::yamenhistory{.id = kill}).send(); });
    package.command(hall.find, [&hall](const std::string& uid) {
        ask(hall, cs::yamen::findzhuisha{.fuid = uid})
            .take(hall.state.zhuisha)
            .end([&hall] { hall.upBox3(); })  // refused, too: whoever was found before is forgotten
            .send();
    });
    package.command(hall.showServantView, hall.servantView);
    package.command(hall.tiaozhan, [&hall](Id servant, const Target& killer) {
        sendOut(hall, cs::yamen::tiaozhan{.hid = servant, .fuid = killer.uid, .id = killer.logId}, hall.closeMoreView);
    });
    package.command(hall.fuchou, [&hall](Id servant, const Target& enemy) { takeRevenge(hall, servant, enemy); });
    package.command(hall.zhuisha, [&hall](Id servant, const Target& found) {
        sendOut(hall, cs::yamen::zhuisha{.hid = servant, .fuid = found.uid}, hall.closeMesView);
    });
}

void addHall(Package& package, HallProxy& hall) {
    addSortieViews(hall);
    addFightViews(hall);
    addResultViews(hall);
    addLogViews(hall);
    addSortie(package, hall);
    addLogs(package, hall);
}

}  // namespace game::yamen
