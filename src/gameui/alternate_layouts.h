// Other layouts for the time in which a store reviews the game. Without the gateway's word there are none.
#pragma once
#include <string>

/// The layout that stands in for this one: "check/homeView" for "homeView". Mostly it is the same.
std::string alternateLayout(const std::string& layout);
bool isNewerSkin();                              // one of the numbered sets, which lack some parts of the screens
std::string newerSkin(std::string_view layout);  // what only such a set has: "check1/3/itemAchieve"

/// The key of a text or the name of a picture that has a milder twin: with the switch for that, "hint75_1" for
/// "hint75".
std::string milder(const std::string& name);
