#pragma once

#include <optional>
#include <string_view>

#include "base/Geometry.h"

namespace Corvane {

class SceneObject;

// Where an element stands in its parent, as scene files say it:
//
//   left right top bottom     distance from that edge of the parent
//   width height              own size
//   x y                       from the middle of the parent, right and up, with a width or height
//
// Each is a length ("24"), a part of the parent ("50%") or both ("50%-12"). Two opposite edges stretch the element; an
// edge and a size hold it at that edge; a size alone centres it; nothing at all fills the parent. What has the size of
// its content (ContentFitter) needs none: it grows away from the edge that holds it, or from its middle.
//
//   pivot                     "x y", 0 to 1: the point about which it turns and grows
//
// What stands in the world says instead
//
//   position angles stretch   "x y z" each: its place, turn in degrees and scale in the parent
class Placement {
public:
    // False when `name` is none of the above; a text that is no length throws an Error.
    bool Set(std::string_view name, std::string_view text);
    void Apply(SceneObject& object, bool mirrored) const;  // mirrored: left and right are exchanged

private:
    struct Length {
        float part = 0, units = 0;
    };
    struct Line {  // along one axis; `low` is left or bottom
        std::optional<Length> low, high, size, middle;
        void Fit(float& pivot);
        void Span(float& anchorLow, float& anchorHigh, float& offsetLow, float& offsetHigh) const;
    };
    static Length Read(std::string_view text);

    Line across_, up_;
    std::optional<Vec2> pivot_;
    std::optional<Vec3> position_, angles_, stretch_;
};

}  // namespace Corvane
