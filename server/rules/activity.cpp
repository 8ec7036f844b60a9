/*
 * Works out what events have in common: whether one is over, what places and steps pay, how
 * rankings grow by the day, and what goes out by letter. The functions hold no data themselves;
 * what must last is written to the player's round, activity entry and notes. When an event ends,
 * the listener of paysPlaces asks the rankings for a place, tierOf turns it into prizes and
 * postPrizes writes the letter, for the first three places through postRarity. Unfetched rewards
 * go another way: sendOn collects them in a note, and postUnclaimed mails them after a granted
 * action.
 */
#include "server/rules/activity.h"
#include "conf/wife.h"
#include "server/rules/home.h"
#include "server/rules/prizes.h"

namespace server::activity {

std::string actionOf(Id event, const std::string& word) { return "huodong.hd" + toText(event) + word; }

// Event::hasNews calls this after each granted action, so the entry is written only when the flag
// really changes.
void setNews(Player& player, Id event, bool hasNews) {
    const Spot entry = player.activity(event);
    if (entry && Id(entry["news"]) != Id(hasNews)) entry["news"] = Id(hasNews);
}

/// Of two events of one type only the first has an icon. In every second round it makes way for the other.
static constexpr struct { Id first, other, type; } inTurns[] = {{332, 336, 24}, {343, 346, 41}};

bool hasIcon(Player& player, Id event) {
    // With isLater at 0 or 2 the remainder is 0: 332 has the icon and 336 has not. At 1 it is the
    // other way round. An event outside the table always has its own.
    for (const auto& [first, other, type] : inTurns)
        if (event == first || event == other) return player.round(event)["isLater"] % 2 == Id(event == other);
    return true;
}

/// In the first round the others can be reached, too, but nobody is led there.
bool makesWay(Player& player, Id event) { return player.round(event)["isLater"] && !hasIcon(player, event); }

bool hasEnded(Player& player, Id event) {
    // The comparison is strict, so the event still runs in the second of eTime itself.
    return player.activity(event)["eTime"] < player.now() || makesWay(player, event);
}

void refuseAfterEnd(Player& player, Id event) {
    if (hasEnded(player, event)) refuse("活动已结束");
}

void startDay(Player& player, const Spot& countdown, const std::string& label) {
    // Today's midnight plus a day, less the present time: at six in the evening six hours are
    // left.
    countdown.start(player.today() + day - player.now(), label);
}

Items things(Id kinds, Id first) {
    constexpr Id all[] = {77, 72, 61, 93, 121, 71, 12, 62, 106, 73, 125, 22};
    Items items;
    // The index wraps around, so a late start goes on at the front: things(3, 11) gives 22, 77 and
    // 72. More than twelve kinds would repeat some.
    for (Id i = 0; i < kinds; ++i) items.push_back({all[(first + i) % std::ssize(all)]});
    return items;
}

Value prizeList(const Items& items) {
    List rows;
    for (const Item& item : items) rows.push_back({{"id", std::ssize(rows) + 1}, {"items", valueOf(item)}});
    return {{"list", rows}};
}

/// So many kinds of things, and the more of each the higher the worth.
static Items prizes(Id kinds, Id worth, Id first = 0) {
    Items items = things(kinds, first);
    // The factors 1, 2, 3 repeat along the list: a worth of 5 gives counts of 5, 10, 15, 5 and so
    // on.
    for (Id i = 0; Item & item : items) item.count = worth * (1 + i++ % 3);
    return items;
}

List rankTiers(Id title) {
    constexpr Id ranges[][2] = {{1, 1}, {2, 2}, {3, 3}, {4, 10}, {11, 50}};
    List tiers;
    for (Id worth = 5; const auto& [first, last] : ranges) {
        // Worth falls from 5 to 1 along the ranges. The first place gets six kinds in counts of
        // 10, 20, 30, 10, 20, 30; the second four kinds from 8 up; places 11 to 50 get two kinds,
        // 2 and 4 pieces.
        Items items = prizes(first == 1 ? 6 : std::min<Id>(4, worth + 1), 2 * worth);
        if (first == 1 && title > 0) items.insert(items.begin(), {.id = title, .kind = reward::title});
        tiers.push_back({{"rand", {{"rs", first}, {"re", last}}}, {"member", items.value()}});
        --worth;
    }
    return tiers;
}

Id lead(Player& player, Id event, Id points) { return player.round(event)["isLater"] ? 0 : points; }

Id dayOf(const Player& player, Id event) {
    const Spot entry = player.activity(event);
    // Before the start the difference is negative and is raised to 0, which makes it day 1. The
    // smaller of today and eTime stops the count at the end.
    return std::max<Id>(0, std::min<Id>(player.today(), entry["eTime"]) - entry["sTime"]) / day + 1;
}

// Grows by a third of the given value each day: 900 becomes 600 on day 1, 900 on day 2 and 1200 on
// day 3. Without an entry there is no day to count from, so the value stays as it is.
static Id byNow(const Player& player, Id event, Id onSecondDay) {
    return player.activity(event) ? onSecondDay * (dayOf(player, event) + 1) / 3 : onSecondDay;
}

Ranking ranking(Player& player, Id event, Id own, Id best, Id size) {
    return player.ranking(own, byNow(player, event, best), size);
}

// Here `best` is not scaled by the day as in ranking. After the end only the rows are emptied; the
// rest of the result stays.
Ranking rankingOfDay(const Player& player, Id event, Id own, Id best) {
    Ranking ranking = player.ranking(own, best);
    if (player.activity(event)["eTime"] < player.now()) ranking.rows.clear();
    return ranking;
}

Ranking unionRanking(Player& player, Id event, Id own, Id ours, Id best) {
    // Only what the union has without him is scaled by the day; his own share is added as it
    // stands.
    return player.unionRanking(own + byNow(player, event, ours), byNow(player, event, best));
}

Id scoreInTime(Player& player, Id event, Id score) {
    const Spot round = player.round(event), atEnd = round["atEnd"];
    // The first call once the round has ended keeps the score, and later calls return that one
    // whatever they are given: 500 at first and 620 afterwards still yields 500.
    if (round["isEnded"] && !atEnd) atEnd = {{"score", score}};
    return atEnd ? Id(atEnd["score"]) : score;
}

Id hoursOfOthers(Player& player, Id event, bool beginsDaily) {
    const Spot until = player.round(event)["othersUntil"];
    const Id start = beginsDaily ? player.today() : player.activity(event)["sTime"];
    const Id end = std::min<Id>(player.now(), player.activity(event)["eTime"]);
    // A mark from before the start is raised to it, so hours of an earlier round, or with
    // beginsDaily of an earlier day, are not counted. After the end the span stops growing.
    const Id since = std::max<Id>(until, start), hours = (end - since) / hour;
    if (hours <= 0) return 0;
    // The mark moves by whole hours, not to the present, so the remainder isn't lost: from 10:00
    // to 12:40 gives 2 and leaves the mark at 12:00, and the 40 minutes count next time.
    until = since + hours * hour;
    return hours;
}

// A place of 0 or one beyond the last range fits no tier; the empty value that comes back is what
// postPrizes tests for.
static Value tierOf(const List& tiers, Id place) {
    const auto isIn = [place](const Value& tier) {
        return place >= tier["rand"].whole("rs") && place <= tier["rand"].whole("re");
    };
    const auto tier = std::ranges::find_if(tiers, isIn);
    return tier == tiers.end() ? Value() : *tier;
}

/// Many events end on one day, and no two of their letters say the same.
static std::string newsOf(Player& player) {
    constexpr const char* all[] = {
        "榜文贴在城门口，识字的念给不识字的听，都说实至名归。", "报喜的差役跑丢了一只鞋，名次一个也没丢。",
        "街坊们把榜数了两遍，第二遍只为再听一次大人的名字。",   "张榜的糨糊是小米熬的，城西的麻雀也来看榜了。",
        "有人问这名次是怎么来的，卖烧饼的说：起得早。",         "榜前挤掉了七顶帽子，都在衙门里等人来认。",
        "说书的连夜编进了新书，大人在书里高了两寸。",           "墨还没有干，请大人先别摸自己的名字。",
        "账房核对了三遍，一件不少，只是捆扎的绳子短了一截。",   "抄榜的先生说，大人的名字越写越顺手。",
        "师爷把榜文抄了一份，压在了自己的枕头底下。",           "敲锣的歇了一口气，所以这封信比锣声先到。"};
    // One counter serves the letters of all events. It rises before it is used, so the first
    // letter takes the second line, and after twelve letters the lines repeat.
    const Spot letters = player.notes("activity.letters");
    letters += 1;
    return all[letters % std::ssize(all)];
}

static Items nextBeauty(Player& player) {
    const Spot invited = player.notes("activity.invited");
    for (const auto& row : conf().wife.rows()) {
        if (row.from != "huodong" || invited.row(row.wid) || player["wife.wifeList"].row(row.wid)) continue;
        // She is noted as soon as she is put into a letter, since she may not be in wifeList yet;
        // otherwise the next letter could bring her again.
        invited.append({{"id", row.wid}});
        return {{.id = row.wid, .kind = reward::wife}};
    }
    return {};
}

void postRarity(Player& player, const std::string& title, const std::string& words, Items gifts) {
    const Spot turn = player.notes("activity.rarities");
    // The counter makes odd calls bring a beauty and even ones a house. If nextOfEvents names no
    // house, an even call brings a beauty, too.
    const std::string house = (turn += 1) % 2 == 0 ? home::nextOfEvents(player) : "";
    if (house.empty()) gifts.add(nextBeauty(player));
    player.post(title, house.empty() ? words : words + "另赠新宅“" + house + "”一处，点府邸的换装便可入住。", gifts);
}

void postPrizes(Player& player, const std::string& event, Id place, Id unionsPlace, const List& tiers) {
    constexpr Id leader = 1, lastOfTheBest = 3;
    // Unions are paid by unionTiers whatever `tiers` holds; that list is for his own place alone.
    const Value own = tierOf(tiers, place), shared = tierOf(unionTiers(), unionsPlace);
    std::string places;
    Items gifts;
    if (!own.names.empty()) {
        gifts.add(own["member"]);
        places += "，大人名列第" + toText(place);
    }
    if (!shared.names.empty()) {
        gifts.add(shared["member"]);
        if (player["club.memberInfo.post"] == leader) gifts.add(shared["mengzhu"]);
        places += "，" + player["club.clubInfo.name"].text() + "名列第" + toText(unionsPlace);
    }
    // Who has no place in either ranking leaves here, before the extra find is added and before
    // newsOf uses up a line.
    if (gifts.empty()) return;
    gifts.add(prizes::findAt(player, "活动", 20));
    const std::string title = event + "放榜",
                      words = event + "揭晓" + places + "。" + newsOf(player) + "赏赐随信送到，请大人查收。";
    // His own place decides about a rarity; a high place of his union alone does not bring one.
    if (place > 0 && place <= lastOfTheBest) postRarity(player, title, words, sumUp(gifts));
    else player.post(title, words, sumUp(gifts));
}

static std::string nameOf(Player& player, Id event) {
    const std::string title = player.activity(event)["title"].text();
    return title.empty() ? "冲榜活动" : title;
}

void paysPlaces(Rules& rules, Id event, const Ranker& players, const Ranker& unions, const List& tiers) {
    // The listener runs long after this call, so it holds copies of the rankings and tiers. A
    // missing ranking counts as place 0, which no tier includes.
    rules.hear("ended." + toText(event), [=](Player& player, Id) {
        const auto placeIn = [&player](const Ranker& ranking) { return ranking ? ranking(player).place : 0; };
        postPrizes(player, nameOf(player, event), placeIn(players), placeIn(unions), tiers);
    });
}

/// Where the clocks change, a midnight comes an hour earlier or later.
Spot scoreOn(Player& player, Id event, Id midnight) {
    const Spot days = player.round(event)["days"];
    for (const Spot& known : days.rows())
        if (std::abs(known["id"] - midnight) < day / 2) return known["score"];
    return days.row(midnight)["score"];
}

static Spot toSendOn(Player& player) { return player.notes("activity.unclaimed"); }

// Nothing is mailed here. Since the gifts gather in a note first, several events that end together
// make one letter.
void sendOn(Player& player, const Items& unclaimed) {
    for (const Item& gift : unclaimed) toSendOn(player).append(valueOf(gift));
}

static void postUnclaimed(Player& player, Id) {
    const Items gifts = toSendOn(player);
    if (gifts.empty()) return;
    // The gifts were read before this; the note is emptied so that the next action doesn't mail
    // them again.
    toSendOn(player).remove();
    player.post("活动余礼", "大人在活动中赢得的奖品，还有几样没有领走。差役怕放久了落灰，包好送到府上，请大人点收。",
                sumUp(gifts));
}

void endDay(Player& player, Id event, Id score, Id topScore) {
    scoreOn(player, event, player.notes("day")) = score;
    player.round(event)["days"].keepLast(2);  // see pastDays
    postPrizes(player, nameOf(player, event) + "日榜", player.ranking(score, topScore).place);
}

List pastDays(Player& player, Id event, Id topScore) {
    constexpr Id shown = 5;
    List days;
    // Yesterday comes first, then the day before. On the first day of an event yesterday lies
    // before its start, so the list is empty.
    for (Id midnight = player.today() - day; midnight >= player.today() - 2 * day; midnight -= day) {
        if (midnight < player.activity(event)["sTime"]) break;
        const Ranking ranking = player.ranking(scoreOn(player, event, midnight), topScore, shown);
        days.push_back({{"id", midnight}, {"list", ranking.rows}});
    }
    return days;
}

List unionTiers() {
    List tiers = rankTiers();
    // The leader's extra is always 12, 62 and 106: 5, 10 and 15 pieces in the first tier, 1, 2 and
    // 3 in the last.
    for (Id worth = 5; Value & tier : tiers) tier = tier.with({{"mengzhu", prizes(3, worth--, 6).value()}});
    return tiers;
}

Value ownAndUnionTiers(Id title) { return {{"my", rankTiers(title)}, {"club", unionTiers()}}; }

Value dailyTiers(Id title) { return {{"everyday", rankTiers()}, {"total", rankTiers(title)}}; }

List steps(const std::vector<Id>& needs, const char* needName) {
    List rows;
    for (Id id = 1; const Id need : needs) {
        // The number of the step sets kinds, worth and starting point: step 1 gives one 72, two 61
        // and three 93, and from step 5 on there are seven kinds.
        rows.push_back({{"id", id}, {needName, need}, {"items", prizes(std::min<Id>(id + 2, 7), id, id).value()}});
        ++id;
    }
    return rows;
}

void claimStep(Player& player, const Spot& steps, const Spot& last, Id progress, const char* needName) {
    // Steps are claimed strictly in order. After the last one there is no next row, which is
    // refused like a step not yet reached.
    const Spot next = steps.row(last + 1);
    if (!next || next[needName] > progress) refuse("还没有可以领取的奖励");
    last += 1;
    player.grant(next["items"]);
}

Items unclaimedSteps(const Value& steps, Id last, Id progress, const char* needName) {
    Items gifts;
    // Takes all steps above `last` that are reached, not just the next: with needs of 10, 20 and
    // 50, one step claimed and a progress of 30, that is step 2.
    for (const Value& step : steps.rows())
        if (step.whole("id") > last && step.whole(needName) <= progress) gifts.add(step["items"]);
    return gifts;
}

Items unclaimedRecharge(const Spot& steps, const Spot& leiji) {
    return unclaimedSteps(steps, leiji["rwd"], leiji["total"], "money");
}

void claimRecharge(Player& player, const Spot& steps, const Spot& leiji) {
    // A request for a step already paid gets the state again and no second reward. Any higher
    // number claims the next step in order, whichever it names.
    if (player.arg("id") <= leiji["rwd"]) return leiji.send();  // he has missed the first answer
    claimStep(player, steps, leiji["rwd"], leiji["total"], "money");
}

// The same test as in claimStep, so the news and the claim agree.
bool isRechargeDue(const Spot& steps, const Spot& leiji) {
    const Spot next = steps.row(leiji["rwd"] + 1);
    return next && next["money"] <= leiji["total"];
}

List exchangeRows() {
    constexpr Item cheapestFirst[] = {{106, 2}, {73, 2}, {93, 8}, {121, 4}, {12, 2}, {72, 3},
                                      {71, 2},  {77, 2}, {61},    {62},     {125, 2}};
    List rows;
    for (Id id = 1; const Item& item : cheapestFirst) {
        // The price follows from the position: 20 points for the first row, 220 for the eleventh.
        // Rows 3, 6 and 9 are unlimited and takeOffer leaves their `limit` alone.
        rows.push_back(
            {{"id", id}, {"items", valueOf(item)}, {"need", 20 * id}, {"is_limit", id % 3 == 0 ? 0 : 1}, {"limit", 3}});
        ++id;
    }
    return rows;
}

Id amountToBuy(const Player& player) {
    const Id count = player.arg("num");
    if (count < 1 || count > 9999) refuse("无法购买");
    return count;
}

Spot takeOffer(const Spot& row) {
    if (!row) refuse("没有这件东西");
    if (row["is_limit"] && !row["limit"]) refuse("已经没有了");
    if (row["is_limit"]) row["limit"] -= 1;
    return row;
}

void exchange(Player& player, const Spot& rows, const Spot& points, const std::string& lack) {
    const Spot row = takeOffer(rows.row(player.arg("id")));
    spend(points, row["need"], lack);
    player.grant(row["items"]);
}

// Runs at login and on each new day, because the turn changes with the round. Only the entry of
// the first event is switched; its own type comes back when its turn does.
static void makeWay(Player& player) {
    constexpr Id withoutIcon = 7777777;
    for (const auto& [first, other, type] : inTurns)
        if (const Spot entry = player.activity(first)) entry["type"] = hasIcon(player, first) ? type : withoutIcon;
}

void init(Rules& rules) {
    rules.onNewDay(makeWay);
    rules.onLogin(makeWay);
    rules.hear("anything", postUnclaimed);
}

}  // namespace server::activity
