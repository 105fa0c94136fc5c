/*
 * Gives tests a game that rests in the lobby, lets its time run on, and can leave the lobby for
 * the test state and enter it again.
 */
#pragma once

#include "tests/runtime/Journey.h"

namespace Korrund {

// Starts the game up to the lobby.
class LobbyVisit : public Journey {
protected:
    void SetUp() override {
        ASSERT_TRUE(Reach("lobby") && Opens<LobbyWindow>());
        Pass(1);
    }
    // Counts game time. FramesUntil stops after 600 frames of 0.02 s, so one call can cover just
    // under 12 s.
    void Pass(double seconds) {
        const double end = Clock::Time() + seconds;
        ASSERT_TRUE(FramesUntil([end] { return Clock::Time() >= end; }));
    }
    void EnterAgain() {
        PluginManager::TestState();
        Pass(0.1);
        PluginManager::EnterLobbyState();
        SetUp();
    }
    static LobbyWindow& Window() { return *Scenes::FindComponent<LobbyWindow>(); }
    static void Back() { PluginManager::Instance()->gameInitialization->viewManager->Quit(); }
};

}  // namespace Korrund
