#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Tovrenn.Match/model/MatchStates.h"
#include "Tovrenn.Runtime/app/states/ClearedSceneState.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "base/Signal.h"

namespace Korrund {

class MatchChatPresenter;
class MatchLoadingPresenter;
class MatchUnitsPresenter;
class NetworkInfoPresenter;
class QuestProgressPresenter;

// A match that the player takes part in or watches, from its loading screen to its result. The library may free the
// match model at any time: get it where it is needed, and never store it.
class MatchState : public PluginState {
public:
    MatchState();
    ~MatchState() override;

    void Begin() override;
    void Update(float seconds) override;
    void End() override;

protected:
    void FirstUpdate() override;

private:
    LoadUIOperation::Presenters GetPresenters();
    void OnLoaded();
    void UpdateState(EMatchState state);
    void PresentResult();
    void PlayMusicForMode(EMatchCombatState combatMode);

    LoadingCover cover_;
    Owned<MatchLoadingPresenter> loader_;
    Owned<QuestProgressPresenter> questProgressPresenter_;
    Owned<PresenterBase> matchPresenter_;  // presenter for a player or for a spectator
    Owned<PresenterBase> introPresenter_, replayPresenter_;
    Owned<MatchChatPresenter> chatPresenter_;
    Owned<MatchUnitsPresenter> unitsPresenter_;
    PopupSlot matchResultPresenter_;
    Owned<NetworkInfoPresenter> networkInfoPresenter_;
    Owned<LoadingOperation> musicLoadingOperation_;
    Ref<SceneObject> matchManager_;
    Subscriptions subscriptions_;
    std::string botName_;  // name of the last bot among the players
    bool shouldPresentResult_ = false;
};

// Leads from one match straight into the next.
class ReloadMatchState : public ClearedSceneState<PluginState> {
public:
    ReloadMatchState() : ClearedSceneState("ReloadMatch") {}

private:
    void UpdateCleared() override;
};

}  // namespace Korrund
