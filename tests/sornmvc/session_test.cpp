/*
 * Checks in which order views, sessions, signals and timers begin and end. Most tests let each
 * step add a word to a log and compare the whole, so a step that is missing, doubled or out of
 * order shows. Code inside event may hide its own view or ask for a restart; the destroying waits
 * until the event has ended.
 */
#include "client.h"
#include "cs/mail.h"
#include "sornmvc/config.h"
#include "sornmvc/timers.h"

namespace {

/// Writes down what becomes of it.
struct Probe : Mediator {
    // In the body log is the pointer passed in, so the member needs this->. The string has to
    // outlive the view, whose destructor still writes to it.
    explicit Probe(std::string* log) : log(*log) { this->log += "built "; }
    ~Probe() override { log += "gone "; }
    void enterStage() override { log += "on "; }
    void leaveStage() override { log += "off "; }
    std::string& log;
};
// Bears the same name as the type behind setting(), so finding what lasts by name alone would mix
// the two up.
struct Settings {
    std::string word = "mine";
};
constexpr View<std::string*> probe{"test.probe"};

std::string shownOrNot() { return probe.isShown() ? "shown " : "hidden "; }

}  // namespace

TEST(Views, OneThatHidesItselfGoesAfterTheEvent) {
    const Process process;
    Session game;
    Package package;
    std::string log;
    package.view<Probe>(probe);
    package.command(showView, [&](const std::string& key) { log += key + " " + shownOrNot(); });
    package.command(hideView, [&](const std::string&) { log += shownOrNot(); });
    game.event([&] {
        probe.show(&log);
        probe.show(&log);  // does nothing
    });
    EXPECT_EQ(std::exchange(log, ""), "built on test.probe shown ");

    auto& view = static_cast<Probe&>(*game.shown()[0].view);
    Signal<> tap;
    view.listen(tap, [&view] {
        // The view leaves the stage at once but lives until the event ends, so the callback may go
        // on using it.
        session().hide(view.key);
        view.log += "still here ";
    });
    game.event([&] {
        tap();
        tap();  // its callbacks have ended
    });
    EXPECT_EQ(log, "off hidden still here gone ");
}

TEST(Views, OneThatSomebodyWaitsForMakesRoomForTheNext) {
    struct Answering : Mediator {
        explicit Answering(std::function<void()> closed) : closed(std::move(closed)) {}
        void leaveStage() override { closed(); }
        const std::function<void()> closed;
    };
    constexpr View<std::function<void()>> answering{"test.answering"};
    const Process process;
    Session game;
    Package().view<Answering>(answering);
    std::string log;
    // Here a second show makes the first view leave, so that its callback runs, whereas showing
    // Probe twice did nothing.
    for (const char* who : {"first ", "second "}) game.event([&] { answering.show([&log, who] { log += who; }); });
    EXPECT_EQ(log, "first ");
    game.event([&] { answering.hide(); });
    EXPECT_EQ(log, "first second ");
}

TEST(Views, OneThatComesBackWhileItIsReplacedIsOne) {
    struct Asking : Mediator {
        explicit Asking(std::function<void()>) {}
    };
    constexpr View<std::function<void()>> asking{"test.asking"};
    const Process process;
    Session game;
    Package package;
    package.view<Asking>(asking);
    package.onHide(asking.key, [&, times = 0]() mutable {
        // Runs while the second show is replacing the first view. It does so only once, or the
        // hide at the end would bring the view back.
        if (++times == 1) asking.show({});
    });
    for (int i = 0; i < 2; ++i) game.event([&] { asking.show({}); });
    EXPECT_EQ(game.shown().size(), 1);
    game.event([&] { asking.hide(); });
    EXPECT_FALSE(asking.isShown());
}

TEST(Process, OneWithinAnotherGivesItBackAndWhatLastsIsToldApartByItsType) {
    const Process outer;
    setting("server");  // reads its own Settings, in a nameless namespace as well
    EXPECT_EQ(lasting<Settings>().word, "mine");
    { const Process inner; }
    EXPECT_EQ(&process(), &outer);
}

TEST(Session, ARestartLeavesNobodyBehind) {
    Process process;
    std::string log;
    cs::Server::Answer answer;
    auto game = std::make_unique<Session>();
    game->begin = [&] {
        game.reset();
        game = std::make_unique<Session>();
        log += "new ";
    };
    proxy<cs::Server>().post = [&](const auto&, const auto& late, bool) { answer = late; };
    Package().view<Probe>(probe);
    game->event([&] {
        probe.show(&log);
        newCS(cs::mail::delMails{}).end([&] { log += "answered "; }).send();
        delayCall([&] { log += "late "; }, 100);
        // Only asks for a restart: the event goes on to its end, and two requests give one new
        // session.
        game->restart();
        game->restart();
        log += "running ";
    });
    // This answer and the delayed call both belong to the session that has gone, so neither may
    // reach the log.
    answer("{}");
    for (int i = 0; i < 30; ++i) process.loop.step();
    EXPECT_EQ(log, "built on running off gone new ");
}

TEST(Session, AnErrorAtItsEndIsReported) {
    Process process;
    std::string log, errors;
    process.loop.onError = [&](const std::string& error) { errors += error; };
    auto game = std::make_unique<Session>();
    Package().view<Probe>(probe);
    // Thrown while the session is being destroyed, where an exception that left the destructor
    // would end the program. It has to reach onError, and the view still has to be destroyed.
    Package().command(hideView, [](const std::string& key) { throw std::runtime_error("no way from " + key); });
    game->event([&] { probe.show(&log); });
    game.reset();
    EXPECT_EQ(errors, "no way from test.probe");
    EXPECT_EQ(log, "built on off gone ");
}

TEST(Signals, AListenerMayEndAnotherAndBringOne) {
    Signal<int> signal;
    Owner first, second, third;
    std::string log;
    const auto note = [&](const char* name) { return [&log, name](int value) { log += name + toText(value) + " "; }; };
    // On 1, second is ended before its turn and hears nothing, while the new listener already
    // hears the same call. On 2 nothing is added.
    first.listen(signal, [&](int value) {
        note("first")(value);
        second.end();
        if (value == 1) third.listen(signal, note("new"));
    });
    second.listen(signal, note("second"));
    third.listen(signal, note("third"));
    signal(1);
    signal(2);
    EXPECT_EQ(log, "first1 third1 new1 first2 third2 new2 ");
}

TEST(Timers, ACountedOneFiresAtOnceAndCompletesOneDelayLater) {
    Client client;
    Timer timer(1000, 3);
    std::string log;
    timer.listen(timer.timer, [&] { log += toText(timer.index); });
    timer.listen(timer.complete, [&] { log += "!"; });
    // Fires 1 at once and 2 after a second, hence 12 after the first wait; 3 comes after two
    // seconds and the end after three.
    timer.play();
    for (const char* expected : {"12", "123", "123!", "123!"}) {
        client.wait(1);
        EXPECT_EQ(log, expected);
    }
}

TEST(Timers, ARunningOneCountsTheTimeAway) {
    Client client;
    Timer running(3000), stopped(3000);
    for (Timer* timer : {&running, &stopped}) timer->addBack();
    running.play();
    process().clock.pretend(1800000000000);
    Timer::outGame();
    process().clock.pretend(1800000010000);
    Timer::inGame();
    // One from play itself, then 10000 ms away / 3000 ms = 3 whole delays; the clock's jump before
    // outGame doesn't count.
    EXPECT_EQ(running.index, 1 + 3);
    EXPECT_EQ(stopped.index, 0);
}
