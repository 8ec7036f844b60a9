// The holders of an office, one at a time: figure, name, title, and what he has to say.
//
//   PersonStage king_{*this, "stage", {.holders = kings, .tap = showKing}};   on("nextEvent", [this] { king_.step(1);
//   });
//
// The place is a group with `use common/personStage` (400 × 640): "figure", the SpeechBubble "bubble", and if it has
// them "name", "vacant" and the picture "title".
#pragma once
#include <optional>
#include "gameui/parts/part.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/portraits.h"

struct Holder {
    Figure figure{};
    std::string name{}, title{}, words{};  // the title: the path of a picture
    Id uid = 0;
    std::string_view pose{};  // of getRoleImg
};

struct StageSpec {
    std::function<std::vector<Holder>()> holders{};
    std::size_t first = 0;  // the position at opening, from 0
    BubbleTime time{.hold = 6};
    std::function<void(const Holder&)> tap{};
    std::function<void(const Holder*)> more{};  // after each drawing; none: the office is vacant
};

class [[nodiscard]] PersonStage {
public:
    PersonStage(const Site& site, std::string_view path, StageSpec spec);

    void refill() const { drawing_(); }  // a position past a shortened list goes to its last holder
    void step(int way);                  // -1 or 1: the next one slides in; after the last comes the first
    const std::optional<Holder>& shown() const { return shown_; }

private:
    void draw();
    void put(const Holder& holder) const;

    const Node place_;
    const StageSpec spec_;
    std::size_t position_;
    std::optional<Holder> shown_{};
    const Drawing drawing_;
};
