// Views about something that goes: a phase, a duel, a day's envelope.
#pragma once
#include "gameui/dialog.h"

/// Closes the view once this has been so and no longer is.
void closeAfter(PanelUI& view, const std::function<bool()>& isThere);
