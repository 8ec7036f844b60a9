// The academy rooms on the drill ground: a host and three guests earn learning by the minute, and learning raises
// the skills of all servants.
#pragma once
#include <optional>
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::government {

enum News : Id { seatLost = 1, roomEnded = 2 };

inline constexpr View<> governmentView{"game.government.GovernmentView"};      // the hall of open rooms
inline constexpr View<> governmentInside{"game.government.GovernmentInside"};  // one of them
inline constexpr View<> governmentSkill{"game.government.GovernmentSkill"};
inline constexpr View<> governmentAddDesk{"game.government.GovernmentAddDesk"};
inline constexpr View<> governmentFindDesk{"game.government.GovernmentFindDesk"};
inline constexpr View<Id> governmentPopView{"game.government.GovernmentPopView"};  // tells News
inline constexpr View<std::string, Call> governmentMessageView{"game.government.GovernmentMessageView"};
inline constexpr View<> governmentFightView{"game.government.GovernmentFightView"};        // the debate about a seat
inline constexpr View<bool> governmentResultView{"game.government.GovernmentResultView"};  // has he won?
inline constexpr View<> upSkillView{"game.government.UpSkillView"};

inline constexpr Command<> showGovernmentView{"game.government.GovernmentCommand.showGovernmentView"};  // or his room
inline constexpr Command<> showGovernmentInside{"game.government.GovernmentCommand.showGovernmentInside"};
inline constexpr Command<> showGovernmentSkill{"game.government.GovernmentCommand.showGovernmentSkill"};
inline constexpr Command<> showGovernmentAddDesk{"game.government.GovernmentCommand.showGovernmentAddDesk"};
inline constexpr Command<> showGovernmentFindDesk{"game.government.GovernmentCommand.showGovernmentFindDesk"};
inline constexpr Command<Id> showGovernmentPopView{"game.government.GovernmentCommand.showGovernmentPopView"};
inline constexpr Command<std::string, Call> showGovernmentMessageView{
    "game.government.GovernmentCommand.showGovernmentMessageView"};
inline constexpr Command<> showGovernmentFightView{"game.government.GovernmentCommand.showGovernmentFightView"};
inline constexpr Command<bool> showGovernmentResultView{"game.government.GovernmentCommand.showGovernmentResultView"};
inline constexpr Command<> showUpSkillView{"game.government.GovernmentCommand.showUpSkillView"};
inline constexpr Command<> closeGovernmentView{"game.government.GovernmentCommand.closeGovernmentView"};
inline constexpr Command<> closeGovernmentFightView{"game.government.GovernmentCommand.closeGovernmentFightView"};

/// A seat from 1 to 3 in the room of a host, and who sits there.
struct Place {
    Id guest = 0, host = 0, seat = 0;
};
inline constexpr Command<> listinfo{"game.government.GovernmentCommand.listinfo"};
inline constexpr Command<> opendesk{"game.government.GovernmentCommand.opendesk"};
inline constexpr Command<Id> comein{"game.government.GovernmentCommand.comein"};  // into the room of this host
inline constexpr Command<std::string> comeinTyped{"game.government.GovernmentCommand.comeinTyped"};
inline constexpr Command<Place> sitdown{"game.government.GovernmentCommand.sitdown"};
inline constexpr Command<Place> ti{"game.government.GovernmentCommand.ti"};               // challenges the guest
inline constexpr Command<Place> locking{"game.government.GovernmentCommand.CS_locking"};  // the host shields him
inline constexpr Command<> upSkill{"game.government.GovernmentCommand.upSkill"};          // learns the next level
inline constexpr Command<std::string> findDesk{"game.government.GovernmentCommand.findDesk"};

Id getSkillLv(Id skill);  // the levels that the player's learning adds to an aptitude skill of every servant

// A room earns by the official rank that it was opened with.
std::string getGuan(Id level);
std::int64_t singleInCome(Id level);  // a minute
std::int64_t totalIncome(Id level, std::int64_t seconds);

using Guest = wire::fUserInfo3;
enum class Challenge { rankTooLow, alreadySeated, allowed, titleTooLow };
Challenge canFight(const Guest& guest);
bool isDeskOwner();  // of the room that was entered last

/// The hall, the room and the results are sc::hanlin().
struct GovernmentProxy : Proxy {
    Signal<> showInfo;  // a room has been found
    Signal<> closeGovernmentView, closeFightView;

    std::optional<Id> lockedGuest;  // by this player, in his room: some servers say so only when he enters it again

    // News that the player has not read yet: somebody has taken his seat; a room's time is up
    std::optional<wire::HanLinWinTim> timInfo;
    std::optional<wire::HanLinWinFang> fangInfo;
};

void init(Package& package);

}  // namespace game::government
