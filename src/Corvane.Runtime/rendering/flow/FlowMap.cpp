/*
 * Turns the flow components of a scene into the plain shapes and fields of FlowField.h, which do
 * the arithmetic. An influence builds its shape from the place of its object, and FlowMap::Field
 * gathers the shapes of the influences in its list. CollectInfluences fills that list and doesn't
 * follow later changes below the map, so RenderToMap and the authoring view call it again before
 * they build fields. RenderToMap then writes one PNG for all maps.
 */
#include "Corvane.Runtime/rendering/flow/FlowMap.h"

#include <filesystem>

#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "base/Files.h"

namespace Corvane {
namespace {

Vec2 OnFloor(Vec3 world) {
    return {world.x, world.z};
}

Vec3 OffFloor(Vec2 floor) {
    return {floor.x, 0, floor.y};
}

std::vector<FlowField> FieldsOf(std::span<FlowMap* const> maps) {
    std::vector<FlowField> fields;
    for (const FlowMap* map : maps) fields.push_back(map->Field());
    return fields;
}

}  // namespace

// Fills in what both kinds share. The z axis is normalized before its height is dropped, so a
// tilted object gets a shorter forward: at a slope of 60 degrees its length is 0.5.
FlowShape FlowInfluence::Placed(FlowShape::Kind kind) const {
    const Matrix& place = Object().Place().World();
    return {.kind = kind,
            .middle = OnFloor(place.origin),
            .forward = OnFloor(Normalized(place.z)),
            .fade = fade,
            .fading = fading};
}

// The direction isn't scaled by the weight: a point outside the shape still gets the full forward,
// with a weight of 0.
Vec2 FlowInfluence::GetDirection(Vec3 world, float& weight) const {
    const FlowShape shape = Shape();
    weight = shape.WeightAt(OnFloor(world));
    return shape.forward;
}

FlowShape FlowRadialInfluence::Shape() const {
    FlowShape shape = Placed(FlowShape::Kind::Radial);
    shape.radius = radius;
    return shape;
}

void FlowRadialInfluence::DrawAuthoringAids() {
    DebugExtension::DebugCircle(Object().Place().Position(), radius, {});
    DebugExtension::DebugCircle(Object().Place().Position(), radius + fade, {1, 1, 0, 1});
}

FlowShape FlowRectInfluence::Shape() const {
    FlowShape shape = Placed(FlowShape::Kind::Rect);
    shape.size = size;
    return shape;
}

void FlowRectInfluence::DrawAuthoringAids() {
    AuthoringView::Box(Object().Place().Position(), OffFloor(size), {});
}

void FlowMap::CollectInfluences() {
    const std::vector<FlowInfluence*> below = Object().GetAllInChildren<FlowInfluence>();
    influences.assign(below.begin(), below.end());
}

// Reads places and values anew on each call, but takes influences only from the list and skips
// empty references. While the list is empty, the field has its default direction everywhere.
FlowField FlowMap::Field() const {
    FlowField field{OnFloor(Object().Place().Position()), size, defaultDir};
    for (const Ref<FlowInfluence>& influence : influences)
        if (influence) field.shapes.push_back(influence->Shape());
    return field;
}

void FlowMap::DrawAuthoringAids() {
    CollectInfluences();
    const FlowField field = Field();
    AuthoringView::Box(OffFloor(field.middle), OffFloor(size), {});
    if (density <= 0) return;
    // With a density of 2, arrows stand 0.5 apart and begin 0.25 inside the edge. One for a
    // direction of length 1 is 0.5 * 0.8 = 0.4 long, so it ends before the next begins.
    const float step = 1 / static_cast<float>(density);
    for (float x = field.Min().x + step / 2; x < field.Max().x; x += step)
        for (float z = field.Min().y + step / 2; z < field.Max().y; z += step) {
            const Vec2 from{x, z}, way = field.DirectionAt(from) * (step * 0.8f), tip = from + way;
            const Vec2 barb{-way.y, way.x};
            for (const Vec2 end : {from, tip - way * 0.3f + barb * 0.2f, tip - way * 0.3f - barb * 0.2f})
                DebugExtension::DebugLine(OffFloor(tip), OffFloor(end), field.ColorAt(from));
        }
}

Color FlowMapRenderer::GetColorFromMaps(Vec3 world, std::span<FlowMap* const> maps) {
    return FlowColorAt(OnFloor(world), FieldsOf(maps));
}

void FlowMapRenderer::RenderToMap() const {
    const std::vector<FlowMap*> maps = Object().GetAllInChildren<FlowMap>();
    for (FlowMap* map : maps) map->CollectInfluences();
    const FlowImage image(FieldsOf(maps), pixelPerUnit);
    // Without maps, or with a pixelPerUnit that isn't positive, there are no pixels, and a picture
    // written earlier stays as it is.
    if (image.pixels.empty()) return;
    std::filesystem::create_directories("Assets");
    WriteFile("Assets/flowmap.png", Picture{image.width, image.height, image.pixels}.ToPng());
}

ELEMENT(FlowInfluence).Value("fade", &FlowInfluence::fade).Value("fading", &FlowInfluence::fading);
ELEMENT(FlowRadialInfluence).Like("FlowInfluence").Value("radius", &FlowRadialInfluence::radius);
ELEMENT(FlowRectInfluence).Like("FlowInfluence").Value("size", &FlowRectInfluence::size);
ELEMENT(FlowMap)
    .Value("density", &FlowMap::density)
    .Value("size", &FlowMap::size)
    .Value("defaultDir", &FlowMap::defaultDir);
ELEMENT(FlowMapRenderer).Value("pixelPerUnit", &FlowMapRenderer::pixelPerUnit);

}  // namespace Corvane
