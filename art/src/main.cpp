// velk-art paint RECIPES TABLES FOLDER [STORE]      paints what is new or has changed, unless the store has it
// velk-art gallery RECIPES TABLES WORD SHEET.png    a sheet of all pictures whose path matches the word
// velk-art sounds FOLDER                            how long and how loud each sound is
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>
#include "gallery.h"
#include "loudness.h"
#include "painters.h"
#include "score.h"
#include "stamp.h"

namespace {

using art::Recipe;
namespace fs = std::filesystem;

/// A text that is the same for a whole family, but for the words in braces.
void copyText(const Recipe& recipe, const fs::path& to) {
    std::string text = art::contentOf(art::artFolder() / recipe.values.text("from"));
    if (text.empty()) throw std::runtime_error("there is no " + recipe.values.text("from"));
    // Every occurrence is replaced, key by key in this order, so a "who" that contains {mood} has
    // that filled in as well. The 2 stands for the braces.
    for (const std::string key : {"who", "size", "seconds", "mood"})
        for (std::size_t at; (at = text.find("{" + key + "}")) != std::string::npos;)
            text.replace(at, key.size() + 2, recipe.values.text(key));
    std::ofstream(to) << text;
}

// Every exception ends here as a message and false. The worker threads call this, and one that
// escaped from them would end the whole program.
bool paint(const Recipe& recipe, const fs::path& to) try {
    if (recipe.painter == "copy") return copyText(recipe, to), true;
    // If play returns false, the recipe goes on to the table of painters like any other.
    if (recipe.painter == "play" && art::play(recipe.values, to.string())) return true;
    const auto painter = art::painters().find(recipe.painter);
    if (painter == art::painters().end() || recipe.width < 1 || recipe.height < 1 || recipe.width > 4096 ||
        recipe.height > 4096) {
        std::cerr << recipe.place << ": no painter \"" << recipe.painter << "\", or no size, for " << recipe.path
                  << "\n";
        return false;
    }
    art::Canvas canvas(recipe.width, recipe.height);
    painter->second.paint(canvas, recipe.values);
    canvas.save(to.string());
    return true;
} catch (const std::exception& error) {
    std::cerr << recipe.place << ": " << error.what() << ", for " << recipe.path << "\n";
    return false;
}

/// The store keeps pictures by their stamps, for all builds of the machine.
bool provide(const Recipe& recipe, const std::string& stamp, const fs::path& folder, const fs::path& store) {
    const fs::path to = folder / recipe.path, kept = store / (stamp + to.extension().string());
    std::error_code missed;  // then it is painted, or not kept
    // Must come first: a hard link can't be made over an existing file, and the old picture may
    // share its data with the store, where writing into it would change the kept copy too.
    fs::remove(to);
    if (store.empty()) return paint(recipe, to);
    fs::create_hard_link(kept, to, missed);
    // Hard links can't reach another file system, so there a copy is made. Any other failure, such
    // as a picture not yet kept, leaves the error set and leads to painting.
    if (missed == std::errc::cross_device_link) fs::copy_file(kept, to, missed);
    if (!missed) return true;
    if (!paint(recipe, to)) return false;
    // A failure is ignored, as the picture is already in its place; another worker with the same
    // stamp may have kept it first.
    fs::create_hard_link(to, kept, missed);
    return true;
}

// Reads what paintAll writes: a stamp, a space, and the rest of the line as the name, which may
// contain spaces. Without the file the map is empty, and everything counts as new.
std::map<std::string, std::string> readStamps(const fs::path& path) {
    std::map<std::string, std::string> stamps;
    std::ifstream file(path);
    for (std::string stamp, name; file >> stamp && std::getline(file >> std::ws, name);) stamps[name] = stamp;
    return stamps;
}

/// For whoever shows the pictures: which of them stretch, and how wide the border is that doesn't.
void writeSlices(const std::map<std::string, Recipe>& recipes, const fs::path& folder) {
    // Written anew from all recipes, not just those painted in this run, or the others would lose
    // their entries.
    std::ofstream file(folder / "slices.tsv");
    for (const auto& [path, recipe] : recipes)
        if (recipe.values.has("slice")) file << path << "\t" << recipe.values.text("slice") << "\n";
}

int paintAll(const fs::path& recipeFolder, const fs::path& tables, const fs::path& folder, const fs::path& store) {
    if (!store.empty()) fs::create_directories(store);
    const auto recipes = art::readRecipes(recipeFolder, tables);
    const fs::path stampFile = folder / ".painted";
    const auto old = readStamps(stampFile);
    std::map<std::string, std::string> stamps;
    // Points into recipes, which stays unchanged until the workers are done.
    std::vector<const Recipe*> open;
    for (const auto& [path, recipe] : recipes) {
        stamps[path] = art::stampOf(recipe);
        const auto known = old.find(path);
        // A picture is skipped only if its stamp is the same and it is still there; one deleted by
        // hand is painted again.
        if (known != old.end() && known->second == stamps[path] && fs::exists(folder / path)) continue;
        fs::create_directories((folder / path).parent_path());
        open.push_back(&recipe);
    }
    // Only pictures listed in the old stamps can go, so other files in the folder are left alone.
    for (const auto& [path, stamp] : old)
        if (!recipes.contains(path)) fs::remove(folder / path);

    std::atomic<std::size_t> next = 0;
    std::atomic<bool> good = true;
    std::vector<std::jthread> workers;
    // The number of processors may be given as 0 if it isn't known, hence at least one worker.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            // The atomic counter gives each index to one worker only; whoever draws a number past
            // the end stops.
            for (std::size_t at; (at = next++) < open.size();)
                if (!provide(*open[at], stamps.at(open[at]->path), folder, store)) good = false;
        });
    // Destroying a jthread waits for it, so from here on all painting is over and the verdict is
    // final.
    workers.clear();
    // Leaves the old stamps as they are, so that a failed picture isn't recorded as painted. Those
    // that succeeded with a new stamp are provided again next time.
    if (!good) return 1;

    writeSlices(recipes, folder);
    std::ofstream file(stampFile);
    for (const auto& [path, stamp] : stamps) file << stamp << " " << path << "\n";
    if (!open.empty()) std::cout << open.size() << " pictures painted\n";
    return 0;
}

}  // namespace

int main(int count, char** words) try {
    const std::vector<std::string> told(words + 1, words + count);
    // The empty last path means no store.
    if (told.size() == 4 && told[0] == "paint") return paintAll(told[1], told[2], told[3], {});
    if (told.size() == 5 && told[0] == "paint") return paintAll(told[1], told[2], told[3], told[4]);
    if (told.size() == 5 && told[0] == "gallery")
        return art::gallery(art::readRecipes(told[1], told[2]), told[3], told[4]);
    // listSounds returns nothing; the comma supplies the exit code 0. A failure gives 1, and words
    // that fit no command give 2.
    if (told.size() == 2 && told[0] == "sounds") return art::listSounds(told[1]), 0;
    std::cerr
        << "velk-art paint RECIPES TABLES FOLDER [STORE] | gallery RECIPES TABLES WORD SHEET.png | sounds FOLDER\n";
    return 2;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
