// Measures a frame of a battle with its spawns, shots and deaths, including the vertices for the device. The baseline
// is a tick of the rules for the same battle.
#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/Allocations.h"
#include "bench/Battle.h"
#include "bench/Stage.h"

namespace Korrund {
namespace {

constexpr int framesASecond = 60, warmSeconds = 30, measuredSeconds = 20;
constexpr int lifeSeconds = 20;  // lifetime of a unit
constexpr float frameSeconds = 1.0f / framesASecond;

struct Spent {
    double seconds = 0;           // for one frame, in the second that other programs disturbed least
    std::size_t allocations = 0;  // in all measured seconds together
};

// A battle of twice the size fills the pools first.
template <class Show>
Spent SpentOn(Battle& battle, int units, const Show& show) {
    int due = 0;
    const auto run = [&](int seconds) {
        for (int i = 0; i < seconds * framesASecond; i++) {
            for (due += units; due > 0; due -= lifeSeconds * framesASecond) battle.Relieve();
            battle.match.Update(frameSeconds);
            show();
        }
    };
    for (const int size : {2 * units, units}) battle.SetSize(size), run(warmSeconds);
    const std::size_t allocations = Allocations();
    double quickest = 1e9;
    for (int second = 0; second < measuredSeconds; second++) {
        const auto start = std::chrono::steady_clock::now();
        run(1);
        quickest = std::min(quickest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return {quickest / framesASecond, Allocations() - allocations};
}

// Runs the same battle twice, first without and then with drawing. The difference is the cost of drawing.
void AFrameOfBattle(benchmark::State& state) {
    const int units = static_cast<int>(state.range(0));
    Spent unseen, seen;
    Drawing::Costs most;
    for (auto _ : state) {
        {
            Battle battle(units);
            unseen = SpentOn(battle, units, [] {});
        }
        Battle battle(units);
        Stage stage(battle.game);
        seen = SpentOn(battle, units, [&] {
            stage.Frame(frameSeconds);
            most.drawCalls = std::max(most.drawCalls, Drawing::LastFrame().drawCalls);
        });
        most.quads = Drawing::LastFrame().quads;
        state.counters["screens filled"] = Drawing::PixelsFilled() / (Stage::width * Stage::height);
        state.SetIterationTime(seen.seconds - unseen.seconds);
    }
    const double tick = unseen.seconds * framesASecond / 24;
    state.counters["tick us"] = tick * 1e6;
    state.counters["ticks"] = (seen.seconds - unseen.seconds) / tick;
    state.counters["us a unit"] = (seen.seconds - unseen.seconds) * 1e6 / units;
    state.counters["draw calls"] = most.drawCalls;
    state.counters["quads"] = most.quads;
    state.counters["allocations in 20 s"] =
        static_cast<double>(seen.allocations) - static_cast<double>(unseen.allocations);
}
BENCHMARK(AFrameOfBattle)
    ->Arg(25)
    ->Arg(50)
    ->Arg(100)
    ->Arg(200)
    ->Arg(400)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Korrund
