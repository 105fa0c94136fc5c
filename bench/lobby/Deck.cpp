// The deck page of a player who owns every card: at rest, scrolling, sorting, and, as the baseline, scrolling without
// culling.
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

// The InTheLobby base is constructed first, so the lobby is already open when the initializer of
// page searches for the BattleDeck. That initializer in turn runs before the constructor body,
// which reads the tiles through page.
class OnTheDeckPage : InTheLobby {
public:
    BattleDeck& page = *Scenes::FindComponent<BattleDeck>();

    OnTheDeckPage() {
        // Sends one command for each tile, giving 5 of its card, before the page is shown.
        for (const auto& tile : page.cardCollectionWidget->Tiles())
            DllUtil::ExecDevConsoleCmd("give " + std::to_string(tile->Record()->staticId) + " 5");
        Scenes::FindComponent<LobbyWindow>()->SetPage(LobbyPresenter::DeckPage);
        // 150 frames of 0.016 s give the page 2.4 s of game time to arrive, and a page that isn't
        // full screen by then ends the benchmark with an exception.
        for (int frame = 0; frame < 150; frame++) Engine::Frame(0.016f);
        if (!page.isFullScreen) throw std::runtime_error("the deck page didn't come");
    }

    void Measure(benchmark::State& state, const std::function<void(int frame)>& before) {
        const std::size_t tiles = TileCount();
        const std::vector<SpritePtr> faces = Faces();
        MeasureFrames(state, before);
        // These counters are added after MeasureFrames, because it assigns the whole counter map
        // and would drop earlier ones.
        state.counters["new tiles"] = static_cast<double>(TileCount() - tiles);
        state.counters["faces made again"] = static_cast<double>(
            std::ranges::count_if(Faces(), [&](const SpritePtr& face) { return !std::ranges::count(faces, face); }));
    }

    void Scroll(int frame) {  // scrolls to the end and back
        // Runs from 1 at frame 0 to 0 at frame 60 and back to 1 at frame 120, passing 0.5 at
        // frames 30 and 90, so 120 iterations are one full round.
        const float way = static_cast<float>(std::abs(frame % 120 - 60)) / 60;
        page.scroll->Object().Get<ScrollArea>()->SetNormalizedPosition({0, way});
    }

private:
    std::size_t TileCount() const { return page.Object().GetAllInChildren<CardWidget>().size(); }
    std::vector<SpritePtr> Faces() const {  // a card that was rendered again has a new sprite
        std::vector<SpritePtr> faces;
        for (const auto& tile : page.cardCollectionWidget->Tiles())
            faces.push_back(CardRenderer::GetCard(tile->Record()->staticId));
        return faces;
    }
};

void DeckIdle(benchmark::State& state) {
    OnTheDeckPage().Measure(state, [](int) {});
}
BENCHMARK(DeckIdle)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(120);

void DeckScroll(benchmark::State& state) {
    OnTheDeckPage deck;
    deck.Measure(state, [&](int frame) { deck.Scroll(frame); });
}
BENCHMARK(DeckScroll)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(120);

void DeckSort(benchmark::State& state) {
    OnTheDeckPage deck;
    deck.Measure(state, [&](int frame) {
        // With 240 iterations this clicks at frames 0, 40, 80, 120, 160 and 200, leaving 40 frames
        // for the effects of each click.
        if (frame % 40 == 0) deck.page.sortingTypeBtn->onClick();
    });
}
BENCHMARK(DeckSort)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(240);

void DeckScrollWithoutCulling(benchmark::State& state) {
    OnTheDeckPage deck;
    deck.page.scroll->Object().Get<ScrollRectCuller>()->DisableCulling();
    deck.Measure(state, [&](int frame) { deck.Scroll(frame); });
}
BENCHMARK(DeckScrollWithoutCulling)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(120);

}  // namespace
}  // namespace Korrund
