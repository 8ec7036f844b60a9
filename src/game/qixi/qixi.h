// Qixi: the player writes a blessing, sets lanterns on the river, and picks up those of others.
#pragma once
#include "gameui/things.h"
#include "sc/qixi.h"
#include "sornmvc/package.h"

namespace game::qixi {

inline constexpr Id event = 343;
inline constexpr Id oneLantern = 1, tenLanterns = 2;
inline constexpr std::int64_t priceOfOne = 100, priceOfTen = 900;
inline constexpr Id lanternPrizes = 0, mysteryGift = 1;

inline constexpr View<> qiXiView{"game.activity.qiXiView"};
inline constexpr View<> actSkinView{"game.activity.ActSkinView"};
inline constexpr View<> pickFeslanternView{"game.activity.pickFeslanternView"};
inline constexpr View<Id> qixiRankView{"game.activity.qixiRankView"};  // at a tab
inline constexpr View<> qixiRewardRankView{"game.activity.qixiRewardRankView"};
inline constexpr View<> qixiExchangeView{"game.activity.qixiExchangeView"};
inline constexpr View<Id> qixiRewardView{"game.activity.qixiRewardView"};  // lanternPrizes or mysteryGift
inline constexpr View<> qixiGetRewardView{"game.activity.qixiGetRewardView"};

inline constexpr Command<> qixidata{"game.activity.ActivityCommand.qixidata"};
inline constexpr Command<std::string, Id> qixibless{"game.activity.ActivityCommand.qixibless"};
inline constexpr Command<Id> qixiPlay{"game.activity.ActivityCommand.qixiPlay"};
inline constexpr Command<Id> qixiGetLantern{"game.activity.ActivityCommand.qixiGetLantern"};  // 1: for gold
inline constexpr Command<> qixigetGif{"game.activity.ActivityCommand.qixigetGif"};
inline constexpr Command<> getQixiSkin{"game.activity.ActivityCommand.getQixiSkin"};
inline constexpr Command<> qixiWriteZhufu{"game.activity.ActivityCommand.qixiWriteZhufu"};
inline constexpr Command<Id> qixiRankShow{"game.activity.ActivityCommand.qixiRankShow"};
inline constexpr Command<Id> qixiRewardShow{"game.activity.ActivityCommand.qixiRewardShow"};
inline constexpr Command<> qixiRankRewardShow{"game.activity.ActivityCommand.qixiRankRewardShow"};
inline constexpr Command<> qixiExchangeShow{"game.activity.ActivityCommand.qixiExchangeShow"};
inline constexpr Command<> openJuanZhi{"game.activity.ActivityCommand.openJuanZhi"};  // the sound of the scroll

/// What the server says stands in sc::qxhuodong().
struct QixiProxy : Proxy {
    Signal<> initQiXiData;                // a lantern has been picked
    Signal<> writeZhufu, qixiReleaseBtn;  // the editor shall open; the result of ten lanterns has
    Signal<Id> qixiAnimtionX;             // lanterns have been released

    std::vector<Reward> prizes, gift;  // each as it last was when it held something
    std::vector<Reward> won, points;   // by the last lanterns
};

void addScreen(Package& package);
void addPicking(Package& package);
void init(Package& package);

}  // namespace game::qixi
