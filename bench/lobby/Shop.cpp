// The full page of the shop, at rest and scrolling. The baseline is the same page without culling. Widgets.cpp measures
// a page of 300 simple widgets.
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/shop/page/ShopView.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

class InTheShop : InTheLobby {
public:
    ShopView& page = *Scenes::FindComponent<ShopView>();

    InTheShop() {
        Scenes::FindComponent<LobbyWindow>()->SetPage(LobbyPresenter::ShopPage);
        for (int frame = 0; frame < 240; frame++) Engine::Frame(0.016f), Scroll(frame + 1);
        if (!page.isFullScreen) throw std::runtime_error("the shop didn't come");
    }

    void Scroll(int frame) {  // scrolls to the end and back
        page.shopScroll->SetNormalizedPosition({0, static_cast<float>(std::abs(frame % 240 - 120)) / 120});
    }
};

void ShopStill(benchmark::State& state) {
    const InTheShop shop;
    MeasureFrames(state, [](int) {});
}
BENCHMARK(ShopStill)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(240);

void ShopScroll(benchmark::State& state, bool isCulled) {
    InTheShop shop;
    if (!isCulled) shop.page.shopScroll->Object().Get<ScrollRectCuller>()->DisableCulling();
    MeasureFrames(state, [&](int frame) { shop.Scroll(frame); });
}
BENCHMARK_CAPTURE(ShopScroll, culled, true)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(240);
BENCHMARK_CAPTURE(ShopScroll, uncut, false)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(240);

}  // namespace
}  // namespace Korrund
