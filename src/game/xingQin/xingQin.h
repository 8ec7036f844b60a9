// Visits between the families of married children.
#pragma once
#include "sc/promotions.h"

namespace game::xingQin {

inline bool isXQCG() { return sc::xingqin().checknew.isNewSuc == 1; }  // one has gone well, and nobody has seen it yet
inline bool isXQSJ() { return sc::xingqin().checknew.isNewSj == 1; }   // one waits to be received

}  // namespace game::xingQin
