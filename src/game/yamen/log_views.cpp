// Who has come against the player, whom he looks for, and who has beaten whom.
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/action.h"
#include "game/player/player.h"
#include "game/yamen/hall_views.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/fit_text.h"
#include "gameui/list.h"
#include "gameui/names.h"
#include "gameui/parts/part.h"
#include "gameui/parts/pull_pager.h"
#include "gameui/parts/title_badge.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/tabs.h"
#include "sornmvc/format.h"

namespace game::yamen {

// The rows come by value, so sorting leaves the state untouched. The member pointer names the
// field that holds the time, which lets one function serve both lists; rows of equal time keep
// their order.
template <class Row> static void showLatestFirst(List<Row>& list, std::vector<Row> rows, std::int64_t Row::*time) {
    std::ranges::stable_sort(rows, std::greater(), time);
    showOrEmpty(list, std::move(rows));
}

/// In a line, with the gap behind it.
static float widthOf(const Node& node) {
    constexpr float gap = 6;
    // A hidden or empty node takes no room, not even the gap. One 40 wide at a scale of 0.5 takes
    // 20 + 6 = 26.
    return node.visible() && node.size().w > 0 ? node.size().w * node.scale().x + gap : 0;
}

/// Each begins where the one before it ends.
static void lineUp(std::initializer_list<Node> nodes) {
    // The first node keeps its place and gives the start, so the list must not be empty. If it
    // stands at 10 and is 50 wide, the next one goes to 10 + 50 + 6 = 66. Heights stay as laid
    // out.
    float x = nodes.begin()->place().x;
    for (const Node& node : nodes) x += widthOf(node.place(x, node.place().y));
}

namespace {

// Three tabs: attacks on the player, his enemies, and the search for somebody to chase. The two
// lists follow the state by themselves, while the third tab changes only on the signal upBox3.
class MesView : public Dialog {
public:
    MesView(HallProxy* hall, Id tab) : Dialog(hall->layout("mesView")), hall_(*hall) {
        for (const char* number : {"1", "2", "3"})
            tabs_.addBtn(at(std::string("btn") + number), at(std::string("box") + number));
        // Set before the first cut below, so that the tab the dialog opens with also gets its
        // background and, for the chase, its steward.
        tabs_.onCut([this](int chosen) {
            at("bbg").visible(chosen != chaseTab);
            if (chosen == chaseTab) greetAsSteward(at("box3/window/steward"));
        });
        // A tab outside 1 to 3 is brought to the nearest one.
        tabs_.cut(static_cast<int>(std::clamp(tab, defenceTab, chaseTab)));
        nameTheChase();

        draws([this] {
            showLatestFirst(defences_, hall_.state.deflog, &wire::YamenDefInfo::dtime);
            showLatestFirst(enemies_, hall_.state.enymsg, &wire::YamenEnymsg::time);
        });
        enemies_.on("revengeEvent", [hall](const wire::YamenEnymsg& enemy) {
            hall->showServantView({.uid = enemy.fuser.id, .reason = Target::revenge, .time = enemy.time});
        });
        on("find", [this] { hall_.find(at("box3/editMes").text()); });
        on("chase", [this] {
            // Visibility stands for "somebody was found in this dialog". The state may still hold
            // a search from an earlier opening, and that one can't be chased until it is looked up
            // again.
            if (!found_.visible()) return tip(lang("yamen.nouid"));
            hall_.showServantView({.uid = hall_.state.zhuisha.fuser.id, .reason = Target::chase});
        });
        listen(hall->upBox3, [this] { upBox3(); });
        listen(hall->closeMesView, [this] { close(); });
    }

private:
    /// The store's review reads a milder word.
    void nameTheChase() const {
        const bool isReview = isSwitchedOn("isHideForCheck");
        const std::string word = lang(isReview ? "check.check2" : "check.check1");
        at("btn3").text(word);
        at("box3/txtBottomTip").text(word);
        at("box3/desText").text(lang("check.check3", word));
        at("box3/hint").image(isReview ? "assetsRes/res/hint/hint140_1.png" : "assetsRes/res/hint/hint140.png");
    }

