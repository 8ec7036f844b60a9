// What a reward is: `gift.kind == reward::servant`. Its id is then that of the item, the servant …
#pragma once
#include <cstdint>

namespace reward {

inline constexpr std::int64_t item = 1, resource = 2;
inline constexpr std::int64_t bookExperience = 5, skillExperience = 6;                      // of a servant
inline constexpr std::int64_t intimacy = 3, charm = 4, affection = 9, wifeExperience = 12;  // of a wife
inline constexpr std::int64_t servant = 7, wife = 8;                                        // somebody new
inline constexpr std::int64_t title = 10, eventItem = 11;                                   // they look like items

}  // namespace reward
