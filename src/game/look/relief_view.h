// Relief for the poor, which brings luck: by hand, or whenever luck falls below a mark.
#pragma once
#include "game/look/look.h"
#include "gameui/dialog.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/float_text.h"

namespace game::look {

void showStars(const Node& place);  // the player's luck, in "Image_star1" to "Image_star10"

class ReliefView : public Dialog {
public:
    ReliefView();
    void close() override;  // sends the settings

private:
    void refill() const;
    void setMark(Id luck);

    wire::REcover draft_ = sc::xunfang().recover;  // no reply changes what the player is editing
    const Node settings_ = at("Image_138_0");
    const Node silver_ = at("imgBottomBg/Image_1"), food_ = at("imgBottomBg/Image_1_0"),
               gold_ = at("imgBottomBg/Image_1_1");
    CountSlider mark_;
    FloatText gains_{*this, "luckText", {.points = 22, .pause = 0}};
};

}  // namespace game::look
