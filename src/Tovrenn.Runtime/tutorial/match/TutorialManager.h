#pragma once

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"

namespace Corvane {
class SimpleGridArea;
}

namespace Korrund {

class TutorialMatchPresenter;

// The manager of a training, with the hints for its guided steps. Each of the scenes training00 to training02 contains
// one, which starts automatically when the scene is loaded:
//
//     loading = loader.LoadSceneAsync(TutorialManager::ScenePath(n), TutorialManager::SceneName(n), true, 2);
//     …
//     TutorialManager* manager = TutorialManager::In(*loading->Result());
//     watching = manager->onStateChanged.Connect([&](EFakeMatchState state) {
//         if (state == EFakeMatchState::Result && manager->HasWon()) …  // the result is about to open
//         if (state == EFakeMatchState::Reload) …                       // result closed: `loading` may be disposed
//     });
//
// SetEnabled(false) stops the training at any time; SetEnabled(true) restarts it without entering Reload.
class TutorialManager : public FakeMatchManager {
public:
    int ftueStep = 0;  // index of the training, from 0

    static std::string SceneName(std::uint32_t training) { return "training0" + std::to_string(training); }
    static std::string ScenePath(std::uint32_t training) { return "scenes/training/" + SceneName(training); }
    static TutorialManager* In(const Scene& scene);            // null when the scene has none
    static RewardData GetTrainingReward(std::uint32_t index);  // after the last training: an empty slot

    std::string PlayerName() const override;
    CardPlay OnPlayCard(int slot, Vec3 worldPos) override;
    int GetDeckCardIndex(EntityId cardId) const;  // slot of the card; -1 when it isn't in the hand

    // Allows only this card at this place. `callback` is called just before the card is played.
    void ShowDropCardAtPos(EntityId cardId, Vec3 worldPos, std::function<void()> callback);
    void ShowPointAtUnit(const MatchEntity& unit);
    void ShowPointAtPosition(Vec3 worldPos);
    void HidePointing();

    void SetPlayableArea(SimpleGridArea* area);  // the hero can only be sent into this area
    void ClearPlayArea() { SetPlayableArea(nullptr); }
    void SetFog(Vec3 worldPosition);  // covers everything further up the screen
    void ClearFog();
    MESSAGES(HidePointing, ClearPlayArea, ClearFog)

private:
    struct GuidedDrop {
        Vec3 worldPos;
        std::function<void()> onCardPlayed;
    };

    std::shared_ptr<IFakeMatchPresenter> CreateMatchPresenter() override;
    void OnInterativityChanged(bool interactable) override;
    int GetCardLevel(EntityId staticId) const override;
    void OnMatchEnded() override { guidedDrop_.reset(); }
    TutorialMatchPresenter* tutorialPresenter() const;

    std::optional<GuidedDrop> guidedDrop_;
};

}  // namespace Korrund
