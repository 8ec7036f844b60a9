#include "game/time/time.h"
#include <algorithm>
#include <set>
#include "cs/user.h"
#include "platform/server_info.h"
#include "sc/system.h"
#include "sornmvc/app_active.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"
#include "wire/request.h"

namespace game::time {

/// A second late, so that it has begun at the server, too.
static std::string dayOf(std::int64_t second) { return process().clock.format("%Y%m%d", second - 1); }

void TimeProxy::loadSevtime(std::int64_t second) {
    if (today_.empty()) today_ = dayOf(second);
    clock_.second = second;
    beat_ = process().clock.second();
    start();
}

void TimeProxy::start() {
    if (ticker_.running()) return;
    beat_ = process().clock.second();
    ticker_ = session().timers.every(1, [this] { tick(); });
}

static void askForNews() {
    if (!serverinfo().uid.empty()) newCS(cs::user::adok{}).send(false);  // before the login there is nobody to ask
}

/// What is counted by the day begins anew at the server, which says so when it is asked.
static void beginDay() {
    askForNews();
    cs::Request::again();
    proxy<Bindings>().noteChange();  // some screens look at the calendar
}

void TimeProxy::tick() {
    ++beat_;
    checkBeat();
    ++clock_.second;
    if (const auto day = dayOf(clock_.second); !today_.empty() && day > today_) {  // perhaps while the device slept
        today_ = day;
        beginDay();
    }
    dida();
    std::set<std::string> labels;  // whoever hears of one may bring others
    for (const auto& [key, period] : pool_) labels.insert(key.first);
    for (const auto& label : labels) tick(label);
}

void TimeProxy::tick(const std::string& label) {
    for (const bool isOld : {true, false}) {
        const auto found = pool_.find({label, isOld});
        const bool isOver = found != pool_.end() && found->second.asks <= clock_.second;
        if (!isOver || !(found->second.noSendback || newCS(cs::user::adok{.label = label}).poll())) continue;
        pool_.erase(found);
        // The server may have told what follows before it was asked, and then says no more about it.
        if (const Countdown& last = last_[label]; !isOld && last.next >= clock_.second) checkTime(last);
    }
    upTime(label);
}

void TimeProxy::checkTime(const Countdown& countdown) {
    const auto& [next, label, noSendback] = countdown;
    if (next == 0) return;
    if (label.empty()) return sornError("格式错误");
    const bool isOld = next < clock_.second;
    const auto known = pool_.find({label, isOld});
    if (Countdown& last = last_[label]; next > last.next) last = countdown;
    if (known != pool_.end() && (isOld || (known->second.next >= clock_.second && known->second.next <= next))) return;
    std::int64_t asks = next + 1;
    if (isOld) {  // the server has nothing new yet: it is asked again after 1 second, 2, 4 … 30
        auto& pause = pauses_[label];
        if (next > pause.next) pause = {next, 0};
        pause.seconds = std::clamp<std::int64_t>(pause.seconds * 2, 1, 30);
        asks = clock_.second + pause.seconds;
    }
    pool_[{label, isOld}] = {next, asks, noSendback};
}

std::int64_t TimeProxy::getLong(std::int64_t next) const { return std::max<std::int64_t>(0, next - clock_.second + 1); }

std::string TimeProxy::showTime(std::int64_t next) const {
    return timeFormatNumber(static_cast<double>(getLong(next)));
}

// ---- coming back

void TimeProxy::foreground() {
    beat_ = process().clock.second();
    askForNews();
}

/// A device that has slept has missed ticks, and so has a window that stood still, also if only for a moment each time.
void TimeProxy::checkBeat() {
    constexpr std::int64_t most = 1;  // seconds begin at different moments
    const std::int64_t now = process().clock.second(), late = now - beat_;
    if (std::abs(late) <= most) return;
    beat_ = now;
    if (late > 0) askForNews();  // else somebody has put the device's clock back
}

void init(Package& package) {
    auto& time = proxy<TimeProxy>();
    package.command(initTime, [&time] { time.start(); });
    package.command(adok, [](const std::string& label) { newCS(cs::user::adok{.label = label}).send(false); });
    package.bind(sc::system().sys.time, [&time](std::int64_t second) { time.loadSevtime(second); });
    auto& focus = proxy<AppActiveProxy>();
    time.listen(focus.foreground, [&time] { time.foreground(); });
    time.listen(focus.reForeground, [&time] { time.checkBeat(); });
}

}  // namespace game::time
