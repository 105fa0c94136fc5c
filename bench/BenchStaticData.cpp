#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "Tovrenn.StaticData/EntityReader.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "bench/Allocations.h"

namespace Korrund {
namespace {

std::vector<std::string> DataFiles() {
    std::vector<std::string> texts;
    const StaticDataSource source = StaticDataManager::FolderSource(CONTENT "/data");
    for (const std::string_view name : StaticDataManager::staticDataFiles)
        texts.push_back(source.file(std::string(name)).value());
    return texts;
}

// The floor: the same bytes parsed, and nothing taken from them.
void ParseTheGameDataAlone(benchmark::State& state) {
    const std::vector<std::string> texts = DataFiles();
    for (auto _ : state)
        for (const std::string& text : texts) {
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
        state.PauseTiming();  // the game keeps them
        roots.clear();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadTheGameDataIntoComponents)->Unit(benchmark::kMicrosecond);

void LookUpACard(benchmark::State& state) {
    StaticDataManager::SetSource(StaticDataManager::FolderSource(CONTENT "/data"));
    StaticDataManager::InitFromFile(2);
    const std::size_t before = Allocations();
    std::size_t next = 0;
    for (auto _ : state) {
        const auto cards = StaticDataManager::Cards();
        benchmark::DoNotOptimize(StaticDataManager::GetEntityComponent<GCard>(cards[next++ % cards.size()]));
    }
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(Allocations() - before), benchmark::Counter::kAvgIterations);
    StaticDataManager::Reset();
}
BENCHMARK(LookUpACard);

}  // namespace
}  // namespace Korrund
