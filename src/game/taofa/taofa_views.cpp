/*
 * Draws the camp with its cards of rebels, and describes the sweep, result and ranking dialogs to
 * their shared base classes. The camp reads the chapter and its bands from the last reply, but
 * leaves the cards alone while a fight is on. After a win the nextBo signal lets the old cards
 * fall, and only then are they filled anew. Taps and choices go out as commands, and both result
 * popups send rewardFinish when they close, which starts the next round of drawing.
 */
#include "game/taofa/taofa_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "conf/reward_kinds.h"
#include "conf/taofa.h"
#include "engine/action.h"
#include "game/guide/guide.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "gameui/names.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/rules.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/rankings.h"
#include "gameui/some.h"
#include "gameui/twilight.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::taofa {

// The layout needs a node for each, card1 to card3, as cardAt counts from 1.
static constexpr std::size_t cards = 3;

static TaoFaProxy& expedition() { return proxy<TaoFaProxy>(); }

// ---- the camp

/// What is no item stands as a line of text above the icons.
static void showChances(const Scroll& area, const std::vector<Reward>& chances) {
    const float width = area.size().w;
    const Node sheet = area.content().clear().add(group()), icons = sheet.add(group({width, 0}));
    std::vector<Reward> items;
    float height = 0;
    for (const Reward& chance : some(chances)) {
        if (chance.kind == reward::item) {
            items.push_back(chance);
            continue;
        }
        const Node line = sheet.add(loadBox("taofa/chance")).anchor(0.5f, 1).place(0, -height);
        height += line.text(thingOf(chance).name + "+" + toText(chance.count)).size().h;
    }
    showIcons(icons, items, {.perLine = 2, .glows = true});
    icons.anchor(0.5f, 1).place(0, -height);
    // Never lower than the area, so that a short list hangs from the top: 150 of content in an
    // area of 200 gives 200, and the sheet is placed at that height. A longer one scrolls.
    height = std::max(area.size().h, height + icons.size().h);
    area.contentSize({width, height}).to(0);
    sheet.place(width / 2, height);
}

static void fillCard(const Node& card, const wire::TfLevelInfo& band, const std::vector<Reward>& sure) {
    const auto& rebel = conf().taofaNpc[band.id];
    card.at("window/portrait").image(getNpcHeadUrl(rebel.poto));
    card.at("name").text(rebel.name);
    card.at("soldiers").text(lang("fight.soldier") + parseNum(band.army));
    // Both labels are written each time, since a card is used again for other bands. With a single
    // sure reward, sure2 is emptied and keeps no text from before.
    for (std::size_t i = 0; i < 2; ++i)
        card.at("sure" + toText(i + 1))
            .text(i < sure.size() ? lang("taofa.jiangfen", thingOf(sure[i]).name, sure[i].count) : "");
    showChances(card.at("chances").as<Scroll>(), rewards(band.rwd));
    // The id is copied, because the band belongs to a list that is gone by the time of the tap.
    card.at("fightBtn").onTap([id = band.id] { taoFaFight(id); });
}

TaoFaView::TaoFaView() : Screen("taofa.taofaView", "closeEvent") {
    on("helpEvent", [] { help::showHelp("taofa"); });
    on("rankEvent", showTaoFaRank);
    on("yiJianEvent", showYiJianTaoFa);
    listen(expedition().nextBo, [this] { nextBo(); });
    draws([this] { draw(); });
}

void TaoFaView::close() {
    // Asked before the screen closes, so that it tells where the player was while the camp was
    // still open. The guide goes on only after the closing.
    const bool isInCapital = proxy<player::PlayerProxy>().isInHome == player::capital;
    Screen::close();
    if (isInCapital) guide::goStep();
}

void TaoFaView::draw() const {
    const auto& user = sc::user().user;
    const std::int64_t need = officeOf(user.level).need_exp;
    at("soldiers/value").text(parseNum(user.army));
    // Rounded down, so that 99.6 percent shows as 99 and the bar is not full before the merit
    // suffices.
    at("merit/bar").as<Bar>().percent(std::floor(percent(user.exp, need, 100)));
    at("merit/value").text(outOf(user.exp, need));
    at("force/value").text(parseNum(std::floor(TaoFaProxy::force())));
    // The numbers above may change during a fight, but the beaten bands must still be there for
    // nextBo to let them fall.
    if (!expedition().isFight) showBands();
}

