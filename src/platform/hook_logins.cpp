/*
 * Two ways to complete a login before `send` carries it on: signLogin adds a signature from the
 * native side, and logInWithOwnToken finds or makes an account of the game's own. Both leave what
 * they learn in the channel's fields, and both may call `send` only after they have returned.
 */
#include "engine/codec.h"
#include "gameui/keys.h"
#include "platform/hooks.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"

namespace channels {

void signLogin(const SendLogin& send) {
    const auto sendSigned = [send] {
        const Json last = channel().field("avmpData");
        send({{"parm5", asItCame(isSet(last) ? last : recordValue({}))}});
    };
    if (platform().settings.avmp != "1") return sendSigned();
    const std::string raw = "uid=" + channel().loginId() + "&token=" + textOf(channel().field("token")) +
                            "&idfa=" + textOf(channel().field("uuid"));
    // The server judges a signature that failed or never came. After a restart nobody waits at the door any more.
    constexpr double longestSignature = 10;
    const auto waits = std::make_shared<WaitingSign>();
    const auto goOn = [waits, sendSigned] {
        waits->end();
        sendSigned();
    };
    const engine::Alarm patience = session().timers.after(longestSignature, goOn);
    // A late signature is still stored, but the stopped or expired alarm keeps the login from
    // being sent twice.
    const auto keep = [raw, patience, goOn](const NativeAnswer& answer) {
        const Json sign = Moment{.answer = answer}.field(2);
        channel().fields["avmpData"] = recordValue({{"raw", textValue(raw)}, {"sign", sign}});
        if (!patience.running()) return;
        patience.stop();
        goOn();
    };
    callController("avmpSign", {{asEvents(keep), "avmpCallback"}, {raw, "input"}});
}

static GameFacts::Account drawGuest() {
    // Nothing is padded: second 1700000123 leaves 123, and with 4567 the name is "1234567".
    const std::string name = toText(process().clock.second() % 10000000) + toText(engine::secureBetween(1000, 9999));
    return {name, getCharNum(2, 9)};
}

static void enterWith(const GameFacts::Account& account, bool isNew, const SendLogin& send) {
    const std::string digest = engine::md5(account.password);
    channel().fields["id"] = textValue(account.name);
    // The token hashes the name, the password's digest and the key; `send` gets the digest, not
    // the password.
    channel().fields["token"] = textValue(engine::md5(account.name + digest + setting("loginKey")));
    std::int64_t server = 0;
    fromText(serverinfo().id, server);
    send({{"parm1", digest}, {"parm2", server}, {"parm3", isNew ? 1 : 0}});
}

void logInWithOwnToken(GameFacts::Account& account, const SendLogin& send) {
    constexpr std::int64_t lastOpenStatus = 3;
    const auto status = gameFacts().serverStatus();
    if (!status) return tip(lang("server.startMsg"));
    if (*status > lastOpenStatus) return tip(lang("server.serverReady"));

    // Half an account counts as none: a name without a password gives way to the saved account.
    const auto isWhole = [&account] { return !account.name.empty() && !account.password.empty(); };
    if (!isWhole()) account = gameFacts().savedAccount();
    if (isWhole()) return enterWith(account, false, send);
    const GameFacts::Account guest = drawGuest();
    // `account` is held by reference and written when the player agrees, so it has to outlive the
    // question.
    const auto begin = [&account, send, guest] {
        account = guest;
        gameFacts().saveAccount(guest);
        enterWith(guest, true, send);
    };
    if (gameFacts().keepsAccounts()) return begin();
    confirm("login.cannotRememberGuest", {guest.name, guest.password}, begin);
}

}  // namespace channels
