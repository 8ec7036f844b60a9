// Giving flowers, who has given some, the two rankings, and the targets.
#include "conf/conf.h"
#include "conf/item.h"
#include "game/lover/lover.h"
#include "game/seasons/seasons.h"
#include "game/treasure/treasure.h"
#include "gameui/icons.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "sornmvc/format.h"

namespace game::lover {

static const wire::Slovehd& love() { return sc::lovehuodong().love; }

// Used both for a player who was searched for and for one from the record, hence the general value
// type. The flowers in stock limit the count; with none there is a tip instead of the dialog. The
// player is copied into the callback, which runs after this function has returned.
static void offerFlowers(const cs::Value& player) {
    if (love().cons <= 0) return tip(lang("lover.noprotip"));
    askCount({.thing = {1, flower},
              .last = love().cons,
              .done = [player](Id count) { giveFlower(count, player); },
              .layout = "lover.countView"},
             window5View);
}

// Builds one tab from either the ranking of senders or that of receivers. The functions refer to
// the server's data itself, not to a copy, so rows and own line are read afresh at each call.
static RankTab rankingOf(Id which) {
    const auto& ranking = which == sent ? sc::lovehuodong().SRank : sc::lovehuodong().GRank;
    const auto own = [&ranking]() -> std::optional<OwnLine> {
        // An empty name means that the ranking has no line for the player, so none is shown.
        if (ranking.myName.empty()) return {};
        return OwnLine{ranking.myName, placeOrUnranked(ranking.myRid), toText(ranking.myNum)};
    };
    return {.list = {.rows = [&ranking] { return rankRows(ranking.xsRank); }, .stripe = Stripe::even},
            .own = own,
            .request = [which] { getRank(which); },
            .heads = {"昵称", "", lang(which == sent ? "lover.songhuanum" : "lover.shouhuanum")}};
}

static seasons::TiersSpec tiers() {
    // The placing shown beside the rewards comes from the ranking of senders, whatever the player
    // has received. Without an own line it is "-".
    const auto own = [&ranking = sc::lovehuodong().SRank] {
        return lang("lover.paiming") + (ranking.myName.empty() ? "-" : placeOrUnranked(ranking.myRid));
    };
    return {.backdrop = "peonies",
            .note = lang("lover.rwdtip"),
            .tabs = {{.tiers = [] { return rankTiers(love().cfg.rank); }, .own = own, .ranking = rankView}},
            .time = {.end = [] { return love().cfg.info.eTime; },
                     .text = [](const std::string& time) { return lang("actview.daojishi") + time; }}};
}

// The rows are made anew at each call from the targets and the total of flowers sent or received.
// `id` is what the list hands back when a row is claimed or looked at.
static std::vector<ClaimRow> targetRows(Id which) {
    const std::int64_t total = which == sent ? love().send : love().get;
    std::vector<ClaimRow> rows;
    for (const auto& target : proxy<LoverProxy>().targets(which))
        rows.push_back({.id = target.id,
                        .title = target.msg,
                        .progress = "(" + outOf(total, target.max) + ")",
                        .percent = percent(total, target.max, 100),
                        .rewards = rewards(target.items),
                        .state = reportedClaim(target.isGet)});
    return rows;
}

namespace {
struct RankView : seasons::Ranks {
    // Tabs and titles are matched by position, so both lists have to name the senders first.
    RankView()
        : Ranks({.tabs = {rankingOf(sent), rankingOf(received)}}, {lang("lover.songhua"), lang("lover.shouhua")},
                "peonies") {}
};

struct RankRwdView : seasons::Tiers {
    RankRwdView() : Tiers(tiers()) {}
};

// One list serves both tabs. `which_` tells it whose targets to build and goes along with each
// claim, so a change of tab sets it before the refill.
class TargetRwdView : public Dialog {
public:
    TargetRwdView() : Dialog("lover.targetRwdView") {
        // The index of a tab is used directly as `which`, so the buttons must be added in the
        // order of the values of `sent` and `received`.
        tabs_.addBtn(at("btnGive"));
        tabs_.addBtn(at("btnGet"));
        tabs_.onCut([this](int tab) {
            which_ = tab;
            targets_.refill();
        });
        tabs_.cut(sent);
    }

private:
    void look(Id target) const {
        // The rows are kept in a variable because `row` points into them until the reward view has
        // been shown. A target that is no longer there shows nothing.
        const auto rows = targetRows(which_);
        if (const ClaimRow* row = findById(rows, target))
            treasure::getRewardView.show({.items = row->rewards, .title = ArtPaths{"lover/t10.png"}()});
    }

