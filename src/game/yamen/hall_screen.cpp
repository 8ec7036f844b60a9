/*
 * Draws the main screen of a hall from the proxy's state and turns taps into its commands. The
 * constructor wires the events and starts the lasting effects and the countdown; its redraw
 * closure then brings the board or the servant up to date, and after that the latest kill. The
 * stage in state.info chooses between board and servant, and showNotice and showServant each hide
 * what the other shows. The screen keeps only a reference to the proxy, which must outlive it.
 */
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/servant/servant.h"
#include "game/yamen/hall_views.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"

namespace game::yamen {

HallScreen::HallScreen(HallProxy& hall) : Screen(hall.layout("yamenView")), hall_(hall) {
    on("ruleEvent", [] { help::showHelp("yamen"); });
    on("mesEvent", [&hall] { hall.showMesView(defenceTab); });
    on("moreEvent", hall.showMoreView);
    on("heroEvent", hall.clickHero);
    on("clickTimeImg", [&hall] {
        // The board is up in other stages too, but only here may a tap offer to spend a token.
        if (hall.state.info.state == needsEnvoy)
            bag::thingSure(envoyToken, lang("yamen.usecsl"), always(1), hall.chushi);
    });
    repeScale(at("timeImg"), {.x = 1.1f, .y = 1.1f});
    repeatUpAndDown(find("jtImg"), 0.8, 8);
    at("btnRankBg").visible(config().appHide != "1");
    countDown(at("timeImg/cool/timeText"),
              {.end = [&hall] { return hall.state.info.cd.next; }, .key = "yamen.cooling", .over = ""});
    draws([this] {
        upYamenView();
        upKill();
    });
}

void HallScreen::upYamenView() const {
    const auto& info = hall_.state.info;
    const Id fighter = hall_.state.fight.hid;
    if (!hall_.isOpen()) return showNotice("");
    switch (info.state) {
        case idle:
            return showNotice("");
        case cooling:
            // The wish to hide the shop ends with the cooling, so checkPopup can offer it again in
            // the next sortie.
            hall_.setHideShop(false);
            return showNotice("cool");
        case asksLeave:
            return showServant(info.qhid,
                               lang("yamen.drmx") + "#I" + servantName(info.qhid) + "#n" + lang("yamen.qlcj"));
        case needsEnvoy:
            at("timeImg/csnone/cntText").text("(" + outOf(info.chunum, info.chumax) + ")");
            return showNotice("csnone");
        case noEnvoys:
            return showNotice("noaj");
        default:
            // Without a fighter, or at an unlisted stage, the screen stays as it was last drawn.
            if (info.state >= firstFight && info.state <= lastFight && fighter != 0)
                showServant(fighter, lang("yamen.type" + toText(info.state)));
    }
}

void HallScreen::showNotice(std::string_view notice) const {
    at("gHero").visible(false);
    // An empty notice hides the whole board; otherwise just the part of that name shows.
    const Node board = at("timeImg").visible(!notice.empty());
    for (const std::string_view name : {"cool", "csnone", "noaj"}) board.at(name).visible(name == notice);
}

void HallScreen::showServant(Id servant, const std::string& words) const {
    at("timeImg").visible(false);
    const Node place = at("gHero").visible(true);
    setServantImg(place.at("hero"), servant, servant::getCurrentDressedSkin(servant));
    writeLight(place.find("cjText"), words);
}

void HallScreen::upKill() const {
    const auto kills = hall_.killLog();
    if (kills.empty()) return;
    at("ticker/empty").visible(false);
    const auto& kill = kills.front();
    // A streak of 3 is enough, and it is told only between servers.
    const bool hasStreak = hall_.isCross && kill.lkill >= longStreak;
    writeLight(at("ticker/Panel"), killText(kill, 'F') + (hasStreak ? "#H" + lang("yamen.mt7", kill.lkill) : ""));
    at("ticker/nameText").text(hall_.serverOf(kill.user.uid) + kill.user.name);
}

}  // namespace game::yamen
