// The duel: two servants or two wives meet, and each player backs one of them with his own of the same name.
#pragma once
#include <array>
#include <optional>
#include "gameui/things.h"
#include "sc/contests.h"
#include "sornmvc/package.h"

namespace game::manDuel {

inline constexpr View<int> manDuelView{"game.manDuel.ManDuelView"};      // at this tab; 0: the first
inline constexpr View<int> womanDuelView{"game.manDuel.WomanDuelView"};  // the same, with other music
inline constexpr View<> startDuelView{"game.manDuel.StartDuelView"};
inline constexpr View<Id> paiQianServantView{"game.manDuel.PaiQianServantView"};  // a servant or wife that he has
inline constexpr View<> resultShowView{"game.manDuel.ResultShowView"};
inline constexpr View<> personRankView{"game.manDuel.PersonRankView"};
inline constexpr View<> winnerRankView{"game.manDuel.WinnerRankView"};  // the same as a screen, which nothing opens
inline constexpr View<> awardPopuView{"game.manDuel.AwardPopuView"};    // what the two sides get
inline constexpr View<std::vector<Reward>> awardPopuInfoView{"game.manDuel.AwardPopuInfoView"};

inline constexpr Command<> showDuelView{"game.manDuel.ManDuelCommand.showDuelView"};
inline constexpr Command<> getEnterActCall{"game.manDuel.ManDuelCommand.getEnterActCall"};  // the screen of the phase
inline constexpr Command<> showStartDuelView{"game.manDuel.ManDuelCommand.showStartDuelView"};    // the same
inline constexpr Command<> showResultShowView{"game.manDuel.ManDuelCommand.showResultShowView"};  // the same
inline constexpr Command<Id> showPaiQianServantView{"game.manDuel.ManDuelCommand.showPaiQianServantView"};
/// Whom, and what closes once he has gone.
inline constexpr Command<Id, std::function<void()>> getSendServantCall{
    "game.manDuel.ManDuelCommand.getSendServantCall"};
inline constexpr Command<> getRankCall{"game.manDuel.ManDuelCommand.getRankCall"};
inline constexpr Command<> showPersonRankView{"game.manDuel.ManDuelCommand.showPersonRankView"};  // the same
inline constexpr Command<> getRewardsCall{"game.manDuel.ManDuelCommand.getRewardsCall"};
inline constexpr Command<> showAwardPopuView{"game.manDuel.ManDuelCommand.showAwardPopuView"};
inline constexpr Command<std::vector<Reward>> showAwardPopuInfoView{
    "game.manDuel.ManDuelCommand.showAwardPopuInfoView"};

inline constexpr Id preparing = 1, supporting = 2, decided = 3;  // the phases

struct Candidate {
    wire::Herolist entry{};
    std::string name{}, fullIcon{};
    std::string skinName{}, skinIntro{}, skinIcon{};  // what the first of his supporters wins
};

/// A total in tens of thousands: five places and a tenth. The more time is left, the more of the first are "?".
std::array<std::string, 6> getTotalValArr(std::int64_t total, std::int64_t secondsLeft);

/// The sides are 0, the left one, and 1.
class ManDuelProxy : public Proxy {
public:
    Signal<> upPaiQianEffect;  // he has joined a side

    std::array<Candidate, 2> fightHeros{};
    bool hasRanks = false;  // the server has sent them, if only empty ones
    bool isAsking = false;  // for the next phase; who waits for the answer may have left

    static const wire::Sduijue& duiJueInfo() { return sc::djhuodong().duijue; }
    static const wire::Sdjhdcfg& cfg() { return duiJueInfo().cfg; }
    static bool isOfServants() { return cfg().heroOrWife == 1; }
    static int kind() { return isOfServants() ? 1 : 0; }  // in the names of pictures and texts
    static std::int64_t secondsLeft();                    // of the phase; never below 0

    std::optional<int> sideOf(Id candidate) const;
    std::optional<int> ownSide() const { return sideOf(duiJueInfo().pkID); }
    std::optional<int> winningSide() const;                     // none until the server has settled it
    wire::Scalldetails getPkMembers(int side) const;            // on his side the player stands first
    const std::vector<wire::Sdjlist>& ranksOf(int side) const;  // good until the next reply
    void setFightHeros();
};

void init(Package& package);

}  // namespace game::manDuel
