#pragma once

#include "Corvane.Runtime/rendering/meshes/SimpleLineRenderer.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Runtime/match/placing/GroundMarks.h"
#include "Tovrenn.StaticData/Deployments.h"

namespace Korrund {

class MatchEntityScene;

// Shows the range of the card that is being placed, and highlights the entities that it would affect.
class PlacingEffect : public SimplePoolableObject {
public:
    void SetCard(const MatchCardData& card);
    void PlaceAt(int x, int y);  // a cell of the arena's grid
    bool CanAttack(TargetType type) const;

    void LateUpdate() override;

protected:
    virtual void OnCardData(const MatchCardData&) {}
    virtual bool Touches(Vec3 body, float bodyRadius) const = 0;
    void OnDeactivate() override;

private:
    bool Affects(const MatchEntityScene& view) const;

    std::optional<MatchCardData> card_;
    std::vector<Ref<MatchEntityScene>> highlighted_;
};

class AreaOfEffect : public PlacingEffect {
public:
    Ref<CirclePlacer> circle;
    PARTS(circle)

protected:
    void OnCardData(const MatchCardData& card) override { circle->SetRadius(card.effectRadius); }
    bool Touches(Vec3 body, float bodyRadius) const override;
};

// A ribbon along its own z axis, which points towards the opponent.
class LineOfEffect : public PlacingEffect {
public:
    Ref<SimpleLineRenderer> lineRenderer;
    PARTS(lineRenderer)

    float offsetSpeed = -1;  // chevrons per second

    // `isUnit`: the line shows the path of a unit instead of impacts.
    void Setup(float distance, int numImpact, float radius, bool isUnit);
    void Setup(std::span<const GMatchDeployMultiArea::PositionData> points, float radius);
    Vec2 Reach() const;  // from its place: to the side, and towards the opponent

    void Update();

protected:
    bool Touches(Vec3 body, float bodyRadius) const override;

private:
    void Draw(float radius);

    std::vector<Vec3> impacts_;  // in local coordinates
    float radius_ = 0, offset_ = 0;
};

}  // namespace Korrund
