/*
 * Brings the game into its lobby in a headless window and times frames there. A benchmark first
 * constructs InTheLobby, or a class built on it, which returns only once loading has ended, and
 * then passes its state to MeasureFrames with a callback that changes something before each frame.
 * The fixture must outlive the measuring, since its destruction closes the window.
 */
#pragma once

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Layout/LayoutPass.h"
#include "Engine/Screen.h"
#include "tests/runtime/Journey.h"

// Measures frames of the real game in its lobby, drawn by the real device.

namespace Korrund {

struct HeadlessWindow {
    HeadlessWindow() { Window::Open({.headless = true}); }
    ~HeadlessWindow() { Window::Close(); }
};

// The order of the bases matters: the window opens before Journey is constructed and closes after
// it is destroyed.
class InTheLobby : HeadlessWindow, Journey {
public:
    InTheLobby() {
        Drawing::SetOnlyOnRequest(true);
        if (!Reach("lobby") || !Opens<LobbyWindow>()) throw std::runtime_error("the lobby didn't open");
        int frames = 0;  // waits until the picture of the valley is decoded
        // Needs both more than 200 frames and no pending work, so a moment without work early on
        // doesn't end the wait.
        if (!FramesUntil([&] { return ++frames > 200 && Loom::WorkCount() == 0; }))
            throw std::runtime_error("the lobby is still loading");
        Drawing::SetOnlyOnRequest(false);
        Engine::Frame(0.016f);
    }

private:
    void TestBody() override {}
};

inline void MeasureFrames(benchmark::State& state, const std::function<void(int frame)>& before) {
    const double screen = static_cast<double>(Screen::Width()) * Screen::Height();
    const int layouts = LayoutPass::runs;
    int frames = 0, drawCalls = 0;
    double paintings = 0, redrawn = 0, mostRedrawn = 0;
    for (auto _ : state) {
        before(frames++);
        Engine::Frame(0.016f);
        // Waits until the device has finished drawing, so that its work counts towards this
        // frame's time.
        glFinish();
        const Drawing::Costs costs = Drawing::LastFrame();
        drawCalls = std::max(drawCalls, costs.drawCalls);
        paintings += costs.paintings;
        redrawn += costs.pixels / screen;
        mostRedrawn = std::max(mostRedrawn, costs.pixels / screen);
    }
    // Paintings and redrawn pixels are averages over the frames, while layouts is the total for
    // the run.
    state.counters = {{"most draw calls", drawCalls},
                      {"paintings a frame", paintings / frames},
                      {"layouts", LayoutPass::runs - layouts},
                      {"% redrawn", 100 * redrawn / frames},
                      {"most % redrawn", 100 * mostRedrawn}};
}

}  // namespace Korrund
