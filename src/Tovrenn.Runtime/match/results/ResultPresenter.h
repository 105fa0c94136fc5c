#pragma once

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.Runtime/match/results/MatchOutcome.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class MatchEventTeamResultWindow;

// The players of a match, by team, as the result screens show them.
class ResultTeams {
public:
    ResultTeams(const MatchResultData& result, const PlayerPictures& pictures, bool showMasteryLevel,
                std::string_view botName = {});

    std::span<const MatchPlayerDisplay> Of(std::uint32_t teamId) const { return teams_[teamId != 0]; }
    const MatchPlayerDisplay* FirstOf(std::uint32_t teamId) const;  // null for a team without players
    void ShowOn(MatchEventTeamResultWindow& window, const MatchOutcome& outcome) const;

private:
    std::array<std::vector<MatchPlayerDisplay>, 2> teams_;
};

// Base of the presenters for ResultWindows. It starts the camera's outro, lowers the sounds, and returns to the lobby
// at the end.
template <class Window>
class ResultPresenter : public ScreenPresenter<Window> {
protected:
    ResultPresenter(const ScreenContext& context, MatchResultData result, const std::string& sceneNameOverride = {})
        : ScreenPresenter<Window>(context, sceneNameOverride), model(std::move(result)), outcome(model) {
        for (const auto& loading : pictures.Load()) this->AddDependantOperation(loading);
    }

    void OnViewOpened() override {
        if (GameCamera* camera = GameCamera::Instance()) camera->PlayOutro();
        ApplySnapshot("ResultScreen", 1);
        this->untilClosed += this->view->onExit.Connect([this] {
            this->view->Block();
            PluginManager::GoToLobbyClean();
        });
    }
    void OnViewClosed() override { ApplySnapshot("Default", 0.5f); }

    const MatchResultData model;
    const MatchOutcome outcome;
    PlayerPictures pictures;

private:
    static void ApplySnapshot(const std::string& name, float seconds) {
        if (auto* sounds = SoundManager::Instance()) sounds->ApplySnapshot(name, seconds);
    }
};

}  // namespace Korrund
