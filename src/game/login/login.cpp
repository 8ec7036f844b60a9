#include "game/login/login.h"
#include "cs/login.h"
#include "game/baner/baner.h"
#include "game/login/authentication_views.h"
#include "game/login/login_view.h"
#include "gameui/keys.h"
#include "platform/game_facts.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/system.h"
#include "sornmvc/process.h"
#include "start/user_center.h"

namespace game::login {

// ---- what the device remembers

static constexpr std::string_view accountsKey =
    "velk_acount";  // in the protected store; without one, names alone in the plain one
static constexpr std::string_view oldNameKey = "currentAccount", oldPasswordKey = "currentPassword";
static constexpr std::string_view saveStateKey = "currentSaveState";

Accounts LoginProxy::getAcountList() const {
    const auto& store = process().store;
    const std::string text = process().secrets.text(accountsKey);
    Accounts accounts = readAccounts(text.empty() ? store.text(accountsKey) : text);
    if (const std::string old = store.text(oldNameKey); accounts.empty() && !old.empty())
        accounts.push_back({old, store.text(oldPasswordKey), process().clock.second()});
    return accounts;
}

SavedAccount LoginProxy::getAcountItem() const {
    const Accounts accounts = getAcountList();
    return accounts.empty() ? SavedAccount() : accounts.front();
}

void LoginProxy::saveNameAndPwd(const std::string& name, const std::string& password, bool isSave) const {
    auto& store = process().store;
    auto& secrets = process().secrets;
    Accounts accounts = getAcountList();
    remember(accounts, {name, password, process().clock.second()});
    const std::string all = writeAccounts(accounts);
    secrets.set(accountsKey, all);
    const bool isKept = secrets.lasting() && secrets.text(accountsKey) == all;  // the service may have refused
    for (auto& account : accounts) account.pwd.clear();
    store.set(accountsKey, isKept ? "" : writeAccounts(accounts));  // names are no secret
    for (const auto old : {oldNameKey, oldPasswordKey}) store.set(old, "");
    store.set(saveStateKey, isSave);
}

void LoginProxy::clearAcountInfo() const {
    process().secrets.set(accountsKey, "");
    process().store.set(accountsKey, "");
}

// ---- the account centre has agreed

static void enter(const Account& account, bool isSave) {
    channel().takeOwnAccount(account.name, account.token, account.password);
    platform().onLoginSuccess();
    loginView.hide();
    proxy<LoginProxy>().saveNameAndPwd(account.name, isSave ? account.password : "", isSave);
    checkAuthentication();
}

static void logIn(const std::string& name, const std::string& password) {
    UserCenterCommand::login(name, password, [](const Account& account) {
        enter(account, proxy<LoginProxy>().isSave);
        if (baner::isAutoCreateAccount()) baner::initGame();
    });
}

static void open() {
    loginView.show();
    const bool isAsked = std::exchange(proxy<baner::BanerProxy>().isChangeAccount, false);
    const auto last = proxy<LoginProxy>().getAcountItem();
    if (!isAsked && !last.name.empty() && !last.pwd.empty()) login(last.name, last.pwd);
}

// ---- who he really is

static void askWhetherKnown() {
    const std::string account = channel().loginId();
    if (serverinfo().url.empty() || account.empty() || !proxy<LoginProxy>().needVerify) return;
    newCS(cs::login::verify{.openid = account, .platform = platform().platformType}).send();
}

static void sendIdentity(const std::string& card, const std::string& name) {
    newCS(cs::login::authen{
              .openid = channel().loginId(), .cardid = card, .name = name, .platform = platform().platformType})
        .then(tells(&LoginProxy::upAuthenSuccess))
        .send();
}

static void takeVerdict(const wire::Verify& verdict) {
    proxy<LoginProxy>().isForceAuthen = verdict.status;
    const bool isAsked = authenticationView.isShown() || authenticationView1.isShown();
    if ((verdict.status == unknown || verdict.status == forced) && !isAsked) authenticationView.show();
}

static void informChannel() {
    gameFacts().savedAccount = [] {
        const SavedAccount last = proxy<LoginProxy>().getAcountItem();
        return GameFacts::Account{last.name, last.pwd};
    };
    gameFacts().saveAccount = [](const auto& account) {
        proxy<LoginProxy>().saveNameAndPwd(account.name, account.password, true);
    };
}

void init(Package& package) {
    informChannel();
    package.view<LoginView>(loginView);
    package.view<AuthenticationView>(authenticationView);
    package.view<AuthenticationView1>(authenticationView1);
    package.command(checkAuthentication, askWhetherKnown);
    package.command(authen, sendIdentity);
    package.bind(sc::system().verify, takeVerdict);
    package.bind(sc::system().verifySwitch, [](const auto& given) {
        proxy<LoginProxy>().needVerify = given.status == 1;
        askWhetherKnown();
    });
    package.command(showLogin, open);
    package.command(login, logIn);
    package.command(registerAccount, [](const std::string& name, const std::string& password) {
        UserCenterCommand::registerAccount(name, password, [](const Account& account) { enter(account, true); });
    });
    package.command(createAccount, [](const std::string& name, const std::string& password) {
        registerAccount(name, password);
        login(name, password);
    });
}

}  // namespace game::login
