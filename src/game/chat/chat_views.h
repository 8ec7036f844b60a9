// The window with the three channels, and the list of those who are blocked.
#pragma once
#include "game/chat/chat.h"
#include "gameui/parts/chat_panel.h"
#include "gameui/tabs.h"

namespace game::chat {

class ChatView : public Dialog {
public:
    explicit ChatView(Id channel);

private:
    void addTabs();
    void enter(int channel);
    void showPacketTip(bool isUnion) const;
    void showTabs() const;
    void showUnionDot() const;
    void runNotice() const;

    ChatProxy& proxy_ = proxy<ChatProxy>();
    ChatPanel chat_;
    TabFM tabs_{};
};

class ChatBlackView : public Dialog {
public:
    ChatBlackView();

private:
    List<wire::FuserData> list_;
};

}  // namespace game::chat
