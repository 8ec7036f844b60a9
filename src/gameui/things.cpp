/*
 * Turns a kind and an id into a Thing to show. The kind chooses the table of the configuration and
 * the way the name is built; an id without a row, like a kind without a case, ends in `unknown`.
 * Callers thus get a Thing every time and have no failure to handle.
 */
#include "gameui/things.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "conf/item.h"
#include "conf/reward_kinds.h"
#include "conf/wife.h"
#include "gameui/pictures.h"
#include "sornmvc/text.h"

// `tip` is not taken from the wire, it stays 0.
Reward rewardOf(const wire::ItemInfo& item) { return {item.kind, item.id, item.count}; }

std::vector<Reward> rewards(const std::vector<wire::ItemInfo>& items) {
    std::vector<Reward> list;
    for (const auto& item : items) list.push_back(rewardOf(item));
    return list;
}

// The warning carries both numbers, since the Thing itself keeps neither of them.
static Thing unknown(Id kind, Id id) {
    sornWarn("nobody knows a thing of kind " + toText(kind) + " with the id " + toText(id) + ", it has no name");
    return {.icon = std::string(defaultIcon)};
}

// Three kinds share this table, so `kind` serves only the warning.
static Thing item(Id kind, Id id) {
    const auto* row = conf().item.find(id);
    if (!row) return unknown(kind, id);
    return {.id = id,
            .name = row->name,
            .explain = row->explain,
            .icon = getIconUrl(row->icon),
            .source = row->source,
            .use = row->use,
            .power = row->power};
}

/// Its id would name some other item, so it keeps none.
static Thing resource(Id kind, Id id) {
    const auto* row = conf().enumItem.find(id);
    return row ? Thing{.name = row->name, .icon = getResIconUrl(row->icon)} : unknown(kind, id);
}

/// A gain of somebody: the name and what it is, or the other way round.
template <class Row> static Thing gain(Id kind, Id id, const Row* row, std::string Row::*name, std::string_view what) {
    // This must come before the member pointer is applied, because `find` may have given null.
    if (!row) return unknown(kind, id);
    const bool isNew = kind == reward::servant || kind == reward::wife;
    // For a new servant or wife the text comes first, as in lang("pop.hdhy") + name; for the other
    // gains the name does, as in name + lang("pop.qmd"). Neither an id nor an icon is set.
    return {.name = isNew ? lang(what) + row->*name : row->*name + lang(what)};
}

Thing getSomeByKindAndId(Id kind, Id id) {
    const auto hero = [&](auto what) { return gain(kind, id, conf().hero.find(id), &row::Hero::name, what); };
    const auto wife = [&](auto what) { return gain(kind, id, conf().wife.find(id), &row::Wife::wname, what); };
    switch (kind) {
        case reward::item:
        case reward::title:
        case reward::eventItem:
            return item(kind, id);
        case reward::resource:
            return resource(kind, id);
        case reward::intimacy:
            return wife("pop.qmd");
        case reward::charm:
            return wife("pop.mlz");
        case reward::bookExperience:
            return hero("pop.sjjy");
        case reward::skillExperience:
            return hero("pop.jnjy");
        case reward::servant:
            return hero("pop.hdmk");
        case reward::wife:
            return wife("pop.hdhy");
        case reward::affection:
            // This one reads `name` where the other gains of a wife read `wname`, so the helper
            // above does not fit.
            return gain(kind, id, conf().wife.find(id), &row::Wife::name, "pop.hgd");
        case reward::wifeExperience:
            return wife("pop.jyz");
        default:
            return unknown(kind, id);
    }
}

Thing thingOf(const Reward& reward) {
    Thing thing = getSomeByKindAndId(reward.kind, reward.id);
    // The lookup knows no count, so it is added afterwards, also to a thing that nobody knows.
    thing.count = toText(reward.count);
    return thing;
}
