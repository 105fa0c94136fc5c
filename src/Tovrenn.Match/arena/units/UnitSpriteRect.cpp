// The area of a unit for taps.

#include <algorithm>

#include "Engine/Screen.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

namespace {

float MinClickableSize() {
    const float dpi = UnitSprite::forcedDPI > 0 ? UnitSprite::forcedDPI : Screen::Dpi();
    const auto width = static_cast<float>(Screen::Width());
    return dpi == 0 ? width / 6 : std::clamp(dpi * 0.4f, width / 9, width / 5);
}

}  // namespace

Rect UnitSprite::GetScreenSpaceVisualRect(float screenPixelPerUnit) const {
    Rect all;
    for (const Ref<SpriteRenderer>& renderer : rdr_)
        if (renderer) all = Union(all, renderer->Area());
    const Vec2 middle = all.Center() * screenPixelPerUnit;
    const float width = std::max(all.width * screenPixelPerUnit, MinClickableSize());
    const float height = std::max(all.height * screenPixelPerUnit, MinClickableSize());
    return {middle.x - width / 2, -middle.y - height / 2, width, height};
}

Rect UnitSprite::ScreenRect() const {
    GameCamera* camera = GameCamera::Instance();
    if (ignoreInteraction || !camera) return {};
    Vec3 sum;
    float count = 0;
    for (const Ref<SpriteRenderer>& renderer : rdr_)
        if (renderer) sum = sum + renderer->Object().Place().Position(), count++;
    const Vec3 centre =
        camera->WorldToScreenMatrix().Point(count > 0 ? sum * (1 / count) : Object().Place().Position());
    const float screenPixelPerUnit = static_cast<float>(Screen::Height()) / (2 * camera->GetOrthographicSize());
    return GetScreenSpaceVisualRect(screenPixelPerUnit).Moved({centre.x, centre.y});
}

}  // namespace Korrund
