// The court hall, where servants debate: one of the player's goes out against those of another player, one by one.
#pragma once
#include "game/yamen/hall.h"

namespace game::yamen {

// These are the names under which init registers the views and commands. Other code calls the
// constants, so a name is spelt in one place.
inline constexpr View<> yamenView{"game.yamen.YamenView"};
inline constexpr View<> rankView{"game.yamen.RankView"};
inline constexpr Command<> showMainView{"game.yamen.YamenCommand.showMainView"};
inline constexpr Command<> useZhuishaling{"game.yamen.YamenCommand.useZhuishaling"};  // and then the chase
inline constexpr Command<> showRankView{"game.yamen.YamenCommand.showRankView"};

// YamenProxy hands this set to HallProxy, and the shared views and commands are registered under
// the names in it. Another hall needs a set with names of its own, or the two would collide. The
// entries must keep the order of the members in HallKeys, because designated initialisers do not
// compile in another order.
inline constexpr HallKeys hallKeys{
    .seeView{"game.yamen.SeeView"},
    .chooseView{"game.yamen.ChooseView"},
    .fightView{"game.yamen.FightView"},
    .winView{"game.yamen.WinView"},
    .failedView{"game.yamen.FailedView"},
    .awardView{"game.yamen.AwardView"},
    .shopView{"game.yamen.ShopView"},
    .oneKeyConfirm{"game.yamen.OneKeyConfirm"},
    .oneKeyWin{"game.yamen.OneKeyWin"},
    .oneKeyFailed{"game.yamen.OneKeyFailed"},
    .mesView{"game.yamen.MesView"},
    .moreView{"game.yamen.MoreView"},
    .servantView{"game.yamen.ServantView"},
    .clickHero{"game.yamen.YamenCommand.clickHero"},
    .pizhun{"game.yamen.YamenCommand.pizhun"},
    .chushi{"game.yamen.YamenCommand.chushi"},
    .showShopView{"game.yamen.YamenCommand.showShopView"},
    .showFightView{"game.yamen.YamenCommand.showFightView"},
    .checkWinOrFailed{"game.yamen.YamenCommand.checkWinOrFailed"},
    .checkPopup{"game.yamen.YamenCommand.checkPopup"},
    .seladd{"game.yamen.YamenCommand.seladd"},
    .fight{"game.yamen.YamenCommand.fight"},
    .getrwd{"game.yamen.YamenCommand.getrwd"},
    .showOneKeyConfirm{"game.yamen.YamenCommand.showOneKeyConfirm"},
    .oneKeyPlay{"game.yamen.YamenCommand.oneKeyPlay"},
    .oneKeyOver{"game.yamen.YamenCommand.oneKeyOver"},
    .showMesView{"game.yamen.YamenCommand.showMesView"},
    .showMoreView{"game.yamen.YamenCommand.showMoreView"},
    .getMoreHistory{"game.yamen.YamenCommand.getMoreHistory"},
    .find{"game.yamen.YamenCommand.find"},
    .showServantView{"game.yamen.YamenCommand.showServantView"},
    .tiaozhan{"game.yamen.YamenCommand.tiaozhan"},
    .fuchou{"game.yamen.YamenCommand.fuchou"},
    .zhuisha{"game.yamen.YamenCommand.zhuisha"},
};

// Adds to the common hall just the one flag that leads from a command to the next screen.
struct YamenProxy : HallProxy {
    YamenProxy();

    // useZhuishaling sets it before it asks for the main screen, and the constructor of YamenView
    // takes it back to false.
    bool isShowMes = false;  // the next main screen goes on to the chase
};

// Has to run before the commands above are called, as it gives them their handlers.
void init(Package& package);

}  // namespace game::yamen
