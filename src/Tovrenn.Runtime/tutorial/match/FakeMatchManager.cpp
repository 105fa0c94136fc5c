// The match from start to end: initialisation, states and scenarios. The actions during the match are in
// FakeMatchPlay.cpp.
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/AssetDependenciesResolver.h"
#include "Tovrenn.Content/AssetDependency.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/arena/field/ArenaLayout.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/PlacementTable.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/LoadMatchDataOperation.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchPresenter.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchScreens.h"
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {

namespace {

// A frame of one second counts as 0.04 seconds, so a stall can't make the match jump. The result
// is then multiplied by matchSpeed, which therefore also shortens or stretches previewPause.
constexpr float longestStep = 0.04f, previewPause = 2;  // seconds

// True when there is a game that doesn't come from a running FakeMatch. InitMatch then leaves it
// alone and creates none of its own.
bool IsMatchOnScreenOnline() {
    return MatchGame::Instance() && !(FakeMatch::Instance() && FakeMatch::Instance()->HasGame());
}

// The result keeps the order of the scene's roots, and so decides the order in which the scenarios
// are played.
template <class T>
std::vector<Ref<T>> ActiveIn(const Scene& scene) {
    std::vector<Ref<T>> active;
    for (const auto& root : scene.Roots())
        for (T* found : root->GetAllInChildren<T>())
            if (found->Object().IsActive()) active.push_back(found);
    return active;
}

}  // namespace

FakeMatchManager::FakeMatchManager() = default;
FakeMatchManager::~FakeMatchManager() {
    if (hasStarted_) LOG("FakeMatchManager destroyed");
}

// --- initialisation

void FakeMatchManager::Started() {
    // Without the application nothing else has prepared the static data here, and LoadData() needs
    // it for the cards.
    if (!PluginManager::Instance()) StaticDataManager::EnsureEditorInit();
    hasStarted_ = true;
    InitMatch();
    LoadData();
}

// Loads the formations of groups and the placement rules of the deck's cards.
void FakeMatchManager::LoadData() {
    std::vector<std::shared_ptr<LoadingOperation>> loads{
        ContentInstancier::GetObject<PlacementTable>("content/placement", [](const auto& table) {
            // A table that is missing or empty leaves the current formations unchanged.
            if (table && !table->datas.empty()) FakeMatch::PlacementPositions = table->Formations();
        })};
    for (const EntityId card : playerDeck)
        if (auto loading = LoadMatchDataOperation::LoadPlacementType(card)) loads.push_back(std::move(loading));
    // Loads the hero in advance, because otherwise the effect of his badge couldn't be loaded in time.
    if (IsSet(OverrideHeroId)) {
        const auto ofHero = AssetDependenciesResolver::GetMatchObjAssetDepedencies(OverrideHeroId, 1);
        std::ranges::move(ContentInstancier::PreloadAssets(ofHero), std::back_inserter(loads));
    }
    // The loads form a single stage. FinishStartUp() waits until it is done.
    dataOperation_ = std::make_shared<CompoundLoader>(CompoundLoader::Stages{std::move(loads)});
    dataOperation_->Run();
}

// Update() calls this again in each frame until both the view manager and the data are there;
// until then the state stays at Initialization.
void FakeMatchManager::FinishStartUp() {
    const PluginManager* application = PluginManager::Instance();
    if (!ViewManager && application && application->gameInitialization)
        ViewManager = application->gameInitialization->viewManager.get();
    if (!ViewManager || !dataOperation_->Done()) return;
    dataOperation_ = nullptr;
    if (playableMatch) deck_ = FakeDeck(playerDeck);
    // Must come before LoadNextScenario(), because it switches the triggers off and sets the index
    // that the next call advances.
    LoadScenarios();
    initialized_ = true;
    LoadNextScenario();
}

// --- match

void FakeMatchManager::InitMatch() {
    if (IsMatchOnScreenOnline()) return;
    commandPoints_ = startingCommandPts;
    match_ = std::make_unique<FakeMatch>(playableMatch, false, false, pathFinding);
    // If no map is found, the match keeps the grid it was constructed with.
    if (const std::optional<MatchMap> map = ArenaLayout::FindMap(worldGrid))
        match_->worldGrid = std::make_shared<WorldGrid>(*map);
    matchEnds_ = match_->Game().onEnd.Connect([this] { EndMatch(); });
    MatchManager::Follow(match_->Game());
    ContentPools::SetMatchScene(&Object().OwnScene());
}

// Releases what refers to the match before the match itself is destroyed. Without a match it
// returns at once, so repeated calls do no harm.
void FakeMatchManager::EndMatch() {
    if (!match_) return;
    // Ended first, so that the game's onEnd can't call this method again while the match is being
    // taken down.
    matchEnds_.End();
    StopActions();
    result_.Dispose();
    presenter_ = nullptr;
    // A trigger may have been destroyed together with its scene object, hence the check.
    for (const auto& trigger : sceneTriggers_)
        if (trigger) trigger->Object().SetActive(false);
    triggers_.clear();
    controlledEntity_ = defeatTarget_ = winTarget_ = nullptr;
    areaTargets_.clear();
    cameraTargets_.clear();
    match_.reset();
    ContentPools::SetMatchScene(nullptr);
    OnMatchEnded();
}

void FakeMatchManager::StopActions() {
    // The list is emptied before the first Stop(), so a nested call finds no action to stop twice.
    for (RoutineHandle& action : std::exchange(actions_, {})) action.Stop();
    dialog_.Dispose();
    running_ = true;  // the action that may have paused the match has been stopped
}

void FakeMatchManager::Reload() {
    EndMatch();
    InitMatch();
    // InitMatch() creates nothing while an online match exists. Update() tries again once that one
    // is gone.
    if (!match_) return;
    if (playableMatch) deck_ = FakeDeck(playerDeck);
    deckChanged_ = true;
    // EndMatch() has already dropped the presenter, so leaving Running here doesn't stop it again.
    // A listener may end the match during the switch, which is why match_ is checked once more
    // below.
    SwitchState(EFakeMatchState::Initialization);
    if (initialized_ && match_) LoadNextScenario();
}

void FakeMatchManager::Enabled() {
    // On the first activation Started() does the set-up, so only later ones reload.
    if (hasStarted_) Reload();
}

void FakeMatchManager::Disabled() {
    EndMatch();
}

void FakeMatchManager::Update() {
    if (!match_ && !MatchGame::Instance()) Reload();
    if (match_ && !initialized_) FinishStartUp();
    if (!match_) return;
    // The exchange comes first in the condition, so the flag is cleared even when there is no
    // window to refresh.
    if (FakeMatchPresenter* window = WindowPresenter(); std::exchange(deckChanged_, false) && window)
        window->RefreshDeck();
    // In a pause the logic still ticks, but with zero time: command points, triggers and the
    // result timer stand still, while the camera target is updated below.
    if (running_)
        UpdateState(std::min(Clock::DeltaTime(), longestStep) * matchSpeed);
    else
        match_->Game().OnTickLogic(0);
    UpdateCameraTarget();
}

// --- states

void FakeMatchManager::End(bool won) {
    // Set before the switch, because SwitchState() calls the listeners at once.
    hasWon_ = won;
    SwitchState(EFakeMatchState::Result);
}

void FakeMatchManager::SwitchState(EFakeMatchState state) {
    // The state changes before the listeners are called, so they already see the new one. A switch
    // to the current state does nothing.
    const EFakeMatchState before = std::exchange(state_, state);
    if (before == state) return;
    onStateChanged(state);
    if (!match_ || state_ != state) return;  // a listener has ended or reloaded the match

    // The actions stop before the presenter whose windows they use. The presenter itself is kept
    // until EndMatch().
    if (before == EFakeMatchState::Running && presenter_) {
        StopActions();
        presenter_->Stop();
        match_->StopAllUnits();
    }
    if (state == EFakeMatchState::Running) {
        presenter_ = std::dynamic_pointer_cast<PresenterBase>(CreateMatchPresenter());
        presenter_->Present();
    }
    if (state == EFakeMatchState::Result) BeginResult();
    // Reload() switches on to Initialization, so this state lasts only for the call, unless no
    // match could be created.
    if (state == EFakeMatchState::Reload) Reload();
}

std::shared_ptr<IFakeMatchPresenter> FakeMatchManager::CreateMatchPresenter() {
    if (playableMatch) return std::make_shared<FakeMatchPresenter>(*this);
    return std::make_shared<FakeMatchUnitsPresenter>(*this);
}

// Null in a preview, where the presenter is of the other type, and while there is no presenter.
FakeMatchPresenter* FakeMatchManager::WindowPresenter() const {
    return dynamic_cast<FakeMatchPresenter*>(presenter_.Get());
}

void FakeMatchManager::BeginResult() {
    // A preview restarts by itself after the pause. A playable match has no timer until the result
    // window closes; that sets it to 0, and the next step makes it negative and so starts the
    // reload.
    reloadTimer_ = playableMatch ? std::nullopt : std::optional(previewPause);
    if (!playableMatch) return;
    if (GameCamera* camera = GameCamera::Instance()) camera->PlayOutro();
    result_.Show(std::make_shared<FakeMatchResultPresenter>(*ViewManager, GetMatchResult(), rewardAssetId),
                 [this] { reloadTimer_ = 0; });
}

// Makes at most one switch per call, so a match that becomes initialized is first updated in a
// later frame.
void FakeMatchManager::UpdateState(float seconds) {
    if (state_ == EFakeMatchState::Initialization && initialized_)
        SwitchState(EFakeMatchState::Running);
    else if (state_ == EFakeMatchState::Running && presenter_->Done())  // actions need their windows
        UpdateRunning(seconds);
    else if (state_ == EFakeMatchState::Result && reloadTimer_ && (*reloadTimer_ -= seconds) < 0)
        SwitchState(EFakeMatchState::Reload);
}

void FakeMatchManager::UpdateRunning(float seconds) {
    match_->Update(seconds);
    // With 3 points and 0.5 per second, a step of 0.04 seconds gives 3.02. The clamp stops the
    // growth at MostCommandPoints.
    commandPoints_ = std::clamp(commandPoints_ + commandPtsPerSec * seconds, 0.0f, MostCommandPoints);
    dynamic_cast<IFakeMatchPresenter&>(*presenter_).OnUpdate();
    ExecuteTriggers();
    // The presenter or a trigger may have ended the fight just now; the result must not be decided
    // a second time.
    if (!IsFighting()) return;

    // Checked before the win target, so if both die in the same step, the match is lost.
    if (defeatTarget_ && defeatTarget_->IsDead()) return Lose();
    if (winTarget_ && winTarget_->IsDead()) return Win();
    if (!IsScenarioCompleted()) return;
    // The match is won when the empty team has no human player, and lost when it has one. If both
    // teams are empty, team 0 decides.
    for (const std::uint32_t team : {0u, 1u})
        if (match_->GetTeamEntityCount(team) == 0)
            return End(std::ranges::none_of(match_->Game().GetTeam(team),
                                            [](const MatchPlayer* player) { return player->data.isHuman; }));
}

// --- scenarios

void FakeMatchManager::LoadScenarios() {
    // Only objects that are active now are collected; the triggers are then switched off until a
    // scenario, or the lack of one, calls for them.
    scenarios_ = ActiveIn<Scenario>(Object().OwnScene());
    sceneTriggers_ = ActiveIn<ComponentTrigger>(Object().OwnScene());
    // The first LoadNextScenario() adds one and so starts with scenario 0.
    scenarioIndex_ = -1;
    for (const auto& scenario : scenarios_) scenario->Unload();
    for (const auto& trigger : sceneTriggers_) {
        trigger->Object().SetActive(false);
        trigger->manager = this;
    }
}

// All triggers are inactive at this point, so the activated ones start with a fresh state.
void FakeMatchManager::LoadNextScenario() {
    // A scene without scenarios uses its triggers directly, all at the same time.
    if (scenarios_.empty()) {
        for (const auto& trigger : sceneTriggers_) trigger->Object().SetActive(true);
        return;
    }
    // Three scenarios are played as 0, 1, 2 and then 0 again, one for each reload.
    scenarioIndex_ = (scenarioIndex_ + 1) % static_cast<int>(scenarios_.size());
    Scenario& scenario = *scenarios_[static_cast<std::size_t>(scenarioIndex_)];
    scenario.Load();
    currentScenarioId_ = scenario.assetId;
    onScenarioLoaded(currentScenarioId_);
}

void FakeMatchManager::RegisterTrigger(IFakeMatchTrigger& trigger) {
    triggers_.push_back(&trigger);
    LOG(TypeName(typeid(trigger)) + " Registered");
}

void FakeMatchManager::UnregisterTrigger(IFakeMatchTrigger& trigger) {
    const auto found = std::ranges::find(triggers_, &trigger, &Ref<IFakeMatchTrigger>::Get);
    // A trigger that isn't in the list is ignored, for instance after EndMatch() has cleared it.
    if (found == triggers_.end()) return;
    triggers_.erase(found);
    LOG(TypeName(typeid(trigger)) + " Unregistered");
}

// Evaluates the newest trigger first. Triggers that are registered during this step wait for the next one.
void FakeMatchManager::ExecuteTriggers() {
    // Works on a copy, because evaluating a trigger may change triggers_. The check below skips
    // those removed in the meantime and ends the evaluation once the fight is over.
    evaluated_.assign(triggers_.rbegin(), triggers_.rend());
    for (const auto& trigger : evaluated_)
        if (IsFighting() && std::ranges::count(triggers_, trigger)) trigger->Evaluate(*this);
}

void FakeMatchManager::RunAction(IFakeMatchAction& action, Routine routine) {
    // Finished routines are dropped here, so the list doesn't grow during a long match.
    std::erase_if(actions_, [](const RoutineHandle& one) { return !one.Running(); });
    // The condition turns false when the action is destroyed, so the routine doesn't outlive the
    // object it works on.
    RoutineHandle started = Routines::Start(
        *this, std::move(routine), [acting = Ref<IFakeMatchAction>(&action)] { return static_cast<bool>(acting); });
    // If the first step ended the fight, StopActions() ran before this handle was in the list and
    // couldn't stop it.
    if (IsFighting())
        actions_.push_back(std::move(started));
    else
        started.Stop();  // the routine's first step has ended the fight
}

// The dialog belongs to the running actions: StopActions() disposes it together with them. The
// player's name is passed as a value for the texts.
void FakeMatchManager::ShowDialog(std::vector<DialogStep> steps, std::function<void()> ended) {
    dialog_.Show(
        std::make_shared<FakeMatchDialogPresenter>(*ViewManager, std::move(steps), std::vector<Value>{PlayerName()}),
        std::move(ended));
}

// Binds the scene's values to the fields by name. The deck needs a function, because only the ids
// of the card list are kept.
ELEMENT(FakeMatchManager)
    .Value("playerDeck", [](FakeMatchManager& manager, const CardList& cards) { manager.playerDeck = cards.ids; })
    .Value("commandPtsPerSec", &FakeMatchManager::commandPtsPerSec)
    .Value("startingCommandPts", &FakeMatchManager::startingCommandPts)
    .Value("matchSpeed", &FakeMatchManager::matchSpeed)
    .Value("playableMatch", &FakeMatchManager::playableMatch)
    .Value("pathFinding", &FakeMatchManager::pathFinding)
    .Value("controlScheme", &FakeMatchManager::controlScheme)
    .Value("heroControlScheme", &FakeMatchManager::heroControlScheme)
    .Value("worldGrid", &FakeMatchManager::worldGrid)
    .Value("rewardAssetId", &FakeMatchManager::rewardAssetId);

}  // namespace Korrund
