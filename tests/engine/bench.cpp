// What the 2D layer costs, held against SDL, the allocator and the font library alone.
#include <SDL_image.h>
#include <ft2build.h>
#include <cmath>
#include <filesystem>
#include FT_FREETYPE_H
#include "engine/animation.h"
#include "engine/button.h"
#include "engine/engine.h"
#include "engine/list.h"
#include "engine/painter.h"
#include "engine/pixels.h"
#include "engine/scroll.h"
#include "ratio.h"

using namespace engine;

namespace {

/// An engine with 40 pictures and a small canvas, so that filling pixels does not hide what the layer costs.
struct Screen {
    Screen() {
        std::filesystem::create_directories(folder);
        for (int i = 0; i < 40; ++i) {
            const Pixels pixels = blank(40 + i * 2, 40 + i);
            SDL_FillRect(pixels.get(), nullptr, 0x80FF8000u + static_cast<std::uint32_t>(i));
            IMG_SavePNG(pixels.get(), (folder / file(i)).c_str());
        }
    }
    ~Screen() { std::filesystem::remove_all(folder); }
    static std::string file(int number) { return "bench" + std::to_string(number % 40) + ".png"; }

    void draw() {
        painter.frame(canvas->w, canvas->h);
        // SDL may queue what is drawn; the flush carries it out here, within the time measured.
        SDL_RenderFlush(renderer.get());
    }
    /// The very same triangles from ready-made arrays, one call for each stretch of one texture.
    auto plain() {
        // At least five frames, then on until the painter calls its picture final. The triangles
        // are copied into the function, so nodes that move later do not change it; the nodes must
        // be on the stage before.
        for (int i = 0; i < 5 || !painter.isFinal(); ++i) draw();
        return [this, quads = painter.drawn()] {
            SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
            SDL_RenderClear(renderer.get());
            quads.draw(*renderer);
            SDL_RenderFlush(renderer.get());
        };
    }

    // The order matters: the engine takes the folder, the renderer the canvas, and the painter
    // refers to both engine and renderer. They are built downwards and destroyed upwards.
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "engine_bench";
    Engine engine{{.files = {{folder, "/usr/share/fonts/truetype/lxgw-wenkai"}, {}}, .font = "LXGWWenKai-Regular.ttf"}};
    const Node stage = engine.scene.stage();
    // About an eighth of 750 x 1336 each way, so 16 units of the stage are two pixels.
    const Pixels canvas = blank(94, 167);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer{SDL_CreateSoftwareRenderer(canvas.get()),
                                                                          SDL_DestroyRenderer};
    Painter painter{*renderer, engine.scene, engine.images};
};

}  // namespace

/// A thousand nodes, five levels deep: 600 pictures, 250 labels of eight characters, 100 buttons, 50 groups.
static std::vector<Node> fill(const Node& stage) {
    std::vector<Node> nodes;
    for (int i = 0; i < 50; ++i) {
        // A box and its content make 20 nodes, so 20 back from the end is the box before. Three of
        // four boxes hang in their predecessor, which makes chains of up to four boxes with the
        // pictures as the fifth level.
        const Node parent = i % 4 == 0 ? stage : nodes[nodes.size() - 20];
        const auto at = static_cast<float>(i * 37 % 300);
        const Node box = parent.add(group()).place(at, i % 4 == 0 ? at * 2 : 20);
        nodes.push_back(box);
        for (int j = 0; j < 12; ++j)
            nodes.push_back(box.add(picture(Screen::file(i * 12 + j)))
                                .place(static_cast<float>(j * 30), static_cast<float>(j * 9)));
        for (int j = 0; j < 5; ++j)
            nodes.push_back(box.add(label("官居一品步步高升", 22)).place(100, static_cast<float>(j * 40)));
        for (int j = 0; j < 2; ++j)
            nodes.push_back(box.add(button(Screen::file(i + j))).place(static_cast<float>(j * 90), 200));
    }
    return nodes;
}

static void frameAfterAllHasMoved(benchmark::State& state) {
    Screen screen;
    const auto nodes = fill(screen.stage);
    float way = 0;
    const auto ours = [&] {
        // way alternates between 1 and 0, so the nodes go 1 to the right and then 1 back: every
        // frame differs from the last, and no node drifts off.
        way = 1 - way;
        for (const Node& node : nodes) node.turn(0).place(node.place().x + way * 2 - 1, node.place().y);
        screen.draw();
    };
    ratio(state, 1.5, ours, screen.plain());  // a quad costs SDL 150 ns on so small a canvas, and us 50
}
BENCHMARK(frameAfterAllHasMoved)->Iterations(9);

