// Changes a card's preview repeatedly before it has finished loading. The baseline is a single change; nothing more may
// be left in memory than after that.

#include "Engine/LoadedObjects.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"
#include "Tovrenn.Runtime/ui/MatchPreview.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

void PreviewChanges(benchmark::State& state) {
    const InTheLobby lobby;
    Drawing::SetOnlyOnRequest(true);
    SceneObject& popup = Scenes::Current().AddObject("popup");
    popup.Add<Canvas>();
    auto& preview = *SceneFiles::BuildTemplate("PreviewWindow", popup).Get<MatchPreview>();
    const auto show = [&](const char* name, int frames) {
        preview.SetPreview(ContentLoader(), name);
        // Only frames that begin without pending work count. While something loads, frames pass
        // with zero time, so loading uses up none of the preview's playing time. With 0 frames,
        // the next change follows at once.
        while (frames > 0) {
            const bool isBusy = Loom::WorkCount() > 0;
            Engine::Frame(isBusy ? 0 : 0.016f);
            frames -= !isBusy;
        }
    };

    constexpr const char* names[] = {"boar", "beacon", "stars", "volt", "hive"};
    for (auto _ : state) {
        // With an argument of 1 this loop is empty and only "frog" is shown. With 100 it makes 99
        // changes: the 12th lasts 12 counted frames, the 13th none. As 5 and 13 share no factor,
        // each name meets each duration.
        for (int change = 1; change < state.range(); change++) show(names[change % 5], change % 13);
        // Both variants end with the same preview, which makes their counters comparable.
        show("frog", 120);
    }
    if (!Scenes::FindComponent<FakeMatchManager>()->IsFighting()) state.SkipWithError("the last one doesn't play");
    int textures = 0;
    LoadedObjects<Texture>::ForEach([&](const Texture&) { textures++; });
    state.counters = {{"scenes", static_cast<double>(Scenes::Open().size())}, {"textures", textures}};
}
BENCHMARK(PreviewChanges)->Unit(benchmark::kMillisecond)->Iterations(1)->Arg(1)->Arg(100);

}  // namespace
}  // namespace Korrund
