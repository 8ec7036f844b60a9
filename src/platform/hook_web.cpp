/*
 * Asks web servers around a payment and opens pages in the browser. `prepay` sends a request
 * before the payment and runs the remaining steps with the data of its reply, while `fetchResult`
 * repeats a request after it until an answer comes or the tries are used up. `prepay` and
 * `openPage` both get their address from `addressOf`, but only `openPage` has the values encoded.
 */
#include "engine/codec.h"
#include "platform/hooks.h"
#include "platform/http_json.h"
#include "platform/platform.h"
#include "platform/values.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"
#include "sornmvc/timers.h"

namespace channels {

static std::string addressOf(const Step& step, const Moment& moment, bool encodesAll) {
    std::string query;
    for (const Argument& argument : step.arguments.value_or(Arguments())) {
        const std::string value = textFor(argument.value, moment);
        // The step "/pay" with the arguments id=7 and n=2 gives "/pay?id=7&n=2". Keys go in as
        // they are, also when the values are encoded.
        query += (query.empty() ? "?" : "&") + argument.key + "=" + (encodesAll ? engine::percentEncode(value) : value);
    }
    return textFor(step.value, moment) + query;
}

void prepay(const Step& step, const Moment& moment, const std::function<void(const Moment&)>& rest) {
    const auto sign = std::make_shared<WaitingSign>();
    const auto receive = [moment, rest, sign](const std::optional<Json>& reply) {
        sign->end();
        const bool isRecord = reply && reply->kind == Json::Kind::object;
        const Json* data = isRecord ? reply->find("data") : nullptr;
        const bool isChecked = moment.line->has("checked");
        // A checked line needs data and an errorCode of zero; for any other line an object is
        // enough.
        if (!isRecord || (isChecked && !(data && isSet(*data) && isZero(reply->find("errorCode"))))) {
            moment.giveUp();
            return isChecked ? tip(lang("common.payFail")) : void();
        }
        Moment next = moment;
        if (data) next.data = *data;
        rest(next);
    };
    httpGetJson(addressOf(step, moment, false), receive, [sign, moment] {
        sign->end();
        moment.giveUp();
    });
}

void fetchResult(const Moment& moment, const Call& paid, int failures) {
    constexpr int pause = 10000, most = 12;
    const auto again = [=] {
        // This also puts the order among the open ones, so that `isSettled` can tell at the end
        // whether the gold came meanwhile.
        if (failures == 0) channel().awaitGold(moment.order);  // the game's own server may know more
        // Twelve pauses of ten seconds make two minutes, so the address is asked up to thirteen
        // times.
        if (failures < most) return delayCall([=] { fetchResult(moment, paid, failures + 1); }, pause);
        if (!channel().isSettled(moment.order)) popup(lang("charge.unconfirmed"), {{lang("charge.sure")}});
    };
    httpGetJson(
        textOf(moment.field(2)), [paid](const auto&) { paid(); }, again);
}

bool openOutside(const std::string& address) {
    const bool isOpen = process().system.browse(address);
    if (!isOpen) sornWarn("an address of the channel is not one of the web, it stays closed");
    return isOpen;
}

void openPage(const Step& step, const Moment& moment) {
    const Expression host{{{Expression::Term::Kind::word, "pageHost"}}};
    openOutside(textFor(host, moment) + addressOf(step, moment, true));
}

}  // namespace channels
