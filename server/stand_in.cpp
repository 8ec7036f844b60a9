#include "server/stand_in.h"
#include "engine/codec.h"
#include "server/rules.h"
#include "server/unscramble.h"
#include "sornmvc/text.h"

namespace server {

constexpr int playersOfAServer = 1000000;  // the second player of server 3 has the uid 3000002

static std::string freshToken() {
    std::string token;
    for (int i = 0; i < 4; ++i) token += toText(engine::secureBetween(10000000, 99999999));
    return token;
}

/// What a player reads when the server says no.
static Json refusal(const std::string& reason) {
    Json reply;
    member(reply, "s") = number(0);
    member(member(member(member(reply, "a"), "system"), "errror"), "msg") = text(reason);
    return reply;
}

static std::string textIn(const Json& object, std::string_view name) {
    std::string value;
    if (const Json* found = object.find(name)) found->to(value);
    return value;
}

std::string Question::operator[](const std::string& name) const {
    const auto found = query.find(name);
    return found == query.end() ? "" : found->second;
}

StandIn::StandIn(std::filesystem::path folder)
    : now([] { return engine::Clock().second(); }),
      lasting_(!folder.empty()),
      files_({"server/replies", "res"}, std::move(folder)),
      accounts_(Json::parse(lasting_ ? files_.load("accounts.json").value_or("{}") : "{}").value_or(Json())) {}

std::string StandIn::answer(const Question& question) {
    const std::string& path = question.path;
    if (path == "/game") return play(question);
    if (path.ends_with("/fastLogin.php") || path.ends_with("/register.php")) return visitAccountCentre(question);
    if (path == "/api/front_log.php") {
        log("a client reports " + question["frontString"]);
        return "{}";
    }
    const Json entry = replies("entry");  // the gateway, the server list
    const Json* reply = entry.find(path);
    if (!reply) log("nobody lives at " + path);
    return reply ? write(fill(*reply, {Json(), Json(), now(), random})) : "{}";
}

// ---- the account centre

std::string StandIn::visitAccountCentre(const Question& question) {
    const std::string name = question["username"], digest = engine::md5(name + ":" + question["password"]);
    const bool isNew = question.path.ends_with("/register.php");
    const Json* known = accounts_.find(name);
    const bool fits = isNew ? !known && !name.empty() : known && textIn(*known, "digest") == digest;
    Json reply;
    member(reply, "status") = number(fits ? 0 : 1);
    member(reply, "msg") = text(fits ? "欢迎回来" : isNew ? "这个账号已经有人用了" : "账号或密码不对");
    if (!fits) return write(reply);

    Json& account = member(accounts_, name);
    member(account, "digest") = text(digest);
    member(account, "token") = text(freshToken());
    member(member(reply, "data"), "uid") = text(name);
    member(member(reply, "data"), "token") = *account.find("token");
    save("accounts.json", accounts_);
    return write(reply);
}

// ---- the game server

std::string StandIn::play(const Question& question) {
    const ScrambleTables tables(files_.read("muta/scramble").value_or(""));
    const auto body = unscramble(tables, question.body, question["token"], question["uid"]);
    const auto request = Json::parse(body.value_or(""));
    if (!request) log("a request that nobody can read");
    if (!request) return write(refusal("服务器没有听懂"));
    Json reply;
    for (std::size_t i = 0; i < request->names.size(); ++i) {
        const Json& section = request->items[i];
        for (std::size_t k = 0; k < section.names.size(); ++k)
            join(reply, act(question, request->names[i] + "." + section.names[k], section.items[k]));
    }
    return reply.names.empty() ? "{}" : write(reply);
}

Json StandIn::act(const Question& question, const std::string& action, const Json& request) {
    if (action == "login.loginAccount") return loginAccount(question, request);
    const std::string uid = question["uid"];
    std::size_t account = 0;
    fromText(uid, account);
    account = account % playersOfAServer - 1;
    if (account >= accounts_.items.size() || textIn(accounts_.items[account], "session") != question["token"])
        return refusal("请重新登录");

    Player& player = playerOf(uid);
    const Scope scope{request, player.state(), now(), random};
    const Rule rule = ruleOf(action);
    Json reply = rule ? rule(scope) : data(action, scope, player);
    player.take(reply);
    player.gain(reply);
    save("players/" + uid + ".json", player.state());
    return reply;
}

/// Whoever comes from a channel's own login is believed; a name of the account centre needs its token.
Json StandIn::loginAccount(const Question& question, const Json& request) {
    const std::string name = textIn(request, "openid");
    const Json* known = accounts_.find(name);
    const bool isOurs = known && known->find("digest");
    if (name.empty() || (isOurs && textIn(*known, "token") != textIn(request, "openkey"))) return refusal("请重新登录");
    Json& account = member(accounts_, name);
    member(account, "session") = text(freshToken());
    save("accounts.json", accounts_);

    std::int64_t server = 1;
    fromText(question["sevid"], server);
    Json reply;
    Json& login = member(member(member(reply, "a"), "loginMod"), "loginAccount");
    member(login, "uid") =
        number(static_cast<double>(server * playersOfAServer + (&account - accounts_.items.data()) + 1));
    member(login, "token") = *account.find("session");
    return reply;
}

Json StandIn::data(const std::string& action, const Scope& scope, Player& player) {
    const auto dot = action.find('.');
    const Json section = replies(action.substr(0, dot));
    const Json* entry = section.find(action.substr(dot + 1));
    if (!entry) log("server/replies has no " + action);
    if (!entry) return {};
    if (entry->kind == Json::Kind::list) entry = &entry->items.at(random.between(0, std::ssize(entry->items) - 1));
    Json filled = fill(*entry, scope), reply;
    if (numberIn(filled.find("unless")) != 0) {  // done before: he seems not to know
        const std::string name = action.substr(0, dot);
        if (const Json* known = player.state().find(name)) member(member(reply, "a"), name) = *known;
        return reply;
    }
    if (const Json* price = filled.find("pay"); price && !player.pay(*price, reply)) return refusal("不够");
    remove(filled, "unless");
    remove(filled, "pay");
    join(reply, filled);
    return reply;
}

// ---- what is kept

Json StandIn::replies(const std::string& section) const {
    std::string text = files_.read(section + ".json").value_or("{}");
    for (std::size_t at; (at = text.find("$address")) != text.npos;) text.replace(at, 8, address);
    const auto parsed = Json::parse(text);
    if (!parsed) log("server/replies/" + section + ".json is no JSON");
    return parsed.value_or(Json());
}

Player& StandIn::playerOf(const std::string& uid) {
    const auto [place, isNew] = players_.try_emplace(uid);
    if (!isNew) return place->second;
    if (const auto known = Json::parse(lasting_ ? files_.load("players/" + uid + ".json").value_or("") : ""))
        return place->second = Player(*known);
    Json request;
    member(request, "uid") = Json::parse(uid).value_or(Json());
    for (const auto& file : std::filesystem::directory_iterator("server/replies"))
        if (const Json section = replies(file.path().stem()); const Json* begin = section.find("newPlayer")) {
            Json reply;
            member(reply, "a") = fill(*begin, {request, place->second.state(), now(), random});
            place->second.take(reply);
        }
    return place->second;
}

void StandIn::save(const std::string& note, const Json& content) const {
    if (lasting_ && !files_.save(note, write(content))) log(note + " cannot be written");
}

}  // namespace server
