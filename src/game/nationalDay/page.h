// What the screens of the National Day have in common.
#pragma once
#include "game/nationalDay/nationalDay.h"
#include "game/player/player.h"
#include "gameui/dialog.h"
#include "gameui/pictures.h"
#include "sornmvc/process.h"

namespace game::nationalDay {

inline constexpr ArtPaths getNationalIcon{"activity/nationalDay/*.png"};  // National Day picture

inline NationalDayProxy& state() { return proxy<NationalDayProxy>(); }
inline std::int64_t now() { return proxy<ServerClock>().second; }

inline std::string windowText(std::int64_t start, std::int64_t end) {
    const auto date = [](std::int64_t second) {
        return process().clock.format(lang("nationalDay.getTimeTyp"), second);
    };
    return lang("activity.time") + date(start) + "-" + date(end);
}

/// By the device's calendar.
inline std::int64_t midnightAfter(std::int64_t second) {
    const engine::Date date = process().clock.dateOf(second);
    return second - (date.hour * 60 + date.minute) * 60 - date.second + 86400;
}

/// It takes the place of the hub or of the residence, and gives that back.
class Page : public Screen {
public:
    Page(std::string_view layout, bool isFromHub) : Screen(layout), isFromHub_(isFromHub) {
        if (isFromHub) nationalDayView.hide();
        else player::hideHomePage();
    }
    void close() override {
        if (!isFromHub_) return Screen::close();
        PanelUI::close();
        nationalDayView.show();
    }

private:
    const bool isFromHub_;
};

}  // namespace game::nationalDay
