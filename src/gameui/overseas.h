// What overseas editions change in screens of the common game. Each asks for its own switch, else nothing happens.
#pragma once
#include "conf/tables.h"
#include "gameui/node.h"

void setTaskItem(const Node& box, Id task);                       // a row of the daily tasks shows its duty
void changeOneKeyText(const Node& estate);                        // one key for the whole estate: from rank 10 or VIP 5
void setSkipTip(const Node& battle);                              // from when on a battle may be skipped
void setGHSkillItem(const Node& box, const row::PkSkill& skill);  // a servant's skill in percent

/// Should the chat show a dot for the union? Asked again without a newer message it says no.
bool isShowUnionRedDot(Id newestMessage, Id sender);
