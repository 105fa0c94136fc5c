/*
 * Runs a frame by stepping the engine's systems in a fixed order, and passes notices of the system
 * to the hooks of active components. One static `loop` holds the clocks and the quit flags. Frame
 * moves the clocks before anything else, so all steps of a frame see the same time.
 */
#include "Engine/Engine.h"

#include "Engine/Destruction.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Input/Input.h"
#include "Engine/Layout/Layout.h"
#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "Engine/Routine.h"
#include "Engine/Scenes.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/UpdateLists.h"
#include "Engine/WebRequest.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct Loop {
    // Sums need double: near 100000 s a float can only move in steps of about 0.008 s.
    double time = 0, realTime = 0;
    float delta = 0, realDelta = 0, scale = 1;
    int frames = 0, targetFrameRate = 60;
    bool quits = false, refusesToQuit = false;
} loop;

template <class Call>
void TellAll(Call&& call) {
    // Goes by index and asks for the size each time, because a hook may open scenes or add roots,
    // which would invalidate iterators.
    for (std::size_t s = 0; s < Scenes::Open().size(); s++) {
        const Scene& scene = *Scenes::Open()[s];
        for (std::size_t r = 0; r < scene.Roots().size(); r++)
            for (Component* component : scene.Roots()[r]->GetAllInChildren<Component>())
                if (component->IsActive()) call(component->Class().hooks, *component);
    }
}

void TellFlag(Hooks::WithFlag Hooks::*hook, bool flag) {
    TellAll([&](const Hooks& hooks, Component& component) {
        // Each hook has its own guard, so one that throws doesn't keep the notice from the rest.
        if (hooks.*hook) Guarded([&] { (hooks.*hook)(component, flag); });
    });
}

}  // namespace

void Engine::Frame(float seconds) {
    loop.realDelta = seconds;
    // At scale 0.5 a frame of 0.02 s moves the game clock by 0.01 s. A scale set during the frame
    // counts from the next one.
    loop.delta = seconds * loop.scale;
    loop.realTime += seconds;
    loop.time += loop.delta;
    loop.frames++;

    Loom::Step();
    WebRequest::Step();
    Input::Step();
    // Components that input has just created get their first-frame hooks before the updates.
    UpdateLists::RunFirstFrameHooks();
    UpdateLists::Updates().Run();
    Routines::Step(false);
    UpdateLists::Animations().Run();
    UpdateLists::RunFirstFrameHooks();  // new components are started before they are drawn for the first time
    UpdateLists::LateUpdates().Run();
    UpdateLists::RunFirstFrameHooks();
    Layout::Step();
    BeforeDrawing()();
    Gui::Frame();
    Drawing::Frame();
    Routines::Step(true);
    Destruction::Run();
}

Signal<>& Engine::BeforeDrawing() {
    static Signal<> signal;
    return signal;
}

void Engine::Pause(bool paused) {
    // Hooks come first, so that preferences they set are saved below.
    TellFlag(&Hooks::AppPaused, paused);
    if (paused) Preferences::Save();  // the system may kill a paused game without notice
}

void Engine::Focus(bool focused) {
    TellFlag(&Hooks::AppFocused, focused);
}

void Engine::Quit() {
    if (loop.quits || loop.refusesToQuit) return;
    // Set before the hooks run, so a hook that calls Quit again returns at once.
    loop.quits = true;
    TellAll([](const Hooks& hooks, Component& component) { CallHook(hooks.AppQuits, component); });
}

void Engine::RefuseToQuit(bool refuses) {
    loop.refusesToQuit = refuses;
}

bool Engine::QuitRequested() {
    return loop.quits;
}

void Engine::Reset() {
    Scenes::Reset();
    GlyphAtlas::Reset();
    Routines::Reset();
    UpdateLists::Reset();
    Input::Reset();
    Layout::Reset();
    Loom::Reset();
    Drawing::Reset();
    Gui::Reset();
    // Comes last, so the clocks still hold their values while the scenes are destroyed.
    loop = Loop();
}

double Clock::Time() {
    return loop.time;
}
double Clock::RealTime() {
    return loop.realTime;
}
float Clock::DeltaTime() {
    return loop.delta;
}
float Clock::RealDeltaTime() {
    return loop.realDelta;
}
int Clock::FrameCount() {
    return loop.frames;
}
float Clock::TimeScale() {
    return loop.scale;
}
void Clock::SetTimeScale(float scale) {
    loop.scale = scale;
}
int Clock::TargetFrameRate() {
    return loop.targetFrameRate;
}
void Clock::SetTargetFrameRate(int framesPerSecond) {
    loop.targetFrameRate = framesPerSecond;
}

}  // namespace Corvane
