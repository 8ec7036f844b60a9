/*
 * Plays stories from the configuration tables and follows them by taps, by the order of their
 * callbacks and by the commands they send. Stories wait in a queue, and a callback belongs to its
 * own story and not to the moment when the view closes. Gains that bring a new person are told as
 * stories, too. One test walks the whole table and checks that the picture files which its scenes
 * need exist.
 */
#include "conf/story.h"
#include "client.h"
#include "conf/conf.h"
#include "game/popups/popups.h"
#include "game/servant/servant.h"
#include "game/sound/sound.h"
#include "game/story/story.h"
#include "game/wife/wife.h"

using namespace game;
using namespace game::story;

/// Taps through to the end.
static void readAll(Client& client) {
    // The bound of 99 taps lets a story that does not end fail the test instead of hanging it.
    for (int taps = 0; storyView.isShown() && taps < 99; ++taps) client.tap("paper");
}

TEST(Story, ATouchShowsTheTextAndTheNextGoesOn) {
    Client client;
    playStory(10001, {});
    client.wait(0.3);
    // After 0.3 seconds the text is still incomplete; the first tap completes it, and the second
    // moves on to scene 10002.
    EXPECT_FALSE(client.sees(conf().story[10001].txt));
    client.tap("paper");
    EXPECT_TRUE(client.sees(conf().story[10001].txt));
    client.tap("paper");
    EXPECT_TRUE(client.sees(conf().story[10002].say));
}

TEST(Story, EachCallbackRunsWhenItsOwnStoryIsOver) {
    Client client;
    std::string calls;
    // Writes the given letter if the view is still open when the callback runs, and a dot if it
    // has gone.
    const auto note = [&](char call) { return [&calls, call] { calls += storyView.isShown() ? call : '.'; }; };
    playStory(1, note('a'));
    playStory(987654, note('b'));  // there is no such group
    playStory(2, note('c'));
    // Skipping ends story 1 alone. The group that does not exist is over at once, so b follows a
    // while the view stays open for story 2.
    client.tap("skipBtn");
    EXPECT_EQ(calls, "ab");
    readAll(client);
    EXPECT_EQ(calls, "ab.") << "the last one comes when the view has gone";

    // The outer callback comes at once and starts story 1 from within. Its own callback d must
    // still run after the skip, and as nothing is left to play it finds the view closed and adds a
    // dot.
    playStory(987654, [&] { playStory(1, note('d')); });  // as the tutorial's steps follow each other
    client.tap("skipBtn");
    EXPECT_EQ(calls, "ab..");
}

TEST(Story, ThoseWhoAreGainedSpeakAndArePresented) {
    Client client;
    std::string told;
    // Joins the word, the values of the command and a space, so that servant 1 gives "servant1 ".
    // Flow::stop ends the handling there.
    const auto hear = [&](const auto& key, const char* word) {
        client.package.command(
            key,
            [&told, word](const auto&... value) { return ((told += word) += ... += toText(value)) += " ", Flow::stop; },
            -1);
    };
    hear(sound::say, "");
    hear(servant::setNewServantId, "servant");
    hear(wife::setNewWifeId, "wife");
    hear(servant::showNewServant, "shown");
    hear(wife::showGetWifeView, "shown");
    const auto gain = [&](const popups::Rewards& gains) {
        popups::addAwards(gains);
        check();
    };
    // Kind 7 is told as a servant and kind 8 as a wife. For each the voice comes first, then the
    // id, then the presentation, and the second begins after the first is done.
    gain({{.kind = 7, .id = 1}, {.kind = 8, .id = 2}});
    readAll(client);
    EXPECT_EQ(std::exchange(told, ""), "disciple/1.mp3 servant1 shown beauty/2.mp3 wife2 shown ");

    gain({{.kind = 7, .id = 1}});
    // Skipping drops the presentation, so "shown" is missing, and the further check() must not
    // start the same story again.
    client.tap("skipBtn");
    EXPECT_EQ(told, "disciple/1.mp3 servant1 ");
    check();
    EXPECT_FALSE(storyView.isShown());
}

TEST(Story, WhoeverSpeaksHasTheFaceForIt) {
    Client client;
    for (const auto& scene : conf().story.rows()) {
        if (scene.img1.empty()) continue;
        // The picture's name without its extension leads to the animations: a path ending in 1.png
        // with the mood angry needs one ending in 1_angry.anim. The player's own figure has a
        // fixed path.
        const std::string who = scene.img1 == "my" ? "plist/m1" : scene.img1.substr(0, scene.img1.rfind('.'));
        for (const std::string& face : {std::string("blink"), scene.mood.empty() ? "speak" : scene.mood})
            EXPECT_TRUE(process().files.exists(who + "_" + face + ".anim"))
                << "story.tsv, " << scene.id << ": " << face;
        // Angry is compared with glad, and other moods with angry. Equal files would mean that the
        // mood makes no difference on screen.
        const std::string other = scene.mood == "angry" ? "glad" : "angry";
        if (!scene.mood.empty() && scene.mood != "calm")
            EXPECT_NE(process().files.read(who + "_" + scene.mood + ".png"),
                      process().files.read(who + "_" + other + ".png"))
                << "story.tsv, " << scene.id << ": a mood that nobody sees";
    }
}

TEST(Story, TheSameFigureComesBackAfterAChangeOfPlace) {
    Client client;
    lasting<Conf>().story.change([](row::Story& scene) {
        if (scene.id != 10002) return;
        scene.bg = "assetsRes/res/drama/stage/7.jpg";
        scene.img1 = "assetsRes/res/disciple/whole/1.png";
    });
    playStory(10001, {});
    for (int i = 0; i < 3; ++i) client.tap("paper");  // the third comes while it darkens
    // Lets the change of place finish, after which the figure must be fully opaque and not stuck
    // halfway through its fade.
    client.wait(1.5);
    EXPECT_TRUE(client.sees(conf().story[10002].say));
    EXPECT_EQ(process().scene.stage().find("all/figure").opacity(), 255);
}
