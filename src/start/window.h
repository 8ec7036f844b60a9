// What the player does to the window: keys, focus, closing it.
#pragma once

/// From now on the running session hears of it. Once a process.
void connectWindow();
