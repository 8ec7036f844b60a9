// What a thing is, what it does and where it comes from. A layout of one's own is `use common/propDetailBox`.
#pragma once
#include "gameui/dialog.h"
#include "gameui/keys.h"

class ThingInfoView : public Dialog {
public:
    explicit ThingInfoView(const Thing& thing, std::string_view layout = "common.propDetailBox");
};
