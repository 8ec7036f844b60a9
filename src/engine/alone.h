// For a program that has an engine and plays one that has none.
#pragma once

namespace engine {

class Engine;

/// As long as it lives there is no engine, and who asks for it gets an exception.
class Alone {
public:
    Alone();
    Alone(const Alone&) = delete;
    ~Alone();

private:
    Engine* const before_;
};

}  // namespace engine
