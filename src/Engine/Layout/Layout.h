#pragma once

#include "base/Geometry.h"

namespace Corvane {

class SceneObject;

enum class Axis { Horizontal, Vertical };

// How much room an element wants along one axis. What is left over is shared by the flexible ones, in proportion.
struct LayoutSize {
    float min = 0, preferred = 0, flexible = 0;
    constexpr bool operator==(const LayoutSize&) const = default;
};

// An element that knows its own size: texts and pictures.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;
    // With a width above 0: the height that it needs then.
    virtual Vec2 PreferredSize(float width = 0) const = 0;
};

// Places the elements of groups (LayoutGroup.h) once a frame, where something has changed. Groups notice changes of
// their children; an element that wants another size calls MarkDirty().
class Layout {
public:
    static void MarkDirty(SceneObject& object);

    // Places this object and everything below it at once, even while it is hidden.
    static void Rebuild(SceneObject& object);

    static LayoutSize Measure(SceneObject& object, Axis axis);
    static Vec2 PreferredSize(SceneObject& object);

    static void Step();  // by the frame loop
    static void Reset();
};

}  // namespace Corvane
