#pragma once

#include "Engine/Drawing/MeshEffect.h"

namespace Corvane {

class Image;

// Writes where each vertex lies in its picture (0 to 1) into the second texture coordinates, moved by Min and Max: a
// shine reads it.
class SetUV : public MeshEffect {
public:
    Vec2 Min() const { return offsetMin_; }
    void SetMin(Vec2 min);
    Vec2 Max() const { return offsetMax_; }
    void SetMax(Vec2 max);
    void ModifyMesh(std::span<WideVertex> vertices) override;

private:
    Vec2 offsetMin_, offsetMax_;
};

// Spreads one cell of a strip of masks over the picture, in the second texture coordinates.
class SetMask : public MeshEffect {
public:
    int length = 1;  // cells in the strip

    void SetMaskByIndex(int index);
    void ModifyMesh(std::span<WideVertex> vertices) override;

private:
    int index_ = 0;
};

// Moves the inner lines of a nine-sliced image: one that covers the screen, with a centre that is see-through, becomes
// a frame around what should be looked at. Call Rebuild() after a change.
class InvertImage : public MeshEffect {
public:
    float top = 0, bottom = 0, right = 0, left = 0;  // in the graphic's own coordinates
    void ModifyMesh(std::span<WideVertex> vertices) override;
};

// Puts the point of the element that its sprite calls the middle on the element's place.
void CenterPivot(Image& image);

}  // namespace Corvane
