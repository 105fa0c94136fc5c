// The lobby of the real game, drawn by the real device: at rest, under a finger, and all of it anew as the baseline.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Input/Input.h"
#include "Engine/Layout/LayoutPass.h"
#include "Engine/Screen.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using namespace Corvane;

struct HeadlessWindow {
    HeadlessWindow() { Window::Open({.headless = true}); }
    ~HeadlessWindow() { Window::Close(); }
};

class InTheLobby : HeadlessWindow, Journey {
public:
    InTheLobby() {
        Drawing::SetOnlyOnRequest(true);
        if (!Reach("lobby") || !Opens<LobbyWindow>()) throw std::runtime_error("the lobby didn't open");
        for (int frame = 0; frame < 200; frame++) Engine::Frame(0.016f);
        Drawing::SetOnlyOnRequest(false);
        Engine::Frame(0.016f);
    }

private:
    void TestBody() override {}
};

void MeasureFrames(benchmark::State& state, const std::function<void(int frame)>& before) {
    const double screen = static_cast<double>(Screen::Width()) * Screen::Height();
    const int layouts = LayoutPass::runs;
    int frames = 0, drawCalls = 0;
    double paintings = 0, redrawn = 0, mostRedrawn = 0;
    for (auto _ : state) {
        before(frames++);
        Engine::Frame(0.016f);
        glFinish();
        const Drawing::Costs costs = Drawing::LastFrame();
        drawCalls = std::max(drawCalls, costs.drawCalls);
        paintings += costs.paintings;
        redrawn += costs.pixels / screen;
        mostRedrawn = std::max(mostRedrawn, costs.pixels / screen);
    }
    state.counters = {{"most draw calls", drawCalls},
                      {"paintings a frame", paintings / frames},
                      {"layouts", LayoutPass::runs - layouts},
                      {"% redrawn", 100 * redrawn / frames},
                      {"most % redrawn", 100 * mostRedrawn}};
}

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
    for (const float x : {400.0f, 450.0f, 500.0f, 550.0f}) {  // the next page comes onto the screen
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
