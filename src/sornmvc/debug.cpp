/*
 * Writes the traffic with the server as indented text in which secret values are masked. There are
 * two ways to the log: the view prints what comes tagged over the signal, and the console's own
 * methods trace bodies while that view is shown. Both send their JSON through the same masking.
 * The keyboard's owner passes released keys to the console, which shows or hides the view.
 */
#include "sornmvc/debug.h"
#include <algorithm>
#include <cctype>
#include "engine/node.h"
#include "sornmvc/app_active.h"
#include "sornmvc/process.h"

/// What is no JSON may hold secrets anywhere, so only its length shows.
static std::string harmless(const std::string& text) {
    // The first character alone decides, so a text that begins with white space shows just its
    // length as well.
    return text.starts_with('{') || text.starts_with('[') ? withoutSecrets(text) : toText(text.size()) + " bytes";
}

namespace {

class DebugView : public Mediator {
public:
    DebugView() {
        listen(proxy<DebugProxy>().ouput, ouput);
        auto& app = proxy<AppActiveProxy>();
        listen(app.background, [] { sornPrint("1background"); });
        listen(app.foreground, [] { sornPrint("1foreground"); });
    }
    void enterStage() override { sornPrint("sorn debug 开启"); }
    void leaveStage() override { sornPrint("sorn debug 关闭"); }

private:
    static void ouput(const std::string& tag, const std::string& json) {
        if (tag != "server" && tag != "send") return;
        const std::string line = tag == "server"
                                     ? "z___________________________server______________________________z\n"
                                     : "z____________________________send_______________________________z\n";
        sornPrint(line + "\n" + tag + " " + harmless(json) + "\n" + line);
    }
};

}  // namespace

void initDebug(Package& package) {
    // The build is looked at once, here, so isDev has to be settled before; setting it later
    // registers neither the view nor the command.
    if (!isDev) return;
    package.layer<DebugView>(debugView);
    package.command(zz, [](const std::string& tag, const std::string& json) { proxy<DebugProxy>().ouput(tag, json); });
}

DebugConsole::DebugConsole() {
    listen(second_.complete, [this] { presses_ = 0; });
}

static void logTouches() {
    process().scene.stage().add(engine::group()).onAnyTouch([](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::Phase::began)
            sornPrint("touchPos " + toText(touch.stage.x) + " " + toText(touch.stage.y));
        // Logging must not swallow the touch, so it goes on to the others.
        return engine::Answer::pass;
    });
}

void DebugConsole::release(std::string_view key) {
    if (!isDev) return;
    if (key == "F7") return logTouches();
    if (key != "Z") return;
    // Each press starts the second anew. When it runs out the count goes back to 0, so a late
    // second press counts as a first one.
    second_.replay();
    if (++presses_ < 2) return;
    presses_ = 0;
    if (debugView.isShown()) debugView.hide();
    else debugView.show();
}

void DebugConsole::sent(const std::string& body) const {
    if (debugView.isShown()) trace("发送：" + harmless(body));
}

void DebugConsole::received(const std::string& answer) const {
    if (debugView.isShown()) trace("接收：" + harmless(answer));
}

void DebugConsole::failed(int status) const {
    if (debugView.isShown()) trace("接收失败：" + toText(status));
}

// ---- JSON for people

static bool isSecret(std::string_view name) {
    std::string small(name);
    std::ranges::transform(small, small.begin(), [](unsigned char c) { return std::tolower(c); });
    // Names come in small letters and with their quotes on. A pattern without quotes matches
    // anywhere, so "accessToken" is caught by token; one with both quotes wants the whole name, so
    // "code" is masked and "errcode" is not.
    constexpr std::string_view secrets[] = {"token",     "openkey", "session", "pass",   "pwd",
                                            "receipt",   "idcard",  "cardid",  "idnum",  "identity",
                                            "phone",     "mobile",  "openid",  "\"parm", "backurl",
                                            "\"ug\"",       // the device's key
                                            "\"code\"",     // that was sent to a phone
                                            "\"authen\""};  // who the player really is, his legal name included
    return std::ranges::any_of(secrets, [&](auto secret) { return small.find(secret) != small.npos; });
}

/// Behind the text that begins here.
static std::size_t endOfText(std::string_view json) {
    // Begins behind the opening quote. A backslash takes the next character along, so an escaped
    // quote does not end the text.
    std::size_t end = 1;
    while (end < json.size() && json[end] != '"') end += json[end] == '\\' ? 2 : 1;
    // A text that never closes, or stops on a backslash, would end beyond the data.
    return std::min(end + 1, json.size());
}

/// Behind the value that begins here, whatever it holds.
static std::size_t endOfValue(std::string_view json) {
    std::size_t end = 0;
    for (int depth = 0; end < json.size();) {
        const char c = json[end];
        const bool closes = c == '}' || c == ']';
        // At depth 0 a comma or closing bracket belongs to whatever surrounds the value, and the
        // caller still needs it. From {"a":[1,2]},3 this gives 11, just before the last comma.
        if (depth == 0 && (closes || c == ',')) break;
        depth += (c == '{' || c == '[') - closes;
        end += c == '"' ? endOfText(json.substr(end)) : 1;
    }
    return end;
}

std::string withoutSecrets(std::string_view json) {
    constexpr std::size_t deepest = 7;
    std::string text;
    std::size_t depth = 0;
    while (!json.empty()) {
        const char c = json[0];
        const bool opens = c == '{' || c == '[', closes = c == '}' || c == ']';
        // A text is taken in one piece, so commas and brackets inside it break no line.
        std::size_t end = c == '"' ? endOfText(json) : 1;
        // With seven brackets open, the eighth and all it holds become one ellipsis. Its closing
        // bracket is skipped too, so the depth stays right.
        if (opens && depth == deepest) {
            text += "…";
            end = endOfValue(json);
        } else {
            // A closing bracket too many must not take the unsigned depth below 0.
            if (closes && depth > 0) text += "\n" + std::string(--depth * 4, ' ');
            text += json.substr(0, end);
            if (opens) ++depth;
            if (opens || c == ',') text += "\n" + std::string(depth * 4, ' ');
        }
        // A text right before a colon is a name, and it has been written by now. For "token":"abc"
        // the end moves from 7 to 13, past the colon and the value; an object or a list is left
        // out just as completely.
        if (c == '"' && end < json.size() && json[end] == ':' && isSecret(json.substr(0, end))) {
            text += ":***";
            end += 1 + endOfValue(json.substr(end + 1));
        }
        json.remove_prefix(end);
    }
    return text;
}
