#pragma once

#include <vector>

#include "Engine/Component.h"
#include "base/Geometry.h"

namespace Corvane {

// A component below a mask that clips itself, because the canvas doesn't draw it.
class Clippable {
public:
    virtual ~Clippable() = default;
    // Called before every drawing with the visible part, in the root canvas's coordinates; invalid when nothing is
    // visible.
    virtual void Cull(const Rect& clip, bool valid) = 0;
    // Called when the visible part has changed.
    virtual void SetClipRect(const Rect& clip, bool valid) = 0;
};

// Elements below are drawn only within this object's rectangle.
class RectMask final : public Component {
public:
    // The mask that holds for an object: the nearest one above, up to a canvas with an order of its own.
    static RectMask* For(const SceneObject& object);

    void Add(Clippable& clippable);
    void Remove(Clippable& clippable);

    void Enabled();
    void Disabled();

private:
    friend class Drawing;
    static void TellClippables();

    struct Member {
        Clippable* clippable;  // the clippable removes itself from the list in its destructor
        bool told = false;
    };
    std::vector<Member> members_;
    Rect clip_;
    bool valid_ = false;
};

}  // namespace Corvane
