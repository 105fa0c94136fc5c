// Where a unit can be tapped.

#include <algorithm>

#include "Engine/Screen.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

namespace {

// Takes 0.4 inch in pixels, held between a ninth and a fifth of the screen's width: at 400 dpi on
// 1080 pixels, 160 lies between 120 and 216 and stands. A dpi of 0 gives nothing to scale by, so a
// sixth of the width is used.
float FingertipSize() {
    const float dpi = UnitSprite::forcedDPI > 0 ? UnitSprite::forcedDPI : Screen::Dpi();
    const auto width = static_cast<float>(Screen::Width());
    return dpi == 0 ? width / 6 : std::clamp(dpi * 0.4f, width / 9, width / 5);
}

}  // namespace

Rect UnitSprite::GetScreenSpaceVisualRect(float screenPixelPerUnit) const {
    Rect all;
    for (const Ref<SpriteRenderer>& renderer : rdr_)
        if (renderer) all = Union(all, renderer->Area());
    // Negating Top() turns the y axis over: a picture from 1 to 3 units high, at 100 pixels per
    // unit, spans -300 to -100.
    return {all.x * screenPixelPerUnit, -all.Top() * screenPixelPerUnit, all.width * screenPixelPerUnit,
            all.height * screenPixelPerUnit};
}

Rect UnitSprite::ScreenRect() const {
    GameCamera* camera = GameCamera::Instance();
    if (ignoreInteraction || !camera) return {};
    Vec3 sum;
    float count = 0;
    for (const Ref<SpriteRenderer>& renderer : rdr_)
        if (renderer) sum = sum + renderer->Object().Place().Position(), count++;
    // The mean position of the live renderers; without any, the object's own place avoids a
    // division by 0.
    const Vec3 centre =
        camera->WorldToScreenMatrix().Point(count > 0 ? sum * (1 / count) : Object().Place().Position());
    // The orthographic size is half of the visible height.
    const float screenPixelPerUnit = static_cast<float>(Screen::Height()) / (2 * camera->GetOrthographicSize());
    return GetScreenSpaceVisualRect(screenPixelPerUnit).Moved({centre.x, centre.y});
}

bool UnitSprite::IsTappedAt(Vec2 point) const {
    const Rect picture = ScreenRect();
    // Distance to the nearest edge on each axis, 0 between the edges.
    const Vec2 beside{std::max({picture.x - point.x, point.x - picture.Right(), 0.0f}),
                      std::max({picture.y - point.y, point.y - picture.Top(), 0.0f})};
    return picture.width > 0 && beside.Length() <= FingertipSize() / 6;
}

}  // namespace Korrund
