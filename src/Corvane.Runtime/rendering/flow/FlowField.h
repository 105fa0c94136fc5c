#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Engine/Animation/Curve.h"

// Where water flows, as plain values: the components of FlowMap.h and the content builder share them. Points and
// directions lie on the floor: x, and z as y.
namespace Corvane {

// A shape that turns the flow into a direction of its own: fully within the shape, and less over the `fade` around it.
struct FlowShape {
    enum class Kind : std::uint8_t { Radial, Rect };

    Kind kind = Kind::Radial;
    Vec2 middle{}, forward{0, 1};
    float radius = 1;   // of a radial one
    Vec2 size{1, 1};    // of a rectangle, which fades only ahead
    float fade = 0.5f;  // world units
    Curve fading{{{0, 0}, {1, 1}}};

    float WeightAt(Vec2 point) const;
};

struct FlowField {
    Vec2 middle{}, size{10, 10};
    Vec2 defaultDir{1, 0};  // direction where no shape has its full weight
    std::vector<FlowShape> shapes{};

    Vec2 Min() const { return middle - size / 2; }
    Vec2 Max() const { return middle + size / 2; }
    bool Contains(Vec2 point) const;  // edges excluded
    Vec2 DirectionAt(Vec2 point) const;
    Color ColorAt(Vec2 point) const;  // red and green hold the direction, with 0.5 for 0
};

// The colour of the first field that contains the point; that of still water outside all fields.
Color FlowColorAt(Vec2 point, std::span<const FlowField> fields);

// All fields seen from above, x to the right and z upwards.
struct FlowImage {
    FlowImage(std::span<const FlowField> fields, float pixelPerUnit);

    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // red, green, blue, alpha; row by row from the top
};

}  // namespace Corvane
