// A tap that comes while a dialog still closes is meant for what lies behind it.
#pragma once
#include "gameui/dialog.h"

void watchFinger();  // from when a dialog opens
/// The closing view takes all touches, and once it has gone the last of them is made again: unless it only was the
/// second half of a double tap, or something has come that the player had not seen yet.
void keepTouches(PanelUI& view, const Node& panel);
