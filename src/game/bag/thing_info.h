// The dialog that tells what a pack holds.
#pragma once
#include "gameui/icons.h"
#include "gameui/parts/thing_info_view.h"

namespace game::bag {

class ThingInfoListView : public ThingInfoView {
public:
    explicit ThingInfoListView(const Thing& pack);
};

}  // namespace game::bag
