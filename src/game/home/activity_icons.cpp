#include "game/home/activity_icons.h"
#include <algorithm>
#include <map>
#include "game/home/home.h"
#include "game/marks/marks.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"

namespace game::home {

bool ActivityIcons::hasHiddenNews() const {
    return std::ranges::any_of(hidden, [](const ActivityIcon& icon) { return icon.news; });
}

static constexpr Id festivals = activity::bossFestivals;  // each has an icon of its own
static constexpr Id ofUnions = 44;                        // the union shows them

/// Events across servers arrive as two types.
static Id typeOf(const wire::Shdallinfo& event) { return event.type == 22 ? 9 : event.type; }

/// The key by which the server places all events of such a type, and the number of their picture.
static Id groupOf(Id type) {
    static const std::map<Id, Id> groups{{2, 22222}, {3, 33333}, {4, 44444}, {9, 99999}, {53, 588883}};
    const auto found = groups.find(type);
    return found == groups.end() ? 0 : found->second;
}

static ActivityIcon iconOf(const wire::Shdallinfo& event, const std::vector<wire::Shdallinfo>& events) {
    const Id type = typeOf(event), group = groupOf(type);
    ActivityIcon icon{.id = event.id, .type = type, .group = group, .news = event.news == 1, .link = event.link};
    icon.pindex = group > 0 ? group : event.pindex > 0 ? event.pindex : event.id;
    icon.isLink = event.id == 335;
    if (group > 0)
        icon.outNews =
            std::ranges::any_of(events, [&](const auto& other) { return typeOf(other) == type && other.news == 1; });
    if (type != festivals) return icon;
    if ((event.id == 280 || event.id == 282) && !isSwitchedOn("isProForCheck")) icon.pindex = event.id * 10;
    if (event.id == 281 || event.id == 284) icon.news = proxy<activity::ActivityProxy>().canActCharge;
    return icon;
}

/// Those that the server names come first, in its order; of two places the last one counts.
static void sortActivity(std::vector<ActivityIcon>& icons) {
    const auto& order = proxy<GobalSwitchProxy>().activityManage();
    const auto place = [&](const ActivityIcon& icon) {
        constexpr Id unnamed = 100000;
        const auto last = std::find_if(order.rbegin(), order.rend(), [&](Id named) {
            return named == icon.id || (icon.group > 0 && named == icon.group);
        });
        return last == order.rend() ? unnamed + icon.id : order.rend() - last;
    };
    std::ranges::stable_sort(icons, {}, place);
}

/// Once its gift is claimed it stands for the gifts of the players' club.
static ActivityIcon firstPayIcon() {
    const auto& home = proxy<HomeProxy>();
    ActivityIcon icon{.id = 1, .type = festivals, .isFirstPay = true, .caption = "7", .picture = "1"};
    if (home.firstPayType == HomeProxy::claimed) icon.caption = icon.picture = "8";
    else icon.news = home.firstPayType == HomeProxy::paid || home.isReceive;
    return icon;
}

ActivityIcons getActivityInfo() {
    constexpr std::size_t most = 12;
    const auto events = proxy<activity::ActivityProxy>().openActivities();
    std::vector<ActivityIcon> icons;
    for (const auto& event : events) {
        const auto isThere = [&](const ActivityIcon& icon) { return icon.type == typeOf(event); };
        const bool isSingle = event.type == festivals || std::ranges::none_of(icons, isThere);
        if (event.type != ofUnions && isSingle) icons.push_back(iconOf(event, events));
    }
    icons.push_back(firstPayIcon());
    icons.push_back({});  // the shop
    sortActivity(icons);
    const auto end = icons.begin() + static_cast<std::ptrdiff_t>(std::min(icons.size(), most));
    return {{icons.begin(), end}, {end, icons.end()}};
}

// ---- without an order

using Numbers = std::pair<std::string, std::string>;  // of the caption and of the picture

static Numbers numbersOfFestival(Id id) {
    static const std::map<Id, std::pair<int, int>> usual{{280, {11, 12}}, {281, {18, 19}}, {282, {16, 17}},
                                                         {283, {17, 18}}, {284, {21, 22}}, {286, {28, 28}},
                                                         {437, {35, 35}}, {456, {37, 37}}};
    if (isSwitchedOn("isProForCheck") && id == 280) return {"101", "101"};
    if (isSwitchedOn("isProForCheck") && id == 282) return {"100", "22"};
    const auto found = usual.find(id);
    return found == usual.end() ? Numbers("0", "0")
                                : Numbers(toText(found->second.first), toText(found->second.second));
}

static Numbers numbersOf(const wire::Shdallinfo& event) {
    static const std::map<Id, Id> byType{{12, 24},  {13, 25}, {14, 26}, {15, 27},  {16, 30},  {17, 29}, {18, 32},
                                         {19, 31},  {20, 33}, {21, 34}, {23, 36},  {27, 39},  {28, 40}, {30, 41},
                                         {31, 43},  {32, 47}, {33, 41}, {34, 44},  {35, 45},  {36, 98}, {37, 46},
                                         {40, 432}, {42, 48}, {47, 51}, {53, 464}, {56, 459}, {57, 471}};
    const Id type = typeOf(event);
    if (type == festivals) return numbersOfFestival(event.id);
    if (type == 9) return {"19", "20"};
    if (type == 10) return {"20", "21"};
    if (type == 11) return {"22", "23"};
    if (type == 18 && (event.pindex == 2971 || event.pindex == 2972)) return {"32_" + toText(event.pindex % 10), "32"};
    if (type == 24) return {event.id == 332 ? "38" : event.id == 336 ? "42" : "24", "38"};
    if (type == 36 && event.pindex == 4221) return {"98_1", "98"};
    Id number = byType.contains(type) ? byType.at(type) : type == 41 ? event.id : type;
    if (type == 38 && (event.link == "1" || event.link == "0")) number = event.link == "1" ? 49 : 50;
    return {toText(number), toText(number)};
}

static bool hasNews(const wire::Shdallinfo& event) {
    const Id type = typeOf(event);
    if (type == festivals && (event.id == 281 || event.id == 284)) return proxy<activity::ActivityProxy>().canActCharge;
    if (type == festivals || type == 9 || type == 17 || type == 18 || type == 32 || type == 36) return event.news == 1;
    return proxy<marks::MarkProxy>().getVal("activity/" + toText(type)) > 0;
}

std::vector<ActivityIcon> getUnorderedIcons() {
    constexpr Id recommendation = 30, unionRecharge = 445;
    std::vector<ActivityIcon> icons{firstPayIcon(), {.caption = "_add1", .picture = "_add1"}};
    for (const auto& event : proxy<activity::ActivityProxy>().openActivities()) {
        const Id type = typeOf(event);
        if (type == ofUnions && event.pindex == unionRecharge) continue;
        if (type != festivals && std::ranges::count(icons, type, &ActivityIcon::type) > 0) continue;
        const bool isLink = type == recommendation;
        ActivityIcon icon{
            .id = event.id, .type = type, .news = !isLink && hasNews(event), .isLink = isLink, .link = event.link};
        std::tie(icon.caption, icon.picture) = numbersOf(event);
        icons.push_back(icon);
    }
    std::ranges::stable_sort(icons, {}, [](const ActivityIcon& icon) {
        return icon.isFirstPay                         ? 1
               : icon.type == activity::rechargeEvents ? 2
               : icon.isShop()                         ? 3
               : icon.isLink                           ? 4
                                                       : 0;
    });
    return icons;
}

// ---- their pictures

IconArt artOf(const ActivityIcon& icon) {
    constexpr Id duel = 342, nationalDay = 53;
    const bool isForReview = config().checkSkin == "1" && (icon.isFirstPay || icon.isShop());
    if (icon.picture.empty()) {
        std::string number = toText(icon.type == nationalDay ? 464 : icon.id == duel ? duel : icon.pindex);
        if (icon.id == duel) number += icon.link == "1" ? "_1" : icon.link == "0" ? "_2" : "";
        return {getNewActivityTitleUrl(number), getNewActivityIconUrl(number), isForReview};
    }
    if (isForReview) return {getCsActivityTitleUrl(icon.caption), getCsActivityIconUrl(icon.picture), true};
    return {getActivityTitleUrl(icon.caption), getActivityIconUrl(icon.picture)};
}

}  // namespace game::home
