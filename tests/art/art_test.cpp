/*
 * Runs the painter as a program of its own on small recipes, then inspects the pictures,
 * animations and sounds that lie in PAINTED. PainterTest gives each test a folder; its paint()
 * writes the recipes, calls the program through the shell and cuts what it says down to a count or
 * a fault. The later tests need PAINTED to be filled already and the working directory to be the
 * one that holds res. For them SDL turns each picture into points that are covered or free.
 */
#include <SDL_image.h>
#include <gtest/gtest.h>
#include <unistd.h>
#include <bitset>
#include <filesystem>
#include <fstream>
#include <sstream>
#include "engine/animation_file.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {

// A file that cannot be opened reads as empty text, without an error.
std::string contentOf(const fs::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

constexpr char painter[] = "\"" PAINTER "\"";  // for the shell: the project's folder may be called anything

/// A folder of recipes that is painted again and again.
struct PainterTest : testing::Test {
    // The process number keeps test runs that go on at the same time apart. out is made from
    // folder, so it has to be declared after it.
    const fs::path folder = fs::temp_directory_path() / ("art" + std::to_string(getpid())), out = folder / "out";

    void SetUp() override {
        fs::create_directories(out);
        // Person 2 has no name and the numbers have a gap, so a family over person.id has three
        // members: 1, 2 and 7.
        write("people.tsv", "table person\nid\tname\n1\t红\n2\t\n7\t绿\n");
    }
    void TearDown() override { fs::remove_all(folder); }

    void write(const std::string& name, const std::string& text) const { std::ofstream(folder / name) << text; }
    /// Paints, and returns how many pictures that took.
    std::string paint(const std::string& recipes) const { return paint(recipes, out, {}); }
    // The folder is handed over twice, since the recipes and the tables both lie in it. An empty
    // store leaves only a blank at the end of the command, so the shell passes no fourth argument.
    std::string paint(const std::string& recipes, const fs::path& to, const fs::path& store) const {
        write("all.art", recipes);
        const std::string told =
            " paint " + folder.string() + " " + folder.string() + " " + to.string() + " " + store.string();
        const int result = std::system((painter + told + " > " + (folder / "said").string() + " 2>&1").c_str());
        const std::string said = contentOf(folder / "said");
        // After a success the text before the first blank is kept, which is the count; after a
        // failure the text before the first comma. If the program says nothing, the result is "",
        // not "0".
        return (result ? "failed " : "") + said.substr(0, said.find(result ? ',' : ' '));
    }
    bool has(const std::string& path) const { return fs::exists(out / path); }
};

}  // namespace

TEST_F(PainterTest, AFamilyHasOnePictureForEachChoice) {
    // 2 * 2 buttons, 3 persons and n8, n9, n10 make 10. The person without a name counts too.
    EXPECT_EQ(
        paint("btn/{a,b}_{1-2}  20x20 dot\n/plist/{person.id} 20x20 words text=$person.name\n/x{n8-10}.jpg 8x8 dot\n"),
        "10");
    // A plain path lands in assetsRes/res and gets .png. One with a leading slash starts at the
    // output folder, and .jpg stays if it is written there.
    for (const char* path :
         {"assetsRes/res/btn/a_1.png", "assetsRes/res/btn/b_2.png", "plist/1.png", "plist/7.png", "xn10.jpg"})
        EXPECT_TRUE(has(path)) << path;
}

TEST_F(PainterTest, OnlyWhatChangedIsPaintedAgain) {
    EXPECT_EQ(paint("a 20x20 dot\nb 20x20 dot\nc 20x20 dot\n"), "3");
    // A remark and another order of the lines leave every picture as it was, so nothing is
    // painted.
    EXPECT_EQ(paint("# moved\nb 20x20 dot\na 20x20 dot\nc 20x20 dot\n"), "");
    // a and c come out of the family as before; only b has got a new colour, hence 1.
    EXPECT_EQ(paint("{a,b,c} 20x20 dot\nb 20x20 dot colour=green\n"), "1");  // the later line wins
    // Nothing is painted here, yet b.png has to go, because no line names it any more.
    EXPECT_EQ(paint("a 20x20 dot\n"), "");
    EXPECT_FALSE(has("assetsRes/res/b.png"));
}

