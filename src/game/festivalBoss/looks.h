// In what the festivals differ.
#pragma once
#include <span>
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/parts/tool_box.h"

namespace game::festivalBoss {

inline constexpr Id toolCount = 4;

/// A tool has been used.
struct Use {
    Node screen;
    const ToolBox& tools;
    Id event, tool;
    Id slot;   // of the tool, from 0
    Id stage;  // of the target before the hit
};
struct Script {
    std::vector<Step> steps;
    double floatAt = 1, end = 1.5;  // seconds
};

struct Look {
    Id event;
    Key view;
    std::string_view layout;
    Id firstTool;  // the others follow
    Script (*hit)(const Use& use);
    std::string_view log, finish;  // text keys; without a `finish` there is no banner
    DateForm dates = DateForm::firstYear;
    bool isForReview = false;
    bool isHealth = false;  // the target falls to 0, and is not filled
    bool keepsBar = true;   // when it is finished
    bool showsCap = false;  // "3/10"
    bool namesFromShop = false;
    bool tellsStart = true;  // to those who come too early
};
std::span<const Look> looks();
const Look& lookOf(Id event, bool forReview);  // an unknown festival looks like the first

Id stageOf(Id event, double percent);                                 // from 1
void showTarget(const Node& screen, Id event, Id stage, bool isHit);  // where it has stages

}  // namespace game::festivalBoss
