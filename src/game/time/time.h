// The server's clock, and the periods that end by it. Screens redraw from `dida` and `upTime`.
#pragma once
#include "sornmvc/package.h"

namespace game::time {

inline constexpr Command<> initTime{"initTime"};  // the clock begins to run, if it does not yet
/// Tells the server that the period with this label has ended, and asks what follows.
inline constexpr Command<std::string> adok{"game.crossyamen.CrossYamenCommand.adok"};

/// The end of a period: a second of the server's clock, and what the server calls the period.
struct Countdown {
    std::int64_t next = 0;
    std::string label{};
    bool noSendback = false;  // nobody tells the server when it is over
};

class TimeProxy : public Proxy {
public:
    Signal<> dida;     // each second
    Signals<> upTime;  // each second for every label that runs, and once when it has ended

    std::int64_t getTime() const { return clock_.second; }  // since 1970; 0 until the server has told it
    void loadSevtime(std::int64_t second);
    void start();
    void foreground();  // the player is back
    void checkBeat();   // he seems to have been here all the time

    /// Any record with `next` and `label`. Of two ends of one label that are to come the earlier counts. When it has
    /// come, the server is asked for what follows, and for as long as it leaves it there ever more seldom.
    template <class Record> void checkTime(const Record& record) { checkTime(Countdown{record.next, record.label}); }
    void checkTime(const Countdown& countdown);
    std::int64_t getLong(std::int64_t next) const;  // seconds left, the running one included
    std::string showTime(std::int64_t next) const;  // 01:02:05

private:
    struct Period {
        std::int64_t next, asks;  // the second from which on the server is asked
        bool noSendback;
    };
    struct Pause {
        std::int64_t next = 0, seconds = 0;  // the latest end that has stayed
    };
    void tick();
    void tick(const std::string& label);

    ServerClock& clock_ = proxy<ServerClock>();
    std::map<std::pair<std::string, bool>, Period> pool_{};  // by label; true: an end that stays in the past
    std::map<std::string, Pause> pauses_{};                  // between the questions about such ends
    std::map<std::string, Countdown> last_{};                // of the ends of each label
    std::int64_t beat_ = 0;                                  // the device's clock at the last tick
    std::string today_{};                                    // "20270115"
    engine::Alarm ticker_{};
};

/// Whenever a reply touches this countdown of the state, the clock takes it up.
template <class Record> void addTime(Package& package, const Record& countdown) {
    package.bind(countdown, [](const Record& record) { proxy<TimeProxy>().checkTime(record); });
}

void init(Package& package);

}  // namespace game::time
