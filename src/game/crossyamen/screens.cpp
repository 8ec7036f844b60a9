// The screen before the hall, and the hall's own.
#include "game/crossEvent/crossEvent.h"
#include "game/crossyamen/crossyamen_views.h"
#include "game/help/help.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"

namespace game::crossyamen {

static Id phase() { return sc::kuayamen().hdinfo.hd_status; }

static void fillServer(const Node& box, const wire::SeverInfo& server) {
    const bool isOdd = server.rid % 2 == 1;
    const char* colour = isOdd ? "blood" : "ink";
    box.at("bg").visible(isOdd);
    box.at("rank").text(lang("crossyamen.rank", server.rid)).colour(colour);
    box.at("area").text(serverName(server.sid)).colour(colour);
    box.at("name").text(serverName(server.sid) + lang("crossyamen.local_first", server.name)).colour(colour);
    box.at("jifen").text(lang("crossyamen.score", server.num)).colour(colour);
}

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
            if (phase() == preselection || phase() == pause) tip(lang("crossyamen.not_enter"));
            else showMainView();
        });
        on("prerank", showPreListReward);
        on("helpEvent", [] { help::showHelp("crossyamen"); });
        listen(event_.updateState, [this] { updateState(); });
        listen(event_.updateYuxuan, [this] { showTicket(); });
        updateState();
    }

private:
    void updateState() {
        if (phase() < preselection || phase() > results) return;
        const bool isOpen = phase() >= contest;
        startCountdown();
        showTicket();
        for (const char* part : {"gRanks", "status", "enterLight"}) at(part).visible(isOpen);
        at("btnBg").visible(!isOpen);
        buttonClickEnabled(at("btnEnter"), isOpen);
        if (isOpen) showServers();
    }

    void startCountdown() const {
        const auto& times = sc::kuayamen().hdinfo;
        if (phase() == preselection) count("crossyamen.pre_counttime", times.yueTime.cd);
        else if (phase() == pause) count("crossyamen.ready_counttime", times.yushowTime.cd);
        else if (phase() == contest) count("crossyamen.end_counttime", times.eTime.cd);
        else if (event_.activityInfo) count("crossyamen.reward_counttime", {.next = event_.activityInfo->showTime});
    }

    void count(std::string_view heading, const wire::CdLabel& cd) const {
        CountdownSpec spec{.end = fixedEnd(cd.next)};
        if (phase() != results) spec.atEnd = [label = cd.label] { time::adok(label); };
        at("content").text(lang(heading));
        countDown(at("content_0"), std::move(spec));
    }

    void showTicket() const {
        const bool holds = CrossYamenProxy::isGetTicket();
        const std::string words = lang(holds ? "crossyamen.get_ticket" : "crossyamen.not_get_ticket");
        at("status").text(phase() == results ? "" : words).colour(holds ? "white" : "red");
    }

    void showServers() {
        constexpr std::size_t cards = 3;
        const auto& servers = sc::kuayamen().severRank;
        at("gRanks/empty").visible(servers.empty());
        if (servers.empty()) return;
        for (std::size_t i = 0; i < cards; ++i)
            fillCard(at("gRanks/rank" + toText(i + 1)), i < servers.size() ? &servers[i] : nullptr);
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
        listen(event_.updateState, [this] { updateState(); });
        listen(event_.upYamenView, [this] { showControls(); });
        listen(event_.chatMes.changed, [this] { updateChat(); });
        listen(event_.updateListReward, [this] { beckon(false); });
        listen(event_.updateLingquState, [this] { beckon(isRewardWaiting()); });
        listen(event_.updateFirstScoreRank, [this] { showLeader(); });
        getMyRank();
        updateState();
        updateChat();
    }

    void close() override {
        enterCrossYamen();
        crossYamenDetail.show();
        PanelUI::close();
    }

private:
    void updateState() const {
        const bool isOver = phase() == results, isOutside = phase() == contest && !CrossYamenProxy::isGetTicket();
        card_.visible(isOver);
        at("outside").visible(isOutside);
        beckon(isRewardWaiting());
        showControls();
        if (phase() >= contest) upYamenView();
        if (!isOver) return;
        showLeader();
        if (event_.activityInfo) countDown(card_.at("time_0"), {.end = fixedEnd(event_.activityInfo->showTime)});
    }

    bool isRewardWaiting() const { return phase() == results && event_.lingquState == 0; }

    void beckon(bool pulses) const {
        const Node button = at("btnReward").stopActions().scale(1);
        if (pulses) repeatScale(button);
    }

    void showLeader() const {
        if (const Id server = sc::kuayamen().firstScoreRank.sid) card_.at("area").text(serverName(server));
    }

    void showControls() const { at("btnVisitBg").visible(CrossYamenProxy::isGetTicket()); }
    void updateChat() const { crossEvent::showNewest(find("mesPanel"), event_.chatMes); }

    CrossYamenProxy& event_ = proxy<CrossYamenProxy>();
    const Node card_ = find("blackBg");
};

}  // namespace

void addScreens(Package& package) {
    package.view<CrossYamenDetail>(crossYamenDetail);
    package.view<YamenView>(yamenView, showCrossYamenView);
}

}  // namespace game::crossyamen
