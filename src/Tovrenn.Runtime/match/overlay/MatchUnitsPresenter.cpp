/*
 * Connects the signals of the current match to the view that draws widgets and damage numbers
 * above the field. On opening, it shows the entities that are already there and then listens for
 * visibility, arrivals, removals and damage. OnEntityAdded decides for both paths whether an
 * entity gets a widget and which kind.
 */
#include "Tovrenn.Runtime/match/overlay/MatchUnitsPresenter.h"

#include "Engine/Camera.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/match/placing/Placers.h"

namespace Korrund {

MatchUnitsPresenter::MatchUnitsPresenter(const ScreenContext& context) : ScreenPresenter(context) {
    shouldStack = false;
}

void MatchUnitsPresenter::OnViewOpened() {
    view->SetSortingOrder(view->SortingOrder() - 1);  // draws it below the hand
    // Captures nothing, so the view may call it without regard to this presenter's lifetime.
    view->findPlacedUnits = [](std::vector<PlacedUnit>& placed) {
        for (const auto& active : InGamePlacer::ActivePlacers())
            if (const auto* placer = dynamic_cast<UnitPlacer*>(active.Get()); placer && placer->IsTargetable()) {
                const Vec3 point = placer->GetWorldPosition();
                // The field lies in the x-z plane, so the height y is left out.
                placed.push_back({{point.x, point.z}, placer->UnitRadius(), placer->GetCardType()});
            }
    };
    MatchGame* match = MatchGame::Instance();
    if (!match) return;
    // Signals tell only of later changes, so the present state is shown first. An entity reported
    // twice does no harm, because the view keeps one widget for each.
    ShowUnits(match->SceneIsVisible());
    untilClosed += match->onVisibilityChanged.Connect([this](bool visible) { ShowUnits(visible); });
    untilClosed += match->onEnd.Connect([this] { ShowUnits(false); });
    untilClosed += match->onEntityVisible.Connect([this](MatchEntity& entity) { OnEntityAdded(entity); });
    untilClosed += match->onEntityRemoved.Connect([this](MatchEntity& entity) { view->RemoveUnit(entity); });
    untilClosed += MatchManager::onAreaDamage().Connect(
        [this](Vec3 position, float radius) { view->ShowAreaDamage(position, radius); });
    untilClosed += MatchManager::onDamage().Connect(
        [this](std::uint32_t value, MatchEntity& entity) { OnUnitDamage(value, entity); });
}

void MatchUnitsPresenter::OnViewClosed() {
    ShowUnits(false);
}

void MatchUnitsPresenter::ShowUnits(bool visible) {
    if (!view) return;
    if (!visible) return view->ClearInfos();
    // Reached only from OnViewOpened, which has checked the match, or from the match's own signal.
    for (MatchEntity* entity : MatchGame::Instance()->Entities()) OnEntityAdded(*entity);
}

void MatchUnitsPresenter::OnEntityAdded(MatchEntity& entity) {
    const MatchGame* match = entity.Match();
    const MatchEntityScene* scene = MatchEntityScene::Of(&entity);
    // An entity that arrives while the scene is hidden is skipped here; ShowUnits(true) goes
    // through all entities again and adds it.
    if (!match || !match->SceneIsVisible() || !scene || !scene->displayStatusBar) return;
    if (match->IsSideTower(entity))
        view->ShowTower(entity);
    else if (match->IsTitan(entity))
        view->ShowHero(entity);
    else
        view->ShowUnit(entity);
}

void MatchUnitsPresenter::OnUnitDamage(std::uint32_t value, const MatchEntity& entity) {
    const Corvane::Camera* camera = Corvane::Camera::Main();
    if (!camera || !Session().prefsManager()->ShowDamage()) return;
    constexpr Color onTheirs{1, 1, 1, 1}, onMine{1, 0, 0, 1};
    // The view expects a point on the screen and converts it to its own coordinates.
    const Vec3 point = camera->WorldToScreenPoint(entity.worldPos());
    view->ShowDamage(value, {point.x, point.y}, entity.player->IsEnemy() ? onTheirs : onMine);
}

}  // namespace Korrund
