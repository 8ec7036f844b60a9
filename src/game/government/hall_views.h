// The hall of open rooms, and the dialogs over it.
#pragma once
#include "conf/conf.h"
#include "conf/government.h"
#include "game/government/government.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/parts/summary_grid.h"

namespace game::government {

class GovernmentView : public Screen {
public:
    GovernmentView();

private:
    List<wire::fUserInfo> rooms_;
};

struct GovernmentAddDesk : Dialog {
    GovernmentAddDesk();
};

class GovernmentFindDesk : public Dialog {
public:
    GovernmentFindDesk();

private:
    FindById find_;
};

/// A question; without an answer only a notice.
struct GovernmentMessageView : Dialog {
    GovernmentMessageView(const std::string& message, const Call& yes);
};

struct GovernmentPopView : GovernmentMessageView {
    explicit GovernmentPopView(Id news);
};

class GovernmentSkill : public Dialog {
public:
    GovernmentSkill();

private:
    void refill();

    List<row::GovernmentSkill> levels_;
};

struct UpSkillView : SummaryGrid {
    UpSkillView();
};

}  // namespace game::government
