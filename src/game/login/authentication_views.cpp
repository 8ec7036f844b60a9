#include "game/login/authentication_views.h"
#include "game/login/id_check.h"

namespace game::login {

/// Whatever opens meanwhile, like the game itself, does not cover the question.
static constexpr int beforeAllViews = 1;

static bool isForced() { return proxy<LoginProxy>().isForceAuthen == forced; }

AuthenticationView::AuthenticationView() : Dialog("authenticationView") {
    panel_.order(beforeAllViews);
    on("confirmEvent", [this] {
        authenticationView1.show();
        close();
    });
    on("cancelEvent", [this] { close(); });
    draws([this] {
        const Node cancel = at("cancelBtn").visible(!isForced()), confirm = at("addBtn");
        const Point beside = confirm.laidOut().place;
        at("closeBtn").visible(!isForced());
        confirm.place(isForced() ? (cancel.place().x + beside.x) / 2 : beside.x, beside.y);
    });
}

AuthenticationView1::AuthenticationView1() : Dialog("authenticationView1") {
    panel_.order(beforeAllViews);
    using Event = Edit::Event;
    name_.as<Edit>().onEvent([this](Event event) {
        if (event == Event::returned) checkName();
    });
    number_.as<Edit>().onEvent([this](Event event) {
        if (event == Event::returned) checkNumber();
    });
    on("confirmEvent", [this] {
        if (checkName() && checkNumber()) authen(number_.text(), name_.text());
    });
    draws([this] { at("closeBtn").visible(!isForced()); });
    listen(proxy<LoginProxy>().upAuthenSuccess, [this] {
        tip(lang("authen_success"));
        close();
    });
}

bool AuthenticationView1::checkName() const {
    const bool isRight = isLegalName(name_.text());
    if (!isRight) tip("名字格式不对~");
    return isRight;
}

bool AuthenticationView1::checkNumber() const {
    const bool isRight = verifyIDCard(number_.text()) == IdFault::none;
    if (!isRight) tip("身份证号码格式不对~");
    return isRight;
}

}  // namespace game::login
