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
    std::string link{};

    bool isShop() const { return id == 0; }
};

struct ActivityIcons {
    std::vector<ActivityIcon> shown, hidden;  // the latter for those who ask for more
    bool hasHiddenNews() const;
};
ActivityIcons getActivityInfo();

}  // namespace game::home
