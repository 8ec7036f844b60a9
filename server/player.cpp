/*
 * Carries out what a rule asks for one player: reading and changing his state, paying, giving,
 * sending letters and answering further actions. A Player keeps only the request and the reply's
 * state himself; the rest lies in the store, and the book says which counters, givers, listeners
 * and replies apply. Changes are made at once, and a refusal is thrown, so that serve can roll the
 * store back. Payments and gains are told through did, whose listeners may change the player
 * again.
 */
#include "server/player.h"
#include "conf/item.h"
#include "server/book.h"
#include "server/fill.h"
#include "server/kit.h"
#include "server/store.h"
#include "sornmvc/format.h"
#include "wire/request.h"

namespace server {

void refuse(const std::string& reason, Id state) { throw Refusal{reason, state}; }
void refuseWithCode(Id code, const std::string& reason) { throw Refusal{.reason = reason, .code = code}; }

Spot Player::operator[](const std::string& path) const { return Spot(store_, {})[path]; }
Spot Player::notes(const std::string& path) const { return (*this)[notesSection][path]; }
bool Player::isVeteran() const { return notes("isVeteran") == 1; }

// ---- what he owns

Spot Player::counterOf(Id item, Id kind) const {
    constexpr const char* resources[] = {"cash", "coin", "food", "army", "exp"};
    // The book's own counters come first, even for ids that have a place below.
    if (const auto found = book_.counters.find({kind, item}); found != book_.counters.end())
        return (*this)[found->second];
    // The ids from gold to merit must run on without a gap in the order of the list: gold is
    // "cash", gold + 1 is "coin".
    if (kind == reward::item && item >= gold && item <= merit) return user()[resources[item - gold]];
    if (kind == reward::resource) return notes("counters").row(item)["count"];
    return (*this)["item.itemList"].row(item)["count"];
}

Id Player::owned(Id item, Id kind) const {
    const Spot counter = counterOf(item, kind);
    const bool isInBag = kind != reward::resource && item > merit && !book_.counters.contains({kind, item});
    // Without the look at the row, a thing that he does not have would count as 1.
    return isInBag && !(*this)["item.itemList"].row(item) ? 0 : Id(counter);  // a row's default count is 1
}

[[noreturn]] static void refuseForLackOf(Id item, const std::string& more) {
    constexpr Id lackOfResource = 10000;  // and its id
    refuseWithCode(lackOfResource + item, conf().item[item].name + "不足" + more);
}

void refuseForLackOf(Id item, Id price) {
    refuseForLackOf(item, "，需要" + parseNumIn("zh-cn", static_cast<double>(price)));
}

void Player::pay(const Items& price) {
    for (const auto& [id, count, kind] : price) {
        if (count < 0) refuse("数量不对");
        if (count == 0) continue;
        // Asked anew for each line, so a thing named twice must suffice for both: of 5, a price of
        // 3 and 3 takes 3 and then refuses. Only the rollback in serve returns the first 3.
        const Id has = owned(id, kind);
        if (has < count && kind == reward::resource) refuse(conf().enumItem[id].name + "不足");
        if (has < count) refuseForLackOf(id, "");
        counterOf(id, kind).take(count);
        if (kind != reward::resource) did("paid." + toText(id), count);
    }
}

/// All others are gains of somebody.
static bool isStored(Id kind) { return kind <= reward::resource || kind == reward::title || kind == reward::eventItem; }

bool Player::hasAtHome(const Item& person) const {
    return (person.kind == reward::servant && (*this)["hero.heroList"].row(person.id)) ||
           (person.kind == reward::wife && (*this)["wife.wifeList"].row(person.id));
}

Item greetingFrom(const Item& person) { return person.kind == reward::wife ? Item{106, 5} : Item{78, 4}; }

/// As they arrive.
static Items withGreetings(const Player& player, Items rewards) {
    for (Item& item : rewards)
        if (player.hasAtHome(item)) item = greetingFrom(item);
    return rewards;
}

void Player::give(const Items& rewards) {
    for (const Item& item : withGreetings(*this, rewards)) {
        const auto [id, count, kind] = item;
        const bool isCounted = book_.counters.contains({kind, id});
        // A counter in the book goes before a giver, and a kind with neither is kept only if
        // isStored knows it. The sum starts from owned, not from the counter, so 3 of a new thing
        // make 3 and not 4.
        if (const auto own = book_.givers.find(kind); !isCounted && own != book_.givers.end()) own->second(*this, item);
        else if (isCounted || isStored(kind)) counterOf(id, kind) = owned(id, kind) + count;
        if (kind == reward::item) did("gained." + toText(id), count);
    }
}

void Player::grant(const Items& rewards) {
    // Greetings are settled before give: afterwards a newcomer would be at home already, and the
    // window would show a greeting in his place.
    const Items gains = withGreetings(*this, rewards);
    give(gains);
    const Spot shown = (*this)["msgwin.items"];
    for (const Item& item : gains) shown.append(valueOf(item));
}

void Player::post(const std::string& title, const std::string& words, const Items& gifts) {
    const Spot mails = (*this)["mail.mailList"];
    mails.append({{"id", mails.nextId()},
                  {"mtype", 1},
                  {"fts", now()},
                  {"mtitle", title},
                  {"mcontent", words},
                  {"items", gifts.value()}});
    constexpr Id most = 100;
    while (mails.size() > most) {
        // Copied before the row goes, since the gifts of a letter without rts are still to be
        // given.
        const Value oldest = mails.at(0).value();
        mails.at(0).remove();
        if (!oldest.whole("rts")) give(oldest["items"]);  // he loses nothing by it
    }
}

// ---- deeds

void Player::did(const std::string& deed, Id count) {
    // While addShares makes the player, what the shares give him is no deed.
    if (notes("isBeingMade") == 1) return;
    const auto [first, last] = book_.listeners.equal_range(deed);
    for (auto listener = first; listener != last; ++listener) listener->second(*this, count);
}

/// A fixed reply is taken as the client takes it; its rewards are granted.
static void take(Player& player, const Value& reply) {
    const Value replaced = reply["a"];
    for (const std::string& section : replaced.names) {
        const Value fields = replaced[section];
        for (const std::string& name : fields.names)
            if (section == "msgwin" && name == "items") player.grant(fields[name]);
            else player[section][name] = fields[name];
    }
    player[""].update(reply["u"]);
    if (reply.find("s")) player.state = reply.whole("s");
}

void Player::perform(const std::string& action, const Value& values) {
    const Value outer = std::exchange(request, values);
    // Set aside so that the check below sees only what this action pays; the last lines give it
    // back to an outer action.
    const bool hadPaid = std::exchange(store_.hasPaid, false);
    const auto fixed = book_.replies.find(action);
    const auto rule = book_.rules.find(action);
    if (fixed != book_.replies.end()) {
        const Json& reply = fixed->second;
        take(*this, fill(reply.list().empty() ? reply : pick(reply.items), *this, store_.complain));
    }
    // The rule runs after a fixed reply to the same action and finds its changes made.
    if (rule != book_.rules.end()) rule->second(*this);
    else if (fixed == book_.replies.end()) store_.complain("the stand-in has no answer to " + action);
    // Unlike the request, state is not set aside: an inner action that leaves another one here
    // keeps the outer action from being told as well.
    if (state == 1) {
        did(action);
        did("anything");
    }
    if (store_.hasPaid && cs::isQuestion(action))
        store_.complain(action + " costs, and by its `?` in requests.wire the client may ask it again by itself");
    store_.hasPaid |= hadPaid;
    request = outer;
}

// ---- the world

Id Player::now() const { return store_.now; }
Id Player::today() const { return store_.today; }

Id Player::switchOf(const std::string& name) const {
    const Value own = notes("switches");
    return own.find(name) ? own.whole(name) : book_.switches.whole(name);
}

void Player::setSwitch(const std::string& name, const Value& value) {
    // Noted first, because the list for the client is built anew from the notes.
    notes("switches")[name] = value;
    (*this)["derail.list.switch"] = book_.switchesWith(notes("switches"));
}

Spot Player::activity(Id id) const { return (*this)["huodonglist.all"].row(id); }
Spot Player::round(Id activity) const { return notes("activity.round" + toText(activity)); }
Value Player::info(Id activity) const { return this->activity(activity).value().loose(); }

Value Player::data(const std::string& name) const {
    if (!book_.data.find(name)) store_.complain("server/replies has no data " + name);
    // fill wants a player that it may change. The copy shares the store and the dice with this
    // one.
    Player same = *this;
    return fill(book_.data[name], same, store_.complain);
}

}  // namespace server
