/*
 * Connects a match run by FakeMatchManager to the views laid over its window: health bars, speech
 * bubbles, hints, dialogs and the result. The presenters set up their views in OnViewOpened or
 * Setup and collect their handlers in untilClosed. Those for bars and bubbles read the match
 * through the manager, so they depend on it while they are open. Those for hints and the result
 * know only the view manager and show what they are given.
 */
#include "Tovrenn.Runtime/tutorial/match/FakeMatchScreens.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

// Sorting orders above the match window, which has 10.
constexpr int unitsOrder = 20, hintsOrder = 30, chatOrder = 40, dialogOrder = 50;

}  // namespace

// --- health bars

FakeMatchUnitsPresenter::FakeMatchUnitsPresenter(FakeMatchManager& manager)
    : Presenter(*manager.ViewManager), matchManager_(manager) {
    shouldStack = false;
}

void FakeMatchUnitsPresenter::OnViewOpened() {
    view->SetSortingOrder(unitsOrder);
    // Bars of a match that isn't playable are drawn by the camera that sees the manager's object.
    // OnViewClosed undoes this with ShowIn(nullptr).
    if (!matchManager_.playableMatch) view->ShowIn(Camera::Seeing(matchManager_.Object()));
    FakeMatch& match = *matchManager_.Match();
    // Entities that are already in the match won't be announced by onEntitySpawn, so they are
    // shown here. The handlers below take care of later changes.
    for (MatchEntity* entity : match.entities()) ShowInfo(*entity);
    untilClosed += match.onEntitySpawn.Connect([this](MatchEntity& entity) { ShowInfo(entity); });
    untilClosed += match.onEntityRemoved.Connect([this](MatchEntity& entity) { view->RemoveUnit(entity); });
    untilClosed += match.onAreaDamage.Connect([this](Vec2 place, float radius) {
        // The field is flat: its y is the z of the world. The place (3, 5) becomes (3, 0, 5).
        view->ShowAreaDamage({place.x, 0, place.y}, radius);
    });
}

void FakeMatchUnitsPresenter::OnViewClosed() {
    // Without a view there is nothing to clear. OnDisposing calls this too, on a path where the
    // view didn't close normally.
    if (!view) return;
    view->ClearInfos();
    view->ShowIn(nullptr);
}

// When a scene is unloaded, its view doesn't close normally, but it must release the match anyway.
void FakeMatchUnitsPresenter::OnDisposing() {
    if (IsPresenting()) OnViewClosed();
    Presenter::OnDisposing();
}

void FakeMatchUnitsPresenter::ShowInfo(MatchEntity& entity) {
    // The targets are compared by address at the moment of showing. An entity that becomes a
    // target later keeps its unit bar until MarkAsHero exchanges it.
    if (&entity == matchManager_.WinTarget() || &entity == matchManager_.DefeatTarget())
        view->ShowHero(entity);
    else if (entity.data.targetable)  // spells and medkits need no health bar
        view->ShowUnit(entity);
}

void FakeMatchUnitsPresenter::MarkAsHero(MatchEntity& entity) {
    if (!view || !IsPresenting()) return;
    // The unit's bar must go first, otherwise the entity could have two. Before the view is open
    // nothing is done, since ShowInfo chooses the kind of bar on opening.
    view->RemoveUnit(entity);
    view->ShowHero(entity);
}

// --- speech bubbles

FakeMatchChatPresenter::FakeMatchChatPresenter(FakeMatchManager& manager)
    : Presenter(*manager.ViewManager), matchManager_(manager) {
    shouldStack = false;
}

void FakeMatchChatPresenter::OnViewOpened() {
    view->SetSortingOrder(chatOrder);
    view->HideChat();
    // The speaker and the camera can both move between two frames, so the place of the bubble is
    // worked out again before drawing.
    untilClosed += Engine::BeforeDrawing().Connect([this] { FollowSpeaker(); });
}

void FakeMatchChatPresenter::Say(const MatchEntity& entity, const std::string& sentence) {
    if (!view) return;
    // The id is kept instead of a pointer, because the entity may leave the match while its bubble
    // is visible. FollowSpeaker then finds nobody and the bubble stays where it was.
    speaker_ = entity.data.objectId;
    view->ShowMessage(false, sentence, MouthOf(entity), {matchManager_.PlayerName()});
}

void FakeMatchChatPresenter::FollowSpeaker() {
    MatchMessageWidget& bubble = *view->messageWidgetPerTeam.at(1);
    if (!bubble.Object().IsActive() || !matchManager_.Match()) return;
    if (const MatchEntity* speaker = matchManager_.Match()->Game().FindEntityOverObjectId(speaker_))
        bubble.SetScreenPosition(MouthOf(*speaker));
}

