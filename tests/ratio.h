// Speed held against a yardstick. Both run in turn, so a busy machine slows them alike.
#pragma once
#include <benchmark/benchmark.h>
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

/// Fails when `ours` takes more than `limit` times as long as `yardstick`, by the median of the iterations:
///     BENCHMARK(mergesAReply)->Iterations(9);
template <class F, class G> void ratio(benchmark::State& state, double limit, F ours, G yardstick);

/// The same, and fails when `ours` allocates once it is warm.
template <class F, class G> void ratioWithoutMemory(benchmark::State& state, double limit, F ours, G yardstick);

std::int64_t allocations();  // since the start

// How it works

template <class F> double secondsFor(int calls, F& run) {
    const auto start = std::chrono::steady_clock::now();
    for (int call = 0; call < calls; ++call) run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

template <class F, class G> void ratio(benchmark::State& state, double limit, F ours, G yardstick) {
    int calls = 1;
#ifdef __OPTIMIZE__  // elsewhere the figures don't count
    while (secondsFor(calls, yardstick) < 0.005) calls *= 2;
#endif
    ours();
    std::vector<double> ratios;
    for (auto _ : state) ratios.push_back(secondsFor(calls, ours) / secondsFor(calls, yardstick));
    const auto median = ratios.begin() + ratios.size() / 2;
    std::ranges::nth_element(ratios, median);
    state.counters["ratio"] = *median;
    state.counters["limit"] = limit;
    if (*median > limit) state.SkipWithError(("too slow: " + std::to_string(*median)).c_str());
}

template <class F, class G> void ratioWithoutMemory(benchmark::State& state, double limit, F ours, G yardstick) {
    ratio(state, limit, ours, yardstick);
    const std::int64_t before = allocations();
    for (int call = 0; call < 100; ++call) ours();  // some do not need it every time
    if (allocations() != before) state.SkipWithError("allocates");
}
