// What the walks show, as files to look at.
#include <climits>
#include <cmath>
#include <iostream>
#include <set>
#include <sstream>
#include "engine/hurry.h"
#include "engine/picture.h"
#include "game/city/city.h"
#include "game/home/home.h"
#include "gameui/twilight.h"
#include "sornmvc/stage.h"
#include "walk_runner.h"

using Path = std::filesystem::path;

// The part after the last dot, "game.shop.buy" gives "buy". Without a dot rfind() returns npos,
// npos + 1 wraps to 0, and the whole key comes back.
std::string lastNameOf(std::string_view key) { return std::string(key.substr(key.rfind('.') + 1)); }

// takePictures() gives these two views no picture of its own accord; a shot that a walk asks for
// by name still shows them.
bool isOnTheWay(std::string_view view) { return view == game::home::homeView.key || view == game::city::cityView.key; }

void drawSheet(const Path& folder, std::span<const std::string> names, Size frame, int perLine, const Path& file) {
    const float width = 1920 / static_cast<float>(perLine);
    // Each cell adds 10 for the gap beside a picture and 40 for the name above it. With 6 per line
    // and a frame of 375 x 668 a picture is 320 x 570 and its cell 330 x 610.
    const Size screen{width, std::round(width * frame.h / frame.w)}, cell{screen.w + 10, screen.h + 40};
    // Rounded up: 7 names at 6 per line need (7 + 5) / 6 = 2 lines.
    const int count = static_cast<int>(names.size()), lines = (count + perLine - 1) / perLine;
    const Size size{cell.w * static_cast<float>(std::min(count, perLine)), cell.h * static_cast<float>(lines)};
    const engine::Settings game = gameSettings();
    std::vector<Path> folders = searchOrder(".", {}, "build/painted");
    // The pictures are asked for by bare file name, so their own folder has to be among those
    // searched, and stands in front.
    folders.insert(folders.begin(), folder);
    engine::Engine sheet({.design = size, .files{folders, {}}, .font = game.font});
    const Node stage = sheet.scene.stage();
    stage.add(engine::panel(size, {40, 40, 40})).anchor(0, 0).place(0, 0);
    for (int i = 0; i < count; ++i) {
        const int line = i / perLine;
        const float x = (static_cast<float>(i % perLine) + 0.5f) * cell.w,
                    top = size.h - static_cast<float>(line) * cell.h;
        stage.add(engine::label(names[i], 24, {255, 255, 255})).place(x, top - 18);
        stage.add(engine::picture(names[i] + ".png")).size(screen).anchor(0.5f, 1).place(x, top - 36);
    }
    sheet.shot(file, static_cast<int>(size.w), static_cast<int>(size.h));
    std::cout << file.string() << ":";
    for (const auto& name : names) std::cout << " " << name;
    std::cout << std::endl;
}

// An empty folder name makes an album that takes nothing. Any other folder is deleted with all it
// holds, so it must belong to the album alone.
Album::Album(Path folder, Size frame) : folder_(std::move(folder)), frame_(frame) {
    if (folder_.empty()) return;
    std::filesystem::remove_all(folder_);
    std::filesystem::create_directories(folder_);
}

/// No picture shows half a darkness.
static void finishTwilight(const Node& node, int depth = 2) {
    // Looks at the node, its children and its grandchildren, and doesn't search below a twilight
    // that it has found.
    if (node.name() == twilight) engine::hurryActions(node, LONG_MAX);
    else if (depth > 0)
        for (const Node& child : node.children()) finishTwilight(child, depth - 1);
}

/// What the step before has brought would lie over the picture, and over that of a new view also what it had to say.
static std::vector<Node> passing(bool isNewView) {
    std::vector<Node> found;
    const auto hides = [=](const Node& node) {
        return node.name() == "gain" || (isNewView && node.name() == "message");
    };
    for (const Node& group : stage().top.children())
        for (const Node& layer : group.children())
            std::ranges::copy_if(layer.children(), std::back_inserter(found), hides);
    return found;
}

