#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Engine/Routine.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"
#include "Tovrenn.Runtime/tutorial/match/FakeDeck.h"
#include "Tovrenn.Runtime/tutorial/scenario/Scenario.h"
#include "Tovrenn.Runtime/ui/MatchPreview.h"

namespace Korrund {

class FakeMatch;
class FakeMatchPresenter;
class IFakeMatchPresenter;
struct DialogStep;

// Initialization → Running → Result → Reload, then again from the start with the next scenario.
ENUM(EFakeMatchState, Initialization, Running, Result, Reload)

struct FakeMatchResult {
    std::string playerName, opponantName;
    EntityId playerHero = NoEntity, opponantHero = NoEntity;  // ids of cards
    int playerScore = 0, opponantScore = 0;
    bool won = false, heroFell = false;  // that of the loser
};

// Runs a match without the servers, following the scenarios of its scene, and shows it with the normal match windows.
// The opponent's cards are played only by the scenario. Points of the field are (x, z) in world coordinates.
//
// While this component is disabled, there is no match: running actions are stopped and the windows are closed. Enabling
// it again reloads the match. Only one match can be shown at a time. If another match starts, this one stops until the
// other has ended.
class FakeMatchManager : public PreviewMatch {
public:
    static constexpr float MostCommandPoints = 10;

    FakeMatchManager();
    ~FakeMatchManager() override;

    // --- set in the scene
    std::vector<EntityId> playerDeck;  // in the order of drawing
    float commandPtsPerSec = 1, startingCommandPts = 5, matchSpeed = 1;
    bool playableMatch = true;  // false: a preview that runs without the player
    bool pathFinding = false;
    EControlScheme controlScheme = EControlScheme::dragAndDrop;
    EHeroControlScheme heroControlScheme = EHeroControlScheme::tap;
    std::string worldGrid;      // the arena whose map defines where units can walk; empty: everywhere
    std::string rewardAssetId;  // asset id of the chest on the result screen

    // --- set by the code that loads the scene
    IViewManager* ViewManager = nullptr;  // default: the application's. The match doesn't start without one
    Signal<const std::string&> onTooltip;
    // Sent before the old state ends and the new one begins. A listener may unload the scene.
    Signal<EFakeMatchState> onStateChanged;
    Signal<> onControlledEntityChanged;

    EFakeMatchState State() const { return state_; }
    bool Initialized() const { return initialized_; }
    bool HasWon() const { return hasWon_; }  // result of the last match
    const std::string& CurrentScenarioId() const override { return currentScenarioId_; }
    FakeMatchResult GetMatchResult() const;
    virtual std::string PlayerName() const;
    virtual std::string OpponantName() const;

    // --- for triggers and actions
    FakeMatch* Match() const { return match_.get(); }  // null while the component is disabled
    bool IsFighting() const { return match_ && state_ == EFakeMatchState::Running; }  // also while paused
    bool IsRunning() const { return running_; }
    void Pause() { running_ = false; }
    void Resume() { running_ = true; }
    void Win() { End(true); }
    void Lose() { End(false); }

    bool ControlEnabled = false;  // taps on the field move the hero in a training
    bool ShowCards() const { return showCards_; }
    void SetShowCards(bool shown);
    bool Interactive() const { return interactive_; }
    void SetInteractive(bool interactive);
    void Say(MatchEntity* entity, const std::string& sentence);
    void ShowTooltip(const std::string& id) { onTooltip(id); }

    // Both are stopped at the end of the fight, without calling back.
    void RunAction(IFakeMatchAction& action, Routine routine);
    void ShowDialog(std::vector<DialogStep> steps, std::function<void()> ended);

    void PlayCard(EntityId cardId, Vec2 pos, bool enemy, bool seek);
    MatchEntity* CreateAndSpawnUnit(EntityId index, Vec2 spawnPos, bool enemy, int rarity, std::uint32_t level);
    MatchEntity* GetClosestTargetableEnemy(Vec2 pos) const;

    MatchEntity* ControlledEntity() const { return controlledEntity_; }
    MatchEntity* WinTarget() const { return winTarget_; }
    MatchEntity* DefeatTarget() const { return defeatTarget_; }
    void SetControlledEntity(MatchEntity& entity);
    void SetVictoryTarget(MatchEntity& entity);
    void SetDefeatTarget(MatchEntity& entity);
    void SetAreaTarget(AreaType area, MatchEntity& guard) { areaTargets_[area] = &guard; }  // closed while he lives
    void SetCameraTarget(std::vector<MatchEntity*> entities) { cameraTargets_ = std::move(entities); }

    void RegisterTrigger(IFakeMatchTrigger& trigger);
    void UnregisterTrigger(IFakeMatchTrigger& trigger);
    bool IsScenarioCompleted() const { return triggers_.empty(); }

    // --- for the match window
    float CommandPoints() const { return commandPoints_; }
    const MatchManager::Hand& Deck() const { return deck_.Hand(); }
    virtual CardPlay OnPlayCard(int slot, Vec3 worldPos);
    CardPlay OnAutoPlaceCard(int slot);
    void ConfigureGridForCard(GameGrid& gameGrid, int slotIndex) const;

    void Started();
    void Enabled();
    void Update();
    void Disabled();

protected:
    virtual std::shared_ptr<IFakeMatchPresenter> CreateMatchPresenter();
    virtual void OnInterativityChanged(bool interactable);
    virtual int GetCardLevel(EntityId) const { return -1; }  // -1: the default level of the card's rarity
    virtual void OnMatchEnded() {}
    FakeMatchPresenter* WindowPresenter() const;  // null in a preview, and while no match is shown

private:
    void LoadData();
    void FinishStartUp();
    void InitMatch();
    void EndMatch();
    void StopActions();
    void Reload();
    void End(bool won);
    void SwitchState(EFakeMatchState state);
    void BeginResult();
    void UpdateState(float seconds);
    void UpdateRunning(float seconds);
    void UpdateCameraTarget();
    void LoadScenarios();
    void LoadNextScenario();
    void ExecuteTriggers();

    std::unique_ptr<FakeMatch> match_;
    Subscription matchEnds_;
    MatchEntity *controlledEntity_ = nullptr, *defeatTarget_ = nullptr, *winTarget_ = nullptr;  // owned by the match
    std::map<AreaType, MatchEntity*> areaTargets_;
    std::vector<MatchEntity*> cameraTargets_;  // waiting to be passed to the camera
    FakeDeck deck_;
    float commandPoints_ = 0;

    std::vector<Ref<Scenario>> scenarios_;
    int scenarioIndex_ = -1;
    std::string currentScenarioId_;
    std::vector<Ref<ComponentTrigger>> sceneTriggers_;
    std::vector<Ref<IFakeMatchTrigger>> triggers_, evaluated_;  // registered; copy for a step
    std::vector<RoutineHandle> actions_;

    Owned<LoadingOperation> dataOperation_;
    Owned<PresenterBase> presenter_;
    PopupSlot dialog_, result_;

    EFakeMatchState state_ = EFakeMatchState::Initialization;
    std::optional<float> reloadTimer_;  // seconds
    bool hasStarted_ = false, initialized_ = false, hasWon_ = false, running_ = true, deckChanged_ = true;
    bool showCards_ = false, interactive_ = true;
};

}  // namespace Korrund
