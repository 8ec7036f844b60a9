#include "sornmvc/log.h"
#include <iostream>
#include "engine/log.h"

void sornPrint(const std::string& line) {
    if (isPrinting) std::cout << line << std::endl;
}

/// The log gets the bare complaint. In development builds it stands between two lines that name the caller.
static void complain(const std::string& banner, const std::string& text) {
    const bool isFramed = isDev && !engine::hasLogged(text);
    if (isFramed) sornPrint("\n" + banner);
    engine::log(text);
    if (isFramed) sornPrint(banner + "\n");
}

/// Without the folder of the checkout, which may be another one's: they share what they have compiled.
static std::string placeOf(const std::source_location& caller) {
    const std::string path = caller.file_name();
    const auto house = path.rfind("/src/");
    return path.substr(house == path.npos ? 0 : house + 1) + ":" + std::to_string(caller.line());
}

void sornWarn(const std::string& text, std::source_location caller) {
    complain("<<-----------------------[警告]" + placeOf(caller) + "------------------------->>", text);
}

void sornError(const std::string& text, std::source_location caller) {
    complain("<<-------------------------------[致命错误]" + placeOf(caller) + "--------------------------------->>",
             text);
}

void sornAssert(bool condition, const std::string& text, std::source_location caller) {
    if (!condition) sornError(text, caller);
}

void traceTexts(const std::vector<std::string>& values) {
    std::string text;
    for (std::size_t i = 0; i < values.size(); ++i) text += "\n(" + std::to_string(i + 1) + ") " + values[i];
    sornPrint(text);
}
