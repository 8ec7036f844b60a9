// The academy: servants study at desks until their time is up.
#pragma once
#include "sornmvc/keys.h"

namespace game::book {

inline constexpr View<> bookView{"game.book.BookView"};

}  // namespace game::book
