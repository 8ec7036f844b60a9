// One side of a duel between two servants: who stands there, and what is left of him.
//
//     DuelSide mine_{at("myPanel")};
//     mine_.enter({.servant = 5, .name = "…", .hp = 800, .full = 1000});
//     mine_.fallTo(600);
//
// The place holds, at any depth, the image "servantImg" and `use common/duelPlate 400x110`: "name", "detail", and "hp"
// with its bars and "hpText". How the figure moves is the screen's.
#pragma once
#include "gameui/node.h"
#include "sornmvc/keys.h"

struct Duellist {
    Id servant = 0, dress = 0;  // one whom the tables lack leaves the picture as it is
    std::string name{}, detail{};
    std::int64_t hp = 0, full = 0;
};

void flush(const Node& figure);  // a hit tints him for 0.6 seconds

class [[nodiscard]] DuelSide {
public:
    explicit DuelSide(const Node& place, bool showsFull = true);  // "600/1000", or "600"

    void enter(const Duellist& duellist);
    void fallTo(std::int64_t hp);  // never below 0; the bar runs after
    void flush() const;

    std::int64_t hp() const { return hp_; }
    const Node& figure() const { return figure_; }

private:
    void writeHp() const;

    const Node place_, figure_, hpBars_;
    const bool showsFull_;
    std::int64_t hp_ = 0, full_ = 0;
};
