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

// In the protected store. What that does not take stands in the plain one, without passwords.
static constexpr std::string_view accountsKey = "velk_acount", trialKey = "velk_trial";
static constexpr std::string_view oldNameKey = "currentAccount", oldPasswordKey = "currentPassword";
static constexpr std::string_view saveStateKey = "currentSaveState";

namespace {
struct Waiting {
    Accounts accounts{};  // that the protected store has not taken yet, the latest last
};
}  // namespace

/// None while the store is silent.
static std::optional<std::string> keptText(std::string_view key) try {
    return process().secrets.text(key);
} catch (const std::runtime_error&) {
    return std::nullopt;
}

/// Whether it was refused shows only in what is there then.
static bool keep(std::string_view key, const std::string& text) {
    process().secrets.set(key, text);
    return keptText(key) == text;
}

static Accounts accountsWith(const std::string& kept) {
    const auto& store = process().store;
    Accounts accounts = readAccounts(kept);
    addUnknown(accounts, readAccounts(store.text(accountsKey)));
    if (const std::string old = store.text(oldNameKey); accounts.empty() && !old.empty())
        accounts.push_back({old, store.text(oldPasswordKey), process().clock.second()});
    for (const auto& account : lasting<Waiting>().accounts) remember(accounts, account);
    return accounts;
}

Accounts LoginProxy::getAcountList() const { return accountsWith(keptText(accountsKey).value_or("")); }

SavedAccount LoginProxy::getAcountItem() const {
    const Accounts accounts = getAcountList();
    return accounts.empty() ? SavedAccount() : accounts.front();
}

void LoginProxy::saveNameAndPwd(const std::string& name, const std::string& password, bool isSave) const {
    auto& store = process().store;
    lasting<Waiting>().accounts.push_back({name, password, process().clock.second()});
    Accounts names = keepAccounts() ? Accounts() : getAcountList();  // they are no secret
    for (auto& account : names) account.pwd.clear();
    store.set(accountsKey, writeAccounts(names));
    for (const auto old : {oldNameKey, oldPasswordKey}) store.set(old, "");
    store.set(saveStateKey, isSave);
}

bool LoginProxy::keepAccounts() const {
    const std::string fresh = toText(process().clock.milliseconds());  // the same accounts again would prove nothing
    if (!keptText(accountsKey) || !keep(trialKey, fresh)) return false;
    const auto kept = keptText(accountsKey);  // a store that was locked read as empty until the trial
    if (!kept || !keep(accountsKey, writeAccounts(accountsWith(*kept)))) return false;
    lasting<Waiting>().accounts.clear();
    return process().secrets.lasting();
}

void LoginProxy::clearAcountInfo() const {
    lasting<Waiting>().accounts.clear();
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
    const bool hasAddress = serverinfo().url.find_first_not_of(' ') != std::string::npos;
    if (!hasAddress || account.empty() || !proxy<LoginProxy>().needVerify) return;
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
    proxy<Bindings>().noteChange();  // news of the system alone are none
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
    gameFacts().keepsAccounts = [] { return proxy<LoginProxy>().keepAccounts(); };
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
