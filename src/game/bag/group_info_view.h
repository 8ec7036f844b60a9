// One recipe: what it takes, and how many times to make it.
#pragma once
#include "game/bag/bag.h"
#include "gameui/list.h"
#include "gameui/parts/count_picker.h"

namespace game::bag {

class GroupInfoView : public Dialog {
public:
    explicit GroupInfoView(Id product);

private:
    const Recipe* recipe() const { return bag_.getGroupById(product_); }  // the server may take it back
    void refill();
    void make() const;

    BagProxy& bag_ = proxy<BagProxy>();
    const Id product_;
    std::int64_t most_ = 0;
    List<Reward> needs_;
    std::optional<CountSlider> slider_;
};

}  // namespace game::bag
