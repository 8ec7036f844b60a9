// Plays the files in tests/walks. Each is four tests: Walk.mail, WalkSpoiled.mail, and those of walk_lines.cpp.
#pragma once
#include <filesystem>
#include "client.h"
#include "extremes.h"

/// The lines from one `start` to the next. Each road has a game of its own.
struct Road {
    struct Step {
        std::string place, line;  // "tests/walks/mail.walk:7"
    };
    Client::Servers start = Client::veteran;
    std::vector<Step> steps{};
};
std::vector<Road> readWalk(std::istream& text, const std::string& file);

/// A test for each file: Walk.mail.
void addWalkTests(const char* suite, const std::function<Texts(const std::vector<Road>& roads)>& play);

/// These return what went wrong, and where. Any complaint is a failure.
using Watcher = std::function<void(Client& client, const std::string& shot)>;  // after each line, and for each `shot`
Texts playStraight(
    const std::vector<Road>& roads, const Watcher& watch = [](auto&, auto&) {});

/// Straight, and once more with a server that says the same otherwise: the player has to see the same. So he has where
/// an action brings nothing, whether the server says so or leaves it out. No open view may grow old (walk_fresh.h).
using Prepare = std::function<void(Client& client)>;  // before the first line
Texts playBothWays(
    const std::vector<Road>& roads, const Prepare& prepare = [](auto&) {});

/// A copy of the process: cheaper than playing up to here again. Both go on behind the constructor.
class Copy {
public:
    Copy();
    bool isThis() const { return copy_ == 0; }
    [[noreturn]] void end(const std::string& report) const;  // in the copy
    std::optional<std::string> report() const;               // the original waits for it; none if it crashes or hangs

private:
    pid_t copy_ = -1;
    int pipe_[2]{};
};

/// At each request the game splits into copies that find it refused, answered with nonsense, and cut off. In each the
/// tap must work within a second, and taps must lead to a main screen. What is asked again gets the same answer. An
/// action is spoiled once for each view that sends it.
Texts playSpoiled(
    const std::vector<Road>& roads, const Prepare& prepare = [](auto&) {});

/// Plays the tap in a copy of the game where all prices have just risen. `usual` is the gold that it takes otherwise.
std::string playDearer(Client& client, const std::string& line, std::int64_t usual);
std::int64_t goldIn(const Json& state);  // of a player

/// Pictures of the screen in a folder of their own. Without a folder none are taken.
class Album {
public:
    explicit Album(std::filesystem::path folder, Size frame = screenSize);
    void take(std::string name = "");    // unless it is named, it is called like the view in front
    void takeSettled(Client& client);    // the view in front as it is two seconds later, when all of it has come
    void list(const std::string& name);  // which a copy has taken
    const Texts& names() const { return names_; }
    void drawSheets(int perLine = 4) const;  // of two lines, once the game has ended

private:
    std::filesystem::path folder_;
    Size frame_;  // in pixels
    Texts names_;
};

/// Plays the walks of a feature and writes what they show into its folder, with contact sheets.
void takePictures(const std::vector<Road>& roads, const std::filesystem::path& folder);
/// Those that differ when the state and the replies are turned to the extreme.
void takeExtremePictures(const std::vector<Road>& roads, const std::filesystem::path& folder, Extreme extreme);
/// A strip for each line that moves something: a picture every so many steps, without those that show nothing new.
void takeStrips(const std::vector<Road>& roads, const std::filesystem::path& folder, int every);
/// These pictures of the folder, each under its name.
void drawSheet(const std::filesystem::path& folder, std::span<const std::string> names, Size frame, int perLine,
               const std::filesystem::path& file);
std::string lastNameOf(std::string_view key);
bool isOnTheWay(std::string_view view);  // of every walk, so it has a picture only where a walk asks for one
void nameViewsWithoutPicture(const std::filesystem::path& pictures, const std::string& features);
