// What the tests of the 2D layer start from.
#pragma once
#include <gtest/gtest.h>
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
    Engine engine{{.onError = [this](const std::string& error) { complaints += "error: " + error + '\n'; }}};
    const Node stage = engine.scene.stage();
};

}  // namespace engine
