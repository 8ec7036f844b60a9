// The dialogs that tell what a thing is.
#pragma once
#include "gameui/dialog.h"
#include "gameui/icons.h"

namespace game::bag {

class ThingInfoView : public Dialog {
public:
    explicit ThingInfoView(const Thing& thing, std::string_view layout = "common.propDetailBox");
};

class ThingInfoListView : public ThingInfoView {
public:
    explicit ThingInfoListView(const Thing& pack);
};

}  // namespace game::bag
