#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>
#include <thread>

#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "Tovrenn.PlayerDoc/PlayerDoc.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "game/Application.h"

namespace Korrund {

// The whole front end without a picture, over the real client library, in a data folder of its own.
class Journey : public testing::Test {
protected:
    Journey() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        std::filesystem::current_path(folder);
        RememberPlayer();
        Start();
    }
    ~Journey() override {
        End();
        Corvane::Preferences::Reset();
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }

    void Start() {
        StartApplication();
        changes =
            PluginManager::OnFrontEndStateChanged().Connect([this](const std::string& name) { states += name + " "; });
    }

    static void End() {
        Corvane::AppManager::Reset();
        Corvane::Engine::Reset();
        AccountManager::Reset();
        SocialPlatformManager::Reset();
    }

    template <class Condition>
    [[nodiscard]] bool FramesUntil(Condition&& condition) {
        for (int frame = 0; frame < 600;) {
            if (condition()) return true;
            // Their time isn't the game's.
            const bool isBusy = Corvane::Loom::WorkCount() > 0 || Corvane::WebRequest::RunningCount() > 0;
            Corvane::Engine::Frame(isBusy ? 0 : 0.02f);
            if (isBusy)
                std::this_thread::yield();
            else
                frame++;
        }
        return false;
    }
    [[nodiscard]] bool Reach(const std::string& state) {
        return FramesUntil([&] { return PluginManager::MachineState() == state; });
    }
    const PlayerDoc& Player() { return PluginManager::Instance()->CurrentSession()->playerDoc(); }

public:
    void OnName(const std::string& name) { observed += "name=" + name; }

protected:
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-journey-" + std::to_string(getpid()));
    std::string states, observed;
    Corvane::Subscription changes;
};

}  // namespace Korrund
