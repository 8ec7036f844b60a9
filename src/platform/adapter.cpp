/*
 * Gives channels their default account handling around one map: takeOwnAccount writes "id" and
 * "token" there, and hasAccount and doGameLogin read them back.
 */
#include "platform/adapter.h"
#include "cs/login.h"
#include "platform/platform.h"
#include "platform/values.h"

Json ChannelAdapter::field(std::string_view name) const {
    const auto found = fields.find(name);
    // A copy, so it outlives later changes to the map.
    return found == fields.end() ? Json() : found->second;
}

std::string ChannelAdapter::loginId() const { return textOf(field("id")); }

bool ChannelAdapter::hasAccount() const { return isSet(field("id")) && isSet(field("token")); }

// The password is dropped here; a channel that needs it has to override this.
void ChannelAdapter::takeOwnAccount(const std::string& name, const std::string& token, const std::string&) {
    fields["id"] = textValue(name);
    fields["token"] = textValue(token);
}

void ChannelAdapter::doGameLogin(const Call& entered) {
    if (!hasAccount()) return doLogin();
    newCS(cs::login::loginAccount{
              .openkey = asItCame(field("token")), .openid = loginId(), .platform = platform().platformType})
        .then(entered)
        .send();
}
