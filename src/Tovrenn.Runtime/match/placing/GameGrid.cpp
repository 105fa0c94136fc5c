/*
 * Lays a grid of screen cells over the arena's grid and marks where a card can't be placed.
 * UpdateGrid() aligns it, also whenever the camera is resized. UpdateCells() takes the cells and
 * allowed areas from the match library or else leaves them to configureGridForCard, which goes
 * through SetUpBlockedArea(). Both ways end in CheckRefreshAreaVisualization(), which builds the
 * marks on first use and renews their meshes.
 */
#include "Tovrenn.Runtime/match/placing/GameGrid.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

SimpleGrid* GameGrid::Worldgrid() {
    return MatchSceneGridDesc::WorldGrid();
}

void GameGrid::Created() {
    cameraResize_ = GameCamera::onCameraResize().Connect([this] { UpdateGrid(); });
}

void GameGrid::Destroyed() {
    // The callback holds `this`, so it must end with the object.
    cameraResize_.End();
    // The marks hang in the arena's scene, not below this object, and have to be destroyed
    // separately.
    if (marks_) marks_->Destroy();
}

void GameGrid::UpdateGrid() {
    const SimpleGrid* world = Worldgrid();
    const Camera* camera = Camera::Main();
    Canvas* canvas = Utilities::GetCanvas(Object());
    if (!world || !camera || !canvas) return;
    const auto onScreen = [&](int row, int col) {
        const Vec3 point = camera->WorldToScreenPoint(world->GetPosition(row, col, GridAlignment::BottomLeft));
        return Vec2{point.x, point.y};
    };
    const Transform& parent = Object().Parent()->Place();
    const Vec2 origin = onScreen(0, 0), farCorner = onScreen(world->NumRows(), world->NumCols());
    const std::optional<Vec2> from = ScreenToElement(parent, origin, canvas->EventCamera());
    // One cell's diagonal gives the size of all cells: corners at (10, 20) and (30, 36) mean 20
    // wide and 16 high.
    const std::optional<Vec2> to = ScreenToElement(parent, onScreen(1, 1), canvas->EventCamera());
    // Nothing has been changed up to here, so a failed conversion keeps the previous alignment.
    if (!from || !to) return;
    SetNumRows(world->NumRows());
    SetNumCols(world->NumCols());
    SetColWidth(to->x - from->x);
    SetRowHeight(to->y - from->y);
    Object().Place().SetLocalPosition({from->x, from->y, 0});
    // Which corner is lower or further left depends on the view, hence the minimum of each
    // coordinate.
    minPosition_ = {std::min(origin.x, farCorner.x), std::min(origin.y, farCorner.y)};
}

void GameGrid::UpdateCells(int slotIndex) {
    if (MatchManager::GetMatchSpawnGridData(slotIndex, cells, allowedAreas_))
        CheckRefreshAreaVisualization();
    else if (configureGridForCard)
        configureGridForCard(*this, slotIndex);
}

void GameGrid::SetUpBlockedArea(bool enemyAreaCheck, bool lvlAreaCheck, std::span<const AreaType> blockedAreas) {
    DeployRule::Areas open;
    open.fill(1);
    // TeamA0 stays open even when it is listed as blocked.
    for (const AreaType blocked : blockedAreas)
        if (blocked != AreaType::TeamA0) open.at(static_cast<std::size_t>(blocked)) = 0;
    allowedAreas_ = DeployRule::AllowedAreas(enemyAreaCheck, 0, open);

    std::vector<MatchMap::Area> areas;
    for (MatchSceneDesc* desc : MatchSceneDesc::Active())
        if (const auto* marked = dynamic_cast<MatchSceneAreaDesc*>(desc))
            if (const SimpleGridArea* area = marked->Area())
                areas.push_back({marked->areaType, area->MinRow(), area->MaxRow(), area->MinCol(), area->MaxCol()});
    // Relies on the column count that UpdateGrid() copied from the arena.
    DeployRule::FillCells(areas, allowedAreas_, lvlAreaCheck, NumCols(), cells);
    CheckRefreshAreaVisualization();
}

std::vector<Ref<SimpleGridArea>> GameGrid::GetAreas(const DeployRule::Areas& filter) {
    std::vector<Ref<SimpleGridArea>> areas;
    for (MatchSceneDesc* desc : MatchSceneDesc::Active())
        if (const auto* marked = dynamic_cast<MatchSceneAreaDesc*>(desc))
            if (filter.at(static_cast<std::size_t>(marked->areaType)) == 1) areas.push_back(marked->Area());
    return areas;
}

void GameGrid::ShowArea(bool displayEnemyArea) {
    // Remembered even while no marks exist, because they are built later and then follow this
    // flag.
    areaVisible_ = true;
    if (marks_) marks_->SetActive(displayEnemyArea && allowGrid);
}

void GameGrid::HideArea() {
    areaVisible_ = false;
    if (marks_) marks_->SetActive(false);
}

// Areas never close again, so comparing their number is enough to detect a change.
void GameGrid::CheckRefreshAreaVisualization() {
    SimpleGrid* world = Worldgrid();
    if (!world) return;
    if (!marks_) marks_ = &SceneFiles::BuildTemplate("PlacingMarks", *world->Object().Parent());
    const std::ptrdiff_t count = std::ranges::count(allowedAreas_, 1);
    const bool isAnyForbidden = count < std::ssize(allowedAreas_);
    // Has to happen before the early return, since visibility can change while the areas don't.
    marks_->SetActive(isAnyForbidden && areaVisible_ && allowGrid);
    // When everything is allowed, lastCount_ stays untouched. Otherwise a change from 4 to 5 areas
    // rebuilds the meshes once, and the next call with 5 returns here.
    if (!isAnyForbidden || std::exchange(lastCount_, count) == count) return;
    for (AreaToMesh* mark : marks_->GetAllInChildren<AreaToMesh>()) {
        mark->grid = world;
        // These are the allowed areas, not the forbidden ones.
        mark->areas = GetAreas(allowedAreas_);
        mark->ConstructMesh();
    }
}

ELEMENT(GameGrid);

}  // namespace Korrund
