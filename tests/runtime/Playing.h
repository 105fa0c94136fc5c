#pragma once

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Camera.h"
#include "Engine/Screen.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"
#include "tests/Finger.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {

// Enters a match from the lobby, with passive bots, and a finger for the player's cards.
class Playing : public LobbyVisit {
protected:
    Playing() { Screen::SetSize(1080, 1920); }

    static void Arrange(const std::string& command) {
        EXPECT_TRUE(DllUtil::ExecDevConsoleCmd("match " + command)) << command;
    }
    // After this call, the simulated world's clock advances with the frames.
    void KeepPace() {
        pacing = Engine::BeforeDrawing().Connect([] { DllUtil::PassTime(Clock::DeltaTime()); });
    }
    void StartMatch(const std::string& type) {
        KeepPace();
        Arrange("start " + type + " heather");
        ASSERT_TRUE(Reach("match"));
    }
    // `missed`: commands that run while he is still loading.
    void Enter(const std::string& type, const std::vector<std::string>& missed = {}) {
        StartMatch(type);
        Arrange("rest");
        Arrange("skip 8");
        for (const std::string& command : missed) Arrange(command);
        ASSERT_TRUE(Opens<MatchWindow>());
        window = Shown<MatchWindow>();
        Pass(1.5);  // time for dealing the hand
    }
    void Hold(const std::string& cards, int energy) {
        Arrange("hand " + cards);
        Pass(0.6);
        Arrange("energy " + std::to_string(energy));
        Pass(0.1);
    }

    static Vec2 OnScreen(Vec2 ground) {
        const Vec3 point = Corvane::Camera::Main()->WorldToScreenPoint({ground.x, 0, ground.y});
        return {point.x, point.y};
    }
    // Drags a card without releasing the finger.
    void Drag(int slot, Vec2 ground) {
        const Vec2 card = Utilities::GetScreenPosition(window->GetCardSlot(slot)->Object());
        finger.Press(card);
        for (const float part : {0.3f, 0.9f, 1.0f}) finger.Move(card + (OnScreen(ground) - card) * part);
    }
    void Drop(int slot, Vec2 ground) {
        Drag(slot, ground);
        finger.Release(OnScreen(ground));
    }

    Ref<MatchWindow> window;
    Finger finger;
    Subscription pacing;  // the match follows the game's clock, which stands still during loading
};

}  // namespace Korrund
