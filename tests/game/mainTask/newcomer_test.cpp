// The first half hour: from a cold start through the tutorial, and on by the main tasks alone. Nothing is given to him
// and no time is skipped. He reads every story, and takes a second before each tap.
#include <iostream>
#include "client.h"
#include "conf/mainTask.h"
#include "game/home/home.h"
#include "game/mainTask/mainTask.h"
#include "game/player/player.h"
#include "game/universe/universe.h"
#include "sc/family.h"
#include "sc/union.h"

using namespace game;

namespace {

using Signs = std::vector<walk::Sign>;  // he taps the first that takes a touch

// Tried before anything else and in this order. goBtn counts only beside laterBtn, so that other
// buttons of that name are left alone.
const Signs beckoning{{"fingertip"}, {"点击*继续"}, {"txtNotice"}, {"anywhere"}, {.what = "goBtn", .near = "laterBtn"}};
const Signs waysOut{{"稍后再说"}, {"辛苦了"}, {"closeBtn"}, {"Button_close"}};

/// What he taps where "go there" has taken him, by the kind of the task.
const std::map<Id, Signs> errands{
    {1, {{"b1"}}},
    {2, {{"b2"}}},
    {3, {{"b3"}}},
    {4, {{"btnTba"}}},
    {5, {{"btnStart"}, {"btnEnter"}}},
    {6, {{"btnUp"}, {"升官"}}},
    {8, {{"choice2"}}},
    {9, {{"稍后再说"}, {"随机传唤"}}},
    {10, {{.what = "closeBtn", .near = "talkText"}, {"btnFind"}}},
    {11, {{.what = "randomBtn", .near = "0/8"}, {"确定"}, {"btn_red"}, {"培养"}, {"恢复"}}},
    {12, {{"派遣"}, {"点击派遣门客读书"}}},
    {13,
     {{.what = "closeBtn", .near = "checkBox"},
      {"确定"},
      {"跳过"},
      {"card1/back"},
      {"Image_half"},
      {"准奏"},
      {"hero"}}},
    {14, {{"touchLayer"}}},
    {16, {{"随机加入"}, {"buildBtn"}, {"build"}}},
    {17, {{"派遣"}, {"seat2"}, {"萧若兰"}}},
    {20, {{"qingAnBtn"}, {"b22"}}},
    {21, {{"give"}, {"addLuckButton"}}},
    {23, {{"btnStart"}, {"btn_fight"}, {"btnEnter"}}}};

// Plays by looking at the screen: playUntil calls act until a milestone is reached, and act makes
// one tap or waits half a second. Guidance and popups come first, then the main task. The clock,
// the taps and the longest wait run on over all milestones and are not reset between them.
class Newcomer : public testing::Test {
protected:
    static constexpr double thinking = 1, longestWait = 10;  // seconds; he may have to watch a battle

    // Notes every answer that contains errror, together with its action. playUntil looks at the
    // list before each step, so a refusal fails the test at the task where it happened.
    Newcomer() {
        client_.console.overhear = [this](const std::string& action, const engine::HttpAnswer& answer) {
            if (answer.body.find("errror") != std::string::npos) refused_.push_back(action + " " + answer.body);
        };
    }

    double seconds() const { return static_cast<double>(process().clock.milliseconds() - start_) / 1000; }

    /// Plays on, and says how long it has taken so far.
    void playUntil(const std::string& milestone, const std::function<bool()>& isReached) {
        constexpr double halfAnHour = 1800;
        // Each failed ASSERT leaves only this function, so the caller has to check for fatal
        // failures itself. The limits count game time: half an hour from the start, and ten
        // seconds since the last tap.
        while (!isReached()) {
            const std::string where = "task " + toText(sc::task().tmain.id) + ", before " + milestone;
            ASSERT_EQ(refused_, Texts()) << where;
            ASSERT_LT(seconds(), halfAnHour) << where << walk::Sight().tell();
            ASSERT_LT(seconds() - lastTap_, longestWait) << "nothing to do at " << where << walk::Sight().tell();
            act();
        }
        std::cout << milestone << ": " << std::lround(seconds()) << " s, " << taps_ << " taps, at task "
                  << sc::task().tmain.id << "; the longest wait " << waited_ << " s\n";
    }

