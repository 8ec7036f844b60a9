/*
 * Plays sounds on SDL's dummy audio driver and checks which requests are granted, when music is
 * let go and what mastering does to samples. The driver has to be set before a Sound is made. The
 * fixture's own engine plays nothing and only lists what it is asked for.
 */
#include "engine/sound.h"
#include <algorithm>
#include <numeric>
#include "engine/band.h"
#include "engine/master.h"
#include "stage.h"

namespace engine {

struct SoundTest : StageTest {
    /// Ten seconds of silence.
    static std::string wave() {
        // Mono with one byte a sample, so the rate is also the bytes a second, and size counts
        // samples and bytes alike: 80000.
        constexpr std::uint32_t rate = 8000, size = rate * 10;
        const auto number = [](std::uint32_t value, int bytes) {
            std::string text;
            for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> 8 * i);
            return text;
        };
        return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
               number(rate, 4) + number(rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) +
               std::string(size, '\x80');
    }
};

TEST_F(SoundTest, ABattleDoesNotDrownInEffects) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    write("hit.wav", wave());
    write("broken.wav", "not a sound");
    Sound sound(engine.clock, engine.files, true);
    sound.music("broken.wav");
    sound.music("hit.wav");
    EXPECT_FALSE(sound.effect("missing.wav"));
    EXPECT_FALSE(sound.effect("broken.wav"));
    // One line for two requests of the broken file, none for the missing one. It is taken out
    // because the fixture ends by checking that no complaint is left.
    EXPECT_EQ(std::exchange(complaints, ""), "broken.wav: no sound that can be played, there is silence\n");

    std::vector<Effect> effects;
    std::string heard;
    // Refused requests are kept as empty handles. The sounds last ten seconds, so none ends in
    // between: 3 + 3 + 2 fill the eight places.
    for (int step = 0; step < 4; ++step, steps(1), heard += ' ')
        for (int i = 0; i < 4; ++i) heard += (effects.emplace_back(sound.effect("hit.wav")) ? '+' : '-');
    EXPECT_EQ(heard, "+++- +++- ++-- ---- ") << "three a step, eight at once";
    const Effect voice = sound.effect("hit.wav", true);
    EXPECT_TRUE(voice);

    effects[0].stop();
    const Effect next = sound.effect("hit.wav");
    effects[0].stop();
    EXPECT_TRUE(next) << "a handle of an effect that is over does nothing";
}

TEST_F(SoundTest, APieceThatHasNotGoneYetGoesOn) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    write("hit.wav", wave());
    const Sound device(engine.clock, engine.files, true);
    const auto piece = [&](const std::string& path) {
        // Each piece loads the same file, so only the path tells them apart.
        return Band::Piece{path, {Mix_LoadMUS((folder / "hit.wav").c_str()), Mix_FreeMusic}};
    };
    Band band(0, 0);
    band.play(piece("calm"));
    while (Mix_VolumeMusic(-1) != MIX_MAX_VOLUME / headroom) std::this_thread::yield();  // it is all there
    auto battle = piece("battle"), again = piece("calm");
    const std::weak_ptr<Mix_Music> left = battle.music, anew = again.music;
    // The exchange leaves no owner here, so the weak pointers tell when the band drops a piece.
    band.play(std::exchange(battle, {}));
    band.play(std::exchange(again, {}));
    EXPECT_TRUE(left.expired());
    EXPECT_TRUE(anew.expired()) << "it would begin again";
}

TEST_F(SoundTest, HoweverLoudTheMixtureNoSampleIsCut) {
    std::vector<std::int16_t> mixture(0x10000);
    std::iota(mixture.begin(), mixture.end(), std::int16_t{-0x8000});
    const std::vector<std::int16_t> before = mixture;
    master(mixture);
    EXPECT_TRUE(std::ranges::is_sorted(mixture));
    EXPECT_GT(mixture.front(), -32700);
    EXPECT_LT(mixture.back(), 32700);
    // The mixture held each 16-bit value once in rising order, so the sample for -5000 lies at
    // -5000 + 0x8000 = 27768.
    for (const int quiet : {-5000, -1, 0, 700, 5000}) EXPECT_EQ(mixture[quiet + 0x8000], headroom * quiet);
}

TEST_F(SoundTest, WithoutADeviceItKeepsAList) {
    const Effect voice = engine.sound.effect("say.mp3", true);
    engine.sound.music("calm.mp3");
    engine.sound.volume(0.5);
    voice.stop();
    voice.stop();
    EXPECT_EQ(engine.sound.asked(),
              (std::vector<std::string>{"effect say.mp3", "music calm.mp3", "volume 50", "stop say.mp3"}));
}

}  // namespace engine
