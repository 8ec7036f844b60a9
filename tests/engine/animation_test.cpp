/*
 * Writes small animation files, plays them on the test's clock and checks what comes of them:
 * events with their steps, parts and frames on the stage, complaints about faulty lines. make()
 * writes the text under a new name, adds the animation and has its events noted; a test then calls
 * play() and advances the steps. Sixty steps are a second, so a length of 0.2 ends at step 12.
 */
#include "engine/animation.h"
#include "engine/action.h"
#include "stage.h"

namespace engine {

// A key gives a time and then the values it sets. A value that a key leaves out keeps what it had,
// so alpha is 255 until 0.1 and then falls to 0 by 0.2; half way, at step 9, it is 127.5.
static constexpr const char* twoMovements =
    "size 100x80\n"
    "movement idle 0.2 loop  # twelve steps\n"
    "  part dot dot.png  0 x=0 alpha=255  0.1 x=60  0.2 x=0 alpha=0\n"
    "movement hit 0.1\n"
    "  frames spark_*.png 08-10\n"
    "  event 0.05 now\n";

struct AnimationTest : StageTest {
    /// The animation of a file that is written in the test, on a clock that begins with it.
    Animation make(const std::string& text) {
        const std::string name = "test" + std::to_string(++files_);
        if (!text.empty()) write(name + ".anim", text);
        const std::int64_t start = engine.clock.step();
        const Animation made = stage.add(animation(name)).as<Animation>();
        made.onEvent([this, start](const Animation::Event& event) {
            // The kind picks the sign, so this text follows the order of Event::Kind. The mark now
            // of hit at step 3 reads ".hitnow3".
            calls += std::string{"+-."[static_cast<int>(event.kind)]} + event.movement + event.mark +
                     std::to_string(engine.clock.step() - start) + ' ';
        });
        return made;
    }

private:
    int files_ = 0;
};

TEST_F(AnimationTest, EndedAlwaysComes) {
    using Times = Animation::Times;
    // Whoever waits for an end must get one, so an unknown movement and a missing file end too,
    // the latter after half a second. At half speed hit takes 12 steps instead of 6, and its mark
    // falls on 6, 18 and 30.
    const struct {
        const char *what, *file;
        std::function<void(const Animation&)> play;
        const char* events;
    } rows[] = {
        {"as filed", twoMovements, [](auto& a) { a.play(); }, "+idle1 -idle12 -idle24 "},
        {"by name", twoMovements, [](auto& a) { a.play("hit"); }, "+hit1 .hitnow3 -hit6 "},
        {"for ever", twoMovements, [](auto& a) { a.play(1, Times::forever).speed(0.5f); },
         "+hit1 .hitnow6 -hit12 .hitnow18 -hit24 .hitnow30 "},
        {"once", twoMovements, [](auto& a) { a.play("idle", Times::once); }, "+idle1 -idle12 "},
        {"no such movement", twoMovements, [](auto& a) { a.play("no", Times::once); }, "+no1 -no12 "},
        {"no such file", "", [](auto& a) { a.play("win"); }, "+win1 -win30 "},
        {"held", twoMovements, [](auto& a) { a.play("hit").hold(); }, ""},
    };
    for (const auto& [what, file, play, events] : rows) {
        const Animation made = make(file);
        play(made);
        EXPECT_EQ(takeCalls(), "");
        steps(31);
        EXPECT_EQ(takeCalls(), events) << what;
        made.remove();
    }
}

TEST_F(AnimationTest, AHandlerMayStartTheNextMovementOrRemoveIt) {
    const Animation made = make(twoMovements);
    // This takes the place of the handler from make(), so the list holds bare names: hit begins,
    // marks and ends, then idle begins and ends once, for removal cuts its loop short.
    made.onEvent([&](const Animation::Event& event) {
        calls += event.movement + ' ';
        if (event.kind != Animation::Event::Kind::ended) return;
        if (event.movement == "hit") made.play("idle");
        else made.remove();
    });
    made.play("hit");
    steps(60);
    EXPECT_EQ(takeCalls(), "hit hit hit idle idle ");
}

TEST_F(AnimationTest, PartsMoveAndFramesFollow) {
    const Animation made = make(twoMovements);
    const Node dot = made.at("dot");
    EXPECT_EQ(made.size(), (Size{100, 80}));
    EXPECT_EQ(dot.place(), Point(50, 40));
    made.play();
    steps(3);
    EXPECT_NEAR(dot.place().x, 80, 0.01);
    steps(6);
    EXPECT_NEAR(dot.opacity(), 127.5f, 0.01) << "it stays opaque until the second key";

    still(stage, true);
    steps(1);
    EXPECT_EQ(dot.place().x, 50);
    still(stage, false);

    made.play("hit");
    EXPECT_FALSE(dot);
    const auto frames = made.children();
    for (const Node& frame : frames) frame.image("");  // their files do not exist here, which would hide them all
    std::string seen;
    // Looks before it steps, so the first frame must be there as soon as play() returns. Three
    // frames share six steps, two each.
    for (int i = 0; i < 6; ++i, steps(1))
        for (std::size_t frame = 0; frame < frames.size(); ++frame)
            if (frames[frame].visible()) seen += std::to_string(frame);
    EXPECT_EQ(seen, "001122");
    EXPECT_EQ(engine.animations.load("test1")->movements[1].parts[0].pictures[1], "spark_09.png");
}

TEST_F(AnimationTest, SlowMotionNeedsFewFramesAndEndsWhereItShould) {
    const Node dot = make("movement drift 1\n part dot dot.png 0 x=0 0.9 x=20.3 alpha=200\n").play().at("dot");
    const Node sign = stage.add(group({100, 40})).scale(0.9f);
    sign.run(scaleTo(1, 1));
    const auto framesOf = [this](auto&& value) {
        int frames = 0;
        for (int i = 0; i < 60; ++i) {
            const auto before = value();
            steps(1);
            frames += value() != before;
        }
        return frames;
    };
    // The dot moves by about 0.4 a step and the sign widens by a sixth, too little to be worth a
    // frame each time; the ends below must still be exact.
    EXPECT_LT(framesOf([&] { return std::pair(dot.place().x, sign.scale().x); }), 35) << "of 60";
    EXPECT_FLOAT_EQ(dot.place().x, 20.3f);
    EXPECT_EQ(dot.opacity(), 200);
    EXPECT_EQ(sign.scale(), Point(1, 1));
}

TEST_F(AnimationTest, APartWithoutAPictureMovesTheNodeBesideIt) {
    const Node title = stage.add(group()).name("box").add(group()).name("title").place(7, 100).scale(2);
    // No picture is named, so title is sought on the stage, here in a neighbouring group. Its
    // values are relative: y -60 from 100 is 40, and 0.5 of scale 2 is 1.
    const Animation timeline = make("movement in 0.1\n part title 0 y=0 0.1 y=-60 scale=0.5\nmovement out 0.1\n");
    timeline.play("in");
    steps(6);
    EXPECT_EQ(title.place(), Point(7, 40));
    EXPECT_EQ(title.scale(), Point(1, 1));
    timeline.play("out");
    EXPECT_EQ(title.place(), Point(7, 100)) << "it stands where it was laid out";
}

TEST_F(AnimationTest, AMistakeInAFileCostsItsLine) {
    const Animation made =
        make("part early\nmovement a\n part p p.png 0 x=1 0.1 z=2\n jump 3\n frames none 1-3\n event x y\n");
    made.play("a");
    steps(30);
    EXPECT_EQ(takeCalls(), "+a1 -a30 ");
    EXPECT_EQ(std::exchange(complaints, ""),
              "test1, line 1: stands before the first movement\n"
              "test1, line 2: the movement has no length, it takes half a second\n"
              "test1, line 3: unknown value z=2\n"
              "test1, line 4: unknown word jump\n"
              "test1, line 5: the frames are not like name_*.png 1-8\n"
              "test1, line 6: the event has no time\n");
}

}  // namespace engine
