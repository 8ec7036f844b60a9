// What every view can rely on.
#include "client.h"
#include "cs/mail.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "gameui/keys.h"
#include "sornmvc/stage.h"

namespace {
// Registers small views under test keys, shows them through a client, and counts what their
// callbacks do. The client plays the server as well: a request stays unanswered until the test
// replies, so a view can be closed while its request is still on the way. Other tests work on
// nodes put straight on the stage, with touches timed by the client's clock. Views and nodes
// belong to the client's game, so each test, and each case of the last one, builds its own.
struct Blank : Screen {
    Blank() : Screen("mail.mail") {}
};
// Two keys for the same empty screen, so that two of them can lie on top of each other.
constexpr View<> lower{"test.lower"}, upper{"test.upper"};
}  // namespace

TEST(Views, TheFollowUpsOfARequestEndWithTheView) {
    struct Asking : Dialog {
        explicit Asking(std::string* calls) : Dialog("mail.mail") {
            // Makes a callback that appends one letter, so the string shows both which follow-ups
            // ran and in what order. The pointer is copied into it and the string itself belongs
            // to the test.
            const auto note = [calls](char call) { return [=] { *calls += call; }; };
            request(cs::mail::delMails{}).before(note('b')).then(note('t')).end(note('e')).send();
        }
    };
    constexpr View<std::string*> asking{"test.asking"};
    Client client;
    client.package.view<Asking>(asking);
    std::string calls;
    client.show(asking, &calls);
    client.reply("{}");
    // The exchange also empties the string, so the second half starts from nothing.
    EXPECT_EQ(std::exchange(calls, ""), "bte");

    asking.hide();
    client.show(asking, &calls);
    // Closed before the reply arrives. The follow-ups would act on a view that is gone, so not
    // even the one for the end may run, while the data of the reply is still stored.
    asking.hide();
    client.reply(R"({"a":{"user":{"user":{"cash":7}}}})");
    EXPECT_EQ(calls, "");
    EXPECT_EQ(sc::user().user.cash, 7) << "the reply counts all the same";
}

TEST(Views, ADrawingThatDoesMoreThanShowIsToldOf) {
    struct Counts {
        int drawings = 0, ends = 0;
    };
    struct Restless : Dialog {
        explicit Restless(Counts* counts) : Dialog("mail.mail") {
            draws([this, counts] {
                // Bounds the damage if a change noted while drawing should set off drawings
                // without end: the test then fails on the count and does not hang.
                if (++counts->drawings > 9) return;  // the game would stand still
                proxy<Bindings>().noteChange();
                request(cs::mail::delMails{}).end([counts] { ++counts->ends; }).send(false);
            });
        }
    };
    constexpr View<Counts*> restless{"test.restless"};
    Client client;
    client.package.view<Restless>(restless);
    Counts counts;
    client.show(restless, &counts);
    // Two drawings ask for two requests. One is really sent and waits for an answer. The other is
    // dropped with a complaint, but its end still runs, because whatever was locked for the
    // request would otherwise stay locked.
    EXPECT_EQ(counts.drawings, 2);
    EXPECT_EQ(counts.ends, 1) << "what a request locks comes back";
    EXPECT_EQ(client.unanswered().size(), 1U) << "of the constructor";
    const Texts complaints = client.complaints();
    ASSERT_EQ(complaints.size(), 2U);
    EXPECT_TRUE(complaints[0].ends_with("a drawing of test.restless notes a change, and nothing comes of it"));
    EXPECT_TRUE(complaints[1].ends_with("a drawing of test.restless asks for mail.delMails, and nothing comes of it"));
}

TEST(Views, TheLastScreenToCloseBringsTheMainScreenBack) {
    Client client;
    int hides = 0;
    client.package.view<Blank>(lower);
    client.package.view<Blank>(upper);
    client.package.onHide(lower.key, [&] { ++hides; });
    game::player::showHomePage(game::player::residence);
    game::player::enterFeature(lower);
    client.show(upper);
    client.tap("closeBtn");
    // The first tap closes the upper screen while the lower is still open, so the main screen has
    // to wait for the second tap.
    EXPECT_FALSE(game::home::homeView.isShown()) << "it would cover the lower one";
    client.tap("closeBtn");
    EXPECT_TRUE(game::home::homeView.isShown());
    // Hiding a view that is already closed must not tell its listeners again; the one hide counted
    // came from the tap.
    lower.hide();
    EXPECT_EQ(hides, 1);
}

