// Lets the random player loose on every screen that a walk shows. See docs/features.md.
#pragma once
#include <set>
#include "walk_runner.h"

struct RandomGames {
    std::int64_t firstSeed = 1, lastSeed = 1;  // each is one game on each screen
    int moves = 400;                           // of a game
    std::string place{};                       // only the screen after this line: "tests/walks/mail.walk:7"
    std::function<void(std::int64_t seed)> prepare = [](auto) {};  // as a game begins
};

struct RandomTally {
    std::map<std::string, std::int64_t> counts;  // "game", and the first words of moves and harms: "tap", "late"
    std::set<std::string> starts, views, actions;
    Texts failures;  // each with the command that plays it again, and its last moves
};

/// A game fails by a crash, a sanitizer's finding, an error, a move that doesn't end, a state from which no taps lead
/// to a main screen, and by a secret in a log, a report or a saved file; where no reply is spoiled, also by a
/// complaint.
RandomTally playAtRandom(const std::vector<Road>& roads, const RandomGames& games);
