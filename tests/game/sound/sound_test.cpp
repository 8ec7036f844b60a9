/*
 * Compares the sounds that an action asks for, as texts such as effect, music, stop and volume,
 * with the expected list in its order. Showing and hiding views, running commands and losing the
 * focus are the causes. The music follows from the views that are open together, while effects and
 * voices belong to single events. Most cases share a fixture with a fresh client and a few bare
 * views.
 */
#include "game/sound/sound.h"
#include "client.h"
#include "game/dress/dress.h"
#include "game/servant/servant.h"
#include "game/set/set.h"
#include "game/wife/wife.h"
#include "sornmvc/app_active.h"

using namespace game::sound;

class Sound : public testing::Test {
protected:
    struct Place : Mediator {};
    Sound() {
        // Bare views stand under these keys, so that showing one brings its sounds without the
        // content of a real screen.
        for (const char* key : {"game.palace.PalaceView", "game.book.BookView", "game.trade.TradeView", "test.View"})
            client.package.view<Place>(View<>{key});
    }
    // The first call drops what was gathered before, such as the sounds of the start; the second
    // returns what the action itself has caused. Without the first, older entries would spoil the
    // comparison.
    static Texts heard(const std::function<void()>& action) {
        process().sound.asked();
        action();
        return process().sound.asked();
    }
    static Texts voice(std::string_view words) { return {"effect music/" + std::string(words)}; }

    Client client;
};

TEST_F(Sound, TheFirstPlaceOfTheListDecidesTheMusic) {
    const std::string click = "effect music/general/dianj.mp3";
    game::set::setMusic(game::set::on);
    EXPECT_EQ(heard([] { show("game.book.BookView"); }), (Texts{click, "music music/bmusic/shuy.mp3"}));
    EXPECT_EQ(heard([] { show("game.trade.TradeView"); }), Texts()) << "it comes later in the list";
    EXPECT_EQ(heard([] { show("test.View"); }), Texts()) << "it has no music";
    EXPECT_EQ(heard([] { show("game.palace.PalaceView"); }), Texts{"music music/bmusic/huangg.mp3"})
        << "one touch clicks once, whatever it opens";
    // Hiding the palace is silent while music is off, but the choice has to be kept up to date:
    // switched on again, it plays the piece of the book, which now comes first among the open
    // views.
    game::set::setMusic(game::set::off);
    EXPECT_EQ(heard([] { session().hide("game.palace.PalaceView"); }), Texts());
    EXPECT_EQ(heard([] { game::set::setMusic(game::set::on); }).back(), "music music/bmusic/shuy.mp3");
}

TEST_F(Sound, SilenceWhileThePlayerIsAway) {
    music("bmusic/dit.mp3");
    auto& focus = proxy<AppActiveProxy>();
    EXPECT_EQ(heard([&] { focus.applicationOnDeactive(); }), (Texts{"stop music", "volume 0"}));
    // Music that is asked for during the absence is remembered without a sound, so the return
    // starts yam and not the dit that was interrupted.
    EXPECT_EQ(heard([] { music("bmusic/yam.mp3"); }), Texts());
    EXPECT_EQ(heard([&] { focus.applicationOnActive(); }), (Texts{"volume 100", "music music/bmusic/yam.mp3"}))
        << "who never chose wants to hear something";
}

TEST(SoundAtTheTitle, WaitsUntilAPageOfTheChannelIsClosed) {
    Client client(Client::standIn);
    client.wait(1);
    process().system.focus(false);
    // Empties the record after the focus is lost, so that the list below holds what the restart
    // alone asks for.
    process().sound.asked();
    session().event([] { session().restart(); });
    client.wait(1);
    EXPECT_EQ(process().sound.asked(), Texts{"volume 0"});
    process().system.focus(true);
    EXPECT_EQ(process().sound.asked(), (Texts{"volume 100", "music music/bmusic/jiaz.mp3"}));
}

TEST_F(Sound, ButtonsClickAndCommandsSound) {
    popup("question", {{"yes"}});
    EXPECT_EQ(heard([&] { client.tap("yes"); }), voice("general/dianj.mp3"));
    EXPECT_EQ(heard([] { command("game.fight.win"); }), voice("general/success.mp3"));
    // Just the start of the name is compared, so the exact file may differ.
    EXPECT_TRUE(heard([] { command("game.battle.attack"); }).at(0).starts_with("effect music/struggle/f"));
}

TEST_F(Sound, AKeyHasTheSoundThatItWasGivenLast) {
    addCommandSound("game.fight.win", "general/up1.mp3");
    EXPECT_EQ(heard([] { command("game.fight.win"); }), voice("general/up1.mp3"));
    // The sound is tied to hiding, so showing the same view must stay silent.
    addViewHideSound("test.View", "general/peng.mp3");
    EXPECT_EQ(heard([] { show("test.View"); }), Texts());
    EXPECT_EQ(heard([] { session().hide("test.View"); }), voice("general/peng.mp3"));
}

TEST_F(Sound, OneVoiceSpeaksAtATime) {
    EXPECT_EQ(heard([] { game::servant::showServantDetail(3); }), voice("disciple/3.mp3"));
    // A new voice first stops the one before it, whichever kind of person spoke; stopSay then ends
    // the current one by its file name.
    EXPECT_EQ(heard([] { game::wife::wifeInfo(2); }),
              (Texts{"stop music/disciple/3.mp3", "effect music/beauty/2.mp3"}));
    EXPECT_EQ(heard([] { stopSay(); }), Texts{"stop music/beauty/2.mp3"});
    client.reply(R"({"a":{"derail":{"list":{"switch":"isChangeTalk:1;shiLangSoundControl:1"}},
        "hero":{"skin":{"dressList":[{"hid":10,"id":4}]}}}})");
    EXPECT_EQ(heard([] { game::wife::wifeInfo(2); }), Texts());
    // The plain file of servant 10 stands alone in the list: the earlier voice has already been
    // stopped, so no stop precedes it.
    EXPECT_EQ(heard([] { game::servant::showServantDetail(10); }), voice("disciple/10.mp3"))
        << "neither the outfit nor the other voice has a file";
}
