// The lobby of the real game, drawn by the real device: at rest, during a drag, and, as the baseline, with everything
// redrawn.
#include "Engine/Input/Input.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

void LobbyIdle(benchmark::State& state) {
    const InTheLobby lobby;
    MeasureFrames(state, [](int) {});
}
BENCHMARK(LobbyIdle)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);

void LobbySwipe(benchmark::State& state) {
    const InTheLobby lobby;
    const auto finger = [](InputEvent::Kind kind, float x) {
        Input::Feed({.kind = kind, .pointer = 1, .point = {x, 1500}});
    };
    finger(InputEvent::Kind::Press, 400);
    for (const float x : {400.0f, 450.0f, 500.0f, 550.0f}) {  // makes the next page visible
        finger(InputEvent::Kind::Move, x);
        Engine::Frame(0.016f);
    }
    MeasureFrames(state, [&](int frame) { finger(InputEvent::Kind::Move, 555 + 5 * static_cast<float>(frame)); });
}
BENCHMARK(LobbySwipe)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(40);

void LobbyAllDrawn(benchmark::State& state) {
    const InTheLobby lobby;
    Transform& valley = Scenes::FindComponent<LobbyWindow>()->arenaImage->Object().Place();
    MeasureFrames(state, [&](int frame) { valley.SetShift({frame % 2 ? 0.0f : 1.0f, 0, 0}); });
}
BENCHMARK(LobbyAllDrawn)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(40);

}  // namespace
}  // namespace Korrund
