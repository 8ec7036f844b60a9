// Scenes that tell how servants and wives came to the house.
#pragma once
#include "sornmvc/keys.h"

namespace game::story {

inline constexpr Command<> check{"game.story.StoryCommand.check"};  // plays those that are due

}  // namespace game::story
