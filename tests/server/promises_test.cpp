// What the texts of the game promise, the stand-in keeps.
#include <gtest/gtest.h>
#include <regex>
#include <set>
#include <sstream>
#include "conf/boite.h"
#include "conf/boss.h"
#include "conf/hero.h"
#include "conf/hunt.h"
#include "conf/iconOpen.h"
#include "conf/item.h"
#include "conf/pve.h"
#include "conf/qiandao.h"
#include "conf/wife.h"
#include "server/kit.h"
#include "server/rules/activity.h"
#include "server/rules/prizes.h"
#include "server/stand_in.h"
#include "wire/request.h"

namespace server {
namespace {

struct Account {
    explicit Account(const std::string& who = "veteran") {
        // The clock reads this very object, so an account has to stay where it was made; helpers
        // take it by reference. It is set before `enter`, so the player's first state is already
        // built with the test's time.
        game.now = [this] { return second; };
        // A line in the log is a failure of the running test, even where no expectation follows a
        // request. The failure isn't fatal, so the test goes on.
        game.log = [](const std::string& line) { ADD_FAILURE() << line; };
        uid = game.enter(who).uid;
    }
    Value ask(const std::string& action, const std::string& fields = "{}") {
        // The fields must be valid JSON, as the parsed result is used without a test. The whole
        // reply comes back: changed sections stand under "a", and a refusal is told by "s".
        return *Json::parse(game.ask(uid, action, *Json::parse(fields)));
    }
    // The request is really made. One that isn't refused leaves its effects in the state, so the
    // order of such checks within a test matters.
    bool refuses(const std::string& action, const std::string& fields = "{}") { return ask(action, fields).find("s"); }
    Value state() const { return game.stateOf(uid); }
    // The path goes down by dots, and a step into a list names a row by its id, not by its
    // position: "hero.heroList.1.banish". The value is JSON text, so a string needs quotes of its
    // own inside the C++ literal.
    void given(const std::string& path, const std::string& value) { game.given(uid, path, *Json::parse(value)); }
    Value letter(const std::string& title) {
        for (const Value& mail : ask("guide.login")["a"]["mail"]["mailList"].rows())
            if (mail.words("mtitle") == title) return mail;
        // An empty value stands for "no such letter". Tests recognise it by `names.empty()`, or by
        // the lack of items.
        return {};
    }

    // Whether he could leave isn't checked here; a refusal would show in the expectations that
    // follow in the test.
    void leaveUnion() {
        given("club.memberInfo.post", "4");  // somebody else leads it
        ask("club.outClub");
    }
    void comeBackToUnion() {
        second += hour;
        ask("club.clubApply", R"({"cid":20013})");
        second += minute;
        ask("user.adok");
    }

