#include <cstdlib>
#include <functional>
#include <new>
#include "ratio.h"
#include "sornmvc/package.h"
#include "sornmvc/process.h"

static std::int64_t allocations = 0;

void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

/// Held against a call through std::function. Once warm, neither may allocate.
template <class F, class G> void compare(benchmark::State& state, double limit, F ours, G plain) {
    ratio(state, limit, ours, plain);
    const auto before = allocations;
    ours();
    if (allocations != before) state.SkipWithError("allocates");
}

void commandWithOneHandler(benchmark::State& state) {
    constexpr Command<Id> key{"game.mail.MailCommand.redMails"};
    const Process process;
    const Session session;
    Id sum = 0;
    const auto add = [&sum](Id id) { benchmark::DoNotOptimize(sum += id); };
    std::function<void(Id)> plain = add;
    benchmark::DoNotOptimize(plain);  // else the compiler sees through it
    Package().command(key, add);
    compare(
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
    for (int i = 0; i < 10; ++i) owner.listen(signal, add);
    compare(
        state, 15, [&] { signal(7); }, [&] { plain(7); });
}
BENCHMARK(signalWithTenListeners)->Iterations(9);

}  // namespace
