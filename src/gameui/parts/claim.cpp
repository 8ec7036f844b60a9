/*
 * Draws buttons, stamps and chests from the state of a claim. The functions can be called again at
 * each change: they compare the new state with what the nodes show at that moment, and play an
 * effect only for a change that happens on the stage.
 */
#include "gameui/parts/claim.h"
#include "engine/action.h"
#include "gameui/effects.h"
#include "sornmvc/bindings.h"
#include "sornmvc/process.h"

static std::string captionOf(const ClaimSpec& spec, Claim state) {
    if (state == Claim::claimed) return spec.claimedText;
    if (state == Claim::later) return lang("activity.inTurn");
    if (state == Claim::locked && !spec.lockedText.empty()) return spec.lockedText;
    return state == Claim::over && !spec.overText.empty() ? spec.overText : spec.readyText;
}

// Climbs from parent to parent. A node that is not attached yet ends at an empty one, so its first
// filling plays no effect.
static bool isOnStage(Node node) {
    while (node && node != process().scene.stage()) node = node.parent();
    return static_cast<bool>(node);
}

void showStamp(const Node& stamp, bool isClaimed) {
    if (isClaimed && !stamp.visible() && isOnStage(stamp)) stampAction(stamp);
    else stamp.visible(isClaimed);
}

void showClaim(const Node& button, const ClaimSpec& spec) {
    const Claim state = spec.state();
    const bool isClaimed = !spec.stamp.empty() && state == Claim::claimed,
               isLocked = !spec.lockedStamp.empty() && state == Claim::locked;
    if (!spec.stamp.empty()) showStamp(button.parent().at(spec.stamp), isClaimed);
    if (!spec.lockedStamp.empty()) button.parent().at(spec.lockedStamp).visible(isLocked);
    // A stamp takes the place of the button. Where the spec names none, the button stays,
    // disabled, with the text for claimed.
    button.visible(!isClaimed && !isLocked).text(captionOf(spec, state));
    buttonClickEnabled(button, state == Claim::ready || (state == Claim::locked && spec.locked));
    button.onTap([spec, state] {
        // The state is asked again at the tap. If a button drawn as ready has been claimed
        // elsewhere by then, the tap only causes a redraw.
        if (spec.state() != state) return proxy<Bindings>().noteChange();  // he has not read what it would do now
        if (state == Claim::ready && spec.claim) spec.claim();
        if (state == Claim::locked && spec.locked) spec.locked();
    });
}

void popOpen(const Node& chest) {
    // Starts from the scale of the layout, not the present one, so a second pop during the first
    // does not leave the chest larger.
    const Point size = chest.laidOut().scale;
    chest.stopActions().scale(size.x * 1.4f, size.y * 1.4f);
    chest.run(engine::ease(engine::Curve::backOut, engine::scaleTo(0.3, size.x, size.y)));
}

void showChest(const Node& chest, Claim state, const ChestSpec& spec) {
    // The open box serves as memory of the last state, so it has to be read before the next line
    // changes it.
    const bool isReady = state == Claim::ready, wasReady = chest.find("imgBoxOpen").visible();
    const Node open = chest.find("imgBoxOpen").visible(isReady), light = chest.find("chestLight");
    chest.find("imgBox").visible(!isReady && state != Claim::claimed);
    const Node empty = chest.find("imgBoxEmpty").visible(state == Claim::claimed);
    if (wasReady && empty.visible() && isOnStage(empty)) popOpen(empty);
    // The light exists exactly while the chest is ready. If that has not changed, glow and sway
    // run on instead of starting over.
    if (isReady == static_cast<bool>(light)) return;
    light.remove();
    open.stopActions().turn(0);
    if (!isReady) return;

    // Added even without a glow, because its presence is what the check above looks for.
    const Node behind = open.parent().add(group()).name("chestLight").order(-1).place(open.place().x, open.place().y);
    if (spec.glow > 0) loop(behind, "tubiao", spec.glow * 0.7f).tint(255, 170, 40);  // it shows on paper, too
    if (spec.sway != 0) repeatShake(open, static_cast<float>(spec.sway));
}
