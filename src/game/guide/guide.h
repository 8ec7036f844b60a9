// A new player's first steps: the role, the tutorial, and later the choice of another portrait.
#pragma once
#include <optional>
#include "gameui/portraits.h"
#include "sc/player.h"
#include "sornmvc/package.h"

namespace game::guide {

inline constexpr Id changesPortrait = 1;  // how a player who has a role opens the next view
inline constexpr View<Id> createRoleView{"game.guide.CreateRoleView"};
inline constexpr View<Id> changeRoleSuccessView{"game.guide.ChangeRoleSuccessView"};  // of a portrait, by its item

// The tutorial
inline constexpr View<> guideView{"game.guide.GuideView"};                            // a layer that is always there
inline constexpr Id totalStep = 7;                                                    // its last one
inline constexpr Command<Id> showGuide{"game.guide.GuideCommand.showGuide"};          // begins at this step
inline constexpr Command<> goStep{"game.guide.GuideCommand.goStep"};                  // what it waits for has been done
inline constexpr Command<Id> saveNewerStep{"game.guide.GuideCommand.saveNewerStep"};  // this one is done
inline constexpr Command<> upOffice{"game.guide.GuideCommand.UpOffice"};              // the first official rank
inline constexpr Id firstWifeGuide = 101;                                             // a tutorial of its own

/// How far the stories of the campaign have been told: chapter, outpost and stages won.
struct StoryPosition {
    Id bmap = 0, mmap = 0, smap = 0;
};
inline constexpr Command<StoryPosition> saveGuideStep{"game.guide.GuideCommand.saveGuideStep"};

// A hand that points at a new feature, by the feature's id plus 10000. The feature takes it away when it opens.
inline constexpr Command<Id> showNewFuncGuide{"game.guide.GuideCommand.showNewFuncGuide"};
inline constexpr Command<> hideNewFuncGuide{"game.guide.GuideCommand.hideNewFuncGuide"};

inline constexpr Command<> randName{"game.guide.GuideCommand.randName"};      // the server proposes one
inline constexpr Command<> setUinfo{"game.guide.GuideCommand.setUinfo"};      // creates the chosen role
inline constexpr Command<> reSetImage{"game.guide.GuideCommand.reSetImage"};  // the chosen looks for an existing one
inline constexpr Command<Id> openReSetImage{"game.guide.GuideCommand.openReSetImage"};

struct GuideProxy : Proxy {
    Signal<Id> showGuide, newFuncGuide;  // what the commands ask of the tutorial's layer
    Signal<> goStep, hideNewFuncGuide;
    Signal<> changeView;  // one has been shown or hidden

    std::string name;
    Figure user{.level = 18};                 // the role that is being made up, as if it had come far
    std::vector<wire::UserJob> specialIcons;  // portraits that the player owns beside the ordinary ones
    bool isGuiding = false;                   // a step of the tutorial is on the screen
    std::optional<Id> newFuncGuidId;          // while the hand points at a new feature
};

/// The badge of a portrait that came with an item: of VIP 9 or 10, or 0 if it was made for its owner.
/// None for the ordinary ones.
std::optional<Id> getVipOfPortrait(Id job);

void init(Package& package);

}  // namespace game::guide
