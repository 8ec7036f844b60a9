/*
 * Works out what the expressions of a record stand for at one moment, and whether its guards hold.
 * A term starts as a fixed text, a word of the table, a field of the channel or a field of the
 * answer; its changes then run over it, and the terms are joined. Unset values and empty texts are
 * different things on this way, because the changes treat them differently. Names must have passed
 * `isWord` and `isFilter` before, as the lookups use what they find without a test.
 */
#include "platform/moment.h"
#include <algorithm>
#include <cmath>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/codec.h"
#include "platform/game_facts.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sc/player.h"
#include "sc/union.h"
#include "sc/welfare.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"

namespace channels {

// ---- the answer

Moment Moment::withAnswer(const NativeAnswer& given, std::string_view sign) const {
    Moment next = *this;
    // An answer has come, so whatever runs with this moment must no longer report that none will.
    next.giveUp = [] {};
    next.answer = given;
    // Taken before the cut, so it keeps the full text: "1#ab" with the sign "#" stays whole here,
    // while the fields become "1" and "ab".
    next.wholeAnswer = textOf(next.field(1));
    if (sign.empty()) return next;
    next.answer.clear();
    for (std::string& piece : cutAt(next.wholeAnswer, sign)) next.answer.push_back(textValue(std::move(piece)));
    return next;
}

Json Moment::field(std::size_t number) const {
    // Without the first test, number 0 would pass the second one and the subtraction would wrap
    // round to a huge index.
    return number >= 1 && number <= answer.size() ? answer[number - 1] : Json();
}

bool Moment::isOk() const { return field(1).text == "success" || field(1).number != 0; }

void Moment::tipOfSdk() const {
    if (const std::string text = textOf(field(2)); !text.empty()) tip(text);
}

// ---- the words

using Text = std::optional<std::string>;  // none: unset
using At = const Moment&;

static const wire::UserInfo& user() { return sc::user().user; }
static bool hasRole() { return user().uid != 0; }
// Without a role this is an empty text and not none, so `valueOfWord` makes a text value of it
// instead of an unset one.
static Text ofRole(const std::string& text) { return hasRole() ? text : ""; }
// Made for guards without a list: they hold for a text that is not empty, so "1" passes and ""
// fails.
static Text truth(bool isSo) { return isSo ? "1" : ""; }

Text storeProduct(std::int64_t tier) {
    const Texts& products = platform().settings.cfgPriceAppstore;
    // Tiers count from 1. With three products tier 2 gives the second, while 0 and 4 give none.
    return tier >= 1 && tier <= std::ssize(products) ? Text(products[tier - 1]) : std::nullopt;
}

static Text placeOfPrice(At moment) {
    // The result is the place, from 1, of the order's money in the first guard list that contains
    // it. The comparison is by text, and what the guard itself tests plays no part: money that
    // stands second in a list gives "2".
    for (const Guard& guard : moment.line->guards)
        if (const auto found = std::ranges::find(guard.oneOf, toText(moment.order.money)); found != guard.oneOf.end())
            return toText(found - guard.oneOf.begin() + 1);
    return std::nullopt;
}

static Text rank(At) {
    // A level below 1 is looked up as level 1.
    const auto* office = conf().officer.find(std::max<Id>(user().level, 1));
    return ofRole(office ? std::string(office->name) : "");
}

/// The state also holds a union that he has only searched for.
static Text unionName(At) {
    const auto& club = sc::club();
    // Without the test for a cid above 0, two zeros would pass for a union of his.
    const bool isHis = club.memberInfo.cid > 0 && club.memberInfo.cid == club.clubInfo.id;
    return ofRole(isHis ? club.clubInfo.name : lang("common.no"));
}

static Text pageHost(At moment) {
    const std::string& operation = moment.line->operation;
    // An operation "open forum" reads the setting "pageHost.forum". Without a blank `find` gives
    // npos, and npos + 1 is 0, so the whole operation is the name. If that setting is empty, the
    // common "pageHost" takes over.
    const std::string own = setting("pageHost." + operation.substr(operation.find(' ') + 1));
    return own.empty() ? setting("pageHost") : own;
}

// The member is a template argument, so each field gets a plain function whose address fits into
// the constant table below.
template <auto Number> static Text ofPlayer(At) { return ofRole(toText(user().*Number)); }
template <auto Member> static Text ofServer(At) { return serverinfo().*Member; }
template <auto Member> static Text ofBuild(At) { return platform().settings.*Member; }

// The words that a record may use, each with the function that reads it when a line runs. None of
// the functions may capture anything, as the table holds plain pointers. `fen` and `jiao` round
// instead of cutting: in doubles 0.29 * 100 comes out just below 29, and cutting would lose one.
static constexpr struct Word {
    std::string_view name;
    Text (*value)(At);
} words[] = {
    {"orderId", [](At now) -> Text { return now.order.id; }},
    {"money", [](At now) -> Text { return toText(now.order.money); }},
    {"fen", [](At now) -> Text { return toText(std::llround(now.order.money * 100)); }},
    {"jiao", [](At now) -> Text { return toText(std::llround(now.order.money * 10)); }},
    {"diamond", [](At now) -> Text { return toText(now.order.diamond); }},
    {"productName", [](At now) -> Text { return now.order.product; }},
    {"dc", [](At now) -> Text { return toText(now.order.chargeIndex); }},
    {"productId", [](At now) { return storeProduct(now.order.chargeIndex); }},
    {"place", placeOfPrice},
    {"notifyUrl", [](At now) -> Text { return now.notifyUrl; }},
    {"data", [](At now) -> Text { return textOf(now.data); }},

    {"roleId", ofPlayer<&wire::UserInfo::uid>},
    {"roleName", [](At) { return ofRole(user().name); }},
    {"roleLevel", ofPlayer<&wire::UserInfo::level>},
    {"levelBefore", [](At) { return ofRole(toText(user().level - 1)); }},
    {"vip", ofPlayer<&wire::UserInfo::vip>},
    {"cash", ofPlayer<&wire::UserInfo::cash>},
    {"coin", ofPlayer<&wire::UserInfo::coin>},
    {"sex", ofPlayer<&wire::UserInfo::sex>},
    {"step", ofPlayer<&wire::UserInfo::step>},
    {"regtime", ofPlayer<&wire::UserInfo::regtime>},
    {"entryMark", [](At) { return ofRole(toText(user().step <= 0 ? user().step : user().regtime)); }},
    {"job", ofPlayer<&wire::UserInfo::job>},
    {"cashbuy", ofPlayer<&wire::UserInfo::cashbuy>},
    {"bmap", ofPlayer<&wire::UserInfo::bmap>},
    {"mmap", ofPlayer<&wire::UserInfo::mmap>},
    {"smap", ofPlayer<&wire::UserInfo::smap>},
    {"gnew", [](At) { return ofRole(toText(sc::user().guide.gnew)); }},
    {"rank", rank},
    {"union", unionName},
    {"taskId", [](At) { return ofRole(toText(sc::task().tmain.id)); }},

    {"serverId", ofServer<&ServerInfo::id>},
    {"serverName", ofServer<&ServerInfo::name>},
    {"ver", ofServer<&ServerInfo::ver>},
    {"backurl", ofServer<&ServerInfo::backurl>},
    {"num1", ofServer<&ServerInfo::parm1>},
    {"pftoken", ofServer<&ServerInfo::pftoken>},
    {"useraccount", ofServer<&ServerInfo::useraccount>},

    {"platform", [](At) -> Text { return platform().platformType; }},
    {"appid", ofBuild<&ChannelSettings::pelmorAppid>},
    {"avmp", ofBuild<&ChannelSettings::avmp>},
    {"other", ofBuild<&ChannelSettings::other>},
    {"payState", ofBuild<&ChannelSettings::payState>},
    {"noGameLogin", ofBuild<&ChannelSettings::noGameLogin>},
    {"appHide", [](At) -> Text { return config().appHide; }},
    {"rechargeUrl", ofBuild<&ChannelSettings::rechargeUrl>},
    {"isThirdPay", [](At) -> Text { return channel().isThirdPay; }},
    {"gonghui", [](At) -> Text { return setting("gonghui"); }},
    {"prepayUrl", [](At) -> Text { return setting("prepayUrl"); }},
    {"pageHost", pageHost},

    {"action", [](At now) -> Text { return now.action; }},
    {"type", [](At now) -> Text { return now.type; }},
    {"now", [](At) -> Text { return toText(process().clock.second()); }},
    {"title", [](At) { return truth(gameFacts().isOnTitle()); }},
    {"norole", [](At) { return truth(!hasRole()); }},
    {"ok", [](At now) { return truth(now.isOk()); }},
    {"answer", [](At now) -> Text { return textOf(now.field(1)); }},
    {"text", [](At now) -> Text { return now.wholeAnswer; }},
};

static constexpr std::string_view inData = "data.";

bool isWord(std::string_view name) {
    // Behind "data." any name is accepted, since what a reply holds is known only when it has
    // come.
    return name.starts_with(inData) || std::ranges::count(words, name, &Word::name) > 0;
}

static Json valueOfWord(std::string_view name, At moment) {
    if (name.starts_with(inData)) return textValue(textIn(moment.data, name.substr(inData.size())));
    // The result of `find` is used at once, so an unknown name would read behind the table.
    const Text text = std::ranges::find(words, name, &Word::name)->value(moment);
    return text ? textValue(*text) : Json();
}

// ---- the filters

static std::string withoutBlanks(std::string_view text) {
    std::string rest(text);
    std::erase(rest, ' ');
    return rest;
}

static std::string lastSixBytes(std::string_view text) {
    // A text of up to six bytes stays whole. A longer one may be cut inside a UTF-8 character,
    // whose remaining bytes are then dropped: "aébcdef" has eight bytes, the last six begin with
    // the second byte of é, and "bcdef" is left.
    text.remove_prefix(text.size() - std::min<std::size_t>(text.size(), 6));
    while (!text.empty() && (text[0] & 0xC0) == 0x80) text.remove_prefix(1);  // the rest of a character
    return std::string(text);
}

// What a record may apply to a value by name. `unbase64` turns a text that can't be decoded into
// an empty one.
static constexpr struct Filter {
    std::string_view name;
    std::string (*apply)(std::string_view);
} filters[] = {
    {"noBlanks", withoutBlanks},
    {"base64", engine::toBase64},
    {"unbase64", [](std::string_view text) { return engine::fromBase64(text).value_or(""); }},
    {"encoded", engine::percentEncode},
    {"last6", lastSixBytes},
};

bool isFilter(std::string_view name) { return std::ranges::count(filters, name, &Filter::name) > 0; }

static Json changed(const Json& value, const Expression::Change& change) {
    const std::string text = textOf(value);
    // The sign | replaces only an unset value; an empty text that is set stays.
    if (change.sign == '|') return textValue(isSet(value) ? text : change.text);
    if (change.sign == '?') {
        std::int64_t least = 0;
        // The sign ? replaces an empty text, and also "0" if the substitute is a number itself. So
        // "0" becomes "5" with the substitute 5, but stays "0" with the substitute "none".
        return textValue(text.empty() || (text == "0" && fromText(change.text, least)) ? change.text : text);
    }
    // An unset value skips the filter, so a | further on can still replace it.
    return isSet(value) ? textValue(std::ranges::find(filters, change.text, &Filter::name)->apply(text)) : value;
}

// ---- together

static Json evaluate(const Expression::Term& term, At moment) {
    using Kind = Expression::Term::Kind;
    Json value;
    if (term.kind == Kind::text) value = textValue(term.text);
    if (term.kind == Kind::word) value = valueOfWord(term.text, moment);
    if (term.kind == Kind::field) value = channel().field(term.text);
    if (term.kind == Kind::answer) value = moment.field(std::stoul(term.text));
    // Changes run from left to right, each on the result of the one before, so their order in the
    // record matters.
    for (const auto& change : term.changes) value = changed(value, change);
    return value;
}

Json evaluate(const Expression& expression, At moment) {
    // An expression needs at least one term, or `at` throws. A single term keeps its kind, also
    // unset; as soon as a second one is joined, the result is a text.
    Json value = evaluate(expression.terms.at(0), moment);
    for (const auto& term : std::span(expression.terms).subspan(1))
        value = textValue(textOf(value) + textOf(evaluate(term, moment)));
    if (!expression.isNumber) return value;
    double number = 0;
    // A text that is no finite number gives an unset value, not 0.
    return fromText(textOf(value), number) && std::isfinite(number) ? numberValue(number) : Json();
}

std::string textFor(const Expression& value, At moment) { return textOf(evaluate(value, moment)); }

bool holds(const Guard& guard, At moment) {
    const std::string text = textFor(guard.value, moment);
    // Without a list any text will do that is not empty; with one the text must equal an entry
    // exactly.
    return guard.oneOf.empty() ? !text.empty() : std::ranges::count(guard.oneOf, text) > 0;
}

}  // namespace channels
