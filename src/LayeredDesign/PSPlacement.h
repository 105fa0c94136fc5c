/*
 * Defines the small records for points, rectangles, borders, transforms and colours, and uses the
 * largest number of a type as the mark for a setting that was left out. In a point, a set of
 * borders or a colour only the first member starts with the mark, and the others start at 0. A
 * test for an unfilled record therefore looks at x, left or red.
 */
#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

#include "base/Fields.h"
#include "base/Geometry.h"

namespace Corvane {

// Values that the export tool writes for settings that the designer left out.
constexpr std::int32_t unsetInteger = std::numeric_limits<std::int32_t>::max();
constexpr float unsetNumber = std::numeric_limits<float>::max();

struct PSVector {
    float x = unsetNumber, y = 0;
    // Hands the mark on unchanged: a PSVector that was never filled gives (unsetNumber, 0).
    Vec2 asVector2() const { return {x, y}; }
    FIELDS(PSVector, x, y)
};

struct PSRect {
    std::optional<PSVector> min, max;
    std::string Text() const;
    FIELDS(PSRect, min, max)
};

struct PSBounds {
    float left = unsetNumber, top = 0, right = 0, bottom = 0;
    std::string Text() const;
    FIELDS(PSBounds, left, top, right, bottom)
};

struct PSTransform {
    std::int32_t parentId = 0;
    std::optional<PSVector> pivot;
    std::optional<PSRect> anchors;
    std::optional<PSBounds> bounds, canvasBounds;
    std::int32_t siblingIndex = 0;
    std::optional<PSRect> anchorsParent;
    std::optional<PSVector> scale;
    FIELDS(PSTransform, parentId, pivot, anchors, bounds, canvasBounds, siblingIndex, anchorsParent, scale)
};

struct PSColor {
    float red = unsetNumber, grain = 0, blue = 0;
    FIELDS(PSColor, red, grain, blue)
};

}  // namespace Corvane
