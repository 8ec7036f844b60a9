// The player as the whole game sees him, and the way between the three main screens.
#pragma once
#include <deque>
#include "gameui/dialog.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::player {

/// The main screens.
inline constexpr Id current = 0, residence = 1, capital = 2, innerCourt = 3;
inline constexpr Command<Id> showHomePage{"showHomePage"};  // built anew; `current` brings back the last one
inline constexpr Command<> hideHomePage{"hideHomePage"};    // makes room for a feature
void enterFeature(View<> screen);                           // a Screen, in place of the main one until it closes

inline constexpr View<> playerView{"game.player.PlayerView"};
inline constexpr View<> playerUpView{"game.player.PlayerUpView"};      // the next official rank
inline constexpr View<> playerUpEffect{"game.player.PlayerUpEffect"};  // it has been reached
inline constexpr View<> playerInfoView{"game.player.PlayerInfoView"};  // servants and wives of another player

inline constexpr Command<> goldBuy{"game.player.PlayerCommand.goldBuy"};  // what to do about a lack of gold
inline constexpr Command<Id> bag{"game.player.PlayerCommand.bag"};        // at a page, from 1; 0: the first
inline constexpr Command<> servant{"game.player.PlayerCommand.servant"};
inline constexpr Command<> task{"game.player.PlayerCommand.task"};
inline constexpr Command<> achievement{"game.player.PlayerCommand.achievement"};
inline constexpr Command<> shop{"game.player.PlayerCommand.shop"};
inline constexpr Command<> welfare{"game.player.PlayerCommand.welfare"};
inline constexpr Command<> showPlayerView{"game.player.PlayerCommand.showPlayerView"};
inline constexpr Command<> showUpView{"game.player.PlayerCommand.showUpView"};
inline constexpr Command<> showUpEffect{"game.player.PlayerCommand.showUpEffect"};
inline constexpr Command<> upLv{"game.player.PlayerCommand.upLv"};                      // asks for the promotion
inline constexpr Command<Id> upHorseEffect{"game.player.PlayerCommand.upHorseEffect"};  // see the signal
inline constexpr Command<Id> getPlayerInfo{"game.player.PlayerCommand.getPlayerInfo"};  // of the player with this id

inline constexpr Command<> statusUp{"game.player.statusUp"};  // the sound of a promotion

inline constexpr Id highestRank = 18;
inline constexpr Id timedSkin = 3;  // the look of the residence that may be lent for a time
Id sceneOf(Id skin);                // the number of the picture that stands behind a player who lives in that look

/// The record itself is sc::user().user. Here is what the client makes of it.
class PlayerProxy : public Proxy {
public:
    Signal<> upUser, upEp, upLevel;  // the server has sent them, changed or not
    Signal<Id> upHorseEffect;        // the town crier begins a message, with this effect in the streets
    Signal<> storyEndCallback;       // the servant whom a story has brought has been presented
    Signal<bool> showFriendBtnRedDot;

    Id isInHome = current;              // the main screen that was shown last
    Id gnew = 0;                        // the guide that was started last; above 100 no other follows
    wire::FuserDataHeroWife playerMes;  // of another player, the best servants first

    bool isGuided() const;  // the tutorial runs
    Id guideStep() const;   // the last one that is done
    std::int64_t totalEp() const;
    bool canRise() const;  // to the next official rank
    static Id getArea(Id uid);

    // The town crier's messages, the oldest first
    void loadRunText(const std::vector<wire::pmdList>& rows);
    std::optional<wire::pmdList> getRunText();
    struct RunningText {
        wire::pmdList row;
        float x;
    };
    std::optional<RunningText> runningText;  // cut off when its bar went, to go on in the next one

    void loadPlayerInfo(const wire::FuserDataHeroWife& household);

private:
    std::deque<wire::pmdList> runText_;
};

std::string serverOf(Id uid);  // 12区
/// The label reads what he owns as long as the view lives: in short, or to the piece with toText.
void followGold(PanelUI& view, std::string_view label, std::string (*written)(double) = parseNum);
void drawTopBar(const Node& bar);  // who he is and what he owns, in the "gTop" of common/topBar

/// A scene between the two bars.
class MainScreen : public PanelUI {
public:
    explicit MainScreen(std::string_view layout) : PanelUI(layout, {0, 0, 0, 255}) {}
    void enterStage() override;
    void leaveStage() override;

protected:
    Node scene(float bottom) const;  // a place for it, so far above the lower edge
};

void init(Package& package);

}  // namespace game::player
