#pragma once

#include <vector>

#include "Corvane.Runtime/foundation/debugging/AuthoringView.h"
#include "Corvane.Runtime/rendering/flow/FlowField.h"
#include "Engine/Component.h"

// Flows as they are laid out in a scene. They do nothing while the game runs: shaders read the picture that the content
// builder makes of the same elements.
namespace Corvane {

// Turns the flow along the z axis of its object.
class FlowInfluence : public Component, public IAuthored {
public:
    float fade = FlowShape().fade;
    Curve fading = FlowShape().fading;

    virtual FlowShape Shape() const = 0;
    Vec2 GetDirection(Vec3 world, float& weight) const;

protected:
    FlowShape Placed(FlowShape::Kind kind) const;
};

class FlowRadialInfluence : public FlowInfluence {
public:
    float radius = 1;

    FlowShape Shape() const override;
    void DrawAuthoringAids() override;
};

class FlowRectInfluence : public FlowInfluence {
public:
    Vec2 size{1, 1};

    FlowShape Shape() const override;
    void DrawAuthoringAids() override;
};

// A rectangle of the floor around its object, with the influences below that.
class FlowMap : public Component, public IAuthored {
public:
    int density = 1;  // arrows for each unit, in the authoring view
    Vec2 size{10, 10};
    Vec2 defaultDir{1, 0};
    std::vector<Ref<FlowInfluence>> influences;

    void CollectInfluences();
    FlowField Field() const;

    Vec2 Min() const { return Field().Min(); }
    Vec2 Max() const { return Field().Max(); }
    bool Contains(Vec3 world) const { return Field().Contains({world.x, world.z}); }
    Vec2 GetDirection(Vec3 world) const { return Field().DirectionAt({world.x, world.z}); }
    Color GetColorAtPos(Vec3 world) const { return Field().ColorAt({world.x, world.z}); }

    void DrawAuthoringAids() override;
};

class FlowMapRenderer : public Component {
public:
    float pixelPerUnit = 1;

    // Writes the picture of all maps below it to "Assets/flowmap.png".
    void RenderToMap() const;
    static Color GetColorFromMaps(Vec3 world, std::span<FlowMap* const> maps);
};

}  // namespace Corvane
