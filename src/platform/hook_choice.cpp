/*
 * Turns a payment into a choice of three ways to pay. Each action owns a copy of the moment, with
 * product text and report address filled in, so it can run after offerChoice has returned.
 */
#include "platform/hooks.h"
#include "platform/payment.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/config.h"

namespace channels {

/// Where the pay service reports a payment. The gateway names the edition by a number; empty when it names none.
static std::string notifyUrlOf(const std::string& method, System system) {
    const bool isIos = system == System::ios;
    const auto& settings = platform().settings;
    const std::string& edition = isIos ? settings.appPayState : settings.payState;
    const int editions = isIos ? 16 : 15;
    int number = 0;
    // The number has to read back as the same text: "07" gives 7, which writes as "7", so it names
    // no edition. "16" passes on iOS only.
    if (!fromText(edition, number) || toText(number) != edition || number < 1 || number > editions) return "";
    const std::string own = setting("notify." + method + "." + edition);
    std::string usual = setting("notify." + method);
    if (const auto star = usual.find('*'); star != usual.npos) usual.replace(star, 1, edition);
    // An address for this very edition goes before the usual one with its star replaced.
    return own.empty() ? usual : own;
}

void offerChoice(const Record& record, const Moment& moment, const PayWith& pay) {
    const auto action = [&](const std::string& method) -> Call {
        if (!record.first(method)) return nullptr;
        Moment chosen = moment;
        chosen.order.product = serverinfo().gamename + lang("common.pay") + moment.order.product;
        chosen.notifyUrl = notifyUrlOf(method, record.system);
        return [pay, method, chosen] { pay(method, chosen); };
    };
    showPay(
        {toText(moment.order.money), moment.order.product, action("alipay"), action("weixinPay"), action("otherPay")});
}

}  // namespace channels
