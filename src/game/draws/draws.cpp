/*
 * Holds what the games of chance share: looking up prizes by slot, wording what was won, the gold
 * display and the dialog after a draw. init registers the views and commands of each game.
 */
#include "game/draws/games.h"
#include "game/time/time.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::draws {

// Slots count from 1, so slot 1 is prizes[0]. Slot 0 or one past the end gives nothing.
std::optional<Reward> prizeAt(const std::vector<wire::Szplist>& prizes, Id slot) {
    if (slot < 1 || slot > std::ssize(prizes)) return {};
    return prizeOf(prizes[static_cast<std::size_t>(slot - 1)]);
}

// Kind and id come from the prize in the slot, the count from the win itself. A win whose slot is
// not in the list is left out.
std::string winnings(const std::vector<wire::Szplist>& prizes, const std::vector<wire::ZPzmdlist>& won) {
    std::vector<Reward> things;
    for (const auto& one : won)
        if (const auto prize = prizeAt(prizes, one.id)) things.push_back({prize->kind, prize->id, one.count});
    return prizeText(things);
}

void showGold(const PanelUI& view) { view.at("imgGoldBg/txtGold").text(parseNum(sc::user().user.cash)); }

void swellUnderFinger(const Node& button) {
    button.onTouch([badge = button.at("vipImg")](const Touch& touch) {
        const bool isDown = touch.phase == Touch::Phase::began || touch.phase == Touch::Phase::moved;
        // Any phase other than began or moved brings the badge back to 1, so a cancelled touch
        // cannot leave it enlarged.
        badge.scale(isDown ? 1.2f : 1);
    });
}

void bindFreeGoes(Package& package, const wire::CdNum& cd) {
    package.bind(cd, [](const auto& arrived) { proxy<time::TimeProxy>().checkTime(arrived); });
}

// Only a count of exactly 10 offers ten more; any other offers one.
RewardDialogSpec drawResult(std::vector<Reward> prizes, Id count, std::function<bool()> again, Price price) {
    return {.layout = "activity.comRewordView",
            .rewards = std::move(prizes),
            .grid = prizeGrid(),
            .again = lang(count == 10 ? "activity.tenMore" : "activity.oncemore"),
            .repeat = std::move(again),
            .price = std::move(price),
            .floats = Floats::drop};
}

void init(Package& package) {
    addEggs(package);
    addWheel(package);
    addWheelRecords(package);
    addMoneyTree(package);
    addDiceBoard(package);
    addDiceTasks(package);
}

}  // namespace game::draws
