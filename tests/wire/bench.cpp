// What a reply costs, measured on that of a long-time player: about 1 MB, 300 servants, wives, items and mails.
#include <simdjson.h>
#include <nlohmann/json.hpp>
#include "ratio.h"
#include "sornmvc/process.h"
#include "sornmvc/session.h"
#include "sornmvc/text.h"
#include "wire/merge.h"
#include "wire/sections.h"

/// A list of rows with a few more in each. In a row @ stands for its id and # for some number.
static std::string listOf(int count, const std::string& row) {
    std::string list;
    for (int id = 1; id <= count; ++id) {
        list += id == 1 ? '[' : ',';
        for (const char c : row)
            if (c == '@') list += toText(id);
            else if (c == '#') list += toText(id * 7919 % 100003);
            else list += c;
    }
    return list + ']';
}

/// Members come in the order of the alphabet, not in the declared one.
static std::string makeReply() {
    const std::string four = R"({"e1":#,"e2":#,"e3":#,"e4":#})", skills = listOf(20, R"({"id":@,"level":#})");
    const std::string hero = R"({"aep":)" + four + R"(,"epskill":)" +
                             listOf(16, R"({"hlv":#,"id":@,"level":#,"slv":0})") + R"(,"exp":#,"gep":)" + four +
                             R"(,"ghskill":)" + skills + R"(,"hep":)" + four +
                             R"(,"id":@,"level":#,"pkexp":#,"pkskill":)" + skills + R"(,"senior":5,"wep":)" + four +
                             R"(,"zep":)" + four + R"(,"zz":)" + four + R"(,"zzexp":#})";
    const std::string wife = R"({"exp":#,"flower":#,"id":@,"love":#,"num":3,"skill":)" + skills + R"(,"state":1})";
    const std::string mail = R"({"fts":1600000000,"id":@,"items":)" + listOf(16, R"({"count":#,"id":#,"kind":1})") +
                             R"(,"mcontent":"大人在本次活动中名列第#名,特奉上薄礼一份,以资鼓励,还望笑纳。",)"
                             R"("mtitle":"活动奖励","mtype":1,"rts":0})";
    return R"({"a":{"hero":{"heroList":)" + listOf(300, hero) + R"(},"item":{"itemList":)" +
           listOf(300, R"({"count":#,"id":@,"kind":1})") + R"(},"mail":{"mailList":)" + listOf(300, mail) +
           R"(},"wife":{"wifeList":)" + listOf(300, wife) + "}}}";
}

static const std::string& longTimePlayer() {
    static const std::string reply = makeReply();
    return reply;
}

static void mergeLongTimePlayer() { benchmark::DoNotOptimize(mergeReply(longTimePlayer())); }

static void parseLongTimePlayer() {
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
    ratio(state, 1.0 / 3, mergeLongTimePlayer,
          [] { benchmark::DoNotOptimize(nlohmann::json::parse(longTimePlayer())); });
}
BENCHMARK(mergeAgainstNlohmann)->Iterations(9);

static void freshTree(benchmark::State& state) {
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
    mergeLongTimePlayer();
    ratio(
        state, 0.01, [] { benchmark::DoNotOptimize(mergeReply(R"({"u":{"user":{"user":{"level":5}}}})")); },
        parseLongTimePlayer);
}
BENCHMARK(smallReply)->Iterations(9);
