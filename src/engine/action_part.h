// What actions are made of. Only action*.cpp see it.
#pragma once
#include <limits>
#include "engine/scene.h"

namespace engine {

/// One run of an action on a node.
struct Running::Play {
    Node node;
    Action action;
    double time = 0;  // steps since its start
    bool stopped = false;

    bool over() const { return stopped || !node; }
    bool step();  // false: it was the last
    void finish();
    static std::shared_ptr<Play> of(const Running& running) { return running.play_.lock(); }
};

/// What an action does. Times are steps since its own start; an easing may lead them past both ends and back.
class Action::Part {
public:
    explicit Part(double length) : length_(length) {}
    virtual ~Part() = default;
    virtual std::unique_ptr<Part> copy() const = 0;
    double length() const { return length_; }  // 0 for what happens at once, endless for what never ends

    virtual void begin(const Running::Play&) {}  // also before each round of a repetition
    void to(const Running::Play& play, double time) {
        if (!play.over()) change(play, time);  // a handler may have ended it in the middle of a step
    }

protected:
    virtual void change(const Running::Play& play, double time) = 0;

private:
    double length_;
};

inline constexpr double endless = std::numeric_limits<double>::infinity();

/// Adds `copy` to a part.
template <class Kind> class Copied : public Action::Part {
public:
    using Part::Part;
    std::unique_ptr<Part> copy() const override { return std::make_unique<Kind>(static_cast<const Kind&>(*this)); }
};

template <class Kind, class... Values> Action make(Values&&... values) {
    return Action(std::make_unique<Kind>(std::forward<Values>(values)...));
}

}  // namespace engine
