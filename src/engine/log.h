// Complaints of this layer. A complaint names the place, the value and what happens instead.
#pragma once
#include <functional>
#include <string>

namespace engine {

/// One line. A line that has been said before is not said again.
void log(const std::string& line);
bool hasLogged(const std::string& line);

/// The same for what a player's game must bear in silence, but a test should not: only a strict reader hears it.
void nag(const std::string& line);
void hearNags();  // so does a development build
enum class Reader { lenient, strict };
bool isReaderStrict();  // for whoever has to work to make the line

/// For the system's own log: what the player was doing, should the game crash.
void trail(const std::string& line);

/// Where the lines go from now on; to standard error while nobody asked. What has been said is forgotten.
void sendLogTo(std::function<void(const std::string& line)> reader, Reader kind = Reader::lenient);

}  // namespace engine