Vec2 FakeMatchChatPresenter::MouthOf(const MatchEntity& entity) {
    const GameCamera* camera = GameCamera::Instance();
    const MatchEntityScene* seen = MatchEntityScene::Of(&entity);
    // An entity without a scene gets a height of 2: at (4, 0, 6) the point (4, 2, 6) is projected.
    // Without a camera the default Vec3 is used instead of a projection.
    const Vec3 above{0, seen ? seen->statusBarOffset : 2, 0};
    const Vec3 point = camera ? camera->GetCam().WorldToScreenPoint(entity.worldPos() + above) : Vec3();
    return {point.x, point.y};
}

// --- hints

FakeMatchFtuePresenter::FakeMatchFtuePresenter(IViewManager& views) : Presenter(views) {
    shouldStack = false;
}

// Resets the view, because an earlier training may have used it.
void FakeMatchFtuePresenter::OnViewOpened() {
    view->SetSortingOrder(hintsOrder);
    view->HideDropCard();
    view->StopPointing();
    view->QuitCinematic();
    // Passes on what was set before the view existed. The stored value stays the same.
    SetCinematic(cinematicMode_);
    // A position of 0 or less counts as not set and becomes the screen's height. On a screen 1080
    // high, 0 gives 1080, while 400 stays 400.
    view->SetFogTo(fogPosition_ > 0 ? fogPosition_ : static_cast<float>(Screen::Height()));
}

void FakeMatchFtuePresenter::SetCinematic(bool on) {
    cinematicMode_ = on;
    if (view) on ? view->EnterCinematic() : view->QuitCinematic();
}

void FakeMatchFtuePresenter::SetFogTo(float yPosition) {
    fogPosition_ = yPosition;
    if (view) view->SetFogTo(yPosition);
}

void FakeMatchFtuePresenter::ShowDropCardAtPos(const SpritePtr& card, Vec2 screenPos, Vec2 targetPos) {
    // Unlike the fog and the cinematic bars, the card and the pointer aren't stored: a call before
    // the view exists has no effect later.
    if (view) view->ShowDropCardAtPos(card, screenPos, targetPos);
}

void FakeMatchFtuePresenter::HideDropCard() {
    if (view) view->HideDropCard();
}

void FakeMatchFtuePresenter::ShowPointAt(Vec3 worldPos) {
    if (view) view->PointAt(worldPos);
}

void FakeMatchFtuePresenter::HidePointing() {
    if (view) view->StopPointing();
}

// --- dialogs

void FakeMatchDialogPresenter::OnViewOpened() {
    view->SetSortingOrder(dialogOrder);
}

// --- result

FakeMatchResultPresenter::FakeMatchResultPresenter(IViewManager& views, FakeMatchResult result,
                                                   std::string rewardAssetId)
    : Presenter(views), result_(std::move(result)), rewardAssetId_(std::move(rewardAssetId)) {
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
        "heroes", [this](std::shared_ptr<const AssetMap> map) { heroMap_ = std::move(map); }));
}

void FakeMatchResultPresenter::Setup() {
    view->PlayerScore = result_.playerScore;
    view->OpponantScore = result_.opponantScore;
    // There is no third outcome: whatever isn't won, a draw included, is shown as lost.
    view->SetResult(result_.won ? EMatchResult::fullwin : EMatchResult::lose, result_.heroFell);
    view->SetSlotFull(false);
    view->SetReplayAvailable(false);
    view->SetShowMedals(false);
    view->SetShowLevel(false);
    view->SetShowRewards(result_.won);  // the reward panel contains only the chest
    view->SetChestRewardId(result_.won ? rewardAssetId_ : "");

    MatchPlayerDisplay player, opponant;
    player.name = result_.playerName;
    player.SetHero(result_.playerHero, NoEntity, 0, false);
    opponant.name = result_.opponantName;
    const auto* hero = StaticDataManager::GetEntityComponent<GItem>(result_.opponantHero);
    // Needs the hero's static data, the loaded map and an entry in it. If one is missing, the
    // opponent keeps the name from the result and gets no hero.
    if (const AssetMap::ItemConfig* known = hero && heroMap_ ? heroMap_->GetItemConfig(hero->assetId) : nullptr) {
        opponant.name = Localisation::GetLocaleText("item", known->NameLocId());
        opponant.SetHero(result_.opponantHero, NoEntity, 0, false);
    }
    view->SetHumanPlayer(&player);
    view->SetOpponantPlayer(&opponant);
}

void FakeMatchResultPresenter::OnViewOpened() {
    untilClosed += view->onExit.Connect([this] { Stop(); });
}

}  // namespace Korrund
