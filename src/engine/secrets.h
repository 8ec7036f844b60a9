// Names and passwords that the player trusts the device with.
#pragma once
#include <map>
#include <string>
#include <string_view>

namespace engine {

/// Kept by the system's secret service, if there is one, and never in a file of ours.
class Secrets {
public:
    explicit Secrets(std::string owner = "");  // the name of the game; without one they are only kept in memory

    bool lasting() const { return lasting_ || pretends_; }  // false: all is forgotten when the game ends
    void pretend() { pretends_ = true; }                    // for tests: its memory stands in for a service
    std::string text(std::string_view key) const;
    void set(std::string_view key, const std::string& value);

private:
    const std::string owner_;
    bool lasting_ = false, pretends_ = false;
    std::map<std::string, std::string, std::less<>> memory_;
};

}  // namespace engine
