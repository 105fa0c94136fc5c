/*
 * Connects the match window with the running match: signals of the match update the view, and
 * plays, placements and taps go back to MatchManager. Setup prepares the window, then OnViewOpened
 * fills it, subscribes to changes and, outside a replay, accepts input. hero_ and teammate_ exist
 * only while the match is on; LetGo drops them when it ends, and when the view closes or the
 * presenter is disposed of. Plays are answered with a CardPlay that says whether the card was
 * played, should wait or is refused.
 */
#include "Tovrenn.Runtime/match/hud/MatchPresenter.h"

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

const MatchCardData* CardInHand(int slot) {
    const MatchManager::Hand& hand = MatchManager::CardsData();
    // A negative slot becomes a huge index, so the one comparison below rejects it as well.
    const auto index = static_cast<std::size_t>(slot);
    return index < hand.size() && hand[index] ? &*hand[index] : nullptr;
}

}  // namespace

MatchPresenter::MatchPresenter(const ScreenContext& context) : ScreenPresenter(context) {
    for (const auto& loading : pictures_.Load()) AddDependantOperation(loading);
}

void MatchPresenter::Setup() {
    // Null without a match; the window then shows neither cards nor the quit button.
    const MatchGame* match = MatchGame::Instance();
    view->ShowDanger(false);
    view->SetControlScheme(Session().prefsManager()->ControlScheme());
    view->SetHeroControlScheme(EHeroControlScheme::tap);
    view->ShowQuit(match && match->Data.type == "Training" && !MatchManager::IsReplaying());
    view->SetCardVisibles(match && match->HumanPlayer());
    view->ShowTeammate(false);
    // The tick is in milliseconds per point: 2000 gives 0.5 points per second.
    cmdPtsPerSec_ = 1000 / static_cast<float>(StaticDataManager::GetInitialTransaction()->commandPointTick);
}

void MatchPresenter::OnViewOpened() {
    MatchGame* match = MatchGame::Instance();
    if (!match) return;
    view->ForceLockCards(MatchManager::IsReplaying());
    // The current values are set once, because the signals connected below report only later
    // changes.
    view->SetCardsData(MatchManager::CardsData());
    view->SetCommandPoints(MatchManager::CommandPoints());
    view->board->Follow(*match, untilClosed);
    const MatchPlayer* opponent = match->GetOpponantPlayer();
    view->SetOpponant(opponent ? pictures_.Of(opponent->data) : MatchPlayerDisplay());

    untilClosed += MatchManager::onTick().Connect([this] { view->SetCommandPoints(MatchManager::CommandPoints()); });
    untilClosed += MatchManager::onCardDeckUpdate().Connect([this] { view->SetCardsData(MatchManager::CardsData()); });
    untilClosed +=
        MatchManager::onPlaceCard().Connect([this](int slot, Vec2 cell) { view->ShowPlacerForCard(slot, cell); });
    untilClosed += MatchManager::onHideCard().Connect([this](int slot) { view->HidePlacerForCard(slot); });
    // HeroControl refers to the match and must not outlive it, so it is dropped at the end of the
    // match and not only when the window closes.
    untilClosed += match->onEnd.Connect([this] { LetGo(); });

    hero_.emplace(view, *match);
    const MatchPlayer* teammate = match->GetTeammate();
    view->ShowTeammate(teammate != nullptr);
    if (teammate) {
        view->teammateWidget->SetPlayer(pictures_.Of(teammate->data));
        teammate_.emplace(view, teammate->data.owner);
    }
    if (!MatchManager::IsReplaying()) TakeInput();
}

