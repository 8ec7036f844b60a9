// Which events the residence shows as icons, in the order that the server wants.
#pragma once
#include "game/activity/activity.h"

namespace game::home {

struct ActivityIcon {
    Id id = 0, type = 0;
    Id pindex = 0;                       // the number of its picture
    Id group = 0;                        // above 0: it stands for all events of its type
    bool news = false, outNews = false;  // something waits: in this event, in another of its group
    bool isFirstPay = false;             // the gift for the first purchase
    Id card = 0;                         // 1: the month's card, 2: the year's
    bool isSocial = false;               // the offer for following the game's account
    bool isLink = false;                 // it leads out of the game
    std::string link{};
    std::string caption{}, picture{};  // numbers in the older set of pictures; empty: `pindex` in the newer one

    bool isShop() const { return id == 0; }
    bool operator==(const ActivityIcon&) const = default;
};

struct ActivityIcons {
    std::vector<ActivityIcon> shown, hidden;  // the latter for those who ask for more
    bool hasHiddenNews() const;
    bool operator==(const ActivityIcons&) const = default;
};
ActivityIcons getActivityInfo();
std::vector<ActivityIcon> getUnorderedIcons();  // when the server names no order: all of them, in the older pictures

struct IconArt {
    std::string caption, icon;  // paths
    bool isForReview = false;
};
IconArt artOf(const ActivityIcon& icon);

}  // namespace game::home
