// The player in a new portrait or a new title, before turning rays.
#pragma once
#include "gameui/dialog.h"

/// Fills a view that has `use role/changeRole` and lets it appear. Returns the figure: its entrance is the caller's.
Node showNewLook(PanelUI& view, std::string_view name);
