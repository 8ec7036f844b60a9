/*
 * Draws the title screen, the server list and the contact dialog from BanerProxy and sc::system().
 * A choice of server goes out as a command, and BanerProxy keeps it. In NewServerListView, fill
 * rebuilds the visited servers and the groups, then openGroup shows the servers of the group in
 * group_. BanerView also puts the resource version into serverinfo and, for test accounts, starts
 * the creation of an account.
 */
#include "game/baner/baner_views.h"
#include <algorithm>
#include <sstream>
#include "game/login/login.h"
#include "gameui/fit_text.h"
#include "gameui/literal.h"
#include "gameui/rich_text.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"

namespace game::baner {

/// Nothing for a server that has not told its state.
static std::string stateText(Id state) { return state == 0 ? "" : lang("login.state" + toText(state)); }

// ---- the title screen

/// Of the pictures and tables: "V1.0.57". An update brings its own file.
static std::string resourceVersion() {
    const auto& files = process().files;
    const auto file = files.read(files.exists("LocalResSignSn") ? "LocalResSignSn" : "muta/ResSignSn");
    std::istringstream words(file.value_or(""));
    std::string name, version, more;
    // Exactly two words are accepted: "abc 57" gives V1.0.57, while one word, three words or an
    // absent file give noResSignSn.
    return words >> name >> version && !(words >> more) ? "V1.0." + version : "noResSignSn";
}

BanerView::BanerView() : Screen("routeView") {
    on("showServerList", showServerList);
    on("inGame", initGame);
    on("link", customer);
    on("changeAccountEvent", changeAccount);
    serverinfo().ver = resourceVersion();
    at("txtVersion").text(serverinfo().ver);
    const std::string own = setting("titleOf." + platform().platformType);  // some channels bring a picture
    if (!own.empty()) at("imgBg").image(own);

    if (isAutoCreateAccount()) timers.after(1, [this] { createTestAccount(); });
    draws([this] { upState(); });
}

void BanerView::upState() const {
    const wire::Server* server = proxy_.getNowPickData();
    at("gRoute").visible(server != nullptr);
    if (!server) return;
    find("txtAreaName").text(server->name);
    at("gRoute/gChangeArea/stateText").text(stateText(server->state));
}

void BanerView::createTestAccount() {
    auto& store = process().store;
    const auto number = store.number("Name_id") + 1;
    store.set("Name_id", number);
    // Adding 10000 and dropping the first digit pads to four places: 7 gives 10007 and then 0007.
    // After 9999 the digits start again at 0000.
    const std::string digits = toText(10000 + number % 10000).substr(1);
    login::createAccount("tst" + digits, setting("testPassword"));
}

// ---- the list of servers

static constexpr Colour white{255, 255, 255};

static void fillServer(const Node& box, const wire::Server& server) {
    constexpr const char* byState[] = {"white", "white", "white", "coral", "white", "jade", "gold"};
    // isKnown keeps the index inside byState; a state of 0, below 0 or above 6 takes the colour at
    // 0.
    const bool isMerged = server.he > 0, isKnown = server.state > 0 && server.state < std::ssize(byState);
    box.at("t1").text(server.name).colour("jade");
    box.at("t2")
        .text(isMerged ? lang("system.server.merge", server.he) : stateText(server.state))
        .colour(isMerged ? "jade" : byState[isKnown ? server.state : 0]);
}

/// Servers stand together in tens: 1 to 10, 11 to 20 …
static Id firstOfGroup(const wire::Server& server) { return (server.id - 1) / 10 * 10 + 1; }

NewServerListView::NewServerListView()
    : Dialog("accountList.serverListView"),
      visited_(*this, "ListView1", "accountList/serverItem_0", fillServer),
      groups_(*this, "ListView2", "accountList/TabItem",
              [this](const Node& box, Id first) {
                  // group_ is read when a box is filled, so a change of it needs another
                  // groups_.show to be seen.
                  const bool isOpen = first == group_;
                  const float room = box.at("Button").size().w - 12;
                  fitText(box.at("txt"), lang("set.serverQu", toText(first) + "-" + toText(first + 9)), room);
                  box.at("txt").as<Label>().colour(isOpen ? Colour{44, 44, 44} : white);
                  box.at("Button").as<engine::Button>().highlight(isOpen);
              }),
      servers_(*this, "ListView3", "accountList/serverItem", fillServer) {
    // Visit derives from wire::Server, so this one handler and fillServer serve both lists.
    const auto pick = [this](const wire::Server& server) {
        pickByID(server.id);
        close();
    };
    visited_.on("info", pick);
    servers_.on("info", pick);
    groups_.on("pickEvent", [this](Id first) { openGroup(first); });
    draws([this] { fill(); });
}

void NewServerListView::fill() {
    std::vector<Id> groups;
    for (const auto& server : sc::system().server_list) groups.push_back(firstOfGroup(server));
    // unique drops only neighbours, so equal groups must first stand together. Servers 3, 12 and
    // 18 give 1, 11, 11, which ends as 11, 1 with the highest group in front.
    std::ranges::sort(groups, std::greater());
    groups.erase(std::ranges::unique(groups).begin(), groups.end());
    visited_.show(proxy_.visited());
    at("unvisited").visible(visited_.data().empty());
    groups_.show(groups);
    // An open group survives a refill as long as it still has servers; else the highest one opens,
    // or 0 for an empty list.
    if (std::ranges::count(groups, group_) == 0) group_ = groups.empty() ? 0 : groups.front();
    openGroup(group_);
}

void NewServerListView::openGroup(Id group) {
    group_ = group;
    // The same groups are shown again so that the highlight follows group_.
    groups_.show(groups_.data());
    std::vector<wire::Server> servers;
    std::ranges::copy_if(sc::system().server_list, std::back_inserter(servers),
                         [=](const auto& server) { return firstOfGroup(server) == group; });
    std::ranges::stable_sort(servers, std::greater(), &wire::Server::id);
    servers_.show(std::move(servers));
}

// ---- contact

/// {{"a text", 30, {r=255, g=0, b=0}}, {"black, in the usual size"}}
static Runs contactText(const std::string& body) {
    constexpr float usual = 25;
    const auto rows = Literal::read(body);
    // A body that can't be read as a literal is shown whole, as one run in the usual size.
    if (!rows) return {{body, usual}};
    Runs runs;
    // Rows are keyed "1", "2" and so on; the first missing number ends the loop, and rows behind
    // the gap are left out.
    for (int i = 1; const Literal* row = rows->at(toText(i)); ++i) {
        const auto number = [](const Literal* of, std::string_view key, double otherwise) {
            const Literal* value = of ? of->at(key) : nullptr;
            return value ? value->number().value_or(otherwise) : otherwise;
        };
        const Literal *text = row->at("1"), *colour = row->at("3");
        const auto part = [&](std::string_view key) {
            // Clamping comes before the cast, as converting a double outside the target's range is
            // undefined: 300 becomes 255.
            return static_cast<std::uint8_t>(std::clamp(number(colour, key, 0), 0.0, 255.0));
        };
        if (text)
            runs.push_back(
                {text->text(), static_cast<float>(number(row, "2", usual)), {part("r"), part("g"), part("b")}});
    }
    return runs;
}

CustomerView::CustomerView() : Dialog("defaultUI.contentUs", "closeEvent") {
    on("sureEvent", [this] { close(); });
    draws([this] { fill(); });
}

void CustomerView::fill() const { createRichText(at("scrollView"), contactText(sc::system().kefu.body)); }

}  // namespace game::baner
