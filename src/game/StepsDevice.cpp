// Steps that simulate the phone and its services.

#include <filesystem>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "FirebaseWrapper.Runtime/device/RemoteConfigFile.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

// pause: the player switches to another app. Steps and time go on.
Routine Pause(Step) {
    Engine::Focus(false);
    Engine::Pause(true);
    co_await NextFrame();
}
STEP("pause", 0, 0, Pause)

Routine Resume(Step) {
    Engine::Pause(false);
    Engine::Focus(true);
    co_await NextFrame();
}
STEP("resume", 0, 0, Resume)

// link ADDRESS
Routine Link(Step step) {
    Platform::OpenLink(step.words[0]);
    co_return;
}
STEP("link", 1, 1, Link)

Routine VerifySetting(std::string key) {
    while (!RemoteConfigManager::Initialized()) co_await NextFrame();
    if (!RemoteConfigManager::HasDefault(key) && !RemoteConfigFile::OwnValues().Find(key))
        throw Error("the game knows no setting \"" + key + "\"");
}

// config KEY VALUE: sets a remote setting. As the first step it applies from the start.
Routine Configure(Step step) {
    const char* file = RemoteConfigFile::Path;
    std::error_code missing;
    const auto before = std::filesystem::last_write_time(file, missing);
    Params values = ParamsFromJson(ReadFile(file).value_or("{}"));
    WriteFile(file, ToJson(values.Set(step.words[0], step.words[1])));
    // File times are coarse, but the game notices a change by its time only.
    if (std::filesystem::last_write_time(file) <= before)
        std::filesystem::last_write_time(file, before + std::chrono::milliseconds(1));
    CoroutineHolder::ExecuteOperation(VerifySetting(step.words[0]));
    if (!RemoteConfigManager::Initialized()) co_return;
    std::function<bool()> arrived = [&] {
        return RemoteConfigManager::GetValue<std::string>(step.words[0]) == step.words[1];
    };
    co_await WaitUntil(std::move(arrived), "the game didn't take that value");
}
STEP("config", 2, 2, Configure)

}  // namespace
}  // namespace Korrund
