// The screen with all lines, and the dialog with the stages of one.
#pragma once
#include "game/achievement/achievement.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::achievement {

class AchievementView : public Screen {
public:
    AchievementView();

private:
    void refill();

    List<Line> list_;
    std::optional<List<Line>> plainList_;  // of the numbered layouts for a store's review
};

class AchieveDetailView : public Dialog {
public:
    explicit AchieveDetailView(Id line);

private:
    void fillStage(const Node& box, const row::Achieve& stage) const;

    AchievementProxy& proxy_ = proxy<AchievementProxy>();
    List<row::Achieve> list_;
};

}  // namespace game::achievement
