// What a few channels do and no line of a record can say. Their records call for these by name.
#pragma once
#include "platform/game_facts.h"
#include "platform/moment.h"
#include "wire/request.h"

namespace channels {

// hook_logins.cpp: they prove the account in ways of their own, and add fields to the game login.
using SendLogin = std::function<void(const cs::Fields& more)>;
void signLogin(const SendLogin& send);
void logInWithOwnToken(GameFacts::Account& account, const SendLogin& send);  // without one: the saved one, or a guest

// hook_stores.cpp: a store's purchase ends with a receipt, which goes into the queue.
void takeAppStoreAnswer(const Moment& moment);
void takePlayStoreAnswer(const Moment& moment);
void collectLateReceipts(const std::string& money);  // those that the store still holds
void logStartOfPurchase(const Moment& moment);
void logProgress(const Moment& moment);  // as the shell tells it
void logFirstReceipt();

// hook_choice.cpp: the player chooses how he pays.
using PayWith = std::function<void(std::string_view method, const Moment& moment)>;
void offerChoice(const Record& record, const Moment& moment, const PayWith& pay);

// hook_web.cpp: servers that are asked before or after a payment, and pages in the browser.
void prepay(const Step& step, const Moment& moment, const std::function<void(const Moment& withData)>& rest);
/// Asks again for two minutes. Then the player is told that nobody has confirmed what he has paid.
void fetchResult(const Moment& moment, const Call& paid, int failures = 0);
void openPage(const Step& step, const Moment& moment);
bool openOutside(const std::string& address);  // false: it is no address of the web

}  // namespace channels
