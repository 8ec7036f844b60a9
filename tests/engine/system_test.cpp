/*
 * Checks the engine as a player's machine meets it: keys, the browser, the clipboard, signals, and
 * a window that is resized, hidden or loses its device. Some tests call the engine directly;
 * others push SDL events, which are heard only when the loop or run() goes on. Played runs one
 * script of touches both ways so that the outcomes can be compared, while WindowTest reads and
 * writes the pixels of the window's surface. SDL's dummy drivers are set before a window is
 * opened.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <csignal>
#include "engine/alone.h"
#include "engine/button.h"
#include "engine/engine.h"
#include "engine/list.h"
#include "engine/log.h"
#include "engine/painter.h"
#include "engine/picture.h"
#include "engine/scroll.h"

using namespace engine;

TEST(System, KeysGoToTheInputFirst) {
    Engine engine;
    std::string keys;
    engine.system.onKey = [&](std::string_view key) { keys += std::string(key) + " "; };
    const Node input = engine.scene.stage().add(edit({200, 40}));
    engine.keyboard.focus(input);
    engine.keyboard.type("早安");
    engine.system.press("Z");
    engine.system.press("Escape");
    EXPECT_EQ(keys, "") << "it ended the typing";
    engine.system.press("Escape");
    EXPECT_EQ(keys, "Escape ");
    // Emptied first, as the words typed before are still in it. With an empty input the first
    // Escape goes through to onKey.
    input.as<Edit>().text("");
    engine.keyboard.focus(input);
    engine.system.press("Escape");
    EXPECT_EQ(keys, "Escape Escape ") << "who has typed nothing wants to leave";
}

TEST(System, AnEngineThatEndsGivesWayToTheOneBefore) {
    const Engine lasting;
    // Held by a pointer so that it can end before the older engine, which theEngine() must then
    // return.
    auto other = std::make_unique<Engine>();
    other->scene.stage().add(edit({200, 40}));  // asks for its own engine when it goes
    EXPECT_EQ(&theEngine(), other.get());
    other.reset();
    EXPECT_EQ(&theEngine(), &lasting);
    const Alone alone;
    EXPECT_THROW(theEngine(), std::logic_error);
}

TEST(System, TheBrowserOpensOnlyTheWeb) {
    Engine engine;
    EXPECT_TRUE(engine.system.browse("https://example.org/a?b=c"));
    for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "-v", "http://a b", "https://a\n", ""})
        EXPECT_FALSE(engine.system.browse(address)) << address;
    EXPECT_EQ(engine.system.browsed(), "https://example.org/a?b=c");
    engine.system.copy("官居一品");
    EXPECT_EQ(engine.system.clipboard(), "官居一品");
}

/// What a finger does on a screen, in a window and without one.
struct Played {
    explicit Played(const std::string& title) : engine({.title = title}) {
        // The button is turned by 45 inside a group turned by 30, so a touch finds it only if both
        // turns are undone.
        const Node wheel = engine.scene.stage().add(group({400, 400})).place(375, 900).turn(30);
        wheel.add(button("")).size({160, 80}).place(200, 100).turn(45).onTap([this] { calls += "tap "; });
        const List rows(engine.scene.stage().add(list({600, 400})).place(375, 300));
        for (int i = 0; i < 20; ++i) rows.add(group({600, 80})).onTap([this] { calls += "row "; });
        rows.onScroll([this](Scroll::Event event) { calls += event == Scroll::Event::moved ? "" : "end "; });
        onWheel = wheel.children().front();
        scrolled = rows;
    }
    virtual ~Played() = default;
    // Here the two ways part: these touches go straight to the engine, in a window they become
    // mouse events.
    virtual void finger(Touch::Phase phase, Point stage) {
        if (phase == Touch::Phase::began) engine.touches.begin(stage);
        if (phase == Touch::Phase::moved) engine.touches.move(stage);
        if (phase == Touch::Phase::ended) engine.touches.end(stage);
    }
    // A tap on the turned button, a tap on the list, then a drag by 200 and 200 steps to run out.
    // Mouse events carry whole pixels, so the offset is only compared in parts of 20: 246 gives
    // 12.
    std::string play() {
        drag(onWheel.toStage({80, 40}), {0, 0});
        drag({375, 300}, {0, 0});
        drag({375, 200}, {0, 200});
        for (int i = 0; i < 200; ++i) engine.loop.step();
        return calls + std::to_string(std::lround(scrolled.as<Scroll>().offset() / 20));
    }
    void drag(Point from, Point way) {
        finger(Touch::Phase::began, from);
        engine.loop.step();
        // Without a way there are no moves, and the touch is a tap. Each phase gets its own step,
        // since a pushed event waits until the loop reads it.
        for (int i = 1; i <= 10 && way != Point(); ++i) {
            finger(Touch::Phase::moved, from + way * (static_cast<float>(i) / 10));
            engine.loop.step();
        }
        finger(Touch::Phase::ended, from + way);
        engine.loop.step();
    }

    std::string calls;
    Engine engine;
    Node onWheel, scrolled;
};

struct PlayedInAWindow : Played {
    PlayedInAWindow() : Played("a window that nobody sees") { engine.loop.step(); }
    void finger(Touch::Phase phase, Point stage) override {
        int w = 0, h = 0;
        // SDL numbers windows from 1 on, so this has to be the first window of the process.
        SDL_GetWindowSize(SDL_GetWindowFromID(1), &w, &h);
        // The stage is 750 by 1336 with heights counted upwards, while the window counts down from
        // its top. In a window of 375 by 668 the point (375, 334) becomes (187, 501).
        const int x = static_cast<int>(stage.x / 750 * static_cast<float>(w));
        const int y = static_cast<int>((1 - stage.y / 1336) * static_cast<float>(h));
        SDL_Event event{};
        if (phase == Touch::Phase::moved) {
            event.motion.type = SDL_MOUSEMOTION;
            event.motion.x = x;
            event.motion.y = y;
        } else {
            event.button.type = phase == Touch::Phase::began ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
        }
        SDL_PushEvent(&event);
    }
};

TEST(System, AWindowChangesNothing) {
    sendLogTo([](const std::string&) {});  // a machine without sound or secrets may say so
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    // The engine without a window is gone after this line, before the other one starts.
    const std::string calls = Played("").play();
    EXPECT_TRUE(calls.starts_with("tap row ")) << calls;
    PlayedInAWindow window;
    EXPECT_EQ(window.play(), calls);

    std::string keys;
    window.engine.system.onKey = [&](std::string_view key) { keys += std::string(key) + " "; };
    // Three keys pressed and released make six events; only the presses are told.
    for (const SDL_Keycode key : {SDLK_RETURN, SDLK_KP_ENTER, SDLK_AC_BACK})
        for (const auto type : {SDL_KEYDOWN, SDL_KEYUP}) {
            SDL_Event event{};
            event.key.type = type;
            event.key.keysym.sym = key;
            SDL_PushEvent(&event);
        }
    window.engine.loop.step();
    EXPECT_EQ(keys, "Return Return Back ") << "keys that mean the same";
}

/// What a window shows of a red stage, as the player sees it.
struct WindowTest : testing::Test {
    WindowTest() {
        sendLogTo([](const std::string&) {});
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        engine.emplace(Settings{.title = "a window"});
        // The numbers go on from the windows of earlier tests, so the search climbs until it meets
        // one that is open.
        for (Uint32 id = 1; !window; ++id) window = SDL_GetWindowFromID(id);
        button = engine->scene.stage().add(panel({750, 1336}, {255, 0, 0})).anchor(0, 0).onTap([this] { ++taps; });
        draw();
    }
    void draw() {
        engine->system.run([this, end = engine->clock.step() + 2] { return engine->clock.step() >= end; });
    }
    Uint32& at(int x, int y) const {
        const SDL_Surface& seen = *SDL_GetWindowSurface(window);
        // The pitch is in bytes, and a pixel takes four. The result is a reference, so that a test
        // can also paint a mark and see whether it is drawn over.
        return static_cast<Uint32*>(seen.pixels)[y * seen.pitch / 4 + x];
    }
    void tap(int x, int y) {
        for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event event{.button{}};
            event.button.type = type;
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
            SDL_PushEvent(&event);
            // Press and release are handled apart, each in steps of its own.
            draw();
        }
    }

    static constexpr Uint32 red = 0xFF0000, blue = 0x0000FF, black = 0;
    std::optional<Engine> engine;
    SDL_Window* window = nullptr;
    Node button;
    int taps = 0;
};

TEST_F(WindowTest, ThePictureKeepsItsShapeAndTapsFollow) {
    struct Spot {
        int x, y;
        Uint32 colour;
    };
    const auto expect = [this](int w, int h, std::initializer_list<Spot> spots) {
        engine->system.resize(w, h);
        draw();
        for (const auto& [x, y, colour] : spots) {
            EXPECT_EQ(at(x, y), colour) << w << " wide: " << x << ", " << y;
            tap(x, y);
            EXPECT_EQ(std::exchange(taps, 0), colour == red ? 1 : 0) << w << " wide: " << x << ", " << y;
        }
    };
    // At 668 high the scale is 0.5, so the picture is 375 wide and the margins are (1000 - 375) /
    // 2 = 312.5: black at 311, red at 313. In 375 by 1000 it is 668 high, with 166 above and
    // below.
    expect(1000, 668, {{0, 300, black}, {311, 300, black}, {313, 300, red}, {686, 300, red}, {688, 300, black}});
    expect(375, 1000, {{9, 0, black}, {9, 165, black}, {9, 167, red}, {9, 832, red}, {9, 834, black}});
    expect(1080, 2340, {{1, 1, red}, {1079, 2339, red}});  // as wide as the whole screen: a phone, which is filled
}

TEST_F(WindowTest, OnlyWhatChangesIsDrawnAndNothingWhileNobodyLooks) {
    // No node is blue, so these marks last until their spot is drawn again.
    at(0, 0) = at(9, 9) = blue;
    button.add(panel({90, 90}, {0, 0, 0})).place(375, 668);
    draw();
    EXPECT_EQ(at(0, 0), blue) << "nothing has changed there";
    SDL_HideWindow(window);
    button.tint(0, 0, 0);
    draw();
    EXPECT_EQ(at(9, 9), blue);
    SDL_ShowWindow(window);
    draw();
    EXPECT_EQ(at(9, 9), black);
}

TEST_F(WindowTest, APhoneTellsThatItsPlayerHasGoneAndIsBack) {
    std::string heard;
    engine->system.onFocus = [&](bool active) { heard += active ? "back " : "gone "; };
    for (const Uint32 type : {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERFOREGROUND}) {
        SDL_Event event{.type = type};
        SDL_PushEvent(&event);
        draw();
    }
    EXPECT_EQ(heard, "gone back ");
}

TEST_F(WindowTest, BetweenTwoStepsNothingIsDrawn) {
    struct Unrest : Face {  // each frame wants another one
        explicit Unrest(int& frames) : frames(frames) {}
        void draw(Painter& painter) const override { painter.drawAgain(), ++frames; }
        int& frames;
    };
    int frames = 0;
    engine->scene.stage().add(Make(std::make_unique<Unrest>(frames), {9, 9}));
    const auto start = engine->clock.step();
    engine->system.run([&] { return engine->clock.step() >= start + 30; });
    EXPECT_GT(frames, 0);
    // Each frame asks for the next, yet there is at most one a step.
    EXPECT_LE(frames, engine->clock.step() - start);
}

/// A logout, Ctrl+C: what waits is written, and nobody is asked.
TEST_F(WindowTest, ASignalEndsTheGameAsQuitDoes) {
    bool isAsked = false;
    engine->system.onClose = [&] { isAsked = true; };
    // The engine must have taken over the signal by now, or it would end the whole process. run()
    // then returns by itself, without calling onClose.
    std::raise(SIGTERM);
    engine->system.run();
    EXPECT_TRUE(engine->system.isOver() && !isAsked);
}

TEST_F(WindowTest, ALostGraphicsDeviceIsMadeAnew) {
    for (const Uint32 type : {SDL_RENDER_TARGETS_RESET, SDL_RENDER_DEVICE_RESET}) {
        // Nothing on the stage changes, so only a full redraw can cover this mark.
        at(5, 5) = black;
        SDL_Event event{.type = type};
        SDL_PushEvent(&event);
        draw();
        EXPECT_EQ(at(5, 5), red);
    }
}
