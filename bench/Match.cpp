#include <benchmark/benchmark.h>

#include <cmath>

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "base/Json.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// Two armies of everything that walks, flies and shoots, who cannot die.
struct Battle {
    MatchGame game;
    FakeMatch match{game};

    explicit Battle(int units) {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::Content() / "data"));
        StaticDataManager::InitFromFile(2);
        for (const std::uint32_t team : {0, 1}) {
            MatchPlayerData data;
            data.owner = data.teamId = team;
            std::make_shared<MatchPlayer>()->Setup(game, team, data);
        }
        match.worldGrid = std::make_shared<WorldGrid>(
            Corvane::FromJson<MatchMap>(*Corvane::ReadFile(Places::Content() / "data/maps/heather.json")));
        match.pathFindingEnabled = true;
        const auto kinds = StaticDataManager::GetEntitiesPerType(EntityType::MatchMobile);
        for (int i = 0; i < units; i++) {
            const bool enemy = i % 2;
            const float x = static_cast<float>(i % 17) - 8;
            const float y = (enemy ? -1.0f : 1.0f) * (2 + static_cast<float>(i / 17 % 12));
            const Entity* kind = kinds[static_cast<std::size_t>(i / 2) % kinds.size()];
            match.CreateAndSpawnEntity(kind->id, {x, y}, 0, 0, match.Side(enemy))->preventDie = true;
        }
        for (int i = 0; i < 24 * 10; i++) match.Step();
    }
};

void ASecondOfBattle(benchmark::State& state) {
    Battle battle(static_cast<int>(state.range(0)));
    for (auto _ : state)
        for (int i = 0; i < 24; i++) battle.match.Step();
    state.counters["times real time"] =
        benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["units"] = static_cast<double>(battle.match.entities().size());
}
BENCHMARK(ASecondOfBattle)->Arg(50)->Arg(100)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond);

// The floor: every unit measures its distance to every other one, once a tick.
void ASecondOfMeasuring(benchmark::State& state) {
    std::vector<Corvane::Vec2> places(static_cast<std::size_t>(state.range(0)));
    for (std::size_t i = 0; i < places.size(); i++)
        places[i] = {static_cast<float>(i % 17), static_cast<float>(i / 17)};
    for (auto _ : state)
        for (int i = 0; i < 24; i++)
            for (const Corvane::Vec2 a : places) {
                float nearest = 1e9f;
                for (const Corvane::Vec2 b : places) nearest = std::min(nearest, (a - b).Length());
                benchmark::DoNotOptimize(nearest);
            }
}
BENCHMARK(ASecondOfMeasuring)->Arg(50)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Korrund
