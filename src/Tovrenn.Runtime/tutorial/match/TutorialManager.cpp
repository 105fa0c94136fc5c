/*
 * Turns the requests of a training's guided steps into hints on its presenter, and adapts the
 * match to the step with its reward, card level and player name. Hints pass through
 * tutorialPresenter() and are dropped while there is none. guidedDrop_ links ShowDropCardAtPos to
 * the next OnPlayCard, and the end of the match clears it.
 */
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Camera.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchPresenter.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/TutorialRoad.h"

namespace Korrund {

TutorialManager* TutorialManager::In(const Scene& scene) {
    return scene.FindComponent<TutorialManager>();
}

RewardData TutorialManager::GetTrainingReward(std::uint32_t index) {
    // This index takes its reward from the static data instead of the table of chests. An index
    // past the table's end gives entity 0.
    if (index == 2) return {.entity = StaticDataManager::GetInitialTransaction()->startReward};
    return {.entity = index < std::size(TutorialRoad::Chests) ? TutorialRoad::Chests[index] : 0};
}

std::string TutorialManager::PlayerName() const {
    const ISession* session = PluginManager::Instance() ? PluginManager::Instance()->CurrentSession() : nullptr;
    // A missing session and a player without a name are treated alike: both lead to the localised
    // default.
    const std::string name = session ? session->playerDoc().name : "";
    return name.empty() ? Localisation::GetLocaleText("gui", "tutorial_player_name") : name;
}

// The player has upgraded this card in the first visit of the lobby.
int TutorialManager::GetCardLevel(EntityId staticId) const {
    return staticId == TutorialRoad::UpgradedCard && ftueStep > 0 ? 1 : 0;
}

std::shared_ptr<IFakeMatchPresenter> TutorialManager::CreateMatchPresenter() {
    const EntityId chest = GetTrainingReward(static_cast<std::uint32_t>(ftueStep)).entity;
    const auto* item = StaticDataManager::GetEntityComponent<GItem>(chest);
    // Stored before the presenter is created. A reward without an item leaves the id empty.
    rewardAssetId = item ? item->assetId : "";
    return std::make_shared<TutorialMatchPresenter>(*this);
}

TutorialMatchPresenter* TutorialManager::tutorialPresenter() const {
    // Gives null both when no window is presented and when its presenter is of another type, so
    // callers need only one check.
    return dynamic_cast<TutorialMatchPresenter*>(WindowPresenter());
}

void TutorialManager::OnInterativityChanged(bool interactable) {
    FakeMatchManager::OnInterativityChanged(interactable);
    if (auto* presenter = tutorialPresenter()) presenter->ftuePresenter->SetCinematic(!interactable);
}

// --- hints

int TutorialManager::GetDeckCardIndex(EntityId cardId) const {
    // Slots can be empty, hence the test of `card` before its id is read. A card in the third slot
    // gives 2.
    const auto found = std::ranges::find_if(Deck(), [=](const auto& card) { return card && card->staticId == cardId; });
    return found == Deck().end() ? -1 : static_cast<int>(found - Deck().begin());
}

void TutorialManager::ShowDropCardAtPos(EntityId cardId, Vec3 worldPos, std::function<void()> callback) {
    const int slot = GetDeckCardIndex(cardId);
    // Nothing is stored for a card that isn't in the hand: the callback won't be called, and an
    // earlier guided drop stays in force.
    if (slot < 0) return;
    if (auto* presenter = tutorialPresenter()) presenter->ShowDropCardAtPos(slot, worldPos);
    guidedDrop_ = GuidedDrop{worldPos, std::move(callback)};
}

CardPlay TutorialManager::OnPlayCard(int slot, Vec3 worldPos) {
    // Empties guidedDrop_ before the callback runs, so the callback can already ask for the next
    // guided drop without losing it here.
    if (const std::optional<GuidedDrop> drop = std::exchange(guidedDrop_, std::nullopt)) {
        if (auto* presenter = tutorialPresenter()) presenter->HideDropCard();
        // The card lands at the guided place, wherever the player let go of it.
        worldPos = drop->worldPos;
        if (drop->onCardPlayed) drop->onCardPlayed();
    }
    return FakeMatchManager::OnPlayCard(slot, worldPos);
}

void TutorialManager::ShowPointAtUnit(const MatchEntity& unit) {
    ShowPointAtPosition(unit.worldPos());
}

void TutorialManager::ShowPointAtPosition(Vec3 worldPos) {
    if (auto* presenter = tutorialPresenter()) presenter->ftuePresenter->ShowPointAt(worldPos);
}

void TutorialManager::HidePointing() {
    if (auto* presenter = tutorialPresenter()) presenter->ftuePresenter->HidePointing();
}

void TutorialManager::SetPlayableArea(SimpleGridArea* area) {
    if (auto* presenter = tutorialPresenter()) presenter->SetPlayableArea(area);
}

void TutorialManager::SetFog(Vec3 worldPosition) {
    // The position is projected once, so the fog keeps its height on the screen when the camera
    // moves later.
    if (auto* presenter = tutorialPresenter(); presenter && Camera::Main())
        presenter->ftuePresenter->SetFogTo(Camera::Main()->WorldToScreenPoint(worldPosition).y);
}

void TutorialManager::ClearFog() {
    if (auto* presenter = tutorialPresenter()) presenter->ftuePresenter->SetFogTo(static_cast<float>(Screen::Height()));
}

ELEMENT(TutorialManager).Like("FakeMatchManager").Value("ftueStep", &TutorialManager::ftueStep);

}  // namespace Korrund