// A gid without a row in the configuration means that no chapter is left: the scene, the sweep
// button and the cards go, the peaceful pictures come, and the ranking button moves to x = 0. With
// a chapter it returns to the place the layout gave it.
void TaoFaView::showBands() const {
    const auto& info = sc::taofa().playInfo;
    const auto* chapter = conf().taofaChaper.find(info.gid);
    at("chapter").visible(chapter).at("number").text(toText(info.gid));
    at("sweepBtn").visible(chapter);
    const Node ranks = at("rankBtn");
    ranks.place(chapter ? ranks.laidOut().place.x : 0, ranks.place().y);
    at("scene").visible(chapter);
    for (const char* peace : {"meadow", "allCleared"}) at(peace).visible(!chapter);
    const auto bands = latest(info.data, &wire::TfLevelInfo::id, cards);
    for (std::size_t i = 0; i < cards; ++i) {
        // Without a chapter no card is filled, even if the reply still names bands. This also
        // keeps chapter->rwd from being read through a null pointer.
        const bool hasBand = chapter && i < bands.size();
        cardAt(i).visible(hasBand);
        if (hasBand) fillCard(cardAt(i), bands[i], rewards(chapter->rwd));
    }
}

// The cards start after 0.15, 0.30 and 0.45 seconds and fall for 0.5 each, so the last one lands
// at 0.95, when the others are down. It alone carries the callback, which puts all of them back
// before draw fills them. Hidden cards run along, so the callback does not depend on how many
// bands there were.
void TaoFaView::nextBo() {
    constexpr double apart = 0.15, falling = 0.5;  // seconds
    const auto bringNext = [this] {
        changeSoftly();
        for (std::size_t i = 0; i < cards; ++i) putBack(cardAt(i));
        draw();
    };
    for (std::size_t i = 0; i < cards; ++i) {
        std::vector fall{engine::wait(apart * static_cast<double>(i + 1)), engine::moveBy(falling, {0, -1500})};
        if (i + 1 == cards) fall.push_back(engine::call(bringNext));
        // A second signal during the fall replaces the run together with its callback, so the next
        // bands are brought once.
        cardAt(i).stopActions().run(engine::inTurn(std::move(fall)));
    }
}

// ---- the sweep

Reach getBoNumData() {
    return reachOf(conf().taofaChaper.rows(), sc::taofa().playInfo.gid, sc::user().user.army, [](const auto& chapter) {
        // The losses grow with the square of the rebels: 1000 of them against a force of 50000
        // cost 1000000 / 50000 * 0.101 = 2.02 soldiers. The cast to double keeps the square from
        // overflowing an integer.
        const auto rebels = static_cast<double>(chapter.army);
        return StageCost{rebels * rebels / TaoFaProxy::force() * 0.101, rebels};  // another order rounds otherwise
    });
}

TaoFaYiJianView::TaoFaYiJianView()
    : SweepPicker({.layout = "taofa.yijianTaoFaView",
                   .reach = getBoNumData,
                   .stock = [] { return sc::user().user.army; },
                   .go = [](const SweepStage& last) { yiJianTaoFa(last.id); }}) {}

// ---- results

TaoFaWinView::TaoFaWinView(const std::vector<Reward>& spoils, Id chapters)
    : ResultPopup({.layout = "taofa.taofaWin",
                   .lines = {lang("taofa.chenggongtaofa", chapters)},
                   .who = ownOutcome(true),
                   .rewards = spoils,
                   .details = true,
                   .blocks = true,
                   .twice = false,
                   .closed = rewardFinish}) {}

TaoFaFailView::TaoFaFailView()
    : ResultPopup({.layout = "taofa.taofaFail",
                   .lines = {lang("taofa.failUrge")},
                   .who = ownOutcome(false),
                   .closed = rewardFinish}) {}

// ---- the ranking

static std::vector<RankRow> commanders() {
    auto rows = officialRows(sc::taofa().scoreRank);
    // Stable, so that rows with the same place keep the order in which they came.
    std::ranges::stable_sort(rows, {}, &RankRow::place);
    return rows;
}

static OwnLine ownPlace() {
    const auto& own = sc::taofa().myRand;
    return {lang("rank.nicheng") + sc::user().user.name, placeOrUnranked(own.rid), lang("taofa.score", own.score)};
}

TaoFaRankView::TaoFaRankView()
    : RankScreen({.layout = "taofa.rankView",
                  .tabs = {{.list = {.rows = commanders, .stripe = Stripe::none, .tint = true},
                            .own = ownPlace,
                            .ownLive = false}}}) {}

}  // namespace game::taofa
