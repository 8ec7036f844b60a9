#include "gameui/parts/claim.h"
#include "gameui/effects.h"

static const std::string& captionOf(const ClaimSpec& spec, Claim state) {
    if (state == Claim::claimed) return spec.claimedText;
    if (state == Claim::locked && !spec.lockedText.empty()) return spec.lockedText;
    return state == Claim::over && !spec.overText.empty() ? spec.overText : spec.readyText;
}

void showClaim(const Node& button, const ClaimSpec& spec) {
    const Claim state = spec.state();
    const auto showStamp = [&](const std::string& name, Claim when) {
        return !name.empty() && button.parent().at(name).visible(state == when).visible();
    };
    const bool isClaimed = showStamp(spec.stamp, Claim::claimed);
    const bool isLocked = showStamp(spec.lockedStamp, Claim::locked);
    button.visible(!isClaimed && !isLocked).text(captionOf(spec, state));
    buttonClickEnabled(button, state == Claim::ready || (state == Claim::locked && spec.locked));
    button.onTap([spec] {
        const Claim now = spec.state();
        if (now == Claim::ready && spec.claim) spec.claim();
        if (now == Claim::locked && spec.locked) spec.locked();
    });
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
