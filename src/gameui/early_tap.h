// Taps that come too early. While a dialog still closes they are meant for what lies behind it; the second half of a
// double tap is meant for nothing that the first has brought; and nobody means to pay a price that he has not read.
#pragma once
#include "gameui/dialog.h"

/// Something else comes in front: for so many seconds a touch does nothing where the last tap was. One in another place
/// is meant, and gets through. For a request nobody has to say so.
void awaitNewTap(double seconds = 0.35);
bool isTooEarly();      // for a key, which has no place
void notePaysPoints();  // this tap pays with what lies in no purse, and is as dear as one for gold
/// The view has drawn, so he reads its prices. Until it draws again, a tap does nothing if the state has others by now.
void tellPrices(const PanelUI& view);
/// The closing view takes all touches, and once it has gone the last of them is made again: unless it only was the
/// second half of a double tap, or something has come that the player had not seen yet.
void keepTouches(PanelUI& view, const Node& panel);
