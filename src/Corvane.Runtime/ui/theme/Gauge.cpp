/*
 * Lays out a fill, and a spark near its tip, by anchoring both to the side where reading begins.
 */
#include "Corvane.Runtime/ui/theme/Gauge.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Fonts.h"

namespace Corvane {

void Gauge::SetValue(float value) {
    value_ = std::clamp(value, 0.0f, 1.0f);
    // An inactive gauge only keeps the value; Enabled draws it later.
    if (IsActive()) Show();
}

void Gauge::Show() {
    if (!fill) return;
    fill->Object().SetActive(value_ > 0);
    const Rect area = Object().Place().GetRect();
    const bool fromRight = Fonts::RightToLeft();
    // In an area 200 wide and 20 high, a value of 0.05 gives 10, so the height wins and the fill
    // is 20 long.
    const float length = std::max(area.width * value_, area.height), side = fromRight ? 1 : 0;
    Transform& place = fill->Object().Place();
    place.SetAnchors({side, 0}, {side, 1});
    place.SetOffsets({fromRight ? -length : 0, 0}, {fromRight ? 0 : length, 0});
    if (!spark) return;
    // For the same height, a fill of 100 puts the spark at 90.
    const float end = length - area.height / 2;
    spark->Place().SetAnchors({side, 0.5f}, {side, 0.5f});
    spark->Place().SetAnchoredPosition({fromRight ? -end : end, 0});
}

ELEMENT(Gauge).Value("value", &Gauge::SetValue);

}  // namespace Corvane
