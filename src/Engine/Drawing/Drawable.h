#pragma once

#include <memory>

#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Painting.h"

namespace Corvane {

class Painter;
class SceneObject;

// Something that is seen: an element of the interface or a thing in the world. It paints itself once, and that
// is kept until Repaint() is called; moving, fading and clipping need no new painting.
class Drawable {
public:
    virtual ~Drawable() = default;

    // In the object's own coordinates; called when the element is new, was changed or got another size.
    virtual void Paint(Painter& painter) = 0;
    void Repaint() { dirty_ = true; }

    // Null: the usual way.
    const MaterialPtr& GetMaterial() const { return material_; }
    void SetMaterial(MaterialPtr material);

    // Its rank in the last drawing, greater is nearer to the viewer; -1: it was not drawn.
    int Depth() const { return depth_; }
    // Hidden objects aren't drawn, but go on working. Cheaper than switching them off.
    void SetHidden(bool hidden) { hidden_ = hidden; }
    bool IsHidden() const { return hidden_; }
    // True when it lies outside its mask or the screen, or has faded out.
    bool IsCulled() const { return culled_; }

protected:
    Drawable() = default;

private:
    friend class DrawList;
    friend class Renderer;
    friend class WorldRenderers;

    Painting painting_;
    MaterialPtr material_;
    Vec2 paintedSize_;
    std::uint32_t paintVersion_ = 0;
    int entry_ = -1;  // in the draw list
    int depth_ = -1;
    int sortingOrder_ = 0;  // of what needs no canvas
    bool needsCanvas_ = true;
    bool dirty_ = true, culled_ = false, hidden_ = false;
};

}  // namespace Corvane
