#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Routine.h"
#include "Tovrenn.Content/PendingLoads.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Runtime/match/hand/InGameCard.h"
#include "Tovrenn.Runtime/match/placing/GameGrid.h"
#include "Tovrenn.Runtime/match/placing/PlacingEffect.h"
#include "base/Owned.h"

namespace Korrund {

struct GCard;
struct GMatchEntity;
struct GMatchObj;

// Marks the place on the grid where a player holds a card over the field. It has the size of the card's footprint.
class InGamePlacer : public SimplePoolableObject {
public:
    static const std::vector<Ref<InGamePlacer>>& ActivePlacers();  // oldest first
    static int FootprintSide(float size);                          // in cells, always odd

    void SetGrid(GameGrid& grid) { gameGrid_ = &grid; }
    virtual void SetSize(float size);
    void SetPlacingEffect(PlacingEffect* effect);
    void MoveTo(Vec2 cell);  // `cell` in grid units; moves the placer on the screen and its parts in the arena

    GridCell GetGridPosition() const;
    Vec3 GetWorldPosition() const { return worldPosition_; }  // point of the arena below the placer's middle

protected:
    virtual void SetGameWorldPosition(Vec3 position);
    void OnActivate() override;
    void OnDeactivate() override;

    Ref<PlacingEffect> worldPlacer_;
    Ref<GameGrid> gameGrid_;

private:
    Vec3 worldPosition_;
};

// Placer for the teammate's card.
class CardPlacer : public InGamePlacer {
public:
    Ref<LocalizeText> unitName;
    Ref<Graphic> collSurface;
    Ref<Image> card;
    PARTS(unitName, collSurface, card)

    void SetCard(const std::string& assetId, EntityId staticId);
    void SetSize(float size) override;
};

// Placer for the player's own card. Name, level and missing energy are on the screen; footprint, range and ghosts are
// in the arena.
class UnitPlacer : public InGamePlacer {
public:
    Ref<LocalizeText> unitName;
    Ref<Label> levelName, energyRequiered;
    Ref<SceneObject> energyGrp;
    Ref<SceneObject> offset;  // stands on the unit's head
    Ref<SceneObject> labels;  // in it; they clear the target, and stay within the label space
    PARTS(unitName, levelName, energyRequiered, energyGrp, offset, labels)

    Prefab collSurface, areaEffect, lineEffect;

    void SetLabelSpace(SceneObject& space) { labelSpace_ = &space; }
    void SetCard(InGameCard& card, int energy);
    void SetCard(MatchCardData data, int energy);
    void SetSize(float size) override;
    void UpdateEnergy(int cmdValue);

    bool IsTargetable() const;
    TargetType GetCardType() const;
    int GetSlotIndex() const { return relatedCard_->SlotIndex; }
    float UnitRadius() const { return unitVolume_; }

protected:
    void SetGameWorldPosition(Vec3 position) override;
    void OnDeactivate() override;

private:
    struct Preview {
        Ref<SimplePoolableObject> object;
        Vec3 offset;
    };

    Vec2 ShowLine(const GCard& card, float radius);
    float ReachOfAreas(const GCard& card, const GMatchDeployMultiArea& areas) const;
    void ShowLabels(const MatchCardData& data, int energy);
    void ShowEnergy(const MatchCardData& data, int energy);
    void PlaceLabels();
    Routine InstanceUnits(std::string sceneAssetId, std::size_t count);
    void AddGhost(MatchEntityScene& unit, Vec2 place, bool carriesLabels);
    void InstanceDeploymentUnit(const GMatchDeployBehaviour& deployment, Vec2 place);
    void AddPreview(SimplePoolableObject& object, Vec3 place);
    void ClearPreviews();

    Ref<InGameCard> relatedCard_;
    Ref<SceneObject> labelSpace_;
    Vec2 target_;  // of ring, line and footprint: half the width, and the height above the middle
    const GMatchObj* gMatchObj_ = nullptr;
    std::vector<Preview> previews_;
    PendingLoads tokens_;
    Owned<LoadingOperation> loadingFormations_;
    float unitVolume_ = 0;
    bool hasNotEnoughCmdPts_ = false;
    int lastCmdValue_ = 0, requiredPts_ = 0;
};

}  // namespace Korrund
