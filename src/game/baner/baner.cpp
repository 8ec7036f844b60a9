/*
 * Leads the player from the title screen into a server. init wires the commands, the bindings and
 * the facts that other code asks for. requestSer loads the server list over HTTP; the binding on
 * sc::system().server_list calls loadServerList, which restores the visits and picks a server.
 * initGame then logs in through the channel and the game server, and openGame, on the answer,
 * stores the visit, reports the login and swaps the title for the game. BanerProxy holds the
 * shared state, such as isListed, isInBaner and the picked id.
 */
#include "game/baner/baner.h"
#include <algorithm>
#include "cs/guide.h"
#include "game/baner/baner_views.h"
#include "game/guide/guide.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/set/set.h"
#include "game/time/time.h"
#include "game/universe/universe.h"
#include "gameui/keys.h"
#include "gameui/twilight.h"
#include "platform/game_facts.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/account.h"
#include "sc/player.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"
#include "sornmvc/tall_screen.h"
#include "start/http_net.h"
#include "start/scramble.h"
#include "wire/json.h"

namespace game::baner {

static constexpr std::string_view visitsKey = "serverData";

// ---- the servers

void BanerProxy::loadServerList() {
    // A stored text that can't be read leaves visits_ as it is.
    if (auto known = readVisits(process().store.text(visitsKey))) visits_ = *std::move(known);
    const auto& servers = sc::system().server_list;
    if (visits_.newId > 0) setPickByID(visits_.newId);
    else if (!servers.empty()) setPickByID(servers.back().id);
    isListed = true;
}

// The asked id is kept even when getServerByID falls back: picking 9 among servers 1 to 3 fills
// serverinfo with server 3, while a later list that holds 9 resolves to it.
void BanerProxy::setPickByID(Id id) {
    pickID_ = id;
    if (const wire::Server* server = getNowPickData()) {
        serverinfo().url = server->url;
        serverinfo().id = toText(server->id);
        serverinfo().name = server->name;
    }
    proxy<Bindings>().noteChange();
}

// The pointer leads into server_list, so it must not be kept past a change of that list.
const wire::Server* BanerProxy::getServerByID(Id id) const {
    const auto& servers = sc::system().server_list;
    const auto found = std::ranges::find(servers, id, &wire::Server::id);
    if (found != servers.end()) return &*found;
    return servers.empty() ? nullptr : &servers.back();
}

void BanerProxy::enter() {
    const wire::Server* server = getNowPickData();
    if (!server) return;
    // The key is the id of the server really entered, which may differ from pickID_; a repeated
    // entry replaces the older copy and its time.
    visits_.list[server->id] = {*server, process().clock.second()};
    visits_.newId = server->id;
    process().store.set(visitsKey, writeVisits(visits_));
}

std::vector<Visit> BanerProxy::visited() const {
    const auto& servers = sc::system().server_list;
    std::vector<Visit> visited;
    // Servers no longer listed are left out; the others come with the data stored at the time of
    // entry.
    for (const auto& [id, visit] : visits_.list)
        if (std::ranges::count(servers, id, &wire::Server::id) > 0) visited.push_back(visit);
    std::ranges::stable_sort(visited, std::greater(), &Visit::inTime);
    return visited;
}

// ---- the title screen

static void fitTallScreen() {
    if (process().system.frameSize() != engine::Size{1125, 2436}) return;
    config().fitIpx = true;
    proxy<TallScreen>().addUpAndDown(config().fitIpxScale);
}

static void openTitle() {
    banerView.show();
    fitTallScreen();
    set::setMusic(config().appHide == "1" ? set::off : set::storedChoice("soundType"));
}

/// "http://host:8330/list.php" gives "http://host:8330/".
static std::string hostOf(const std::string& address) {
    // The search starts behind "//", so those slashes don't end the host. An address without a
    // further slash is kept whole and gets one.
    const auto host = address.find("//");
    return address.substr(0, address.find('/', host == address.npos ? 0 : host + 2)) + "/";
}

/// An empty list is an answer, too, though it touches nothing.
static bool holdsServers(const std::string& reply) {
    const auto json = Json::parse(reply);
    const Json* part = json ? &*json : nullptr;
    // Once a step is missing, part stays null and the answer is no.
    for (const auto name : {"a", "system", "server_list"}) part = part ? part->find(name) : nullptr;
    return part && part->isContainer();
}

static void readServers(const std::string& reply) {
    // The reply is handed in first, as the list's binding may set isListed, which the next check
    // reads.
    newCS().moni(reply);
    // Neither givenUp nor a bad reply after a list is known raises the popup, whose button asks
    // for the servers again.
    const bool isNonsense = reply != HttpNet::givenUp && !proxy<BanerProxy>().isListed && !holdsServers(reply);
    if (isNonsense) urgentPopup(lang("common.reconnect"), {{lang("common.sure"), requestSer}});
}

static void loadServers() {
    const std::string& list = config().serverUrl;
    config().phpUrl = hostOf(list);
    const char* more = list.find('?') == list.npos ? "?platform=" : "&platform=";
    proxy<HttpNet>().load({list + more + platform().platformType, "", readServers});
}

// ---- into the game

static void reportLogin() {
    const auto& user = sc::user().user;
    const std::string event = "loginSuccess", none = "预留参数", level = toText(user.level);
    const std::string account = channel().loginId(), &server = serverinfo().id;
    channel().doSubmitGameInfo(event);
    channel().adReyunFunc(event, {account, none});
    channel().gameReyunFunc(event, {account, level, server, user.name, toText(user.sex), "20"});
    channel().tdFunc(event, {account, user.name, level, "20", server, none});
}

/// The server has sent the player's whole state. Whoever has tapped twice is in the game by the second answer.
static void openGame() {
    auto& baner = proxy<BanerProxy>();
    if (!baner.isInBaner) return;
    baner.enter();
    channel().gameLogin();
    reportLogin();
    baner.isInBaner = false;
    for (const auto& ofTheTitle : {newServerListView, customerView, banerView}) ofTheTitle.hide();
    time::initTime();
    // Step 0 leads to the creation of a role instead of the home page.
    if (sc::user().user.step == 0) guide::createRoleView.show(0);
    else player::showHomePage(player::residence);
    universe::allDataLoaded();
}

static void enterServer() {
    // This is null only when server_list is empty, since an unknown pick falls back to the last
    // server.
    if (!proxy<BanerProxy>().getNowPickData()) {
        tip(lang("server.startMsg"));
        return requestSer();  // there may be one by now
    }
    // The game server's login is sent from the callback, so it waits for the channel to finish its
    // own.
    channel().doGameLogin(
        [] { newCS(cs::guide::login{.ug = getOnlyKey(), .platform = platform().platformType}).then(openGame).send(); });
}

static void leave() {
    // A channel with its own exit goes first, wherever the player is. Without one, leaving from
    // inside the game restarts it, and on the title screen the player is asked before the
    // application closes.
    if (channel().isSdkExit) return channel().doExitGame();
    if (!proxy<BanerProxy>().isInBaner) return set::reStart();
    popups::confirmLeaving("login.isExit", [] { platform().doExitApplication(); });
}

static void takeIdentity(const wire::SC_LoginAccount& login) {
    auto& info = serverinfo();
    info.uid = toText(login.uid);
    info.token = login.token;
    info.backurl = login.backurl;
    info.gamename = login.gamename;
    info.parm1 = login.num1;
    info.pftoken = login.pftoken;
    info.ip = login.ip;
    info.useraccount = login.useraccount;
}

static void informChannel() {
    // Whoever switches the account on his way in needs a restart: the answer would still let the old one in.
    gameFacts().isOnTitle = [] { return proxy<BanerProxy>().isInBaner && proxy<cs::Server>().awaited == 0; };
    gameFacts().serverStatus = [] {
        const wire::Server* server = proxy<BanerProxy>().getNowPickData();
        return server ? std::optional(server->status) : std::nullopt;
    };
}

bool isAutoCreateAccount() { return !setting("testPassword").empty(); }

void init(Package& package) {
    proxy<TallScreen>().darkness = howDark;
    package.view<BanerView>(banerView);
    package.view<NewServerListView>(newServerListView, showServerList);
    package.view<CustomerView>(customerView, customer);
    package.command(showBaner, openTitle);
    package.command(requestSer, loadServers);
    package.command(Command<>{"game.pass.PassCommand.showBaner"}, openTitle);  // while a store reviews the game
    package.command(Command<>{"game.pass.PassCommand.requestSer"}, loadServers);
    package.command(pickByID, [](Id id) { proxy<BanerProxy>().setPickByID(id); });
    package.command(initGame, enterServer);
    package.command(changeAccount, [] {
        proxy<BanerProxy>().isChangeAccount = true;
        channel().doSwitchAccount();
    });
    package.command(exitGame, leave);
    package.bind(sc::system().server_list, [](const auto&) {
        constexpr Id forTests = 10;
        // The test pick must follow loadServerList, which would otherwise overwrite it; without a
        // server 10 in the list, the last one is used.
        proxy<BanerProxy>().loadServerList();
        if (isAutoCreateAccount()) pickByID(forTests);
    });
    package.bind(sc::system().kefu, [](const auto&) { proxy<Bindings>().noteChange(); });
    package.bind(sc::loginMod().loginAccount, takeIdentity);
    informChannel();
}

}  // namespace game::baner
