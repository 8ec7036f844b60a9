// The residence: the player's house, the inner court behind it, and how they look.
#pragma once
#include "sornmvc/package.h"

namespace game::home {

inline constexpr View<> homeView{"game.home.HomeView"};
inline constexpr View<> backyardView{"game.home.BackyardView"};
inline constexpr View<> homeChooseView{"game.home.HomeChooseView"};  // the looks of the residence
inline constexpr View<> noticeView{"game.home.NoticeView"};
inline constexpr View<> newNoticeView{"game.home.NewNoticeView"};

/// A feature says whether something waits for the player in its building: "huaan", "shiye", "laoshi", "wife" or "son".
inline constexpr Command<std::string, bool> setIsCan{"game.home.HomeCommand.setIsCan"};
inline constexpr Command<bool> setIsShowYard{"game.home.HomeCommand.setIsShowYard"};  // there is somebody to visit
inline constexpr Command<Id> setFirstPay{"game.home.HomeCommand.setFirstPay"};        // what became of the first gift
inline constexpr Command<Id> setCanType{"game.home.HomeCommand.setCanType"};  // cards with nothing left to claim
inline constexpr Command<bool> setCanReceive{"game.home.HomeCommand.setCanReceive"};  // a card has something to claim

inline constexpr Command<> showNotice{"game.home.HomeCommand.showNotice"};  // what the server has to say, if anything
inline constexpr Command<> showWifeView{"game.home.HomeCommand.showWifeView"};
inline constexpr Command<> showSonView{"game.home.HomeCommand.showSonView"};
inline constexpr Command<> mainTask{"game.home.HomeCommand.mainTask"};
inline constexpr Command<> getHomeSkin{"game.home.HomeCommand.getHomeSkin"};    // opens the choice of looks
inline constexpr Command<Id> setHomeSkin{"game.home.HomeCommand.setHomeSkin"};  // moves into another one
inline constexpr Command<Id> getSkinRwd{"game.home.HomeCommand.getSkinRwd"};    // the gift that came with one
inline constexpr Command<> skinSuccess{"game.home.skinSuccess"};                // the sound of it

struct HomeProxy : Proxy {
    Signal<> upCan;           // a reply or a clock has told what waits at a building
    Signal<> upNewSkin;       // he has moved into another look
    Signal<> upNoticeView;    // a step of the tutorial has been saved
    Signal<bool> showBtnAct;  // the tutorial makes room, or gives it back

    // Until a feature has told, its building invites
    bool huaanCan = true, shiyeCan = true, learnCan = true;
    bool wifeCan = false, sonCan = false;
    bool isShowYard = false;
    bool isFirst = true;  // nobody has closed a notice yet

    enum FirstPay : Id { notPaid, paid, claimed };
    Id firstPayType = notPaid;
    Id canGetType = 0;  // 1: the month's card has nothing left, 2: neither has the year's
    bool isReceive = false;

    static bool isShowSkinRedDot();
};

void init(Package& package);

}  // namespace game::home
