/*
 * Measures how fast the rules of a battle run without drawing. One iteration steps the match
 * through 24 ticks, which is one second of game time, and a bare loop over distances between
 * points gives a limit to compare it with.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/Battle.h"

namespace Korrund {
namespace {

void ASecondOfBattle(benchmark::State& state) {
    Battle battle(static_cast<int>(state.range(0)));
    for (auto _ : state)
        for (int i = 0; i < 24; i++) battle.match.Step();
    // Each iteration is one second of the game, so the rate says how many of them fit into a
    // measured second: 200 iterations in 0.5 s show 400.
    state.counters["times real time"] =
        benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["units"] = static_cast<double>(battle.match.entities().size());
}
BENCHMARK(ASecondOfBattle)->Arg(50)->Arg(100)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond);

// The lower limit: each unit measures its distance to all others once a tick.
void ASecondOfMeasuring(benchmark::State& state) {
    std::vector<Vec2> places(static_cast<std::size_t>(state.range(0)));
    // Lays the points out in rows of 17; i = 40 lands at (6, 2).
    for (std::size_t i = 0; i < places.size(); i++)
        places[i] = {static_cast<float>(i % 17), static_cast<float>(i / 17)};
    for (auto _ : state)
        for (int i = 0; i < 24; i++)
            for (const Vec2 a : places) {
                float nearest = 1e9f;
                for (const Vec2 b : places) nearest = std::min(nearest, (a - b).Length());
                // Without a use of the result the compiler could drop the whole inner loop. With
                // 200 points that loop makes 24 * 200 * 200 = 960,000 distances per iteration.
                benchmark::DoNotOptimize(nearest);
            }
}
BENCHMARK(ASecondOfMeasuring)->Arg(50)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Korrund
