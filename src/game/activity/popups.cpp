// The story that a festival begins with, and the result of several draws.
#include "game/activity/sections.h"
#include "gameui/colours.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/switches.h"

namespace game::activity {

// Opens the story of a festival and the window with the rewards of several draws. The openstory
// command chooses between two story windows, which share text, figure and closing through
// StoryPopup and differ in layout and one picture. The draw window is a plain RewardDialog, and
// dialogOf turns a DrawResult into everything it needs.
static constexpr View<Id> actStoryView{"game.activity.ActStoryView"}, newActStoryView{"game.activity.NewActStoryView"};
static constexpr View<DrawResult> comPreRwdView{"game.activity.ComPreRwdView"};

static RewardDialogSpec dialogOf(const DrawResult& result) {
    GridSpec grid = prizeGrid();
    grid.crits = result.baoji;
    // The callback is copied into the closure, so it does not depend on the result living on.
    // Without a callback the press does nothing more, and the answer is true either way.
    const auto repeat = [again = result.again] {
        if (again) again();
        return true;
    };
    // Designated initialisers must keep the order in which RewardDialogSpec declares its members.
    return {.layout = "activity.comRewordView",
            .rewards = result.rewards,
            .grid = grid,
            .again = result.btnTxt,
            .repeat = repeat,
            .price = result.price,
            .floats = result.isPart ? Floats::othersFirst : Floats::drop};
}

/// What a festival is about. It stands in the picture above its story.
static std::string figureOfStory(Id event) {
    using namespace festivals;
    static const std::map<Id, std::string_view> figures{
        {doubleNinth, "draws/mountain"},  {truant, "activity/actnpc/282normal1"},
        {fireworksFair, "draws/rockets"}, {thanksDay, "draws/thanksBoard"},
        {laba, "draws/porridge"},         {arborDay, "draws/youngTree"},
        {foolsDay, "draws/theatre"}};
    // Events missing from the map, such as beast, take the 280normal1 picture.
    const auto found = figures.find(event);
    return ArtPaths{"*.png"}(found == figures.end() ? "activity/actnpc/280normal1" : found->second);
}

namespace {
struct StoryPopup : PanelUI {
    // Both layouts must contain mesTxt, figure and HIT, as this constructor reaches for them in
    // either.
    StoryPopup(std::string_view layout, Id event) : PanelUI(layout, dimmed) {
        at("mesTxt").text(festival(event).story);
        at("figure").image(figureOfStory(event)).as<Picture>().natural();
        closeOn("HIT");
    }
};

struct ActStoryView : StoryPopup {
    explicit ActStoryView(Id event) : StoryPopup("activity.actTipView", event) {
        // This part of the layout belongs to the truant story alone and is hidden for the others.
        at("Image_2").visible(event == festivals::truant);
    }
};

struct NewActStoryView : StoryPopup {
    explicit NewActStoryView(Id event) : StoryPopup("activity.newActTipView", event) {
        using namespace festivals;
        // laba, for example, gets 1-5.png, while truant and thanksDay share number 3.
        // fireworksFair has no entry and keeps the picture of the layout.
        static const std::map<Id, int> pictures{{beast, 4}, {doubleNinth, 1}, {truant, 3},  {thanksDay, 3},
                                                {laba, 5},  {arborDay, 6},    {foolsDay, 7}};
        if (const auto found = pictures.find(event); found != pictures.end())
            at("actImg").image("assetsRes/res/actnew/1-" + toText(found->second) + ".png");
    }
};

struct ComPreRwdView : RewardDialog {
    explicit ComPreRwdView(const DrawResult& result) : RewardDialog(dialogOf(result)) {}
};
}  // namespace

void addPopups(Package& package) {
    package.view<ActStoryView>(actStoryView);
    package.view<NewActStoryView>(newActStoryView);
    package.view<ComPreRwdView>(comPreRwdView, showComPreRwd);
    package.command(openstory, [](Id event) {
        // With the switch on, every event gets the new window, which is how beast and truant can
        // reach it too.
        if (isNewerFestival(event) || isSwitchedOn("isProForCheck")) newActStoryView.show(event);
        else actStoryView.show(event);
    });
}

}  // namespace game::activity
