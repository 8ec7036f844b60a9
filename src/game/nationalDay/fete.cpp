// The fete at the altar of heaven: everybody offers firecrackers and fireworks until the prayer is heard.
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/nationalDay/page.h"
#include "game/seasons/seasons.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/running_texts.h"
#include "sc/new_year.h"
#include "sornmvc/format.h"

namespace game::nationalDay {

// Draws the altar screen with its dialogs and sends its requests, with the server's section
// sc::gqjthuodong() as the state they all read. A tap on an offering button runs playFete, which
// useTools answers: it checks the event, the tool and the stock, sends the request and raises
// doAction. FeteView listens for that signal, plays the altar animation and then shows the result.
// When an offering ends a round, isWin holds back the boss panel until WinView has closed, so it
// has to be set before the panel is drawn from the new data.
static constexpr std::string_view withoutAnimations = "closeNationalAni";  // on the device

// Whatever is not firecrackers counts as fireworks, noTool included, so useTools rules out noTool
// before it asks for the stock.
static std::int64_t stockOf(Id tool) {
    return tool == firecrackers ? sc::gqjthuodong().bag.baozu : sc::gqjthuodong().bag.yanhua;
}

// A claimed box stays claimed whatever the points say; otherwise the points decide. With a need of
// 50, 49 points leave the box locked and 50 make it ready.
static std::vector<Milestone> dayBoxes() {
    const auto& user = sc::gqjthuodong().user;
    std::vector<Milestone> boxes;
    for (const auto& box : sc::gqjthuodong().cfg.dayrwd) {
        const Claim reached = user.fq >= box.need ? Claim::ready : Claim::locked;
        boxes.push_back({.id = box.id,
                         .need = static_cast<double>(box.need),
                         .state = findById(user.myrwd, box.id) ? Claim::claimed : reached});
    }
    return boxes;
}

namespace {
class FeteView : public Page {
public:
    explicit FeteView(bool isFromHub);

private:
    void wireControls();
    void choose(Id tool);
    void draw() const;
    void drawHealth() const;
    void drawBoss() const;
    void offer(Id tool);

