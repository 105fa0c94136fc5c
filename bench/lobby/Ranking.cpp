// Scrolls a ranking of a hundred rows from end to end, compared with the same screen at rest.
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardView.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "bench/Allocations.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

void RankingScrolls(benchmark::State& state) {
    InTheLobby lobby;
    PluginManager& game = *PluginManager::Instance();
    PopupSlot slot;
    ShowSeasonRanking(slot, {*game.gameInitialization->viewManager, game.CurrentSession(), {}},
                      StaticDataManager::GetFirstSeasonLeagueId());
    for (int frame = 0; frame < 120; frame++) Engine::Frame(0.016f);
    const auto view = Scenes::FindComponent<SeasonLeaderboardView>();
    if (!view) return state.SkipWithError("the ranking didn't open");
    view->playerList->SetPlayers(SampleRanking(100, 56));
    Engine::Frame(0.016f);

    auto& area = *view->playerList->rows->Object().Get<ScrollArea>();
    const auto frames = static_cast<float>(state.max_iterations);
    const auto scroll = [&](int frame) {
        if (state.range(0)) area.SetNormalizedPosition({0, 1 - static_cast<float>(frame) / frames});
    };
    // A first pass before measuring, in which pictures are looked up and labels grow to their longest texts.
    for (int frame = static_cast<int>(frames); frame >= 0; frame--) {
        scroll(frame);
        Engine::Frame(0.016f);
    }
    // The world and the lobby behind the ranking also allocate memory, but only occasionally.
    std::size_t seen = 0;
    int allocating = 0;
    MeasureFrames(state, [&](int frame) {
        if (frame > 0 && Allocations() != seen) allocating++;
        seen = Allocations();
        scroll(frame);
    });
    state.counters["frames that allocate"] = allocating;
}
BENCHMARK(RankingScrolls)->ArgName("scrolls")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
}  // namespace Korrund
