/*
 * Carries many requests at once on the caller's thread with curl's multi interface. Sending sets
 * up a transfer and queues it; the bytes move when the loop's step calls receive, which also takes
 * out what has ended and hands over the answers as events. The list of running transfers owns
 * them, and their addresses must not change, because curl holds pointers into them.
 */
#include "engine/http.h"
#include <curl/curl.h>
#include <algorithm>
#include <utility>

namespace engine {

struct Network::Transfer {
    HttpRequest request;  // the library reads the body from here
    Call call;
    HttpAnswer answer{};
    CURL* handle = curl_easy_init();

    Transfer(HttpRequest what, Call then) : request(std::move(what)), call(std::move(then)) {}
    Transfer(const Transfer&) = delete;
    ~Transfer() { curl_easy_cleanup(handle); }

    void prepare();
    static std::size_t take(const char* bytes, std::size_t, std::size_t count, void* transfer);
};

/// There no proxy stands in between, whatever the system says of others.
static bool isOwnMachine(std::string_view address) {
    const auto begin = address.find("//");
    const auto host = begin == address.npos ? address : address.substr(begin + 2);
    return host.starts_with("127.0.0.1") || host.starts_with("localhost");
}

void Network::Transfer::prepare() {
    // The option call takes variable arguments and can't convert them, so a number must already
    // have the type that curl expects: 1L, not 1.
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    constexpr double mostToConnect = 10, mostToWait = 3600;
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);       // else who gives up waits for the name server all the same
    set(CURLOPT_ACCEPT_ENCODING, "");  // all kinds of packing
    // An empty name switches the proxy off, even one set in the environment.
    if (isOwnMachine(request.address)) set(CURLOPT_PROXY, "");
    set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(std::min(request.patience, mostToConnect) * 1000));
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::min(request.patience, mostToWait) * 1000));
    set(CURLOPT_WRITEFUNCTION, &Transfer::take);
    set(CURLOPT_WRITEDATA, this);
    // Only a GET follows a redirect, and only to https. Other methods get the redirect itself as
    // their answer, so a body is not sent on to another place.
    if (request.method == "GET") {
        constexpr long mostMoves = 5;
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, mostMoves);
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    } else {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        set(CURLOPT_POSTFIELDS, request.body.data());
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
}

std::size_t Network::Transfer::take(const char* bytes, std::size_t, std::size_t count, void* transfer) {
    // 16 MiB, counted after unpacking, so a small packed answer can't fill the memory either.
    constexpr std::size_t most = 16 << 20;
    std::string& body = static_cast<Transfer*>(transfer)->answer.body;
    // Curl takes a count other than its own as a write error. The result is then not OK, and
    // receive empties the answer.
    if (body.size() + count > most) return 0;  // ends the transfer
    body.append(bytes, count);
    return count;
}

Network::Network(Loop& loop, std::string certificates)
    : loop_(loop), certificates_(std::move(certificates)), transfers_(curl_multi_init()) {}

Network::~Network() {
    // A handle has to leave the multi handle before it is cleaned up, and the multi handle goes
    // last.
    for (const auto& transfer : running_) curl_multi_remove_handle(transfers_, transfer->handle);
    running_.clear();
    curl_multi_cleanup(transfers_);
}

void Network::send(const HttpRequest& request, Call call) {
    const auto& transfer = running_.emplace_back(std::make_unique<Transfer>(request, std::move(call)));
    transfer->prepare();
    if (!certificates_.empty()) curl_easy_setopt(transfer->handle, CURLOPT_CAINFO, certificates_.c_str());
    // Nothing is sent yet: the next receive starts it.
    curl_multi_add_handle(transfers_, transfer->handle);
}

void Network::wait(double seconds) {
    // Returns early when a connection stirs, but moves no bytes of an answer; receive has to
    // follow.
    curl_multi_poll(transfers_, nullptr, 0, static_cast<int>(seconds * 1000), nullptr);
}

void Network::receive() {
    if (running_.empty()) return;
    int rest = 0;
    curl_multi_perform(transfers_, &rest);
    std::list<std::unique_ptr<Transfer>> ended;
    while (const CURLMsg* message = curl_multi_info_read(transfers_, &rest)) {
        const auto transfer =
            std::ranges::find(running_, message->easy_handle, [](const auto& t) { return t->handle; });
        long status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        // A 404 is a complete answer and keeps its status and body. A transfer that breaks off
        // after a 200 loses both, so half a body can't pass for a whole one.
        if (message->data.result == CURLE_OK) (*transfer)->answer.status = static_cast<int>(status);
        else (*transfer)->answer = {};
        curl_multi_remove_handle(transfers_, message->easy_handle);  // the message goes with it
        ended.splice(ended.end(), running_, transfer);
    }
    // Called after the loop above, when the ended transfers have left the list: a call may send a
    // new request without disturbing the search. They live until all calls are done.
    for (const auto& transfer : ended) loop_.event([&] { transfer->call(transfer->answer); });
}

}  // namespace engine
