// The framework's own clock: it counts the seconds of a session. The server's time is ServerClock's business.
#pragma once
#include "sornmvc/session.h"

namespace sornmvc {  // since the game has a TimeProxy, too

class TimeProxy : public Proxy {
public:
    TimeProxy();

    Signal<> dida;  // each second
    std::int64_t getTime(std::int64_t more = 0) const { return time_ + more; }
    std::int64_t getLineTime(std::int64_t more = 0) const { return lineTime_ + more; }  // since 1970

    void applicationOnActive();  // makes up for the time since the other
    void applicationOnDeactive();

private:
    std::int64_t time_ = 0, lineTime_ = 0, deactiveOSTime_ = 0;
};

}  // namespace sornmvc
