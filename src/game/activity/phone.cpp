// A gift for those who bind their phone to their account.
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/sections.h"
#include "game/time/time.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/filtered_input.h"
#include "sc/event_hubs.h"

namespace game::activity {

// Takes a player from entering a phone number to claiming the gift for it. BindRwdView opens
// BindNumView while the user's state is 0, and asks for the gift otherwise. BindNumView hands its
// typed texts to commands, which check their form before any request is sent. A successful bind
// fires PhoneProxy::success, and that closes the window. The wait shown on the send button comes
// from the section's cd, which addPhone passes on to the TimeProxy.
static constexpr View<> bindRwdView{"game.activity.BindRwdView"}, bindNumView{"game.activity.BindNumView"};
static constexpr Command<std::string> checkAndSendPhone{"game.activity.ActivityCommand.checkAndSendPhone"};
static constexpr Command<std::string, std::string> comfirmPhone{
    "game.activity.ActivityCommand.comfirmPhone"};  // and code
static constexpr Command<> getPhoneRwd{"game.activity.ActivityCommand.getPhoneRwd"};

namespace {
// Joins the reply in bindPhone to the open window, so the command needs no hold on the view.
struct PhoneProxy : Proxy {
    Signal<> success;  // the number is bound
};

class BindRwdView : public Screen {
public:
    BindRwdView() : Screen("activity/bindRwdView") {
        on("act", [] {
            if (sc::dxhuodong().user.state == 0) bindNumView.show();
            else getPhoneRwd();
        });
        draws([this] { upRwd(); });
    }

private:
    void upRwd() const {
        const auto gifts = rewards(sc::dxhuodong().rwd);
        // Five gifts or more turn the names flag on; four leave it off.
        showIcons(at("gifts"), gifts, {.cell = {145, 160}, .apart = 135, .names = gifts.size() >= 5});
        const auto& user = sc::dxhuodong().user;
        // Button and stamp exclude each other: lq at 0 shows the button, any other value the
        // stamp.
        at("actBtn").visible(user.lq == 0).text(lang(user.state == 0 ? "activity.dxtip" : "activity.dxgettip"));
        showStamp(at("getedImg"), user.lq != 0);
    }
};

class BindNumView : public PanelUI {
public:
    BindNumView() : PanelUI("bindNumView", dimmed) {
        closeOn("close");
        on("getCom", [this] { checkAndSendPhone(number_.typed()); });
        on("finish", [this] { comfirmPhone(number_.typed(), code_.typed()); });
        listen(proxy<PhoneProxy>().success, [this] { close(); });
        listen(proxy<time::TimeProxy>().upTime["dxhuodong"], [this] { showWait(); });
        // Sets the button at once, without waiting for the first time signal.
        showWait();
    }

private:
    void showWait() const {
        const std::int64_t next = sc::dxhuodong().cd.next;
        // Brings the time left into the range 1 to 60: 60 stays 60, 1 stays 1, and 61 starts again
        // at 1. A plain remainder would show 60 as 0. At 0 the formula gives 60, but the text
        // below tests left first and never shows it.
        const std::int64_t left = proxy<time::TimeProxy>().getLong(next), seconds = (left + 59) % 60 + 1;
        const Node button = at("sendBtn");
        // Numbers below ten get a leading zero, so 7 reads as 07s. The button can be pressed only
        // when nothing is left to wait.
        button.text(left == 0 ? lang("activity.reconfirm") : (seconds < 10 ? "0" : "") + toText(seconds) + "s");
        buttonClickEnabled(button, left == 0);
    }

    const FilteredInput number_{*this, {.input = "number", .most = 30, .atEnd = false}};
    const FilteredInput code_{*this, {.input = "code", .most = 10, .atEnd = false}};
};
}  // namespace

// The length must match exactly, and only the characters 0 to 9 count, so spaces or a plus sign
// make it fail.
static bool isDigits(std::string_view text, std::size_t count) {
    return text.size() == count && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

// isDigits has to come first: it ensures that positions 0 and 1 exist before they are read. A
// number starting with 13 passes if secondDigits contains 3; one starting with 23 fails at its
// first digit.
static bool isPhone(std::string_view text, std::string_view secondDigits) {
    return isDigits(text, 11) && text[0] == '1' && secondDigits.find(text[1]) != secondDigits.npos;
}

static void askForCode(const std::string& phone) {
    // Leaves with a message, so a malformed number causes no request.
    if (!isPhone(phone, "3456789")) return tip(lang("activity.wrongPhone"));
    newCS(cs::huodong::hd344send{.phone = phone}).then([] { tip(lang("activity.sendcode")); }).send();
}

static void bindPhone(const std::string& phone, const std::string& code) {
    // The code is checked before the number, so when both are wrong the player hears about the
    // code.
    if (!isDigits(code, 6)) return tip(lang("activity.wrongCode"));
    if (!isPhone(phone, "345789")) return tip(lang("activity.wrongPhone"));
    const auto tell = [] {
        proxy<PhoneProxy>().success();
        tip(lang("activity.realPhone"));
    };
    newCS(cs::huodong::hd344Validate{.code = code, .phone = phone}).then(tell).send();
}

void addPhone(Package& package) {
    package.view<BindRwdView>(bindRwdView);
    package.view<BindNumView>(bindNumView);
    package.command(checkAndSendPhone, askForCode);
    package.command(comfirmPhone, bindPhone);
    package.command(getPhoneRwd, [] { newCS(cs::huodong::hd344GetRwd{}).then(floatAwards).send(); });
    package.bind(sc::dxhuodong(), [](const auto& section) { proxy<time::TimeProxy>().checkTime(section.cd); });
    onInfo(types::phone, [](Id) { bindRwdView.show(); });
}

}  // namespace game::activity