// An empty name stands for the view's own picture. passing() must be asked before the name is
// filled in, since emptiness is what tells it that the view is new. What it hides is shown again
// afterwards, for the walk goes on with the same nodes.
void Album::take(std::string name) {
    if (folder_.empty()) return;
    const auto hidden = passing(name.empty());
    if (name.empty()) name = lastNameOf(walk::topView());
    list(name);
    for (const Node& layer : {stage().root, stage().guide}) finishTwilight(layer);
    for (const Node& node : hidden) node.visible(false);
    process().shot(folder_ / (name + ".png"), static_cast<int>(frame_.w), static_cast<int>(frame_.h));
    for (const Node& node : hidden) node.visible(true);
}

// The waiting is done in a copy, so the walk itself goes on from the moment before it. If the view
// has gone by then, or the copy fails, the picture is taken here at once, unsettled.
void Album::takeSettled(Client& client) {
    if (folder_.empty()) return;
    const std::string view(walk::topView());
    const Copy copy;
    if (copy.isThis()) {
        client.console.hand.wait(2);
        if (walk::topView() != view) copy.end("gone");
        take();
        copy.end("");
    }
    // The copy's list of names ends with its process, so the name is entered here again. A failed
    // copy reports nullopt, which is unequal to "".
    if (copy.report() == "") list(lastNameOf(view));
    else take();
}

void Album::list(const std::string& name) {
    if (std::ranges::count(names_, name) == 0) names_.push_back(name);
}

// Two lines to a sheet: with 6 per line, 14 names give sheet1 with 12 and sheet2 with 2.
void Album::drawSheets(int perLine) const {
    const std::size_t perSheet = 2 * static_cast<std::size_t>(perLine);
    for (std::size_t first = 0; first < names_.size(); first += perSheet)
        drawSheet(folder_, std::span(names_).subspan(first, std::min(perSheet, names_.size() - first)), frame_, perLine,
                  folder_ / ("sheet" + toText(first / perSheet + 1) + ".png"));
}

void takePictures(const std::vector<Road>& roads, const Path& folder) {
    std::set<std::string> asked;  // a walk knows best when its screen is worth a picture
    // Of "shot gift later" this keeps "gift"; without a second blank it keeps the rest of the
    // line.
    for (const Road& road : roads)
        for (const auto& step : road.steps)
            if (step.line.starts_with("shot ")) asked.insert(step.line.substr(5, step.line.find(' ', 5) - 5));

    Album album(folder);
    const Texts& names = album.names();
    std::int64_t lastStep = -1;
    const auto shoot = [&](Client& client, const std::string& shot) {
        const std::string name = shot.empty() ? lastNameOf(walk::topView()) : shot;
        const bool isNew = std::ranges::count(names, name) == 0;
        if (shot.empty() && (name.empty() || !isNew || asked.contains(name) || isOnTheWay(walk::topView()))) return;
        // Only a named shot can be dropped by this: an unnamed one has just been found to be
        // missing from the names.
        const bool isSameMoment = std::exchange(lastStep, process().clock.step()) == process().clock.step();
        if (isSameMoment && names.back() == lastNameOf(walk::topView())) return;  // the view's own picture shows it
        if (shot.empty()) album.takeSettled(client);
        else album.take(shot);
    };
    for (const auto& failure : playStraight(roads, shoot)) ADD_FAILURE() << failure;
    album.drawSheets();
}

void nameViewsWithoutPicture(const Path& pictures, const std::string& features) {
    std::set<std::string> taken;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(pictures)) taken.insert(entry.path().stem());
    const Client client(Client::veteran);
    for (const auto& view : session().shown())
        if (view.isLayer) taken.insert(lastNameOf(view.key));  // they are in the pictures of others
    // Compares only last names, so one picture serves all views that share it. The dot after the
    // feature keeps "home" from matching "game.homes.".
    for (const auto& key : session().views.keys()) {
        std::istringstream names(features);
        bool isAsked = features.empty();
        for (std::string name; names >> name;) isAsked |= key.starts_with("game." + name + ".");
        if (isAsked && !taken.contains(lastNameOf(key))) std::cout << "no picture of " << key << std::endl;
    }
}
