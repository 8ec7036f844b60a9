// Who has sent the most gold, and the bow to one of them.
#pragma once
#include "gameui/parts/rank_list.h"
#include "gameui/parts/worship.h"

namespace game::redPacket {

class RankView : public RankScreen<Screen> {
public:
    RankView();

private:
    const WorshipButton bow_;
};

struct MoBaiView : WorshipPopup {
    MoBaiView();
};

}  // namespace game::redPacket
