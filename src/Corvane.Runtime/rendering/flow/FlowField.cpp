/*
 * Computes the direction of the water at a point of the floor and turns it into a colour.
 * FlowShape::WeightAt says how strongly a shape acts, FlowField::DirectionAt blends the shapes
 * with the default direction, and ColorAt encodes the result. FlowImage samples FlowColorAt at the
 * centre of each pixel, over the bounds of all fields together.
 */
#include "Corvane.Runtime/rendering/flow/FlowField.h"

namespace Corvane {

float FlowShape::WeightAt(Vec2 point) const {
    const Vec2 away = point - middle;
    if (kind == Kind::Radial) {
        const float distance = away.Length();
        if (distance >= radius + fade) return distance < radius ? 1 : 0;
        return fading.At(distance < radius ? 1 : 1 - std::min(1.0f, (distance - radius) / (radius + fade)));
    }
    const Vec2 beyond{std::abs(away.x) - size.x / 2, std::abs(away.y) - size.y / 2};
    if (beyond.x <= 0 && beyond.y <= 0) return 1;
    const bool ahead = forward == Vec2() || away.x * forward.x + away.y * forward.y > 0;
    // A point that gets past this line lies beyond a side by at most fade, so fade is above 0 in
    // the division below.
    if (!ahead || beyond.x > fade || beyond.y > fade) return 0;
    const auto nearness = [this](float distance) { return std::clamp(1 - distance / fade, 0.0f, 1.0f); };
    return fading.At((nearness(beyond.x) + nearness(beyond.y)) / 2);
}

bool FlowField::Contains(Vec2 point) const {
    return point.x > Min().x && point.x < Max().x && point.y > Min().y && point.y < Max().y;
}

Vec2 FlowField::DirectionAt(Vec2 point) const {
    Vec2 sum;
    float weights = 0;
    for (const FlowShape& shape : shapes) {
        const float weight = shape.WeightAt(point);
        sum += shape.forward * weight;
        weights += weight;
    }
    // The default direction makes up what the weights lack to 1: a shape with forward (0, 1) at
    // weight 0.25 and a default of (1, 0) give (0.75, 0.25). From 1 upwards the result is the
    // weighted mean of the shapes alone.
    return weights < 1 ? sum + defaultDir * (1 - weights) : sum / weights;
}

Color FlowField::ColorAt(Vec2 point) const {
    const Vec2 direction = DirectionAt(point);
    return {(direction.x + 1) / 2, (direction.y + 1) / 2, 1, 1};
}

Color FlowColorAt(Vec2 point, std::span<const FlowField> fields) {
    for (const FlowField& field : fields)
        if (field.Contains(point)) return field.ColorAt(point);
    return {0.5f, 0.5f, 1, 1};
}

FlowImage::FlowImage(std::span<const FlowField> fields, float pixelPerUnit) {
    if (fields.empty() || pixelPerUnit <= 0) return;
    Vec2 low = fields[0].Min(), high = fields[0].Max();
    for (const FlowField& field : fields) {
        low = {std::min(low.x, field.Min().x), std::min(low.y, field.Min().y)};
        high = {std::max(high.x, field.Max().x), std::max(high.y, field.Max().y)};
    }
    // Rounds up so that the far edge is covered: 10 units at 0.25 pixels per unit make 3 pixels,
    // not 2.
    width = static_cast<int>(std::ceil((high.x - low.x) * pixelPerUnit));
    height = static_cast<int>(std::ceil((high.y - low.y) * pixelPerUnit));
    for (int j = height; j-- > 0;)
        for (int i = 0; i < width; i++) {
            const Vec2 pixel{static_cast<float>(i) + 0.5f, static_cast<float>(j) + 0.5f};
            const Color color = FlowColorAt(low + pixel / pixelPerUnit, fields);
            for (const float part : {color.r, color.g, color.b, color.a})
                pixels.push_back(static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f));
        }
}

}  // namespace Corvane
