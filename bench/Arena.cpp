// A frame of a battle on a meadow, with its shots and effects, down to the vertices that the device would get: beside a
// tick of the rules for the same battle.
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "bench/Allocations.h"
#include "bench/Battle.h"

namespace Korrund {
namespace {

using namespace Corvane;

constexpr int framesASecond = 60, warmSeconds = 60, measuredSeconds = 10;

struct Spent {
    double seconds = 0;
    std::size_t allocations = 0;
};

// Seconds for a frame in the quickest of the measured seconds, which other programs have disturbed least; allocations
// in all of them.
template <class Frame>
Spent SpentOn(const Frame& frame) {
    for (int i = 0; i < warmSeconds * framesASecond; i++) frame();
    const std::size_t allocations = Allocations();
    double quickest = 1e9;
    for (int second = 0; second < measuredSeconds; second++) {
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < framesASecond; i++) frame();
        quickest = std::min(quickest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return {quickest / framesASecond, Allocations() - allocations};
}

// The same battle runs twice: unseen, then seen. The difference is what seeing it costs.
void AFrameOfBattle(benchmark::State& state) {
    const int units = static_cast<int>(state.range(0));
    constexpr float frameSeconds = 1.0f / framesASecond;
    Spent unseen, seen;
    Drawing::Costs most;
    for (auto _ : state) {
        {
            Battle battle(units);
            unseen = SpentOn([&] { battle.match.Update(frameSeconds); });
        }
        {
            Battle battle(units);
            Screen::SetSize(1080, 1920);
            Drawing::SetDryRun(true);
            SceneFiles::SetFolder(Places::Content());
            Scenes::SetBuilder(SceneFiles::Build);
            Scenes::Load("heather", LoadMode::Replace);
            ContentInstancier::SetLoader(std::make_shared<ResourcesLoader>(Places::Content()));
            battle.game.SetViews(&PooledEntityViews());
            MatchManager::Follow(battle.game);
            battle.game.ShowScene();
            seen = SpentOn([&] {
                battle.match.Update(frameSeconds);
                Engine::Frame(frameSeconds);
                const Drawing::Costs costs = Drawing::LastFrame();
                most = {std::max(most.drawCalls, costs.drawCalls), std::max(most.quads, costs.quads)};
                for (; ContentPools::IsLoading(); std::this_thread::yield()) Engine::Frame(0);
            });
            state.counters["screens filled"] = Drawing::PixelsFilled() / (1080 * 1920);
        }
        state.SetIterationTime(seen.seconds - unseen.seconds);
        Drawing::SetDryRun(false);
        ContentInstancier::Reset();
        Engine::Reset();
        MatchManager::Reset();
    }
    const double tick = unseen.seconds * framesASecond / 24;
    state.counters["tick us"] = tick * 1e6;
    state.counters["ticks"] = (seen.seconds - unseen.seconds) / tick;
    state.counters["draw calls"] = most.drawCalls;
    state.counters["quads"] = most.quads;
    state.counters["allocations in 10 s"] =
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
