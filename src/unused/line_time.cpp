/*
 * Adds a beat each second to two counters. lineTime_ begins at the session clock's time, because
 * the first applicationOnActive subtracts a deactiveOSTime_ of 0; later calls add the seconds
 * spent away.
 */
#include "unused/line_time.h"

namespace sornmvc {

TimeProxy::TimeProxy() {
    applicationOnActive();
    session().timers.every(1, whileAlive([this] {
                               ++time_;
                               ++lineTime_;
                               dida();
                           }));
}

void TimeProxy::applicationOnActive() { lineTime_ += session().loop.clock().second() - deactiveOSTime_; }
void TimeProxy::applicationOnDeactive() { deactiveOSTime_ = session().loop.clock().second(); }

}  // namespace sornmvc