    // Rows count from 0 and are shown from 1.
    void fillHead(const Node& box, std::size_t row, Id uid, const std::string& who, std::int64_t second) const {
        box.at("rankText").text(toText(row + 1));
        box.at("nameText").text(hall_.serverOf(uid) + who);
        box.at("timeText").text(hall_.isCross ? getDateDiff(second) : dateDiff(second));
    }

    void fill(const Node& box, const wire::YamenDefInfo& attack, std::size_t row) const {
        constexpr Colour red{190, 30, 30}, blue{10, 106, 180};
        // A score of 0 counts as a gain and reads "+0" in blue. A loss brings its own minus, so no
        // sign is put before it.
        const bool isLoss = attack.mscore < 0;
        fillHead(box, row, attack.uid, lang("yamen.ymfs", attack.name, attack.fscore), attack.dtime);
        box.at("infoText")
            .text(lang(attack.win == 1 ? "yamen.tx1" : "yamen.tx0", servantName(attack.hid), attack.kill));
        box.at("scoreText")
            .text(lang("yamen.dzxx") + (isLoss ? "" : "+") + toText(attack.mscore))
            .colour(isLoss ? red : blue);
    }

    void fill(const Node& box, const wire::YamenEnymsg& enemy, std::size_t row) const {
        fillHead(box, row, enemy.fuser.id, lang("yamen.ymfs", enemy.fuser.name, enemy.score), enemy.time);
        box.at("infoText").text(lang("rank.slText", enemy.fuser.shili));
        box.at("scoreText").text(lang("rank.guanpin") + " " + officeOf(enemy.fuser.level).name);
    }

    // Runs after each search, refused or not. An id of 0 means nobody and hides the whole block,
    // which also bars the chase button; the texts are filled all the same.
    void upBox3() const {
        // Binds by position, so the names here must keep the order of the fields in YamenFind.
        const auto& [score, who, rank, servants] = hall_.state.zhuisha;
        found_.visible(who.id != 0).at("txtName").text(who.name);
        found_.at("slval").text(toText(who.shili));
        found_.at("mkval").text(toText(servants));
        found_.at("fsval").text(toText(score));
        found_.at("phval").text(placeOrUnranked(rank));
        getRoleImg(found_.find("rolePanel"), figureOf(who), "akimbo");
    }

    // The row's type picks the matching fill overload, so a new kind of list needs only a fill of
    // its own.
    template <class Row> List<Row> listOf(std::string_view path, const std::string& row) {
        return {*this, path, hall_.layout(row),
                [this](const Node& box, const Row& data, std::size_t place) { fill(box, data, place); }};
    }

    // Must stay above the lists: their initialisers call listOf, which reads hall_ while the
    // dialog is still being built.
    HallProxy& hall_;
    const Node found_ = at("box3/node3");  // hidden until somebody is found
    TabFM tabs_;
    List<wire::YamenDefInfo> defences_ = listOf<wire::YamenDefInfo>("box1/listView", "hisItem");
    List<wire::YamenEnymsg> enemies_ = listOf<wire::YamenEnymsg>("box2/listView", "enemyItem");
};

// The kill log, a panel that slides in and out. Rows come from killLog(), so the last one is the
// oldest, and pulling at the bottom asks for what came before it.
class MoreView : public PanelUI {
public:
    explicit MoreView(HallProxy* hall) : PanelUI(hall->layout("moreView"), dimmed), hall_(*hall) {
        closeOn("close");
        closeOn("HIT");
        kills_.on("challengeEvent", [hall](const wire::Yamen20log& kill) {
            // No reason is given, so Target keeps its default, challenge. The row's id goes along
            // because the request for a challenge names it.
            hall->showServantView({.uid = kill.user.uid, .logId = kill.id});
        });
        askWhenPulled(kills_.area(), PullEnd::bottom, [this] {
            // An empty list has no last row to read, and a row without a positive id gives the
            // server nothing to count back from; in both cases nothing is asked.
            if (!kills_.data().empty() && kills_.data().back().id > 0) hall_.getMoreHistory(kills_.data().back().id);
        });
        listen(hall->closeMoreView, [this] { close(); });
        draws([this] {
            showOrEmpty(kills_, hall_.killLog());
            box_.at("older").visible(!kills_.data().empty());
        });

        repeatUpAndDown(box_.find("jtImg"), 0.8, 8);
        box_.onTap([] {});  // only a tap beside it closes
        // The box is first put one height away from its place and then moved back by the same
        // height, so it ends exactly where the layout has it.
        box_.place(box_.place().x, box_.place().y - box_.size().h).run(engine::moveBy(slide, {0, box_.size().h}));
    }

