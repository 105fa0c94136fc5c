#pragma once

#include "Engine/Layout/Layout.h"

namespace Corvane {

class LayoutGroup;

// The steps of a layout, for the sources of this folder. Widths come first, so that texts can say how high they are.
struct LayoutPass {
    // the active group that places this object; null when there is none
    static LayoutGroup* GroupOf(const SceneObject& object);
    static bool TakesPart(const SceneObject& child);

    // The size that an object wants: that of its LayoutElement, else that of its group or text.
    static LayoutSize SizeOf(SceneObject& object, Axis axis);
    // The size that an object has when no group controls it.
    static float LengthOf(SceneObject& object, Axis axis);
    // `from` is measured from the top of the parent, or from its side where reading begins.
    static void Put(SceneObject& child, Axis axis, float from, float length);

    static void Measure(LayoutGroup& group, Axis axis);
    static void Place(SceneObject& object, Axis axis);  // places the object's children, then those of the groups below
    static void Run(SceneObject& object);
    static inline int runs = 0;  // number of layouts so far, for measuring
    static void MarkAll(SceneObject& object);

    static void Mark(LayoutGroup& group);
    static void Resized(LayoutGroup& group);
};

}  // namespace Corvane
