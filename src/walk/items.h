// The nodes of the stage as the player sees them.
#pragma once
#include "engine/scene.h"
#include "walk/sight.h"

namespace walk {

using engine::Item;

Node nodeOf(const Item& item);
std::string_view nameOf(const Item& item);
std::string textOf(const Item& item);
std::string readingOf(const Node& node);  // as it stands on the screen, where a password is a row of dots

Rect rectOf(Item& item);          // on the stage
Rect windowOf(const Item& item);  // the part of the stage in which it can show
Rect lengthOf(Item& area);        // what an area shows in the course of scrolling
Point middleOf(const Rect& rect);

bool liesIn(const Item& item, const Item* top);
bool isControl(const Item& item);
bool isArea(const Item& item);  // that scrolls
bool isFadedOut(const Item& item);
bool isDragged(const Item& item);  // a wide scene that follows the finger wherever that is
bool isInReach(Item& item);        // on the screen, or where a finger can bring it there
bool isMoving(const Item& item);   // itself, or what holds it

}  // namespace walk
