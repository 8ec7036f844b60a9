// The way into the game: the title screen, the list of servers, and the entry into one of them.
#pragma once
#include "game/baner/visits.h"
#include "sornmvc/package.h"

namespace game::baner {

inline constexpr View<> banerView{"game.baner.BanerView"};  // the title screen
inline constexpr View<> newServerListView{"game.baner.NewServerListView"};
inline constexpr View<> customerView{"game.baner.CustomerView"};  // how to reach those who run the game

inline constexpr Command<> showBaner{"game.baner.BanerCommand.showBaner"};
inline constexpr Command<> requestSer{"game.baner.BanerCommand.requestSer"};  // asks for the servers
inline constexpr Command<> showServerList{"game.baner.BanerCommand.showServerList"};
inline constexpr Command<Id> pickByID{"game.baner.BanerCommand.pickByID"};
inline constexpr Command<> initGame{"game.baner.BanerCommand.initGame"};  // enters the chosen server
inline constexpr Command<> changeAccount{"game.baner.BanerCommand.changeAccount"};
inline constexpr Command<> customer{"game.baner.BanerCommand.customer"};
inline constexpr Command<> exitGame{"game.baner.BanerCommand.exitGame"};  // the phone's back key

class BanerProxy : public Proxy {
public:
    bool isListed = false;         // the servers are known
    bool isInBaner = true;         // before the entry into the game
    bool isChangeAccount = false;  // the next login waits for the player

    void loadServerList();  // chooses the server entered last, on the first day the last one of the list
    void setPickByID(Id id);
    const wire::Server* getServerByID(Id id) const;  // in place of an unknown one the last; none in an empty list
    const wire::Server* getNowPickData() const { return getServerByID(pickID_); }

    void enter();                        // the chosen server is one that the player knows
    std::vector<Visit> visited() const;  // those that are still there, the latest first

private:
    Id pickID_ = 1;
    Visits visits_;
};

/// For test accounts: logs in, enters and creates a role by itself. On when the setting gives them a password.
bool isAutoCreateAccount();

void init(Package& package);

}  // namespace game::baner
