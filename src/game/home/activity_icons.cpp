/*
 * Turns the open events and a few fixed entries, such as the first payment, the cards and the
 * shop, into icons, and finds the pictures for them. getActivityInfo serves the case where the
 * server sends an order: it sorts by that and splits the list into shown and hidden.
 * getUnorderedIcons serves the other case with a fixed order and gives its icons numbers from the
 * older set of pictures. artOf tells the two apart by the field picture: if it is empty, the newer
 * set is used.
 */
#include "game/home/activity_icons.h"
#include <algorithm>
#include <map>
#include <span>
#include "game/home/home.h"
#include "game/marks/marks.h"
#include "game/track/track.h"
#include "game/welfare/welfare.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sc/welfare.h"
#include "sornmvc/config.h"

namespace game::home {

// The number of a picture takes the place of the star: "20" leads to activity/act20.png. Icon and
// caption have separate numbers, which may differ for the same event.
constexpr ArtPaths getActivityIconUrl{"activity/act*.png"};            // activity entry icon
constexpr ArtPaths getActivityTitleUrl{"activity/type*.png"};          // activity entry name
constexpr ArtPaths getNewActivityIconUrl{"activityNew/act*.png"};      // new-style entry icon
constexpr ArtPaths getNewActivityTitleUrl{"activityNew/type*.png"};    // new-style entry name
constexpr ArtPaths getCsActivityIconUrl{"check/activity/act*.png"};    // entry icon of the store-review skin
constexpr ArtPaths getCsActivityTitleUrl{"check/activity/type*.png"};  // entry name of the store-review skin

bool ActivityIcons::hasHiddenNews() const {
    return std::ranges::any_of(hidden, [](const ActivityIcon& icon) { return icon.news; });
}

namespace types = activity::types;
namespace festivals = activity::festivals;
namespace looks = activity::looks;

/// Events across servers arrive as two types.
static Id typeOf(const wire::Shdallinfo& event) {
    // Both types become one here, so they share an icon, a group and a picture. Compare types
    // through this function, not by event.type, or the two fall apart again.
    return event.type == types::crossRaces ? types::crossHall : event.type;
}

static constexpr std::string_view ofServants = "1", ofWives = "0";  // the `link` of a duel

// ---- in the server's order

/// The key by which the server places all events of such a type, and the number of their picture.
static Id groupOf(Id type) {
    static const std::map<Id, Id> groups{{types::limited, 22222},
                                         {types::races, 33333},
                                         {types::recharge, 44444},
                                         {types::crossHall, 99999},
                                         {types::nationalDay, 588883}};
    const auto found = groups.find(type);
    // 0 stands for a type without a group; callers test for a value above 0.
    return found == groups.end() ? 0 : found->second;
}

static ActivityIcon iconOf(const wire::Shdallinfo& event, const std::vector<wire::Shdallinfo>& events) {
    constexpr Id advertisement = 335;
    ActivityIcon icon{.id = event.id,
                      .type = typeOf(event),
                      .pindex = event.pindex > 0 ? event.pindex : event.id,
                      .group = groupOf(typeOf(event)),
                      .news = event.news == 1,
                      .isLink = event.id == advertisement,
                      .link = event.link};
    // A group has one icon, made from the first of its events. Its picture is that of the group,
    // and outNews gathers the news of the others, which would otherwise go unseen because they get
    // no icon.
    if (icon.group > 0) {
        icon.pindex = icon.group;
        icon.outNews = std::ranges::any_of(
            events, [&](const auto& other) { return typeOf(other) == icon.type && other.news == 1; });
    }
    if (icon.type != types::bossFestival) return icon;
    // While the switch is off, such a festival takes the picture numbered ten times its id: 28
    // would become 280. This replaces the pindex chosen above.
    if (festivals::hasTwoLooks(event.id) && !isSwitchedOn("isProForCheck")) icon.pindex = event.id * 10;
    // Overrides the news that the event itself brought.
    if (festivals::sharesDot(event.id)) icon.news = proxy<activity::ActivityProxy>().canActCharge;
    return icon;
}

/// Those that the server names come first, in its order; of two places the last one counts.
static void sortActivity(std::vector<ActivityIcon>& icons) {
    const auto& order = proxy<GobalSwitchProxy>().activityManage();
    const auto place = [&](const ActivityIcon& icon) {
        constexpr Id unnamed = 100000;
        // Searches from the back, so that the last mention wins. With the order 5, 7, 5 the icon 5
        // gets place 3 and the icon 7 place 2. A group is found by its key as well as by the id of
        // its event.
        const auto last = std::find_if(order.rbegin(), order.rend(), [&](Id named) {
            return named == icon.id || (icon.group > 0 && named == icon.group);
        });
        // Those not named come after the named ones, sorted by their id: 100000 + 287 for the
        // event 287.
        return last == order.rend() ? unnamed + icon.id : order.rend() - last;
    };
    std::ranges::stable_sort(icons, {}, place);
}

/// Once its gift is claimed it stands for the gifts of the players' club.
static ActivityIcon firstPayIcon() {
    const auto& home = proxy<HomeProxy>();
    ActivityIcon icon{.id = 1, .type = types::bossFestival, .isFirstPay = true, .caption = "7", .picture = "1"};
    // A claimed gift changes caption and picture and leaves news unset; before that the dot shows
    // if the gift is paid for or there is something to receive.
    if (home.firstPayType == HomeProxy::claimed) icon.caption = icon.picture = "8";
    else icon.news = home.firstPayType == HomeProxy::paid || home.isReceive;
    return icon;
}

/// The way to the cards: to the year's once today's gift of the month's is claimed, until there is nothing left.
static void addCard(std::vector<ActivityIcon>& icons) {
    const auto& home = proxy<HomeProxy>();
    // 1 leads to the yearly card, 2 to none at all, and other values to the monthly one. Without
    // card data from the server there is no icon either.
    const Id card = home.canGetType == 1 ? welfare::yearly : welfare::monthly;
    const std::string number = card == welfare::monthly ? "_month" : "_year";
    if (home.canGetType != 2 && !sc::fuli().mooncard.empty())
        icons.push_back({.id = welfare::Entry::ofCard(card),
                         .news = home.isReceive,
                         .card = card,
                         .caption = number,
                         .picture = number});
}

ActivityIcons getActivityInfo() {
    constexpr std::size_t most = 12;
    const auto events = proxy<activity::ActivityProxy>().openActivities();
    std::vector<ActivityIcon> icons;
    for (const auto& event : events) {
        const auto isThere = [&](const ActivityIcon& icon) { return icon.type == typeOf(event); };
        // Each boss festival gets an icon of its own, while of other types the first event stands
        // for the rest. isThere compares against icons already made, whose type has passed through
        // typeOf.
        const bool isSingle = event.type == types::bossFestival || std::ranges::none_of(icons, isThere);
        if (isSingle && event.type != types::ofUnions) icons.push_back(iconOf(event, events));
    }
    icons.push_back(firstPayIcon());
    addCard(icons);
    icons.push_back({});  // the shop
    // Sorting has to come before the cut below, since it decides who falls into the drawer. The
    // fixed entries are sorted along with the events and can land there too.
    sortActivity(icons);
    // Of 15 icons 12 are shown and 3 hidden; with 12 or fewer the second list is empty.
    const auto end = icons.begin() + static_cast<std::ptrdiff_t>(std::min(icons.size(), most));
    return {{icons.begin(), end}, {end, icons.end()}};
}

// ---- without an order

namespace {
/// In the older set of pictures, for a type of events or for one boss festival.
struct OldArt {
    // Compared with a type or with the id of a festival, depending on the table that is searched.
    Id id;
    std::string_view caption, picture;
};
}  // namespace

static constexpr OldArt artOfTypes[] = {
    {types::crossHall, "19", "20"},   {types::sale, "20", "21"},          {types::wheel, "22", "23"},
    {types::heroines, "24", "24"},    {types::eggs, "25", "25"},          {types::diceBoard, "26", "26"},
    {types::moneyTree, "27", "27"},   {types::redPacket, "30", "30"},     {types::treasure, "29", "29"},
    {types::lover, "32", "32"},       {types::newYear, "31", "31"},       {types::lanterns, "33", "33"},
    {types::sevenDays, "34", "34"},   {types::spending, "36", "36"},      {types::outing, "24", "38"},
    {types::dam, "39", "39"},         {types::nobleVIP, "40", "40"},      {types::recommendation, "41", "41"},
    {types::recruit, "43", "43"},     {types::rebel, "47", "47"},         {types::otherGame, "41", "41"},
    {types::boat, "44", "44"},        {types::vote, "45", "45"},          {types::robbery, "98", "98"},
    {types::anniversary, "46", "46"}, {types::gravekeeper, "432", "432"}, {types::phone, "48", "48"},
    {types::sons, "51", "51"},        {types::nationalDay, "464", "464"}, {types::fete, "459", "459"},
    {types::parade, "471", "471"}};
static constexpr OldArt artOfFestivals[] = {{festivals::beast, "11", "12"},     {festivals::doubleNinth, "18", "19"},
                                            {festivals::truant, "16", "17"},    {festivals::fireworksFair, "17", "18"},
                                            {festivals::thanksDay, "21", "22"}, {festivals::laba, "28", "28"},
                                            {festivals::arborDay, "35", "35"},  {festivals::foolsDay, "37", "37"}};
// Used in place of the table above while isProForCheck is on, and just for festivals with two
// looks.
static constexpr OldArt artForReview[] = {{festivals::beast, "101", "101"}, {festivals::truant, "100", "22"}};

using Numbers = std::pair<std::string, std::string>;  // of the caption and of the picture

static Numbers both(Id number) { return {toText(number), toText(number)}; }

// An id missing from the table gets the number otherwise for both caption and picture, so there is
// a result in any case; whether such a picture exists is tested where the icon is drawn.
static Numbers lookUp(std::span<const OldArt> table, Id id, Id otherwise) {
    const auto found = std::ranges::find(table, id, &OldArt::id);
    return found == table.end() ? both(otherwise) : Numbers(found->caption, found->picture);
}

static Numbers numbersOfFestival(Id id) {
    if (festivals::hasTwoLooks(id) && isSwitchedOn("isProForCheck")) return lookUp(artForReview, id, 0);
    return lookUp(artOfFestivals, id, 0);
}

/// Some events of one type are told apart.
static Numbers numbersOf(const wire::Shdallinfo& event) {
    // The special cases must stand before the table, which knows one entry per type. An outing
    // with the id of springOuting gets caption 42 and picture 38; another outing, unless it is the
    // rainy one, falls through to 24 and 38.
    const Id type = typeOf(event);
    if (type == types::bossFestival) return numbersOfFestival(event.id);
    if (type == types::seasonal) return both(event.id);
    if (type == types::lover && event.pindex == looks::flowerRace) return {"32_1", "32"};
    if (type == types::lover && event.pindex == looks::flowerGifts) return {"32_2", "32"};
    if (type == types::outing && event.id == track::rainyOuting) return {"38", "38"};
    if (type == types::outing && event.id == track::springOuting) return {"42", "38"};
    if (type == types::robbery && event.pindex == looks::chase) return {"98_1", "98"};
    if (type == types::duel && event.link == ofServants) return both(49);
    if (type == types::duel && event.link == ofWives) return both(50);
    // A type that the table lacks uses its own number for both, so a new type needs no entry if
    // its pictures are named after it.
    return lookUp(artOfTypes, type, type);
}

static bool hasNews(const wire::Shdallinfo& event) {
    constexpr Id byOwnEntry[] = {types::bossFestival, types::crossHall, types::treasure,
                                 types::lover,        types::rebel,     types::robbery};
    const Id type = typeOf(event);
    // Must come before the list is searched: boss festivals are in it, and this one would then be
    // judged by its own news.
    if (type == types::bossFestival && festivals::sharesDot(event.id))
        return proxy<activity::ActivityProxy>().canActCharge;
    if (std::ranges::count(byOwnEntry, type) > 0) return event.news == 1;
    // Types outside the list have their dot from the marks, under a key made of the type, not of
    // the single event.
    return proxy<marks::MarkProxy>().getVal("activity/" + toText(type)) > 0;
}

/// All other events come before these.
static int placeAtTheEnd(const ActivityIcon& icon) {
    // Tested first because the icon of the first payment carries the type of a boss festival. The
    // numbers are ranks: events 0, first payment and cards 1, recharge 2, shop 3, social account
    // and links 4.
    if (icon.isFirstPay || icon.card > 0) return 1;
    if (icon.type == types::recharge) return 2;
    if (icon.isShop()) return 3;
    return icon.isSocial || icon.isLink ? 4 : 0;
}

/// The server may want it gone once the player has the servant whom it promises.
static bool offersSocialAccount() {
    // Both conditions are needed to take the entry away; with "missing" off it stays even after
    // guanqun is set.
    const bool isDone = isSwitchedOn("missing") && proxy<welfare::WelfareProxy>().guanqun;
    return isSwitchedOn("wxqq") && !isDone;
}

std::vector<ActivityIcon> getUnorderedIcons() {
    constexpr Id unionRecharge = 445;  // the union shows it
    // The second entry is the shop. It has a picture here, unlike in getActivityInfo, so artOf
    // looks for it in the older set.
    std::vector<ActivityIcon> icons{firstPayIcon(), {.caption = "_add1", .picture = "_add1"}};
    addCard(icons);
    if (offersSocialAccount()) icons.push_back({.id = 2, .isSocial = true, .caption = "_add2", .picture = "_add2"});
    for (const auto& event : proxy<activity::ActivityProxy>().openActivities()) {
        const Id type = typeOf(event);
        // Drops one event of this type, whereas getActivityInfo drops the type altogether.
        if (type == types::ofUnions && event.pindex == unionRecharge) continue;
        // One icon per type, the first event winning. Boss festivals are exempt, since the icon of
        // the first payment already has their type and would shut them all out.
        if (type != types::bossFestival && findBy(icons, &ActivityIcon::type, type)) continue;
        const bool isLink = type == types::recommendation;
        ActivityIcon icon{
            .id = event.id, .type = type, .news = !isLink && hasNews(event), .isLink = isLink, .link = event.link};
        // Gives the icon a picture, which is what makes artOf choose the older set.
        std::tie(icon.caption, icon.picture) = numbersOf(event);
        icons.push_back(icon);
    }
    // The sort is stable, so events of equal rank keep the order in which they arrived.
    std::ranges::stable_sort(icons, {}, placeAtTheEnd);
    return icons;
}

// ---- their pictures

static std::string newerNumberOf(const ActivityIcon& icon) {
    constexpr Id duel = 342;
    // pindex holds the key of the group here, 588883, so the number of the picture has to be given
    // by hand.
    if (icon.type == types::nationalDay) return "464";
    // For the other icons pindex is already settled by iconOf: the key of the group, the number
    // sent with the event, its id, or ten times that.
    if (icon.id != duel) return toText(icon.pindex);
    if (icon.link == ofServants) return "342_1";
    return icon.link == ofWives ? "342_2" : "342";
}

IconArt artOf(const ActivityIcon& icon) {
    // The skin touches just the first payment and the shop; events look the same under it.
    const bool isForReview = config().checkSkin == "1" && (icon.isFirstPay || icon.isShop());
    if (icon.picture.empty()) {
        const std::string number = newerNumberOf(icon);
        // Here the skin changes no path. It is passed on so that the column loads the other layout
        // for the item.
        return {getNewActivityTitleUrl(number), getNewActivityIconUrl(number), isForReview};
    }
    if (isForReview) return {getCsActivityTitleUrl(icon.caption), getCsActivityIconUrl(icon.picture), true};
    return {getActivityTitleUrl(icon.caption), getActivityIconUrl(icon.picture)};
}

}  // namespace game::home
