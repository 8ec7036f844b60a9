// What lies over all screens: tips, popups, the waiting sign, and the rewards that rise. Their commands stand in
// sornmvc/keys.h and gameui/keys.h.
#pragma once
#include <set>
#include "gameui/things.h"
#include "sc/welfare.h"
#include "sornmvc/package.h"

namespace game::popups {

using Rewards = std::vector<Reward>;
inline constexpr Command<Rewards> addAwards{"game.popup.AwardCommand.addAwards"};  // for the next floatAwards
inline constexpr Command<Rewards> floatThese{"game.popup.AwardCommand.floatAwards"};
inline constexpr Command<wire::FuLiWin> addMiracles{"game.popup.AwardCommand.addMiracles"};

/// Like `confirm`, but above everything, urgent popups included: the way out of the game is never blocked.
inline constexpr Command<std::string, std::function<void()>> confirmLeaving{"game.popup.PopupCommand.confirmLeaving"};

// They ask before an item is spent, each in a window of its own colours. "<1>" in the question stands for the item's
// name and the count; the action may be empty. Features go through the bag, which knows the item by its id.
using ThingQuestion = Command<Thing, std::string, Id, std::function<void()>>;
inline constexpr ThingQuestion thingSure{"game.popup.PopupCommand.thingSure"};
inline constexpr ThingQuestion newThingSure{"game.popup.PopupCommand.newThingSure"};  // light, with several lines
inline constexpr ThingQuestion newBlackThingSure{"game.popup.PopupCommand.newBlackThingSure"};

/// A battle that the server has decided and sent along with a reply.
inline constexpr Command<wire::FightWin> showFightView{"game.popup.PopupCommand.showFightView"};
inline constexpr View<wire::FightWin> fightViewPopup{"game.popup.FightViewPopup"};

struct RewardPreview {
    std::string title1{}, title2{};  // two lines above the rewards; each may be empty
    Rewards reward{};
};
inline constexpr Command<RewardPreview> showRewardPreview{"game.popup.RewardPreviewCommand.showRewardPreview"};
inline constexpr View<RewardPreview> rewardPreviewView{"game.popup.RewardPreviewView"};

/// A reward as it is shown. Without an icon it floats as a text.
struct Award : Reward {
    std::string name{}, icon{};
};

class AwardProxy : public Proxy {
public:
    Signal<std::vector<Award>> floating;
    Signal<> upServantTip;  // newHero has changed

    std::vector<Award> awards{};       // what replies have brought since the last float
    std::vector<Award> newHeroWife{};  // gained servants and wives, whose stories come first
    bool isFirstWifeGuide = false;     // the first wife has come, and nobody has told about it yet

    void addAwards(const Rewards& rewards);
    void floatAwards() { floating(std::exchange(awards, {})); }
    void initAwards() { awards.clear(); }  // shown by somebody else

    // Gained, and not looked at yet
    const std::set<Id>& newHero() const { return newHero_; }
    const std::set<Id>& newWife() const { return newWife_; }
    void setNewHero(Id servant, bool isNew);
    void setNewWife(Id wife, bool isNew);

private:
    std::set<Id> newHero_{}, newWife_{};
};

void init(Package& package);

}  // namespace game::popups
