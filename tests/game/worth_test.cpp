// What a page says of a thing is what it brings.
#include <cmath>
#include <regex>
#include "client.h"
#include "platform/server_info.h"
#include "server/value.h"

using Measure = std::function<double(Client& client)>;

/// All that can be read, and what a list has farther down.
static std::string textsOf(const Node& node) {
    std::string texts = node.text() + "\n";
    for (const Node& child : node.children())
        if (child.visible()) texts += textsOf(child);
    return texts;
}

/// What he reads there: the numbers of the sentence's groups, added up.
static Measure onPage(const std::string& way, const std::string& sentence) {
    return [=](Client& client) {
        client.play(way);
        const std::string texts = textsOf(process().scene.stage());
        std::smatch found;
        if (!std::regex_search(texts, found, std::regex(sentence))) ADD_FAILURE() << texts << " lacks " << sentence;
        double sum = 0;
        for (std::size_t group = 1; group < found.size(); ++group) sum += std::stod(found[group]);
        client.play("home");
        return sum;
    };
}

/// Where the sentence has no number.
static Measure always(double number) {
    return [number](Client&) { return number; };
}

/// What the server knows.
static Measure inState(const std::function<server::Value(const server::Value& state)>& find) {
    return [=](Client& client) { return find(client.game.stateOf(serverinfo().uid)).number; };
}

/// With which share of his attributes his first servant goes into a debate.
static double healthInTheHall(Client& client) {
    client.play(R"(do YamenCommand.showMainView
        given yamen.info {"state":2,"qhid":1}
        tap hero
        tap 准奏
        home)");
    const server::Value state = client.game.stateOf(serverinfo().uid);
    const server::Value own = state["hero"]["heroList"].rows()[0]["aep"];
    const double sum = own.whole("e1") + own.whole("e2") + own.whole("e3") + own.whole("e4");
    return std::round(state["yamen"]["fight"].whole("hpmax") * 100 / sum);
}

struct Promise {
    std::string thing;
    Client::Servers player;
    std::string deed;  // what he does for it, as lines of a walk that end on a main screen
    Measure says;      // by how much, as the page tells him then
    Measure raises;    // what it is said to raise, before and after
};

static std::ostream& operator<<(std::ostream& out, const Promise& promise) { return out << promise.thing; }

static const Promise promises[] = {
    {"ASkillOfHisWife", Client::newcomer,
     R"(given wife.wifeList [{"id":1,"love":9,"skill":[{"id":1,"level":0}]}]
        given item.itemList [{"id":91,"count":1}]
        do HomeCommand.showWifeView
        tap paper
        tap gButton2
        tap btn_use1
        home)",
     onPage("do HomeCommand.showWifeView\ntap paper\ntap gButton3", R"(当前：石敢言智力属性\+(\d+))"),
     onPage("do showServantDetail 1\ntap infoBtn", R"(智力属性：(\d+))")},

    {"ALessonOfTheAcademy", Client::veteran,
     R"(do showHomePage 2
        do GovernmentCommand.showGovernmentSkill
        tap 研习
        tap 点击任意位置继续
        home)",
     onPage("do showHomePage 2\ndo GovernmentCommand.showGovernmentSkill", R"(“强身术”等级\+(\d+))"),
     onPage("do showServantDetail 1", R"(【强身术】等级：(\d+))")},

    {"AnOutfitsAura", Client::veteran,
     R"(given item.itemList.2201.count 1
        do showServantDetail 50
        tap 装扮
        tap 万灯朝元
        wait 1
        tap use
        tap useBtn
        tap 确定
        wait 3
        sees *光环技能*灯照前程*
        home)",
     always(1), onPage("do showServantDetail 50\ntap 光环", R"(灯照前程\s+等级：(\d+))")},

    {"ABattleSkill", Client::veteran,
     R"(given hero.heroList.1.pkskill [{"id":5,"level":200}]
        home)",
     onPage("do showServantDetail 1\ntap 技能", R"((\d+)%血量加成)"), healthInTheHall},

    {"AWedding", Client::veteran,
     R"(show MarryView
        tap btn_red
        tap 全服招亲
        tap 联姻 in listView
        tap 下聘
        wait 1.5
        tap 点击任意位置继续
        home)",
     onPage("show MarryView\ntap 已婚", R"(联姻加成：(\d+)\+(\d+)\n我方属性：\d+\+(\d+))"),
     inState([](const auto& state) {
         const server::Value power = state["user"]["ep"];
         return power.whole("e1") + power.whole("e2") + power.whole("e3") + power.whole("e4");
     })},
};

class Worth : public testing::TestWithParam<Promise> {};

TEST_P(Worth, IsWhatThePageTells) {
    const Promise& promise = GetParam();
    Client client(promise.player);
    const double before = promise.raises(client);
    client.play(promise.deed);
    EXPECT_EQ(promise.raises(client) - before, promise.says(client));
}

INSTANTIATE_TEST_SUITE_P(All, Worth, testing::ValuesIn(promises), testing::PrintToStringParamName());
