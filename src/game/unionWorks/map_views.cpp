// The works: the map of the buildings, the card and the ranking of one, and what the finished ones pay.
#include "conf/reward_kinds.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/union/union.h"
#include "game/unionWorks/unionWorks_views.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/rankings.h"
#include "gameui/world.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::unionWorks {

constexpr ArtPaths getHouseHoldBuildBg{"activity/houseHold/placebg/*.jpg"};   // construction site
constexpr ArtPaths getHouseHoldBuildTitle{"activity/houseHold/place/*.png"};  // construction site name

void showSite(const Node& scene, const Node& house, Id building) {
    // For a building the configuration does not know, both pictures stay as they are.
    if (!conf().houseHold.find(building)) return;
    scene.image(getHouseHoldBuildBg(building));
    house.image(ArtPaths{"activity/houseHold/house/*.png"}(building));
}

void showProgress(const Node& bar, const Building& building) {
    // Text and bar both come from the same building, so the caller has to pass a fresh one at each
    // drawing.
    bar.at("progressText").text(outOf(building.curhp, building.hp));
    bar.at("loadingBar").as<Bar>().percent(building.percent());
}

namespace {

// The map of all buildings. The constructor sets up what moves and is needed once; initList and
// draw run at each redraw and set only what depends on the state of the buildings.
class HouseHoldView : public Screen {
public:
    HouseHoldView();

private:
    void initList();
    void draw(const Node& site, const Building& building);

