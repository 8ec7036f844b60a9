/*
 * Tries file access, the settings store and the secrets, with a real temporary folder for what
 * touches the disk. Each disk test gets a fresh tree, in which skin and then res are read and
 * notes is written. The store writes some time after a change and also when it is destroyed, so
 * the tests turn the loop by hand or end the store, then read the file back or open another store
 * on it. Several get in the way of the disk, to see that neither old nor new settings are lost.
 */
#include "engine/files.h"
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>
#include <fstream>
#include "engine/log.h"
#include "engine/loop.h"
#include "engine/secrets.h"
#include "engine/store.h"

using namespace engine;

namespace {

struct OnDisk : testing::Test {
    OnDisk() { std::filesystem::create_directories(root); }
    ~OnDisk() override { std::filesystem::remove_all(root); }

    // Goes around Files, which writes to notes alone, so that a test can also fill skin, res and
    // the root itself.
    void put(const std::filesystem::path& path, const std::string& content) const {
        std::filesystem::create_directories((root / path).parent_path());
        std::ofstream(root / path) << content;
    }

    // It has to stand before files, which is built from it, as members are initialised in this
    // order. The process id keeps test runs side by side out of each other's folders.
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
    // Missing is nullopt, an empty file is an empty string. A leading slash still means a place
    // inside the folders, so the absolute path of secret finds nothing. The last name has 18
    // characters with a zero after the 13th; whoever cuts it there would find mail.stu.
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
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        const auto name = entry.path().filename();
        // Settings are for the owner alone, and so is the folder that save() had to make on the
        // way.
        if (name == "note") EXPECT_EQ(entry.status().permissions(), Rights::owner_read | Rights::owner_write);
        if (name == "deep") EXPECT_EQ(entry.status().permissions(), Rights::owner_all);
    }
    EXPECT_FALSE(files.save("../note", "three"));
    // A plain file now has the name that the notes folder would need, so the folder can't be made
    // and save() must say so.
    put("file", "in the way");
    EXPECT_FALSE(Files({}, root / "file").save("note", "four"));
}

TEST_F(OnDisk, TheStoreRemembers) {
    Clock clock;
    Loop loop(clock);
    {
        Store store(clock, &files);
        EXPECT_EQ(store.text("name") + store.text("level"), "");
        // A tab, a real line break and a backslash followed by an n: the file has one
        // tab-separated line for each entry, so the three must be told apart when it is read.
        store.set("name", "a\tb\\n\nc");
        store.set("level", 12);
        store.set("sound", true);
        EXPECT_EQ(files.load("store.tsv"), std::nullopt);  // it waits for more
        for (int step = 0; step < 60; ++step) loop.step();
        EXPECT_NE(files.load("store.tsv"), std::nullopt);
        // No step of the loop follows, so just the end of the store can bring this 13 to the disk.
        store.set("level", 13);
    }
    const Store store(clock, &files);
    EXPECT_EQ(store.text("name"), "a\tb\\n\nc");
    EXPECT_EQ(store.text("level"), "13");
    // Words and missing entries count as 0: 13 + 0 + 0.
    EXPECT_EQ(store.number("level") + store.number("name") + store.number("none"), 13);
    EXPECT_TRUE(store.flag("sound"));
    EXPECT_FALSE(store.flag("name") || store.flag("none"));
}

/// As long as it lives this process can open no file.
struct Shortage {
    Shortage() {
        getrlimit(RLIMIT_NOFILE, &usual);
        // Only the soft limit drops to 0. The hard one stays, or an ordinary user could not raise
        // the limit again.
        const rlimit none{0, usual.rlim_max};
        setrlimit(RLIMIT_NOFILE, &none);
    }
    ~Shortage() { setrlimit(RLIMIT_NOFILE, &usual); }
    rlimit usual{};
};

TEST_F(OnDisk, TheStoreOutlastsAShortage) {
    sendLogTo([](const std::string&) {});
    put("notes/store.tsv", "known\t1\n");
    Clock clock;
    Loop loop(clock);
    const auto pass = [&loop](int seconds) {
        for (int step = 0; step < seconds * stepsPerSecond; ++step) loop.step();
    };
    // On the heap, so that it can end in the middle of the test.
    auto shortage = std::make_unique<Shortage>();
    Store store(clock, &files);
    store.set("new", 2);
    pass(3);
    shortage = nullptr;
    EXPECT_EQ(files.load("store.tsv"), "known\t1\n");
    pass(5);
    // The store began without having seen the file, yet it has to join the old entry with its own
    // instead of replacing it.
    EXPECT_EQ(files.load("store.tsv"), "known\t1\nnew\t2\n");
}

TEST_F(OnDisk, TheStoreKnowsAFullDiskFromAShortage) {
    sendLogTo([](const std::string&) {});
    create_directories(root / "notes" / "store.tsv.new");  // in its way
    Clock clock;
    Loop loop(clock);
    Store store(clock, &files);
    store.set("new", 2);
    const auto isStuckAfter = [&](int seconds) {
        for (int step = 0; step < seconds * stepsPerSecond; ++step) loop.step();
        return store.isStuck();
    };
    // Trouble counts as stuck only after it has lasted: not yet after 30 seconds, but after 60.
    EXPECT_FALSE(isStuckAfter(30));
    EXPECT_TRUE(isStuckAfter(30));
    remove(root / "notes" / "store.tsv.new");
    EXPECT_FALSE(isStuckAfter(6));
}

TEST_F(OnDisk, ANoteThatStaysHiddenIsPutAsideInTheEnd) {
    sendLogTo([](const std::string&) {});
    const auto path = root / "notes" / "store.tsv";
    Clock clock;
    create_directories(path.parent_path());
    create_symlink(path, path);  // it leads nowhere, so it is there and can't be opened
    {
        Store store(clock, &files);
        store.set("new", 2);
    }
    EXPECT_EQ(files.load("store.tsv"), "new\t2\n");
    EXPECT_TRUE(files.hasNote("store.tsv.unreadable1"));
}

TEST_F(OnDisk, TheSecondWindowLeavesTheSettingsOfTheFirstAlone) {
    sendLogTo([](const std::string&) {});
    Clock clock;
    auto first = std::make_unique<Store>(clock, &files);
    first->set("sound", 1);
    {
        Store second(clock, &files);
        // The first store leaves its 1 in the file. The second still answers with its own 2, but
        // doesn't write it, so the third store reads 1.
        first = nullptr;
        second.set("sound", 2);
        EXPECT_EQ(second.number("sound"), 2);
    }
    EXPECT_EQ(Store(clock, &files).number("sound"), 1);
}

TEST(Secrets, LastAsLongAsTheGameOrAsTheVaultOfTheShell) {
    struct Drawer : Vault {
        // Holds a reference, so content must outlive the secrets that own the drawer; it is
        // declared before them.
        explicit Drawer(std::string& content) : content(content) {}
        std::optional<std::string> read(const std::string&) override { return content; }
        bool write(const std::string&, const std::string& value) override { return content = value, true; }
        std::string& content;
    };
    std::string content;
    Secrets secrets;
    secrets.set("account", "password");
    EXPECT_EQ(secrets.text("account") + secrets.text("other"), "password");
    EXPECT_FALSE(secrets.lasting());
    secrets.keepIn(std::make_unique<Drawer>(content));
    EXPECT_TRUE(secrets.lasting());
    secrets.set("account", "another");
    // Once from the secrets and once straight from the drawer, so the value has really been handed
    // on.
    EXPECT_EQ(secrets.text("account") + content, "anotheranother");
}

}  // namespace