    // Declared before `targets_`, whose functions read it, so it has its value even if the list
    // asks for rows while it is constructed.
    Id which_ = sent;
    TabFM tabs_;
    ClaimList targets_{*this,
                       "listView",
                       {.rows = [this] { return targetRows(which_); },
                        .row = "common/claimChestRow",
                        .lockedMark = true,
                        .claim = [this](Id target) { getTargetRwd(target, which_); },
                        .look = [this](Id target) { look(target); }}};
};

// A search notes the id in `asked_` and sends it. The signal showPlayerInfo refills the search
// box, which calls showFound(), and that makes the id the recipient. Giving then works with
// `recipient_`, not with what is typed in the field.
class GiveView : public Dialog {
public:
    GiveView() : Dialog("lover.searchView") {
        at("Text_1").visible(!eventName().empty()).text("「" + eventName() + "」期间赠花，双方都计入排行");
        on("give", [this] {
            // showFound() is the one place that fills `recipient_`, so before a successful search
            // the button gives a tip.
            if (recipient_.empty()) tip(lang("lover.check"));
            else offerFlowers(recipient_);
        });
        listen(proxy<LoverProxy>().showPlayerInfo, [this] { find_.refill(); });
        // The signal brings the number just given, which is added to the total on show: 120 and a
        // gift of 5 become 125 without a new search.
        listen(proxy<LoverProxy>().updatePlayerInfo,
               [this](Id count) { at("box/result/numContent").text(toText(flowers_ += count)); });
    }

private:
    void search(const std::string& id) {
        asked_ = id;
        searchPlayer(id);
    }

    bool showFound(const Node& result) {
        const auto& player = sc::lovehuodong().fUInfo;
        // An empty name stands for no result, and the search box is told so by `false`.
        if (player.name.empty()) return false;
        // The reply is used for display, while the gift goes to the id that was asked for.
        // `flowers_` starts from the reply's total so that later gifts can be added to it.
        recipient_ = asked_;
        flowers_ = player.num;
        getRoleImg(result.at("cutPanel/rolePanel"), figureOf(player));
        result.at("name").text(player.name);
        result.at("numContent").text(toText(flowers_));
        return true;
    }

    std::string asked_, recipient_;
    std::int64_t flowers_ = 0;  // that he has got
    FindById find_{*this,
                   "box",
                   {.placeholder = lang("lover.search"),
                    .emptyTip = lang("lover.inputID"),
                    .find = [this](const std::string& id) { search(id); },
                    .found = [this](const Node& result) { return showFound(result); }}};
};

class RecordView : public Screen {
public:
    RecordView() : Screen("lover.recordView") {}

private:
    // Places are numbers in the order of the log, not ranks: the row is built before it is added,
    // so the first gets 0 + 1.
    static std::vector<RankRow> givers() {
        std::vector<RankRow> rows;
        for (const auto& gift : sc::lovehuodong().loveLog)
            rows.push_back(
                {.place = std::ssize(rows) + 1, .uid = gift.uid, .name = gift.name, .extra = toText(gift.num)});
        return rows;
    }
    static void addButton(const Node& box, const RankRow& row) {
        // The uid is copied, as the button may be tapped after the row it came from is gone.
        box.at("btnSend").onTap([uid = row.uid] { offerFlowers(uid); });
    }

    RankList list_{*this, "board/listView", {.rows = givers, .row = "lover/itemRecord", .more = addButton}};
};

struct Window13View : Dialog {
    explicit Window13View(const ItemQuestion& question) : Dialog("lover.sureView") {
        const Thing thing = thingOf({1, question.item, love().lovequan});
        std::string text = "#D" + question.text;
        const std::string named = "#G" + lang("bag.has", thing.name, question.count) + "#D";
        // Each "<1>" becomes the item's name and count in its own style, and the final "#D"
        // returns to the style of the sentence. The search goes on behind the inserted text, so a
        // name that itself held "<1>" could not keep the loop running.
        for (auto slot = text.find("<1>"); slot != text.npos; slot = text.find("<1>", slot + named.size()))
            text.replace(slot, 3, named);
        thingIcon(at("box1"), thing);
        constexpr float widest = 470;
        const auto words = at("box2").as<RichText>().spacing(5).runs(formatRichText(text));
        if (words.textSize().w > widest) words.wrap({widest, 0});  // a single line stays in the middle
        at("checkBox").visible(question.hasBox);
        // A ticked box switches the question off. The flag lives in the proxy and so outlasts this
        // dialog.
        on("checkbox", [](const ControlEvent& box) { proxy<LoverProxy>().isShowTip = !box.checked; });
        addAnswer("btn1", question.no);
        addAnswer("btn2", question.yes);
    }

    // The dialog closes before the answer runs, so a window opened by the answer doesn't meet this
    // one still open. An empty function is allowed and makes the button just close.
    void addAnswer(std::string_view button, const std::function<void()>& run) {
        at(button).onTap([this, run] {
            PanelUI::close();
            if (run) run();
        });
    }
};
}  // namespace

void addDialogs(Package& package) {
    package.view<RankView>(rankView);
    package.view<RankRwdView>(rankRwdView);
    package.view<TargetRwdView>(targetRwdView);
    package.view<GiveView>(giveView);
    package.view<RecordView>(recordView);
    package.view<Window13View>(window13View);
    package.command(showWindow, [](const ItemQuestion& question) {
        // A question about an item that is not in the table is dropped, since the dialog needs the
        // item's name and icon.
        if (conf().item.find(question.item)) window13View.show(question);
    });
}

}  // namespace game::lover
