// The pages behind the help buttons.
#pragma once
#include "sornmvc/package.h"

namespace game::help {

inline constexpr View<std::string> helpView{"game.help.HelpView"};
inline constexpr Command<std::string> showHelp{"game.help.HelpCommand.showHelp"};  // a topic of the table "help"

void init(Package& package);

}  // namespace game::help
