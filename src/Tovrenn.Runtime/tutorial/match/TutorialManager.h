#pragma once

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"

namespace Corvane {
class SimpleGridArea;
}

namespace Korrund {

class TutorialMatchPresenter;

// The manager of a training, with the hints that its guided steps need. Each of the scenes training00 to training02 has
// one, and starts by itself once it is loaded:
//
//     loading = loader.LoadSceneAsync(TutorialManager::ScenePath(n), TutorialManager::SceneName(n), true, 2);
//     …
//     TutorialManager* manager = TutorialManager::In(*loading->Result());
//     watching = manager->onStateChanged.Connect([&](EFakeMatchState state) {
//         if (state == EFakeMatchState::Result && manager->HasWon()) …  // the result is about to open
//         if (state == EFakeMatchState::Reload) …                       // it was closed: `loading` may be disposed
//         here
//     });
//
// SetEnabled(false) holds the training back, at any time; SetEnabled(true) starts it over without passing Reload.
class TutorialManager : public FakeMatchManager {
public:
    int ftueStep = 0;  // which training it is, from 0

    static std::string SceneName(std::uint32_t training) { return "training0" + std::to_string(training); }
    static std::string ScenePath(std::uint32_t training) { return "scenes/training/" + SceneName(training); }
    static TutorialManager* In(const Corvane::Scene& scene);   // null when it has none
    static RewardData GetTrainingReward(std::uint32_t index);  // an empty slot beyond the last training

    std::string PlayerName() const override;
    CardPlay OnPlayCard(int slot, Corvane::Vec3 worldPos) override;
    int GetDeckCardIndex(EntityId cardId) const;  // its slot; -1 when it isn't in the hand

    // Only that card can be played, and it goes there. `callback` is called before it is tried.
    void ShowDropCardAtPos(EntityId cardId, Corvane::Vec3 worldPos, std::function<void()> callback);
    void ShowPointAtUnit(const MatchEntity& unit);
    void ShowPointAtPosition(Corvane::Vec3 worldPos);
    void HidePointing();

    void SetPlayableArea(Corvane::SimpleGridArea* area);  // the hero can be sent nowhere else
    void ClearPlayArea() { SetPlayableArea(nullptr); }
    void SetFog(Corvane::Vec3 worldPosition);  // over all that lies further up the screen
    void ClearFog();
    MESSAGES(HidePointing, ClearPlayArea, ClearFog)

private:
    struct GuidedDrop {
        Corvane::Vec3 worldPos;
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
