/*
 * Connects the match window with the FakeMatchManager and its match. Cards played in the view go
 * to the manager, while taps and direct moves become orders to the match for the controlled hero.
 * The marks on the field follow the hero's attribute signal, not the tap itself. Whatever is
 * hooked up when the view opens has to be released when it closes, including when the scene is
 * unloaded. The training variant wraps the same steps, filters taps by permission and area, and
 * adds a presenter for hints.
 */
#include "Tovrenn.Runtime/tutorial/match/FakeMatchPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Engine/Camera.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.Runtime/match/hud/FieldTap.h"

namespace Korrund {

namespace {

Vec2 OnScreen(Vec3 worldPos) {
    // Without a main camera the result is (0, 0).
    const Vec3 point = Camera::Main() ? Camera::Main()->WorldToScreenPoint(worldPos) : Vec3();
    return {point.x, point.y};
}

bool IsOnField(const FakeMatch& match, Vec2 place) {
    if (!match.worldGrid) return true;
    const WorldGrid& grid = *match.worldGrid;
    // The distance to the position of the cell found for the place is tested on each axis
    // separately. With cells of 2 by 2, a place 1.5 and 1.9 away is accepted, and one 2.5 away on
    // either axis is not.
    const Vec2 away = place - grid.GetPosition(grid.GetGridPos(place)), cell = grid.CellSize();
    return std::abs(away.x) <= cell.x && std::abs(away.y) <= cell.y;  // tolerates taps up to one cell beside the field
}

}  // namespace

FakeMatchPresenter::FakeMatchPresenter(FakeMatchManager& manager)
    : Presenter(*manager.ViewManager),
      matchManager(manager),
      chatPresenter_(std::make_shared<FakeMatchChatPresenter>(manager)),
      unitsPresenter_(std::make_shared<FakeMatchUnitsPresenter>(manager)) {
    // The manager's ViewManager must be set before construction, as the base class is given a
    // reference to it.
    AddDependantOperation(chatPresenter_);
    AddDependantOperation(unitsPresenter_);
}

void FakeMatchPresenter::Setup() {
    view->SetControlScheme(matchManager.controlScheme);
    view->SetHeroControlScheme(matchManager.heroControlScheme);
    view->SetOpponant({});
    view->ShowTeammate(false);
    view->ShowDanger(false);
    view->ShowQuit(false);
    view->ForceLockCards(false);
    view->board->SetState(EMatchCombatState::Normal);
    view->board->SetSpectatorCount(0);
    view->board->ShowTimer(false);
    view->board->ShowScores(false);
}

void FakeMatchPresenter::OnViewOpened() {
    view->SetSortingOrder(10);
    // Visibility may have been chosen while there was no view; cardsVisible_ kept that choice, and
    // it is applied now.
    SetShowCards(cardsVisible_);
    SetInteractable(matchManager.Interactive());
    // These three callbacks capture this and aren't covered by untilClosed, so OnViewClosed has to
    // reset them by hand.
    view->onPlayCard = [this](int slot, Vec3 worldPos) { return matchManager.OnPlayCard(slot, worldPos); };
    view->onAutoplaceCard = [this](int slot) { return matchManager.OnAutoPlaceCard(slot); };
    view->playableArea->grid->configureGridForCard = [this](GameGrid& grid, int slot) {
        matchManager.ConfigureGridForCard(grid, slot);
    };
    untilClosed += view->onClickBattleField.Connect([this](Vec2 screenPos) { OnClickPlayableArea(screenPos); });
    untilClosed += view->onDirectHeroMovement.Connect([this](Vec2 move) { OnDirectHeroMovement(move); });
    untilClosed += matchManager.onControlledEntityChanged.Connect([this] { OnControlledEntityChanged(); });
    // The signal reports only later changes, but a hero may have been chosen before the window
    // opened.
    OnControlledEntityChanged();
    unitsPresenter_->Present();
    chatPresenter_->Present();
}

void FakeMatchPresenter::OnViewClosed() {
    // This subscription is separate from untilClosed because it is replaced whenever the
    // controlled hero changes.
    heroOrders_.End();
    unitsPresenter_->Stop();
    chatPresenter_->Stop();
    // The view may already be gone, so everything that doesn't need it is stopped before this
    // check.
    if (!view) return;
    // Lifts a block that is still in force and resets isBlocking_ with it, so the flag and the
    // view agree at the next opening.
    SetInteractable(true);
    view->onPlayCard = nullptr;
    view->onAutoplaceCard = nullptr;
    view->playableArea->grid->configureGridForCard = nullptr;
    view->ClearField();
}

// When a scene is unloaded, its view doesn't close normally, but it must release the match anyway.
void FakeMatchPresenter::OnDisposing() {
    // After a normal close there is nothing left to release. The call is virtual, so a training
    // also stops its hints here.
    if (IsPresenting()) OnViewClosed();
    Presenter::OnDisposing();
}

// --- hand and energy

void FakeMatchPresenter::OnUpdate() {
    if (view) view->SetCommandPoints(matchManager.CommandPoints());
}

void FakeMatchPresenter::RefreshDeck() {
    if (view) view->SetCardsData(matchManager.Deck());
    OnUpdate();  // a paused match doesn't call this, but the affordable cards may have changed
}

void FakeMatchPresenter::SetShowCards(bool shown) {
    cardsVisible_ = shown;
    // With an empty first slot the cards stay hidden even if they are wanted. The wish itself
    // remains in cardsVisible_.
    if (view) view->SetCardVisibles(shown && matchManager.Deck().front());
    RefreshDeck();
}

void FakeMatchPresenter::SetInteractable(bool interactable) {
    // Without a view the flag stays untouched, so it describes what was really done to the view.
    // The exchange also skips repeated calls: blocking twice calls Block once.
    if (!view || std::exchange(isBlocking_, !interactable) == !interactable) return;
    interactable ? view->Unblock(false) : view->Block();
}

// --- hero

void FakeMatchPresenter::OnClickPlayableArea(Vec2 screenPos) {
    MatchEntity* hero = matchManager.ControlledEntity();
    if (!hero) return;
    FakeMatch& match = *matchManager.Match();
    const FieldTap tap(screenPos, match.Game(), *hero);
    if (tap.meaning == FieldTap::Attack) {
        // The hero's current action is ended before the new order is given. An attack order is
        // preceded by Stop, the two movement orders by StopAttack.
        match.Stop(*hero);
        match.Attack(*hero, *tap.target, 0);
    } else if (tap.meaning == FieldTap::Fetch) {
        match.StopAttack(*hero);
        match.Move(*hero, *tap.target, true);
    } else if (const Vec2 place{tap.ground.x, tap.ground.z}; tap.meaning == FieldTap::Walk && IsOnField(match, place)) {
        match.StopAttack(*hero);
        match.Move(*hero, place, true);
    }
}

// Right and up on the screen are the negative axes of the field.
void FakeMatchPresenter::OnDirectHeroMovement(Vec2 move) {
    MatchEntity* hero = matchManager.ControlledEntity();
    // A zero move gives no order, so a walk begun by a tap isn't interrupted.
    if (!hero || move == Vec2()) return;
    FakeMatch& match = *matchManager.Match();
    // The goal lies one tick of travel away. If a tick lasted 0.1 s, a hero at x = 5 with speed 3
    // and a move of (1, 0) would be sent to x = 4.7.
    const Vec2 place = hero->pos - move * (hero->attr.speed * FakeMatch::TICK_TIME);
    match.StopAttack(*hero);
    match.Move(*hero, match.worldGrid ? match.worldGrid->Hold(hero->pos, place) : place, false);
}

void FakeMatchPresenter::OnControlledEntityChanged() {
    // Ended even if no new hero follows, so that orders of the former one no longer draw marks.
    heroOrders_.End();
    if (MatchEntity* hero = matchManager.ControlledEntity())
        heroOrders_ = hero->onTitanAttributeChanged.Connect([this](const auto& order) { ShowOrder(order); });
}

void FakeMatchPresenter::ShowOrder(const MatchTitanAttributes& order) {
    // The old mark goes first, so an order that fits no branch below leaves the field without one.
    view->ClearBeacon();
    MatchEntity* hero = matchManager.ControlledEntity();
    // An id of 0 means no target, and the search may also find nothing. An attack then shows no
    // mark, while a walk falls back to its ground position, where targetPosY becomes the z
    // coordinate.
    MatchEntity* target = order.targetId ? hero->Match()->FindEntityOverObjectId(order.targetId) : nullptr;
    if (order.state == MatchTitanAttributes::Attacks && target)
        view->ShowHeroAttack(*target, hero);
    else if (order.state == MatchTitanAttributes::Walks && target)
        view->ShowHeroMove(*target, hero);
    else if (order.state == MatchTitanAttributes::Walks)
        view->ShowHeroMove({order.targetPosX, 0, order.targetPosY});
}

// --- trainings

TutorialMatchPresenter::TutorialMatchPresenter(FakeMatchManager& manager)
    : FakeMatchPresenter(manager), ftuePresenter(std::make_shared<FakeMatchFtuePresenter>(*manager.ViewManager)) {
    AddDependantOperation(ftuePresenter);
}

void TutorialMatchPresenter::Setup() {
    FakeMatchPresenter::Setup();
    // Follows the base Setup, which has just assigned an empty opponent.
    view->opponantName->SetPlainText(Localisation::GetLocaleText("gui", "arena10_name"));
}

void TutorialMatchPresenter::OnViewOpened() {
    FakeMatchPresenter::OnViewOpened();
    SetShowCards(matchManager.ShowCards());  // otherwise the empty hand flashes up before the scenario begins
    // Hints start in cinematic mode if the scenario has already taken control away from the
    // player.
    ftuePresenter->SetCinematic(!matchManager.Interactive());
    ftuePresenter->Present();
}

void TutorialMatchPresenter::OnViewClosed() {
    ftuePresenter->Stop();
    FakeMatchPresenter::OnViewClosed();
}

void TutorialMatchPresenter::OnClickPlayableArea(Vec2 screenPos) {
    // A tap must pass both tests before it can become an order.
    if (matchManager.ControlEnabled && IsPlayable(screenPos)) FakeMatchPresenter::OnClickPlayableArea(screenPos);
}

bool TutorialMatchPresenter::IsPlayable(Vec2 screenPos) const {
    if (!playableArea_) return true;
    const Transform& place = playableArea_->Object().Place();
    // The projected corners can be swapped, as right and up on the screen are negative field axes.
    // Hence the minimum and the absolute differences: corners (300, 200) and (100, 500) give a
    // rectangle at (100, 200), 200 wide and 300 high.
    const Vec2 a = OnScreen(place.ToWorld(playableArea_->Min())), b = OnScreen(place.ToWorld(playableArea_->Max()));
    return Rect{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)}.Contains(screenPos);
}

void TutorialMatchPresenter::ShowDropCardAtPos(int cardSlot, Vec3 worldPos) {
    InGameCard* card = view ? view->GetCardSlot(cardSlot) : nullptr;
    if (!card) return;
    // The order matters: locking everything after releasing this card would lock it again. Without
    // a view or card, nothing has been locked at this point.
    view->ForceLockCards(true);
    card->ForceLock(false);
    // The hint leads from the screen position of the card's parent object to the projected drop
    // point.
    ftuePresenter->ShowDropCardAtPos(card->basecard->GetSprite(),
                                     Utilities::GetScreenPosition(*card->Object().Parent()), OnScreen(worldPos));
}

void TutorialMatchPresenter::HideDropCard() {
    ftuePresenter->HideDropCard();
    // Releases all cards, not just those locked by the hint.
    if (view) view->ForceLockCards(false);
}

}  // namespace Korrund
