#include "game/login/login_view.h"
#include "engine/action.h"
#include "engine/random.h"
#include "gameui/keys.h"
#include "gameui/parts/part.h"
#include "sornmvc/process.h"

namespace game::login {

/// A password and the two eyes beside it, of which one shows.
static void mask(const Node& form, std::string_view field, bool masked) {
    form.at(field).as<Edit>().masked(masked);
    form.at("see1").visible(masked);
    form.at("see2").visible(!masked);
}

static void toggleMask(const Node& form, std::string_view field) { mask(form, field, !form.at("see1").visible()); }

/// Sends what the player has filled in, or says what is wrong with it.
static void submit(const Node& name, const Node& password,
                   const std::function<void(const std::string&, const std::string&)>& send) {
    const auto fits = [](const std::string& text) { return text.size() >= 6 && text.size() <= 15; };  // bytes
    const std::string account = name.text(), secret = password.text();
    if (account.empty() || secret.empty()) return tip(lang("login.info"));
    if (!fits(account)) return tip(lang("login.account"));
    if (!fits(secret)) return tip(lang("login.password"));
    send(account, secret);
}

LoginView::LoginView()
    : PanelUI("loginView", {0, 0, 0, 150}),
      list_(known_, "Image_bg1/listView", "accountList/listItem",
            [](const Node& box, const SavedAccount& account) { box.at("name").text(account.name); }) {
    on("loginEvent", [this] { submit(login_.at("txtIn_account"), login_.at("txtIn_pw"), login); });
    on("registerEvent", [this] { askToRegister(); });
    on("quickEvent", [this] {
        openRegister(true);
        fillQuickAccount();
    });
    on("returnEvent", [this] { openRegister(false); });
    leaveBy("returnEvent");
    on("loginCheckBox", [this](const ControlEvent& box) { proxy_.isSave = box.checked; });
    on("registerCheckBox", [this](const ControlEvent& box) { isAgreed_ = box.checked; });
    on("seeEvent", [this] { toggleMask(login_, "txtIn_pw"); });
    on("reg_seeEvent", [this] { toggleMask(register_, "txtReg_pw"); });
    on("pushDownEvent", [this] { openList(!isListOpen_); });
    list_.on("pickEvent", [this](const SavedAccount& account) {
        openList(false);
        fillLogin(account);
    });
    swallow(known_, [this] { openList(false); }).order(-1);

    fillLogin(proxy_.getAcountItem());
    proxy_.isSave = process().store.flag("currentSaveState");
    login_.at("checkBox_login").as<CheckBox>().checked(proxy_.isSave);
    for (const auto name : {"checkBox_login", "remember"}) login_.at(name).visible(process().secrets.lasting());
    register_.at("checkBox_register").as<CheckBox>().checked(isAgreed_);
}

/// On a device without a protected store, a password that the player has never seen would be lost with the account.
void LoginView::askToRegister() {
    if (!isAgreed_) return tip(lang("login.noAgree"));
    submit(register_.at("txtReg_account"), register_.at("txtReg_pw"), [this](const auto& name, const auto& password) {
        if (password != unread_ || proxy_.keepAccounts()) return registerAccount(name, password);
        unread_.clear();
        confirm("login.cannotRemember", whileAlive([name, password] { registerAccount(name, password); }));
    });
}

void LoginView::fillLogin(const SavedAccount& account) const {
    login_.at("txtIn_account").text(account.name);
    login_.at("txtIn_pw").text(account.pwd);
}

void LoginView::openRegister(bool open) const {
    login_.visible(!open);
    register_.visible(open);
}

void LoginView::fillQuickAccount() {
    constexpr std::int64_t nineDigits = 1'000'000'000;  // a name has 15 signs at most, whatever the device's clock says
    const auto second = std::abs(process().clock.second() - 1490000000) % nineDigits;
    register_.at("txtReg_account").text("qe" + toText(second) + toText(engine::secureBetween(1000, 9999)));
    unread_ = toText(engine::secureBetween(100000, 999999));
    register_.at("txtReg_pw").text(unread_);
    mask(register_, "txtReg_pw", true);
}

/// It unrolls below the name of the account.
void LoginView::openList(bool open) {
    constexpr double seconds = 0.1;
    if (std::exchange(isListOpen_, open) == open) return;
    login_.at("pushDownBtn1").visible(open);
    login_.at("pushDownBtn2").visible(!open);
    const Node paper = known_.at("Image_bg1").stopActions();
    if (!open) {
        paper.run(engine::inTurn({engine::scaleTo(seconds, 1, 0), engine::call([this] { known_.visible(false); })}));
        return;
    }
    auto accounts = proxy_.getAcountList();
    constexpr std::size_t most = 10;
    if (accounts.size() > most) accounts.resize(most);
    known_.visible(true);
    showOrEmpty(list_, std::move(accounts));
    list_.toRow(0, 0.5);
    paper.scale(1, 0).run(engine::scaleTo(seconds, 1, 1));
}

}  // namespace game::login