    // The panel is really closed only once the slide is over. Until then a second tap or the
    // signal closeMoreView may call this again; the flag makes that call return, or the box would
    // be moved twice.
    void close() override {
        if (std::exchange(isClosing, true)) return;
        swallow(panel_);
        box_.run(engine::moveBy(slide, {0, -box_.size().h}));
        timers.after(slide, [this] { PanelUI::close(); });
    }

private:
    static constexpr double slide = 0.15;  // seconds

    void fill(const Node& box, const wire::Yamen20log& kill, std::size_t row) const {
        box.at("rText").text(toText(row + 1));
        box.at("timeText").text(lang("mail.time") + timeStamp(kill.ktime));
        showKiller(box, kill.user);
        // The streak here is dkill, not the lkill of the ticker on the main screen. It begins with
        // a line break, so it stands below the deed.
        const std::string streak = kill.dkill >= longStreak ? '\n' + lang("yamen.mt8", kill.dkill) : "";
        createRichText(box.at("Panel"), formatRichText(killText(kill, hall_.isCross ? 'N' : 'F', streak)));

        // hastz holds the rows already challenged. Such a row keeps its button, disabled and with
        // another word, while an opponent who may not be challenged has none at all.
        const bool isChallenged = findById(hall_.state.hastz, kill.id) != nullptr;
        const Node button = box.at("btn").visible(hall_.mayChallenge(kill.user.uid));
        buttonClickEnabled(button.text(lang(isChallenged ? "yamen.challenged" : "more.tiaozhan")), !isChallenged);
    }

    // The name gets what the other parts leave of the line: with a server 60 wide, a number 80
    // wide and no title, 558 - 66 - 86 = 406. Server, number and title must therefore be filled
    // before the name is fitted, and the nodes lined up only after that.
    void showKiller(const Node& box, const wire::fUserInfo& killer) const {
        using player::PlayerProxy;
        constexpr float line = 558;
        const Node name = box.at("nameText"), title = box.at("titleImg");
        const Node server = box.at("area").text(hall_.serverOf(killer.uid));
        const Node number = box.at("uidTxt").text("(" + lang("rank.no", killer.uid) + ")");
        if (hall_.isCross)
            name.colour(PlayerProxy::getArea(killer.uid) == PlayerProxy::getArea(sc::user().user.uid) ? "leaf"
                                                                                                      : "crimson");
        showTitleBadge(title, killer.chenghao);
        fitText(name, killer.name, line - widthOf(server) - widthOf(number) - widthOf(title));
        lineUp({server, name, number, title});
    }

    // The list below reads hall_ and box_ in its initialiser, so both have to be declared before
    // it.
    HallProxy& hall_;
    const Node box_ = at("box");
    List<wire::Yamen20log> kills_{
        box_, "ListView", hall_.layout("moreItem"),
        [this](const Node& box, const wire::Yamen20log& kill, std::size_t row) { fill(box, kill, row); }};
};

}  // namespace

// The key mesView carries an Id, which its dialog takes as the tab to open; moreView carries
// nothing.
void addLogViews(HallProxy& hall) {
    addTwinView<MesView>(hall.mesView, hall);
    addTwinView<MoreView>(hall.moreView, hall);
}

}  // namespace game::yamen
