#include <benchmark/benchmark.h>

#include "Tovrenn.Interop/JsonDoc.h"
#include "base/Json.h"
#include "bench/Allocations.h"
#include "tests/Tovrenn.Interop/FakeLibrary.h"

namespace Korrund {
namespace {

struct BenchCard {
    std::uint32_t slot = 0;
    std::uint64_t entity = 0;
    std::uint32_t level = 0;
    std::uint32_t amount = 0;
    bool isNew = false;
    FIELDS(BenchCard, slot, entity, level, amount, isNew)
};
RECORD(BenchCard)

struct BenchPlayer {
    std::string name;
    std::vector<BenchCard> cards = std::vector<BenchCard>(100);
    FIELDS(BenchPlayer, name, cards)
};
RECORD(BenchPlayer)

struct CardObserver {
    std::uint64_t seen = 0;
    void OnCard(const BenchCard& card) { seen += card.level; }
};

constexpr std::string_view card = R"({"slot":57,"entity":4000123,"level":7,"amount":312,"isNew":true})";

// The lower limit: parsing the text of one change into an existing record.
void ParseTheTextAlone(benchmark::State& state) {
    BenchCard record;
    for (auto _ : state) {
        ReadJson(card, record);
        benchmark::DoNotOptimize(record);
    }
}
BENCHMARK(ParseTheTextAlone);

// Applies the same text as a change of the document: finds the value in the player's record, writes it, and notifies an
// observer.
void ApplyAndObserveAChange(benchmark::State& state) {
    RestartLibrary();
    JsonDoc::LinkObjectToDoc("/game/player", std::make_shared<BenchPlayer>());
    CardObserver observer;
    const auto subscription = JsonDoc::Observe("/game/player/cards/**", &observer, &CardObserver::OnCard);
    const std::size_t before = Allocations();
    for (auto _ : state) JsonDoc::OnDataChanged("/game/player", "/game/player/cards/57", card, true);
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(Allocations() - before), benchmark::Counter::kAvgIterations);
    if (observer.seen == 0) state.SkipWithError("the observer heard nothing");
}
BENCHMARK(ApplyAndObserveAChange);

}  // namespace
}  // namespace Korrund
