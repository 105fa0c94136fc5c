#pragma once

#include "Engine/Drawing/MeshEffect.h"

namespace Corvane {

class Image;

// Writes each vertex's position in its picture (0 to 1), moved by Min and Max, into the second texture coordinates. The
// shader "Shine" reads it.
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

// Moves the inner lines of a nine-sliced image: an image that covers the screen and has a transparent centre becomes a
// frame around an area. Call Rebuild() after a change.
class InvertImage : public MeshEffect {
public:
    float top = 0, bottom = 0, right = 0, left = 0;  // in the graphic's own coordinates
    void ModifyMesh(std::span<WideVertex> vertices) override;
};

// Moves the image so that its sprite's pivot lies on the element's position.
void CenterPivot(Image& image);

}  // namespace Corvane
