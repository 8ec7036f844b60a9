// The stand-in's side of the distribution channels: their logins, and where their payments arrive.
#include <sstream>
#include "engine/codec.h"
#include "server/player.h"
#include "server/stand_in.h"

namespace server {

/// The keys are those that are packaged with the client.
std::string StandIn::sharedKey(std::string_view name) const {
    std::istringstream lines(files_.read("muta/settings").value_or(""));
    for (std::string line, key, value; std::getline(lines, line);)
        if (std::istringstream(line) >> key >> value && key == name) return value;
    return "";
}

bool StandIn::hasOwnToken(const Value& login) const {
    const std::string proof = login.words("openid") + login.words("parm1") + sharedKey("loginKey");
    return login.words("openkey") == engine::md5(proof);
}

/// Its values stand as they are, not encoded.
static std::string fieldOf(const std::string& form, const std::string& name) {
    const auto key = form.find("&" + name + "=");
    if (key == form.npos) return "";
    const auto begin = key + name.size() + 2;
    return form.substr(begin, form.find('&', begin) - begin);
}

/// The stand-in shell writes its bills and receipts as UID:PRICE:ORDER. Each counts once; rules/charge.cpp gives the
/// gold.
bool StandIn::takeBill(const std::string& bill) {
    std::istringstream parts(bill);
    Id uid = 0;
    double price = 0;
    char colon = 0;
    if (!(parts >> uid >> colon >> price) || !knows(uid) || price <= 0) return false;
    work(uid, [&](Player& player) {
        const Spot bills = player.notes("charge.bills");
        for (const Spot& known : bills.rows())
            if (known["bill"].text() == bill) return;
        bills.append({{"id", bills.nextId()}, {"bill", bill}, {"price", price}});
    });
    return true;
}

std::string StandIn::visitTill(const Question& question) {
    const std::string& form = question.body;
    const auto verdict = [](const char* field, bool isTaken) { return write(Value{{field, isTaken ? 0 : 1}}); };
    if (!question["bill"].empty()) return verdict("status", takeBill(question["bill"]));
    if (!question["orderid"].empty())
        return write(Value{{"errorCode", 0},
                           {"data", {{"prepay_id", question["orderid"]}, {"timestamp", now()}, {"sign", "signed"}}}});
    if (fieldOf(form, "cstoken").empty()) return verdict("status", takeBill(fieldOf(form, "purchase")));
    const std::string proof = fieldOf(form, "mDeveloperPayload") + fieldOf(form, "mSku") + sharedKey("receiptKey");
    return verdict("ret", fieldOf(form, "cstoken") == engine::md5(proof) && takeBill(fieldOf(form, "mOriginalJson")));
}

}  // namespace server
