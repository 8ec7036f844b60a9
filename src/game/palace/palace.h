// The palace: who holds its titles. Everybody may greet them once a day; they draw a salary and post a declaration.
#pragma once
#include "gameui/dialog.h"
#include "sc/ranking.h"

namespace game::palace {

inline constexpr View<> palaceView{"game.palace.PalaceView"};
inline constexpr View<> kingHistoryView{"game.palace.KingHistoryView"};
inline constexpr View<wire::FuserData> kingDetailView{"game.palace.KingDetailView"};
inline constexpr View<Id> reNameView{"game.palace.ReNameView"};  // the declaration for this title

inline constexpr Command<Id, Id> qingAn{"game.palace.PalaceCommand.qingAn"};  // title and holder; 0: none in particular
inline constexpr Command<> forKingRwd{"game.palace.PalaceCommand.forKingRwd"};
inline constexpr Command<Id, std::string> setKingDec{"game.palace.PalaceCommand.setKingDec"};
inline constexpr Command<> showKingHistory{"game.palace.PalaceCommand.showKingHistory"};
inline constexpr Command<wire::FuserData> showKingView{"game.palace.PalaceCommand.showKingView"};

struct Title {
    Id id = 0, chid = 0;  // its row in the table; as players wear it and requests name it
    std::vector<wire::FuserData> kings{};
    std::vector<wire::fUserInfo> pastKings{};
};

struct PalaceProxy : Proxy {
    Signal<> upKingReveice;  // the salary has been granted

    static std::vector<Title> kingsInfo();  // those that this server shows, the highest first
};

/// Greeting and salary, for a screen that has `use palace/audience`. The screen answers "qingAnEvent" itself.
void showAudience(PanelUI& view, const std::function<void(const Node& salary)>& pulse);

/// A line of a title's history, in a "palace/palace4".
void showPastKing(const Node& box, Id number, std::string_view name, std::int64_t since);

void init(Package& package);

}  // namespace game::palace