TEST_F(PainterTest, APictureMayBePaintedAsAnotherIs) {
    // a takes its size and colour from b and brings only its own text. c spells the same out, so
    // the two files must be equal byte for byte.
    EXPECT_EQ(paint("a - tag of=b text=x\nb 30x20 tag text=y colour=red\nc 30x20 tag text=x colour=red\n"), "3");
    EXPECT_EQ(contentOf(out / "assetsRes/res/a.png"), contentOf(out / "assetsRes/res/c.png"));
    EXPECT_EQ(paint("a - tag of=d text=x\n"), "failed all.art:1: nobody paints d");
}

TEST_F(PainterTest, TheStoreOfPicturesMayLieOnAnotherDisk) {
    // /dev/shm is a file system in memory on Linux, usually another one than that of the temporary
    // folder. Hard links and renames do not work from one to the other.
    const fs::path disk = "/dev/shm/art" + std::to_string(getpid()), twin = disk / "out";
    fs::create_directories(twin);
    EXPECT_EQ(paint("a 20x20 dot\n", twin, disk / "store"), "1");
    // The same recipe and store with another output folder: the picture counts as 1 again and must
    // equal its twin.
    EXPECT_EQ(paint("a 20x20 dot\n", out, disk / "store"), "1");
    EXPECT_EQ(contentOf(out / "assetsRes/res/a.png"), contentOf(twin / "assetsRes/res/a.png"));
    // This folder lies outside the one that TearDown removes.
    fs::remove_all(disk);
}

TEST_F(PainterTest, AMistakeIsToldWithItsLine) {
    EXPECT_EQ(paint("a 20x20 dot\nb 20x20 dott\n"), "failed all.art:2: no painter \"dott\"");
    // The second word is read as the size, so "dot" is used up there and the name of the painter
    // stays empty.
    EXPECT_EQ(paint("a dot\n"), "failed all.art:1: no painter \"\"");
}

/// Whatever an animation shows has been painted, or lies there as a file.
TEST(Animations, ShowPicturesThatExist) {
    std::string complaints;
    // The log now writes into a local string, so it has to be turned off again before the test
    // ends.
    engine::sendLogTo([&](const std::string& line) { complaints += line + "\n"; });
    int count = 0;
    for (const fs::path& folder : {fs::path("res/armature"), fs::path(PAINTED)})
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".anim") continue;
            ++count;
            for (const auto& movement : engine::readAnimation(contentOf(entry.path()), entry.path()).movements)
                for (const auto& part : movement.parts)
                    for (const auto& picture : part.pictures)
                        EXPECT_TRUE(fs::exists(fs::path(PAINTED) / picture) || fs::exists("res/" + picture))
                            << entry.path() << " " << picture;
        }
    engine::sendLogTo(nullptr);
    // Without a lower bound the test would pass on folders that hold no animation at all.
    EXPECT_GT(count, 40);
    EXPECT_EQ(complaints, "");
}

namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;
// Whatever format the file has, the copy has four bytes for each pixel, which isCovered counts on.
// The surface that was read is freed on return; the caller owns the copy.
Surface pixelsOf(const fs::path& picture) {
    const Surface read(IMG_Load(picture.c_str()), SDL_FreeSurface);
    return {SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ARGB8888, 0), SDL_FreeSurface};
}
// In ARGB8888 on a little-endian machine the alpha is the last of the four bytes, hence + 3. Rows
// are pitch bytes apart, which may be more than 4 * w. A pixel counts from half opaque on.
bool isCovered(const Surface& pixels, int x, int y) {
    return static_cast<const std::uint8_t*>(pixels->pixels)[y * pixels->pitch + x * 4 + 3] > 127;
}

