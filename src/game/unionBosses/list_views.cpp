// The list of the bosses, and what it costs to open one.
#include <algorithm>
#include "conf/reward_kinds.h"
#include "engine/action.h"
#include "game/union/union.h"
#include "game/unionBosses/unionBosses_views.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/parts/countdown.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/tabs.h"
#include "sc/player.h"

namespace game::unionBosses {

constexpr ArtPaths getUnionBossImgUrl{"stage/union/unionboss/boss*.png"};  // union boss

using union_::changeStrip, union_::ownUnion;

namespace {

using BossRow = row::UnionBoss;

// While this holds, gold spent on bosses is bounded by what goldLeftToday gives, and priceOf, the
// note in the list and the rest shown in the opening dialog all follow it.
bool hasDailyCap() { return isSwitchedOn("isClubLimitLowNo"); }
const wire::SbossInfo* recordOf(Id boss) { return findById(sc::club().bossInfo, boss); }

// A boss without a record has not been opened yet, so he is not gone. The scroll in showTab
// therefore stops at him just as at a living one.
bool isGone(const BossRow& boss) {
    const auto* record = recordOf(boss.id);
    return record && (record->type == killed || record->type == escaped);
}

// Runs after fillBoss has put in its defaults and overwrites them. The bar follows the health in
// either case, while a killed or escaped boss gets a word in place of the percentage.
void showRecord(const Node& box, const BossRow& boss, const wire::SbossInfo& record) {
    const double left = healthLeft(record.hp, boss.hp);
    box.at("hpBar").as<Bar>().percent(left);
    box.at("hpText").text(record.type == killed    ? lang("union.killed")
                          : record.type == escaped ? lang("union.scaped")
                                                   : toText(left) + "%");
    countDown(box.at("time"), {.end = fixedEnd(record.ltime.next), .key = "union.endcool", .over = ""});
}

// Without a record only the open button shows. A boss who is there has enter and rank, a killed
// one has look and perhaps reopen, and an escaped one has none of the five. Each part is set for
// both outcomes, so a box that is filled again keeps nothing of its former state.
void fillBoss(const Node& box, const BossRow& boss) {
    using namespace engine;
    const auto* record = recordOf(boss.id);
    const bool isKilled = record && record->type == killed, isAlive = record && record->type == alive;
    const bool isThere = record && !isGone(boss);
    box.at("name").text(boss.name);
    box.at("gongxian").text(lang("union.allgx", boss.fund));
    box.at("exp").text(lang("union.unionexp", boss.exp));
    box.at("cave/boss").image(getUnionBossImgUrl(boss.id)).grey(isGone(boss));
    box.at("openBtn").visible(!record);
    box.at("enterBtn").visible(isThere);
    box.at("rankBtn").visible(isThere);
    box.at("lookBtn").visible(isKilled);
    box.at("reOpenBtn").visible(isKilled && mayReopen(boss.id));
    box.at("time").visible(record && record->hp > 0);
    box.at("cave/Image_15_0").visible(isAlive);
    // The old loop is stopped first, since a refill would otherwise start a second one on top of
    // it. One turn takes 0.8 + 1 + 0.8 = 2.6 seconds, and opacity 0 lets it begin dark.
    const Node glow = box.at("cave/Image_2").stopActions().visible(isAlive).opacity(0);
    if (isAlive) glow.run(forever(inTurn({fadeIn(0.8), wait(1), fadeOut(0.8)})));
    box.at("hpBar").as<Bar>().percent(100);
    box.at("hpText").text("");
    if (record) showRecord(box, boss, *record);
}

// The menu needs the health from the record, so a boss who has not been opened is ignored.
// hasBossDie is cleared here because a kill from an earlier fight would otherwise still be set
// when this one begins.
void enterBoss(const BossRow& boss) {
    const auto* record = recordOf(boss.id);
    if (!record) return;
    unionCopyView.hide();
    proxy<UnionBossesProxy>().hasBossDie = false;
    unionFightMenu.show(boss.id, record->hp);
    changeStrip(union_::bossLog);
    union_::requestFightInfo(boss.id);
}

void reopen(const BossRow& boss) { unionCopyOpenView1.show(boss.id); }

// The tip waits for the answer and then looks for the boss in the club data, so it depends on his
// being there and not on the request having been sent.
void openElite() {
    requestOpenEliteBoss(eliteBoss, withFund, [] {
        if (isOpenHd(eliteBoss)) tip(lang("union.EliteopenSuc"));
    });
}

void enterElite() {
    unionCopyView.hide();
    unionEliteFightView.show();
    changeStrip(union_::eliteLog);
    union_::requestEliteFightInfo(eliteBoss);
}

// Gives no end while the elite boss is absent. The countdown receives the function itself, so the
// constructor does not fix an end that may not exist yet.
std::optional<std::int64_t> endOfElite() {
    const auto* boss = findById(sc::club().bigBossInfo, eliteBoss);
    return boss ? std::optional(boss->ltime.next) : std::nullopt;
}

// One dialog holds both the list of ordinary bosses and the box of the elite boss, and the tabs
// switch between them. Rows report through bosses_, the elite box through the dialog, which is why
// both can use the names openEvent and enterEvent.
class UnionCopyView : public Dialog {
public:
    explicit UnionCopyView(int tab);

private:
    void showTab(int tab);
    void refill();
    void dropStone();

