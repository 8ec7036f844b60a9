// A chest that takes one key.
//
//     BoxView(Id box) : KeyBox({.layout = "rebel.boxView", .key = keyOf(chests, box), …}) {}
//
// The layout is `layout centre`, `use common/keyBox` and a "chest" of its own, which is hidden if it is unknown.
#pragma once
#include <span>
#include "gameui/dialog.h"
#include "gameui/parts/part.h"

struct ChestKey {
    Id chest = 0, item = 0;
    const char* text = "";  // with slots for the keys owned and needed
};
ChestKey keyOf(std::span<const ChestKey> keys, Id chest);  // of an unknown chest the item is 0, and nothing opens it

struct KeyBoxSpec {
    std::string layout{}, name{};
    ChestKey key{};
    std::function<void()> open{};
};

class KeyBox : public Dialog {
public:
    explicit KeyBox(KeyBoxSpec spec);

private:
    std::int64_t keys() const;
    void showKeys() const;

    const KeyBoxSpec spec_;
};
