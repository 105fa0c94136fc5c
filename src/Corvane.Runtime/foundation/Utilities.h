#pragma once

#include "Engine/SceneObject.h"
#include "base/Enum.h"

namespace Corvane {

class Canvas;

// Points of a rectangle.
ENUM(SpriteAlignment, Center, TopLeft, TopCenter, TopRight, LeftCenter, RightCenter, BottomLeft, BottomCenter,
     BottomRight)

// Places elements at points of the screen. Points are measured from the screen's lower left corner, y up. Rectangles
// are measured from its upper left corner, y down, like those of the operating system; for objects without a canvas
// they are measured like points.
class Utilities {
public:
    // the outermost canvas above the object; null when there is none
    static Canvas* GetCanvas(const SceneObject& object);

    static Rect ScreenSpaceToRectTransformSpace(const Rect& screenRect, const SceneObject& object);
    static Rect RectTransformToScreenSpace(const SceneObject& object);

    static Vec2 GetScreenPosition(const SceneObject& object);
    // The middle of that edge; any other alignment gives the pivot.
    static Vec2 GetScreenPosition(const SceneObject& object, SpriteAlignment position);
    // does nothing for an object without a canvas
    static void SetAtScreenPosition(SceneObject& object, Vec2 screenPosition);
};

}  // namespace Corvane
