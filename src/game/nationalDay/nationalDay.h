// The National Day: gifts for logging in, fortune sticks, the fete at the altar of heaven, and the parade.
#pragma once
#include <optional>
#include "sornmvc/package.h"

namespace game::nationalDay {

inline constexpr Id hub = 466, sticks = 464, fete = 459, parade = 471;  // their events
inline constexpr Id noTool = -1, firecrackers = 1, fireworks = 2;
inline constexpr Id fiveAtOnce = 1, justOne = 2;
inline constexpr Id loginBox = 464, feteBox = 0;

inline constexpr View<> nationalDayView{"game.nationalDay.NationalDayView"};
inline constexpr View<> askSignView{"game.nationalDay.AskSignView"};
inline constexpr View<Id, Id> boxPreView{"game.nationalDay.BoxPreView"};  // the box; loginBox or feteBox

inline constexpr View<bool> feteView{"game.nationalDay.FeteView"};  // from the hub?
inline constexpr View<> feteStoryView{"game.nationalDay.FeteStoryView"};
inline constexpr View<> bossRwd{"game.nationalDay.BossRwd"};
inline constexpr View<> winView{"game.nationalDay.WinView"};
inline constexpr View<> shopView{"game.nationalDay.ShopView"};
inline constexpr View<> exchangeView{"game.nationalDay.ExchangeView"};
inline constexpr View<Id> rankView{"game.nationalDay.RankView"};  // at a tab
inline constexpr View<> rewardRankView{"game.nationalDay.RewardRankView"};

inline constexpr View<bool> paradeArmyView{"game.nationalDay.ParadeArmyView"};  // from the hub?
inline constexpr View<> myDispatchView{"game.nationalDay.MyDispatchView"};
inline constexpr View<Id> nationalRankView{"game.nationalDay.NationalRankView"};  // at a tab
inline constexpr View<> nationalRewardRankView{"game.nationalDay.NationalRewardRankView"};

inline constexpr Command<> showNationalDay{"game.nationalDay.NationalDayCommand.showNationalDay"};
inline constexpr Command<> getLoginReward{"game.nationalDay.NationalDayCommand.getLoginReward"};  // asks for the boxes
inline constexpr Command<Id> getRewards{"game.nationalDay.NationalDayCommand.getRewards"};        // claims one
inline constexpr Command<Id, Id> showBoxPreView{"game.nationalDay.NationalDayCommand.showBoxPreView"};
inline constexpr Command<> showAskSign{"game.nationalDay.NationalDayCommand.showAskSign"};
inline constexpr Command<> sendHdinfo{"game.nationalDay.NationalDayCommand.sendHdinfo"};  // of the sticks; opens them
inline constexpr Command<> qiuQian{"game.nationalDay.NationalDayCommand.qiuQian"};        // draws a stick
inline constexpr Command<> jieQian{"game.nationalDay.NationalDayCommand.jieQian"};        // has it read

struct Opening {
    bool isFetched = false;  // its state is fresh
    bool isShown = false;    // it only asks for its news
    bool isFromHub = false;  // and goes back there
};
inline constexpr Command<Opening> showFete{"game.nationalDay.NationalDayCommand.showFete"};
inline constexpr Command<> sendJtInfo{"game.nationalDay.NationalDayCommand.sendJtInfo"};
inline constexpr Command<Id, Id> playFete{"game.nationalDay.NationalDayCommand.playFete"};  // the tool, how many
inline constexpr Command<Id, Id> buyTool{"game.nationalDay.NationalDayCommand.buyTool"};    // the row, the count
inline constexpr Command<Id> exchangeRwd{"game.nationalDay.NationalDayCommand.exchangeRwd"};
inline constexpr Command<Id> getBoxRwd{"game.nationalDay.NationalDayCommand.getBoxRwd"};
inline constexpr Command<Id> feteRankShow{"game.nationalDay.NationalDayCommand.feteRankShow"};
inline constexpr Command<> showFeteShopView{"game.nationalDay.NationalDayCommand.showFeteShopView"};
inline constexpr Command<> showFeteExchangeView{"game.nationalDay.NationalDayCommand.showFeteExchangeView"};
inline constexpr Command<> showFeteRankRwdView{"game.nationalDay.NationalDayCommand.showFeteRankRwdView"};
inline constexpr Command<> showWinView{"game.nationalDay.NationalDayCommand.showWinView"};

inline constexpr Command<Opening> showParadeArmy{"game.nationalDay.NationalDayCommand.showParadeArmy"};
inline constexpr Command<> initParadeArmy{"game.nationalDay.NationalDayCommand.initParadeArmy"};  // it is drawn anew
/// Sends a servant, who is the nth of so many. When all of them have been granted, the parade is fetched anew.
inline constexpr Command<Id, Id, Id> dispHeroArr{"game.nationalDay.NationalDayCommand.dispHeroArr"};
inline constexpr Command<Id> getYueZhenRank{"game.nationalDay.NationalDayCommand.getYueZhenRank"};

struct NationalDayProxy : Proxy {
    Signal<> qiuqianSuccess, jieQianSuccess;  // the stick is drawn, is read
    Signal<> upRwdInfo, updateRwdTip;         // of the fete: a box has been claimed; its story has been read
    Signal<Id> doAction;                      // this tool has been used
    Signal<> initParadeArmy;
    Signal<> dispatchEnded;  // for all who were to be sent, granted or not

    bool isAskingGifts = false;
    bool hasStick = false;  // the server has told of them
    bool isWin = false;     // the last offering has ended a round, and the player has not yet seen its prize

    // The parade as it was last drawn, so that only newcomers march in.
    std::optional<std::vector<Id>> dispatched;
    std::int64_t power = 0;
};

void addSticks(Package& package);
void addFete(Package& package);
void addParade(Package& package);
void init(Package& package);

}  // namespace game::nationalDay
