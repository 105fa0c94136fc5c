#pragma once

#include <span>
#include <vector>

#include "Engine/Drawing/Mesh.h"

namespace Corvane {

// A piecewise linear colour gradient, constant before its first and after its last key.
struct ColorGradient {
    struct Key {
        float at;
        Color color;
    };
    std::vector<Key> keys;  // in order

    Color At(float at) const;  // white without keys
};

// Makes a flat ribbon along points for the MeshRenderer on its object. Changes show with the next CreateMesh().
class SimpleLineRenderer : public Component {
public:
    Color color;
    std::vector<Vec3> positions;  // in the coordinates of its object
    float lineWidth = 1;
    bool shadow = false;  // a darker copy lies beneath it
    Vec3 shadowOffset;
    Vec3 up{0, 1, 0};  // normal of the ribbon
    bool createOnStart = false;
    bool loop = true;          // the last point is joined to the first
    bool textureTile = false;  // the texture repeats every `lineWidth`; else it fills each segment
    bool corner = true;        // segments are half a width shorter at both ends, and corner pieces join them
    ColorGradient gradient;
    bool useColorGrandient = false;
    int renderOrder = 0;
    Vec2 uvBl{0, 0}, uvTl{0, 1}, uvTr{1, 1}, uvBr{1, 0};  // only y counts

    void CreateMesh();                       // does nothing without points
    void SetMaterial(MaterialPtr material);  // applies `renderOrder` too
    Mesh GetLineMesh(std::span<const Vec3> points) const;

    void Started();
};

}  // namespace Corvane
