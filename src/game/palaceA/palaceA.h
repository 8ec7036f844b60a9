// The palace as it has become: a hall for each title. Greeting, salary and declaration are those of game/palace.
#pragma once
#include "sc/ranking.h"
#include "sornmvc/package.h"

namespace game::palaceA {

/// One holding of a title: the holder's card, with that title and the declaration that he posted for it.
struct King : wire::FuserData {
    std::int64_t num = 0;  // his popularity
    std::int64_t since = 0;
    bool isCurrent = false;
};
using Kings = std::vector<King>;

inline constexpr View<> palaceLocationView{"game.palaceA.PalaceLocationView"};
inline constexpr View<Id> palaceView{"game.palaceA.PalaceView"};  // the hall of this title
inline constexpr View<> popularRankView{"game.palaceA.PopularRankView"};
inline constexpr View<Kings, Id> historyKingView{"game.palaceA.HistoryKingView"};

inline constexpr Command<> showPalaceLocationView{"game.palaceA.PalaceACommand.showPalaceLocationView"};
inline constexpr Command<Id> showPalaceView{"game.palaceA.PalaceACommand.showPalaceView"};
inline constexpr Command<> showPopularRankView{"game.palaceA.PalaceACommand.showPopularRankView"};
inline constexpr Command<Kings, Id> showHistoryKingView{"game.palaceA.PalaceACommand.showHistoryKingView"};

// Both read sc::huanggong().infov2, and leave out those whose card has not come.
Kings getKingListWithWid(Id title);  // who holds it now, the earliest first
Kings getHistoryList(Id title);      // all who ever did, the newest first

void init(Package& package);

}  // namespace game::palaceA
