/*
 * Draws small scenes into memory and looks at the pixels. A test builds nodes on the stage, lets
 * the canvas draw until the painter has nothing left to finish, and then asks for the colour at a
 * point of the stage. Each frame is also checked against a full drawing of the same content, so a
 * fault in redrawing only the changes shows in whatever test draws. The fixture keeps its pictures
 * in a folder of its own and collects the log. Stage points run from 0 to 100 with y upwards,
 * whatever the size of the canvas.
 */
#include "engine/painter.h"
#include <SDL_image.h>
#include <gtest/gtest.h>
#include <unistd.h>
#include <algorithm>
#include <filesystem>
#include <fstream>
#include "engine/bar.h"
#include "engine/engine.h"
#include "engine/last_look.h"
#include "engine/log.h"
#include "engine/pixels.h"
#include "engine/random.h"

using namespace engine;

static constexpr Colour red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};

// The software renderer paints straight into pixels, so the result can be read without a window.
// The order of the members matters: the painter uses the renderer and the renderer the pixels, and
// they go in reverse.
struct Canvas {
    Canvas(Engine& engine, int w, int h) : pixels(blank(w, h)), painter(*renderer, engine.scene, engine.images) {}
    /// It draws only what has changed, and yet all is as if it were drawn anew.
    void frame() {
        painter.frame(pixels->w, pixels->h);
        // This must be a copy, as the second drawing goes into the same memory.
        const std::vector<Uint32> kept = seen();
        SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
        SDL_RenderClear(renderer.get());
        painter.drawn().draw(*renderer);
        ASSERT_TRUE(kept == seen());
    }
    void draw() {
        // A picture may need more than one frame to reach its last form, so a single frame isn't
        // enough to judge colours.
        do frame();
        while (!painter.isFinal());
    }
    std::vector<Uint32> seen() const {
        // SDL collects drawing commands; without the flush some might not have reached the pixels
        // yet.
        SDL_RenderFlush(renderer.get());
        const auto* const first = static_cast<const Uint32*>(pixels->pixels);
        return {first, first + std::ptrdiff_t{pixels->w} * pixels->h};
    }

    const Pixels pixels;
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer{SDL_CreateSoftwareRenderer(pixels.get()),
                                                                          SDL_DestroyRenderer};
    Painter painter;
};

