#include "server/stand_in.h"
#include <algorithm>
#include <utility>
#include "engine/codec.h"
#include "engine/folders.h"
#include "engine/notes.h"
#include "server/book.h"
#include "server/fill.h"
#include "server/game.h"
#include "server/unscramble.h"
#include "sornmvc/text.h"

namespace server {

constexpr Id mostServers = 999, newcomersServer = 1, veteransServer = 2;
constexpr const char* everybody = "1";  // whom a channel without names sends

static std::string freshToken() {
    std::string token;
    for (int i = 0; i < 4; ++i) token += toText(engine::secureBetween(10000000, 99999999));
    return token;
}

/// What a player reads when the server says no.
static Json refusal(const std::string& reason, Id code = 0) {
    return Value{{"s", 0}, {"a", {{"system", {{"errror", {{"msg", reason}, {"type", code}}}}}}}};
}

static std::string textIn(const Json& object, std::string_view name) { return textIn(object.find(name)); }

static std::string digestOf(const std::string& name, const std::string& digestOfPassword) {
    return engine::md5(name + ":" + digestOfPassword);
}

static Id numberOf(const std::string& uid) {
    Id number = 0;
    fromText(uid, number);
    return number;
}

std::string Question::operator[](const std::string& name) const {
    const auto found = query.find(name);
    return found == query.end() ? "" : found->second;
}

StandIn::StandIn(std::filesystem::path folder)
    : now([] { return engine::Clock().second(); }),
      dateOf([](std::int64_t second) { return engine::Clock().dateOf(second); }),
      lasting_(!folder.empty()),
      files_({engine::packagedFolder() / "res"}, std::move(folder)),
      accounts_(load("accounts.json")) {
    // A player's number is the place of his account: without the accounts the next newcomer would get his game.
    if (lasting_ && accounts_.names.empty() && files_.hasNote("players")) engine::putAside(files_, "players");
}

/// A fault in a rule ends its request, not the game of everybody.
std::string StandIn::answer(const Question& question) try {
    saveLate();
    const std::string& path = question.path;
    if (path == "/game") return play(question);
    if (path.ends_with("/fastLogin.php") || path.ends_with("/register.php")) return visitAccountCentre(question);
    if (path == "/api/front_log.php") {
        log("a client reports " + question["frontString"]);
        return "{}";
    }
    if (path == "/api/appstore_log.php" || path.starts_with("/pages/")) return "{}";
    return path.starts_with("/pay/") ? visitTill(question) : showPage(path);
} catch (const std::exception& error) {
    log(actionOf(question) + " ends early: " + error.what());
    return write(refusal("衙门出了差错，请稍后再试"));
}

/// The gateway, the server list.
std::string StandIn::showPage(const std::string& path) {
    const Book& book = Book::get();
    const auto page = book.pages.find(path);
    if (page == book.pages.end()) {
        log("nobody lives at " + path);
        return "{}";
    }
    Store nobody;
    prepare(nobody);
    Player visitor(nobody, book, random);
    visitor.request = {
        {"serverList", address + "/serverlist.php"}, {"game", address + "/game"}, {"switches", book.switchesWith({})}};
    return write(fill(page->second, visitor, log));
}

// ---- the account centre

std::string StandIn::visitAccountCentre(const Question& question) {
    const std::string name = question["username"], digest = digestOf(name, engine::md5(question["password"]));
    const bool isNew = question.path.ends_with("/register.php");
    const Json* known = accounts_.find(name);
    const bool isHis = known && textIn(*known, "digest") == digest;  // he also registers twice if he missed the answer
    const bool isName = !name.empty() && name != everybody && engine::toUtf8(name) == name;
    const bool fits = isHis || (isNew && !known && isName);
    Json reply;
    member(reply, "status") = number(fits ? 0 : 1);
    const char* no = !isNew ? "账号或密码不对" : isName ? "这个账号已经有人用了" : "请换一个账号名";
    member(reply, "msg") = text(!fits ? no : known ? "欢迎回来" : "欢迎来到大晏朝");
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

std::optional<Json> StandIn::read(const Question& question) const {
    static const ScrambleTables tables(files_.read("muta/scramble").value_or(""));
    return Json::parse(unscramble(tables, question.body, question["token"], question["uid"]).value_or(""));
}

/// With the uids that the rules know.
static Json translated(Json request, Id uid) {
    exchangeStrangers(request, uid / uidsAServer, veteransServer);
    return request;
}

static void performAll(Player& player, const Json& request) {
    for (std::size_t i = 0; i < request.names.size(); ++i) {
        const Json& section = request.items[i];
        for (std::size_t k = 0; k < section.names.size(); ++k)
            player.perform(request.names[i] + "." + section.names[k], section.items[k]);
    }
}

std::string StandIn::play(const Question& question) {
    const auto request = read(question);
    if (!request) {
        log("a request that nobody can read");
        return write(refusal("衙门没有听懂"));
    }
    if (std::ranges::none_of(request->items, &Json::isContainer)) return "{}";  // only the time token
    const Value login = Value(*request)["login"];
    if (login.find("loginAccount")) return write(loginAccount(question["sevid"], login["loginAccount"]));

    const Id uid = numberOf(question["uid"]);
    if (hasEntered(uid, question["token"])) return performOnce(uid, *request);
    constexpr Id loginIsOver = 401;  // the client leads to the title screen
    if (login.names.empty()) return write(refusal("这个账号已在别处登录，请重新登录", loginIsOver));
    Store nobody;  // the title screen asks before anybody has entered
    prepare(nobody);
    return write(
        serve(nobody, random, [&](Player& visitor) { visitor.perform("login." + login.names[0], login.items[0]); }));
}

/// The answers to his requests by their marks, the newest last: the very last one, all that have changed something, and
/// those for which he has paid, which no others push out.
static Json& answersOf(Store& store) { return member(member(store.state, notesSection), "answers"); }
static Json& lastAnswerOf(Store& store) { return member(member(store.state, notesSection), "lastAnswer"); }
static Json& paidAnswersOf(Store& store) { return member(member(store.state, notesSection), "paidAnswers"); }

static void remember(Store& store, const std::string& mark, const std::string& answer) {
    constexpr std::size_t most = 100000, longest = 20000;  // bytes
    lastAnswerOf(store) = Json();
    member(lastAnswerOf(store), mark) = text(answer);
    if (!store.hasPaid && (!store.hasWritten || answer.size() > longest)) return;
    Json& answers = store.hasPaid ? paidAnswersOf(store) : answersOf(store);
    member(answers, mark) = text(answer);
    std::size_t all = 0;
    for (const Json& kept : answers.items) all += kept.text.size();
    while (all > most && answers.names.size() > 1) {  // the newest stays: that of a new day is long
        all -= answers.items.front().text.size();
        remove(answers, std::string(answers.names.front()));
    }
}

/// Who has lost the answer asks again in the same words, and gets the same: else one tap would buy two things. He may
/// do so after our restart, and when his clocks have asked for many other things.
std::string StandIn::performOnce(Id uid, const Json& request) {
    const std::string mark = textIn(request, "rsn");
    const bool isOnlyOne = mark.find('~') != mark.npos;  // without its random part all of a second have the same
    for (auto* const answers : {lastAnswerOf, answersOf, paidAnswersOf})
        if (const Json* known = isOnlyOne ? answers(storeOf(uid)).find(mark) : nullptr) return known->text;
    return work(
        uid, [&](Player& player) { performAll(player, translated(request, uid)); }, isOnlyOne ? mark : "");
}

bool StandIn::hasEntered(Id uid, const std::string& token) const {
    const Id account = uid % uidsAServer - 1;
    if (uid < uidsAServer || uid / uidsAServer > mostServers) return false;
    if (account < 0 || account >= std::ssize(accounts_.items)) return false;
    return !token.empty() && textIn(accounts_.items[account], "session") == token;
}

/// Four channels call everybody the same, and only the token tells who he is.
std::string StandIn::accountOf(const Json& login) {
    const std::string name = textIn(login, "openid");
    const Json* known = accounts_.find(name);
    if (name != everybody || (known && known->find("digest"))) return name;
    const std::string own = name + " " + textIn(login, "openkey");
    // Earlier all of them had one game. It stays with the first who comes back.
    if (known && !accounts_.find(own)) *std::ranges::find(accounts_.names, name) = own;
    return own;
}

/// Whoever comes from a channel's own login is believed; a name of the account centre needs its token, or one
/// made of its password. With such a one an unknown name becomes an account: a guest.
Json StandIn::loginAccount(const std::string& server, const Json& request) {
    const std::string name = accountOf(request);
    const Json* known = accounts_.find(name);
    const bool isOurs = known && known->find("digest");
    const std::string digest = hasOwnToken(request) ? digestOf(name, textIn(request, "parm1")) : "";
    const std::string token = textIn(request, "openkey");
    const bool isProved =
        isOurs && (textIn(*known, "digest") == digest || (!token.empty() && textIn(*known, "token") == token));
    if (name.empty() || (isOurs && !isProved)) return refusal("请重新登录");
    Id serverId = newcomersServer;
    const bool isNumber = server.empty() || fromText(server, serverId);
    if (!isNumber || serverId < 1 || serverId > mostServers) return refusal("没有这个区服");
    Json& account = member(accounts_, name);
    if (!known && !digest.empty()) member(account, "digest") = text(digest);
    member(account, "session") = text(freshToken());
    save("accounts.json", accounts_);
    const Id uid = serverId * uidsAServer + (&account - accounts_.items.data()) + 1;
    const Value login{
        {"uid", uid},          {"token", textIn(account, "session")},        {"backurl", address + "/pay/back.php"},
        {"num1", toText(uid)}, {"pftoken", engine::toBase64("for " + name)}, {"gamename", "velk"},
        {"useraccount", name}};
    return Value{{"a", {{"loginMod", {{"loginAccount", login}}}}}};
}

static std::string noteOf(Id uid) { return "players/" + toText(uid) + ".json"; }

bool StandIn::knows(Id uid) const { return players_.contains(uid) || (lasting_ && files_.hasNote(noteOf(uid))); }

Store& StandIn::storeOf(Id uid) {
    const bool isNew = !players_.contains(uid);
    Json kept = isNew ? load(noteOf(uid)) : Json();
    Store& store = players_[uid];
    prepare(store);
    if (!isNew) return store;
    for (const std::string& fault : Book::get().faults) log(fault);
    store.state = std::move(kept);
    bringUp(store, uid, uid / uidsAServer == veteransServer);
    return store;
}

std::string StandIn::work(Id uid, const std::function<void(Player& player)>& work, const std::string& mark) {
    Store& store = storeOf(uid);
    Json reply = serve(store, random, [&](Player& player) {
        work(player);
        tellFullDisk(player);
    });
    exchangeStrangers(reply, veteransServer, uid / uidsAServer);
    const std::string answer = reply.names.empty() ? "{}" : write(reply);
    if (!mark.empty()) remember(store, mark, answer);
    save(noteOf(uid), store.state);
    return answer;
}

void StandIn::prepare(Store& store) const {
    store.now = now();
    const engine::Date date = dateOf(store.now);
    store.today = store.now - date.hour * hour - date.minute * minute - date.second;
    store.complain = log;
}

// ---- for tests and tools

static void give(const Spot& spot, const Json& value) {
    if (value.kind != Json::Kind::object) spot = value;
    for (std::size_t i = 0; i < value.names.size(); ++i) give(spot[value.names[i]], value.items[i]);
}

StandIn::Login StandIn::enter(const std::string& who) {
    if (who != "veteran" && who != "newcomer") log("the stand-in knows no player " + who + ", the newcomer enters");
    const std::string server = toText(who == "veteran" ? veteransServer : newcomersServer);
    const Value login = Value(loginAccount(server, Value{{"openid", "the " + who}}))["a"]["loginMod"]["loginAccount"];
    return {address + "/game", server, login.words("uid"), login.words("token")};
}

std::string StandIn::ask(const std::string& uid, const std::string& action, const Json& values) {
    const Id who = numberOf(uid);
    return work(who, [&](Player& player) { player.perform(action, translated(values, who)); });
}

const Json& StandIn::stateOf(const std::string& uid) const {
    static const Json nobody;
    const auto player = players_.find(numberOf(uid));
    return player == players_.end() ? nobody : player->second.state;
}

std::string StandIn::given(const std::string& uid, const std::string& path, const Json& value) {
    constexpr std::string_view switches = "switch.";
    return work(numberOf(uid), [&](Player& player) {
        const Json filled = fill(value, player, log);
        if (path.starts_with(switches)) return player.setSwitch(path.substr(switches.size()), filled);
        give(player[path], filled);
    });
}

std::string StandIn::actionOf(const Question& question) const {
    const auto request = question.path == "/game" ? read(question) : std::nullopt;
    for (std::size_t i = 0; request && i < request->names.size(); ++i)
        if (!request->items[i].names.empty()) return request->names[i] + "." + request->items[i].names[0];
    return question.path;
}

// ---- what is kept

/// Throws when a note is there but can't be opened now: to go on without it would overwrite it.
Json StandIn::load(const std::string& note) const {
    if (!lasting_ || !files_.hasNote(note)) return {};
    const auto text = files_.load(note);
    auto content = Json::parse(text.value_or(""));
    if (!text || (!content && !engine::putAside(files_, note))) throw std::runtime_error(note + " can't be opened");
    return std::move(content).value_or(Json());
}

void StandIn::save(const std::string& note, const Json& content) {
    if (!lasting_ || files_.save(note, write(content))) return;
    log(note + " can't be written now");
    late_[note] = &content;
    if (lateSince_ == 0) lateSince_ = now();
}

void StandIn::saveLate() {
    for (const auto& [note, content] : std::exchange(late_, {})) save(note, *content);
    if (late_.empty()) lateSince_ = 0;
}

/// In each reply: the client tells him once. A shortage that passes bothers nobody.
void StandIn::tellFullDisk(Player& player) const {
    constexpr Id code = 507, patience = 30;  // seconds
    const bool isStuck = lateSince_ != 0 && now() - lateSince_ >= patience;
    if (isStuck && !player["system.errror"]) player["system.errror"] = {{"type", code}};
}

}  // namespace server
