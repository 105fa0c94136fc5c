#pragma once

#include "Corvane.Runtime/rendering/grid/AreaToMesh.h"
#include "Corvane.Runtime/rendering/grid/SimpleBoolGrid.h"
#include "Tovrenn.Match/model/DeployRule.h"
#include "base/Signal.h"

namespace Korrund {

// A grid on the screen that covers the arena's grid. Its cells say where a card may be placed, and it marks the rest of
// the field as forbidden.
class GameGrid : public SimpleBoolGrid {
public:
    GameGrid() { defaultCellState = 0; }

    bool allowGrid = true;  // false: forbidden areas are never marked
    // Replaces the library's rules, for matches that it doesn't run. Must call SetUpBlockedArea().
    std::function<void(GameGrid&, int slot)> configureGridForCard;

    static SimpleGrid* Worldgrid();                    // the arena's grid; null without an arena
    void UpdateGrid();                                 // aligns this grid with the arena's
    Vec2 MinPosition() const { return minPosition_; }  // lower left corner in screen pixels

    using SimpleBoolGrid::UpdateCells;
    void UpdateCells(int slotIndex);  // updates the cells for that card of the hand
    // For the player at the bottom. `blockedAreas`: areas whose guard is still alive.
    void SetUpBlockedArea(bool enemyAreaCheck, bool lvlAreaCheck, std::span<const AreaType> blockedAreas);
    static std::vector<Ref<SimpleGridArea>> GetAreas(const DeployRule::Areas& filter);

    void ShowArea(bool displayEnemyArea);
    void HideArea();

    void Created();
    void Destroyed();

private:
    void CheckRefreshAreaVisualization();

    DeployRule::Areas allowedAreas_{};
    std::ptrdiff_t lastCount_ = 0;  // number of allowed areas when the marks were last updated
    bool areaVisible_ = false;
    Ref<SceneObject> marks_;  // placed in the arena's scene
    Vec2 minPosition_;
    Subscription cameraResize_;
};

}  // namespace Korrund
