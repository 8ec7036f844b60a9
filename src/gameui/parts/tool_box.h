// Events that are played with tools: choose one, use it once or several times. ToolBoss adds whom they are used on.
// The first one that he has is chosen for him.
//
//   ToolBox tools_{*this, "tools", {.tools = ownTools, .uses = {1, 10}, .play = play, .tooFew = offerShop}};
//
// The place is a group with `use common/toolBox` (four tools) or `use common/toolPair`, both told `use=… more=…`: for
// each tool "prosImg1" with "icon" and "num", "tool1" and "select1"; for the uses "useBt" and "useBt2".
// The place of a ToolBoss is a group with `use common/toolBoss boss=… use=… more=…`: "gBack" with "bossPnl", "hp",
// "hpTxt", "bubble" and "tools"; "timeImg" with "cdTime"; "boxText" with "CheckBox".
#pragma once
#include "gameui/parts/part.h"

struct Tool {
    Id id = 0;
    std::string name{}, picture{};
    std::int64_t count = 0, most = 0;  // with a `most` it reads "3/10"
};

struct ToolBoxSpec {
    std::function<std::vector<Tool>()> tools{};
    std::vector<int> uses{1};  // each has its button
    bool showsNone = true;     // a count of 0
    std::function<void(Id tool, int uses)> play{};
    std::function<void()> tooFew{};  // none: the server decides
    std::string noneTip = lang("activity.noprotips");
    Id* kept = nullptr;              // in a proxy, where the choice outlasts the view
    std::function<void()> tapped{};  // first of all, whatever comes of the tap
};

class [[nodiscard]] ToolBox {
public:
    ToolBox(const Site& site, std::string_view path, ToolBoxSpec spec);

    void refill() const { drawing_(); }
    Id chosen() const { return chosen_; }  // 0: none
    Node slotOf(Id tool) const;            // from where it flies
    /// Its picture swells, flies to the middle of that node and is gone, all in `flight` seconds.
    void fly(Id tool, const Node& target) const;
    static constexpr double flight = 0.55;

private:
    void choose(Id tool);
    void draw();
    void use(int uses) const;

    const Node place_;
    const ToolBoxSpec spec_;
    Id chosen_ = 0;
    const Drawing drawing_;
};

std::string percentText(double percent);  // "7.50%"

struct ToolBossSpec {
    ToolBoxSpec tools{};
    std::function<double()> percent{};     // of its strength that is left
    std::function<std::int64_t()> back{};  // the server second of its return; 0 while it is here
    std::string still{};                   // the device's key for the box "less animation"; empty: no box
};

class [[nodiscard]] ToolBoss {
public:
    ToolBoss(const Site& site, std::string_view path, ToolBossSpec spec);

    void refill() const;
    void hold(bool isHeld);  // while a victory is on show the boss is there without strength; then all is drawn anew
    bool isStill() const;

private:
    void draw();
    void showStrength(double left);

    const Node place_;
    const ToolBossSpec spec_;
    ToolBox tools_;
    bool isHeld_ = false, isDrawn_ = false;
    const Drawing drawing_;
};
