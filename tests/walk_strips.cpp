// Films of the walks: what moves, picture by picture.
#include <SDL_image.h>
#include <algorithm>
#include "engine/painter.h"
#include "walk_runner.h"

using Path = std::filesystem::path;

namespace {

/// Its painter keeps what it has loaded: each picture on its own would take a second.
class Camera {
public:
    static constexpr int w = 240, h = 428;

    /// False: it looks like the last one.
    bool shoot(const Path& file) {
        // At least one frame and at most four, fewer once the painter calls its picture final.
        for (int tries = 0; tries == 0 || (tries < 4 && !painter_.isFinal()); ++tries) painter_.frame(w, h);
        // SDL may hold drawing commands back; without this the pixels read next could lack them.
        SDL_RenderFlush(renderer_.get());
        const auto* bytes = static_cast<const std::byte*>(pixels_->pixels);
        std::vector<std::byte> picture(bytes, bytes + std::ptrdiff_t{pixels_->pitch} * h);
        // Compared byte by byte. Nothing is kept at first, so the first picture always counts as
        // new.
        if (picture == last_) return false;
        last_ = std::move(picture);
        return IMG_SavePNG(pixels_.get(), file.c_str()) == 0;
    }

private:
    // The order matters: the renderer draws into these pixels and the painter through the
    // renderer, so they are built in this order and destroyed in reverse.
    const engine::Pixels pixels_ = engine::blank(w, h);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer_{SDL_CreateSoftwareRenderer(pixels_.get()),
                                                                           SDL_DestroyRenderer};
    engine::Painter painter_{*renderer_, process().scene, process().images};
    std::vector<std::byte> last_;
};

struct Strip {
    std::string name;  // "mail-7": the line of the walk
    Texts pictures{};
};

void film(const Road& road, const Path& folder, int every, std::vector<Strip>& strips) {
    Client client(road.start);
    Camera camera;
    int count = 0;
    client.console.shoot = [](const auto&) {};
    // Splits a long pass into single steps, to look at the screen between them. The former
    // function is captured by value, or this one would call itself. With `every` 3, pictures are
    // tried at steps 3, 6 and 9 of a line; it must not be 0.
    client.console.hand.pass = [&, pass = client.console.hand.pass](int steps) {
        for (; steps > 0; --steps) {
            pass(1);
            const std::string name = strips.back().name + "+" + toText(++count);
            if (count % every == 0 && camera.shoot(folder / (name + ".png"))) strips.back().pictures.push_back(name);
        }
    };
    for (const auto& [place, line] : road.steps) {
        // Passing steps write to the last strip, so it has to be there before the line is played.
        // "tests/walks/mail.walk:7" becomes "mail-7".
        strips.push_back(
            {Path(place.substr(0, place.rfind('.'))).filename().string() + "-" + place.substr(place.rfind(':') + 1)});
        count = 0;
        client.play(line);
    }
}

}  // namespace

void takeStrips(const std::vector<Road>& roads, const Path& folder, int every) {
    constexpr int perLine = 10;
    // Clears the whole folder, so no picture of an earlier run remains.
    std::filesystem::remove_all(folder);
    const Path single = folder / "single";
    std::filesystem::create_directories(single);
    std::vector<Strip> strips;
    for (const Road& road : roads) film(road, single, every, strips);
    // A strip with fewer than two pictures shows no movement and gets no sheet.
    for (const auto& [name, pictures] : strips)
        if (pictures.size() > 1) drawSheet(single, pictures, screenSize, perLine, folder / (name + ".png"));
}
