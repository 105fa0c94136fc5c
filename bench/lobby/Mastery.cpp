// Rebuilds a hero's mastery road from its existing steps. The baseline is the first opening, which creates the steps.
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsView.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

// Open() must come before Rebuild(), which uses the view and the road that it stored.
class OnTheRoad : InTheLobby {
public:
    void Open() {
        ISession& session = *PluginManager::Instance()->CurrentSession();
        const EntityId hero = session.cardManager()->GetActiveDeck().front().staticId;
        road_ = MasteryRoadOf(hero);
        ShowHeroLevelsAt(slot_, {*PluginManager::Instance()->gameInitialization->viewManager, &session, nullptr}, hero,
                         3);
        // The view may appear some frames after the request, and its steps later still, so both
        // are awaited. As view_ is kept, a repeated call whose view still has steps would skip
        // this loop.
        for (int frame = 0; !view_ || view_->steps.Count() == 0; frame++) {
            if (frame > 1000) throw std::runtime_error("the road didn't open");
            Engine::Frame(0.016f);
            view_ = Scenes::FindComponent<HeroLevelsView>();
        }
    }

    void Rebuild(benchmark::State& state) {
        std::vector<Ref<SceneObject>> before, after;
        Gather(view_->Object(), before);
        // Passes the same road as in Open(), so the content stays equal and only the rebuilding is
        // timed. Both calls of Gather lie outside the timed loop.
        for (auto _ : state) view_->SetRoad(road_, 3, true);
        Gather(view_->Object(), after);
        state.counters["objects"] = static_cast<double>(after.size());
        // Counts the objects that weren't in the tree before, so 0 means that all the present ones
        // were there already.
        state.counters["new objects"] = static_cast<double>(
            std::ranges::count_if(after, [&](const auto& object) { return !std::ranges::count(before, object); }));
    }

private:
    // Collects the object itself and then all its descendants, depth first.
    static void Gather(SceneObject& object, std::vector<Ref<SceneObject>>& all) {
        all.emplace_back(&object);
        for (std::size_t i = 0; i < object.ChildCount(); i++) Gather(object.Child(i), all);
    }

    PopupSlot slot_;
    Ref<HeroLevelsView> view_;
    std::vector<RewardStepData> road_;
};

void RoadRebuild(benchmark::State& state) {
    OnTheRoad road;
    road.Open();
    // Lets 1.6 s of game time pass after the opening, so that its first frames aren't mixed with
    // the rebuilds.
    for (int frame = 0; frame < 100; frame++) Engine::Frame(0.016f);
    road.Rebuild(state);
}
BENCHMARK(RoadRebuild)->Unit(benchmark::kMicrosecond)->Iterations(50);

void RoadFirstOpening(benchmark::State& state) {
    OnTheRoad road;
    for (auto _ : state) road.Open();
}
// One iteration only, because later calls of Open() would no longer be a first opening.
BENCHMARK(RoadFirstOpening)->Unit(benchmark::kMicrosecond)->Iterations(1);

}  // namespace
}  // namespace Korrund
