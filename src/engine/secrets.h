// Names and passwords that the player trusts the device with.
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Where they outlast the game and nobody else reads them. The shell of a phone brings its own.
class Vault {
public:
    virtual ~Vault() = default;
    virtual std::optional<std::string> read(const std::string& key) = 0;  // empty if there is none; no value: no answer
    virtual bool write(const std::string& key, const std::string& value) = 0;
};

/// Kept in a vault, if there is one, and never in a file of ours.
class Secrets {
public:
    /// The name of the game, for the system's secret service. Without one they are only kept in memory.
    explicit Secrets(const std::string& owner = "");
    void keepIn(std::unique_ptr<Vault> vault);  // unless that does not answer

    bool lasting() const { return vault_ != nullptr; }  // false: all is forgotten when the game ends
    /// Throws while the vault is silent: whoever went on with nothing would soon write that over what is there.
    std::string text(std::string_view key) const;
    void set(std::string_view key, const std::string& value);

private:
    std::unique_ptr<Vault> vault_;
    std::map<std::string, std::string, std::less<>> memory_;
};

}  // namespace engine
