// Steps that need neither pointer nor picture.

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Error.h"
#include "game/Steps.h"
#include "game/StepsRunner.h"

namespace Korrund {
namespace {

using Corvane::Routine;

Routine Sleep(Step step) {
    co_await Corvane::Seconds(NumberIn(step.words[0]));
}
STEP("sleep", 1, 1, Sleep)

bool TakesInput(const std::string& name) {
    for (const auto& scene : Corvane::Scenes::Open())
        for (const auto& root : scene->Roots()) {
            const Corvane::SceneObject* found = root->Name() == name ? root.get() : root->FindBelow(name);
            if (found && found->IsActive() && Corvane::CanvasGroup::Of(*found).interactable) return true;
        }
    return false;
}

Routine Wait(Step step) {
    const std::string name = step.words[0];
    std::function<bool()> open = [name] { return TakesInput(name); };
    co_await WaitUntil(std::move(open), "it didn't open");
}
STEP("wait", 1, 1, Wait)

Routine State(Step step) {
    const std::string name = step.words[0];
    std::function<bool()> reached = [name] { return PluginManager::MachineState() == name; };
    co_await WaitUntil(std::move(reached), "the front end didn't get there");
}
STEP("state", 1, 1, State)

Routine World(Step step) {
    NATIVE(SetConsoleLogFunction)(NativeCallback<&DllUtil::OnLog>);
    const bool done = DllUtil::ExecDevConsoleCmd(step.rest);
    co_await Corvane::NextFrame();  // in which the world tells what it did, or why it didn't
    if (!done) throw Corvane::Error("the world refused it");
}
STEP("world", 1, 100, World)

Routine Expect(Step step) {
    StepsRunner::Expect(step.words[0]);
    co_return;
}
STEP("expect", 1, 1, Expect)

Routine Link(Step step) {
    Corvane::Platform::OpenLink(step.words[0]);
    co_return;
}
STEP("link", 1, 1, Link)

Routine Quit(Step) {
    Corvane::Engine::Quit();
    co_return;
}
STEP("quit", 0, 0, Quit)

}  // namespace
}  // namespace Korrund
