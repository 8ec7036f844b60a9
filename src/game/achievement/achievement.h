// What the player has achieved: lines of things that the server counts for life, each with stages that pay.
#pragma once
#include "conf/achievement.h"
#include "conf/conf.h"
#include "sc/welfare.h"
#include "sornmvc/package.h"

namespace game::achievement {

inline constexpr View<> achievementView{"game.achievement.AchievementView"};
inline constexpr View<Id> achieveDetailView{"game.achievement.AchieveDetailView"};  // the stages of a line

inline constexpr Command<Id> showAchieveDetailView{"game.achievement.AchievementCommand.showAchieveDetailView"};
inline constexpr Command<Id> recvAchieve{"game.achievement.AchievementCommand.recvAchieve"};  // a line's next stage

struct Line {
    Id id = 0;
    std::int64_t num = 0;  // the server's count
    Id rwd = 0;            // stages claimed

    std::span<const row::Achieve> stages() const { return conf().achieve.all(id); }
    bool isOver() const { return rwd >= std::ssize(stages()); }
    bool isReady() const { return !isOver() && num >= need(); }
    std::int64_t need() const;  // of the next stage, or of the last one
    double percent() const;     // of the way to it
    std::string markPath() const { return "achievementTip/sub" + toText(id); }
};

class AchievementProxy : public Proxy {
public:
    void load(const wire::ChenhJiulist& progress);
    Line getLine(Id id) const;
    std::vector<Line> inOrder() const;  // those that are shown: the nearest to a reward first, the finished last

private:
    std::map<Id, Line> pool_;
};

void init(Package& package);

}  // namespace game::achievement