    void tap(const walk::Sign& sign) {
        // Measured before the tap and against a lastTap_ set after the thinking second, so the
        // player's own pause is not counted as waiting.
        waited_ = std::max(waited_, seconds() - lastTap_);
        hand_.tap(sign);
        client_.wait(thinking);
        lastTap_ = seconds();
        ++taps_;
    }

    Client client_{Client::standIn};

private:
    // Taps the first sign that can be tapped now and says whether there was one, so the order of a
    // list is its priority.
    bool tapOneOf(const Signs& signs) {
        const auto first = std::ranges::find_if(signs, [this](const walk::Sign& sign) { return hand_.canTap(sign); });
        if (first != signs.end()) tap(*first);
        return first != signs.end();
    }

    void act() {
        if (tapOneOf(beckoning)) return;
        // While the guide leads him he taps nothing but the beckoning signs. The wait moves the
        // clock on, without which a stuck player would never reach the limit in playUntil.
        if (proxy<player::PlayerProxy>().isGuided() || !followTask()) hand_.wait(0.5);
    }

    bool followTask() {
        const auto& task = sc::task().tmain;
        // Being home means that the errand is over or not yet begun, so the dialog has to be
        // opened again.
        if (walk::isHome()) isThere_ = false;
        if (walk::isHome()) return tapOneOf({{home::homeView.isShown() ? "mainTaskBg" : "outImg"}});
        if (walk::topView() == mainTask::mainTaskDetailView.key.text) {
            // Set before the tap, because task refers to live state that the tap may change. An
            // open task means btnGo is about to take him there; a finished one means btnGet.
            isThere_ = task.num < task.max;
            return tapOneOf({{"btnGet"}, {"btnGo"}});
        }
        // Leaves any screen the task has not sent him to, and also the right one once the goal is
        // met, to get back to the reward.
        if (!isThere_ || task.num >= task.max) return tapOneOf(waysOut);
        // A kind without an entry in errands throws here, so a new kind on this stretch of the
        // chain needs one.
        return tapOneOf(errands.at(conf().mainTask[task.id].type));
    }

    const walk::Hand& hand_ = client_.console.hand;
    // Read after client_ has been built, as members are initialised in the order they are
    // declared.
    const std::int64_t start_ = process().clock.milliseconds();
    double lastTap_ = 0, waited_ = 0;
    int taps_ = 0;
    bool isThere_ = false;  // where the task has sent him
    Texts refused_;
};

}  // namespace

TEST_F(Newcomer, IsLedToChildCourtHallAndUnionWithinHalfAnHour) {
    constexpr Id courtHall = 5, unions = 11;  // buildings
    const auto isOpen = [](Id building) { return proxy<universe::UniverseProxy>().isOpen(building); };
    // Registration must be tapped in just this order; each door appears behind the one before.
    for (const char* door : {"快速注册", "注册并登录", "确定", "进入游戏", "踏入仕途"}) tap({door});

    // In the order a player reaches them. The last looks at the task before the current one: once
    // that is of type 16, a union task has been completed.
    const std::pair<std::string, std::function<bool()>> milestones[] = {
        {"the tutorial's end", [] { return !proxy<player::PlayerProxy>().isGuided(); }},
        {"the first child", [] { return !sc::son().sonList.empty(); }},
        {"the court hall", [&] { return isOpen(courtHall); }},
        {"the union", [&] { return isOpen(unions); }},
        {"his first work for it", [] { return conf().mainTask[sc::task().tmain.id - 1].type == 16; }}};
    // Stops at the first milestone missed, since the later ones build on it.
    for (const auto& [name, isReached] : milestones) ASSERT_NO_FATAL_FAILURE(playUntil(name, isReached));
}
