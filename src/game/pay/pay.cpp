/*
 * Shows a dialog with the product, its price and the ways to pay that the channel provides. The
 * constructor offers them from left to right, which fills offered_, and then moves the buttons
 * together, so closeRanks has to come last.
 */
#include "game/pay/pay.h"
#include "gameui/dialog.h"
#include "platform/platform.h"

namespace game::pay {

namespace {
class PayView : public Dialog {
public:
    explicit PayView(const PayChoice& choice) : Dialog("pay/payView", "closeEvent") {
        at("txt_name").text(choice.product);
        at("txt_money").text(choice.money);
        offer("alipay", choice.alipay, channel().isNotShowAlipayCharge);
        offer("weixin", choice.weixinPay, channel().isNotShowWeixinCharge);
        offer("other", choice.otherPay, channel().isNotShowOtherCharge);
        closeRanks();
    }

private:
    void offer(const std::string& method, const std::function<void()>& action, bool isHidden) {
        // A way appears when it has an action and the channel does not hide it; otherwise neither
        // a place nor a tap handler is set up.
        const Node button = at("Image_" + method).visible(action && !isHidden);
        if (!button.visible()) return;
        offered_.push_back(button);
        // The action is captured by copy, since the handler outlives the constructor's reference
        // to the choice.
        on(method + "Event", [this, action] {
            action();
            close();
        });
    }

    /// The layout has places for all three, of which WeChat Pay's is the middle.
    void closeRanks() const {
        const Node weixin = at("Image_weixin");
        // Read before a button moves, because WeChat Pay's own button may be one of the two. With
        // the middle at 300, Alipay and WeChat Pay go to 195 and 408. A single button goes to 300,
        // and three stay where the layout has them.
        const Point middle = weixin.place();
        const auto aside = [&](const Node& button, float side) {
            button.place(middle.x + side * (button == weixin ? 108 : 105), middle.y);
        };
        if (offered_.size() == 1) aside(offered_[0], 0);
        if (offered_.size() != 2) return;
        aside(offered_[0], -1);
        aside(offered_[1], 1);
    }

    std::vector<Node> offered_;  // from left to right
};
}  // namespace

void init(Package& package) { package.view<PayView>(payView, showPay); }

}  // namespace game::pay
