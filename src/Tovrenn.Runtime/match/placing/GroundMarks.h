#pragma once

#include "Engine/Drawing/Mesh.h"

namespace Korrund {

// A unit square that lies on the ground. Its look is drawn by a shader: "Footprint", "OrderRing" or "Reach".
class GroundQuad : public MeshRenderer {
public:
    GroundQuad();
};

// A ring of moving leaves on the ground. It uses the GroundQuad of its object.
class CirclePlacer : public Component {
public:
    float thickness = 0.3f;  // thickness of the ring in world units
    float dropoff = 0.04f;
    bool adaptCircle = true;  // keeps the thickness at every radius

    float Radius() const { return radius_; }
    void SetRadius(float radius);
    Color GetColor() const { return color_; }
    void SetColor(Color color);
    void UpdateMaterial();

    void Update() { UpdateMaterial(); }

private:
    float radius_ = 0.5f;
    Color color_;
};

}  // namespace Korrund
