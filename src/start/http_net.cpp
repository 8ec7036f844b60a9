/*
 * Sends requests to the servers by HTTP POST and brings back their replies. `play` and
 * `playQuietly` let `forGame` add the address, the time token and the hiding, then pass the
 * finished question to `load`. `load` ends either in the question's `answer` or, for a loss that
 * isn't quiet, in `fail`, whose listener may pass the same question to `load` again.
 */
#include "start/http_net.h"
#include "engine/codec.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/system.h"
#include "sornmvc/config.h"
#include "sornmvc/debug.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"
#include "sornmvc/timers.h"
#include "start/scramble.h"
#include "wire/merge.h"

/// Where the game of the player's server is. The address tells who he is, so it is never printed.
static std::string gameAddress() {
    const ServerInfo& info = serverinfo();
    const std::pair<const char*, std::string> query[] = {{"?sevid=", info.id},
                                                         {"&ver=", info.ver},
                                                         {"&uid=", info.uid},
                                                         {"&token=", info.token},
                                                         {"&platform=", platform().platformType},
                                                         {"&lang=", process().language}};
    std::string address = info.url;
    for (const auto& [name, value] : query) address += name + engine::percentEncode(value);
    return address;
}

/// The body with the time token that tells repeated requests from new ones.
static std::string stamped(const std::string& body, std::int64_t mode) {
    std::string token = encryptTime(proxy<ServerClock>().second);
    if (mode > 0) token += "~" + toText(process().random.between(10000000, 99999999));
    // The outer braces go, so that the token can join as one more section: `{"s":1}` becomes
    // `{"s":1,"rsn":"…"}`, and `{}` gets no comma.
    const std::string sections = body.size() > 2 ? body.substr(1, body.size() - 2) + "," : "";
    return "{" + sections + R"("rsn":")" + token + "\"}";
}

// The log gets the body while it can still be read. The mode is read once, so that the token and
// the body follow the same one. The token has to be in before `encryptData`, which hides the whole
// body.
static HttpNet::Question forGame(HttpNet::Question question) {
    zz("send", question.body);
    const std::int64_t mode = sc::system().mse.s;
    question.address = gameAddress();
    question.body = stamped(question.body, mode);
    if (mode > 0) question.body = encryptData(question.body, mode);
    return question;
}

void HttpNet::play(const std::string& body, const cs::Server::Answer& answer, bool isWaiting) {
    load(forGame({.body = body, .answer = answer, .isWaiting = isWaiting}));
}

void HttpNet::playQuietly(const std::string& body, const cs::Server::Answer& answer) {
    load(forGame({.body = body, .answer = answer, .isWaiting = false, .isQuiet = true}));
}

void HttpNet::load(const Question& question) {
    const auto sign = question.isWaiting ? std::make_shared<WaitingSign>() : nullptr;
    const auto receive = [this, question, sign](const engine::HttpAnswer& reply) {
        const bool isLost = reply.status != 200 || !isReply(reply.body);  // a hotel answers for the server with a page
        if (!isLost) {
            zz("server", reply.body);
            question.answer(reply.body);
        }
        constexpr int untilSeen = 300;  // he may just be tapping again what he had asked for before the line broke
        // Only a request that succeeds after a loss keeps its sign for these 300 milliseconds; the
        // delayed call holds the sign that long.
        if (sign && !isLost && question.failures > 0) delayCall([sign] { sign->end(); }, untilSeen);
        else if (sign) sign->end();
        if (!isLost) return;
        sornPrint("SornHttp load===>>>>fail " + toText(reply.status));
        if (question.isQuiet) return question.answer("");
        // The copy keeps its address, body and token, since `load` adds nothing to them; only the
        // count of failures grows.
        Question lost = question;
        ++lost.failures;
        fail(lost);
    };
    process().http->send({.address = question.address, .method = "POST", .body = question.body, .patience = patience()},
                         whileAlive(receive));
}