    StandIn game;
    // Many tests rely on the hour. Adding 12 hours reaches midnight, `7 * day - 13 * hour` is
    // eleven in the evening of the seventh day, and `7 * day - 11 * hour` is one o'clock on the
    // eighth.
    Id second = 1893499200;  // noon
    std::string uid;
};

/// How much silver it has brought.
Id silverOf(Account& account, const std::string& action, const std::string& fields = "{}") {
    // Read from the state and not from the reply, so it works for actions whose replies are built
    // differently. A refused action simply brings 0.
    const auto purse = [&] { return account.state()["user"]["user"].whole("coin"); };
    const Id before = purse();
    account.ask(action, fields);
    return purse() - before;
}

// Gathers the ids of single things and of those within gift packs. As it is a set, its size also
// tells how many different things there are, which the test of the tavern's shelf uses.
std::set<Id> soldThings(const Value& shop) {
    std::set<Id> sold;
    for (const Value& one : shop["list"].rows()) sold.insert(one["item"].whole("id"));
    for (const Value& pack : shop["giftlist"]["list"].rows())
        for (const Value& one : pack["items"].rows()) sold.insert(one.whole("id"));
    return sold;
}

// Compares the texts with the facts in both directions: what a text sends him to must be found
// there, and what is found there must be named in the text. Either half alone would miss a thing
// added on the other side.
TEST(Promises, ThingsAreWhereTheirTextSays) {
    const std::set<Id> sold = soldThings(Account().ask("shop.shoplist")["a"]["shop"]);
    std::set<Id> made, exchanged, ofUnion, won;
    for (const Item& prize : activity::things(12)) won.insert(prize.id);
    for (const auto& recipe : conf().group.rows()) made.insert(recipe.itemid);
    // A newcomer's login lists further recipes beside those of the configuration, and both count
    // as ways to make a thing.
    for (const Value& offer : Account("newcomer").ask("guide.login")["a"]["item"]["hecheng"].rows())
        made.insert(offer.whole("itemid"));
    for (const auto& good : conf().exchangeShop.rows()) exchanged.insert(good.good.id);
    for (const Value& good : Account().ask("club.shopList")["a"]["club"]["shopList"].rows())
        ofUnion.insert(good["item"].whole("id"));
    // From text to place. The first pair is written out with its type, since the loop can't deduce
    // one from bare braces; the others are converted to it. Shop and shop packs are both looked up
    // in `sold`, which holds the contents of packs too.
    for (const auto& [source, things] :
         {std::pair{"商店", sold}, {"商店礼包", sold}, {"合成", made}, {"酒楼兑换", exchanged}, {"帮会兑换", ofUnion}})
        for (const Item& item : prizes::thingsFrom(source))
            EXPECT_TRUE(things.contains(item.id)) << item.id << " " << conf().item[item.id].name << ": " << source;
    // From place to text, by a search within the source text. The packs need no entry here,
    // because "商店礼包" contains "商店" and so satisfies the search for the shop. Ids up to `merit` are
    // exempt. Events are checked in this direction alone.
    for (const auto& [source, things] :
         {std::pair{"商店", sold}, {"合成", made}, {"酒楼兑换", exchanged}, {"帮会兑换", ofUnion}, {"活动", won}})
        for (const Id thing : things)
            EXPECT_TRUE(thing <= merit || conf().item[thing].source.find(source) != std::string::npos)
                << thing << " " << conf().item[thing].name << " lacks " << source;
    // Compares the whole source text: a part that names events and nothing else must be makeable,
    // while one with a second source besides events passes.
    for (const auto& recipe : conf().group.rows())  // no event pays such parts
        for (const auto& need : recipe.need)
            EXPECT_TRUE(made.contains(need.id) || conf().item[need.id].source != "活动") << conf().item[need.id].name;
}

// The ids are written out here on purpose, apart from the tables that fill the shops, so a change
// to a shop that leaves one of them out is noticed. The things 160 to 162 must be had in two
// places, in the shop and for score.
TEST(Promises, ARemindersPlaceHasWhatIsLacking) {
    Account account;
    const std::set<Id> sold = soldThings(account.ask("shop.shoplist")["a"]["shop"]);
    for (Id item = 61; item <= 64; ++item) EXPECT_TRUE(sold.contains(item)) << item;
    for (Id item = 160; item <= 177; ++item) EXPECT_TRUE(sold.contains(item)) << item;
    EXPECT_TRUE(sold.contains(133));
    std::set<Id> forContribution, forScore;
    for (const Value& row : account.ask("club.shopList")["a"]["club"]["shopList"].rows())
        forContribution.insert(row["item"].whole("id"));
    // The score shop is read from the configuration, whereas the other two shops are read from
    // replies.
    for (const auto& row : conf().scoreChange.rows()) forScore.insert(row.itemid);
    for (const Id order : {381, 382, 383}) EXPECT_TRUE(forContribution.contains(order)) << order;
    for (const Id token : {160, 161, 162}) EXPECT_TRUE(forScore.contains(token)) << token;
}

// A newcomer asks directly for what is still shut, as if the locked icon weren't there. The reply
// must carry the very message that the configuration keeps for that icon.
TEST(Promises, WhatIsShutBringsNothingByAnyRoad) {
    Account account("newcomer");
    // This message lies inside "a", unlike the "s" by which `refuses` knows a refusal. The key is
    // spelled with three r's in the protocol, and empty text means that nothing was objected to.
    const auto words = [&](const char* deed) { return account.ask(deed)["a"]["system"]["errror"].words("msg"); };
    EXPECT_EQ(words("club.clubRand"), conf().iconOpen[7].errmsg);
    EXPECT_EQ(words("xunfang.xunfan"), conf().iconOpen[11].errmsg);
    // With level 6 the first of the two requests goes through, which shows that it was the level
    // that kept it shut.
    account.given("user.user.level", "6");
    EXPECT_EQ(words("club.clubRand"), "");
}

// Each event is read, one deed is done that it is named for, and it is read again. The exact
// differences matter: one gift of item 94 adds 5 charm, and one seat at a banquet adds 1.
TEST(Promises, AnEventCountsWhatItIsCalledAfter) {
    Account account;
    const auto counted = [&](const char* event, const char* key) {
        return account.ask(event)["a"]["xshuodong"][key].whole("cons");
    };
    // Both counts are taken before either deed, so neither deed can slip into the starting figure
    // of the other event.
    const Id charm = counted("huodong.hd221Info", "meilizhi"), banquets = counted("huodong.hd222Info", "fuyanhui");
    const Value wife = account.state()["wife"]["wifeList"].rows().front();
    account.given("item.itemList", R"([{"id":94,"count":1}])");
    account.ask("item.useforwife", R"({"id":94,"count":1,"wifeid":)" + toText(wife.whole("id")) + "}");
    EXPECT_EQ(counted("huodong.hd221Info", "meilizhi"), charm + 5);
    account.ask("jiulou.jlInfo");
    account.ask("jiulou.yhChi", R"({"fuid":)" + toText(stranger(1).whole("uid")) + R"(,"xwid":1,"type":1})");
    EXPECT_EQ(counted("huodong.hd222Info", "fuyanhui"), banquets + 1);
}

// The card's text must consist of two names of things with one separator between them. Text after
// the second name, or a third thing, fails the last lookup, because the rest of the string is
// compared as a whole.
TEST(Promises, APrisonerGivesBothThingsThatHisCardNames) {
    std::set<std::string> names;
    for (const auto& item : conf().item.rows()) names.insert(item.name);
    // In UTF-8 this mark takes three bytes, so the second name begins at `comma + between.size()`;
    // adding 1 would start in the middle of the character.
    const std::string between = "、";
    for (const auto& prisoner : conf().prisoner.rows()) {
        const auto comma = prisoner.comm.find(between);
        // This has to stop the test. With `npos`, the sum in the last line would wrap around to 2
        // and cut a meaningless piece out of the text.
        ASSERT_NE(comma, std::string::npos) << prisoner.name;
        EXPECT_TRUE(names.contains(prisoner.comm.substr(0, comma))) << prisoner.name;
        EXPECT_TRUE(names.contains(prisoner.comm.substr(comma + between.size()))) << prisoner.name;
    }
}

// Pack 6 is open to him, and then the wife comes to him by another road, as the gift of the second
// day. The pack must be closed, and its other contents must reach him by letter.
TEST(Promises, NoPackSellsWhomHeHas) {
    Account account("newcomer");
    account.given("fuli.vipfuli", R"([{"id":6,"type":1}])");
    account.ask("huodong.hd287Info");
    account.second += day;
    account.ask("huodong.hd287Get", R"({"id":2})");  // the same wife
    const Value packs = account.state()["fuli"]["vipfuli"];
    EXPECT_EQ(packs.rows()[0].whole("type"), 2);
    const List rest = account.letter("贵人礼包")["items"].rows();
    // One reward fewer than the configuration lists: with n rewards in the pack, the letter holds
    // n - 1, for the wife herself is left out.
    EXPECT_EQ(rest.size() + 1, Items(conf().vipReward[6].rwd).size()) << "he has paid to get there";
}

// The servant who asks is sent away between two looks at the court hall. The second look must name
// another one, so a stored choice has to be checked again when it is shown.
TEST(Promises, WhoAsksToGoToTheCourtHallIsAtHome) {
    Account account;
    const auto asking = [&] { return account.ask("yamen.yamen")["a"]["yamen"]["info"].whole("qhid"); };
    const Id first = asking();
    account.given("hero.heroList." + toText(first) + ".banish", "1");
    EXPECT_NE(asking(), first);
}

// Compares what one step on each of three roads to silver brings, for a beginner and for an
// advanced player, so that none of them becomes pointless as he grows.
TEST(Promises, NoRoadIsLeftBehind) {
    for (const char* who : {"newcomer", "veteran"}) {
        Account account(who);
        account.ask("guide.login");
        const Id estate = silverOf(account, "user.jingYing", R"({"jyid":2})");
        // Makes the waiting affair pay item 2, which is silver; with another ware the purse
        // wouldn't change and the comparison would mean nothing.
        account.given("jingYing.exp.itemid", "2");
        // Both amounts are earned before the loop begins. Each must lie within a factor of ten of
        // the estate's, on either side: with 1000 from the estate, 101 to 9999 will do.
        for (const Id other : {silverOf(account, "user.pve"), silverOf(account, "user.zhengWu", R"({"act":1})")}) {
            EXPECT_GT(10 * other, estate) << who;
            EXPECT_LT(other, 10 * estate) << who;
        }
    }
}

// Adds up the stars of a servant's skills for each of the four sides, numbered from 1, which
// leaves index 0 of the array out of the comparison.
TEST(Promises, NobodyIsPraisedForHisWeakestSide) {
    for (const auto& servant : conf().hero.rows()) {
        Id stars[5] = {};
        for (const Id skill : servant.skills) stars[conf().epSkill[skill].ep] += conf().epSkill[skill].star;
        // Strictly more than the lowest sum. Sums of 5, 3, 3 and 2 allow praise for the first
        // three sides, and a servant with four equal sums could be praised for none.
        for (const Id side : servant.spec)
            EXPECT_GT(stars[side], std::min({stars[1], stars[2], stars[3], stars[4]})) << servant.name;
    }
}

// He has to visit the hunt first, so that it has begun for him and a score can be given. No letter
// may exist before the end, and one with prizes must exist after it.
TEST(Promises, AnEventThatHasEndedPaysForItsPlacesByLetter) {
    Account account;
    account.ask("hunt.hunt");
    account.given("hunt.hunt.score", "20000");
    EXPECT_TRUE(account.letter("皇家围猎放榜").names.empty());
    account.second += 9 * day;
    account.ask("user.adok");  // he has stayed logged in
    const Value letter = account.letter("皇家围猎放榜");
    EXPECT_FALSE(letter["items"].rows().empty());
    account.ask("mail.redMails", R"({"mid":)" + toText(letter.whole("id")) + "}");
}

// One event pays for each day, the other at its end. So a single day suffices for the first
// letter, while the second is looked for after nine days in all and must name the place of his
// union.
TEST(Promises, TheUnionsPlaceAndThoseOfEachDayArePaidForToo) {
    Account account;
    account.ask("huodong.hd294Info");
    account.ask("huodong.hd459Info");
    account.second += day;
    EXPECT_FALSE(account.letter("祭天大典日榜放榜")["items"].rows().empty());
    account.second += 8 * day;
    EXPECT_NE(account.letter("摇钱树放榜").words("mcontent").find("清风社名列第"), std::string::npos);
}

// Takes the end of the event from the list that he is shown and goes one hour past it, so the test
// holds for whatever schedule the event has.
TEST(Promises, WhatTheUnionHasCookedComesWithinTwoHoursOfTheEnd) {
    Account account;
    account.ask("huodong.hd330Info");
    for (const Value& event : account.state()["huodonglist"]["all"].rows())
        if (event.whole("id") == 330) account.second = event.whole("eTime") + hour;
    EXPECT_FALSE(account.letter("元宵的赏赐")["items"].rows().empty());
    account.ask("huodong.hd330Info");
    // The reward has come by letter, so nothing may be left to fetch by hand; otherwise he would
    // either be paid twice or have been sent too little.
    EXPECT_TRUE(account.refuses("huodong.hd330Get")) << "the letter has left something out";
}

// The invitation is kept in the event's section and the wife in another one. Sending her away must
// clear the first as well, and 0 stands for no guest.
TEST(Promises, AWifeInTheNunneryDrinksWithNobody) {
    Account account;
    account.ask("huodong.hd346Info");
    const std::string wife = toText(account.state()["wife"]["wifeList"].rows().front().whole("id"));
    const auto guest = [&] { return toText(account.state()["zqhuodong"]["user"].whole("wife")); };
    account.ask("huodong.hd346SetWife", R"({"wid":)" + wife + "}");
    EXPECT_EQ(guest(), wife);
    account.ask("wife.banish", R"({"did":1,"wid":)" + wife + "}");
    EXPECT_EQ(guest(), "0");
}

// From noon, one day crosses one midnight. The letter must come, and the same reward must then be
// refused on the page, so that it isn't paid twice.
TEST(Promises, TheRabbitBringsWhatNobodyHasFetchedByMidnight) {
    Account account;
    account.ask("huodong.hd346Info");
    account.given("zqhuodong.user.rabbit", "3");
    account.second += day;
    EXPECT_FALSE(account.letter("玉兔的谢礼")["items"].rows().empty());
    EXPECT_TRUE(account.refuses("huodong.hd346GetSeekRwd"));
}

// He is there on the last day, wins something, and comes back only after the day of the results.
// Each run uses a fresh account, so the runs differ in nothing but the state given to them.
TEST(Promises, WhoMissesTheDayOfTheResultsLosesNothingOfTheLastDay) {
    const auto lettersAfter = [](const std::vector<std::pair<std::string, std::string>>& won) {
        Account account;
        account.ask("guide.login");
        // The clock now stands at noon of the seventh day, the last one of these events. They are
        // asked for next, so that their sections exist before values are written into them.
        account.second += 6 * day;
        for (const char* event : {"298", "346", "459"}) account.ask("huodong.hd" + std::string(event) + "Info");
        for (const auto& [path, count] : won) account.given(path, count);
        // Empties the mailbox, so that a letter of an earlier day with the same title can't be
        // taken for the one that is expected.
        account.given("mail.mailList", "[]");
        // Two days at once: he skips the eighth day, on which the results are shown, and comes on
        // the ninth.
        account.second += 2 * day;
        return std::array{account.letter("新年夜日榜放榜"), account.letter("秘宝日榜放榜"), account.letter("活动余礼")};
    };
    const auto [feast, thieves, usual] =
        lettersAfter({{"newyear.score.hdscore", "900"}, {"notes.robbery.today", "300"}});
    for (const Value& letter : {feast, thieves}) EXPECT_FALSE(letter["items"].rows().empty());
    // The letter of leftovers comes in the usual case too, so its mere presence proves nothing. It
    // must differ from the usual one when a count of 900 was waiting.
    for (const char* count : {"zqhuodong.user.rabbit", "gqjthuodong.user.fq"})
        EXPECT_NE(write(lettersAfter({{count, "900"}})[2]["items"]), write(usual["items"])) << count;
}

// The seat is asked for twice with the same fields. After an hour the banquet he had entered is
// over, so the request must fail, and not seat him at the host's next one; once he has gone there
// again, it succeeds.
TEST(Promises, WhoSitsDownAfterABanquetLandsInNoOther) {
    Account account;
    // Left without its closing brace, as both the visit and the request for the seat are built
    // from it.
    const std::string host = R"({"fuid":)" + toText(stranger(1).whole("uid"));
    const std::string seat = host + R"(,"xwid":1,"hid":1})";
    account.ask("boite.yhGo", host + "}");
    account.second += hour;
    EXPECT_TRUE(account.refuses("boite.yhChi", seat));
    account.ask("boite.yhGo", host + "}");
    EXPECT_FALSE(account.refuses("boite.yhChi", seat));
}

// Nine days lead into another round. The points that he had must be gone, and so must the total of
// a second event that he looks at for the first time.
TEST(Promises, ANewRoundOfAnEventBeginsWithNothing) {
    Account account;
    const auto points = [&] { return account.ask("huodong.hd422Info")["a"]["treasure"]["score"].whole("hdscore"); };
    EXPECT_GT(points(), 0);
    account.second += 9 * day;
    EXPECT_EQ(points(), 0);
    EXPECT_EQ(account.ask("huodong.hd281Info")["a"]["doubleNinth"]["leiji"].whole("total"), 0);
}

TEST(Promises, AServiceThatIsHiddenForAWeekComesBackAfterIt) {
    Account account;
    // Moves the clock itself, so the calls add up: the first looks after one day, the second after
    // eight. The shop is asked for as a harmless request before the list is read.
    const auto isListed = [&](Id days) {
        account.second += days * day;
        account.ask("shop.shoplist");
        const List events = account.state()["huodonglist"]["all"].rows();
        return std::ranges::any_of(events, [](const Value& event) { return event.whole("id") == 334; });
    };
    account.ask("huodong.hd334SetHide", R"({"type":1})");
    EXPECT_FALSE(isListed(1));
    EXPECT_TRUE(isListed(7));
}

// Compares three counts that grow with a servant's strength: of the main task, of an event and of
// a race. Calling back somebody whom he had before must leave all three as they were.
TEST(Promises, AServantWhoComesHomeIsNoNewPower) {
    Account account;
    const auto counted = [&account] {
        account.ask("user.adok");
        return std::tuple(account.state()["task"]["tmain"].whole("num"),
                          account.ask("huodong.hd206Info")["a"]["xshuodong"]["shili"].whole("cons"),
                          account.ask("huodong.hd252Info")["a"]["cbhuodong"]["myshiliRid"].whole("score"));
    };
    account.given("task.tmain", R"({"id":63})");
    const auto before = counted();
    account.ask("fapei.recall", R"({"did":1,"type":1})");
    EXPECT_EQ(counted(), before);
}

TEST(Promises, TheIconsOfSeasonalEventsTellOfFreeTries) {
    Account account;
    for (const std::string event : {"343", "346"}) {
        // The reward is asked for as well, so the mark expected on the icon has to remain after
        // that request.
        for (const char* word : {"Info", "GetRwd"}) account.ask("huodong.hd" + event + word);
        const List all = account.state()["huodonglist"]["all"].rows();
        const auto entry = std::ranges::find(all, event, [](const Value& one) { return toText(one.whole("id")); });
        EXPECT_EQ(entry->whole("news"), 1) << event;
    }
}

// Days without a greeting are paid by letter, up to 11 in a month. The table gives the days that
// pass and the sum of paid days expected after them.
TEST(Promises, AVipIsPaidForElevenDaysOfLeaveAMonth) {
    Account account;
    const auto daysPaid = [&] {
        Id gold = 0;
        for (const Value& mail : account.ask("guide.login")["a"]["mail"]["mailList"].rows())
            if (mail.words("mtitle") == "告假俸禄") gold += mail["items"].rows()[0].whole("count");
        // The letters state gold, at 140 for a day: 22 paid days are 3080 gold, and 23 are 3220.
        return gold / 140;
    };
    constexpr struct { Id days, paid; } later[] = {{1, 0}, {58, 11 + 11}, {2, 11 + 11 + 1}};
    // He greets on the first day, and one day later nothing is owed. He then stays away for 58
    // days, from 2 January to 1 March, which pays 11 days for each of two months. He greets on 1
    // March, two days pass, and 2 March adds one more.
    for (const auto& [days, paid] : later) {  // from 1 January; on 1 March he greets once more
        if (days < 58) account.ask("huanggong.qingAn");
        account.second += days * day;
        EXPECT_EQ(daysPaid(), paid);
    }
}

// Each race keeps his own row under a different key, and they have in common that they begin with
// "my". His place must lie behind the first three.
TEST(Promises, NobodyLeadsARaceThatHeHasNotRun) {
    Account account;
    for (const int event : {251, 252, 253, 254, 258, 311}) {
        const Value races = account.ask("huodong.hd" + toText(event) + "Info")["a"]["cbhuodong"];
        const auto own = std::ranges::find_if(races.names, [](const auto& name) { return name.starts_with("my"); });
        // Must stop the test, since the next line reads the name that was found.
        ASSERT_NE(own, races.names.end()) << event;
        EXPECT_GT(races[*own].whole("rid"), 3) << event;
    }
}

// Two events show their prizes beforehand. For each the state is prepared so that a single move
// decides, and what it brings is compared with what was shown.
TEST(Promises, WhatAPreviewShowsCanBeWon) {
    Account account;
    const Value fete = account.ask("huodong.hd459Info")["a"]["gqjthuodong"]["cfg"]["boss_rwd"].rows()[1]["list"];
    // With one point of life left, one blow ends the fight and the reply holds the winnings of a
    // victory.
    account.given("gqjthuodong.bossinfo.hp", "1");
    const std::string won = write(account.ask("huodong.hd459play", R"({"id":1})")["a"]["msgwin"]["items"]);
    // The prize is looked for as written text, so its id, its count and the order of its fields
    // must all agree with the preview.
    for (const Value& prize : fete.rows()) EXPECT_NE(won.find(write(prize["items"])), won.npos) << won;

    const Value last = account.ask("huodong.hd332Info")["a"]["qmhuodong"]["qingming"]["cfg"]["drop"].rows().back();
    // These two values steer the draw, so that one step must bring the last thing in the list, the
    // one that chance would hardly show a test.
    account.given("qmhuodong.qingming.cfg.set.up_10000", "10000");
    account.given("qmhuodong.qingming.cfg.drop." + toText(last.whole("id")) + ".add", "1");
    const Value find = account.ask("huodong.hd332Zou", R"({"num":1})")["a"]["qmhuodong"]["win"].rows()[0];
    EXPECT_EQ(find["items"].whole("id"), last["items"].whole("id"));
}

// A section should be sent when something that it shows has changed. A purchase changes his purse,
// which the palace doesn't show, so the section must be absent; a new name must bring it.
TEST(Promises, ThePalaceHearsOfWhatItShowsOfHimAlone) {
    Account account;
    account.ask("guide.login");
    EXPECT_FALSE(account.ask("jiulou.shopRefresh")["a"].find("huanggong")) << "what he has paid";
    account.given("user.user.name", R"("沈归舟")");
    EXPECT_TRUE(account.ask("user.adok")["a"].find("huanggong"));
}

// Joins the replies of many events into one long text and then looks for each title in it. An
// event that gets a title as a prize has to be in one of the two lists, or the title counts as
// lost.
TEST(Promises, EachTitleIsThePrizeOfSomeEvent) {
    Account account;
    std::string prizes;
    for (const int race : {251, 252, 253, 254, 255, 256, 257, 258, 259, 311, 313, 314, 297, 459})
        prizes += write(account.ask("huodong.hd" + toText(race) + "Info"));
    for (const char* other : {"kuayamen.comehd", "hunt.rankRwd", "peacekingdom.tptg", "tomb.tomb"})
        prizes += write(account.ask(other));
    // Writes the title as a prize of count 1 in the form the replies use, so another count or kind
    // wouldn't be found.
    for (const auto& title : conf().fashion.rows())
        EXPECT_NE(prizes.find(write(valueOf({title.img, 1, reward::title}))), prizes.npos) << title.name;
}

// The shared score must be below the last box at the start, and above it an hour before the hunt
// closes. Without the first check a score that is too high from the beginning would pass.
TEST(Promises, AllHuntersTogetherOpenTheLastBox) {
    Account account;
    const auto shared = [&] { return account.ask("hunt.paihang")["a"]["hunt"]["allScore"].whole("score"); };
    const Id last = conf().huntRwd.rows().back().score;
    EXPECT_LT(shared(), last);
    account.second += 7 * day - 13 * hour;  // the evening before it ends
    EXPECT_GT(shared(), last);
}

TEST(Promises, InAUnionItsMembersTalkAndGiveAndSearch) {
    Account account;
    account.ask("guide.login");
    // Whoever speaks, gives a packet or has found an enemy must be a member of the union he is in
    // now. It is used for two unions, so leftovers of the first one in the second are noticed.
    const auto expectMembers = [&account] {
        const Value state = account.state();
        std::set<std::string> members;
        for (const Value& one : state["club"]["clubInfo"]["members"].rows()) members.insert(one.words("name"));
        EXPECT_GT(members.size(), 5);
        for (const Value& line : state["chat"]["club"].rows())
            EXPECT_TRUE(members.contains(line["user"].words("name"))) << write(line);
        for (const Value& packet : state["hbhuodong"]["hblist"].rows())
            EXPECT_TRUE(members.contains(packet.words("name"))) << write(packet);
        for (const Value& find : state["peacekingdom"]["enemy"].rows())
            EXPECT_TRUE(members.contains(find.words("finder"))) << write(find);
        EXPECT_GE(state["peacekingdom"]["enemy"].rows().size(), 5);
    };
    expectMembers();
    account.ask("peacekingdom.probe");
    account.ask("club.delClub", R"({"password":"123456"})");
    account.second += hour;
    account.ask("club.clubRand");
    expectMembers();
    // Five finds belong to the members of the new union, and the sixth is the one that he made
    // before he left.
    EXPECT_EQ(account.state()["peacekingdom"]["enemy"].rows().size(), 6) << "his own find stays";
}

// Searches five times and keeps the last find, so the chief has to turn up at the fifth search at
// the latest, and still be there to be fought.
TEST(Promises, TheRebelsChiefCanBeFoundAndHurt) {
    Account account;
    account.ask("peacekingdom.tptg");
    const auto hurt = [&account] { return account.state()["peacekingdom"]["info"]["boss"].whole("hurt"); };
    const Id before = hurt();
    Value find;
    for (int explore = 0; explore < 5; ++explore) {
        // Fills up the tries before each search; otherwise they could run out before the fifth.
        account.given("peacekingdom.times.num", "3");
        find = account.ask("peacekingdom.probe")["a"]["peacekingdom"]["probing"];
    }
    EXPECT_EQ(find.whole("type_id"), 1);
    account.ask("peacekingdom.play", R"({"hid":51,"id":)" + toText(find.whole("id")) + "}");
    EXPECT_GT(hurt(), before);
}

// Follows a union through his absence in three stages: days in which he doesn't play, two hours
// outside it on the same day, and three days outside it.
TEST(Promises, AUnionGoesOnWithoutHim) {
    Account account;
    const auto club = [&] { return account.ask("club.clubInfo")["a"]["club"]["clubInfo"]; };
    const auto expAfter = [&](Id days) {
        const Id before = club().whole("exp");
        account.second += days * day;
        return club().whole("exp") - before;
    };
    const Id daily = expAfter(1);
    EXPECT_GT(daily, 0);
    // Exactly three times the gain of one day. Time that is caught up in one go must count the
    // same as days that are visited one by one.
    EXPECT_EQ(expAfter(3), 3 * daily);
    std::set<Id> days;
    for (const Value& entry : account.state()["club"]["clubLog"].rows()) days.insert(entry.whole("time") / day);
    // One day and then three have passed, which makes at least four different days in the log.
    // Dividing the time by the length of a day gives each day its number.
    EXPECT_GE(days.size(), 4) << "its log tells of each";

    account.ask("club.delClub", R"({"password":"123456"})");
    account.second += hour;
    // Applies and then looks at the pages that let the others' work be reckoned. It is called
    // three times, and that work may not be added again when he returns on the same day.
    const auto join = [&] {
        account.ask("club.clubApply", R"({"cid":20002})");
        for (const char* part : {"clubBossInfo", "householdInfo"})  // what others kill and build counts only once
            account.ask("club." + std::string(part));
    };
    join();
    account.ask("club.dayGongXian", R"({"dcid":1})");
    const auto packets = [&account] { return account.state()["hbhuodong"]; };
    const Value packet = packets()["hblist"].rows().back();
    account.ask("huodong.hd295getHb",
                R"({"fuid":)" + toText(packet.whole("uid")) + R"(,"id":)" + toText(packet.whole("id")) + "}");
    // What he leaves behind. After two hours away all four sums must be equal, neither reset nor
    // grown; after three days the experience must be higher.
    const Value left = club();
    account.second += hour;
    account.ask("club.outClub");
    account.second += hour;
    join();
    for (const char* sum : {"level", "exp", "fund", "goldLimit"}) EXPECT_EQ(club().whole(sum), left.whole(sum)) << sum;
    // His own row is the last one, and it still knows of the contribution that he made before he
    // left.
    EXPECT_EQ(club()["members"].rows().back().whole("jianshe"), 1);
    EXPECT_EQ(packets()["receiveRedList"].rows().size(), 1) << "nor has he another share of what he has had";
    account.second += hour;
    account.ask("club.outClub");
    account.second += 3 * day;
    join();
    EXPECT_GT(club().whole("exp"), left.whole("exp"));
}

// He leaves a trace in one union, visits another, and returns. Each trace must be missing in the
// second and present again in the first, so nothing may be shared between unions or lost with the
// move.
TEST(Promises, EachUnionKeepsWhatItTellsHimAndHowFarItIs) {
    Account account;
    account.ask("club.delClub", R"({"password":"123456"})");
    // Leaves whatever union he is in and enters the given one, with an hour before each of the two
    // steps. The boss page is asked for at the end, so that the section is filled before it is
    // read.
    const auto join = [&account](const std::string& club) {
        account.second += hour;
        account.ask("club.outClub");
        account.second += hour;
        account.ask("club.clubApply", R"({"cid":)" + club + "}");
        account.ask("club.clubBossInfo");
    };
    const auto score = [&account] {
        return account.ask("huodong.hd250Info")["a"]["cbhuodong"]["myclubRid"].whole("score");
    };
    const auto lanterns = [&account] {
        return account.ask("huodong.hd330Info")["a"]["yxhuodong"]["yuanxiao"].whole("clubCons");
    };
    join("20002");
    // The next requests each leave something to be found again: a fight, a contribution, a spoken
    // line and a cooked dish.
    const List bosses = account.state()["club"]["bossInfo"].rows();
    account.ask("club.clubBossPK", R"({"id":1,"cbid":)" + toText(bosses.back().whole("id")) + "}");
    account.ask("club.dayGongXian", R"({"dcid":1})");
    account.ask("chat.club", R"({"msg":"来也"})");
    account.ask("huodong.hd330Up", R"({"type":1,"num":10})");
    const Id scored = score(), cooked = lanterns();
    const std::pair<const char*, const char*> logs[] = {{"club", "clubLog"}, {"club", "heroLog"}, {"chat", "club"}};
    std::vector<std::string> own;
    for (const auto& [section, log] : logs) {
        const List lines = account.state()[section][log].rows();
        // The chat has its newest line at the end, the other two logs at the front. Read right
        // after his deeds, these are his own lines.
        own.push_back(write(std::string(section) == "chat" ? lines.back() : lines.front()));
    }
    for (const bool isBack : {false, true}) {
        // First away, then back. Each comparison with `isBack` therefore checks two things: what
        // is his is absent or smaller elsewhere, and at least as large at home.
        join(isBack ? "20002" : "20004");
        // The index runs along with the logs, so `own[i]` is the line that was taken from the same
        // log.
        for (std::size_t i = 0; const auto& [section, log] : logs)
            EXPECT_EQ(write(account.state()[section][log]).find(own[i++]) != std::string::npos, isBack) << log;
        EXPECT_EQ(score() >= scored, isBack);
        EXPECT_EQ(lanterns() >= cooked, isBack);
    }
}

TEST(Promises, WhoHasHandedOverHisUnionFindsItAgain) {
    Account account;
    // The list is kept from before the changes, so a seat number means the same person throughout,
    // even if posts or contributions reorder the members later.
    const Value members = account.ask("guide.login")["a"]["club"]["clubInfo"]["members"];
    const auto uidOn = [&members](Id seat) { return toText(members.rows()[seat].whole("id")); };
    const auto handOver = [&](Id seat) { return R"({"password":"123456","fuid":)" + uidOn(seat) + "}"; };
    account.ask("club.memberPost", R"({"postid":2,"fuid":)" + uidOn(6) + "}");
    // The post alone doesn't make him a successor. The refusal must also leave the leadership
    // where it was, as the next request hands it to somebody else.
    EXPECT_TRUE(account.refuses("club.transWang", handOver(6))) << "he has contributed too little";
    account.ask("club.transWang", handOver(1));
    account.ask("club.outClub");
    account.second += 10 * day;
    account.ask("club.clubApply", R"({"cid":20013})");
    account.second += minute;
    account.ask("user.adok");
    const Value reply = account.ask("club.clubInfo");
    // The same number as before: he is neither missing nor listed twice, and nobody was lost while
    // he was away.
    EXPECT_EQ(reply["a"]["club"]["clubInfo"]["members"].rows().size(), members.rows().size());
}

// The last row of the list is the current day. One bill of 30 must raise the number of payers by
// one and the total by exactly 30, so the others' payments may not move between the two looks.
TEST(Promises, HisPaymentIsOneMoreForTheUnion) {
    Account account;
    account.ask("guide.login");
    account.second += day;
    const auto today = [&] { return account.ask("huodong.hd445Info")["a"]["bhczhuodong"]["clubczinfo"].rows().back(); };
    const Value before = today();
    account.given("notes.charge.bills", R"([{"id":1,"bill":"a","price":30}])");
    account.ask("order.orderBack");
    EXPECT_EQ(today().whole("num"), before.whole("num") + 1);
    EXPECT_EQ(today().whole("constotal"), before.whole("constotal") + 30);
}

// Three servants strike the boss. The amount that the ranking shows beside his name must equal
// what his own contribution has really gained.
TEST(Promises, ABossPaysWhatItsRankingTellsAndSleepsAtNight) {
    Account account;
    account.ask("guide.login");
    const auto contribution = [&] { return account.state()["club"]["memberInfo"].whole("allgx"); };
    const Id before = contribution();
    for (const char* servant : {"1", "2", "3"})
        account.ask("club.clubBossPK", R"({"cbid":6,"id":)" + std::string(servant) + "}");
    for (const Value& one : account.ask("club.clubBossHitList", R"({"id":6})")["a"]["club"]["uidLog"]["list"].rows())
        if (toText(one.whole("uid")) == account.uid) EXPECT_EQ(one.whole("gx"), contribution() - before);

    const std::string open = R"({"cbid":7,"type":2})";
    // From noon this is a quarter to midnight, when opening a boss is refused. An hour later, at a
    // quarter to one, the same request is accepted.
    account.second += 11 * hour + 45 * minute;
    EXPECT_TRUE(account.refuses("club.clubBossOpen", open));
    account.second += hour;
    EXPECT_FALSE(account.refuses("club.clubBossOpen", open));
}

TEST(Promises, WhoCostsHisFoeNothingHasDoneNoDamage) {
    Account account;
    const std::string war = R"({"cid":70009})";  // in which somebody hides in fog
    const Value hits = account.ask("club.kuaLookHit", war)["a"]["club"]["clubKuahit"];
    bool isSpared = false;
    for (const Value& round : account.ask("club.kuaPKbflog", war)["a"]["club"]["clubKuapklog"].rows()) {
        // In each round "my" and "f" are the two sides, and the loser is the one who is not the
        // winner. The same keys choose the side in the list of hits.
        const std::string winner = round["pk"]["my"].whole("is_win") ? "my" : "f", loser = winner == "f" ? "my" : "f";
        const std::string beaten = round["in"][loser].words("name");
        // Keeps the rounds in which the winner goes out with the power he came in with. Rounds
        // without a named loser say nothing about damage and are passed over.
        if (beaten.empty() || round["pk"][winner].whole("power") != round["in"][winner].whole("power")) continue;
        isSpared = true;
        for (const Value& one : hits[loser]["list"].rows())
            if (one.words("name") == beaten) EXPECT_EQ(one.whole("hit"), 0) << beaten;
    }
    // Shows that such a round did occur; without it the test would pass even if the loop had
    // compared nothing.
    EXPECT_TRUE(isSpared);
}

// What was told of a finished war must stay the same, both when a fighter's post changes
// afterwards and when the next war has begun.
TEST(Promises, AWarThatIsOverStaysAsItWas) {
    Account account;
    account.ask("club.kuaPKinfo");
    account.second += 16 * minute;
    const auto damage = [&] {
        return write(account.ask("club.kuaLookHit", R"({"cid":20013})")["a"]["club"]["clubKuahit"]);
    };
    const std::string before = damage();
    // Two empty reports would be equal as well, so there must be some hits to compare.
    EXPECT_NE(before.find("hit"), std::string::npos);
    const Id entrant = account.state()["club"]["clubInfo"]["members"].rows()[3].whole("id");
    account.ask("club.memberPost", R"({"postid":5,"fuid":)" + toText(entrant) + "}");
    EXPECT_EQ(damage(), before);
    account.second += 30 * minute;  // the next one has begun
    EXPECT_EQ(damage(), before);
}

// Goes to the last hour of the event, uses one free try, and then goes to the first hour after its
// end, while the page can still be seen.
TEST(Promises, NothingIsFreeOnceAnEventOnlyShowsItsResults) {
    Account account;
    const auto expectFree = [&](Id outer, Id inner, Id tree) {
        const Value state = account.state(), wheels = state["zphuodong"]["zhuanpan"]["cfg"];
        EXPECT_EQ(wheels["wairwd"]["cd"].whole("num"), outer);
        EXPECT_EQ(wheels["neirwd"]["cd"].whole("num"), inner);
        EXPECT_EQ(state["zchuodong"]["zhaocai"]["cfg"]["rwd"]["cd"].whole("num"), tree);
    };
    for (const Value& event : account.ask("guide.login")["a"]["huodonglist"]["all"].rows())
        if (event.whole("id") == 290) account.second = event.whole("eTime") - hour;
    account.ask("huodong.hd290Info");
    account.ask("huodong.hd294Info");
    expectFree(3, 1, 1);
    account.ask("huodong.hd290Yao", R"({"type":1,"num":1})");
    // One turn of the outer wheel takes one of its three free tries and leaves the inner wheel and
    // the tree alone.
    expectFree(2, 1, 1);
    account.second += 2 * hour;
    const Value wheels = account.ask("huodong.hd290Info")["a"]["zphuodong"]["zhuanpan"]["cfg"];
    EXPECT_EQ(wheels["wairwd"]["cd"].whole("next"), 0) << "it promises another";
    expectFree(0, 0, 0);
}

// The second after the end must lie in the same hour. An event that ends at 23:59:59 would fail,
// since one page would name 23 o'clock and the other midnight.
TEST(Promises, AnEventEndsInTheSameHourOnEachPage) {
    Account account;
    for (const Value& event : account.ask("guide.login")["a"]["huodonglist"]["all"].rows()) {
        const Id end = event.whole("eTime");  // the fortune sticks' page reads the next second
        EXPECT_EQ(end / hour, (end + 1) / hour) << write(event);
    }
}

TEST(Promises, OthersTalkWhileHePlays) {
    Account account("newcomer");
    const auto lines = [&] { return account.state()["chat"]["sev"].rows().size(); };
    account.ask("guide.login");
    const std::size_t before = lines();
    account.second += 5 * minute;
    account.ask("user.jingYing", R"({"jyid":2})");
    EXPECT_GT(lines(), before);
}

// Place 0 means that he isn't in the ranking at all. Strength that he had from the start doesn't
// count, and the first growth gives him a place.
TEST(Promises, OnlyWhoHasGrownHasAPlaceInTheRace) {
    Account account("newcomer");
    const auto place = [&] { return account.ask("huodong.hd252Info")["a"]["cbhuodong"]["myshiliRid"].whole("rid"); };
    EXPECT_EQ(place(), 0);
    account.ask("hero.upgradeTen", R"({"id":1})");
    EXPECT_GT(place(), 0);
}

// An hour after the end, growth must add nothing. A day later another round runs, and growth
// counts again, so the block may not outlast the pause.
TEST(Promises, ARaceCountsNothingAfterItsEnd) {
    Account account("newcomer");
    const auto score = [&] { return account.ask("huodong.hd252Info")["a"]["cbhuodong"]["myshiliRid"].whole("score"); };
    account.ask("guide.login");
    for (const Value& event : account.state()["huodonglist"]["all"].rows())
        if (event.whole("id") == 252) account.second = event.whole("eTime") + hour;
    account.ask("guide.login");
    account.ask("hero.upgradeTen", R"({"id":1})");
    EXPECT_EQ(score(), 0);
    account.second += day;
    account.ask("guide.login");
    account.ask("hero.upgradeTen", R"({"id":2})");
    EXPECT_GT(score(), 0);
}

TEST(Promises, AnEventWhosePlacesArePaidTakesNothingMore) {
    // Each row holds the section to watch, the request that opens the page, the move, and its
    // fields.
    const std::tuple<const char*, const char*, const char*, const char*> moves[] = {
        {"peacekingdom", "peacekingdom.tptg", "peacekingdom.probe", "{}"},
        {"tomb", "tomb.tomb", "tomb.probe", R"({"id":100})"},
        {"hunt", "hunt.hunt", "hunt.play", R"({"id":4})"},
        {"treasure", "huodong.hd422Info", "huodong.hd422play", R"({"id":1})"},
        {"LabaDay", "huodong.hd286Info", "huodong.hd286buy", R"({"id":1})"},
        {"tomb", "tomb.tomb", "tomb.buy", R"({"id":2})"}};
    Account account;
    // The page is opened before the first copy is taken, so that what the visit itself changes
    // isn't mistaken for an effect of the move.
    const auto changes = [&](const char* section, const char* look, const char* move, const char* fields) {
        account.ask(look);
        const std::string before = write(account.state()[section]);
        account.ask(move, fields);
        return write(account.state()[section]) != before;
    };
    // The moves must work while the events run. Otherwise the second round, in which none may
    // change anything, would prove nothing.
    for (const auto& [section, look, move, fields] : moves) EXPECT_TRUE(changes(section, look, move, fields)) << move;
    account.second += 7 * day - 11 * hour;  // the day after its last
    for (const auto& [section, look, move, fields] : moves) EXPECT_FALSE(changes(section, look, move, fields)) << move;
}

TEST(Promises, WhatHePaysAndSpendsAfterAnEventsEndCountsForNoGift) {
    Account account;
    const auto counted = [&] {
        return std::array{account.ask("huodong.hd201Info")["a"]["xshuodong"]["cash"].whole("cons"),
                          account.ask("huodong.hd261Info")["a"]["czhuodong"]["total"].whole("cons"),
                          account.ask("huodong.hd285Info")["a"]["doubleEleven"]["leiji"].whole("total")};
    };
    // Pays and spends in one go, so that counters of both kinds are moved. The bill needs a new
    // name each time, to stand for a new payment and not for one already booked.
    const auto pay = [&](const std::string& bill) {
        account.given("notes.charge.bills", R"([{"id":1,"price":30,"bill":")" + bill + R"("}])");
        account.ask("order.orderBack");
        account.ask("shop.shopGift", R"({"id":1,"num":1})");
        return counted();
    };
    const auto first = counted(), second = pay("a");
    for (std::size_t i = 0; i < first.size(); ++i) EXPECT_GT(second[i], first[i]) << i;
    account.second += 7 * day - 11 * hour;  // the day after their last
    // All three counts are compared at once, and none may differ from the last look before the
    // end.
    EXPECT_EQ(pay("b"), second);
}

// For each event, the id is of something that he has earned by then without doing more than
// looking. A month later it must be in the letter of leftovers.
TEST(Promises, WhatHeHasEarnedAtAnEventAndNotFetchedComesByLetter) {
    for (const auto& [event, prize] : {std::pair{"346", 1219}, {"343", 1204}, {"427", 1211}, {"261", 1}, {"287", 65}}) {
        Account account;
        account.ask("guide.login");
        account.ask("huodong.hd" + std::string(event) + "Info");
        account.second += 30 * day;
        const List gifts = account.letter("活动余礼")["items"].rows();
        EXPECT_TRUE(std::ranges::any_of(gifts, [&](const Value& gift) { return gift.whole("id") == prize; })) << event;
    }
}

// Plays the same days twice, once fetching one reward by hand. The letters must differ by exactly
// those 60000: a reward that was fetched may not come again, and the rest must come in both cases.
TEST(Promises, WhatTheUnionsRechargesHaveEarnedComesByLetterOnce) {
    const auto silverSent = [](bool hasClaimed) {
        Account account;
        account.ask("guide.login");
        if (hasClaimed) EXPECT_EQ(silverOf(account, "huodong.hd445Rwd", R"({"day":1,"id":3})"), 60000);
        account.second += 5 * day;
        Id silver = 0;
        for (const Value& gift : account.letter("活动余礼")["items"].rows())
            silver += gift.whole("id") == 2 ? gift.whole("count") : 0;
        return silver;
    };
    EXPECT_EQ(silverSent(false), silverSent(true) + 60000);
}

// Outside a union the pot shows 0. After his return it may hold more than before, as the others go
// on cooking, but not less.
TEST(Promises, HisUnionsPotIsAsFullAsHeHasLeftItToday) {
    Account account;
    const auto progress = [&account] {
        account.ask("huodong.hd330Info");
        return account.state()["yxhuodong"]["yuanxiao"].whole("clubCons");
    };
    const Id before = progress();
    account.leaveUnion();
    EXPECT_EQ(progress(), 0);
    account.comeBackToUnion();
    EXPECT_GE(progress(), before);
}

TEST(Promises, TheOthersHoldBanquetsEveryDay) {
    Account account;
    account.ask("guide.login");
    const auto best = [&account] { return account.ask("jiulou.jlRanking")["a"]["jiulou"]["yhList"].rows()[0]; };
    const Value before = best();
    account.second += 3 * day;
    EXPECT_GT(best().whole("num"), before.whole("num"));
}

TEST(Promises, APreselectionThatIsOverStaysAsItWas) {
    Account account;
    account.ask("guide.login");
    // The times are given relative to the clock: the preselection closes in ten minutes and is
    // shown until twenty minutes from now.
    account.given("huodonglist.all.300", R"({"yueTime":"$now+600","yushowTime":"$now+1200"})");
    // Moves two days on before it reads, so both looks come after the end, the second one two days
    // after the first.
    const auto ranks = [&account] {
        account.second += 2 * day;
        return write(account.ask("kuayamen.getYxRank")["a"]["cbhuodong"]);
    };
    const std::string first = ranks();
    EXPECT_EQ(ranks(), first);
}

// He is outside a union now, so events that need one must lose their mark. For each icon that
// still calls him, the page behind it is opened and must not be refused.
TEST(Promises, NoIconCallsHimToWhatHeIsRefused) {
    Account account;
    account.ask("guide.login");
    account.leaveUnion();
    for (const Value& event : account.state()["huodonglist"]["all"].rows()) {
        const std::string look = activity::actionOf(event.whole("id"), "Info");
        if (event.whole("news") != 0 && cs::isQuestion(look))
            EXPECT_FALSE(account.refuses(look)) << event.words("title");
    }
}

TEST(Promises, HisFirstUnionIsAsHeHasLeftItToday) {
    Account account;
    account.ask("guide.login");
    const auto packets = [&account] { return account.state()["hbhuodong"]; };
    const Value packet = packets()["hblist"].rows().back();
    account.ask("huodong.hd295getHb",
                R"({"fuid":)" + toText(packet.whole("uid")) + R"(,"id":)" + toText(packet.whole("id")) + "}");
    const auto finds = [&account] {
        // A multiset, since two finds may carry the same id, and a lost duplicate should be
        // noticed too.
        std::multiset<Id> ids;
        for (const Value& find : account.state()["peacekingdom"]["enemy"].rows()) ids.insert(find.whole("id"));
        return ids;
    };
    std::multiset<Id> found = finds();
    account.leaveUnion();
    EXPECT_TRUE(packets()["hblist"].rows().empty());
    // He finds one more while he has no union. It belongs to him and not to the union, so it joins
    // the list that is expected after his return.
    found.insert(account.ask("peacekingdom.probe")["a"]["peacekingdom"]["probing"].whole("id"));
    account.comeBackToUnion();
    EXPECT_EQ(packets()["receiveRedList"].rows().size(), 1u);
    EXPECT_EQ(finds(), found);
}

TEST(Promises, HisUnionsPasswordIsTheSameWhenHeHasAnotherName) {
    Account account;
    // Enough of this item for both changes of name.
    account.given("item.itemList.115.count", "2");
    account.ask("user.resetName", R"({"name":"wang123"})");
    // The password is the same text as his name at that time. When the name changes, the password
    // must not be changed along with it.
    account.ask("club.clubPwd", R"({"password":"wang123"})");
    account.ask("user.resetName", R"({"name":"王二"})");
    EXPECT_FALSE(account.refuses("club.delClub", R"({"password":"wang123"})"));
}

// The row whose id, written as text, equals the given step of a path, or an empty value if there
// is none.
Value rowWith(const Value& list, const std::string& id) {
    for (const Value& row : list.rows())
        if (toText(row.whole("id")) == id) return row;
    return {};
}

// Gives 500 of a tool, lets 20 days pass, and expects at least as many. Points may begin anew with
// a round, but tools may not.
TEST(Promises, ToolsOfAnEventLastOverItsRounds) {
    for (const auto& [event, path] : {std::pair<std::string, std::string>{"298", "newyear.bag.yanhua"},
                                      {"330", "yxhuodong.yuanxiao.hasxl"},
                                      {"346", "zqhuodong.user.items.227.num"},
                                      {"280", "xghuodong.bag.259.count"},
                                      {"332", "qmhuodong.qingming.quan"},
                                      {"422", "treasure.bag.yanhua"}}) {
        Account account;
        account.ask("guide.login");
        const std::string info = "huodong.hd" + event + "Info";
        account.ask(info);
        account.given(path, "500");
        account.second += 20 * day;
        account.ask(info);
        Value now = account.state();
        std::istringstream steps(std::regex_replace(path, std::regex("\\."), " "));
        // Goes down the path one step at a time, as `given` does: in a list the step is the id of
        // a row, elsewhere the name of a field. In "xghuodong.bag.259.count", 259 picks the row of
        // the bag.
        for (std::string step; steps >> step;) now = now.kind == Json::Kind::list ? rowWith(now, step) : now[step];
        EXPECT_GE(std::stoll(write(now)), 500) << event;
    }
}

// The enemy is brought so near to his end that the next blow is the last. The score announced for
// it must be what the shop's score really gains.
TEST(Promises, TheLastBlowAtTheKingPaysWhatItShows) {
    Account account;
    account.second += 10 * minute;
    account.ask("wordboss.wordboss");
    account.given("wordboss.ge2dan.damage", "399999999");
    const auto score = [&] { return account.state()["wordboss"]["shop"].whole("score"); };
    const Id before = score();
    const Value won = account.ask("wordboss.hitgeerdan", R"({"id":1})")["a"]["wordboss"]["win"]["g2dKill"];
    EXPECT_EQ(score() - before, won.whole("score")) << write(won);
}

// Adds up his points in the list of today and in those of past days, and compares the sum with the
// overall list. This is done for a stranger and for himself, on the first day and on the second,
// when there is a past to add.
TEST(Promises, WhatAPlayerHasInAllDaysIsTheSumOfTheDays) {
    Account account;
    for (Id days = 0; days < 2; ++days, account.second += day) {
        const Value ranks = account.ask("huodong.hd298paihang")["a"]["newyear"];
        for (const std::string& who : {stranger(1).words("name"), account.state()["user"]["user"].words("name")}) {
            const auto in = [&who](const Value& list) {
                for (const Value& row : list.rows())
                    if (row.words("name") == who) return row.whole("num");
                // Has the type `Id`, as the other return does; a plain 0 would leave the lambda
                // without one return type.
                return Id(0);
            };
            Id sum = in(ranks["dayRankList"]);
            for (const Value& past : ranks["historyRankList"].rows()) sum += in(past["list"]);
            EXPECT_EQ(sum, in(ranks["totalRankList"])) << who << " " << days;
        }
    }
}

// One account looks at the festival on its fifth day: nothing today, but something in total. The
// other doesn't look until it is over and still gets its letter.
TEST(Promises, WhoFirstLooksLateAtAFestivalHasHisPointsFromItsFirstDays) {
    Account account, away;
    for (Account* one : {&account, &away}) one->ask("guide.login");
    account.second += 4 * day;
    const Value ranks = account.ask("huodong.hd298paihang")["a"]["newyear"];
    EXPECT_EQ(ranks["mydayRankRid"].whole("myScore"), 0);
    EXPECT_GT(ranks["mytotalRankRid"].whole("myScore"), 0);

    away.second += 7 * day;
    EXPECT_FALSE(away.letter("新年夜放榜")["items"].rows().empty());
    EXPECT_TRUE(away.letter("中秋放榜").names.empty()) << "it comes in the next round";
}

TEST(Promises, ToolsThatAFestivalDoesNotSellComeAsItsShopSays) {
    Account account;
    account.ask("huodong.hd280Info");
    account.ask("huodong.hd283Info");
    // The tool is chosen by its position in the bag, not by its id, so a new order of the bag
    // would change what is compared.
    const auto has = [&](const char* section, std::size_t tool) {
        return account.state()[section]["bag"].rows()[tool].whole("count");
    };
    const Id drums = has("xghuodong", 2), crackers = has("xghuodong", 3), fireworks = has("nationalDay", 0);
    account.ask("shop.shoplist");
    account.ask("shop.shopGift", R"({"id":1,"num":1})");
    account.given("notes.charge.bills", R"([{"id":1,"bill":"a","price":30}])");
    account.ask("order.orderBack");
    EXPECT_GT(has("xghuodong", 2), drums);
    EXPECT_GT(has("xghuodong", 3), crackers);
    // These tools come with a new day and not with a purchase, so they are counted after midnight.
    account.second += day;
    account.ask("huodong.hd283Info");
    EXPECT_GT(has("nationalDay", 0), fireworks);
}

TEST(Promises, TheUnionBuildsAlsoWithoutHim) {
    Account account;
    const auto fund = [&] { return account.ask("club.clubInfo")["a"]["club"]["clubInfo"].whole("fund"); };
    const Id before = fund();
    account.second += day;
    EXPECT_GT(fund(), before);
}

TEST(Promises, WhatWasWonInADuelAndNotFetchedComesByLetter) {
    Account account;
    account.ask("huodong.hd342Info");
    account.second += minute;
    account.ask("huodong.hd342Send", R"({"id":2})");
    account.second += day;
    EXPECT_FALSE(account.letter("对决散场")["items"].rows().empty());
    EXPECT_FALSE(account.letter("对决放榜")["items"].rows().empty());
}

TEST(Promises, GiftsByChanceGoToNobodyInTheNunnery) {
    constexpr Id wifeAtHome = 5;
    Account account;
    account.ask("guide.login");
    const auto wives = [&] { return account.state()["wife"]["wifeList"].rows(); };
    for (const Value& wife : wives())
        if (const Id id = wife.whole("id"); id != wifeAtHome)
            account.given("wife.wifeList." + toText(id) + ".banish", "1");
    const List before = wives();
    // Nine gifts that went to any of at least ten wives would hardly all hit the same one by luck,
    // so chance can't hide a mistake here.
    ASSERT_GT(before.size(), 9u);
    account.given("item.itemList.106.count", "9");
    for (int gift = 0; gift < 9; ++gift) account.ask("item.useitem", R"({"id":106,"count":1})");
    // Each gift adds 1 of love: all 9 must have gone to the one at home and 0 to each of the
    // others.
    for (std::size_t i = 0; i < before.size(); ++i)
        EXPECT_EQ(wives()[i].whole("love") - before[i].whole("love"), before[i].whole("id") == wifeAtHome ? 9 : 0);
}

TEST(Promises, WhatHeHasForAWhileLeavesHim) {
    Account account;
    account.ask("guide.login");
    account.given("wife.wifeList.1.skill.6.level", "0");
    account.given("wife.wifeList.1.love", "10");
    account.given("item.itemList.805.count", "1");
    account.ask("item.useitem", R"({"id":805,"count":1})");  // her dress, on trial
    const auto dresses = [&] { return account.state()["wife"]["skin"]["list"].rows()[0]["list"].rows().size(); };
    // The dress lasts three days, and its end is exact: a minute before, it can be worn and is
    // listed; at the full three days, it is refused and gone.
    for (const auto& [left, owned] : {std::pair{minute, 1u}, {0 * minute, 0u}}) {
        account.second = 1893499200 + 3 * day - left;
        EXPECT_EQ(account.refuses("skin.wifeDress", R"({"wid":1,"id":1})"), owned == 0);
        account.ask("user.adok");
        EXPECT_EQ(dresses(), owned);
    }
    // The dress was on trial, so the skill that was set to 0 before must still be at 0 when it has
    // gone.
    const auto lastSkill = [&] {
        return account.state()["wife"]["wifeList"].rows()[0]["skill"].rows()[5].whole("level");
    };
    EXPECT_EQ(lastSkill(), 0);

    account.ask("chenghao.setChengHao", R"({"chid":2})");
    const auto worn = [&] { return account.state()["user"]["user"].whole("chenghao"); };
    // The title is put on three days after the start, so this is day 30, on which he still wears
    // it. On day 31 it must be gone, and a plain request is enough to take it off.
    account.second += 27 * day;
    account.ask("guide.login");
    EXPECT_EQ(worn(), 2);
    account.second += day;
    account.ask("user.adok");
    EXPECT_EQ(worn(), 0);
}

TEST(Promises, TheSideWithTheHigherTotalWinsTheDuel) {
    Account account;
    // Makes one side far stronger, so that the result depends on the totals and not on a near tie.
    account.given("hero.heroList.1.aep.e1", "1e12");
    for (const char* kind : {"servants", "wives"}) {
        SCOPED_TRACE(kind);
        account.ask("huodong.hd342Info");
        account.second += minute;
        account.ask("huodong.hd342Send", R"({"id":1})");
        account.second += 5 * minute;
        const Value sides = account.ask("huodong.hd342Goto")["a"]["djhuodong"]["details"];
        // Sorts the two sides by their total, the higher first, so the winner's id must be that of
        // the front one. The last check rules out a tie.
        const List both = bestFirst(sides["pk"].rows(), "allPower");
        EXPECT_EQ(sides.whole("winID"), both.front().whole("pkID"));
        EXPECT_GT(both.front().whole("allPower"), both.back().whole("allPower"));
        account.second += hour;
    }
}

TEST(Promises, WhatHeRaisesCountsForHisUnionAndHisServer) {
    Account account;
    const auto scoreIn = [&](const char* race, const char* section, const char* own) {
        return account.ask(race)["a"][section][own].whole("score");
    };
    const auto ofUnion = [&] { return scoreIn("huodong.hd310Info", "cbhuodong", "myclubShiliRid"); };
    const auto ofServer = [&] { return scoreIn("huodong.hd313UserRank", "kuacbhuodong", "mykuaquRid"); };
    account.ask("guide.login");
    // The trailing underscore is needed because `union` is a keyword. Both scores are taken before
    // the change, and each must grow by exactly the same amount.
    const Id union_ = ofUnion(), server = ofServer();
    constexpr Id more = 50'000'000;
    const Id force = account.state()["user"]["ep"].whole("e1");
    account.given("user.ep.e1", std::to_string(force + more));
    EXPECT_EQ(ofUnion(), union_ + more);
    EXPECT_EQ(ofServer(), server + more);
    EXPECT_GE(ofServer(), scoreIn("huodong.hd313UserRank", "kuacbhuodong", "mykuashiliRid"));
}

TEST(Promises, OneKeyFindsAndTurnsWhatTheSameTapsDo) {
    Account account;
    // So much force and so many men that the sweep can't fail for want of either.
    account.given("user", R"({"ep":{"e1":1e15},"user":{"army":1e15}})");
    const Value swept = account.ask("taofa.rootPlay", R"({"gid":60})")["a"]["taofa"]["win"]["pvewin"]["items"];
    const Items finds = prizes::thingsFrom("围剿乱党");
    EXPECT_TRUE(std::ranges::any_of(
        swept.rows(), [&](const Value& one) { return std::ranges::count(finds, one.whole("id"), &Item::id) > 0; }));

    // Eight runs with the same preparation. If cards weren't turned, each run would give the same
    // sum and the set would hold one value; at least two different ones show that chance was at
    // work.
    std::set<Id> sums;  // of the experience for his skills, which only cards bring
    account.ask("yamen.yamen");
    for (int sortie = 0; sortie < 8; ++sortie) {
        account.given("yamen.info", R"({"state":2,"qhid":2})");
        account.ask("yamen.pizun");
        // The opponent has to stand long enough for the automatic play to go through many rounds.
        account.given("yamen.fight.hp", "1e15");
        Id sum = 0;
        for (const Value& one : account.ask("yamen.oneKeyPlay")["a"]["yamen"]["onekey"]["items"].rows())
            if (one.whole("kind") == reward::skillExperience) sum = one.whole("count");
        sums.insert(sum);
    }
    EXPECT_GT(sums.size(), 1u);
}

/// He has tapped for one chapter, and the new day begins at the first.
TEST(Promises, ASweepThatArrivesAfterMidnightTakesNothing) {
    Account account;
    account.ask("guide.login");
    const auto army = [&] { return account.state()["user"]["user"].whole("army"); };
    const Id before = army();
    // Taken before midnight: it is the request that was already on its way. The army must be
    // untouched when it arrives, while the same request a minute later is taken as his wish and
    // costs men.
    const std::string chapter = R"({"gid":)" + toText(account.state()["taofa"]["playInfo"].whole("gid")) + "}";
    account.second += day;
    account.ask("taofa.rootPlay", chapter);
    EXPECT_EQ(army(), before);
    account.second += minute;
    account.ask("taofa.rootPlay", chapter);
    EXPECT_LT(army(), before);
}

TEST(Promises, AHoeThatWasEarnedYesterdayIsNotClaimedAsOneOfToday) {
    Account account;
    account.ask("guide.login");
    account.ask("huodong.hd296Info");
    const auto claim = [&account](const char* task) { return !account.refuses("huodong.hd296Task", task); };
    EXPECT_TRUE(claim(R"({"id":2})"));
    account.second += day;
    EXPECT_FALSE(claim(R"({"id":3})"));
}

/// Who copies it from a card proposes a marriage with it, or blocks what he says.
TEST(Promises, ANeighbourHasOneNumberInAllRankings) {
    // Finds a neighbour by name in a ranking, then asks for her card by the number shown there,
    // and returns the number on the card. So both must agree, and 0 means that she wasn't found.
    Account account("newcomer");
    const auto numberIn = [&](const std::string& type, const char* board) {
        for (const Value& row :
             account.ask("ranking.paihang", R"({"type":)" + type + "}")["a"]["ranking"][board].rows())
            if (const std::string uid = toText(row.whole("uid")); row.words("name") == "萧若兰")
                return account.ask("user.getFuserMember", R"({"id":)" + uid + "}")["a"]["user"]["fuser"].whole("id");
        return Id();
    };
    // The millions of a number are the same for players of one server: 2000505 gives 2.
    EXPECT_EQ(numberIn("1", "shili") / 1000000, account.state()["user"]["user"].whole("uid") / 1000000);
    EXPECT_EQ(numberIn("1", "shili"), numberIn("4", "shiliKua"));
    EXPECT_TRUE(account.refuses("user.getFuserMember", R"({"id":2000505})")) << "nobody has that of another server";
}

TEST(Promises, WhoeverIsToComeAndLivesWithHimAlreadySendsAGreeting) {
    Account account("newcomer");
    account.given("hero.heroList.47", R"({"level":1})");
    account.given("fuli.fchofuli.type", "1");
    const Value shown = account.ask("fuli.fcho")["a"]["msgwin"]["items"].rows().front();
    const List bag = account.state()["item"]["itemList"].rows();
    // The servant is with him already, so a greeting takes his place. The reply must show that
    // very thing, and the next check makes sure that it is in the bag as well.
    EXPECT_EQ(shown.whole("id"), greetingFrom({.id = 47, .kind = reward::servant}).id);
    EXPECT_TRUE(std::ranges::any_of(bag, [&](const Value& one) { return one.whole("id") == shown.whole("id"); }));
}

TEST(Promises, WithOneKeyTheyStudyWhoCanStillLearn) {
    Account account("newcomer");
    // There is a single desk, and the first servant is given levels that leave him nothing to
    // learn, so the second must be seated.
    account.given("school", R"({"base":{"desk":1},"list":[{"id":1}]})");
    account.given("hero.heroList.1",
                  R"({"senior":1,"epskill":[{"id":1,"level":50}],"pkskill":[{"id":1,"level":200}]})");
    account.ask("school.allstart");
    EXPECT_EQ(account.state()["school"]["list"].rows()[0].whole("hid"), 2);
}

TEST(Promises, RivalsAtTheCabinetSendServantsOfTheirOwn) {
    Account account;
    account.ask("cabinet.cabinetInfo");
    // The rivals take part as time goes by, so the cabinet is looked at again before its ranking
    // is read.
    account.second += 2 * minute;
    account.ask("cabinet.cabinetInfo");
    const List ranks = account.ask("cabinet.thingInfo", R"({"id":1})")["a"]["cabinet"]["rwd"]["list"].rows();
    const auto first = [&](std::size_t rank) { return ranks.at(rank)["heroes"].rows().at(0).whole("heroid"); };
    EXPECT_NE(first(0), first(1));
}

TEST(Promises, AStudentTakesTheChestHomeThatWaitsOnHisDesk) {
    constexpr Id prestige = 40;
    Account account;
    account.ask("guozijian.gzj");
    account.second += 5 * minute;
    const Value brought = account.ask("guozijian.overWork", R"({"wid":1})")["a"]["msgwin"]["items"];
    // The count serves as a yes or no here: the chest must contain the thing at least once.
    EXPECT_TRUE(std::ranges::count(brought.rows(), prestige, [](const Value& gain) { return gain.whole("id"); }));
}

TEST(Promises, StudentsBringHomeGiftsForTheirTeachers) {
    Account account;
    account.ask("guozijian.gzj");
    std::set<Id> brought;
    // Stops as soon as three kinds have been found, and after 200 studies at the latest, so bad
    // luck can't keep the test running for ever.
    for (int study = 0; study < 200 && brought.size() < 3; ++study) {
        account.second += 5 * minute;
        for (const Value& gain : account.ask("guozijian.overWork", R"({"wid":1})")["a"]["msgwin"]["items"].rows())
            if (gain.whole("id") >= 856) brought.insert(gain.whole("id"));
        account.ask("guozijian.startStudy", R"({"wid":1,"sid":10})");
    }
    // The exact set: all three gifts must turn up, and nothing with a higher id either.
    EXPECT_EQ(brought, (std::set<Id>{856, 857, 858}));
}

TEST(Promises, TheRarePrizesOfStudentsChestsAreRare) {
    Account account;
    account.ask("guozijian.gzj");
    int rare = 0;
    for (int study = 0; study < 100; ++study) {
        account.second += 5 * minute;
        const Value found = account.ask("guozijian.getdayreward", R"({"sid":10})")["a"]["msgwin"]["items"].rows()[0];
        if (found.whole("id") == 53 || found.whole("id") == 111) ++rare;
        account.ask("guozijian.overWork", R"({"wid":1})");
        account.ask("guozijian.startStudy", R"({"wid":1,"sid":10})");
    }
    // About 3.3 are to be expected, since 100 chests hold 33 of gold and a tenth of those a rare
    // thing. The limit of 8 leaves room for chance.
    EXPECT_LT(rare, 8) << "each third chest is of gold, and holds one with a chance of 10 percent";
}

TEST(Promises, LearningStrengthensServantsAndAGuestHisHostess) {
    Account account;
    account.ask("guide.login");
    const auto experience = [&] { return account.state()["wife"]["wifeList"].rows()[0].whole("exp"); };
    const Id force = account.state()["user"]["ep"].whole("e1"), before = experience();
    account.ask("hanlin.upskill");
    account.ask("xingqin.dojiejian", R"({"sid":1,"wifeid":1})");
    EXPECT_GT(account.state()["user"]["ep"].whole("e1"), force);
    EXPECT_GT(experience(), before);
}

// The count is of days and not of payments. He has bought on two days already, today among them,
// so another bill today changes nothing.
TEST(Promises, WhoBuysAgainTodayHasBoughtOnNoOtherDay) {
    Account account;
    const auto daysOfPurchases = [&] {
        return account.ask("huodong.hd262Info")["a"]["czhuodong"]["leitian"].whole("cons");
    };
    EXPECT_EQ(daysOfPurchases(), 2);
    account.given("notes.charge.bills", R"([{"id":1,"bill":"a","price":6}])");
    account.ask("order.orderBack");
    EXPECT_EQ(daysOfPurchases(), 2);
}

TEST(Promises, AHigherVipLevelRefreshesHimAndHisFamily) {
    Account account("newcomer");
    account.given("son.sonList.1", R"({"state":1,"level":3,"power":2})");
    account.given("notes.charge.bills", R"([{"id":1,"bill":"a","price":198}])");
    account.ask("order.orderBack");
    // The time lets energies grow back up to the limits of the new level; the three values
    // expected below lie at those limits.
    account.second += 3 * hour;
    account.ask("user.refwife");
    EXPECT_EQ(account.state()["son"]["sonList"].rows()[0].whole("power"), 3);
    EXPECT_EQ(account.state()["wife"]["jingLi"].whole("num"), 6);
    EXPECT_EQ(account.state()["xunfang"]["xfInfo"].whole("num"), 6);
}

TEST(Promises, EvenTheLowestRankOfAWifeHelpsTheChildren) {
    // Gives sixty lessons and returns how much force the child has gained, once with a ranked wife
    // and once without, so that the two can be compared.
    const auto learned = [](const char* ranks) {
        Account account("newcomer");
        account.given("wife.weifen", ranks);
        account.given("son.sonList", R"([{"id":1,"state":2,"talent":5}])");
        const auto force = [&] { return account.state()["son"]["sonList"].rows()[0]["ep"].whole("e1"); };
        const Id before = force();
        for (int lesson = 0; lesson < 60; ++lesson) {
            // Puts the child back to the same level before each lesson; otherwise later lessons
            // would differ from earlier ones and the ratio would be blurred.
            account.given("son.sonList.1", R"({"level":5,"exp":0,"power":1})");
            account.ask("son.play", R"({"id":1})");
        }
        return static_cast<double>(force() - before);
    };
    // The bonus is in ten-thousandths: 500 would be 0.05, and the ratio would have to lie between
    // 1.025 and 1.075.
    const double each = conf().wifeWeifen[1].bonus / 10000.0;
    EXPECT_NEAR(learned(R"([{"id":1,"fid":1}])") / learned("[]"), 1 + each, each / 2);
}

// Lessons and a wife's skill come first, the servant afterwards. He must get at once what those
// who were there before have had: 12 from the levels and 480 from the skill.
TEST(Promises, WhoComesLateLacksNothingThatTheOthersWereGiven) {
    Account account("newcomer");
    account.given("hanlin.info.level", "100");
    account.given("wife.wifeList", R"([{"id":28,"skill":[{"id":152,"level":10}]}])");
    account.ask("recode.exchange", R"({"key":"大晏朝"})");
    const Value servant = account.state()["hero"]["heroList"].rows().back();
    EXPECT_EQ(servant["zz"].whole("e1"), 3 * 4) << "his own level and two lessons, four stars each";
    EXPECT_EQ(servant["wep"].whole("e1"), 10 * 48);
}

TEST(Promises, AGiftCodeBringsWhomTheWelfarePageAnnounces) {
    Account account("newcomer");
    account.ask("recode.exchange", R"({"key":"大晏朝"})");
    const Value player = account.state();
    EXPECT_EQ(player["hero"]["heroList"].rows().back().whole("id"), player["fuli"]["wxqq"]["wx"]["host"].whole("id"));
}

// Two roads: a promotion with enough experience brings wife 2, and a high score at the hunt brings
// one with the prizes of its letter.
TEST(Promises, BeautiesComeWithTheStoryAndToTheBestOfAnEvent) {
    Account newcomer("newcomer");
    newcomer.given("user.user", R"({"level":3,"exp":100000})");
    newcomer.ask("user.shengguan");
    EXPECT_EQ(newcomer.state()["wife"]["wifeList"].rows().back().whole("id"), 2);

    Account veteran;
    veteran.ask("hunt.hunt");
    veteran.given("hunt.hunt.score", "1000000");
    veteran.second += 9 * day;
    const List gifts = veteran.letter("皇家围猎放榜")["items"].rows();
    EXPECT_TRUE(std::ranges::any_of(gifts, [](const Value& one) { return one.whole("kind") == reward::wife; }));
}

TEST(Promises, WhoComesEachDayGetsALookOfTheResidenceThatOnlyEventsBring) {
    Account account("newcomer");
    for (Id days = 0; days < 20; ++days) {  // two rounds of the seven days
        account.ask("guide.login");
        // Tries all seven gifts each day, so the test needn't know which one is due.
        for (int gift = 1; gift <= 7; ++gift) account.ask("huodong.hd287Get", R"({"id":)" + toText(gift) + "}");
        account.second += day;
    }
    EXPECT_EQ(account.state()["user"]["changjing"]["list"].rows().size(), 2u);
    EXPECT_FALSE(account.letter("七日不辍").names.empty());
}

TEST(Promises, WhoComesOnSevenDaysInARowIsThankedAlsoBeforeHeClaimsAnything) {
    for (const bool missesOneOfEachRound : {false, true}) {
        Account account("newcomer");
        for (Id today = 1; today <= 18; ++today) {
            // Without days 4 and 12 he still comes from day 5 to day 11, which is seven days
            // running. No thanks may follow, so a run that reaches from one round into the next
            // isn't enough.
            if (!missesOneOfEachRound || (today != 4 && today != 12)) account.ask("guide.login");
            account.second += day;
        }
        EXPECT_EQ(account.letter("七日不辍").names.empty(), missesOneOfEachRound);
    }
}

TEST(Promises, NobodyElseHasSaidWhatHeHasSaid) {
    Account account;
    account.ask("guide.login");
    account.ask("chat.sev", R"({"msg":"今晚我请客"})");
    const Id own = account.state()["chat"]["sev"].rows().back().whole("id");
    // 120 steps of 400 seconds are more than 13 hours, with a request after each, so that the
    // others have much to say after him.
    for (int line = 0; line < 120; ++line) account.second += 400, account.ask("user.adok");
    // Pages back through the older lines, ten ids at a time, from 30 above his own. If made-up
    // history reused his id, it would show in the loop below.
    for (Id before = own + 30; before > own; before -= 10)
        account.ask("chat.sevhistory", R"({"id":)" + toText(before) + "}");
    for (const Value& line : account.state()["chat"]["sev"].rows())
        if (line.whole("id") == own) EXPECT_EQ(line.words("msg"), "今晚我请客");
}

TEST(Promises, NobodyElseHasWonWhatHeHasWonAtTheWheels) {
    Account account;
    account.ask("guide.login");
    account.ask("huodong.hd290Info");
    account.ask("huodong.hd290Buy", R"({"type":1,"num":120})");
    // Twelve times ten turns use up the 120 that he has bought, which is more than the 100 rows
    // that the log is expected to hold.
    for (int ten = 0; ten < 12; ++ten) account.ask("huodong.hd290Yao", R"({"type":1,"num":10})");
    const auto log = [&] { return account.state()["zphuodong"]["zplog"].rows(); };
    const Value oldest = log().front();
    account.ask("huodong.hd290log", R"({"id":)" + toText(oldest.whole("id")) + "}");
    EXPECT_EQ(log().size(), 100u);
    EXPECT_EQ(log().front().words("name"), oldest.words("name"));
}

TEST(Promises, NobodyElseHasWonHisDebates) {
    Account account;
    account.ask("guide.login");
    for (const char* deed : {"yamen", "pizun", "oneKeyPlay"}) account.ask("yamen." + std::string(deed));
    const auto kills = [&] { return account.state()["yamen"]["kill20log"].rows(); };
    const Value own = kills().back();
    ASSERT_EQ(own["user"].words("name"), account.state()["user"]["user"].words("name"));
    // The variable hides the constant `hour`, hence the plain 3600.
    for (int hour = 0; hour < 12; ++hour) account.second += 3600, account.ask("yamen.yamen");
    // Walks back from the oldest debate that is shown until the ids reach his own. The invented
    // older ones may not take its place.
    for (Id oldest = kills().front().whole("id"); oldest > own.whole("id"); oldest -= 10)
        account.ask("yamen.yamenhistory", R"({"id":)" + toText(oldest) + "}");
    for (const Value& kill : kills())
        if (kill.whole("id") == own.whole("id")) EXPECT_EQ(kill["user"].words("name"), own["user"].words("name"));
}

TEST(Promises, SomebodyNewComesToHisUnionEachDay) {
    Account account;
    account.ask("guide.login");
    const auto applicants = [&] { return account.state()["club"]["applyList"].rows().size(); };
    const auto members = [&] { return account.state()["club"]["clubInfo"]["members"].rows().size(); };
    const auto asked = applicants(), joined = members();
    account.second += day, account.ask("user.adok");
    EXPECT_EQ(applicants(), asked + 1);
    // Clears the list, so that the counts further down start from nothing: three days must then
    // make exactly three applicants.
    account.ask("club.noJoin");  // all of them
    // With the door open, the newcomer of the day becomes a member at once and doesn't wait in the
    // list.
    account.ask("club.isJoin", R"({"join":1})");
    account.second += day, account.ask("user.adok");
    EXPECT_EQ(members(), joined + 1);
    account.ask("club.isJoin", R"({"join":0})");
    account.second += 3 * day, account.ask("user.adok");
    EXPECT_EQ(applicants(), 3);
}

TEST(Promises, NobodyPaysForANameThatIsNone) {
    Account account;
    account.given("son.sonList", R"([{"id":1,"state":0},{"id":2,"state":2,"name":"小满"}])");
    // Blank names come in both kinds of spaces, the narrow and the full-width one, and the third
    // row gives a child the name that he has already. A space inside a name is allowed, as the
    // last check shows.
    const std::pair<const char*, const char*> names[] = {{"son.sonname", R"({"id":1,"name":" "})"},
                                                         {"son.rname", R"({"id":2,"name":"　 "})"},
                                                         {"son.rname", R"({"id":2,"name":"小满"})"},
                                                         {"user.resetName", R"({"name":"   "})"},
                                                         {"guide.setUinfo", R"({"sex":1,"job":1,"name":"　"})"},
                                                         {"club.clubName", R"({"name":" "})"}};
    for (const auto& [action, fields] : names) EXPECT_TRUE(account.refuses(action, fields)) << action << fields;
    EXPECT_FALSE(account.refuses("son.rname", R"({"id":2,"name":"大 满"})"));
}

TEST(Promises, AnAnswerTellsOfEachBirthAndEachMiracle) {
    Account account;
    account.given("son.sonList", "[]");
    const auto children = [&] { return account.state()["son"]["sonList"].rows().size(); };
    const auto miracles = [&] { return account.state()["fuli"]["shenji"].rows().back().whole("times"); };
    Id told = 0;
    for (std::size_t answer = 1; answer <= 3; ++answer) {
        account.given("wife.jingLi.num", "9");
        for (const Value& visit : account.ask("wife.yjxo")["a"]["wife"]["win"]["yjxo"].rows())
            told += visit.whole("shenji");
        // One more child after each answer, however many visits were made in it, so a birth can't
        // go unannounced between two answers.
        EXPECT_EQ(children(), answer);
    }
    EXPECT_GT(told, 0);
    // The miracles told of in the answers must add up to what the welfare page has counted.
    EXPECT_EQ(told, miracles());
}

TEST(Promises, WhoIsAwayLearnsNothing) {
    Account account;
    // One child is away and the other at home. The request for all is answered with the message
    // that names the reason.
    account.given("son.sonList", R"([{"id":1,"state":2,"power":2,"isxingqin":1},{"id":2,"state":2}])");
    EXPECT_EQ(account.ask("son.allplay")["a"]["system"]["errror"].words("msg"), "孩子省亲去了");
}

TEST(Promises, ChanceDecidesForEachBoxAndEachGift) {
    Account account;
    account.given("item.itemList.111.count", "40");
    account.given("item.itemList.106.count", "40");
    // Forty boxes in one request. A single draw multiplied by forty would give one row, so more
    // than two rows show that the boxes were drawn apart.
    EXPECT_GT(account.ask("item.useitem", R"({"id":111,"count":40})")["a"]["msgwin"]["items"].rows().size(), 2u);
    EXPECT_GT(account.ask("item.useitem", R"({"id":106,"count":40})")["a"]["msgwin"]["items"].rows().size(), 2u);
}

TEST(Promises, TheDiceOfferNoNameOfHisHouse) {
    Account account;
    account.given("wife.wifeList", R"([{"id":1}])");  // 沈清和
    account.given("son.sonList", R"([{"id":1,"name":"沈归舟"}])");
    for (int throws = 0; throws < 40; ++throws) {
        const std::string name = account.ask("guide.randName")["a"]["system"]["randname"].words("name");
        // Compares the end of the name, because the dice may put any surname before a given name
        // that is taken in his house.
        EXPECT_FALSE(name.ends_with("清和") || name.ends_with("归舟") || name.ends_with("砚秋")) << name;
    }
}

TEST(Promises, AGuestIsAnnouncedUntilHeHasBeenReceived) {
    Account account;
    account.ask("guide.login");
    const auto waits = [&] { return account.state()["xingqin"]["checknew"].whole("isNewSj"); };
    account.ask("xingqin.jiejianlist", R"({"fuid":2000501})");
    // Two children are waiting. The mark must still be on after the first has been received and go
    // off after the second.
    for (const Id child : {1, 2}) {
        EXPECT_EQ(waits(), 1);
        account.ask("xingqin.dojiejian", R"({"sid":)" + toText(child) + R"(,"wifeid":)" + toText(child) + "}");
    }
    EXPECT_EQ(waits(), 0);
}

TEST(Promises, WhatHeHasSettledDoesNotComeBackAtOnce) {
    Account account;
    account.given("jingYing.exp.cd.num", "60");
    const auto affair = [&] { return account.state()["jingYing"]["exp"].whole("type"); };
    // Each round compares with the affair settled just before, so the same one may return later
    // but not twice running.
    for (Id settled = affair(), times = 0; times < 60; settled = affair(), ++times) {
        account.ask("user.zhengWu", R"({"act":1})");
        ASSERT_NE(affair(), settled);
    }
}

TEST(Promises, TheTavernsShelfHoldsSixDifferentThings) {
    Account account;
    for (int times = 0; times < 20; ++times) {
        // One second more than the two hours for which a shelf lasts, so each round sees a new
        // one. A thing that was laid out twice would make the set smaller than six.
        account.second += 2 * hour + 1;
        account.ask("jiulou.jlInfo");
        ASSERT_EQ(soldThings(account.state()["jiulou"]["jlShop"]).size(), 6u);
    }
}

TEST(Promises, WhoIsCalledBackAtOnceCostsAHundredDays) {
    Account account;
    const auto purse = [&] { return account.state()["user"]["user"].whole("cash"); };
    account.ask("fapei.banish", R"({"did":2,"hid":1})");
    const Id before = purse();
    account.ask("fapei.recall", R"({"did":2,"type":1})");
    // The price is reckoned for a hundred days at 100 each, although no time has passed since the
    // banishment.
    EXPECT_EQ(before - purse(), 100 * 100);
}

TEST(Promises, APromotionTakesNoHarvestsAway) {
    Account account;
    const auto harvests = [&] { return account.state()["jingYing"]["coin"].whole("num"); };
    // Raises the number of harvests first, so that a promotion which merely filled it up to its
    // usual limit would show as a loss.
    account.ask("user.jingYingLing", R"({"jyid":2,"num":30})");
    const Id before = harvests();
    account.given("user.user.exp", "999999999");
    ASSERT_FALSE(account.refuses("user.shengguan"));
    EXPECT_GE(harvests(), before);
}

TEST(Promises, OlderLettersWereWrittenEarlier) {
    constexpr Id writer = 2000502;
    Account account;
    account.ask("guide.login");
    account.second += 5 * day;
    account.ask("friends.fhistory", R"({"fuid":2000502,"id":10})");
    List letters;
    for (const Value& talk : account.state()["friends"]["fllist"].rows())
        if (talk.whole("id") == writer) letters = talk["sllist"].rows();
    EXPECT_GT(letters.size(), 6u);
    // Sorted by id, the times must rise too, or at least not fall. The letters from the history
    // are invented afterwards, so their times have to fit in before those that were there.
    std::ranges::sort(letters, {}, [](const Value& letter) { return letter.whole("id"); });
    EXPECT_TRUE(std::ranges::is_sorted(letters, {}, [](const Value& letter) { return letter.whole("time"); }));
    account.ask("friends.fssub", R"({"fuid":2000502})");
    for (const Value& unread : account.state()["friends"]["sltip"].rows())
        EXPECT_NE(unread.whole("fuid"), writer) << "nobody can read it any more";
}

}  // namespace
}  // namespace server
