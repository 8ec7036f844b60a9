// The player's state and the server's replies at their extremes, to see whether the screens can bear them.
#pragma once
#include <string>

/// Ids, kinds, states, times and levels stay as they are, and so does what an event offers.
enum class Extreme {
    empty,     // nobody is ranked, nothing is logged, he has no place and no points
    overfull,  // the longest names and notices, scores of 10 to 12 digits, lists three times as long
};

std::string turnedReply(const std::string& reply, Extreme extreme);
std::string turnedState(Extreme extreme);  // the reply that turns the client's
