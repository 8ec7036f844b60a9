// What all tables cost, held against cutting the same files at tabs and line breaks. The fights of the campaign do not
// count: they follow from its strongholds.
#include "conf/conf.h"
#include "conf/pve.h"
#include "ratio.h"

static void cut(const std::string& text) {
    std::vector<std::string_view> cells;
    const char* cell = text.data();
    for (const char& c : text)
        if (c == '\t' || c == '\n') {
            cells.emplace_back(cell, &c - cell);
            cell = &c + 1;
        }
    benchmark::DoNotOptimize(cells.data());
}

static void loadsAllTables(benchmark::State& state) {
    const Process process({.files = engine::Files({"res"}, {})});
    const auto load = [&] {
        const Conf tables(process.files);
        for (const AnyTable* table : tables.all)
            if (table != &tables.smallPve) benchmark::DoNotOptimize(table->size());
    };
    const auto split = [&] {
        for (const auto& file : std::filesystem::directory_iterator("res/auto"))
            if (file.path().extension() == ".tsv")
                cut(process.files.read("auto/" + file.path().filename().string()).value_or(""));
    };
    ratio(state, 3, load, split);
}
BENCHMARK(loadsAllTables)->Iterations(9);