    static constexpr float length = 750;  // by which the map is wider than the stage
    // world_ must be declared before map_, because members are initialised in that order and the
    // map is loaded into item 1 of the world.
    LineWorld world_{at("world"), screenSize, length, length};
    const Node map_ = load(world_.addItem(1), "ministry.map");
};

HouseHoldView::HouseHoldView() : Screen("ministry.ministryView") {
    using namespace engine;
    on("rewardEvent", [] { sendHouseHoldCjInfo(true); });
    on("helpEvent", [] { help::showHelp("houseHold"); });
    world_.glides = false;
    world_.setRLNode(at("left"), at("right"));
    // Each arrow grows for 0.65 seconds and shrinks for 0.35, so one beat takes a second.
    for (const char* arrow : {"left", "right"}) at(arrow).run(forever(inTurn({scaleTo(0.65, 1.3f), scaleTo(0.35, 1)})));
    constexpr int firstCloud = 684, lastCloud = 687;
    // The four clouds are found by their tags, 684 to 687. Each gets a speed of its own, a roll of
    // 3 giving 0.3, so that they do not move in step.
    for (int tag = firstCloud; tag <= lastCloud; ++tag) map_.tagged(tag).as<Animation>().speed(0.1f * roll(1, 4));
    // The titles start moving once, here and before the first drawing. In draw the motion would be
    // added again each time, and draw must come later to stop it for finished buildings.
    for (const Building& building : getHouseInfo())
        repeatUpAndDown(map_.find("jzItem0" + toText(building.id)).find("title"));
    draws([this] { initList(); });
}

void HouseHoldView::initList() {
    at("rewardBtn/reddot").visible(hasReward());
    // The number of the building is put straight after "jzItem0", so building 3 is sought as
    // jzItem03. One without a node on the map is passed over.
    for (const Building& building : getHouseInfo())
        if (const Node site = map_.find("jzItem0" + toText(building.id))) draw(site, building);
}

void HouseHoldView::draw(const Node& site, const Building& building) {
    // There are three states: finished, in work once curhp is no longer 0, and untouched. An
    // untouched building is grey and has no scaffold; one in work has its colours and the
    // scaffold.
    const bool isDone = building.isDone(), isInWork = !isDone && building.curhp != 0;
    const Node house = site.visible(true).at("house"), title = site.at("title");
    // Holds the state and the id by value, as building is only a reference into the loop. A
    // finished building leads straight to houseHoldMakeView, any other to its card first.
    const auto enter = [isDone, id = building.id] {
        if (isDone) houseHoldMakeView.show(id);
        else houseHoldDetailView.show(id);
    };
    // The house swells to 1.05 while pressed and goes back to 1 on release.
    world_.addBtn(house, enter, [house](bool isDown) { house.run(engine::scaleTo(0.01, isDown ? 1.05f : 1)); });
    house.grey(!isDone && !isInWork);
    site.at("scaffold").visible(isInWork);
    title.at("board").image(ArtPaths{"activity/houseHold/*.png"}(isDone ? "tl_bg" : "tl_bg_1"));
    title.at("name").text(building.name);
    title.at("working").visible(isInWork);
    title.at("glow").visible(!isDone);
    // Ends the motion begun in the constructor; putting the title back keeps it from stopping
    // halfway.
    if (isDone) putBack(title).stopActions();
}

struct HouseHoldDetailView : Dialog {
    explicit HouseHoldDetailView(Id id) : Dialog("ministry.houseDetailView") {
        // Name picture, nature and intro are read once when the card opens. Only the progress is
        // fetched again at each redraw, so it follows the work while the card is open.
        const Building building = getSingleHouseInfo(id);
        std::string intro;
        for (const auto& line : building.intro) intro += line + "\n";
        showSite(at("view/scene"), at("view/house"), id);
        // A building with id 0 gets no headline picture.
        if (building.id != 0) at("headline").image(getHouseHoldBuildTitle(id));
        at("nature").text(lang("houseHold.desc2") + getPropText(building.nature));
        at("intro").text(intro);
        draws([=, this] { showProgress(at("progress"), getSingleHouseInfo(id)); });
        on("dispatchEvent", [=, this] {
            close();
            houseHoldMakeView.show(id);
        });
    }
};

// Keeps the order and the rid of the record; nothing is sorted or counted here.
std::vector<RankRow> builders() {
    std::vector<RankRow> rows;
    for (const auto& one : sc::club().msscoreRank)
        rows.push_back({.place = one.rid, .name = one.name, .value = toText(one.num2), .extra = toText(one.num)});
    return rows;
}

std::optional<OwnLine> ownWork() {
    const auto& own = sc::club().msmyScore;
    // He gets a line even when he has no rank, and placeOrUnranked then supplies the words for it.
    // The server field carries the zjText line, as this ranking has no servers to show.
    return OwnLine{.name = sc::user().user.name,
                   .place = placeOrUnranked(own.myScorerank),
                   .value = toText(own.myScore),
                   .server = lang("rank.zjText", own.myZj)};
}

struct HouseHoldRecordView : RankScreen<Dialog> {
    // The id only chooses the heading of the last column. The rows come from msscoreRank whatever
    // the id, so that record must already be the one for this building.
    explicit HouseHoldRecordView(Id id)
        : RankScreen({.layout = "ministry.recordView",
                      .tabs = {{.list = {.rows = builders, .stripe = Stripe::even, .tint = true},
                                .own = ownWork,
                                .heads = {lang("union.pos4"), lang("houseHold.desc7"),
                                          getPropText(getSingleHouseInfo(id).nature) + lang("houseHold.desc6")}}}}) {}
};

// Shared by the list of achievements and the popup, so both show the same amount, the rwd of the
// building.
Reward rewardOf(const Building& building) {
    return {.kind = reward::resource, .id = union_::goldQuota, .count = building.rwd};
}

// The count is left empty for the description and given only for the icon.
Thing quota(std::string count = {}) {
    return {.name = "帮会元宝额度",
            .explain = "主要用于开启帮会副本",
            .icon = "assetsRes/res/package/extra/51.png",
            .source = "工部承建，太平天国",
            .count = std::move(count)};
}

void drawQuota(const Node& icon, const Reward& reward) {
    setThing(icon, quota(toText(reward.count)));
    // The tap opens the description without a count, and needs nothing of reward, which may be
    // gone by then.
    icon.at("btn").onTap([] { bag::thingInfoOther(quota()); });
}

class HouseHoldAchievementView : public Dialog {
public:
    HouseHoldAchievementView() : Dialog("ministry.achievementView") {
        draws([this] { buildings_.show(getHouseInfo()); });
    }

private:
    static void fill(const Node& box, const Building& building) {
        // The state is read once for the row, so the words, their colour and the button agree. A
        // claimed reward names the one who took it, from householdcj; the other two states differ
        // only in the text.
        const Claim state = achievementOf(building.id);
        const Node words = box.at("words").colour(state == Claim::claimed ? "pine" : "blood");
        if (state == Claim::claimed)
            words.text(lang("houseHold.desc10", findById(sc::club().householdcj, building.id)->user.name));
        else words.text(lang(state == Claim::ready ? "houseHold.desc9" : "houseHold.desc8"));
        box.at("name").text(building.name);
        showIcons(box.at("reward"), {rewardOf(building)}, {.perLine = 1, .glows = true, .more = drawQuota});
        // The button gets the state as it was when the row was filled; a change shows when the
        // list is drawn again. A claim sends only the id of the building.
        showClaim(box.at("claimBtn"), {.state = [state] { return state; },
                                       .claim = [id = building.id] { sendHouseHoldReward(id); },
                                       .stamp = "stamp"});
    }

    List<Building> buildings_{*this, "listView", "ministry/achievementItem", fill};
};

// Looks the building up by its id on opening, so the popup needs no reward handed to it.
struct HouseHoldGetSuccView : ResultPopup {
    explicit HouseHoldGetSuccView(Id id)
        : ResultPopup({.layout = "ministry.winPop",
                       .lines = {lang("houseHold.desc3")},
                       .rewards = {rewardOf(getSingleHouseInfo(id))},
                       .more = drawQuota}) {}
};

}  // namespace

void addMapViews(Package& package) {
    package.view<HouseHoldView>(houseHoldView);
    package.view<HouseHoldDetailView>(houseHoldDetailView);
    package.view<HouseHoldRecordView>(houseHoldRecordView);
    package.view<HouseHoldAchievementView>(houseHoldAchievementView);
    package.view<HouseHoldGetSuccView>(houseHoldGetSuccView);
}

}  // namespace game::unionWorks