    // A reference, so every draw and callback reads the section as it stands at that moment. It is
    // declared ahead of boxes_, whose value callback goes through it.
    const wire::SC_gqjthuodong& fete_ = sc::gqjthuodong();
    const Node hint_ = at("sayImg");
    const Milestones boxes_{*this,
                            "strip",
                            {.boxes = dayBoxes,
                             .value = [this] { return static_cast<double>(fete_.user.fq); },
                             .inView = 4,
                             .look = [](Id box) { showBoxPreView(box, feteBox); }}};
    // Stays noTool when the player owns neither tool. The offering buttons then lead to the tip
    // that asks for a choice.
    Id tool_ = noTool;
};
}  // namespace

FeteView::FeteView(bool isFromHub) : Page("nationalDay.feteView", isFromHub) {
    // A flag left over from an earlier visit would make drawBoss return at once and leave the
    // panel undrawn.
    state().isWin = false;
    wireControls();
    body_.after(0, feteStoryView);
    // Tools are numbered from 1 and shop rows from 0. The bound keeps a short shop from being read
    // past its end: with one row only the firecrackers are named, with none neither is.
    for (Id tool = firecrackers; tool <= std::min<Id>(fireworks, std::ssize(fete_.shop)); ++tool)
        at("tool" + toText(tool) + "/name").text(thingOf(rewardOf(fete_.shop[tool - 1].items)).name);
    Texts lines;
    for (const auto& entry : fete_.rwdLog)
        lines.push_back(lang("activity.gqzmd", entry.name.empty() ? " " : entry.name));
    runMarquee(at("racePanel/txt1"), at("racePanel/txt2"), lines, "RobberyView_Run_Text");

    listen(state().doAction, [this](Id tool) { offer(tool); });
    listen(state().updateRwdTip, [this] { sayAgain(hint_); });
    // The tick redraws the boss panel alone, and only while a return time is set, so that the
    // countdown moves and the boss reappears without new data from the server.
    listen(proxy<time::TimeProxy>().dida, [this] {
        if (fete_.bossinfo.cd.next != 0) drawBoss();
    });
    draws([this] { draw(); });
    // The last choice wins, so firecrackers are preselected when both tools are in stock.
    for (const Id tool : {fireworks, firecrackers})
        if (stockOf(tool) > 0) choose(tool);
}

void FeteView::wireControls() {
    on("lowEvent", [this] { choose(firecrackers); });
    on("highEvent", [this] { choose(fireworks); });
    // tool_ is read at the tap, not when the button is wired, so a later choice counts.
    on("oneClick", [this] { playFete(tool_, justOne); });
    on("moreClick", [this] { playFete(tool_, fiveAtOnce); });
    // offer() reads the same key at each offering, so a change of the box takes effect from the
    // next one.
    on("checkBoxEvent", [](const ControlEvent& box) { process().store.set(withoutAnimations, int{box.checked}); });
    at("checkBox").as<CheckBox>().checked(process().store.flag(withoutAnimations));
    on("preRwd", bossRwd);
    on("rankEvent", [] { rankView.show(0); });
    on("rankRwdEvent", showFeteRankRwdView);
    on("shopEvent", showFeteShopView);
    on("exchangeEvent", showFeteExchangeView);
    on("helpEvent", [] { help::showHelp("national"); });
}

// Both pictures are set each time, which leaves exactly one tool marked.
void FeteView::choose(Id tool) {
    tool_ = tool;
    for (const Id each : {firecrackers, fireworks})
        at("tool" + toText(each)).image(getNationalIcon(each == tool ? "select2" : "select1"));
}

void FeteView::draw() const {
    const auto& info = fete_.cfg.info;
    at("datetxt").text(lang("robbery.date", dateRange(info.sTime, info.eTime, DateForm::hours)));
    at("current").text(lang("activity.cgqgx", fete_.score.score));
    at("total").text(lang("activity.tgqgx", fete_.score.hdscore));
    for (const Id tool : {firecrackers, fireworks}) at("tool" + toText(tool) + "/count").text(parseNum(stockOf(tool)));
    at("points").text(parseNum(fete_.user.fq));
    drawBoss();
}

void FeteView::drawHealth() const {
    const double left = hpPercent(fete_.bossinfo.hp, static_cast<double>(fete_.cfg.boss));
    at("boss/loadingBar").as<Bar>().percent(left);
    at("boss/progressText").text(toText(left) + "%");
}

// Shows either the boss or the rest panel with the time until it is back. While isWin is set
// nothing changes, so the beaten boss stays in view until the player has closed the prize.
void FeteView::drawBoss() const {
    if (state().isWin) return;
    const std::int64_t back = fete_.bossinfo.cd.next;
    const bool isHere = secondsLeft(back, proxy<ServerClock>().second, 0) == 0;
    at("boss").visible(isHere);
    at("rest").visible(!isHere).at("time").text(proxy<time::TimeProxy>().showTime(back));
    // The last second still counts as open, by the same comparison that useTools makes before
    // sending.
    const bool isOver = now() > fete_.cfg.info.eTime;
    for (const char* button : {"oneBtn", "moreBtn"}) at(button).grey(!isHere || isOver);  // a tap still tells why
    drawHealth();
}

// Answers doAction, after the server has granted the offering. Both offerings are hidden first, so
// that one left from the previous turn does not stand there during the animation.
void FeteView::offer(Id tool) {
    for (const char* offerings : {"stop1", "stop2"}) at(offerings).visible(false);
    // Shared by the animated and the immediate path. It calls drawHealth directly, because
    // drawBoss returns early after a winning offering and the bar would keep its old value.
    const auto showResult = [this, tool] {
        at(tool == firecrackers ? "stop1" : "stop2").visible(true);
        at("altar").as<Animation>().play("rest");
        drawHealth();
        floatAwards();
        if (fete_.fight.state != 0) showWinView();
    };
    if (process().store.flag(withoutAnimations)) return showResult();
    at("altar").as<Animation>().play(tool == firecrackers ? "putongxiang" : "huangjiaxiang");
    playLocked(*this, {{1, showResult}});
}

// Built anew for each ranking dialog. The end of the day is a callback, so it follows a countdown
// that the server renews while the dialog is open.
static seasons::DailyRanking ranking() {
    return {.event = fete,
            .backdrop = "altar",
            .score = lang("activity.gqgx"),
            .standings = seasons::standingsOf(sc::gqjthuodong()),
            .tiers = sc::gqjthuodong().cfg.rwd,
            .dayEnd = [] { return sc::gqjthuodong().cfg.day_cd.next; },
            .ask = feteRankShow,
            .view = rankView,
            .dayOver = sendJtInfo};
}

static std::vector<Offer> exchangeOffers() {
    const auto& rows = sc::gqjthuodong().exchange.list;
    auto offers = seasons::offersOf(rows, "activity.gqgxz");
    // Pairs offers with rows by position, so offersOf has to keep one offer per row in the same
    // order. A row whose limit is down to 0 stays listed but is switched off.
    for (std::size_t i = 0; i < rows.size(); ++i) offers[i].on = rows[i].limit > 0;
    return offers;
}

namespace {
struct RankView : seasons::DailyRanks {
    explicit RankView(Id tab) : DailyRanks(ranking(), tab) {}
};
struct RewardRankView : seasons::DailyTiers {
    RewardRankView() : DailyTiers(ranking()) {}
};
struct ShopView : seasons::ToolShop {
    ShopView() : ToolShop(sc::gqjthuodong().shop, buyTool) {}
};
struct ExchangeView : seasons::Exchange {
    ExchangeView()
        : Exchange({.offers = exchangeOffers,
                    .points = [] { return lang("activity.gqgxz", sc::gqjthuodong().score.score); },
                    .exchange = exchangeRwd}) {}
};

// Opened by FeteView as it starts. Closing it raises updateRwdTip, on which that screen lets its
// hint speak again.
struct FeteStoryView : Dialog {
    FeteStoryView() : Dialog("activity.newActTipView") {
        at("actImg").image(getNationalIcon(fete));
        at("figure").visible(false);  // the altar is in the picture
        at("mesTxt").text(lang("activity.gqstory"));
        closeOn("HIT");
        whenGone(tells(&NationalDayProxy::updateRwdTip));
    }
};

struct WinView : Dialog {
    WinView() : Dialog("nationalDay.winView") {
        repeatRotateCircle(at("back"));
        // The flag is cleared before the change is noted: a redraw that still found it set would
        // skip the boss panel and leave the old round on screen.
        whenGone([] {
            state().isWin = false;
            proxy<Bindings>().noteChange();
        });
    }
};

class BossRwd : public Dialog {
public:
    BossRwd() : Dialog("nationalDay.rwdView", "closeEvent") {
        closeOn("HIT");
        tabs_.addBtn(at("tab1"));
        tabs_.addBtn(at("tab2"));
        tabs_.onCut([this](int tab) { showList(tab); });
        // Comes after onCut, so that choosing the first tab also fills the list.
        tabs_.cut(1);
    }

private:
    // Tabs count from 1. If the server sent fewer lists than there are tabs, the prizes stay empty
    // and the view is filled with nothing.
    void showList(int number) const {
        const auto& lists = sc::gqjthuodong().cfg.boss_rwd;
        std::vector<Reward> prizes;
        if (number <= std::ssize(lists))
            for (const auto& prize : lists[number - 1].list) prizes.push_back(rewardOf(prize.items));
        showIcons(at("scrollView"), prizes, {.cell = {137, 120}, .glows = true});
    }

