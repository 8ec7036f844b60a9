/*
 * Lets the player use items, change name and portrait, make things from recipes, and hold and wear
 * titles. A use goes through `spend`, which checks the item and takes payment, and then turns the
 * item's description or configuration into rewards handed to `player.grant`. A new name or face is
 * written to the user record first and then carried by `showAnew` into the copies elsewhere in the
 * player's tree. Offers and titles live in that tree too and are renewed or ended when a new day
 * begins, while `init` ties all this to requests and rewards.
 */
#include "server/rules/bag.h"
#include "conf/item.h"
#include "server/rules/servant.h"
#include "server/rules/union.h"
#include "server/rules/wives.h"
#include "server/tree.h"

namespace server::bag {

// ---- items; what one does is read from its description: "打开可得银两1000", "使门客武力增加10点"

static Id amountOf(const row::Item& item) {
    const auto digits = item.explain.find_first_of("0123456789");
    return digits == std::string::npos ? 1 : std::stoll(item.explain.substr(digits));
}

/// Of so many boxes. Where chance decides, it does for each.
static Items contentsOf(Player& player, const row::Item& box, Id count) {
    // A fixed pack comes before the description, and the description before chance.
    if (!box.pack.empty()) return Items(box.pack).times(count);
    // Only the beginning is compared and the first fitting row wins, items before counters; mind
    // this when names begin alike. Three boxes with "打开可得银两1000" give 3000.
    const auto isNamed = [&](const auto& thing) { return box.explain.starts_with("打开可得" + thing.name); };
    for (const auto& item : conf().item.rows())
        if (isNamed(item)) return {{item.id, count * amountOf(box)}};
    for (const auto& counter : conf().enumItem.rows())
        if (isNamed(counter)) return {{counter.id, count * amountOf(box), reward::resource}};
    const List surprises = player.data("bag.surprises")[toText(box.id)].rows();
    if (surprises.empty()) refuse("这件道具不能这样用");  // a card that a dialog of its own uses
    Items found;
    for (Id i = 0; i < count; ++i) found.add(player.pick(surprises));
    return sumUp(found);
}

/// Takes as many of the item as the request says.
static const row::Item& spend(Player& player, std::string_view use) {
    const auto* item = conf().item.find(player.arg("id"));
    if (!item || item->use != use) refuse("这件道具不能这样用");
    if (player.arg("count") < 1) refuse("数量不对");
    player.pay(item->id, player.arg("count"));
    return *item;
}

// The id is the wife's, not an item's; the kind of reward tells them apart.
static Item pleasureOf(const Spot& wife, bool isIntimacy, Id amount) {
    return {wife["id"], amount, isIntimacy ? reward::intimacy : reward::charm};
}

/// Each of the gifts finds its own way.
static void pleaseAnybody(Player& player, bool isIntimacy, Id gifts) {
    Items pleasures;
    for (Id i = 0; i < gifts; ++i) pleasures.push_back(pleasureOf(wife::anyAtHome(player), isIntimacy, 1));
    player.grant(sumUp(pleasures));
}

// The sex follows from the portrait: 3002 is in the list and makes a woman, 3003 isn't and makes a
// man. A portrait already owned isn't added to the list twice.
void changeFace(Player& player, Id portrait) {
    constexpr Id man = 1, woman = 2, ofWomen[] = {3002, 3004, 3006, 3008, 3011, 3013, 3015, 3017};
    const Value face{{"sex", std::ranges::count(ofWomen, portrait) > 0 ? woman : man}, {"job", portrait}};
    const Spot owned = player["user.job"];
    player.user().update(face);
    if (!owned.find("job", portrait)) owned.append(face);
}

/// The uid of the person that a record is about; 0 if it names none.
static Id whoIsIn(const Json& record) {
    const Id uid = wholeIn(record.find("uid")), id = wholeIn(record.find("id"));
    return uid != 0 ? uid : id >= uidsAServer ? id : 0;
}

// The last two fields hold a person's name although their own names don't say so.
static bool holdsName(std::string_view field) {
    return field.find("name") != field.npos || field.find("Name") != field.npos || field == "finder" || field == "kill";
}

/// Where no uid says who is meant, his former name does. A union that is called like him keeps its name.
static void spread(const Value& own, const std::string& former, const Spot& place, const Json& known) {
    const Id who = whoIsIn(known);
    const bool isUnion = known.find("members") != nullptr;
    const auto rows = place.rows();
    for (std::size_t i = 0; i < known.items.size(); ++i) {
        const Json& part = known.items[i];
        const std::string field = known.names.empty() ? "" : known.names[i];
        const Spot inner = known.names.empty() ? rows[i] : place[field];
        // In a record about him, the fields called like those of `own` are replaced. A record
        // about somebody else is left alone, even if that person has the same name.
        const Json* now = who == own.whole("uid") ? own.find(field) : nullptr;
        if (who == 0 && !isUnion && holdsName(field) && part.text == former) now = own.find("name");
        // Each nested record decides for itself whom it is about; the answer for the outer one
        // isn't passed down.
        if (part.isContainer()) spread(own, former, inner, part);
        else if (now && write(*now) != write(part)) inner = Value(*now);  // what stays the same needn't travel
    }
}

/// Wherever he is told of, it is by the name and with the face that he has now.
static void showAnew(Player& player, const std::string& former) {
    const Spot user = player.user();
    // A copy, since the tree is written to during the walk. Taking "son" out of it only keeps the
    // walk away from there; the tree itself keeps its children.
    Json known = player[""].value();
    remove(known, "son");  // a child may be called like him
    spread({{"uid", user["uid"]}, {"name", user["name"]}, {"sex", user["sex"]}, {"job", user["job"]}}, former,
           player[""], known);
}

// The item is paid for before its kind is looked at. The knot gives intimacy and the dew charm.
static void useItem(Player& player) {
    constexpr Id knot = 106, dew = 107, firstDress = 801, lastDress = 808;
    const auto& item = spend(player, "item");
    const Id count = player.arg("count");
    if (item.id == knot || item.id == dew) {
        pleaseAnybody(player, item.id == knot, count);
    } else if (item.id >= firstPortrait) {
        changeFace(player, item.id);
        // The name is unchanged here, so it serves as the former one too, and only the face is
        // new.
        showAnew(player, player.user()["name"].text());
    } else if (item.id < firstDress || item.id > lastDress) {  // those are lent by the rules of skins
        player.grant(contentsOf(player, item, count));
    }
}

// With three items of "使门客武力增加10点" the amount is 30. Items of any form but "ep" give experience
// and are done; the others raise one attribute, or all four if `attr` is 5.
static void useForHero(Player& player) {
    constexpr Id allFour = 5, beforeForce = 23;  // the counters of the attributes follow each other
    const Id id = player.arg("heroid");
    const Spot taker = servant::servantOf(player, id);
    const auto& item = spend(player, "hero");
    const Id amount = amountOf(item) * player.arg("count");
    if (item.form != "ep")
        return player.grant({{id, amount, item.form == "zzexp" ? reward::bookExperience : reward::skillExperience}});
    for (Id attribute = 1; attribute < allFour; ++attribute)
        if (item.attr == attribute || item.attr == allFour) taker["hep"]["e" + toText(attribute)] += amount;
    // The servant's values depend on what was just added, so they are recounted only after the
    // loop.
    servant::recount(player, taker);
    // Attribute 1 is shown as counter 24, and all four together as 28.
    player["msgwin.items"].append(valueOf({beforeForce + item.attr, amount, reward::resource}));
}

// The form "love" gives intimacy, any other form charm.
static void useForWife(Player& player) {
    const auto& item = spend(player, "tdwife");
    const Spot wife = wife::atHome(player, player.arg("wifeid"));
    player.grant({pleasureOf(wife, item.form == "love", amountOf(item) * player.arg("count"))});
}

static void list(Player& player) {
    player["item.itemList"].removeIf([](const Spot& item) { return item["count"] <= 0; });
}

// The same name is refused before the card is paid. The former name must be copied before it is
// overwritten, as `showAnew` searches for it.
static void rename(Player& player) {
    constexpr Id card = 115;
    const std::string name = typed(player, "name", "名字不能为空");
    if (player.user()["name"].text() == name) refuse("大人就叫这个名字");
    player.pay(card, 1);
    const std::string former = player.user()["name"].text();
    player.user()["name"] = name;
    showAnew(player, former);
}

// ---- recipes

/// For a day, but for what everybody makes only once. A token of nobility takes two of the rank below, as many as it
/// costs in the shop.
static void renewOffers(Player& player) {
    constexpr Id firstMade = 163, lastMade = 177, tokensOfARank = 3;
    List offers = player.data("bag.offers").rows();
    for (Value& offer : offers)
        if (const Spot last = player["item.hecheng"].find("itemid", offer.whole("itemid")); last["totonum"] == 1)
            offer = offer.with({{"times", last["times"]}});
    for (Id token = firstMade; token <= lastMade; ++token)
        offers.push_back({{"itemid", token},
                          {"times", 10},
                          {"totonum", 10},
                          {"outtime", player.today() + day},
                          {"need", Items{{token - tokensOfARank, 2}}.value()}});
    player["item.hecheng"] = offers;
}

// An offer of the day goes before a recipe: if it is used up or out of date, the request is
// refused and no recipe is tried. Three pieces at a need of 2 cost 6.
static void make(Player& player) {
    const Id product = player.arg("id"), count = player.arg("count");
    if (count < 1) refuse("数量不对");
    if (const Spot offer = player["item.hecheng"].find("itemid", product)) {
        if (offer["times"] < count || offer["outtime"] < player.now()) refuse("已无可兑换次数");
        offer["times"] -= count;
        player.pay(Items(offer["need"]).times(count));
    } else {
        const auto recipe = std::ranges::find(conf().group.rows(), product, &row::Group::itemid);
        if (recipe == conf().group.rows().end()) refuse("没有这个配方");
        player.pay(Items(recipe->need).times(count));
    }
    player.grant(product, count);
}

// ---- titles

static void addTitle(Player& player, const Item& reward) {
    const auto row = std::ranges::find(conf().fashion.rows(), reward.id, &row::Fashion::img);
    if (row == conf().fashion.rows().end()) return;
    const Spot titles = player["chenghao.chInfo.list"];
    titles.removeIf([&](const Spot& one) { return one["chid"] == row->id; });
    titles.append({{"chid", row->id}, {"getT", player.now()}, {"endT", player.today() + 31 * day}});
    player["chenghao.chInfo"].send();
    player.did("titled", row->id);
}

// Both wearing and checking go through here, so a title that he doesn't own is refused. The entry
// returned is the stored one and can be written to.
static Spot askedTitle(Player& player) {
    const Spot owned = player["chenghao.chInfo.list"].find("chid", player.arg("chid"));
    if (!owned) refuse("还没有这个称号");
    return owned;
}

// The number is kept in two places, which must agree; 0 means that no title is worn.
static void wear(Player& player, Id id) {
    player["chenghao.chInfo.setid"] = id;
    player.user()["chenghao"] = id;
}

// The ids are gathered first, so that the list isn't changed while it is being walked through. A
// title that is being worn is also taken off.
static void endTitles(Player& player) {
    const Spot titles = player["chenghao.chInfo.list"];
    std::vector<Id> ended;
    for (const Spot& title : titles.rows())
        if (title["endT"] <= player.now()) ended.push_back(title["chid"]);
    for (const Id id : ended) {
        titles.removeIf([id](const Spot& title) { return title["chid"] == id; });
        if (player.user()["chenghao"] == id) wear(player, 0);
        player.did("titleEnded", id);
    }
}

void init(Rules& rules) {
    rules.newcomer([](Player& player) {
        player["chenghao.chInfo.setid"] = 0;
        player.give(player.data("bag.ofNewcomer"));
    });
    rules.veteran([](Player& player) { player.give(player.data("bag.ofVeteran")); });
    // A newcomer needs his offers at once, without waiting for the first new day.
    rules.newcomer(renewOffers, Rules::usual, "offers");
    rules.onNewDay(renewOffers);
    rules.gives(reward::title, addTitle);
    rules.on("item.itemlist", list);
    rules.on("item.useitem", useItem);
    rules.on("item.useforhero", useForHero);
    rules.on("item.useforwife", useForWife);
    rules.on("item.hecheng", make);
    rules.on("user.resetName", rename);
    rules.on("user.backJob", [](Player& player) { player["user.job"].send(); });
    rules.on("user.resetImage", [](Player& player) {
        constexpr Id card = 116;
        player.pay(card, 1);
        player.user().update({{"sex", player.arg("sex")}, {"job", player.arg("job")}});
        showAnew(player, player.user()["name"].text());
    });
    rules.on("chenghao.setChengHao", [](Player& player) { wear(player, askedTitle(player)["chid"]); });
    rules.on("chenghao.offChengHao", [](Player& player) { wear(player, 0); });
    rules.onNewDay(endTitles);
    rules.on("chenghao.check", [](Player& player) {
        askedTitle(player)["checked"] = 1;
        player["chenghao.chInfo"].send();
    });
}

}  // namespace server::bag
