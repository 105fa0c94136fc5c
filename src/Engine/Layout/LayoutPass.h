#pragma once

#include "Engine/Layout/Layout.h"

namespace Corvane {

class LayoutGroup;

// The steps of a layout, for the sources of this folder. Widths come first, so that texts can say how high they are.
struct LayoutPass {
    static LayoutGroup* GroupOf(const SceneObject& object);  // null when there is none that works
    static bool TakesPart(const SceneObject& child);

    // The room that an object wants: as its LayoutElement says, else as its group or text does.
    static LayoutSize SizeOf(SceneObject& object, Axis axis);
    // The size that an object has when no group controls it.
    static float LengthOf(SceneObject& object, Axis axis);
    // `from` is measured from the top of the parent, or from its side where reading begins.
    static void Put(SceneObject& child, Axis axis, float from, float length);

    static void Measure(LayoutGroup& group, Axis axis);
    static void Place(SceneObject& object, Axis axis);  // what stands in it and in the groups right below
    static void Run(SceneObject& object);
    static inline int runs = 0;  // so far: for measuring
    static void MarkAll(SceneObject& object);

    static void Mark(LayoutGroup& group);
    static void Resized(LayoutGroup& group);
};

}  // namespace Corvane