    const Node elite_ = at("box");
    List<BossRow> bosses_{*this, "ListView_1", "union/union16", fillBoss};
    TabFM tabs_{};
    // Flips between 1 and 2 as 3 - stone_. Starting from 2, the first tick plays luoshi1, the next
    // luoshi2.
    int stone_ = 2;  // that fell last
};

UnionCopyView::UnionCopyView(int tab) : Dialog("union.union15") {
    bosses_.on("openEvent", [](const BossRow& boss) { unionCopyOpenView.show(boss.id); });
    bosses_.on("enterEvent", enterBoss);
    bosses_.on("rankEvent", [](const BossRow& boss) { requestFightRank(boss.id, boss.exp); });
    bosses_.on("reOpenEvent", reopen);
    on("openEvent", [] { showEliteDialog(openElite); });
    on("enterEvent", enterElite);
    draws([this] { refill(); });
    countDown(elite_.at("timetxt"), {.end = endOfElite, .key = "union.Elitetime", .over = ""});
    elite_.every(1, [this] { dropStone(); });

    tabs_.addBtn(at("cBtn"), at("ListView_1"));
    tabs_.addBtn(at("sBtn"), elite_);
    tabs_.onCut([this](int number) { showTab(number); });
    // Comes after onCut, so that showTab is already in place when the first tab is chosen. Any
    // number other than 2 leads to tab 1.
    tabs_.cut(tab == 2 ? 2 : 1);
}

void UnionCopyView::showTab(int tab) {
    const bool isElite = tab == 2;
    at("Text_22").text(lang(isElite ? "union.elitelog2" : "union.elitelog1"));
    at("note").text(lang(isElite ? "union.elitelog3" : "banhui.desc2"));
    const auto& all = bosses_.data();
    // Goes to the first boss who is not gone: if the first two rows are killed and the third is
    // alive, the index is 2. When all are gone, the index equals the number of rows.
    if (!isElite) bosses_.toRow(static_cast<std::size_t>(std::ranges::find_if_not(all, isGone) - all.begin()));
}

void UnionCopyView::refill() {
    bosses_.show(bossesInReach());
    at("sBtn").visible(getEliteIsOpen());
    at("note").visible(hasDailyCap());
    // The two groups of nodes below exclude each other: what belongs to a running elite fight, and
    // what belongs to opening one.
    const bool isOpen = isOpenHd(eliteBoss);
    for (const char* name : {"enter", "timetxt", "cave/Panel"}) elite_.at(name).visible(isOpen);
    for (const char* name : {"open", "costtxt"}) elite_.at(name).visible(!isOpen);
    elite_.at("Text_8").text(lang(isSwitchedOn("clubBigBossPost") ? "union.Elitelang2" : "union.Elitelang1"));
}

void UnionCopyView::dropStone() {
    stone_ = 3 - stone_;
    if (elite_.visible())
        elite_.find("luoshi" + toText(stone_)).as<Animation>().play("luoshi3", Animation::Times::once);
}

// ---- opening one

/// Below the daily cap.
Id goldLeftToday() { return std::max<Id>(0, union_::getUnionConf(ownUnion().level).maxLimit - ownUnion().money); }

/// In gold. Others may open and kill him meanwhile, and then it is another one.
Id priceOf(Id boss) {
    const auto* record = recordOf(boss);
    // A price in the record goes before the one in the table; a missing record or a 0 in it falls
    // back to payDia.
    const Id price = record && record->money != 0 ? record->money : conf().unionBoss[boss].payDia;
    // With the cap on, a price of 500 with 300 left today becomes 300.
    return hasDailyCap() ? std::min(price, goldLeftToday()) : price;
}

// Offers payment in gold alone and is also the base of the dialog that adds the fund, which passes
// its own layout.
struct UnionCopyOpenView1 : Dialog {
    explicit UnionCopyOpenView1(Id boss, std::string_view layout = "union.union17_0") : Dialog(layout) {
        if (const auto* row = conf().unionBoss.find(boss)) find("name").text(row->name);
        if (hasDailyCap() || isSwitchedOn("isOpenHouseHold")) find("Text_23").text(lang("houseHold.desc14"));
        // Price and cash are read at each draw and not kept, because both can change while the
        // dialog is open.
        draws([=, this] {
            find("payMoney").text(toText(priceOf(boss)));
            find("curMoney").text(toText(sc::user().user.cash));
            if (hasDailyCap()) find("lb_rest").text(lang("banhui.desc3", goldLeftToday()));
        });
        on("goldEvent", [boss] { reqOpenCopy(boss, withGold); });
    }
};

struct UnionCopyOpenView : UnionCopyOpenView1 {
    explicit UnionCopyOpenView(Id boss) : UnionCopyOpenView1(boss, "union.union17") {
        // The fund price comes from the table alone, so unlike the gold price it can be read once.
        const Id price = conf().unionBoss[boss].payFund;
        find("payFund").text(toText(price));
        draws([this] { find("curFund").text(toText(ownUnion().fund)); });
        on("fundEvent", [=] {
            // Compared when pressed, with the fund as it is then. A fund exactly equal to the
            // price is enough.
            if (ownUnion().fund < price) tip(lang("union.nofund"));
            else reqOpenCopy(boss, withFund);
        });
    }
};

// Asks before an action that the caller passes in as a call. The figure in the text is only shown
// here; what is really paid is up to that call.
struct UnionEliteDialogView : Dialog {
    explicit UnionEliteDialogView(const Call& yes) : Dialog("union.eliteDialog") {
        constexpr Id price = 2500;
        at("box2").as<RichText>().runs(formatRichText(lang("union.yblimit", price), 22, *readColour("sand")));
        draws([this] {
            thingIcon(at("box1"),
                      thingOf({.kind = reward::resource, .id = union_::goldQuota, .count = ownUnion().goldLimit}));
        });
        // The call is copied, since the constructor only had a reference to it. The dialog closes
        // first, and an empty call just closes it.
        on("okEvent", [this, yes] {
            PanelUI::close();
            if (yes) yes();
        });
    }
};

}  // namespace

// The view classes sit in the unnamed namespace, so they have to be registered from this source.
// The elite dialog is also bound to showEliteDialog, the command that its open button uses.
void addListViews(Package& package) {
    package.view<UnionCopyView>(unionCopyView);
    package.view<UnionCopyOpenView>(unionCopyOpenView);
    package.view<UnionCopyOpenView1>(unionCopyOpenView1);
    package.view<UnionEliteDialogView>(unionEliteDialogView, showEliteDialog);
}

}  // namespace game::unionBosses
