// Animation files, read on first use and shared by everybody who plays them.
//
//   size 115x115                      # around the middle, where a part with x=0 y=0 stands
//   movement idle 0.8 loop            # its length in seconds; the first movement is number 0
//     part ring effect/ring.png  0 scale=1  0.4 scale=1.15 alpha=160  0.8 scale=1
//     part title  0 y=0  0.4 y=10     # no picture: the node of that name beside the animation
//     part donkey donkey.png walk=4  0 x=-300  0.8 x=300  # on foot: each step lifts it so high
//   movement hit 0.5
//     frames effect/spark_*.png 1-8   # spread over the movement
//     event 0.3 hit
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "engine/files.h"
#include "engine/geometry.h"

namespace engine {

/// Where a part stands at a time. What a key leaves out stays as in the key before it.
struct AnimationKey {
    float time = 0;  // seconds
    float x = 0, y = 0, scale = 1, turn = 0, alpha = 255;
};

struct AnimationPart {
    std::string name;
    std::vector<std::string> pictures;  // none: it moves a node that is there; several: one after the other
    std::vector<AnimationKey> keys;     // at least one

    AnimationKey at(float time) const;  // linear between the keys
};

struct Movement {
    struct Mark {
        float time;
        std::string name;
    };
    std::string name;
    float seconds = 0.5f;
    bool loops = false;
    std::vector<AnimationPart> parts;
    std::vector<Mark> marks;
};

struct AnimationFile {
    Size size;
    std::vector<Movement> movements;  // at least one
};

/// Mistakes are logged with `name` and the line, the rest of the file counts.
AnimationFile readAnimation(std::string_view text, const std::string& name);

class Animations {
public:
    /// A bare name is looked for in these folders.
    Animations(const Files& files, std::vector<std::string> folders) : files_(files), folders_(std::move(folders)) {}

    /// A missing file is an empty movement of half a second.
    std::shared_ptr<const AnimationFile> load(const std::string& nameOrPath);

private:
    std::string read(const std::string& nameOrPath) const;

    const Files& files_;
    std::vector<std::string> folders_;
    std::map<std::string, std::shared_ptr<const AnimationFile>> loaded_;
};

}  // namespace engine
