// Purchases on each channel, in each way to pay that it offers, as the player lives through them: one after the other
// in the same game. No recharge screen is open, since a card is bought in its own dialog.
#include <algorithm>
#include "game/charge/charge.h"
#include "platform/payment.h"
#include "platform/phone.h"
#include "sc/player.h"

namespace {

// Answer and credit are independent: the SDK may stay silent though the money arrives 65 seconds
// later. Credited rows set the cash to ten times the price, 60, 680 and 1980, so each differs from
// what the player had before.
const struct Purchase {
    const char* name;
    double price;
    std::optional<bool> answer;        // of the SDK
    std::optional<double> creditedIn;  // seconds; none: no money has moved
} purchases[] = {{"answered", 6, true, 0},
                 {"refused", 30, false, {}},
                 {"never answered", 68, {}, 65},
                 {"credited late", 198, true, 10}};

// Plays one player on one channel with one way to pay. Phone and account live on from purchase to
// purchase, so a sign or an order left over from one disturbs the next and is noticed. Call buy()
// and enterShop() only if isOffered(), as the constructor does not start the game otherwise.
class Buyer {
public:
    /// Without a method the channel's own way is taken.
    Buyer(const std::string& word, std::string_view method) : phone_(word), method_(method) {
        if (!isOffered()) return;
        phone_.play();
        for (const auto& question : {orderBack, orderBack2})
            Package().command(question, [this](const ChannelAdapter::Order& order) { asked_.push_back(order); });
    }

    // A named method needs its own line in the record. Without one, only a channel whose "pay"
    // line hooks "choice" with no guards is left out: it always shows the choice, so it has no way
    // of its own. The record must have a "pay" line.
    bool isOffered() const {
        const auto& record = phone_.record();
        if (!method_.empty()) return record.first(method_);
        const bool asksAlways = record.first("pay")->option("hook") == "choice" && record.first("pay")->guards.empty();
        return !asksAlways;
    }

    void buy(const Purchase& purchase) {
        // Puts the gold back on its way, or the cash reply of the last purchase would still answer
        // for this one.
        answerQuestions(R"({"s":2})");
        phone_.heard();
        order(purchase.price);
        asked_.clear();
        if (purchase.answer) answer(*purchase.answer);
        // The cash expected at the end: a credit of price 6 gives 60, and the refused 30 after it
        // leaves these 60 alone.
        const Id cash = purchase.creditedIn ? static_cast<Id>(10 * purchase.price) : sc::user().user.cash;
        // An empty optional compares as less than 0, so a purchase without credit does not wait
        // here.
        if (purchase.creditedIn > 0) phone_.wait(*purchase.creditedIn);
        if (purchase.creditedIn) answerQuestions(R"({"u":{"user":{"user":{"cash":)" + toText(cash) + "}}}}");
        phone_.wait(3);
        EXPECT_EQ(sc::user().user.cash, cash);
        for (const auto& order : asked_)  // also about the last one
            EXPECT_EQ(std::tuple(order.id.substr(0, order.id.find('_')), order.chargeIndex, order.buyer),
                      std::tuple(toText(order.money), 3, 7001));
        const auto reports = std::ranges::count(phone_.heard(), "paid");
        if (purchase.creditedIn == 0) EXPECT_LE(reports, 1);
        // An optional without a value is not equal to false, so an SDK that never answers is not
        // taken for a refusal.
        if (purchase.answer == false) EXPECT_EQ(reports, 0);
        EXPECT_FALSE(phone_.isWaiting());
    }

    void enterShop() {
        asked_.clear();
        // The screen opens and closes within one event, and even that must ask at least once about
        // the earlier orders.
        phone_.act([] { const OrderPoll screen; });
        EXPECT_FALSE(asked_.empty());
    }

private:
    void answerQuestions(const std::string& reply) { phone_.servers->answers[R"("orderBack")"] = {200, reply}; }

    /// The SDK is asked once, and for this order.
    void order(double price) {
        phone_.servers->answers[R"("getOrderId")"] = {200, R"({"a":{"order":{"rorder":{"id":)" + toText(price) +
                                                               R"(,"payflag":")" + (method_.empty() ? "0" : "1") +
                                                               R"("}}}})"};
        // Calls from this index on belong to the present order; answer() uses the same mark.
        calls_ = std::ssize(phone_.native->calls);
        phone_.act([=] { game::charge::buyDiamond(static_cast<Id>(price), static_cast<Id>(10 * price), 3); });
        phone_.wait(0.1);
        // In the order of waysToPay as Phone::watch fills it: "weixinPay" gives 1. An empty method
        // is not found and gives 3, which is never used as an index.
        constexpr std::string_view methods[] = {"alipay", "weixinPay", "otherPay"};
        const auto way = std::ranges::find(methods, method_) - std::begin(methods);
        if (!method_.empty()) phone_.act(phone_.waysToPay.at(static_cast<std::size_t>(way)));
        phone_.wait(0.1);
        // Calls whose names end in "Func" are analytics and don't count as payments.
        const auto isPayment = [](const NativeCall& call) { return !call.method.ends_with("Func"); };
        EXPECT_EQ(std::count_if(phone_.native->calls.begin() + calls_, phone_.native->calls.end(), isPayment), 1);
        EXPECT_EQ(std::pair(platform().lastOrder.id, platform().lastOrder.money),
                  std::pair(toText(price) + "_0", price));
    }

    void answer(bool isOk) {
        const auto& calls = phone_.native->calls;
        // Some payment calls carry no callback; answerLast() would then fail or answer an older
        // call. The receipt differs for each order because calls_ grows.
        if (std::any_of(calls.begin() + calls_, calls.end(), callbackIn))
            phone_.answerLast(isOk, {"receipt" + toText(calls_), "x3", "x4"});
    }

    Phone phone_;
    const std::string method_;
    std::vector<ChannelAdapter::Order> asked_;
    std::ptrdiff_t calls_ = 0;
};

TEST(Payments, EachChannelCreditsWhatItsPlayerHasPaidAndLetsHimGoOn) {
    // words() runs once before the first Buyer, so its temporary Process has gone when a Phone
    // sets up its own.
    for (const std::string& word : Phone::words())
        for (const char* method : {"", "alipay", "weixinPay", "otherPay"}) {
            Buyer buyer(word, method);
            for (const Purchase& purchase : purchases) {
                SCOPED_TRACE(word + " " + method + " " + purchase.name);
                if (buyer.isOffered()) buyer.buy(purchase);
            }
            if (buyer.isOffered()) buyer.enterShop();
        }
}

}  // namespace
