// What the player owns: items, the recipes that make others of them, and titles. What an item is stands in
// conf().item; `thingInfo` and `thingInfoView` stand in gameui/keys.h.
#pragma once
#include <optional>
#include "gameui/price.h"
#include "gameui/things.h"
#include "sc/household.h"
#include "sc/player.h"
#include "sornmvc/package.h"

namespace game::bag {

inline constexpr Id gold = 1;  // it counts as an item, but does not lie in the bag

// ---- for every feature

/// Asks before so many of an item are spent. In the text "<1>" stands for the item and that number.
using SureCommand = Command<Id, std::string, Price, std::function<void()>>;
inline constexpr SureCommand thingSure{"game.bag.BagCommand.thingSure"};
inline constexpr SureCommand newThingSure{"game.bag.BagCommand.newThingSure"};
inline constexpr SureCommand newBlackThingSure{"game.bag.BagCommand.newBlackThingSure"};

inline constexpr View<Thing> thingInfoListView{"game.bag.ThingInfoListView"};          // a pack and its contents
inline constexpr Command<Thing> thingInfoOther{"game.bag.BagCommand.thingInfoOther"};  // of what is no item
inline constexpr Command<Thing> thingInfoNew{"thingInfoNew"};  // like thingInfo, in the look of the tomb raid

/// Asks how many of an item are to be bought.
struct Purchase {
    Id item = 0;
    Price price{};           // of one
    std::int64_t count = 1;  // what is proposed
    std::function<void(std::int64_t count)> buy{};
};
inline constexpr Command<Purchase> showBuySingleView{"game.bag.BagCommand.showBuySingleView"};

/// These two use one of the item at once, or ask how many when there are five or more.
struct Gift {
    Id item = 0, to = 0;
};
inline constexpr Command<Gift> useForHero{"game.bag.BagCommand.useForHero"};
inline constexpr Command<Gift> useForWife{"game.bag.BagCommand.useForWife"};

inline constexpr Command<std::string> reNameOk{"game.bag.BagCommand.reNameOk"};  // spends the card on this name

/// In the last two hours of a race between players the server may want its items to be used one at a time.
enum class Race { intimacy, charm };
bool isRaceEnding(Race race);

// ---- the bag itself

inline constexpr Id itemPage = 1, recipePage = 2, titlePage = 3, skinPage = 4;
inline constexpr View<Id> bagView{"game.bag.BagView"};                // at a page; 0: the first
inline constexpr View<Id> useForHeroView{"game.bag.UseForHeroView"};  // on whom shall this item be used?
inline constexpr View<Id> useForWifeView{"game.bag.UseForWifeView"};
inline constexpr View<> unionRenameView{"game.bag.UnionRenameView"};
inline constexpr View<Id> groupInfoView{"game.bag.GroupInfoView"};  // the recipe of this item
inline constexpr View<Id> reloadView{"game.bag.ReloadView"};        // this title has been put on

inline constexpr Command<Id> pick{"game.bag.BagCommand.pick"};
inline constexpr Command<Id> fashionPick{"game.bag.BagCommand.fashionPick"};
inline constexpr Command<Id> dressPick{"game.bag.BagCommand.dressPick"};
inline constexpr Command<Id> pickGroup{"game.bag.BagCommand.pickGroup"};  // opens the recipe of this item
inline constexpr Command<Id> use{"game.bag.BagCommand.use"};
inline constexpr Command<Id, std::int64_t> group{"game.bag.BagCommand.group"};  // makes so many of this item
inline constexpr Command<Id> fashionUse{"game.bag.BagCommand.fashionUse"};      // puts a title on, or takes it off
inline constexpr Command<Id> upChinfo{"game.bag.BagCommand.upChinfo"};          // a new title has been looked at

// ---- the model

struct Recipe {
    struct Limit {
        std::int64_t buyCount, totalBuyCount;  // times left, of so many
        std::int64_t outTime;                  // the server's second at which the offer ends
    };
    Id itemid = 0;  // what it makes
    std::vector<Reward> need{};
    std::optional<Limit> limit{};  // only what the server offers has one

    bool isSoldOut() const { return limit && limit->buyCount <= 0; }
};

struct Title {
    Id id = 0;
    Id item = 0;  // which lends it an icon and its texts
    bool have = false, used = false;
    bool isNew = false;        // owned, and not looked at yet
    std::int64_t endTime = 0;  // the server's second
};

class BagProxy : public Proxy {
public:
    Signal<> upItemList;  // for what others derive from it

    std::int64_t getItemCountById(Id item) const;      // also of gold; 0 when there is none
    std::optional<Thing> getThingById(Id item) const;  // with that count; none when the table has no such item
    bool hasBagItem(Id item) const { return counts_.contains(item); }  // listed, if only with a count of 0
    std::vector<Reward> thingList() const;                             // by ascending id
    std::vector<Reward> getHeroMedicinalPowder() const;  // what raises attributes: by attribute, the strongest first

    const std::vector<Recipe>& groupList() const { return groupList_; }  // those of the server first
    const Recipe* getGroupById(Id product) const;                        // good until the next reply
    std::optional<std::int64_t> enoughFor(const Recipe& recipe) const;   // so many times; none: it needs nothing
    bool can(const Recipe& recipe) const { return enoughFor(recipe) != 0 && !recipe.isSoldOut(); }
    int getCanNum() const { return canNum_; }
    bool isChangeCan() { return std::exchange(oldCanNum_, canNum_) != canNum_; }  // since it was asked last

    const std::vector<Title>& fashionList() const { return fashionList_; }  // all that exist, as the bag shows them
    const Title* getFashionById(Id title) const;                            // good until the next reply

    // What is chosen on the pages of the bag; 0: nothing
    Id getPick() const { return pick_; }
    Id getFashionPick() const { return fashionPick_; }
    Id getDressPick() const { return dressPick_; }
    void setPick(Id item);
    void setFashionPick(Id title);
    void setDressPick(Id item);

    void loadThingList(const std::vector<wire::ItemInfo>& list);  // an empty one changes nothing
    void loadFashionList(const wire::CHinfo& owned);
    void upGroup();

private:
    std::map<Id, std::int64_t> counts_;
    std::vector<Recipe> groupList_;
    std::vector<Title> fashionList_;
    int canNum_ = 0, oldCanNum_ = 0;
    Id pick_ = 0, fashionPick_ = 0, dressPick_ = 0;
};

inline std::int64_t owned(Id item) { return proxy<BagProxy>().getItemCountById(item); }

void init(Package& package);

}  // namespace game::bag
