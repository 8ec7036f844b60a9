// What the tests of the 2D layer start from.
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>
#include <filesystem>
#include <fstream>
#include "engine/engine.h"
#include "engine/log.h"

namespace engine {

/// A headless engine, and what it complains about. What a test expects there, it takes out.
struct StageTest : testing::Test {
    StageTest() {
        sendLogTo([this](const std::string& line) { complaints += line + '\n'; });
    }
    ~StageTest() override {
        sendLogTo([](const std::string&) {});
        EXPECT_EQ(complaints, "");
        std::filesystem::remove_all(folder);
    }
    /// A file that the engine will find.
    void write(const std::filesystem::path& path, const std::string& content) const {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << content;
    }
    void steps(int count) {
        for (int i = 0; i < count; ++i) engine.loop.step();
    }
    void until(std::int64_t step) { steps(static_cast<int>(step - engine.clock.step())); }

    /// Writes down that it was called: "name ".
    auto note(const std::string& name) {
        return [this, name] { calls += name + ' '; };
    }
    std::string takeCalls() { return std::exchange(calls, ""); }

    std::string complaints, calls;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("velk_stage_" + std::to_string(getpid()));
    Engine engine{{.files = Files({folder}, folder / "notes"),
                   .onError = [this](const std::string& error) { complaints += "error: " + error + '\n'; }}};
    const Node stage = engine.scene.stage();
};

}  // namespace engine
