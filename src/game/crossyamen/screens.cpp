// The screen before the hall, and the hall's own.
#include "game/crossEvent/crossEvent.h"
#include "game/crossyamen/crossyamen_views.h"
#include "game/help/help.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"

namespace game::crossyamen {

// Runs the screen before the hall and the hall itself, both steered by the phase in the server's
// state. Each redraws through its updateState, which chooses what is visible and which end to
// count down to. The first leads into the hall, and closing the hall brings the first one back.
// Comparisons with >= and <= rely on the phases rising from preselection through pause and contest
// to results.
static Id phase() { return sc::kuayamen().hdinfo.hd_status; }

// The stripe follows the rank the server sent, not the row's position: rank 5 gets the background
// and blood, rank 4 no background and ink. Both cases set every part, so a row can be filled again
// with another server.
static void fillServer(const Node& box, const wire::SeverInfo& server) {
    const bool isOdd = server.rid % 2 == 1;
    const char* colour = isOdd ? "blood" : "ink";
    box.at("bg").visible(isOdd);
    box.at("rank").text(lang("crossyamen.rank", server.rid)).colour(colour);
    box.at("area").text(serverName(server.sid)).colour(colour);
    box.at("name").text(serverName(server.sid) + lang("crossyamen.local_first", server.name)).colour(colour);
    box.at("jifen").text(lang("crossyamen.score", server.num)).colour(colour);
}

// A null server means the place is vacant and puts a dash in each text. Each part is set either
// way, so a vacant card fills properly at a later redraw.
static void fillCard(const Node& card, const wire::SeverInfo* server) {
    card.at("vacant").visible(!server);
    card.at("name").text(server ? server->name : "-");
    card.at("jifen").text(server ? lang("crossyamen.zongjifen", server->num) : "-");
    card.at("area").text(server ? serverName(server->sid) : "-");
    card.at("maxjifen").text(server ? serverName(server->sid) + lang("crossyamen.local_first1") : "-");
}

namespace {

class CrossYamenDetail : public Screen {
public:
    CrossYamenDetail() : Screen("crossyamen.crossActivityDetail") {
        on("enter", [] {
            // Contest and results both let him in; before that he only gets a tip.
            if (phase() == preselection || phase() == pause) tip(lang("crossyamen.not_enter"));
            else showMainView();
        });
        on("prerank", showPreListReward);
        on("helpEvent", [] { help::showHelp("crossyamen"); });
        draws([this] { updateState(); });
        // Reads the phase and the label when the time runs out, not when the screen opens. Results
        // is left out because its term carries no label to ask with.
        const auto askForNext = [this] {
            if (phase() != results) time::adok(term().cd.label);
        };
        // A function rather than a fixed end, so that it can follow the phase. An unknown phase
        // has no end.
        const auto end = [this] { return isKnown() ? std::optional(term().cd.next) : std::nullopt; };
        countDown(at("content_0"), {.end = end, .atEnd = askForNext});
    }

private:
    // Check this before using term(), which treats every phase it does not name as results.
    static bool isKnown() { return phase() >= preselection && phase() <= results; }

    void updateState() {
        at("plate").visible(isKnown());
        if (!isKnown()) return;
        // With unknown phases gone above, this means contest or results.
        const bool isOpen = phase() >= contest;
        at("content").text(lang(term().heading));
        showTicket();
        for (const char* part : {"gRanks", "status", "enterLight"}) at(part).visible(isOpen);
        at("btnBg").visible(!isOpen);
        buttonClickEnabled(at("btnEnter"), isOpen);
        if (isOpen) showServers();
    }

    /// What the time counts down to.
    struct Term {
        std::string_view heading;
        wire::CdLabel cd;
    };
    // For results the end is the event's showTime, or 0 while activityInfo is missing. The
    // headings are literals, so the string_view stays valid after the return.
    Term term() const {
        const auto& times = sc::kuayamen().hdinfo;
        if (phase() == preselection) return {"crossyamen.pre_counttime", times.yueTime.cd};
        if (phase() == pause) return {"crossyamen.ready_counttime", times.yushowTime.cd};
        if (phase() == contest) return {"crossyamen.end_counttime", times.eTime.cd};
        return {"crossyamen.reward_counttime", {.next = event_.activityInfo ? event_.activityInfo->showTime : 0}};
    }

