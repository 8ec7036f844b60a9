// Whoever trusts a walk has to know that it can fail.
#include <sstream>
#include "cs/mail.h"
#include "engine/action.h"
#include "engine/picture.h"
#include "game/mail/mail.h"
#include "gameui/keys.h"
#include "sc/player.h"
#include "sc/wheel.h"
#include "sornmvc/stage.h"
#include "walk/state.h"
#include "walk_runner.h"

// The name is what a failure begins with, followed by the line, counted from one with remarks
// included: "a.walk:3" is the third line of the text.
static std::vector<Road> walkOf(const std::string& lines) {
    std::istringstream text(lines);
    return readWalk(text, "a.walk");
}

static testing::AssertionResult isOneWith(const Texts& failures, const Texts& parts) {
    // Reads failures[0], so it may run only once the size is known to be 1; the && below sees to
    // that.
    const auto isIn = [&](const std::string& part) { return failures[0].find(part) != std::string::npos; };
    if (failures.size() == 1 && std::ranges::all_of(parts, isIn)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << testing::PrintToString(failures);
}

TEST(Walks, AFailureNamesItsLineAndWhatThereIsInstead) {
    // The first case has a fourth line that would fail too; a single failure means that the walk
    // stopped at the third.
    const std::pair<std::string, Texts> cases[] = {
        {"# nothing\nshow MailView\ntap outImg\ntap nothing", {"a.walk:3", "nobody sees outImg", "delBtn 一键删除"}},
        {"sees not outImg", {"a.walk:1", "still to be seen"}},
        {"do ka 60\ntap outImg", {"a.walk:2", "no touch gets through"}},
        {"tap two words", {"left over"}},
        {"show MailVeiw", {"nobody has registered MailVeiw"}},
        {R"(reply {"u":{"user":{"user":{"csah":1}}}})", {"root.user.user.csah: state.wire lacks it"}},
        {"do tip 100元宝\nsees 10*", {"a.walk:2", "nobody sees 10*"}},
        {"do tip 第<1>名", {"placeholder"}},
        {R"(reply {"a":{"msgwin":{"items":[{"kind":1,"id":71,"count":1}]}}})"
         "\ndo redMails 2",
         {"a.walk:2", "1 rewards still wait to float"}},
        {"do tip mail.nothing", {"no text of this key"}},
    };
    for (const auto& [lines, parts] : cases) EXPECT_TRUE(isOneWith(playStraight(walkOf(lines)), parts)) << lines;
}

TEST(Walks, SignsTellRowsApartAndListsAreLeafedThrough) {
    Client client(Client::veteran);
    std::string mails;
    // fts falls from 99 to 60 while id rises, and the rows are expected in that order, no 1 on
    // top. A comma precedes each mail, and substr(1) drops the first.
    for (int id = 1; id <= 40; ++id)
        mails += R"(,{"id":)" + toText(id) + R"(,"rts":1,"fts":)" + toText(100 - id) + R"(,"mtitle":"no )" +
                 toText(id) + "\"}";
    client.play("given mail.mailList [" + mails.substr(1) + "]\nshow MailView");
    // Without a number the first match is taken, "#3" takes the third, and "near" the one beside
    // the given text. For row 37 the list has to be leafed through.
    const std::pair<std::string, std::string> cases[] = {
        {"Button", "no 1"}, {"Button #3", "no 3"}, {R"(timeText near "no 2")", "no 2"}, {"ListView/*37", "no 37"}};
    for (const auto& [sign, title] : cases) {
        client.play("tap " + sign);
        EXPECT_TRUE(client.sees("gBack/" + title)) << sign;
        client.play("tap closeBtn");
    }
}

TEST(Walks, TheHandTypesDragsAndFindsItsWayHome) {
    Client client(Client::veteran);
    // The answer has to be laid ready before the tap on btnExchange sends the request.
    client.play(R"(show CdkeyView
        type inputPanel two words
        sees "two words"
        answer recode.exchange {"a":{"msgwin":{"items":[{"kind":1,"id":1,"count":123}]}}}
        tap btnExchange
        sees +123
        press Back
        sees 是否返回登录界面？
        tap 取消
        show MailView
        home
        tap outImg)");
    const Node building = walk::Sight().find({"b5"}).at(0);
    // Unless b5 begins beyond the right edge, canTap would prove nothing about dragging.
    ASSERT_GT(walk::middleOf(building).x, screenSize.w);
    EXPECT_TRUE(client.canTap("b5")) << "he drags the capital until he is there";
    const float before = walk::middleOf(building).x;
    client.play("drag b5 200 0");
    EXPECT_GT(walk::middleOf(building).x, before + 190);
}

