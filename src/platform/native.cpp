#include "platform/native.h"
#include "platform/platform.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"

/// S is short for a text.
static std::string written(const std::string& signature) {
    std::string whole;
    for (const char c : signature) whole += c == 'S' ? "Ljava/lang/String;" : std::string(1, c);
    return whole;
}

std::optional<std::string> Platform::callNativeFuncNotError(const std::string& className, const std::string& method,
                                                            const NativeArguments& arguments,
                                                            const std::string& signature) {
    if (native->system() == System::windows) return "";
    return native->call(className, method, arguments, written(signature));
}

std::string Platform::callNativeFunc(const std::string& className, const std::string& method,
                                     const NativeArguments& arguments, const std::string& signature) {
    const auto result = callNativeFuncNotError(className, method, arguments, signature);
    if (!result) throw std::runtime_error("native call error:" + className + ":" + method);
    return *result;
}

// ---- the clipboard

void Platform::setClipText(const std::string& text) {
    if (isDev) return;
    if (native->system() == System::android)
        callNativeFunc("com/game/platform/AppUtils", "setClipText", {{text}}, "(S)V");
    else callNativeFunc("AppController", "setClipText", {{text, "content"}});
    tip(lang("common.clip"));
}

std::string Platform::getClipText() {
    if (isDev) return "";
    if (native->system() == System::android)
        return callNativeFunc("com/game/platform/AppUtils", "getClipText", {}, "()S");
    return callNativeFunc("AppController", "getClipText", {});
}

// ---- this system

namespace {

/// A desktop has no channel's code, but a clipboard.
struct Desktop : NativeBridge {
    System system() const override { return System::desktop; }
    std::optional<std::string> call(const std::string& className, const std::string& method,
                                    const NativeArguments& arguments, const std::string&) override {
        if (className != "AppController") return std::nullopt;
        if (method == "getClipText") return process().system.clipboard();
        if (method != "setClipText") return std::nullopt;
        process().system.copy(std::get<std::string>(arguments.at(0).value));
        return "";
    }
};

}  // namespace

std::unique_ptr<NativeBridge> makeNativeBridge() { return std::make_unique<Desktop>(); }
