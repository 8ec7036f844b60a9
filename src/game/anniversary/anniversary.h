// The anniversary: up to five pages, which lead to other features or give for logging in and for buying gold.
#pragma once
#include <optional>
#include "sc/event_hubs.h"
#include "sc/events.h"
#include "sornmvc/package.h"

namespace game::anniversary {

inline constexpr Id recharge = 1, treasure = 2, battles = 3, logins = 4, costume = 5;  // the pages
inline constexpr Id loginGift = 1, oldPlayer = 2;                                      // the lists of boxes

struct Box {
    Id id = 0, list = loginGift;
};

inline constexpr View<> anniversaryView{"game.anniversary.AnniversaryView"};
inline constexpr View<Box> boxPreView{"game.anniversary.BoxPreView"};

inline constexpr Command<> showView{"game.anniversary.AnniversaryCommand.showView"};
inline constexpr Command<Box> showBoxPreView{"game.anniversary.AnniversaryCommand.showBoxPreView"};
inline constexpr Command<Box> getBoxRwd{"game.anniversary.AnniversaryCommand.getBoxRwd"};
inline constexpr Command<> get429Reward{"game.anniversary.AnniversaryCommand.get429Reward"};  // the costume

struct Page {
    Id id = 0;
    bool isLasting = false;
    std::int64_t sTime = 0, eTime = 0;
};

class AnniversaryProxy : public Proxy {
public:
    Signal<> initRwdList;  // a box has been claimed

    const std::vector<Page>& getAnniInfo() const { return pages_; }  // that were open when they arrived, as shown
    static std::vector<wire::oldPlayerRwd> boxes(Id list);
    static std::optional<wire::oldPlayerRwd> getRwdInfo(Box box);

    void loadPages(const std::vector<wire::AnniversaryInfoDetail>& list);
    void ask();      // for the boxes and the costume: whenever it opens, since a day may have begun or he may have paid
    void askOnce();  // when the anniversary is first heard of

private:
    std::vector<Page> pages_;
    bool hasAsked_ = false, isAsking_ = false;
};

Id numberIn(std::string_view text);  // the server sends them as texts; 0 when it is none

void init(Package& package);

}  // namespace game::anniversary