TEST(Walks, ALookShowsNoPassword) {
    Client client(Client::standIn);
    client.play("type txtIn_account lizhi\ntype txtIn_pw geheim");
    const std::string sight = walk::Sight().tell();
    // The account has to show, otherwise an empty sight would pass as one that hides the password.
    EXPECT_NE(sight.find("txtIn_account=lizhi"), sight.npos) << sight;
    EXPECT_EQ(sight.find("geheim"), sight.npos) << sight;
}

TEST(Walks, GivenAndSkipReachBothSides) {
    Client client(Client::veteran);
    const std::int64_t before = proxy<ServerClock>().second;
    client.play("given user.user.cash 7\ngiven user.user.name 张三\nskip 2h");
    EXPECT_NEAR(proxy<ServerClock>().second - before, 7200, 3);
    EXPECT_EQ(sc::user().user.name, "张三");
    EXPECT_EQ(walk::tellState("user.user.name"), "{\n    \"name\":\"张三\"\n}");
    EXPECT_EQ(walk::tellState("hero.heroList.1.id"), "{\n    \"id\":1\n}");
    EXPECT_EQ(walk::tellState("loginMod.loginAccount.token"), "{\n    \"token\":***\n}");
    EXPECT_THROW(walk::tellState("mail.mailLost"), walk::Stuck);
    // The code brings 200. 207 comes out only if the 7 has reached the server's books too and not
    // just the client's.
    client.play("do SetCommand.exchange code");
    EXPECT_EQ(sc::user().user.cash, 7 + 200);
}

TEST(Walks, WhoStartsColdHasLeftTheGame) {
    Client client(Client::veteran);
    client.play("start cold");
    EXPECT_EQ(sc::user().user.uid, 0);
}

TEST(Walks, UnknownViewsAndMissingPicturesAreComplaints) {
    Client client(Client::veteran);
    show("game.mail.MailVeiw");
    stage().top.add(engine::picture("forgotten.png"));
    // This picture is missing as well, and loaded() says so, yet it must not add a third
    // complaint.
    EXPECT_FALSE(stage().top.add(engine::picture("optional.png")).as<engine::Picture>().loaded());
    client.wait(0.1);
    const Texts complaints = client.complaints();
    ASSERT_EQ(complaints.size(), 2u);
    EXPECT_TRUE(complaints[0].ends_with("MailVeiw") && complaints[1].ends_with("forgotten.png"));
}

TEST(Walks, WhatAnAreaCutsOffIsAComplaintAndNoFingerBringsItIntoView) {
    struct Case {
        float length, height;
        bool isSeen, isWhole;
    };
    Client client;
    const auto area = stage().top.add(engine::scroll({300, 200})).madeFrom("made up").place(375, 668).as<Scroll>();
    const Node words = area.add(label("words"));
    // The area is 200 high. At 100 the words lie in its middle, at 5 its edge cuts them, at -100
    // they are outside, and a content of 200 leaves nothing to scroll. A content of 800 can be
    // scrolled, so there the words count as whole.
    for (const auto& [length, height, isSeen, isWhole] :
         {Case{200, 100, true, true}, {200, 5, true, false}, {200, -100, false, false}, {800, 100, true, true}}) {
        area.contentSize({300, length});
        words.place(150, height);
        EXPECT_EQ(client.sees("words"), isSeen) << length << " " << height;
        EXPECT_EQ(walk::Sight().faults().empty(), isWhole) << length << " " << height;
    }
}

TEST(Walks, TextsOnEachOtherAreAComplaintOnceTheyHaveArrived) {
    Client client;
    const Node layout = stage().top.add(engine::group()).madeFrom("made up").place(375, 668);
    const auto put = [&](engine::Make what) { return layout.add(std::move(what)); };
    // What is added later is drawn on top: plate hides below and carries above, so at first no two
    // visible texts meet. Once plate is hidden, the fade of one second still excuses them; after
    // two seconds the clash counts.
    put(label("below"));
    const Node plate = put(engine::panel({300, 60}, {40, 40, 40}));
    const Node above = put(label("above"));
    EXPECT_EQ(walk::Sight().faults(), Texts());
    plate.visible(false);
    above.run(engine::fadeIn(1));
    EXPECT_EQ(walk::Sight().faults(), Texts()) << "it moves";
    client.wait(2);
    EXPECT_EQ(client.complaints().size(), 1u);
}

TEST(Walks, RequestsQueue) {
    Client client;
    std::string order;
    // id is copied, as the loop variable is gone when the reply comes. With both requests open,
    // the first reply has to go to the first of them, hence 12 and not 21.
    for (const int id : {1, 2}) newCS(cs::mail::openMails{.mid = id}).then([&, id] { order += toText(id); }).send();
    EXPECT_EQ(client.unanswered().size(), 2u);
    client.reply("{}");
    client.reply("{}");
    EXPECT_EQ(order, "12");
}

