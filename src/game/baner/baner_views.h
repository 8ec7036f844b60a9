// The title screen, the list of servers, and how to reach those who run the game.
#pragma once
#include "game/baner/baner.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::baner {

class BanerView : public Screen {
public:
    BanerView();

private:
    void upState() const;
    void createTestAccount();

    BanerProxy& proxy_ = proxy<BanerProxy>();
};

class NewServerListView : public Dialog {
public:
    NewServerListView();

private:
    void fill();
    void openGroup(Id group);  // the number of its first server

    BanerProxy& proxy_ = proxy<BanerProxy>();
    List<Visit> visited_;
    List<Id> groups_;
    List<wire::Server> servers_;
    Id group_ = 0;
};

class CustomerView : public Dialog {
public:
    CustomerView();

private:
    void fill() const;
};

}  // namespace game::baner