void MatchPresenter::TakeInput() {
    // These two are plain functions, since the window needs their answer. untilClosed doesn't
    // cover them, so LetGo has to clear them.
    view->onPlayCard = [this](int slot, Vec3 worldPos) { return OnCardPlay(slot, worldPos); };
    view->onAutoplaceCard = [this](int slot) { return OnAutoPlaceCard(slot); };
    untilClosed +=
        view->onPlaceCard.Connect([](int slot, Vec2 cell) { MatchManager::RecordPlaceCard(slot, cell.x, cell.y); });
    untilClosed += view->onStopPlacingCard.Connect(MatchManager::RecordStopPlacingCard);
    untilClosed += view->quitMatchBtn->onClick.Connect([] { MatchManager::RequestQuitMatch(); });
    untilClosed += view->onClickBattleField.Connect([this](Vec2 screenPos) {
        // While a card is selected, a tap on the field is meant for the card. hero_ is empty once
        // the match has ended.
        if (hero_ && view->SelectedCardSlot() < 0) hero_->OnControlHero(screenPos);
    });
}

void MatchPresenter::OnViewClosed() {
    LetGo();
}

void MatchPresenter::OnDisposing() {
    LetGo();
    ScreenPresenter::OnDisposing();
}

// May run several times, for example at the end of the match and again on closing; the second pass
// finds everything already empty. On disposal there may be no view.
void MatchPresenter::LetGo() {
    hero_.reset();
    teammate_.reset();
    if (!view) return;
    view->onPlayCard = nullptr;
    view->onAutoplaceCard = nullptr;
    view->ClearField();
}

CardPlay MatchPresenter::WaitForEnergy(float missing, float pointsPerSecond, EMatchCombatState mode) {
    constexpr float longestWait = 2, margin = 0.15f;  // seconds
    // Modes other than Normal count as double speed. With 1 point missing at 0.5 per second,
    // Normal needs 2 s and is refused; another mode needs 1 s and returns 1.15 s. The margin puts
    // the retry after the moment when the energy should be there.
    const float wait = missing / (pointsPerSecond * (mode == EMatchCombatState::Normal ? 1.0f : 2.0f));
    if (wait >= longestWait) return {SpawnCardResult::notEnoughEnergy};
    return {SpawnCardResult::soonEnoughEnergy, wait + margin};
}

CardPlay MatchPresenter::OnCardPlay(int slot, Vec3 worldPos) const {
    if (!IsPresenting()) return {SpawnCardResult::invalidPosition};
    const MatchCardData* card = CardInHand(slot);
    if (!card) return {SpawnCardResult::invalidSlot};
    // Points are fractional: a card for 4 with 3.5 points misses 0.5. MatchPlayCard is reached
    // only when nothing is missing.
    const float missing = static_cast<float>(card->commandPoints) - MatchManager::CommandPoints();
    if (missing > 0) return WaitForEnergy(missing, cmdPtsPerSec_, MatchManager::MatchMode());
    const bool isAccepted = MatchManager::MatchPlayCard(slot, {worldPos.x, worldPos.z});
    return {isAccepted ? SpawnCardResult::success : SpawnCardResult::notEnoughEnergy};
}

// A card with a unit is placed at the hero; a spell is placed at the enemy nearest to him.
CardPlay MatchPresenter::OnAutoPlaceCard(int slot) const {
    const MatchGame* match = MatchGame::Instance();
    const MatchCardData* data = CardInHand(slot);
    // The hero is needed for spells, too: the nearest enemy is searched from his position.
    const MatchEntity* target = match && data ? match->HumanTitan() : nullptr;
    if (!target) return {SpawnCardResult::invalidPosition};
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(data->staticId);
    // A card counts as a spell if its matchObj has no GMatchObj component, or if it has no GCard
    // data itself.
    if (!card || !StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj))
        target = match->GetClosestTargetableEnemy(target->pos);
    if (!target) return {SpawnCardResult::invalidPosition};
    CardPlay play = OnCardPlay(slot, target->worldPos());
    // Set whatever the result is, so the caller also knows the place when the play has to wait.
    play.worldPos = target->worldPos();
    return play;
}

}  // namespace Korrund
