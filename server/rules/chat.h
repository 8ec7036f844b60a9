// A channel in which the strangers talk now and then. Events have such channels, too.
#pragma once
#include "server/kit.h"

namespace server::chat {

struct Channel {
    std::string lines;                          // their place in the state
    std::string texts;                          // the data that the strangers' words come from
    std::function<Value(Id number)> speaker{};  // from 2 to 10; without one nobody else speaks
};

void addPage(Player& player, const Channel& channel, Id before);        // the one that ends before this line
void tellHistory(Player& player, const Channel& channel);               // the page that the request asks for
void say(Player& player, const Channel& channel);                       // what the request says
void breakSilence(Player& player, const Channel& channel, Id seconds);  // somebody does, if it has lasted so long

}  // namespace server::chat
