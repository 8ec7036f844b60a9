/*
 * A dialog for one chest that calls `open` only while the player owns a key. The constructor
 * decides once whether the chest is known; the key count is redrawn by showKeys().
 */
#include "gameui/parts/key_box.h"
#include <algorithm>
#include "gameui/keys.h"
#include "sc/player.h"

ChestKey keyOf(std::span<const ChestKey> keys, Id chest) {
    const auto found = std::ranges::find(keys, chest, &ChestKey::chest);
    return found == keys.end() ? ChestKey() : *found;
}

KeyBox::KeyBox(KeyBoxSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    // Bound for an unknown chest, too: there keys() gives 0, so the tap ends in the tip.
    on("openBoxEvent", [this] {
        if (keys() > 0) spec_.open();
        else tip(lang("rebel.no_enough_item"));
    });
    for (const char* part : {"light", "chest"}) at(part).visible(spec_.key.item != 0);
    at("sealed").visible(spec_.key.item == 0);  // and the layout's words stay
    if (spec_.key.item == 0) return;
    at("title").text(spec_.name);
    draws([this] { showKeys(); });
}

std::int64_t KeyBox::keys() const {
    // Item 0 means that there is no key, so it is not looked up. A key missing from the list
    // counts as 0.
    const auto* owned = spec_.key.item == 0 ? nullptr : findById(sc::item().itemList, spec_.key.item);
    return owned ? owned->count : 0;
}

void KeyBox::showKeys() const {
    constexpr Colour enough{255, 255, 255}, lacking{255, 128, 112};  // a red that can be read on the dark plate
    at("keyText").text(lang(spec_.key.text, keys(), 1)).colour(keys() > 0 ? enough : lacking);
}
