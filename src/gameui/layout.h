// Layouts: how a screen looks before the game fills it in. res/stu/README.md tells how they are written.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>
#include "engine/node.h"

/// A picture. Layouts say "common/frame" for assetsRes/res/common/frame.png.
struct Art {
    std::string path{};
};

/// One node of a layout, with what its line leaves out. The manual tells what each value means.
struct Part {
    enum class Kind {
        group,
        image,
        panel,
        text,
        rich,
        button,
        check,
        slider,
        bar,
        input,
        scroll,
        list,
        pages,
        animation
    };
    Kind kind = Kind::group;
    std::string name{};
    int tag = 0, order = 0;

    // Where it lies: its anchor, counted from the middle of its parent
    engine::Point place{}, anchor{0.5f, 0.5f}, scale{1, 1};
    engine::Size size{};  // 0: its own
    float turn = 0;
    std::optional<engine::Edge> across{}, up{};  // what it keeps when its parent's size changes

    // How it looks
    Art picture{}, pressed{}, disabled{};  // also the frame and the tick; the track, the fill and the knob
    std::optional<engine::Colour> colour{}, outline{}, tint{};
    float opacity = 255;
    std::vector<float> slice{};  // left, bottom, right, top
    bool hidden = false, grey = false, clip = false, mirrored = false, upsideDown = false, deaf = false;

    // Its words
    std::string text{}, hint{}, font{};
    bool literal = false;  // not a key, whatever it looks like
    float points = 0, spacing = 0, thickness = 1;
    bool left = false, right = false, top = false, bottom = false;

    // What only some kinds have
    std::string way{}, movement{};
    engine::Size content{};
    float gap = 0, percent = 100;
    int limit = 0;
    bool sideways = false, rigid = false, masked = false, clean = false, once = false, held = false;

    // A family: "seat1..8" is eight nodes, each a step further
    engine::Point step{};
    int perLine = 0;  // then the next line begins

    // The events that it raises
    std::string on{}, touch{};

    std::vector<Part> children{};
};

struct Layout {
    std::string name{};  // "mail/mail"
    enum class Origin { centre, topleft, row, world } origin = Origin::centre;
    engine::Size size{};  // the one that a shared piece is drawn for
    std::vector<Part> parts{};
    std::vector<std::string> complaints{};  // with file and line
};

/// The text of a layout, "common/frame"; none if there is no such layout.
using LayoutTexts = std::function<std::optional<std::string>(const std::string& name)>;
Layout readLayout(const std::string& name, const LayoutTexts& texts);

/// All that a line may say, for the check of the manual.
std::vector<std::string_view> layoutWords();