    TabFM tabs_;
};
}  // namespace

static void useTools(Id tool, Id mode) {
    if (now() > sc::gqjthuodong().cfg.info.eTime) return tip(lang("hunt.rank.shootActivityClose"));
    if (tool == noTool) return tip(lang("robbery.no_choose_item"));
    // Five at once needs five in stock, so 4 lead to the offer to buy; any other mode needs one.
    if (stockOf(tool) < (mode == fiveAtOnce ? 5 : 1)) return seasons::askToBuy(showFeteShopView);
    // An earlier win is kept: the answer to a further offering must not clear the flag while its
    // prize is still unseen.
    const auto noteWin = [] { state().isWin = state().isWin || sc::gqjthuodong().fight.state != 0; };
    newCS(cs::huodong::hd459play{.id = tool, .type = mode})
        .take(sc::gqjthuodong().fight)
        .before(noteWin)
        .then([tool] { state().doAction(tool); })
        .send();
}

static void addRequests(Package& package) {
    using namespace cs::huodong;
    package.command(showFete, [](const Opening& opening) {
        // Copies the flag, because the opening may be gone by the time the answer arrives.
        const auto open = [isFromHub = opening.isFromHub] { feteView.show(isFromHub); };
        if (opening.isFetched) open();
        else newCS(hd459Info{}).then(open).send();
    });
    package.command(sendJtInfo, [] { newCS(hd459Info{}).send(false); });
    package.command(playFete, useTools);
    package.command(buyTool,
                    [](Id row, Id count) { newCS(hd459buy{.num = count, .id = row}).then(floatAwards).send(); });
    package.command(exchangeRwd, [](Id row) { newCS(hd459exchange{.id = row}).then(floatAwards).send(); });
    package.command(getBoxRwd, [](Id box) {
        // The signal closes the box's dialog, which lists upRwdInfo in closeOn, before the awards
        // float up.
        newCS(hd459getmyrwd{.id = box}).then(tells(&NationalDayProxy::upRwdInfo)).then(floatAwards).send();
    });
    package.command(feteRankShow, [](Id kind) { newCS(hd459paihang{.type = kind}).send(); });
}

void addFete(Package& package) {
    package.view<FeteView>(feteView);
    package.view<FeteStoryView>(feteStoryView);
    package.view<BossRwd>(bossRwd);
    package.view<WinView>(winView, showWinView);
    package.view<ShopView>(shopView, showFeteShopView);
    package.view<ExchangeView>(exchangeView, showFeteExchangeView);
    package.view<RankView>(rankView);
    package.view<RewardRankView>(rewardRankView, showFeteRankRwdView);
    addRequests(package);
    // The section has just arrived, so isFetched opens the screen without asking for it a second
    // time.
    activity::onInfo(activity::types::fete, fete, [](Id) { showFete({.isFetched = true}); });
    package.bind(sc::gqjthuodong(), [](const auto& section) {
        // Both countdowns are handed over again with every new section, since each may bring new
        // times.
        proxy<time::TimeProxy>().checkTime(section.bossinfo.cd);
        proxy<time::TimeProxy>().checkTime(section.cfg.day_cd);
    });
}

}  // namespace game::nationalDay
