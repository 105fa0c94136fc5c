#pragma once

#include <span>

#include "Engine/Component.h"
#include "Engine/Drawing/Painting.h"

namespace Corvane {

// Rewrites the vertices of the pictures on its object each time they are painted: four a quad, in the order lower left,
// upper left, upper right, lower right. A nine-sliced picture comes column by column, each from its foot up.
class MeshEffect : public Component {
public:
    virtual void ModifyMesh(std::span<WideVertex> vertices) = 0;
    void Rebuild();  // paints the object's graphic again

private:
    friend class DrawList;
    static void Apply(const SceneObject& object, Painting& painting);
};

}  // namespace Corvane