/// What is left of somebody when all colours are black: a grid of points that he covers or leaves free.
using Outline = std::bitset<64 * 64>;
// Takes the middle of each of 64 * 64 fields, so pictures of different sizes can be compared. At a
// width of 640 the columns are 5, 15 and so on up to 635, which is always inside the picture.
Outline outlineOf(const fs::path& picture) {
    const Surface pixels = pixelsOf(picture);
    Outline outline;
    for (int i = 0; i < 64 * 64; ++i)
        outline[i] = isCovered(pixels, (2 * (i % 64) + 1) * pixels->w / 128, (2 * (i / 64) + 1) * pixels->h / 128);
    return outline;
}

}  // namespace

TEST(Painted, NobodyIsTakenForAnotherByTheOutline) {
    // If two cover 1000 points together, more than 100 of them must belong to only one of the two.
    constexpr double least = 0.1;  // of what two cover together, only one does
    // The pictures are numbered from 1 to count without a gap; known[0] is therefore number 1.
    for (const auto& [folder, count] : {std::pair{"beauty/dress", 40}, {"disciple/whole", 57}}) {
        std::vector<Outline> known;
        for (int who = 1; who <= count; ++who) {
            const Outline own = outlineOf(fs::path(PAINTED "/assetsRes/res") / folder / (std::to_string(who) + ".png"));
            for (std::size_t other = 0; other < known.size(); ++other)
                EXPECT_GT((own ^ known[other]).count(), least * (own | known[other]).count())
                    << folder << ": " << who << " and " << other + 1;
            known.push_back(own);
        }
    }
}

/// Only the lower edge may cut somebody off.
TEST(Painted, EverybodyFitsIntoHisPictureWithAllThatHeHolds) {
    int count = 0;
    for (const char* folder : {"beauty/dress", "disciple/whole", "look/npc", "plat/npcwhole"})
        for (const auto& entry : fs::directory_iterator(fs::path(PAINTED "/assetsRes/res") / folder)) {
            // Names with an underscore are left out of the check.
            if (entry.path().extension() != ".png" || entry.path().stem().string().find('_') != std::string::npos)
                continue;
            const Surface pixels = pixelsOf(entry.path());
            // Counts covered points in the top row and at both sides, there only in the upper nine
            // tenths: rows 0 to 179 of 200. A single point at an edge is let pass, but an upper
            // corner counts twice, once for the row and once for the side.
            int cut = 0;
            for (int x = 0; x < pixels->w; ++x) cut += isCovered(pixels, x, 0);
            for (int y = 0; y < pixels->h * 9 / 10; ++y)
                cut += isCovered(pixels, 0, y) + isCovered(pixels, pixels->w - 1, y);
            EXPECT_LT(cut, 2) << entry.path();
            ++count;
        }
    EXPECT_GT(count, 200);
}

TEST(Painted, AllSoundsAreEquallyLoudOnAPhone) {
    const fs::path table = fs::temp_directory_path() / ("sounds" + std::to_string(getpid()));
    ASSERT_EQ(std::system((painter + std::string(" sounds \"" PAINTED "/music\" > ") + table.string()).c_str()), 0);
    std::ifstream lines(table);
    std::string heading, path;
    std::getline(lines, heading);
    int count = 0;
    // Each line has five numbers and a path without blanks. long_ is not checked, but has to be
    // read to reach the columns after it. The loop ends at the first line that does not fit.
    for (double seconds, whole, long_, short_, peak; lines >> seconds >> whole >> long_ >> short_ >> peak >> path;
         ++count) {
        // Music is measured as a whole and should be near -26; other sounds by their short value,
        // near -21. The click is measured like the other sounds but held to -26, so -28 to -24
        // will do.
        const bool isMusic = path.starts_with("bmusic/"), isClick = path == "general/dianj.mp3";
        EXPECT_NEAR(isMusic ? whole : short_, isMusic || isClick ? -26 : -21, 2) << path;
        EXPECT_LT(peak, 0.7) << path << " leaves no room for others";
    }
    EXPECT_GT(count, 150);
    fs::remove(table);
}
