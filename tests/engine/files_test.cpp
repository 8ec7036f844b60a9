#include "engine/files.h"
#include <gtest/gtest.h>
#include <unistd.h>
#include <fstream>
#include "engine/loop.h"
#include "engine/secrets.h"
#include "engine/store.h"

using namespace engine;

namespace {

struct OnDisk : testing::Test {
    OnDisk() { std::filesystem::create_directories(root); }
    ~OnDisk() override { std::filesystem::remove_all(root); }

    void put(const std::filesystem::path& path, const std::string& content) const {
        std::filesystem::create_directories((root / path).parent_path());
        std::ofstream(root / path) << content;
    }

    const std::filesystem::path root =
        std::filesystem::temp_directory_path() / ("velk_files_" + std::to_string(getpid()));
    const Files files{{root / "skin", root / "res"}, root / "notes"};
};

TEST_F(OnDisk, TheFirstFolderThatHasAFileCounts) {
    put("skin/mail/mail.stu", "new");
    put("res/mail/mail.stu", "old");
    put("res/mail/empty.stu", "");
    put("secret", "secret");
    put("notes/note", "note");
    const std::pair<std::string, std::optional<std::string>> cases[] = {
        {"mail/mail.stu", "new"},
        {"/mail/mail.stu", "new"},
        {"//mail/empty.stu", ""},
        {"mail", std::nullopt},
        {"", std::nullopt},
        {"note", std::nullopt},
        {"../secret", std::nullopt},
        {"mail/../../secret", std::nullopt},
        {"mail\\mail.stu", std::nullopt},
        {root / "secret", std::nullopt},
        {std::string("mail/mail.stu\0.png", 18), std::nullopt},
    };
    for (const auto& [path, content] : cases) {
        EXPECT_EQ(files.read(path), content) << path;
        EXPECT_EQ(files.exists(path), content.has_value()) << path;
    }
}

TEST_F(OnDisk, NotesAreWrittenWholeAndInTheirFolderOnly) {
    EXPECT_TRUE(files.save("deep/note", "one"));
    EXPECT_TRUE(files.save("deep/note", "two"));
    EXPECT_EQ(files.load("deep/note"), "two");
    using Rights = std::filesystem::perms;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().filename() == "note") {
            EXPECT_EQ(entry.status().permissions(), Rights::owner_read | Rights::owner_write);
        }
    EXPECT_FALSE(files.save("../note", "three"));
    put("file", "in the way");
    EXPECT_FALSE(Files({}, root / "file").save("note", "four"));
}

TEST_F(OnDisk, TheStoreRemembers) {
    Clock clock;
    Loop loop(clock);
    {
        Store store(clock, &files);
        EXPECT_EQ(store.text("name") + store.text("level"), "");
        store.set("name", "a\tb\\n\nc");
        store.set("level", 12);
        store.set("sound", true);
        EXPECT_EQ(files.load("store.tsv"), std::nullopt);  // it waits for more
        for (int step = 0; step < 60; ++step) loop.step();
        EXPECT_NE(files.load("store.tsv"), std::nullopt);
        store.set("level", 13);
    }
    const Store store(clock, &files);
    EXPECT_EQ(store.text("name"), "a\tb\\n\nc");
    EXPECT_EQ(store.text("level"), "13");
    EXPECT_EQ(store.number("level") + store.number("name") + store.number("none"), 13);
    EXPECT_TRUE(store.flag("sound"));
    EXPECT_FALSE(store.flag("name") || store.flag("none"));
}

TEST(Secrets, WithoutAServiceTheyLastAsLongAsTheGame) {
    Secrets secrets;
    secrets.set("account", "password");
    EXPECT_EQ(secrets.text("account") + secrets.text("other"), "password");
    EXPECT_FALSE(secrets.lasting());
}

}  // namespace
