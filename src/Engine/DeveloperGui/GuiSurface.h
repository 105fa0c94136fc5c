#pragma once

#include <vector>

#include "Engine/Drawing/Graphic.h"

struct ImDrawData;

namespace Corvane {

// Shows what the developer windows of a frame consist of, on a canvas above all others.
class GuiSurface : public Graphic {
public:
    explicit GuiSurface(TexturePtr letters) : letters_(std::move(letters)) {}

    // `windows` are the areas that pointers can hit.
    void Show(const ImDrawData& data, std::vector<Rect> windows);

    void Paint(Painter& painter) override;
    bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera) override;

private:
    TexturePtr letters_;
    std::vector<Painter::Corner> corners_;  // four a quad, y down from the upper left corner of the screen
    std::vector<Rect> windows_;
};

}  // namespace Corvane
