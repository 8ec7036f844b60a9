/*
 * Logs in or registers at the account centre: `ask` posts name and password, and `receive` judges
 * the answer. The waiting sign stands from the question to the answer and is ended before a tip or
 * the caller's function comes. The caller hears only of success, and then gets the account back
 * with the uid and the token that the reply holds.
 */
#include "start/user_center.h"
#include "engine/codec.h"
#include "platform/platform.h"
#include "sornmvc/config.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"
#include "wire/json.h"

static void receive(Account account, const AccountCall& call, const engine::HttpAnswer& answer) {
    if (answer.status == 0) sornPrint("the account centre does not answer");
    // Any status but 200, or a body that can't be parsed, becomes an empty value, so the lookups
    // below find nothing and the status stays -1.
    const Json reply = (answer.status == 200 ? Json::parse(answer.body) : std::nullopt).value_or(Json());
    std::string message;
    double status = -1;
    if (const Json* given = reply.find("msg")) given->to(message);
    if (const Json* given = reply.find("status")) given->to(status);
    const Json* data = reply.find("data");
    const bool isGranted = status == 0 && data;
    // Status 0 without data counts as refused and gets this text even if a message came with it;
    // so does a refusal without a message. Status 1 with a message shows that message.
    if (!isGranted && (status == 0 || message.empty())) message = lang("login.reConnect");  // a page of somebody else's
    if (!message.empty()) tip(message);
    if (!isGranted) return;
    if (const Json* uid = data->find("uid")) uid->to(account.uid);
    if (const Json* token = data->find("token")) token->to(account.token);
    call(account);
}

/// The address holds the password, so it is never printed.
static void ask(const char* path, const Account& account, const AccountCall& call) {
    const std::pair<const char*, std::string> query[] = {{"?appid=", platform().settings.pelmorAppid},
                                                         {"&username=", account.name},
                                                         {"&password=", account.password},
                                                         {"&_lang=", process().language}};
    std::string address = setting(platform().settings.haiWai == "1" ? "accountCentreHaiWai" : "accountCentre") + path;
    for (const auto& [name, value] : query) address += name + engine::percentEncode(value);
    // The answer comes after `ask` has returned, so the function keeps copies of the account and
    // the call.
    process().http->send({.address = address, .method = "POST", .patience = patience()},
                         session().whileAlive([=, sign = std::make_shared<WaitingSign>()](const auto& answer) {
                             sign->end();
                             receive(account, call, answer);
                         }));
}

void UserCenterCommand::login(const std::string& name, const std::string& password, const AccountCall& call) {
    ask("/account/fastLogin.php", {name, password}, call);
}

void UserCenterCommand::registerAccount(const std::string& name, const std::string& password, const AccountCall& call) {
    ask("/register.php", {name, password}, call);
}
