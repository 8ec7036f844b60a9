/*
 * Draws the prison as a strip of cells with the current prisoner on stage, and plays his
 * punishment. A tap sends punish; the granted answer comes back as doAction, which runs a timed
 * scene and ends in recover(), where the next prisoner may be announced. What is drawn comes from
 * CellProxy and the prisoner table, while onStage_ remembers whom draw() has shown last, so that
 * the scene can still show the one who was hit. The two dialogs at the end describe a single
 * prisoner.
 */
#include "game/cell/cell_views.h"
#include <algorithm>
#include <numeric>
#include "conf/conf.h"
#include "conf/pve.h"
#include "engine/action.h"
#include "gameui/alternate_layouts.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sornmvc/format.h"

namespace game::cell {

constexpr ArtPaths getNum23IconUrl{"figure/23/*.png"};                    // prisoner number picture
constexpr ArtPaths getPriImgUrl{"extraHuman/criminal/human*c.png"};       // prisoner
constexpr ArtPaths getPriHitedImgUrl{"extraHuman/criminal/human*d.png"};  // prisoner being beaten
constexpr ArtPaths getNpcNameImgUrl{"plat/naccompellation1/*.png"};       // non-player name, red
constexpr ArtPaths getNpcName2ImgUrl{"plat/npccompellation/*.png"};       // non-player name, green

/// Without a row the layout's own picture stays.
static void drawArt(const Node& image, ArtPaths paths, Id art) {
    if (art != 0) image.image(paths(art));
}

// ---- the prison

static void fillSlot(const Node& box, Id id) {
    // Prisoners are dealt with in order, so the number is enough: with nowId() at 3, cells 1 and 2
    // are finished, 3 is the current one and 4 still waits.
    const bool isFinished = id != 0 && id < CellProxy::nowId();
    // A box is filled again at later draws. Without the reset, the frame of a former current
    // prisoner would go on pulsing, or stay at the size it had just reached.
    const Node frame = box.at("frame").stopActions().scale(1), head = frame.at("head");
    head.visible(id != 0).grey(isFinished);
    if (id != 0) drawArt(head, getNpcHeadUrl, conf().prisoner[id].index);
    frame.at("xImage").visible(isFinished);
    frame.at("vacant").visible(id == 0);
    if (id != 0 && id == CellProxy::nowId()) repeatScale2(frame);
    frame.onTap([id] {
        if (id != 0) showCellDetailView(id);
    });
}

CellView::CellView() : Screen("cell.cell"), strip_(*this, "ListView", "cell/cell1", fillSlot) {
    on("checkEvent", [this](const ControlEvent& event) { isOneKey_ = event.checked; });
    // The flag becomes the type of the command: false is 0, a single blow, and true is 1, the one
    // key.
    on("punishEvent", [this] { punish(isOneKey_); });
    listen(proxy<CellProxy>().doAction, [this] { doAction(); });

    at("oneKey/Text_4").text(lang(milder("check.check4")));
    hint_.image("assetsRes/res/hint/" + milder("hint75") + ".png");
    repeatUpAndDown(hint_);
    draws([this] { draw(); });
    // Leaves two cells in view before the current one: prisoner 8 is in row 7 and the strip goes
    // to row 5. For the first three the result is row 0. The upper bound needs a strip that has
    // rows, which draw() gives it.
    strip_.toRow(std::clamp<Id>(CellProxy::nowId() - 3, 0, std::ssize(strip_.data()) - 1));
}

// The numbers of the open cells, filled up with 0 for vacant ones. With 4 open it gives 1, 2, 3, 4
// and six zeros; with 12 open it gives twelve numbers and no vacant cell. The clamp keeps the
// numbers within the length of the prisoner table.
static std::vector<Id> slots() {
    constexpr std::size_t fewest = 10;
    const Id open = std::clamp<Id>(CellProxy::prisonerCnt(), 0, std::ssize(conf().prisoner.rows()));
    std::vector<Id> all(std::max<std::size_t>(open, fewest));
    std::iota(all.begin(), all.begin() + open, 1);
    return all;
}

void CellView::draw() {
    constexpr Id oneKeyFrom = 4;  // open prisoners
    const bool hasOneKey = CellProxy::prisonerCnt() >= oneKeyFrom;
    at("oneKey").visible(hasOneKey);
    at("Text_1").text(lang(hasOneKey ? "cell.descText" : milder("cell.descText2")));

    strip_.show(slots());
    const auto& prestige = sc::laofang().mingwang;
    at("ccmwText").text(lang("cell.dmw", prestige.eday));
    at("curmwValText").text(outOf(prestige.mw, prestige.maxmw));
    // When all are finished nowId() is one too high, so the smaller number is shown: 5 of 5 and
    // not 6 of 5.
    at("cntText").text(outOf(std::min(CellProxy::nowId(), CellProxy::prisonerCnt()), CellProxy::prisonerCnt()));
    const bool isOccupied = !CellProxy::areAllFinished();
    // The exchange also notes who is on stage now, for doAction(). If onStage_ was 0, nobody has
    // been shown before and the parts are switched at once instead of fading.
    const bool wasOccupied = std::exchange(onStage_, CellProxy::nowId()) != 0;
    for (const Node& part : {hint_, nameFrame_}) part.visible(isOccupied);
    for (const Node& part : {prisoner_, at("hpImage"), at("Image_5")}) {
        // The other branch undoes a fade: it stops what is running and restores the opacity, or a
        // new prisoner could stay invisible.
        if (wasOccupied && !isOccupied)
            part.run(engine::inTurn({engine::fadeOut(0.25), engine::hide()}));  // he is led away
        else part.stopActions().opacity(255).visible(isOccupied);
    }
    prisoner_.at("touchLayer").touchable(isOccupied);
    at("finished").visible(!isOccupied);
    // Past the last open prisoner there may be no row to look up.
    if (isOccupied) showPrisoner(conf().prisoner[CellProxy::nowId()]);
}

void CellView::showPrisoner(const row::Prisoner& row) const {
    drawArt(nameFrame_.at("nameImage"), getNpcNameImgUrl, row.name_photo);
    drawArt(prisoner_, getPriImgUrl, row.priv_id);
    const Node bar = at("hpImage").visible(row.max_cf > 0);
    // A row without a maximum has no bar, and the share could not be worked out from it.
    if (row.max_cf <= 0) return;
    const auto most = static_cast<double>(row.max_cf);
    // The bar counts down: with max_cf 8 and 2 hits, 6 of 8 are left.
    const double share = hpPercent(most - static_cast<double>(CellProxy::hitCnt()), most);
    bar.at("bar").as<Bar>().percent(share);
    bar.at("hpText").text(lang("cell.hpText", share));
}

// The scene of one granted punishment. Hint and name fade out, the beaten picture comes with the
// sound and the calm one with the awards, and recover() ends it. The single blow has a smaller
// animation and a plea; the one key has no plea.
void CellView::doAction() {
    constexpr const char* pleas[] = {"知法犯法 ， 我是个罪人。", "悔不当初啊，我一定好好改造。",
                                     "大人饶命 ，我一定痛改前非！", "我一定悔过自新，重新做人！",
                                     "得家财万贯，如今也是镜花水月。"};
    // The hint bobs without end, so that has to stop before it fades; recover() starts it again.
    for (const Node& part : {hint_, nameFrame_}) part.stopActions().run(engine::fadeOut(0.15));
    prisoner_.at("touchLayer").touchable(false);
    at("da").scale(isOneKey_ ? 1.1f : 0.8f).as<Animation>().play(0, Animation::Times::once).speed(0.8f);
    if (!isOneKey_) say(plea_, anyOf(pleas), {.in = 0.1, .hold = 1.4, .out = 0.15});

    const auto* row = conf().prisoner.find(onStage_);  // the reply may have brought the next one
    // Taken by value for the steps below, which run after this function has returned. With no row
    // it is 0, and drawArt() then leaves the picture alone.
    const Id art = row ? row->priv_id : 0;
    play(*this, {{0.4, [=, this] { drawArt(prisoner_, getPriHitedImgUrl, art); }},
                 {0.4, punishSound},
                 {0.6, [=, this] { drawArt(prisoner_, getPriImgUrl, art); }},
                 {0.6, floatAwards, Keep::onTime},
                 {0.7, [this] { recover(); }}});
}

void CellView::recover() {
    for (const Node& part : {nameFrame_, hint_}) part.run(engine::fadeIn(0.25));
    // The bobbing was stopped at some point on its way, so the hint is put back first; otherwise
    // it would drift a little with each punishment.
    repeatUpAndDown(putBack(hint_));
    // This opens something only if the current prisoner has not been hit yet, that is, after a
    // change of prisoner. After a blow that leaves the same one on stage nothing happens.
    showPrisonerView();
}

// ---- one prisoner

CellDetailView::CellDetailView(Id id) : Dialog("cell.cell2") {
    // The id must have a row. fillSlot() opens this dialog only for cells that are not vacant.
    const auto& row = conf().prisoner[id];
    drawArt(at("prisonerImage"), getNpcBodyUrl, row.poto);
    at("nameText").text(row.name);
    at("levelText").text("(" + row.post + ")");
    at("consumeText").text(lang(milder("cell.conText"), row.need_sw));
    at("maxText").text(lang(milder("cell.maxText"), row.max_cf));
    at("gainText").text(row.comm);
}

PrisonerView::PrisonerView(Id id, bool isCaught) : Dialog("cell.cell3") {
    const auto& row = conf().prisoner[id];
    const Node content = at("contentPanel");
    // One layout serves both occasions, and exactly one of the two headings is visible: the banner
    // for a fresh catch, the numbered title when he is brought in.
    const Node banner = content.at("catchNode").visible(isCaught), title = content.at("imgTitlebg").visible(!isCaught);
    drawArt(content.at("prisonerImage"), getNpcBodyUrl, row.poto);
    drawArt(banner.at("nameImg"), getNpcName2ImgUrl, row.id);
    drawArt(title.at("titleImage"), getNum23IconUrl, row.id);
    // Both get the text, as the hidden one does no harm and the choice is made only once, above.
    for (const Node& words : {title.at("descText"), banner.at("whyText")})
        words.text(lang("cell.escortDesc", row.name, row.post));
    moveDownAndFadeIn(content);
}

}  // namespace game::cell
