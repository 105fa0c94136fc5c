#pragma once

#include "Engine/Drawing/Mesh.h"

namespace Korrund {

// A square of one unit that lies on the ground. Its shader draws it: "Footprint", "OrderRing" or "Reach".
class GroundQuad : public Corvane::MeshRenderer {
public:
    GroundQuad();
};

// A ring on the ground with leaves that wander round it, on the GroundQuad of its object.
class CirclePlacer : public Corvane::Component {
public:
    float thickness = 0.3f;  // of the band that the leaves take, in world units
    float dropoff = 0.04f;
    bool adaptCircle = true;  // the band keeps its thickness at every radius

    float Radius() const { return radius_; }
    void SetRadius(float radius);
    Corvane::Color GetColor() const { return color_; }
    void SetColor(Corvane::Color color);
    void UpdateMaterial();

    void Update() { UpdateMaterial(); }

private:
    float radius_ = 0.5f;
    Corvane::Color color_;
};

}  // namespace Korrund
