/*
 * Builds the scene from one row of a table and spreads its layers over a world that moves them at
 * different speeds. build picks the row, takes the layers out of the loaded layout and keeps two
 * of them, near_ and main_; the show methods look up their nodes in these. It runs in the
 * constructor and may be called at every draw, since it returns at once while the look is the
 * same.
 */
#include "game/home/home_ui.h"
#include "gameui/effects.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sc/player.h"

namespace game::home {

/// A look of the residence. A layer of ratio 1 goes with the finger, more is farther away, 0 is not there.
struct Skin {
    std::string_view layout;
    float box3, box2, box1;
    float length, start;  // how far it can be dragged, and where it opens
    bool hasGatesBehind = false;
};

namespace {

// The place in the table is the number of the look in changjing.set, so the order must stay.
constexpr Skin skins[] = {{"homeUI2", 0, 0, 1, 335, 125},
                          {"homeUI1", 3, 1, 1, 335, 125},
                          {"homeUI", 0, 1.4f, 1, 335, 180},
                          {"homeUI3", 0, 3, 1, 290, 125},
                          {"homeUI4", 0, 3, 1, 290, 125},
                          {"homeUI5", 0, 3, 1, 425, 280},
                          {"homeUI6", 0, 3, 1, 425, 150},
                          {"homeUI7", 1.5f, 1, 3, 450, 280, true},
                          {"homeUI8", 1.2f, 0.9f, 1.2f, 680, 300, true}};
constexpr Skin unknownSkin{"homeUI", 0, 1.4f, 1, 335, 125};
/// The first ones as accounts of the second kind number them.
constexpr Skin newerSkins[] = {{"homeUI", 0, 1.4f, 1, 335, 180},
                               {"homeUI2", 0, 0, 1, 335, 180},
                               {"homeUI1", 1.4f, 1.4f, 1, 335, 180},
                               {"homeUI3", 0, 3, 1, 290, 180},
                               {"homeUI4", 0, 3, 1, 290, 180}};
// A copy with an address of its own. build compares addresses, so a change between this and the
// third row builds the scene anew.
constexpr Skin unknownNewerSkin = newerSkins[2];

// The result must refer to one of the static rows, because build keeps its address.
const Skin& currentSkin() {
    const auto& scene = sc::user().changjing;
    const bool isNewer = scene.ver == 2;
    // With the switch off everybody gets look 0. A negative number turns into a huge one here and
    // ends up among the unknown.
    const std::size_t set = isSwitchedOn("openHomeSkin") ? static_cast<std::size_t>(scene.set) : 0;
    if (set >= std::size(skins)) return isNewer ? unknownNewerSkin : unknownSkin;
    // For a newer account, 1 gives "homeUI2" from its own table, while 6 is past its five rows and
    // gives "homeUI6" from the common one.
    return isNewer && set < std::size(newerSkins) ? newerSkins[set] : skins[set];
}

struct Bubble {
    // An empty text leaves the bubble as the layout has it.
    std::string_view building, node, text;
    bool isAtGate;
};
constexpr Bubble bubbles[] = {{"huaan", "dlgImg1", "home.dlgmes1", false},
                              {"shiye", "dlgImg2", "home.dlgmes2", false},
                              {"laoshi", "dlgImg6", "", false},
                              {"xunfang", "dlgImg7", "", true},
                              {"yard", "dlgImgF", "", true}};

}  // namespace

HomeUI::HomeUI(PanelUI& screen, const Node& place, const Node& left, const Node& right)
    : screen_(screen), place_(place), left_(left), right_(right) {
    build();
}

void HomeUI::build() {
    constexpr float bars = 320;
    const Skin& skin = currentSkin();
    if (&skin == skin_) return;
    // The former look is null at the first build, so only a later change is softened.
    if (std::exchange(skin_, &skin)) changeSoftly();
    place_.clear();
    world_.emplace(place_, Size{screenSize.w, screenSize.h - bars}, skin.length, skin.start);
    world_->setRLNode(left_, right_);

    const Node drawn = screen_.load(place_.add(group()), skin.layout);
    const std::pair<std::string_view, float> layers[] = {{"box3", skin.box3}, {"box2", skin.box2}, {"box1", skin.box1}};
    // Layers are detached before their old parent is removed below, or they would go with it. One
    // of ratio 0 stays behind and does.
    for (const auto& [name, ratio] : layers)
        if (ratio > 0) world_->addItem(ratio).add(drawn.at(name).detach());
    drawn.remove();

    for (const auto& [animation, speed] : {std::pair("kuanghuanshendan", 0.8f), {"baiyunheniao", 0.3f}})
        place_.find(animation).as<Animation>().speed(speed);  // the snow and the cranes, where the look has them

    // Fetched again at each build, as clearing the place has removed the former layers.
    near_ = place_.find("box1");
    // Without gates behind, both names mean the same node.
    main_ = skin.hasGatesBehind ? place_.find("box2") : near_;
    for (const char* button : {"b1", "b2", "b3", "b4", "b5"}) world_->addBtn(place_.find(button));
    addBubbles();
}

void HomeUI::addBubbles() const {
    for (const Bubble& bubble : bubbles) {
        const Node node = (bubble.isAtGate ? main_ : near_).find(bubble.node);
        if (!bubble.text.empty()) node.at("Text_1").text(lang(bubble.text));
        if (bubble.isAtGate && skin_->hasGatesBehind) repeScale(node, {1, 0.85f, 0.85f}, {1, 0.765f, 0.765f});
        else repeatScale(node);
    }
}

void HomeUI::showDlgUI(std::string_view building, bool isShown) const {
    // An unknown name matches no row and changes nothing.
    for (const Bubble& bubble : bubbles)
        if (bubble.building == building) (bubble.isAtGate ? main_ : near_).find(bubble.node).visible(isShown);
}

void HomeUI::showOpen(Id building, bool isOpen) const {
    const std::string sign = "n" + toText(building);
    // A sign may be in either layer, so both are searched; where they are one node, the second
    // round repeats the first.
    for (const Node& layer : {near_, main_}) layer.find(sign).grey(!isOpen);
}

void HomeUI::showYard(bool isShown) const {
    for (const char* part : {"n4", "b4"}) main_.at(part).visible(isShown);
    main_.at("n4").grey(false);  // a lady may come before the rank that opens the court, and then its gate is open, too
    // The pond takes the place of the gate, so exactly one of them is seen.
    main_.at("pond").visible(!isShown);
}

}  // namespace game::home