    void showTicket() const {
        const bool holds = CrossYamenProxy::isGetTicket();
        const std::string words = lang(holds ? "crossyamen.get_ticket" : "crossyamen.not_get_ticket");
        at("status").text(phase() == results ? "" : words).colour(holds ? "white" : "red");
    }

    // The first three servers fill the cards and the others the list. With 2 servers the third
    // card gets null and the list is empty; with 5 the list gets the last two.
    void showServers() {
        constexpr std::size_t cards = 3;
        const auto& servers = sc::kuayamen().severRank;
        at("gRanks/empty").visible(servers.empty());
        if (servers.empty()) return;
        for (std::size_t i = 0; i < cards; ++i)
            fillCard(at("gRanks/rank" + toText(i + 1)), i < servers.size() ? &servers[i] : nullptr);
        // min keeps the start within the vector: for 2 servers it is begin + 2, the end, where
        // begin + 3 would lie beyond it.
        others_.show({servers.begin() + static_cast<std::ptrdiff_t>(std::min(cards, servers.size())), servers.end()});
    }

    CrossYamenProxy& event_ = proxy<CrossYamenProxy>();
    List<wire::SeverInfo> others_{*this, "gRanks/listView", "crossyamen/itemCrossActivityDetail", fillServer};
};

class YamenView : public yamen::HallScreen {
public:
    YamenView() : HallScreen(proxy<CrossYamenProxy>()) {
        on("rewardEvent", showListReward);
        on("rankEvent", showListRank);
        on("chatEvent", showChatView);
        getMyRank();
        draws([this] { updateState(); });
    }

    // Leaves for the screen before the hall, which is shown before this panel goes. PanelUI::close
    // is named outright, so no close() of HallScreen runs in between.
    void close() override {
        enterCrossYamen();
        crossYamenDetail.show();
        PanelUI::close();
    }

private:
    void updateState() {
        const bool isOver = phase() == results, isIn = CrossYamenProxy::isGetTicket();
        card_.visible(isOver);
        at("outside").visible(phase() == contest && !isIn);
        at("btnVisitBg").visible(isIn);
        beckon(isOver && event_.lingquState == 0);
        crossEvent::showNewest(find("mesPanel"), event_.chatMes);
        // What follows belongs to the results card, which is hidden until then.
        if (!isOver) return awaitResults();
        // A server id of 0 means there is no winner to name, and the text stays as it was.
        if (const Id server = sc::kuayamen().firstScoreRank.sid) card_.at("area").text(serverName(server));
        if (event_.activityInfo) countDown(card_.at("time_0"), {.end = fixedEnd(event_.activityInfo->showTime)});
    }

    /// The contest may end while he is inside.
    void awaitResults() const {
        // The countdown sits on the results card, which is hidden during the contest; it is there
        // for the request at its end. An end of 0 is no end, and counting to it would make no
        // sense.
        const auto& end = sc::kuayamen().hdinfo.eTime.cd;
        if (phase() != contest || end.next == 0) return;
        // Copies the label, since the state that end refers to may have changed by the time this
        // runs.
        const auto ask = [label = end.label] { time::adok(label); };
        countDown(card_.at("time_0"), {.end = fixedEnd(end.next), .atEnd = ask});
    }

    void beckon(bool pulses) {
        // exchange stores the new wish and returns the old one. If they are equal nothing happens,
        // so a redraw does not restart a running pulse.
        if (std::exchange(beckons_, pulses) == pulses) return;
        // Stopping may catch the button half grown, hence the scale back to 1 before a new pulse
        // or none.
        const Node button = at("btnReward").stopActions().scale(1);
        if (pulses) repeatScale(button);
    }

    CrossYamenProxy& event_ = proxy<CrossYamenProxy>();
    const Node card_ = find("blackBg");
    bool beckons_ = false;
};

}  // namespace

void addScreens(Package& package) {
    package.view<CrossYamenDetail>(crossYamenDetail);
    package.view<YamenView>(yamenView, showCrossYamenView);
}

}  // namespace game::crossyamen
