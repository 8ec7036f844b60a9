/*
 * Offers a great buyer a contact number, which stays masked until he has recharged enough.
 * showView asks the server for the record and opens the dialog on its answer; the dialog then
 * draws from that shared record. Whether the threshold is reached decides the number, the copy
 * button and how long the event can be hidden. Hiding goes through hideHD, whose answer fires
 * hideSelfView and so closes the dialog.
 */
#include "game/nobleVIP/nobleVIP.h"
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/player/player.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "platform/platform.h"
#include "sc/contests.h"

namespace game::nobleVIP {

// The result of readColour is dereferenced at once, so the name must be a colour it knows.
static engine::Run inBrown(std::string text) { return {std::move(text), 24, *readColour("wood")}; }

namespace {
class NobleView : public Dialog {
public:
    NobleView() : Dialog("activity.nobleVIP.nobleView", "") {
        on("checkBox", [this](const ControlEvent& box) { hides_ = box.checked; });
        // With the box ticked the dialog stays open until hideSelfView reports the server's
        // answer; a refused request thus doesn't look like a success. Unticked, it closes at once
        // and nothing is sent.
        on("close", [this] {
            if (hides_) hideHD(isReached() ? forGood : forAWeek, service_.cfg.info.id);
            else close();
        });
        on("copy", [this] { platform().setClipText(qqCode()); });
        on("recharge", [this] {
            player::goldBuy();
            close();
        });
        listen(proxy<NobleProxy>().hideSelfView, [this] { close(); });
        draws([this] {
            showOffer();
            showStatus();
        });
    }

private:
    // Held at 0 from below, so isReached can test for equality: of 100 asked, 30 recharged leave
    // 70 missing, and 130 leave 0 rather than -30.
    Id missing() const { return std::max<Id>(service_.cfg.set.recharge - service_.recharge, 0); }
    bool isReached() const { return missing() == 0; }
    // Both the label and the clipboard take the number from here, so neither gives it out before
    // the threshold is reached.
    std::string qqCode() const { return isReached() ? toText(service_.cfg.set.QQ) : "**********"; }

    void showOffer() const {
        constexpr ArtPaths photo{"activity/noble/photo/*.jpg"};
        at("photo").image(photo(service_.cfg.info.pindex));
        at("threshold").text(toText(service_.cfg.set.recharge));
        Runs lines;
        for (const auto& line : service_.cfg.set.msg) lines.push_back(inBrown(line.comment + "\n \n"));
        createRichText(at("description"), std::move(lines));
    }

    void showStatus() {
        // exchange hands back the old value while storing the new one, so the tick is cleared when
        // the threshold is crossed and survives other redraws.
        if (std::exchange(wasReached_, isReached()) != isReached())  // a week is not for good: he has to say it again
            at("hideBox").as<CheckBox>().checked(hides_ = false);
        at("number").text(service_.cfg.set.qq_msg + qqCode());
        at("copyBtn").visible(isReached());
        at("hideText").text(lang(isReached() ? "noble.hideForever" : "noble.hideWeek"));
        std::string notice;
        // Each '@' becomes the amount still missing: "@ more" reads "70 more" when 70 are missing.
        // Going byte by byte does not harm longer UTF-8 characters, as none of their bytes equals
        // '@'.
        for (const char letter : service_.cfg.set.notice)
            notice += letter == '@' ? toText(missing()) : std::string{letter};
        createRichText(at("notice"), {inBrown(notice)});
    }

    const wire::Sservice& service_ = sc::viphuodong().service;
    bool hides_ = false, wasReached_ = false;
};
}  // namespace

void init(Package& package) {
    activity::onOpen(activity::types::nobleVIP, showView);
    package.view<NobleView>(nobleView);
    package.command(showView, [] { newCS(cs::huodong::hd334Info{}).then(nobleView).send(); });
    package.command(hideHD, [](Id hiding, Id event) {
        // The event is also entered in the activity list's own hideList, apart from the request
        // that tells the server.
        const auto leaveOut = [event] { proxy<activity::ActivityProxy>().hideList.insert(event); };
        newCS(cs::huodong::hd334SetHide{.type = hiding}).before(leaveOut).then(tells(&NobleProxy::hideSelfView)).send();
    });
}

}  // namespace game::nobleVIP
