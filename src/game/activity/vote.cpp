// The vote for the fairest: tickets go to candidates, and may bring gifts.
#include <algorithm>
#include <tuple>
#include "conf/conf.h"
#include "conf/wife.h"
#include "cs/huodong.h"
#include "game/activity/sections.h"
#include "game/help/help.h"
#include "gameui/dress.h"
#include "gameui/keys.h"
#include "gameui/list.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/part.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/tool_box.h"
#include "sc/contests.h"
#include "sornmvc/format.h"

namespace game::activity {

// Runs a vote among candidates, from the tally to the gifts. Whenever the server's record changes,
// VoteProxy rebuilds its ordered list and total, and the screen draws from these. A press on a
// candidate opens a picker for the number of tickets, which sends them through getUseInfo; the
// reply fills win, and the reward dialog opens if something is in it. Before the end the rows
// offer voting, afterwards they show shares and the portraits change.
static constexpr View<> jrToupiaoView{"game.activity.JrToupiaoView"}, jrRewardView{"game.activity.JrRewardView"};
static constexpr View<Id> jrTicketView{"game.activity.JrTicketView"};
static constexpr Command<Id> showTricket{"game.activity.ActivityCommand.showTricket"};
static constexpr Command<> showReward{"game.activity.ActivityCommand.showReward"};
static constexpr Command<std::int64_t, Id> getUseInfo{"game.activity.ActivityCommand.getUseInfo"};  // tickets, for whom

static const wire::Sjiarentoupiao& vote() { return sc::jrtphuodong().jiarentoupiao; }
// The last second still counts: at exactly eTime the vote is open. Order, buttons, shares and
// portraits all depend on this test.
static bool isVoteOpen() { return proxy<ServerClock>().second <= vote().cfg.info.eTime; }

static std::vector<Reward> gifts() {
    std::vector<Reward> list;
    for (const auto& gift : sc::jrtphuodong().win)
        list.push_back({.id = gift.id, .count = gift.count, .tip = gift.tip});
    return list;
}

namespace {
struct VoteProxy : Proxy {
    std::vector<wire::Sjrlist> newJrlist;  // by id; after the end by votes
    // Kept as a double so that shares keep their fractions. It is 0 before loading and when nobody
    // has a vote.
    double totalTnum = 0;                  // of all of them

    void loadNewTicket();
};

class JrToupiaoView : public Screen {
public:
    JrToupiaoView();

private:
    void refill();
    void fill(const Node& box, const wire::Sjrlist& candidate) const;
    std::string portraitOf(Id wife) const;

