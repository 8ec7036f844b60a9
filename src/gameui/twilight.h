// Light and dark come and go softly.
#pragma once
#include <functional>
#include "gameui/node.h"

inline constexpr std::string_view twilight = "twilight";  // the name of all that darkens or veils, for who can't wait

void growDark(const Node& dark, float from = 0, double delay = 0);  // from an opacity
void fadeAway(const Node& dark, double delay = 0);                  // and it is removed

// What a layout has for it stays there.
void showDark(const Node& dark);
void hideDark(const Node& dark, double delay = 0);

/// Dialogs in a row lie on one dark: the next goes on from what the last has left.
void comeDark(const Node& dark);
void holdDark(const Node& dark);   // another dialog may follow its own: it does not fade with that
void closeDark(const Node& dark);  // its dialog has begun to close
void leaveDark(const Node& dark, const Node& body, bool isInFront);  // it goes; what can still be seen of it fades
/// A screen goes while a dialog lies over it already: what it showed fades behind that.
void leaveBehind(const Node& body);
/// A window of the overlay is gone for everybody. What it showed fades, or goes with all else if the screen changes.
void leaveWindow(const Node& box);
/// Who shows a dialog a moment after others have gone says here whether it is due. The scene stays dark until then.
void expectDialog(std::function<bool()> isDue);
bool isDark();    // all but the view in front
float howDark();  // the scene is behind the dialogs in front: 0 is none, 1 is black
/// Much of the screen is to change in this event: what was seen before fades over it, and takes no touches.
void changeSoftly();
void showSoftly(const Node& part, bool isShown);  // for a touch at once
void changeScreen(bool wasDark = false);          // another one comes
