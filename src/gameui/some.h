// Rows that keep nodes of their own, because their heights differ and `List` can't use them again.
#pragma once
#include <ranges>

inline constexpr int mostOwnRows = 200;  // whatever the server says: nobody scrolls further

/// for (const auto& notice : some(sc::notice().list)) …
template <class Rows> auto some(Rows&& rows) { return std::forward<Rows>(rows) | std::views::take(mostOwnRows); }