/// A stage of 100 × 100 on a canvas of another shape, and a folder for pictures.
struct PainterTest : testing::Test {
    PainterTest() {
        std::filesystem::create_directories(folder);
        // The log outlives this fixture and the handler writes to one of its members, so the
        // destructor has to put another in its place.
        sendLogTo([this](const std::string& line) { complaints += line + '\n'; });
    }
    ~PainterTest() override {
        std::filesystem::remove_all(folder);
        sendLogTo([](const std::string&) {});
    }
    void save(const char* name, int w, int h, Colour left, Colour right) const {
        const Pixels pixels = blank(w, h);
        // The first round fills the whole width, the second paints over it from the middle on.
        // With w = 20 the left colour remains in columns 0 to 9.
        for (const auto& [x, colour] : {std::pair{0, left}, {w / 2, right}}) {
            const SDL_Rect half{x, 0, w - x, h};
            SDL_FillRect(pixels.get(), &half, SDL_MapRGBA(pixels->format, colour.r, colour.g, colour.b, colour.a));
        }
        IMG_SavePNG(pixels.get(), (folder / name).c_str());
    }
    void draw() { canvas.draw(); }
    /// What is seen at a point of the stage.
    Colour at(Point stage) const {
        const SDL_Surface& seen = *canvas.pixels;
        const int x = static_cast<int>(stage.x * static_cast<float>(seen.w) / 100);
        // Rows count from the top, the stage from the bottom. On the canvas of 150 × 300 the point
        // {50, 50} is column 75, row 300 - 1 - 150 = 149.
        const int y = seen.h - 1 - static_cast<int>(stage.y * static_cast<float>(seen.h) / 100);
        Colour colour;
        SDL_GetRGB(static_cast<const Uint32*>(seen.pixels)[y * seen.w + x], seen.format, &colour.r, &colour.g,
                   &colour.b);
        return colour;
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("painter" + std::to_string(getpid()));
    std::string complaints;
    Engine engine{{.design = {100, 100},
                   .files = {{folder, "/usr/share/fonts/truetype/lxgw-wenkai"}, {}},
                   .font = "LXGWWenKai-Regular.ttf"}};
    const Node stage = engine.scene.stage();
    // One unit is 1.5 pixels wide but 3 high, so a mix-up of the axes or a turn done after the
    // stretching shows.
    Canvas canvas{engine, 150, 300};
};

TEST_F(PainterTest, WhatIsSeenIsWhatIsHit) {
    const Node wheel = stage.add(group({60, 60})).place(50, 50).turn(30).scale(1, 0.8f);
    wheel.add(panel({30, 20}, red)).place(10, 20).turn(20).onTap([] {});
    const Node window = wheel.add(group({30, 30})).place(45, 40).clip(true);
    window.add(panel({40, 16}, red)).place(15, 20).turn(-50).mirror(true).onTap([] {});
    stage.add(panel({30, 30}, red)).place(15, 85).scale(0.5f, 1).onTap([] {});
    stage.scale(1, 0.9f);
    draw();

    const auto isHit = [&](float x, float y) {
        // at() sees the stage after its own scale of 0.9, while askedAt() wants points from before
        // it; the inverse leads back.
        const Point shown = localOf(*Scene::item(stage)).inverse() * Point{x, y};
        return !engine.scene.askedAt(shown).empty();
    };
    int hits = 0, edges = 0;
    for (float x = 1; x < 99; ++x) {
        for (float y = 1; y < 99; ++y) {
            // A point counts only if its four neighbours agree. Near an edge, rounding to whole
            // pixels may decide differently from the exact test of a touch.
            const int near = isHit(x - 1, y) + isHit(x + 1, y) + isHit(x, y - 1) + isHit(x, y + 1);
            if (near != 0 && near != 4) {
                ++edges;
                continue;
            }
            hits += near / 4;
            EXPECT_EQ(at({x, y}) == red, near == 4) << x << ", " << y;
        }
    }
    // Without these two the test would also pass if nothing were hit or nearly everything were
    // skipped as an edge.
    EXPECT_GT(hits, 500);
    EXPECT_LT(edges, 1000);
}

TEST_F(PainterTest, TheLastFrameFadesOverTheNext) {
    const Node past = stage.add(panel({100, 100}, red)).place(50, 50);
    draw();
    past.remove();
    stage.add(panel({100, 100}, blue)).place(50, 50);
    // It shows the red frame drawn last and keeps it: the frames drawn from now on don't replace
    // it.
    const Node veil = stage.add(lastFrame());
    draw();
    EXPECT_EQ(at({50, 50}), red);
    // 102 of 255 is 0.4, so red gives 255 × 0.4 = 102 and the blue beneath 255 × 0.6 = 153.
    veil.opacity(102);
    draw();
    const Colour between = at({50, 50});
    EXPECT_NEAR(between.r, 102, 2);
    EXPECT_NEAR(between.b, 153, 2);
    veil.remove();
    draw();
    EXPECT_EQ(at({50, 50}), blue);
}

TEST_F(PainterTest, WhateverMovesLeavesNothingBehind) {
    save("small.png", 14, 10, red, {0, 0, 255, 128});
    // In noise nearly every pixel differs from its neighbours, so a shift by a single one can't go
    // unseen.
    const Pixels noise = blank(30, 28);
    Random random;
    for (int i = 0; i < noise->w * noise->h; ++i)
        static_cast<Uint32*>(noise->pixels)[i] = static_cast<Uint32>(random.between(0, 0xFFFFFFFF));
    IMG_SavePNG(noise.get(), (folder / "large.png").c_str());
    Canvas large(engine, 400, 600);
    const auto below = [&](int end) { return static_cast<float>(random.between(0, end - 1)); };
    std::vector<Node> nodes{stage};
    for (int i = 0; i < 40; ++i) {
        Make made[] = {picture("small.png"), picture("large.png"), panel({30, 8}, {200, 90, 0, 130}),
                       label("官居一品", 9), group({40, 30})};
        // At step i the list holds i + 1 nodes, so an index up to i / 2 always exists. Parents
        // come from the older half, which makes the tree deep as well as wide.
        const Node& parent = nodes[random.between(0, i / 2)];
        const Node node = parent.add(std::move(made[i % 5])).place(below(100), below(100));
        nodes.push_back(node.clip(i % 5 == 4).turn(i % 7 == 0 ? below(360) : 0));
    }
    // The stage is number 0, so number 6 is a small picture and its mask, number 13, is a panel.
    nodes[6].mask(nodes[13]);
    const Node growing = stage.add(picture("large.png")).place(50, 50);
    const Node fly = stage.add(panel({3, 3}, red));
    for (int i = 0; i < 200 && !HasFailure(); ++i) {
        // From 1 on, so the stage itself stays as it is.
        const Node node = nodes[random.between(1, 40)];
        const float way = below(5) - 2;
        if (i % 9 == 0) node.opacity(below(256));
        else if (i % 9 == 1) node.visible(!node.visible());
        else if (i % 9 == 2) growing.scale(1 + below(12) / 10);  // for a while it is drawn stretched
        else if (i % 9 == 3) node.turn(below(3) * 45);
        else if (i % 9 < 8) node.place(node.place().x + way, node.place().y + below(3));
        fly.place(30 + below(40), 50);
        // One frame for each change and not draw(), so that unfinished states are compared too.
        large.frame();
    }
}

TEST_F(PainterTest, PicturesTurnToBothSides) {
    for (const char* name : {"a.png", "b.png", "c.png", "d.png"}) {
        save(name, 40, 6, red, red);
        const Node falling = stage.add(picture(name)).place(25, 50).turn(40);
        const Node rising = stage.add(picture(name)).place(75, 50).turn(-40);
        draw();
        // Each point is about 14 from the middle of its picture and hardly off its long axis. The
        // picture is just 6 high, so a turn to the wrong side misses them.
        for (const Point seen : {Point{14, 59}, {36, 41}, {64, 41}, {86, 59}}) EXPECT_EQ(at(seen), red) << name;
        falling.remove();
        rising.remove();
    }
}

TEST_F(PainterTest, MasksShowInsideOrOutside) {
    const Node box = stage.add(group({100, 100})).place(50, 50);
    // Turned by 45 degrees, the square of 20 reaches 14.1 up and sideways. {50, 62} is inside of
    // it only because of the turn, and {42, 58} is outside only because of it, as 8 + 8 is more
    // than 14.1.
    const Node shape = box.add(panel({20, 20}, {})).place(50, 50).turn(45), content = box.add(group());
    content.add(panel({60, 60}, red)).place(50, 50);
    for (const bool outside : {false, true}) {
        content.mask(shape, outside);
        draw();
        EXPECT_EQ(at({50, 50}) == red, !outside);
        EXPECT_EQ(at({50, 62}) == red, !outside) << "its corner is up there";
        EXPECT_EQ(at({42, 58}) == red, outside);
        EXPECT_FALSE(at({85, 50}) == red);
    }
    // The last round left the mask showing what is outside. The middle is now 20 away from the
    // shape, which reaches 14.1, so it appears.
    shape.place(70, 50);
    draw();
    EXPECT_TRUE(at({50, 50}) == red) << "the mask has moved";
}

TEST_F(PainterTest, GreyWordsStayLightOrDark) {
    const Label words(stage.add(label("口", 80)).place(50, 50).grey(true));
    for (const auto& [colour, grey] : {std::pair{Colour(255, 249, 215), 246}, {Colour(200, 30, 30), 55}}) {
        words.colour(colour);
        draw();
        int lightest = 0;
        // The strokes cover only parts of the row and the ground is black, so the lightest point
        // belongs to the word. Half a unit is 0.75 pixels, so no column is left out.
        for (float x = 0; x < 100; x += 0.5f) lightest = std::max<int>(lightest, at({x, 50}).r);
        EXPECT_NEAR(lightest, grey, 10);
    }
}

TEST(Outline, IsRoundAndAsWideAsAsked) {
    const Pixels square = blank(10, 10);
    SDL_FillRect(square.get(), nullptr, 0xFFFFFFFF);
    for (const float by : {0.25f, 1.0f, 2.5f, 6.0f}) {
        const Pixels wide = widened(square, by);
        ASSERT_EQ(wide->w, 10 + 2 * marginOf(by));
        const auto alpha = [&](int x, int y) { return static_cast<Uint32*>(wide->pixels)[y * wide->w + x] >> 24; };
        // Adding up the alpha counts a half covered pixel as half, which measures widths between
        // whole pixels: by 0.25 gives 10.5.
        float across = 0, down = 0;
        for (int i = 0; i < wide->w; ++i) {
            across += static_cast<float>(alpha(i, wide->h / 2)) / 255;
            down += static_cast<float>(alpha(wide->w / 2, i)) / 255;
        }
        EXPECT_NEAR(across, 10 + 2 * by, 0.02) << by;
        EXPECT_NEAR(down, 10 + 2 * by, 0.02) << by;
        // A square outline would be as strong in the corner as in the middle of the side.
        EXPECT_LT(alpha(0, 0), alpha(0, wide->h / 2)) << by;
    }
}

TEST_F(PainterTest, ColoursPassDown) {
    const Node box = stage.add(group());
    const Node child = box.add(panel({20, 20}, {200, 100, 0})).place(50, 50);
    draw();
    EXPECT_EQ(at({50, 50}), Colour(200, 100, 0));
    // 200 × 127.5 / 255 is 100. The 999 counts as 255 at most, or the green would grow from 100 to
    // 391.
    box.tint(127.5f, 999, 255);
    draw();
    EXPECT_EQ(at({50, 50}), Colour(100, 100, 0));
    box.tint(255, 255, 255).grey(true);
    draw();
    EXPECT_EQ(at({50, 50}).r, at({50, 50}).b);
    child.ownColours(true);
    draw();
    EXPECT_EQ(at({50, 50}), Colour(200, 100, 0));
    // Own colours keep out tint and grey but not opacity: half of 200 over black is 100.
    box.opacity(127.5f);
    draw();
    EXPECT_NEAR(at({50, 50}).r, 100, 2);
}

TEST_F(PainterTest, PicturesOfAllSizes) {
    save("two.png", 20, 20, red, blue);
    const Node node = stage.add(picture("two.png")).place(50, 50);
    // The size is known before anything has been drawn.
    EXPECT_EQ(node.size(), Size(20, 20)) << "from the header";
    for (const float width : {20.0f, 90.0f, 4.0f}) {
        node.size({width, width});
        draw();
        EXPECT_EQ(at({50 - width / 4, 50}), red) << width;
        EXPECT_EQ(at({50 + width / 4, 50}), blue) << width;
    }
    // The node reaches from 10 to 90. The 10 columns kept at the right, all blue, fill 80 to 90,
    // and the red ones before them are stretched up to 80. Stretched evenly, blue would begin at
    // 50.
    Picture(node.size({80, 20})).slices({1, 0, 10, 0});
    draw();
    EXPECT_EQ(at({85, 50}), blue);
    EXPECT_EQ(at({70, 50}), red) << "only the middle is stretched";
}

TEST_F(PainterTest, ThousandsOfPicturesKeepTheirOwnCopies) {
    save("red.png", 20, 20, red, red);
    save("blue.png", 20, 20, blue, blue);
    const auto show = [this](const char* file, float width) {
        // The left edge stays at 40 for either width, so both pictures begin at the same pixel.
        const Node node = stage.add(picture(file)).place(40 + width / 2, 50).size({width, 20});
        for (int frame = 0; frame < 3; ++frame) draw();  // by then it is drawn from a copy of that size
        return node;
    };
    show("red.png", 20).remove();
    // Uses up numbers until the one 1023 after that of red.png is taken, so that blue.png, loaded
    // next, is 1024 further on. Together with a width that differs by one pixel it must still not
    // be taken for the red copy.
    const auto last = engine.images.find("red.png")->id + 1023;
    while (engine.images.make(1, 1, {}).id != last) continue;
    show("blue.png", 62 / 3.0f);  // a pixel wider
    EXPECT_EQ(at({50, 50}), blue);
}

TEST_F(PainterTest, ABarKeepsTheEndsOfItsPicture) {
    const Pixels ends = blank(20, 20);
    const SDL_Rect middle{4, 0, 12, 20};
    SDL_FillRect(ends.get(), nullptr, SDL_MapRGB(ends->format, 0, 0, 255));
    SDL_FillRect(ends.get(), &middle, SDL_MapRGB(ends->format, 255, 0, 0));
    IMG_SavePNG(ends.get(), (folder / "ends.png").c_str());
    std::ofstream(folder / "slices.tsv") << "ends.png\t4\n";

    // The bar spans 10 to 90, and 95 percent of 80 is 76, so it ends at 86. Its blue end keeps its
    // width of 4; stretched with the rest it would reach from 10 to 26 and cover the point at 20.
    Bar(stage.add(bar("ends.png")).place(50, 50).size({80, 20})).percent(95);
    draw();
    EXPECT_EQ(at({12, 50}), blue);
    EXPECT_EQ(at({20, 50}), red) << "only the middle is stretched";
    EXPECT_EQ(at({78, 50}), red);
    EXPECT_EQ(at({88, 50}), Colour(0, 0, 0)) << "it isn't full";
}

TEST_F(PainterTest, BadPicturesAreMissingOnes) {
    save("good.png", 10, 10, green, green);
    std::ofstream(folder / "text.png") << "no picture";
    // The beginning of a PNG up to its size: the four bytes from 16 on are the width, 65536, and
    // the next four the height, 1.
    std::string head("\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\1\0\0\0\0\0\1", 24);
    std::ofstream(folder / "huge.png") << head;
    // Now the width is 9, which is fine, but no picture data follow. The header can't tell that,
    // so the fault comes out only when it is drawn.
    head[17] = 0;
    head[19] = 9;
    std::ofstream(folder / "cut.png") << head;

    stage.add(panel({100, 100}, blue)).place(50, 50);
    // It has a handler while the panel beneath has none, so askedAt() is empty exactly when this
    // node can't be hit.
    const Node node = stage.add(picture("good.png")).place(50, 50).onTap([] {});
    for (const char* bad : {"missing.png", "text.png", "huge.png", "../good.png"}) {
        node.image(bad);
        EXPECT_FALSE(node.as<Picture>().loaded()) << bad;
        EXPECT_TRUE(engine.scene.askedAt({50, 50}).empty()) << bad;
        EXPECT_FALSE(node.visible()) << bad;
    }
    node.image("cut.png");
    draw();
    EXPECT_EQ(at({50, 50}), blue);
    node.image("good.png");
    draw();
    EXPECT_EQ(at({50, 50}), green);
    // Five bad names, but three lines in the log.
    EXPECT_EQ(std::ranges::count(complaints, '\n'), 3) << complaints;
}

TEST_F(PainterTest, WhatIsCoveredIsStillThereOnceTheCoverGoes) {
    stage.add(panel({10, 10}, red)).place(50, 50);
    const Node cover = stage.add(panel({100, 100}, blue)).place(50, 50);
    stage.add(panel({10, 10}, green)).place(80, 50);
    draw();
    EXPECT_EQ(at({50, 50}), blue);
    EXPECT_EQ(at({80, 50}), green);
    // Whatever was left out because the opaque cover hid it has to come back now.
    cover.opacity(0);
    draw();
    EXPECT_EQ(at({50, 50}), red);
}

TEST_F(PainterTest, DeepTreesAndCirclesOfMasksComeToAnEnd) {
    Node deepest = stage;
    // With anchor and place at 0 the corners coincide, so {20, 20} means the same in the deepest
    // group as on the stage.
    for (int i = 0; i < 10'000; ++i) deepest = deepest.add(group({100, 100})).anchor(0, 0);
    deepest.add(panel({10, 10}, red)).place(20, 20);
    const Node one = stage.add(panel({20, 20}, green)).place(60, 60);
    const Node other = stage.add(panel({20, 20}, blue)).place(60, 60).mask(one);
    // This closes the circle. What the two then show is left open; the point checked below is away
    // from them.
    one.mask(other);
    stage.add(panel({10, 10}, red)).place(90, 90).mask(other);
    draw();
    EXPECT_EQ(at({20, 20}), red);
}

TEST_F(PainterTest, TurnedClipsCutEachOther) {
    const Node outer = stage.add(group({50, 50})).place(50, 50).turn(45).clip(true);
    const Node inner = outer.add(group({50, 50})).place(50, 25).turn(10).clip(true);
    inner.add(panel({100, 100}, red)).place(25, 25);
    draw();
    const auto isRed = [&](Point own) { return at(outer.toStage(own)) == red; };
    // The points are in the measures of the outer group, which ends at 50. The inner one is
    // centred on that edge and begins at about 25, and the panel is larger than both, so the clips
    // alone decide.
    EXPECT_TRUE(isRed({45, 25}));
    EXPECT_FALSE(isRed({55, 25})) << "outside of the outer one";
    EXPECT_FALSE(isRed({15, 25})) << "outside of the inner one";
}

TEST_F(PainterTest, AMirroredPictureMayFillThePhone) {
    save("wide.png", 750, 1336, red, blue);
    stage.add(picture("wide.png")).size({100, 100}).place(50, 50).mirror(true);
    Canvas phone(engine, 750, 1336);
    // A single frame, as the picture has to be right from the first one on.
    phone.frame();

    // Counts first and checks once, instead of up to 6680 separate complaints.
    int wrong = 0;
    const std::vector<Uint32> seen = phone.seen();
    for (int y = 0; y < 1336; ++y)
        for (const auto& [x, colour] : {std::pair{0, blue}, {200, blue}, {370, blue}, {380, red}, {749, red}})
            wrong += seen[y * 750 + x] != SDL_MapRGB(phone.pixels->format, colour.r, colour.g, colour.b);
    EXPECT_EQ(wrong, 0);
}

TEST_F(PainterTest, WhatIsFarTooLargeNeedsNoMemory) {
    save("red.png", 20, 20, red, red);
    const Node node = stage.add(picture("red.png")).place(50, 50);
    for (const float turn : {0.0f, 30.0f}) {
        // 3e38 is close to the largest float, so 20 times that overflows. Up to 1000 the middle
        // must be red; beyond that it is enough that the frame is drawn and agrees with its full
        // drawing.
        for (const float scale : {1000.0f, 1e5f, 1e12f, 3e38f}) {
            node.turn(turn).scale(scale);
            canvas.frame();
            EXPECT_TRUE(scale > 1000 || at({50, 50}) == red) << "turned by " << turn;
        }
    }
}
