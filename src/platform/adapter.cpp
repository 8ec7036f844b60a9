#include "platform/adapter.h"
#include "cs/login.h"
#include "platform/platform.h"

void ChannelAdapter::doGameLogin(const Call& entered) {
    if (loginId.empty() || loginSession.empty()) return doLogin();
    newCS(cs::login::loginAccount{.openkey = loginSession, .openid = loginId, .platform = platform().platformType})
        .then(entered)
        .send();
}
