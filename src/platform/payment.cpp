/*
 * Remembers orders whose gold has not come, and asks the server about them until they are settled
 * or too old. Each change of `open_` is written to the store, so the orders outlive a restart. The
 * order of the list matters: doubtful payments stand in front, the others behind them, and
 * `lastOpen` searches from the back for the one to ask about. Questions come from the login, a
 * reminder each minute, a closer follow-up of one payment, and the charge screen.
 */
#include "platform/payment.h"
#include <algorithm>
#include "platform/platform.h"
#include "platform/receipts.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sc/player.h"
#include "sornmvc/bindings.h"
#include "sornmvc/process.h"
#include "sornmvc/timers.h"

using Order = ChannelAdapter::Order;

bool mayAsk(std::int64_t buyer) {
    // A buyer of 0 is unknown and passes. Otherwise he may be noted by his role's uid or by the
    // uid of the server info.
    return buyer == 0 || buyer == sc::user().user.uid || toText(buyer) == serverinfo().uid;
}

void askWhileConnected(const OrderCommand& question, const Order& order) {
    // A question that may not be asked now is dropped, not queued; the timers ask again later.
    if (mayAsk(order.buyer) && !serverinfo().url.empty()) question(order);
}

// ---- orders whose gold has not come yet

static constexpr std::string_view openKey = "openOrders";
static constexpr std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;  // seconds

ChannelAdapter::ChannelAdapter() {
    const Json kept = Json::parse(process().store.text(openKey)).value_or(Json());
    for (const Json& one : kept.list()) {
        Open& open = open_.emplace_back(Open{orderOf(one), 0, textIn(one, "hasFailed") == "1"});
        fromText(textIn(one, "heldUntil"), open.heldUntil);
    }
}

void ChannelAdapter::writeOpen() const {
    std::vector<cs::Value> list;
    for (const auto& [order, heldUntil, hasFailed] : open_)
        list.push_back(asItCame(recordValue({{"uid", numberValue(order.buyer)},
                                             {"order", orderValue(order)},
                                             {"heldUntil", numberValue(heldUntil)},
                                             {"hasFailed", numberValue(hasFailed)}})));
    process().store.set(openKey, cs::Value(list).json);
    // Written at once, so that an order that may be paid for is not lost if the game ends
    // suddenly.
    process().store.writeNow();
    proxy<Bindings>().noteChange();  // something is on sale, or no more
}

/// As the server has made it, "512_7". Some channels lengthen it.
static std::string_view numberOf(std::string_view id) { return id.substr(0, id.find('_', id.find('_') + 1)); }

static auto isFor(const Order& order) {
    // "512_7" and "512_7_x" are the same order if the buyer is the same, as only the part before
    // the second underscore counts. Id and buyer are copied, because `order` may lie in the very
    // list that is being changed.
    return [id = order.id, buyer = order.buyer](const auto& open) {
        return numberOf(open.order.id) == numberOf(id) && open.order.buyer == buyer;
    };
}

bool ChannelAdapter::isSettled(const Order& order) const { return std::ranges::none_of(open_, isFor(order)); }

void ChannelAdapter::settle(const Order& order) {
    // The follow-up stops even if the order is no longer in the list.
    if (numberOf(followed_) == numberOf(order.id)) followUp_.stop();
    if (std::erase_if(open_, isFor(order)) > 0) writeOpen();
}

void ChannelAdapter::keepOpen(const Open& open) {
    std::erase_if(open_, isFor(open.order));
    open_.insert(open.hasFailed ? open_.begin() : open_.end(), open);  // the last one is asked about
    writeOpen();
    remind();
}

void ChannelAdapter::notePaid(const Order& order) { keepOpen({order, process().clock.second() + hour}); }

void ChannelAdapter::awaitGold(const Order& order) {
    // Noted before the question, so that an answer finds the order in the list and can settle it.
    notePaid(order);
    askWhileConnected(orderBack, order);
}

bool ChannelAdapter::isBeingPaid(std::int64_t chargeIndex) const {
    return std::ranges::any_of(open_, [=, now = process().clock.second()](const Open& open) {
        const bool isHeld = open.heldUntil > now && open.heldUntil <= now + hour;  // else the clock was wrong then
        return isHeld && open.order.chargeIndex == chargeIndex && mayAsk(open.order.buyer);
    });
}

void ChannelAdapter::remind() {
    // One timer serves all orders. It looks for the last one anew each time and keeps running when
    // there is none.
    if (reminder_.running()) return;
    reminder_ = session().timers.every(minute, [this] {
        const Open* last = lastOpen();
        if (!last) return;
        proxy<Bindings>().noteChange();  // something may be on sale again
        askWhileConnected(orderBack2, last->order);
    });
}

const ChannelAdapter::Open* ChannelAdapter::lastOpen() const {
    const auto isHis = [](const Open& open) { return mayAsk(open.order.buyer); };
    // The pointer leads into `open_` and is good only until the list changes.
    const auto last = std::find_if(open_.rbegin(), open_.rend(), isHis);
    return last == open_.rend() ? nullptr : &*last;
}

/// The question names no order, so once for all of his. What the server doesn't know after a day has not been paid.
void ChannelAdapter::gameLogin() {
    const Open* last = lastOpen();
    // Doubtful orders stand in front, so if the last of his has failed, there is no other kind.
    // The question comes before the clean-up, which would make `last` invalid.
    if (last && !last->hasFailed) orderBack(last->order);
    const auto isOver = [now = process().clock.second()](const Open& open) {
        // A paid order is held for an hour, so it goes at the first login later than 25 hours
        // after its payment. A time more than a day ahead comes from a wrong clock. Orders of
        // other players stay until these log in.
        return mayAsk(open.order.buyer) && (open.heldUntil < now - day || open.heldUntil > now + day);
    };
    if (std::erase_if(open_, isOver) > 0) writeOpen();
    remind();
}

// ---- payments that the channel doesn't report

void ChannelAdapter::beginPayment(const Order& order) { keepOpen({order, process().clock.second() + 5 * minute}); }

void ChannelAdapter::followPayment(const Order& order) {
    constexpr double apart = 2;  // seconds
    constexpr int times = 60;
    // An order that is open already keeps its entry and its time.
    if (isSettled(order)) beginPayment(order);
    followed_ = order.id;
    followUp_.stop();
    followUp_ = session().timers.every(apart, [this, order, left = times]() mutable {
        // While a charge screen is open the count starts afresh, so the questions end about two
        // minutes, 60 times 2 seconds, after the last one has closed.
        if (screens_ > 0) left = times;
        if (left-- > 0) askWhileConnected(orderBack2, order);
        else followUp_.stop();
    });
}

void ChannelAdapter::failPayment(const Order& order, bool isCertain) {
    // In doubt the order stays and is asked about, but its hold ends now, so the same tier can be
    // bought again at once.
    if (isCertain) settle(order);
    else keepOpen({order, process().clock.second(), true});
}

OrderPoll::OrderPoll() {
    ++channel().screens_;
    ask();
}

OrderPoll::~OrderPoll() {
    // Only the last screen to close asks once more, and only for a channel with `notSdkPayBack`.
    if (--channel().screens_ > 0 || !channel().notSdkPayBack) return;
    delayCall(ask);  // not if its session goes, too
}

/// Even if we know of no order: he may have paid before the game was started.
void OrderPoll::ask() {
    const bool hasEntered = sc::user().user.uid != 0;
    const auto* last = channel().lastOpen();
    if (hasEntered) askWhileConnected(orderBack2, last ? last->order : Order());
}
