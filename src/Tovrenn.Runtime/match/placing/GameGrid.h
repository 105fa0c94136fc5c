#pragma once

#include "Corvane.Runtime/rendering/grid/AreaToMesh.h"
#include "Corvane.Runtime/rendering/grid/SimpleBoolGrid.h"
#include "Tovrenn.Match/model/DeployRule.h"
#include "base/Signal.h"

namespace Korrund {

// The arena's grid once more, laid over it on the screen. Its cells say where one card may go, and it marks the rest of
// the meadow as forbidden.
class GameGrid : public Corvane::SimpleBoolGrid {
public:
    GameGrid() { defaultCellState = 0; }

    bool allowGrid = true;  // off: nothing is ever marked
    // For a match that the library doesn't know: it ends in SetUpBlockedArea.
    std::function<void(GameGrid&, int slot)> configureGridForCard;

    static Corvane::SimpleGrid* Worldgrid();                    // null without an arena
    void UpdateGrid();                                          // lays it over the arena's
    Corvane::Vec2 MinPosition() const { return minPosition_; }  // its lower left corner, in screen pixels

    using SimpleBoolGrid::UpdateCells;
    void UpdateCells(int slotIndex);  // for that card of the hand
    // For the lower player. `blockedAreas`: those whose guard still stands.
    void SetUpBlockedArea(bool enemyAreaCheck, bool lvlAreaCheck, std::span<const AreaType> blockedAreas);
    static std::vector<Corvane::Ref<Corvane::SimpleGridArea>> GetAreas(const DeployRule::Areas& filter);

    void ShowArea(bool displayEnemyArea);
    void HideArea();

    void Created();
    void Destroyed();

private:
    void CheckRefreshAreaVisualization();

    DeployRule::Areas allowedAreas_{};
    std::ptrdiff_t lastCount_ = 0;  // of the allowed kinds, when the marks were made
    bool areaVisible_ = false;
    Corvane::Ref<Corvane::SceneObject> marks_;  // in the arena
    Corvane::Vec2 minPosition_;
    Corvane::Subscription cameraResize_;
};

}  // namespace Korrund
