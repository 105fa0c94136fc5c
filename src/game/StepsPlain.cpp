// Steps that use neither pointer nor picture.

#include <filesystem>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/Steps.h"
#include "game/StepsRunner.h"

namespace Korrund {
namespace {

Routine Sleep(Step step) {
    // real seconds, because the game's clock stands in the pause of a replay
    co_await RealSeconds(NumberIn(step.words[0]));
}
STEP("sleep", 1, 1, Sleep)

Routine Same(Step step) {
    const std::optional<std::string> first = ReadFile(step.words[0]);
    if (!first || first != ReadFile(step.words[1])) throw Error("the two files differ, or one is missing");
    co_return;
}
STEP("same", 2, 2, Same)

Routine State(Step step) {
    const std::string name = step.words[0];
    std::function<bool()> reached = [name] { return PluginManager::MachineState() == name; };
    co_await WaitUntil(std::move(reached), "the front end didn't get there");
}
STEP("state", 1, 1, State)

Routine World(Step step) {
    NATIVE(SetConsoleLogFunction)(NativeCallback<&DllUtil::OnLog>);
    const bool done = DllUtil::ExecDevConsoleCmd(step.rest);
    co_await NextFrame();  // the world prints the result of the command in the next frame
    if (!done) throw Error("the world refused the command; its reason is in the log");
}
STEP("world", 1, 100, World)

// await FILE: waits until a script, or another game, has created the file. Only the journey's time limit ends the wait.
Routine Await(Step step) {
    while (!std::filesystem::exists(step.words[0])) co_await NextFrame();
}
STEP("await", 1, 1, Await)

// call NAME MESSAGE: sends the message to the object of that name in any scene, as an animation could.
Routine Call(Step step) {
    std::function<bool()> answered = [&step] {
        for (const auto& scene : Scenes::Open())
            for (const auto& root : scene->Roots()) {
                SceneObject* found = root->Name() == step.words[0] ? root.get() : root->FindBelow(step.words[0]);
                if (found && found->Send(step.words[1])) return true;
            }
        return false;
    };
    co_await WaitUntil(std::move(answered), "nothing of that name takes the message");
}
STEP("call", 2, 2, Call)

Routine Expect(Step step) {
    StepsRunner::Expect(step.words[0]);
    co_return;
}
STEP("expect", 1, 1, Expect)

// ends: expects that the game ends by itself because of the previous steps.
Routine Ends(Step) {
    std::function<bool()> ended = Engine::QuitRequested;
    co_await WaitUntil(std::move(ended), "the game goes on");
}
STEP("ends", 0, 0, Ends)

Routine Quit(Step) {
    Engine::Quit();
    co_return;
}
STEP("quit", 0, 0, Quit)

}  // namespace
}  // namespace Korrund
