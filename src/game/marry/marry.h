// Marriages between the grown children of two houses: by the matchmaker, by proposing, or by accepting a proposal.
#pragma once
#include "sc/family.h"
#include "sornmvc/package.h"

namespace game::marry {

inline constexpr View<> marryView{"game.marry.MarryView"};
inline constexpr View<> marrySelectView{"game.marry.MarrySelectView"};              // matchmaker or proposal?
inline constexpr View<> marryGetView{"game.marry.MarryGetView"};                    // the matchmaker's candidates
inline constexpr View<> marrySelectTypeView{"game.marry.MarrySelectTypeView"};      // how to pay for one of them
inline constexpr View<> marryBringUpView{"game.marry.MarryBringUpView"};            // the form of a proposal
inline constexpr View<> bringUpRequestView{"game.marry.BringUpRequestView"};        // the proposals of others
inline constexpr View<> mySonListView{"game.marry.MySonListView"};                  // who shall accept one?
inline constexpr View<> bringUpSelectTypeView{"game.marry.BringUpSelectTypeView"};  // how to pay for that
inline constexpr View<> marryEffectView{"game.marry.MarryEffectView"};              // the weddings, one by one

inline constexpr Id withGold = 1, withItem = 2;  // ways to pay

/// The child of another family.
struct Offer {
    Id uid = 0, sid = 0;
};

// For the chosen child
inline constexpr Command<Id> setNoMarryId{"game.marry.MarryCommand.setNoMarryId"};  // by its place, from 1
inline constexpr Id seek = 1, withdraw = 2;
inline constexpr Command<Id> select{"game.marry.MarryCommand.select"};
inline constexpr Command<> reName{"game.marry.MarryCommand.reName"};
inline constexpr Command<std::string> ok{"game.marry.MarryCommand.ok"};  // its new name
inline constexpr Command<> randName{"game.marry.MarryCommand.randName"};

// The matchmaker
inline constexpr Command<> getMarry{"game.marry.MarryCommand.getMarry"};
inline constexpr Command<> rstzhaoqin{"game.marry.MarryCommand.rstzhaoqin"};  // other candidates
inline constexpr Command<Offer> marry{"game.marry.MarryCommand.marry"};
inline constexpr Command<Id> selectMarryItem{"game.marry.MarryCommand.selectMarryItem"};  // pays that way

// Proposing
inline constexpr Command<> bringUpMarry{"game.marry.MarryCommand.bringUpMarry"};
/// Pays that way. The addressee is a player's id as it was typed; empty: anybody.
inline constexpr Command<Id, std::string> selectItem{"game.marry.MarryCommand.selectItem"};

// Answering
inline constexpr Command<bool> request{"game.marry.MarryCommand.request"};  // asks for the proposals; true: shows them
inline constexpr Command<Offer> refuse{"game.marry.MarryCommand.refuse"};
inline constexpr Command<> oneKey{"game.marry.MarryCommand.oneKey"};  // refuses all
inline constexpr Command<Offer> choose{"game.marry.MarryCommand.choose"};
inline constexpr Command<> setSort{"game.marry.MarryCommand.setSort"};
inline constexpr Command<Id> agree{"game.marry.MarryCommand.agree"};  // with this child of his own
inline constexpr Command<Id> selectBringUpItem{"game.marry.MarryCommand.selectBringUpItem"};

inline constexpr Command<> meipo{"game.marry.MarryCommand.meipo"};  // has anybody married meanwhile?

struct MarryProxy : Proxy {
    Signal<> closeBringUpView;  // a proposal has gone out
    Signal<> upJieHun, upBackItem;

    // What the player has chosen; none when it is gone. Good until the next reply.
    const wire::SonInfo* current() const;
    const wire::SoneMarryDate* candidate() const;
    const wire::SoneMarryDate* proposal() const;
    std::vector<wire::SonInfo> matches() const;  // own children who could accept that proposal

    Id currentId = 0, selectId = 0;                // who seeks a match; who accepts one
    Offer marryId{}, qListId{};                    // the candidate, the proposal
    bool isDown = false;                           // the ablest match stands first
    std::vector<wire::SonJieHunWin> jieHunList{};  // weddings that are still to be celebrated
};

std::string shortNumber(std::int64_t value);  // three digits, cut off: 11599 is 1.15万

void init(Package& package);

}  // namespace game::marry
