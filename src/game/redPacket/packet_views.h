// Tickets and packets, and the dialogs that send one, open one and tell about one.
#pragma once
#include "game/redPacket/redPacket.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::redPacket {

// The page given to the constructor only picks the first tab; after that tabs_ knows which one is
// open.
class RedPacketView : public Screen {
public:
    explicit RedPacketView(Id page);

private:
    void showTimes();
    void followTickets();
    void draw(int page);

    // Shared with the commands, whose updateView signal this screen hears.
    RedPacketProxy& proxy_ = proxy<RedPacketProxy>();
    TabFM tabs_{};
    List<wire::MyRedTicketList> tickets_;
    List<wire::Hbhblist> packets_;
};

class RedPacketOpen : public Dialog {
public:
    explicit RedPacketOpen(const wire::Hbhblist& packet);

private:
    // Set by the first tap on the seal and not reset, so a dialog opens one packet only.
    bool isOpened_ = false;
};

struct RedPacketSend : Dialog {
    explicit RedPacketSend(Id ticket);
};

class SendInfoView : public Dialog {
public:
    SendInfoView();

private:
    List<wire::HbmyRedList> list_;
};

// A picture of one moment: later replies do not change it.
class RedPacketDetailView : public Dialog {
public:
    explicit RedPacketDetailView(const wire::Hbhblist& packet);

private:
    List<wire::HbGetHbList> takers_;
};

}  // namespace game::redPacket
