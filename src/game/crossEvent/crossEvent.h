// What the events between servers share: the court hall's, and the races of power and of intimacy. Each of them
// describes these screens for itself.
#pragma once
#include "gameui/parts/chat_panel.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/tier_list.h"
#include "sc/common.h"

namespace game::crossEvent {

bool isShown(Id event);                                // it is open, if only for its results
void enter(const std::string& action, View<> screen);  // once granted, the screen takes the place of the list of events

void showCard(const RankRow& player);

// ---- the chat

void askHistory(const std::string& action, Id oldest);
void showNewest(const Node& mesPanel, const ChatChannel& chat);  // without lines the panel stays as it is

class EventChatView : public Dialog {
public:
    EventChatView(std::string_view layout, ChatTab tab, std::function<void()> poll);

private:
    ChatPanel chat_;
};

// ---- the preselection on the player's own server

struct PreRankSpec {
    std::string layout;
    const std::vector<wire::Scblist>& rows;
    const wire::Scbrid& own;
    std::string column, ownScore;  // over the scores; before his own
    std::int64_t admitted;
    Command<> request;
};

class PreRankView : public RankScreen<Screen> {
public:
    explicit PreRankView(const PreRankSpec& spec);

private:
    std::optional<OwnLine> ownLine() const;

    const PreRankSpec spec_;
};

// ---- what servers and players get

inline constexpr int serverTab = 1, playerTab = 2;

struct RewardSpec {
    std::string layout;
    const std::vector<wire::Scbhdrwd>&serverTiers, &playerTiers;
    Claim state;       // of the server's reward, at opening: `locked` lasts until the end, with `over` there is none
    std::int64_t end;  // server second
    Command<> claim;
    Signal<>& claimed;
    std::function<std::string(int tab)> rank;  // the line above the time
};

class RewardView : public Screen {
public:
    explicit RewardView(RewardSpec spec);

private:
    void showTab(int tab) const;
    void setState(Claim state);

    RewardSpec spec_;
    TierList servers_, players_;
    TabFM tabs_;
};

}  // namespace game::crossEvent
