/*
 * Measures a command with one handler and a signal with ten listeners against a plain
 * std::function that holds the same lambda. Both sides add to one sum, and DoNotOptimize keeps the
 * additions from being dropped.
 */
#include <functional>
#include "ratio.h"
#include "sornmvc/package.h"
#include "sornmvc/process.h"

namespace {

void commandWithOneHandler(benchmark::State& state) {
    constexpr Command<Id> key{"game.mail.MailCommand.redMails"};
    const Process process;
    const Session session;
    Id sum = 0;
    const auto add = [&sum](Id id) { benchmark::DoNotOptimize(sum += id); };
    std::function<void(Id)> plain = add;
    benchmark::DoNotOptimize(plain);  // else the compiler sees through it
    Package().command(key, add);
    ratioWithoutMemory(
        state, 5, [&] { key(7); }, [&] { plain(7); });
}
BENCHMARK(commandWithOneHandler)->Iterations(9);

void signalWithTenListeners(benchmark::State& state) {
    Id sum = 0;
    const auto add = [&sum](Id id) { benchmark::DoNotOptimize(sum += id); };
    std::function<void(Id)> plain = add;
    benchmark::DoNotOptimize(plain);  // else the compiler sees through it
    Owner owner;
    Signal<Id> signal;
    // The plain side makes one call, so the ratio holds the work of all ten listeners.
    for (int i = 0; i < 10; ++i) owner.listen(signal, add);
    ratioWithoutMemory(
        state, 15, [&] { signal(7); }, [&] { plain(7); });
}
BENCHMARK(signalWithTenListeners)->Iterations(9);

}  // namespace
