#pragma once

#include <span>
#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Corvane {

// A band through points of the world, with a picture along it: beams, chains, paths.
class LineRenderer : public Renderer {
public:
    LineRenderer() { SetFacing(Facing::World); }

    std::span<const Vec3> Points() const { return points_; }
    void SetPoints(std::span<const Vec3> points);
    void SetPoint(std::size_t index, Vec3 point);  // the line grows to have it

    void SetWidth(float width);        // world units
    void SetSprite(SpritePtr sprite);  // its right side points along the line; null: plain colour
    // The picture starts over after that many world units. 0: it is stretched over the whole line.
    void SetTileLength(float length);
    float TextureOffset() const { return offset_; }
    // offset along the line, in picture lengths; a falling one makes the pictures run ahead
    void SetTextureOffset(float offset);
    void SetOnGround(bool onGround);  // true: lies flat on the ground; false: faces the main camera

    void Paint(Painter& painter) override;

private:
    struct Cut {
        Vec3 middle, side;
        float along;  // in pictures
    };
    void PaintBetween(Painter& painter, Cut from, const Cut& to) const;

    std::vector<Vec3> points_;
    SpritePtr sprite_;
    float width_ = 1, tileLength_ = 0, offset_ = 0;
    bool onGround_ = false;
};

}  // namespace Corvane
