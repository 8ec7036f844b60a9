// One line of the console, read from left to right. Whoever asks for what does not stand there is stuck.
#pragma once
#include "walk/hand.h"

namespace walk {

class Line {
public:
    explicit Line(std::string_view text);  // "# " begins a comment

    bool isOver() const { return rest_.empty(); }
    bool take(std::string_view word);  // if it comes next
    std::string word();                // in quotes it may hold blanks
    Texts words();                     // all that are left
    std::string rest();                // as it stands
    double number();
    double seconds();  // 90, 90s, 15m, 3h, 2d
    Sign sign();       // WHAT, then perhaps: #2, in WHAT, near WHAT
    void end() const;  // nothing may be left

private:
    void drop(std::size_t count);
    std::string_view rest_;
};

}  // namespace walk
