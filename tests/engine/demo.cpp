// Shows what the 2D layer can do: engine_demo opens a window, engine_demo --shot FILE --page NAME --steps N writes a
// picture without one.
#include "demo.h"
#include <cstring>
#include <filesystem>
#include <iostream>
#include "demo_art.h"

using namespace engine;

Node plate(const Node& stage, const char* caption, const Rect& area) {
    const Node box = stage.add(picture("paper.png")).as<Picture>().slices({20, 20, 20, 20});
    box.size({area.w, area.h}).anchor(0, 0).place(area.x, area.y);
    // The caption starts 8 right of the plate's left edge and 2 above its top, so pages must leave
    // room between plates.
    stage.add(label(caption, 24, {255, 236, 200})).anchor(0, 0).place(area.x + 8, area.y + area.h + 2);
    return box;
}

static void show(const Page& page) {
    const Node stage = theEngine().scene.stage().clear();
    stage.add(panel({750, 1336}, {96, 42, 34})).place(375, 668);
    stage.add(label(page.title, 40, {255, 226, 150})).as<Label>().outline({{60, 16, 10, 255}, 3}).place(375, 1290);
    page.build(stage);
}

int main(int count, char** words) {
    std::string shot, name = "pictures";
    int steps = 0;
    // Options are read in pairs of word and value. A last word without a value is passed over, as
    // is an unknown pair.
    for (int i = 1; i + 1 < count; i += 2) {
        if (std::strcmp(words[i], "--shot") == 0) shot = words[i + 1];
        if (std::strcmp(words[i], "--page") == 0) name = words[i + 1];
        if (std::strcmp(words[i], "--steps") == 0) steps = std::atoi(words[i + 1]);
    }
    const std::filesystem::path art = std::filesystem::temp_directory_path() / "engine_demo";
    paintArt(art);
    // The engine has to stand before a page is shown, because show reaches it through theEngine().
    // The gold style is used by the texts page.
    Engine engine({.title = shot.empty() ? "engine" : "",
                   .files = {{art, "/usr/share/fonts/truetype/lxgw-wenkai"}, {}},
                   .font = "LXGWWenKai-Regular.ttf",
                   .styles = {{"gold", {44, {255, 214, 90}, {{110, 50, 10, 255}, 3}}}}});
    // A name that fits no page leaves the stage as it is.
    for (const auto& pages : {lookPages(), controlPages()})
        for (const Page& page : pages)
            if (page.name == name) show(page);
    // These steps come before the window or the picture: 60 of them show the page one second after
    // its start.
    for (int i = 0; i < steps; ++i) engine.loop.step();
    if (shot.empty()) engine.system.run();
    else engine.shot(shot, 750, 1336);
}
