// The keys by which the wives' screens reach each other. Gifts and skills are those of `currentWifeId`.
#pragma once
#include "game/wife/wife.h"
#include "gameui/rich_text.h"

namespace game::wife {

// Visits
inline constexpr View<> wifeItemView{"game.wife.WifeItemView"};
inline constexpr View<> moreXxooView{"game.wife.MoreXxooView"};
inline constexpr View<Id> xxooView{"game.wife.XxooView"};
inline constexpr View<Id> birthView{"game.wife.BirthView"};  // of this child
inline constexpr View<Id> getWifeView{"game.wife.GetWifeView"};
/// Spends one vigour or, with the flag, all. The callback runs whatever the server answers.
inline constexpr Command<bool, std::function<void()>> randomf{"game.wife.WifeCommand.randomf"};
inline constexpr Command<> reset{"game.wife.WifeCommand.reset"};  // restores the vigour
inline constexpr Command<> love{"game.wife.WifeCommand.love"};    // a visit for gold
inline constexpr Command<> showWifeItem{"game.wife.WifeCommand.showWifeItem"};
inline constexpr Command<> showMoreXxoo{"game.wife.WifeCommand.showMoreXxoo"};
inline constexpr Command<> openBirth{"game.wife.WifeCommand.openBirth"};  // if there has been one

// Her page
inline constexpr Id gifts[] = {91, 92, 93, 94};  // two items for closeness, two for charm
inline constexpr View<> wifeView{"game.wife.WifeView"};
inline constexpr View<> giftView{"game.wife.GiftView"};
inline constexpr View<> wifeSkillView{"game.wife.WifeSkillView"};
inline constexpr Command<> gift{"game.wife.WifeCommand.gift"};
inline constexpr Command<> skill{"game.wife.WifeCommand.skill"};
inline constexpr Command<Id> btnUse{"game.wife.WifeCommand.btnUse"};  // gives her this item
inline constexpr Command<Id> skillLvUp{"game.wife.WifeCommand.skillLvUp"};

// Consort ranks
inline constexpr View<> wifeOrderView{"game.wife.WifeOrderView"};
inline constexpr View<Id> wifeOrderDetail{"game.wife.WifeOrderDetail"};  // of this wife
inline constexpr View<Id> wifeWeifenList{"game.wife.WifeWeifenList"};
inline constexpr View<Conferral> wifeWeifenResult{"game.wife.WifeWeifenResult"};
inline constexpr Command<Conferral> cefeng{"game.wife.WifeCommand.CS_cefeng"};

/// A question with two answers, plain or in colours.
struct Question {
    std::string text{};
    Runs runs{};
    Buttons answers{};
};
inline constexpr View<Question> commonDialog{"game.wife.CommonDialog"};
inline constexpr Command<Runs, Buttons> showCommonConfirm{"game.wife.WifeCommand.showCommonConfirm"};
inline constexpr Command<std::string, Buttons> showCommonConfirm1{"game.wife.WifeCommand.showCommonConfirm1"};

inline WifeProxy& wives() { return proxy<WifeProxy>(); }

}  // namespace game::wife