static void frameWithoutChange(benchmark::State& state) {
    Screen screen;
    fill(screen.stage);
    // Must come after fill() and before the measurement: its frames bring the painter to rest, and
    // then each draw() finds nothing changed.
    const auto plain = screen.plain();
    ratioWithoutMemory(
        state, 0.01, [&] { screen.draw(); }, plain);
}
BENCHMARK(frameWithoutChange)->Iterations(9);

static void stepWithActions(benchmark::State& state) {
    Screen screen;
    const auto nodes = fill(screen.stage);
    const auto plain = screen.plain();
    for (std::size_t i = 0; i < 200; ++i)
        nodes[i * 5].run(forever(inTurn({moveBy(0.5, {9, 0}), easeIn(2, scaleTo(0.3, 1.1f)), moveBy(0.5, {-9, 0})})));
    // Index i * 20 is the box that leads each twenty nodes. No file called none is written here,
    // so these animations have no parts to move.
    for (int i = 0; i < 50; ++i)
        nodes[i * 20].add(animation("none")).as<Animation>().play("", Animation::Times::forever);
    ratioWithoutMemory(
        state, 0.05, [&] { screen.engine.loop.step(); }, plain);
}
BENCHMARK(stepWithActions)->Iterations(9);

static void fillList(const List& rows, int count) {
    for (int i = 0; i < count; ++i) {
        Kept row = create(group({600, 80}));
        for (int j = 0; j < 8; ++j) row->add(picture(Screen::file(i + j))).place(static_cast<float>(40 + j * 70), 40);
        for (int j = 0; j < 4; ++j)
            row->add(label("官居一品步步高升", 22)).place(static_cast<float>(100 + j * 120), 20);
        rows.append(std::move(row));
    }
}

static void longList(benchmark::State& state) {
    Screen screen;
    const auto scroll = [&](int count) {
        // Both lists live on one stage, and each is visible only in its own turn. Nine rows of 80
        // make 720, which leaves 80 to scroll in a window of 640, and the offset goes no further
        // than 64. The visible rows are alike, so the difference is the price of the other 491.
        const List rows(screen.stage.add(list({600, 640})).place(375, 668));
        fillList(rows, count);
        return [&screen, rows, offset = 0.0f]() mutable {
            offset = offset > 60 ? 0 : offset + 16;  // two pixels: less would often change none
            rows.visible(true);
            rows.to(offset);
            screen.engine.loop.step();
            screen.draw();
            rows.visible(false);
        };
    };
    auto ours = scroll(500), plain = scroll(9);
    for (int i = 0; i < 200; ++i) ours(), plain();  // until the pictures have their sizes
    ratio(state, 1.2, ours, plain);
}
BENCHMARK(longList)->Iterations(9);

static void makingAndRemoving(benchmark::State& state) {
    constexpr int count = 10'000;
    Screen screen;
    const std::string file = Screen::file(1);
    const auto ours = [&] {
        const Node box = screen.stage.add(group());
        for (int i = 0; i < count; ++i) box.add(picture(file)).name("icon");
        box.remove();
    };
    const auto plain = [] {
        // One block of 300 bytes for every node, all alive together like the nodes in the box.
        // Handing each pointer to DoNotOptimize keeps the compiler from dropping the pair of new
        // and delete.
        std::vector<char*> blocks(count);
        for (char*& block : blocks) benchmark::DoNotOptimize(block = new char[300]);
        for (const char* block : blocks) delete[] block;
    };
    ratio(state, 6, ours, plain);
}
BENCHMARK(makingAndRemoving)->Iterations(9);

static void newText(benchmark::State& state) {
    Screen screen;
    const Label words(screen.stage.add(label("", 24)));
    // The same twenty characters in another order, so each turn changes the text without needing a
    // character that the other lacks.
    const std::string texts[] = {"官居一品步步高升加官进爵金玉满堂福寿安康",
                                 "金玉满堂福寿安康官居一品步步高升加官进爵"};
    int turn = 0;
    const auto ours = [&] { benchmark::DoNotOptimize(words.text(texts[turn = 1 - turn]).size()); };

    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Init_FreeType(&library);
    FT_New_Face(library, "/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Regular.ttf", 0, &face);
    FT_Set_Pixel_Sizes(face, 0, 24);
    const auto plain = [&] {
        // nextCharacter moves at forward, which is why the loop has no step of its own. FreeType
        // draws each glyph again, as it keeps none.
        for (std::size_t at = 0; at < texts[0].size();) FT_Load_Char(face, nextCharacter(texts[0], at), FT_LOAD_RENDER);
    };
    ratio(state, 0.05, ours, plain);
    // This releases the face as well, so plain must not run after it.
    FT_Done_FreeType(library);
}
BENCHMARK(newText)->Iterations(9);
