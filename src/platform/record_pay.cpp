// From an order to the report that it has been paid.
#include "platform/hooks.h"
#include "platform/platform.h"
#include "platform/record_adapter.h"
#include "platform/values.h"

namespace channels {

/// Seconds. Then the indicator ends and the server is asked, but an answer still counts.
static constexpr double longestPayment = 60;

void RecordAdapter::pay(const Order& order) { run("pay", {.order = order}); }

// Arms the order before the steps run, so that an answer finds its sign, its timer and a begun
// payment. A choice ends here early: run starts over with the method that was picked.
bool RecordAdapter::startPayment(Moment moment) {
    const Line& line = *moment.line;
    if (line.option("hook") == "choice") {
        offerChoice(record, moment, [this](std::string_view method, const Moment& chosen) { run(method, chosen); });
        return true;
    }
    if (line.has("wait")) moment.sign = std::make_shared<WaitingSign>();
    // Copies share one sign, so giving up, the timer and the answer all end the same one.
    const auto endSign = [sign = moment.sign] {
        if (sign) sign->end();
    };
    moment.giveUp = [this, endSign, order = moment.order] {
        endSign();
        failPayment(order, true);
    };
    moment.patience = session().timers.after(longestPayment, [this, endSign, order = moment.order] {
        endSign();
        // With notSdkPayBack the order is followed from the start, so the timer must not do it a
        // second time.
        if (!notSdkPayBack && !isSettled(order)) followPayment(order);
    });
    beginPayment(moment.order);
    if (notSdkPayBack) followPayment(moment.order);
    if (!runSteps(moment)) return false;
    if (line.has("purchaseLog")) logStartOfPurchase(moment);
    return true;
}

void RecordAdapter::hearPayment(const Moment& moment) {
    const Line& line = *moment.line;
    const std::string hook = line.option("hook");
    moment.patience.stop();
    if (hook == "appStore") takeAppStoreAnswer(moment);  // first of all the receipt is stored
    if (hook == "playStore") takePlayStoreAnswer(moment);
    if (moment.sign) moment.sign->end();
    if (line.has("drop")) waiting(false);
    const bool endsAwait = line.has("endsAwait");  // a success is reported below
    // A plain success skips this and a plain failure passes false. With "endsAwait" even a success
    // comes through with true, and so notePaid has to follow.
    if (endsAwait || !moment.isOk()) failPayment(moment.order, endsAwait);
    if (moment.isOk()) notePaid(moment.order);
    // The moment is copied into the callback, since the result arrives later; a failure has
    // nothing to fetch and ends now.
    if (hook == "resultAddress" && moment.isOk()) fetchResult(moment, [this, moment] { endPayment(moment); });
    else endPayment(moment);
}

// The first option that fits wins: sdkTip, then fixedTips, then the general tips.
static void showResult(const Moment& moment) {
    const Line& line = *moment.line;
    const bool isOk = moment.isOk();
    if (line.has("sdkTip")) return moment.tipOfSdk();
    if (line.has("fixedTips")) return tip(isOk ? "充值成功" : "充值失败");
    if (isOk && line.has("tips")) return tip(lang("common.paySuccess"));
    // With failWord=fail, a failure whose field 1 reads "cancel" shows no tip.
    const bool isFailure = !isOk && (!line.has("failWord") || line.option("failWord") == textOf(moment.field(1)));
    if (isFailure && (line.has("tips") || line.has("failTip"))) tip(lang("common.payFail"));
}

void RecordAdapter::endPayment(const Moment& moment) {
    showResult(moment);
    // "ignore" still shows the tip, but neither reports the success nor runs the paid line.
    if (!moment.isOk() || moment.line->has("ignore")) return;
    const bool waitsForReceipt = moment.line->option("hook") == "appStore";  // the server can't know it yet
    if (waitsForReceipt) platform().countPayment(moment.order);
    else platform().onChargeSuccess(moment.order);
    run("paid", moment);
}

}  // namespace channels
