// The way into the code of the phone: static methods by the names of class and method.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

using NativeCallback = std::function<void(const std::vector<std::string>& values)>;  // as texts, on the game's thread
using NativeValue = std::variant<std::string, std::int64_t, double, bool, NativeCallback>;

/// Android takes the values in their order, iOS by their names.
struct NativeArgument {
    NativeValue value;
    std::string name{};
};
using NativeArguments = std::vector<NativeArgument>;

enum class System { android, ios, windows, desktop };

/// The shell of the application brings the real one. On this system nobody answers but the clipboard.
class NativeBridge {
public:
    virtual ~NativeBridge() = default;
    virtual System system() const = 0;
    /// None when the call failed. The signature is Android's, written out: (Ljava/lang/String;)V
    virtual std::optional<std::string> call(const std::string& className, const std::string& method,
                                            const NativeArguments& arguments, const std::string& signature) = 0;
};

std::unique_ptr<NativeBridge> makeNativeBridge();
