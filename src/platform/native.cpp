/*
 * Carries calls to the code of the phone and brings its reports back as events of the game's loop.
 * A call goes through `callNativeFuncNotError`, which writes out the signature and asks the
 * bridge; `callNativeFunc` turns a failure into an exception. The clipboard functions are built on
 * these, and `Desktop` answers them without a phone.
 */
#include "platform/native.h"
#include "platform/platform.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"

// ---- there

/// S is short for a text.
static std::string written(const std::string& signature) {
    std::string whole;
    // "(SS)V" becomes "(Ljava/lang/String;Ljava/lang/String;)V". Each capital S is replaced, so a
    // signature can't hold a class name with an S in it.
    for (const char c : signature) whole += c == 'S' ? "Ljava/lang/String;" : std::string(1, c);
    return whole;
}

std::optional<std::string> Platform::callNativeFuncNotError(NativeCall call) {
    // An empty text is a success, so `callNativeFunc` doesn't throw where nothing native exists.
    if (!hasNative()) return "";
    call.signature = written(call.signature);
    return native->call(call);
}

std::string Platform::callNativeFunc(const NativeCall& call) {
    const auto result = callNativeFuncNotError(call);
    if (!result) throw std::runtime_error("native call error:" + call.className + ":" + call.method);
    return *result;
}

void callController(const std::string& method, NativeArguments arguments) {
    platform().callNativeFunc({"AppController", method, std::move(arguments)});
}

// ---- and back

void floatSwitchAccount(const std::string& report) {
    sornPrint("the channel reports a change of the account");
    process().loop.afterEvent([report] { channel().floatSwitchAccount(report); });
}

NativeCallback asEvents(NativeCallback callback) {
    return [callback = std::move(callback)](const NativeAnswer& answer) {
        // Callback and answer are copied, because the event runs after this function has returned.
        process().loop.afterEvent([callback, answer] { callback(answer); });
    };
}

// ---- the clipboard

void Platform::setClipText(const std::string& text) {
    if (isDev) return;
    if (native->system() == System::android)
        callNativeFunc({"com/game/platform/AppUtils", "setClipText", NativeArguments{{text}}, "(S)V"});
    else callNativeFunc({"AppController", "setClipText", NativeArguments{{text, "content"}}});
    // A failed call throws before this line, so the player is told only of a copy that was made.
    tip(lang("common.clip"));
}

std::string Platform::getClipText() {
    if (isDev) return "";
    if (native->system() == System::android)
        return callNativeFunc({"com/game/platform/AppUtils", "getClipText", NativeArguments(), "()S"});
    return callNativeFunc({"AppController", "getClipText", NativeArguments()});
}

std::optional<std::string> Desktop::call(const NativeCall& call) {
    if (call.className != "AppController") return std::nullopt;
    if (call.method == "getClipText") return process().system.clipboard();
    // None means failure, which `callNativeFunc` turns into an exception.
    if (call.method != "setClipText") return std::nullopt;
    process().system.copy(std::get<std::string>(call.arguments.value().at(0).value));
    return "";
}