    // The proxy is shared and outlives the screen, so reopening finds the list already loaded.
    VoteProxy& proxy_ = proxy<VoteProxy>();
    List<wire::Sjrlist> list_{*this, "page/listView", "toupiao/toupiaoItem",
                              [this](const Node& box, const wire::Sjrlist& candidate) { fill(box, candidate); }};
};

struct JrTicketView : CountPicker {
    // The upper bound is at least 1, so the picker keeps a usable range even with 0 tickets.
    explicit JrTicketView(Id wife)
        : CountPicker({.thing = {1, vote().cfg.set.itemId, vote().ticket_num},
                       .last = std::max<std::int64_t>(1, vote().ticket_num),
                       .done = [wife](std::int64_t tickets) { getUseInfo(tickets, wife); },
                       .layout = "window.window17"}) {}
};

struct JrRewardView : RewardDialog {
    // The gifts are copied as the dialog opens, so win must be filled before, as it is in
    // getUseInfo.
    JrRewardView()
        : RewardDialog(
              {.layout = "activity.comRewordView", .rewards = gifts(), .grid = prizeGrid(), .floats = Floats::drop}) {}
};
}  // namespace

void VoteProxy::loadNewTicket() {
    // This runs on each change of the record, so list and total start afresh or the votes would be
    // counted twice.
    newJrlist.clear();
    totalTnum = 0;
    // The configured candidates lead, not the tally: one without votes still gets a row with count
    // 0, and a tally for somebody not listed is left out.
    for (const Id wife : vote().cfg.heroId) {
        const auto* tally = findById(sc::jrtphuodong().jrlist, wife);
        newJrlist.push_back(tally ? *tally : wire::Sjrlist{.id = wife});
        totalTnum += static_cast<double>(newJrlist.back().count);
    }
    // While voting runs, sorting by id keeps each row in its place as counts change. Afterwards
    // the negated count puts the most votes first, and the earlier time wins a tie: 50 votes at
    // time 100 stand before 50 at time 200, and both before 30.
    if (isVoteOpen()) std::ranges::sort(newJrlist, {}, &wire::Sjrlist::id);
    else std::ranges::stable_sort(newJrlist, {}, [](const auto& one) { return std::tuple(-one.count, one.time); });
}

JrToupiaoView::JrToupiaoView() : Screen("toupiao.toupiaoView") {
    constexpr Id host = 25;
    setWifeImg(at("host"), host);
    greet(at("host"));
    // A start of 0 means that no dates are set, so the label for a finished vote says "coming
    // soon" instead. Setting it once is enough, as refill just shows or hides it.
    if (vote().cfg.info.sTime == 0) at("info/over").text("敬请期待").colour("wood");
    if (const Id ticket = vote().cfg.set.itemId) at("tickets/icon").image(getSomeByKindAndId(1, ticket).icon);
    on("help", [] { help::showHelp("jrtoupiao"); });
    // Without tickets there is nothing to pick, so the picker isn't opened at all.
    list_.on("vote", [](const wire::Sjrlist& candidate) {
        if (vote().ticket_num > 0) showTricket(candidate.id);
        else tip(lang("wife.noaicao"));
    });
    draws([this] { refill(); });
}

void JrToupiaoView::refill() {
    const auto& info = vote().cfg.info;
    at("info/period").text(datesIn("wife.toupiaotime", info.sTime, info.eTime));
    at("info/running").visible(isVoteOpen());
    at("info/over").visible(!isVoteOpen());
    at("tickets/count").text(toText(vote().ticket_num));
    showOrEmpty(list_, proxy_.newJrlist);
}

/// Once all is counted, the fairest is glad, and the last one isn't.
std::string JrToupiaoView::portraitOf(Id wife) const {
    constexpr ArtPaths glad{"beauty/headIcon/*_glad.png"}, sorry{"beauty/headIcon/*_sorry.png"};
    // With no votes everyone would tie, so all keep the plain portrait. A total above 0 also
    // proves that the list isn't empty, so both iterators below can be dereferenced.
    if (isVoteOpen() || proxy_.totalTnum <= 0) return getWifeHeadIconUrl(wife);
    const auto [last, first] = std::ranges::minmax_element(proxy_.newJrlist, {}, &wire::Sjrlist::count);
    // The winner is tested first, so a sole candidate, who is first and last at once, looks glad.
    return first->id == wife ? glad(wife) : last->id == wife ? sorry(wife) : getWifeHeadIconUrl(wife);
}

void JrToupiaoView::fill(const Node& box, const wire::Sjrlist& candidate) const {
    // A candidate missing from the config keeps the row and its votes, but has no portrait and a
    // blank name.
    const auto* wife = conf().wife.find(candidate.id);
    box.at("head").visible(wife != nullptr);
    if (wife) box.at("head").image(portraitOf(candidate.id));
    box.at("name").text(wife ? wife->wname : "");
    const Node count = box.at("count").text(toText(candidate.count));
    // The suffix follows the number, whose width changes with its digits, so the text must be set
    // first. A count at x 100 that is 40 wide puts it at 140.
    box.at("suffix").place(count.place().x + count.size().w, count.place().y);
    box.at("voteBtn").visible(isVoteOpen());
    // 30 votes of 120 in all make a share of 25.
    const double share = percent(static_cast<double>(candidate.count), proxy_.totalTnum);
    const Node bar = box.at("share").visible(!isVoteOpen());
    bar.at("loadingBar").as<Bar>().percent(share);
    bar.at("progressText").text(percentText(share));
}

void addVote(Package& package) {
    package.view<JrToupiaoView>(jrToupiaoView);
    package.view<JrTicketView>(jrTicketView, showTricket);
    package.view<JrRewardView>(jrRewardView, showReward);
    package.command(getUseInfo, [](std::int64_t tickets, Id wife) {
        // Tickets may bring nothing, and then no empty dialog appears.
        const auto show = [](const auto& win) {
            if (!win.empty()) showReward();
        };
        newCS(cs::huodong::hd340Ticket{.num = tickets, .id = wife}).take(sc::jrtphuodong().win, show).send();
    });
    package.bind(sc::jrtphuodong(), [](const auto&) { proxy<VoteProxy>().loadNewTicket(); });
    onInfo(types::vote, [](Id) { jrToupiaoView.show(); });
}

}  // namespace game::activity