namespace {
/// It tells how many prizes an action has brought, and may mean those of the last time.
struct Boaster : Dialog {
    explicit Boaster(Id isModest) : Dialog("mail.mail") {
        on("batchDelEvent", [this, isModest] {
            // A reference into the player's state, so boast counts what stands there when it runs,
            // not what stood there at the tap.
            const auto& prizes = sc::zphuodong().win;
            const auto boast = [this, &prizes] { at("gBack_0/Image_16/cntText").text(toText(prizes.size())); };
            auto draw = request(cs::mail::delMails{});
            // With take, a reply that brings no prizes counts as none; without it the old list
            // stays and is counted again.
            if (isModest) std::move(draw.take(prizes).then(boast)).send();
            else std::move(draw.then(boast)).send();
        });
    }
};
}  // namespace

TEST(Walks, WhoGainsNothingSeesNoPrizeOfTheLastTime) {
    const std::string answer = R"(answer mail.delMails {"a":{"zphuodong":{"win":[{"id":1},{"id":2}]}}})";
    const auto play = [&](Id isModest) {
        // The view must be made known to the Client before the walk runs, or show would fail on an
        // unregistered name.
        return playBothWays(walkOf(answer + "\nshow test.Boaster " + toText(isModest) + "\ntap delBtn"),
                            [](Client& client) { client.package.view<Boaster>(View<Id>{"test.Boaster"}); });
    };
    EXPECT_EQ(play(1), Texts());
    EXPECT_TRUE(
        isOneWith(play(0), {"a.walk:3", "mail.delMails brings nothing", "no longer cntText=0", "but cntText=1"}));
}

namespace {
/// It says who the player is and what he owns, but only once.
struct Forgetful : Dialog {
    Forgetful() : Dialog("mail.mail") {
        // Read once, in the constructor; nothing here writes the text again when name or coin
        // changes.
        const auto& user = sc::user().user;
        at("gBack_0/Image_16/cntText").text(user.name + toText(user.coin));
        on("batchDelEvent", [] {});
    }
};
}  // namespace

TEST(Walks, AnOpenViewThatTellsOtherThanAFreshOneIsOld) {
    const Texts found = playBothWays(walkOf("show test.Forgetful\ngiven user.user.name 李四"),
                                     [](Client& client) { client.package.view<Forgetful>(View<>{"test.Forgetful"}); });
    ASSERT_EQ(found.size(), 2u) << testing::PrintToString(found);
    EXPECT_TRUE(isOneWith({found[0]}, {"a.walk:1", "after a purchase", "anew it says cntText=沈砚秋87654321"}));
    EXPECT_TRUE(isOneWith({found[1]}, {"a.walk:2", "it still says cntText=沈砚秋"}));
}

namespace {
/// Its button asks the server, and holds something until it has agreed.
struct Careless : Dialog {
    enum Lock : Id { none, flag, curtain };
    explicit Careless(Id lock) : Dialog("mail.mail") {
        on("batchDelEvent", [this, lock] {
            // With flag the first tap sets isAsking and nothing here puts it back, so a second tap
            // returns at once. With the other locks it stays false.
            if (std::exchange(isAsking, lock == flag)) return;
            const Node cover = lock == curtain ? swallow(stage().top) : Node();
            // The curtain is removed when the server agrees; after a refusal it stays and goes on
            // swallowing touches.
            request(cs::mail::delMails{}).then([cover] { cover.remove(); }).send();
        });
    }
    bool isAsking = false;
};
}  // namespace

TEST(Walks, ASpoiledRunFindsTheLockThatIsLeft) {
    const auto play = [](Id lock) {
        return playSpoiled(walkOf("show test.Careless " + toText(lock) + "\ntap delBtn"),
                           [](Client& client) { client.package.view<Careless>(View<Id>{"test.Careless"}); });
    };
    // Without a lock the same refusal must pass, so the failures below come from the lock and not
    // from the refusal.
    EXPECT_EQ(play(Careless::none), Texts());
    for (const Id lock : {Careless::flag, Careless::curtain})
        EXPECT_TRUE(isOneWith(play(lock), {"a.walk:2", "mail.delMails is refused", " lock "}));
}

TEST(Walks, ASpoiledRunFindsAServerThatForgetsWhatItSaid) {
    const auto play = [](const std::string& token) {  // without its random part requests can't be told apart
        return playSpoiled(
            walkOf("start newcomer\ngiven system.mse.s " + token + "\ntap outImg\ntap gMail\ntap 安家费\ntap 领取"));
    };
    EXPECT_EQ(play("2"), Texts());
    EXPECT_TRUE(isOneWith(play("0"), {"a.walk:6", "mail.redMails is cut off", "asked again it answers"}));
}
