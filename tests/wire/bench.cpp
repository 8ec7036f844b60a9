// What a reply costs, measured on that of a long-time player.
#include <simdjson.h>
#include <nlohmann/json.hpp>
#include "long_time_player.h"
#include "ratio.h"
#include "sornmvc/process.h"
#include "sornmvc/session.h"
#include "wire/merge.h"
#include "wire/sections.h"

// Sets the merging of a reply against another piece of work on the same machine, since a bare time
// would depend on the machine. Most cases take the parsing of the same long reply as their
// measure; the last compares two ways of sending the same rows.
static void mergeLongTimePlayer() { benchmark::DoNotOptimize(mergeReply(longTimePlayer())); }

static void parseLongTimePlayer() {
    // Kept between calls, so that its buffers are reused and not allocated for each parse.
    static simdjson::dom::parser parser;
    benchmark::DoNotOptimize(parser.parse(longTimePlayer()).error());
}

static void mergeAgainstParser(benchmark::State& state) {
    const Process process;
    const Session session;
    ratio(state, 3, mergeLongTimePlayer, parseLongTimePlayer);
}
BENCHMARK(mergeAgainstParser)->Iterations(9);

static void mergeAgainstNlohmann(benchmark::State& state) {
    const Process process;
    const Session session;
    // Written 1.0 / 3, as 1 / 3 would be the integer 0.
    ratio(state, 1.0 / 3, mergeLongTimePlayer,
          [] { benchmark::DoNotOptimize(nlohmann::json::parse(longTimePlayer())); });
}
BENCHMARK(mergeAgainstNlohmann)->Iterations(9);

static void freshTree(benchmark::State& state) {
    // Process and session are made inside, so building and destroying them is part of what is
    // measured.
    const auto make = [] {
        const Process process;
        const Session session;
        for (const Section& section : sections()) benchmark::DoNotOptimize(section.record());
    };
    ratio(state, 0.1, make, parseLongTimePlayer);
}
BENCHMARK(freshTree)->Iterations(9);

/// What a reply leaves alone costs nothing, however much the state holds.
static void smallReply(benchmark::State& state) {
    const Process process;
    const Session session;
    // Fills the state beforehand, outside the measurement.
    mergeLongTimePlayer();
    ratio(
        state, 0.01, [] { benchmark::DoNotOptimize(mergeReply(R"({"u":{"user":{"user":{"level":5}}}})")); },
        parseLongTimePlayer);
}
BENCHMARK(smallReply)->Iterations(9);

/// An update finds its new rows to be new without looking through all others for each.
static void updateWithNewRows(benchmark::State& state) {
    const Process process;
    const Session session;
    const std::string rows = R"({"item":{"itemList":)" + listOf(5000, R"({"count":#,"id":@,"kind":1})") + "}}";
    // Both carry the same 5000 rows. The update empties the list first, so that the rows are new
    // in every run and not just in the first.
    const std::string replaced = R"({"a":)" + rows + "}",
                      updated = R"({"a":{"item":{"itemList":[]}},"u":)" + rows + "}";
    ratio(
        state, 4, [&] { benchmark::DoNotOptimize(mergeReply(updated)); },
        [&] { benchmark::DoNotOptimize(mergeReply(replaced)); });
}
BENCHMARK(updateWithNewRows)->Iterations(9);
