// The way into the code of the phone: static methods by the names of class and method. See docs/channels.md.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>
#include "wire/json.h"

using NativeAnswer = std::vector<Json>;                                  // Android's is one text
using NativeCallback = std::function<void(const NativeAnswer& answer)>;  // on the game's thread: late, twice or never
using NativeValue = std::variant<std::string, std::int64_t, double, NativeCallback>;

/// Android takes the values in their order, iOS by their names.
struct NativeArgument {
    NativeValue value;
    std::string name{};
};
using NativeArguments = std::vector<NativeArgument>;

struct NativeCall {
    std::string className, method;
    std::optional<NativeArguments> arguments{};  // on iOS a method without a dictionary is another than that with one
    std::string signature{};                     // Android's. The bridge gets it written out: (Ljava/lang/String;)V
};

enum class System { android, ios, windows, desktop };

/// The shell of the application brings the real one.
class NativeBridge {
public:
    virtual ~NativeBridge() = default;
    virtual System system() const = 0;
    virtual std::optional<std::string> call(const NativeCall& call) = 0;  // none when it failed
};

/// A desktop has no channel's code, but a clipboard.
struct Desktop : NativeBridge {
    System system() const override { return System::desktop; }
    std::optional<std::string> call(const NativeCall& call) override;
};

void callController(const std::string& method, NativeArguments arguments);  // on iOS; throws when it fails

/// The way back, for the shell: the account was changed or logged out in the channel's own menu.
void floatSwitchAccount(const std::string& report);

/// Each answer is an event of its own, also one that comes before the call has returned.
NativeCallback asEvents(NativeCallback callback);
