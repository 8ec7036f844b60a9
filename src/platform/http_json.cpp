/*
 * Sends GET and POST requests and hands the parsed body to the caller; both public functions only
 * fill in the request and leave the rest to `load`.
 */
#include "platform/http_json.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"
#include "sornmvc/session.h"

static void load(engine::HttpRequest request, JsonCall success, std::function<void()> error) {
    request.patience = patience();
    const auto receive = [success = std::move(success), error = std::move(error)](const engine::HttpAnswer& answer) {
        // An empty body counts as no answer and goes to `error`. A body that is no JSON still
        // calls `success`, which must therefore test its reply.
        if (!answer.body.empty()) success(Json::parse(answer.body));
        else if (error) error();
        else sornPrint("response is nil");
    };
    process().http->send(request, session().whileAlive(receive));
}

void httpGetJson(const std::string& address, JsonCall success, std::function<void()> error) {
    load({.address = address}, std::move(success), std::move(error));
}

void httpPostJson(const std::string& address, const std::string& body, JsonCall success, std::function<void()> error) {
    load({.address = address, .method = "POST", .body = body}, std::move(success), std::move(error));
}