TEST(Views, AQuestionTakesArguments) {
    Client client;
    // Numbers and texts can be mixed as arguments, and they fill the places of the text in their
    // order.
    confirm("mail.curMail", {2, "four"}, [] {});
    EXPECT_TRUE(client.sees("未读邮件：2/four"));
}

TEST(Views, AMissingPictureHidesWithItsChildrenUntilOneLoads) {
    Client client;
    int taps = 0;
    const Node image = stage().root.add(picture("assetsRes/res/common/plate.png")).place(300, 300);
    image.add(label("inside")).colour("green").onTap([&] { ++taps; });
    // A picture that cannot be loaded hides the node, and with it the label inside. The next one
    // that loads brings both back, and the label takes taps again.
    image.image("assetsRes/res/none.png");
    EXPECT_FALSE(client.sees("inside"));
    image.image("assetsRes/res/common/pill.png");
    client.tap("inside");
    EXPECT_EQ(taps, 1);
    // Hidden by the screen and hidden for want of a picture are two separate states, so a picture
    // that loads lifts only the second.
    image.visible(false).image("assetsRes/res/common/plate.png");
    EXPECT_FALSE(client.sees("inside")) << "what its screen has hidden stays so";
}

TEST(Views, AThumbInRhythmLosesNoTapOnWhatIsFree) {
    // Each case makes five touches. When nothing is spent, a touch every 0.3 seconds counts each
    // time, while one every 0.15 seconds gives 3 taps, as if every other one were dropped. When
    // gold or things are spent, 3 count even at the slower pace, whether his finger slides or
    // rests for half a second.
    const struct {
        const char* what;
        double down, up;  // seconds that his finger stays there
        float slide;
        int gold, things, taps;
    } cases[] = {{"in rhythm", 0.1, 0.2, 0, 0, 0, 5},
                 {"in great haste", 0.05, 0.1, 0, 0, 0, 3},
                 {"for gold", 0.1, 0.2, 0, 10, 0, 3},
                 {"for gold, and his finger slides", 0.1, 0.2, 90, 10, 0, 3},
                 {"for gold, and he is slow to lift it", 0.5, 0.2, 0, 10, 0, 3},
                 {"for the last things in his bag", 0.1, 0.2, 0, 0, 1, 3}};
    for (const auto& one : cases) {
        Client client;
        int taps = 0;
        // The reply after a tap is the one thing that tells a free tap from a costly one: gold
        // goes 100, 90, 80 or the things 3, 2, 1, or both stay as they were. At 0 things the row
        // is left out, so the bag comes as an empty list.
        const auto answer = [&] {
            const int gold = 100 - taps * one.gold, things = 3 - taps * one.things;
            const std::string bag = things > 0 ? R"({"id":61,"count":)" + toText(things) + "}" : "";
            newCS().moni(R"({"a":{"user":{"user":{"cash":)" + toText(gold) + R"(}},"item":{"itemList":[)" + bag +
                         "]}}}");
        };
        // The first reply sets the purse and the bag before any tap, so that the next one has
        // something to be compared with.
        answer();
        client.package.view<Blank>(lower);
        client.show(lower);
        // The node covers the whole screen from its corner, so a finger that slides from 300 to
        // 390 is still on it when it lifts.
        stage().root.add(group(screenSize)).anchor(0, 0).place(0, 0).onTap([&] {
            // The lock and the reply in between imitate a request and its answer, all within the
            // tap.
            waiting(true);
            ++taps;
            answer();
            waiting(false);
        });
        for (int touches = 0; touches < 5; ++touches) {
            process().touches.begin({300, 300});
            client.wait(one.down);
            process().touches.end({300 + one.slide, 300});
            client.wait(one.up);
        }
        EXPECT_EQ(taps, one.taps) << one.what;
    }
}
