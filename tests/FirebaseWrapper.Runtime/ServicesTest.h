/*
 * Gives each test an empty working folder and freshly started services, and clears both away
 * afterwards. Tests let time pass with Run and read what the services wrote with Log, whose
 * relative path depends on the working folder set here.
 */
#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "base/DebugLogger.h"
#include "base/Files.h"

namespace Corvane {

// A simulated device of its own, with the services started.
class ServicesTest : public testing::Test {
protected:
    ServicesTest() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        std::filesystem::current_path(folder);
        Preferences::Reset();
        AppManager::Init([](bool) {});
    }
    ~ServicesTest() override {
        AppManager::Reset();
        DebugLogger::Reset();
        Engine::Reset();
        Platform::Reset();
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }

    // Closes the game and starts it again.
    void Restart() {
        // Comes before the resets, so that what the game has remembered so far is on disk when it
        // starts again.
        Preferences::Save();
        AppManager::Reset();
        Engine::Reset();
        AppManager::Init([](bool) {});
    }
    void Run(double seconds) {
        // Rounds up to whole frames: 0.25 s takes three.
        for (; seconds > 0; seconds -= 0.1) Engine::Frame(0.1f);
    }
    static std::string Log() { return ReadFile("services.log").value_or(""); }

    // The process id keeps test programs that run at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-services-" + std::to_string(getpid()));
};

}  // namespace Corvane
