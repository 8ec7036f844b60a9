#include "start/http_net.h"
#include "engine/codec.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/system.h"
#include "sornmvc/config.h"
#include "sornmvc/debug.h"
#include "sornmvc/process.h"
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
    const std::string sections = body.size() > 2 ? body.substr(1, body.size() - 2) + "," : "";
    return "{" + sections + R"("rsn":")" + token + "\"}";
}

void HttpNet::play(const std::string& body, const cs::Server::Answer& answer) {
    zz("send", body);
    const std::int64_t mode = sc::system().mse.s;
    const std::string plain = stamped(body, mode);
    load(gameAddress(), mode > 0 ? encryptData(plain, mode) : plain, answer);
}

void HttpNet::load(const std::string& address, const std::string& body, const cs::Server::Answer& answer) {
    const auto receive = [this, address, body, answer](const engine::HttpAnswer& reply) {
        const bool isLost = reply.status != 200 || !isReply(reply.body);  // a hotel answers for the server with a page
        if (!isLost) zz("server", reply.body);
        answer(isLost ? "" : reply.body);
        if (!isLost) return;
        sornPrint("SornHttp load===>>>>fail " + toText(reply.status));
        fail([this, address, body, answer] { load(address, body, answer); });
    };
    process().http->send({.address = address, .method = "POST", .body = body, .patience = patience()},
                         whileAlive(receive));
}
