#include "gameui/parts/claim.h"
#include "gameui/effects.h"

ClaimButton::ClaimButton(const Site& site, std::string_view path, ClaimSpec spec)
    : site_(site), button_(site.at(path)), spec_(std::move(spec)) {
    button_.onTap([spec = spec_] {
        const Claim state = spec.state();
        if (state == Claim::ready && spec.claim) spec.claim();
        if (state == Claim::locked && spec.locked) spec.locked();
    });
    refill();
}

static const std::string& captionOf(const ClaimSpec& spec, Claim state) {
    if (state == Claim::claimed) return spec.claimedText;
    if (state == Claim::locked && !spec.lockedText.empty()) return spec.lockedText;
    return state == Claim::over && !spec.overText.empty() ? spec.overText : spec.readyText;
}

void ClaimButton::refill() const {
    const Claim state = spec_.state();
    const auto showStamp = [&](const std::string& path, Claim when) {
        return !path.empty() && site_.at(path).visible(state == when).visible();
    };
    const bool isClaimed = showStamp(spec_.stamp, Claim::claimed);
    const bool isLocked = showStamp(spec_.lockedStamp, Claim::locked);
    button_.visible(!isClaimed && !isLocked).text(captionOf(spec_, state));
    buttonClickEnabled(button_, state == Claim::ready || (state == Claim::locked && spec_.locked));
}

void showChest(const Node& chest, Claim state, const ChestSpec& spec) {
    const bool isReady = state == Claim::ready;
    const Node open = chest.find("imgBoxOpen").visible(isReady), light = chest.find("chestLight");
    chest.find("imgBox").visible(!isReady && state != Claim::claimed);
    chest.find("imgBoxEmpty").visible(state == Claim::claimed);
    if (isReady == static_cast<bool>(light)) return;
    light.remove();
    open.stopActions().turn(0);
    if (!isReady) return;

    const Node behind = open.parent().add(group()).name("chestLight").order(-1).place(open.place().x, open.place().y);
    if (spec.glow > 0) loop(behind, "tubiao", spec.glow * 0.7f).tint(255, 170, 40);  // it shows on paper, too
    if (spec.sway != 0) repeatShake(open, static_cast<float>(spec.sway));
}
