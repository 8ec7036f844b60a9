/*
 * Keeps the player's stock in BagProxy and derives from it the recipes and filtered lists that
 * views ask for. loadThingList fills counts_ from the server's item list and then has upGroup
 * rebuild the recipes, because canNum_ depends on the stock. Titles are kept apart:
 * loadFashionList merges the configured rows with those the player owns. The picks are plain ids,
 * and their setters tell Bindings of the change.
 */
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"
#include "game/bag/bag.h"
#include "sornmvc/find.h"
#include "sornmvc/latest.h"

namespace game::bag {

// ---- items

std::int64_t BagProxy::getItemCountById(Id item) const {
    // Gold is not looked up in counts_; its amount is the user's cash.
    if (item == gold) return sc::user().user.cash;
    const auto found = counts_.find(item);
    return found == counts_.end() ? 0 : found->second;
}

std::optional<Thing> BagProxy::getThingById(Id item) const {
    if (!conf().item.find(item)) return std::nullopt;
    return thingOf({.id = item, .count = getItemCountById(item)});
}

std::vector<Reward> BagProxy::thingList() const {
    std::vector<Reward> list;
    for (const auto& [item, count] : counts_) list.push_back({.id = item, .count = count});
    return list;
}

std::vector<Reward> BagProxy::getHeroMedicinalPowder() const {
    auto list = thingList();
    std::erase_if(list, [](const Reward& thing) {
        const auto& item = conf().item[thing.id];
        return thing.count <= 0 || item.use != "hero" || item.form != "ep";
    });
    // Sorts by attr; the negated power puts the strongest first among those with the same attr.
    std::ranges::stable_sort(list, {}, [](const Reward& thing) {
        const auto& item = conf().item[thing.id];
        return std::pair(item.attr, -item.power);
    });
    return list;
}

void BagProxy::loadThingList(const std::vector<wire::ItemInfo>& list) {
    // An empty list leaves the stock and the pick alone, yet the recipes below are still rebuilt.
    if (!list.empty()) {
        counts_.clear();
        for (const auto& entry : list) {
            if (conf().item.find(entry.id)) counts_[entry.id] = entry.count;
            else sornError("道具配置不存在id:" + toText(entry.id));
        }
        if (!hasBagItem(pick_)) pick_ = counts_.empty() ? 0 : counts_.begin()->first;
    }
    upGroup();
}

void BagProxy::setPick(Id item) {
    pick_ = item;
    proxy<Bindings>().noteChange();
}

void BagProxy::setDressPick(Id item) {
    dressPick_ = item;
    proxy<Bindings>().noteChange();
}

// ---- recipes

const Recipe* BagProxy::getGroupById(Id product) const { return findBy(groupList_, &Recipe::itemid, product); }

// Owning 7 of a part that needs 3 and 10 of one that needs 2 gives min(2, 5) = 2. The result is
// empty, not 0, when no part has a positive count.
std::optional<std::int64_t> BagProxy::enoughFor(const Recipe& recipe) const {
    std::optional<std::int64_t> least;
    for (const Reward& part : recipe.need) {
        if (part.count <= 0) continue;
        const auto times = std::max<std::int64_t>(0, getItemCountById(part.id) / part.count);
        least = std::min(times, least.value_or(times));
    }
    return least;
}

void BagProxy::upGroup() {
    groupList_.clear();
    // The first recipe for a product wins, so the server's offers, added before the configured
    // rows, take the place of rows with the same itemid.
    const auto add = [this](Recipe recipe) {
        if (!getGroupById(recipe.itemid)) groupList_.push_back(std::move(recipe));
    };
    for (const auto& offer : latest(sc::item().hecheng, &wire::HeChengList::itemid))
        add({offer.itemid, rewards(offer.need), Recipe::Limit{offer.times, offer.totonum, offer.outtime}});
    for (const auto& row : conf().group.rows()) add({row.itemid, rewards(row.need)});
    canNum_ = std::ranges::count_if(groupList_, [this](const Recipe& recipe) { return can(recipe); });
}

// ---- titles

const Title* BagProxy::getFashionById(Id title) const { return findById(fashionList_, title); }

void BagProxy::loadFashionList(const wire::CHinfo& owned) {
    fashionList_.clear();
    // Each configured title gets an entry; those the player doesn't own keep the defaults.
    for (const auto& row : conf().fashion.rows()) {
        Title& title = fashionList_.emplace_back(Title{.id = row.id, .item = row.img, .used = row.id == owned.setid});
        const auto* entry = findBy(owned.list, &wire::CHlist::chid, row.id);
        if (!entry) continue;
        title.have = true;
        title.isNew = entry->checked == 0;
        title.endTime = entry->endT;
    }
    if (!getFashionById(fashionPick_) && !fashionList_.empty()) fashionPick_ = fashionList_.front().id;
    // Where the configured order is 0, the id takes its place.
    std::ranges::stable_sort(fashionList_, {}, [](const Title& title) {
        const Id order = conf().fashion[title.id].order;
        return order != 0 ? order : title.id;
    });
}

void BagProxy::setFashionPick(Id title) {
    fashionPick_ = title;
    proxy<Bindings>().noteChange();
}

}  // namespace game::bag
