#pragma once

#include <optional>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

class LocalSession;
class RestoreFlow;
class TutorialManager;

// Where new players start, without an account: three trainings with two visits of a lobby between them. It resumes at
// the last step and ends at the login.
class TutorialState : public PluginState {
public:
    TutorialState();
    ~TutorialState() override;

    void Begin() override;
    void End() override;

private:
    LocalSession& Session() const;
    void LoadTutorialState();
    void LoadTraining(std::uint32_t trainingStep);
    void LoadLobby(std::uint32_t lobbyFtueStep);
    void Load(std::shared_ptr<PresenterBase> loader, const char* music, std::function<void()> loaded = {});
    void Progress(std::optional<std::uint32_t> wonTraining);

    void OnMatchLoaded(TutorialManager& manager, std::uint32_t trainingStep);
    void AskToSkip();
    void OnSocialIdentityResolved();
    void HoldOrResumeTraining();

    LoadingCover cover_;
    Owned<PresenterBase> loader_;  // of the training or lobby visit; disposed with it
    Owned<LoadingOperation> music_;
    Ref<TutorialManager> tutorialManager_;
    Subscription matchStates_, identities_;
    PopupSlot question_;
    Owned<RestoreFlow> restoreFlow_;
    bool isAsking_ = false, isRestoring_ = false;
};

}  // namespace Korrund
