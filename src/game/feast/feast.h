// The tavern, where players give banquets. In the old one a guest brings a gift or makes trouble; in the revised one
// he sends a servant. Each has a section of the state, and both fill the same proxy.
#pragma once
#include <optional>
#include "gameui/things.h"
#include "sornmvc/package.h"

namespace game::feast {

inline constexpr Id homeFeast = 1, officialFeast = 2;  // the kinds of banquets
inline constexpr Id trouble = 4;                       // in place of a gift, 1 to 3

/// The callback runs when it is open.
inline constexpr Command<std::function<void()>> showFeastView{"game.feast.FeastCommand.showFeastView"};
inline constexpr Command<> showExchangeView{"game.feast.FeastCommand.showExchangeView"};
inline constexpr Command<Id> goto_{"game.feast.FeastCommand.goto"};  // to the banquet of the player with this uid
inline constexpr Command<std::string> gotoTyped{"game.feast.FeastCommand.gotoTyped"};
inline constexpr Command<std::string> find{"game.feast.FeastCommand.find"};  // a host's uid, as it was typed

inline constexpr Command<> showHoldView{"game.feast.FeastCommand.showHoldView"};
inline constexpr Command<bool> setIsOpen{"game.feast.FeastCommand.setIsOpen"};
inline constexpr Command<Id> holdFeast{"game.feast.FeastCommand.holdFeast"};
inline constexpr Command<Id, Id> showChooseView{"game.feast.FeastCommand.showChooseView"};  // host, seat from 1
inline constexpr Command<Id, Id, Id> joinFeast{"game.feast.FeastCommand.joinFeast"};  // and the gift, or the servant
inline constexpr Command<> closeDinnerView{"game.feast.FeastCommand.closeDinnerView"};
inline constexpr Command<> showMesView{"game.feast.FeastCommand.showMesView"};
inline constexpr Command<> showFindView{"game.feast.FeastCommand.showFindView"};
inline constexpr Command<> rank{"game.feast.FeastCommand.rank"};
inline constexpr Command<Id> exchangeProp{"game.feast.FeastCommand.exchangeProp"};
inline constexpr Command<> shopRefresh{"game.feast.FeastCommand.shopRefresh"};
inline constexpr Command<> joinSound{"game.feast.join"};

inline constexpr View<> feastView{"game.feast.FeastView"}, holdView{"game.feast.HoldView"};
inline constexpr View<> dinnerView{"game.feast.DinnerView"}, gotoView{"game.feast.GotoView"};
inline constexpr View<Id, Id> chooseView{"game.feast.ChooseView"}, chooseView2{"game.feast.ChooseView2"};
inline constexpr View<Id> sucView{"game.feast.SucView"};
inline constexpr View<> feastMesView{"game.feast.FeastMesView"}, overView{"game.feast.OverView"};
inline constexpr View<> awardView{"game.feast.AwardView"}, mesView{"game.feast.MesView"};
inline constexpr View<> findView{"game.feast.FindView"}, rankView{"game.feast.RankView"};
inline constexpr View<> exchangeView{"game.feast.ExchangeView"};

bool isRevised();  // the server may switch at any time
bool isShut();     // it has switched the old one off, and the revised one not on

/// What the points shop has.
struct Good {
    Id id = 0;
    Reward item{};
    std::int64_t price = 0;
    Id discount = 10;  // tenths of the full price
    bool isBought = false;
};
struct Shop {
    std::int64_t score = 0;
    std::vector<Good> goods{};
};

/// Records, ranking and counters have no second form: they are sc::jiulou().
struct FeastProxy : Proxy {
    Signal<> upFindUser;  // a search has found somebody's banquet
    Signal<> closeChooseView, closeHoldView, closeFindView, closeDinnerView;

    std::vector<wire::SjyInfo> feastList;          // the public ones
    Id feastType = 0;                              // of his own; 0: he holds none
    wire::SyhInfo presentInfo;                     // the one that he visits
    std::optional<wire::SyhBaseInfo> fuser;        // what the last search has found
    std::optional<wire::JiuLouWinYhNew> guestwin;  // of his own, until he has read it
    bool isOpen = false;                           // shall his next one be public?

    static Shop shopInfo();
};

void init(Package& package);

}  // namespace game::feast
