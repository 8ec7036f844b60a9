/*
 * Chooses the channel of this build, fetches the settings from the gateway, opens the title screen
 * and leads payments to the channel's adapter. At the start `getServer` comes first; a usable
 * answer goes through `readSettings` and then `enter`, which logs in. In a payment `pay` hands the
 * order to the adapter, and `onChargeSuccess` has it wait for its gold and counts it.
 */
#include "platform/platform.h"
#include "platform/http_json.h"
#include "platform/payment.h"
#include "platform/platform_local.h"
#include "platform/record_adapter.h"
#include "sornmvc/config.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"

Platform& platform() { return lasting<Platform>(); }
ChannelAdapter& channel() { return *platform().adapter; }

// ---- the packaged files

/// A setting comes before the packaged file; a build without either is a local one.
static std::string packaged(std::string_view name, std::string_view file) {
    if (std::string given = setting(name); !given.empty()) return given;
    // A file that exists but has no word in it gives an empty name, not "local".
    return process().files.exists(file) ? firstWord(file).value_or("") : "local";
}

static std::unique_ptr<ChannelAdapter> makeAdapter(std::string word) {
    // Channel names are compared in small letters. The cast is needed because `tolower` is
    // undefined for negative values, which a plain char may have.
    for (char& c : word) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    if (word == "local") return std::make_unique<PlatformLocal>();
    if (auto record = channels::loadRecord(word)) return std::make_unique<channels::RecordAdapter>(*std::move(record));
    // A name without a record stops the start here, so nothing runs without an adapter.
    throw std::runtime_error("muta/OPChannel: this build has no channel \"" + word + "\"");
}

Platform::Platform()
    : platformType(packaged("edition", "muta/OPName")),
      adapter(makeAdapter(packaged("channel", "muta/OPChannel"))),
      native(std::make_unique<Desktop>()) {
    if (const auto id = firstWord("muta/vbappid")) settings.pelmorAppid = *id;
    else sornPrint("please set vbappid !");
    gateway_ = onServer(firstWord("muta/gateway").value_or(""));
}

// ---- the way in

void Platform::getServer() {
    // Without a gateway there is nothing to fetch, and the settings stay as they are.
    if (gateway_.empty()) return enter();
    const auto again = [this] { popup(lang("login.reConnect"), {{lang("login.sure"), [this] { getServer(); }}}); };
    const auto read = [this, again](const std::optional<Json>& answer) {
        // An answer that is no object is treated like none: the player gets the popup, whose
        // button starts the whole request again, as often as he likes.
        if (!answer || answer->kind != Json::Kind::object) return again();
        readSettings(*answer);
        enter();
    };
    httpGetJson(gateway_, read, again);
}

void Platform::readSettings(const Json& answer) {
    Config& config = ::config();
    // A missing key and a false both give the value `absent`; if that is null, the old value
    // stays. Any other value is written as text.
    const auto take = [&answer](std::string_view key, std::string& to, const char* absent) {
        const Json* value = answer.find(key);
        const bool isOff = !value || (value->kind == Json::Kind::flag && value->number == 0);
        if (!isOff) value->to(to);
        else if (absent) to = absent;
    };
    // Differs from `take` only for numbers: "avmp": "1" sets the text, while "avmp": 1 gives the
    // same as a missing key.
    const auto turn = [&](std::string_view key, std::string& to, const char* off) {  // only a text turns a switch on
        const Json* value = answer.find(key);
        if (value && value->kind == Json::Kind::number) to = off;
        else take(key, to, off);
    };
    // The only key without a substitute, so the server address that is already set survives an
    // answer without "Ser".
    take("Ser", config.serverUrl, nullptr);
    // Without a list the old products stay. Their order counts, since `storeProduct` takes the
    // charge tier as the place in it.
    if (const Json* products = answer.find("cfg"); products && products->kind == Json::Kind::list) {
        settings.cfgPriceAppstore.clear();
        for (const Json& product : products->list()) product.to(settings.cfgPriceAppstore.emplace_back());
    }
    turn("appHide", config.appHide, "");
    take("payState", settings.payState, "");
    take("appPayState", settings.appPayState, "0");
    turn("noGameLogin", settings.noGameLogin, "");
    take("checkSkin", config.checkSkin, "0");
    turn("avmp", settings.avmp, "");
    turn("printDebug", settings.printDebug, "0");
    take("rechargeUrl", settings.rechargeUrl, "");
    turn("showBAH", settings.showBAH, "");
    turn("haiWai", settings.haiWai, "");
    turn("other", settings.other, "");
}

void Platform::enter() {
    constexpr std::int64_t ownTitle = 100;  // from here on a store's review has a title screen of its own
    const std::string title = reviewSkin() >= ownTitle ? "game.pass.PassCommand." : "game.baner.BanerCommand.";
    command(title + "showBaner");
    command(title + "requestSer");
    // With a gateway the SDK is started after the settings have been read and before the login.
    // Printing can only be turned off here: if `isPrinting` is false already, "printDebug" doesn't
    // bring it back.
    if (!gateway_.empty()) {
        adapter->initSDK();
        isPrinting = isPrinting && settings.printDebug == "1";
    }
    adapter->doLogin();
}

void Platform::doExitApplication() { process().system.quit(); }

// ---- payment

void Platform::buyItem(const ChannelAdapter::Order& order) { getOrder(order); }

void Platform::pay(const ChannelAdapter::Order& order) {
    const std::string money = toText(order.money), diamond = toText(order.diamond);
    // Set before the adapter is called, so code that runs during its `pay` already finds this
    // order.
    lastOrder = order;
    adapter->pay(order);
    // The start is reported as soon as the adapter has returned, whatever becomes of the payment
    // later.
    adapter->adReyunFunc("startPay", {order.id, money});
    adapter->gameReyunFunc("startPay", {order.id, money, diamond, order.product, "1", "预留参数"});
    adapter->tdFunc("startPay", {order.id, order.product, money, "CNY", diamond, "支付宝"});
}

void Platform::onChargeSuccess(const ChannelAdapter::Order& order) {
    // The order is written down before it is counted, so trouble in the statistics can't lose it.
    adapter->awaitGold(order);
    countPayment(order);
}

void Platform::countPayment(const ChannelAdapter::Order& order) {
    // A filler that keeps the number of texts for `tdFunc` at six, as in `pay`.
    const std::string money = toText(order.money), diamond = toText(order.diamond), none = "预留参数";
    sornPrint("paid: order " + order.id + ", " + money);
    adapter->adReyunFunc("onChargeSuccess", {order.id, money});
    adapter->gameReyunFunc("onChargeSuccess", {order.id, money, diamond, order.product, "1", "-1"});
    adapter->tdFunc("onChargeSuccess", {order.id, none, none, none, none, none});
}
