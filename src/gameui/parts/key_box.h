// A chest that takes one key.
//
//     struct BoxView : KeyBox { BoxView(Id box) : KeyBox({.layout = "rebel.boxView", .key = keyOf(chests, box), …}) {}
//     };
//
// The layout is `layout centre` and `use common/keyBox`.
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
    std::string layout{}, name{}, picture{};
    ChestKey key{};
    std::function<void()> open{};
    SignalList refillOn{};  // the keys are counted again
};

class KeyBox : public Dialog {
public:
    explicit KeyBox(KeyBoxSpec spec);

protected:
    void playOpening(const std::string& opened);  // it rattles, turns into this picture, and the dialog closes

private:
    std::int64_t keys() const;
    void showKeys() const;

    const KeyBoxSpec spec_;
};
