/*
 * Measures how long the game's data takes to parse and to turn into components, and how long
 * single look-ups in the loaded data take. The first two benchmarks get their texts from DataFiles
 * before the clock starts, so reading the files isn't in their times. The look-ups share one
 * function, which loads the data, asks a different question in each capture, and resets the data
 * at the end.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "Tovrenn.StaticData/EntityReader.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "bench/Allocations.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

std::vector<std::string> DataFiles() {
    std::vector<std::string> texts;
    // Calling value() on a missing text throws, so a file that can't be read ends the run instead
    // of making the measured work smaller.
    const StaticDataSource source = StaticDataManager::FolderSource(Places::GameData());
    for (const std::string_view name : StaticDataManager::staticDataFiles)
        texts.push_back(source.file(std::string(name)).value());
    return texts;
}

// The lower limit: parsing the same bytes without reading any values.
void ParseTheGameDataAlone(benchmark::State& state) {
    const std::vector<std::string> texts = DataFiles();
    for (auto _ : state)
        for (const std::string& text : texts) {
            // A new parser for each text, so the time includes allocating its buffers, which a
            // reused parser would keep.
            simdjson::dom::parser parser;
            benchmark::DoNotOptimize(parser.parse(text));
        }
}
BENCHMARK(ParseTheGameDataAlone)->Unit(benchmark::kMicrosecond);

void ReadTheGameDataIntoComponents(benchmark::State& state) {
    const std::vector<std::string> texts = DataFiles();
    for (auto _ : state) {
        std::vector<Root> roots;
        for (const std::string& text : texts) roots.push_back(ReadRoot(text));
        state.PauseTiming();  // destroying the data isn't measured, because the game keeps it
        // Destroys the roots while the clock stands still. The vector keeps its own buffer, which
        // is freed only after timing resumes.
        roots.clear();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadTheGameDataIntoComponents)->Unit(benchmark::kMicrosecond);

// The question is a plain function pointer, so the lambdas passed below can't capture anything.
void LookUps(benchmark::State& state, void (*ask)(EntityId card, EntityId league)) {
    StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
    StaticDataManager::InitFromFile(2);
    const auto cards = StaticDataManager::Cards();
    const auto leagues = StaticDataManager::Leagues();
    const std::size_t before = Allocations();
    std::size_t next = 0;
    for (auto _ : state) {
        // Both indices wrap on their own, so neither list may be empty. With 5 leagues, next = 6
        // asks for league 1.
        ask(cards[next % cards.size()], leagues[next % leagues.size()]);
        next++;
    }
    // The counter divides by the iterations and so shows the allocations of one look-up.
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(Allocations() - before), benchmark::Counter::kAvgIterations);
    // The data is static and would otherwise stay loaded for the benchmarks that follow.
    StaticDataManager::Reset();
}
BENCHMARK_CAPTURE(LookUps, ACard, [](EntityId card, EntityId) {
    benchmark::DoNotOptimize(StaticDataManager::GetEntityComponent<GCard>(card));
});
BENCHMARK_CAPTURE(LookUps, WhatAnUpgradeCosts, [](EntityId card, EntityId) {
    benchmark::DoNotOptimize(StaticDataManager::GetCardUpgradeGoldAmount(card, 3));
});
BENCHMARK_CAPTURE(LookUps, TheChestOfALeague, [](EntityId, EntityId league) {
    benchmark::DoNotOptimize(StaticDataManager::GetChestForLeague(StaticDataManager::CommonChestId, league));
});

}  // namespace
}  // namespace Korrund
