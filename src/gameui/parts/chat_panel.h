// A chat: the lines of one channel or of several tabs, an input and a button to send. It follows its channels by
// itself.
//
//   ChatPanel chat_{*this, {.tabs = {{.channel = &proxy_.chat, .send = sendMes, .older = getHistory}}, .poll = poll}};
//
// The dialog's layout is `use common/chat title=…`, which also raises "blackEvent". One of its own has a `list` for
// each tab, "inputBox" with "input" and "cntText" (`use common/inputBox`), and the event "sendEvent". Rows are `use
// common/chatRow`: "nameText" with "underline", "mesText", "timeText", and if they have them "bg1" to "bg3", "chImg",
// "vipImg", "gmImg" and "head". The text "area" is left to `more`.
#pragma once
#include <deque>
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/chat_channel.h"
#include "gameui/parts/filtered_input.h"

struct ChatTab {
    ChatChannel* channel = nullptr;
    std::string list = "listView", row = "chat/chatItem_1";
    std::function<bool()> maySend{};  // false: the text stays in the input
    std::function<void(const std::string&)> send{};
    std::function<void(Id oldest)> older{};  // pulled down past the first line; what is in view stays there
    std::function<void()> noOlder{};         // the same where there are none
    bool always = false;                     // to new lines wherever the list stands, not only from its end
    bool staffBadges = false;                // game staff keeps title and VIP icon
    std::function<void(const ChatLine&)> tap{};
    std::function<void(const Node&, const ChatLine&)> more{};  // what only these rows draw
};

struct ChatPanelSpec {
    std::vector<ChatTab> tabs{};
    std::string emptyTip = lang("crossyamen.not_null");
    std::function<void()> tried{};  // after each tap on "send" that `maySend` has not stopped: its sound
    std::function<void()> poll{};   // every 5 seconds: `newCS(…).poll()`
};

class [[nodiscard]] ChatPanel {
public:
    ChatPanel(PanelUI& view, ChatPanelSpec spec);
    ChatPanel(const ChatPanel&) = delete;
    void cut(int tab);   // from 1: shows its list and hides the others; what is sent goes there
    void toTop() const;  // the list on show glides to its first line

private:
    void open();
    void refill(std::size_t tab);
    void send();

    const ChatPanelSpec spec_;
    const FilteredInput input_;
    std::deque<List<ChatLine>> lists_{};
    std::size_t tab_ = 0;
};

void fillChatRow(const Node& box, const ChatLine& line, bool staffBadges = false);
