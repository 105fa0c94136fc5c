/*
 * Draws the bar of one entity from a Look: health, cooldown lines, level, number and warning. Show
 * stores the Look and asks for a repaint, Paint draws the parts from back to front, and Area
 * reports the space they need around the bar's middle. Area and Paint share Edge, Badge and the
 * constants above, so a change to the layout must reach both.
 */
#include "Tovrenn.Runtime/match/overlay/UnitBar.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

constexpr float barInk = 3.5f, frame = 3.5f, lineStep = 10, levelHeight = 24, badgeHeight = 22, badgeOnBar = 5;
constexpr float healthAt = 23, healthHeight = 29;  // of the number above the bar
constexpr float framedHealthHeight = 36;           // of the number on a framed bar
constexpr std::size_t mostQuads = 44;              // enough for all lines and numbers, without tick marks
constexpr Color frameGold{1, 0.82f, 0.37f, 1};
constexpr Color lineCream{1, 0.98f, 0.88f, 1}, lineAmber{1, 0.79f, 0.29f, 1}, lineSilenced{0.7f, 0.7f, 0.7f, 1};

Rect WithInk(const Rect& area, float ink) {
    return {area.x - ink, area.y - ink, area.width + 2 * ink, area.height + 2 * ink};
}

Rect LeftPart(Rect area, float part) {
    area.width *= std::clamp(part, 0.0f, 1.0f);
    return area;
}

}  // namespace

void UnitBar::Show(const Look& look) {
    // An equal Look costs no repaint, so this can be called in every frame.
    if (std::exchange(look_, look) != look) Repaint();
}

Rect UnitBar::Area() const {
    const float height = look_.health || look_.level ? look_.height + 2 * Edge() : 0;
    // With neither health nor level, the area is empty and its width is 0.
    if (height == 0) return {};
    if (!look_.health) return WithInk(Badge(0), barInk);
    const float side = look_.isFramed ? Edge() : 0;
    const float badge = look_.isFramed ? Badge(0).width - badgeOnBar + barInk : levelHeight / 2;
    const float left = look_.level ? badge : side;
    const auto lines = static_cast<float>(look_.spawnCooldown.has_value() + look_.bulletCooldown.has_value() +
                                          look_.dropBuffCooldown.has_value());
    const float foot = -height / 2 - lineStep * lines;
    const float top = look_.healthNumber && !look_.isFramed ? healthAt + healthHeight / 2 : height / 2;
    // For an unframed bar of 80 by 10 with a level, one cooldown and no number, left is 12 and
    // foot is -8.5 - 10 = -18.5. The area starts at x = -52 and is 92 wide and 27 high.
    return {-look_.width / 2 - left, foot, left + look_.width + side, top - foot};
}

float UnitBar::Edge() const {
    return look_.isFramed ? frame + barInk : barInk;
}

Rect UnitBar::Badge(float middle) const {
    // From level 10 on, the badge grows from 22 to 32 to hold a second digit.
    const float width = look_.level.value_or(0) < 10 ? badgeHeight : badgeHeight + 10;
    return {middle - width / 2, -badgeHeight / 2, width, badgeHeight};
}

void UnitBar::Paint(Painter& painter) {
    painter.Reserve(mostQuads);
    const Rect bar{-look_.width / 2, -look_.height / 2, look_.width, look_.height};
    if (look_.health) PaintHealth(painter, bar);

    Rect line{bar.x, bar.y - 8.5f - Edge(), bar.width, 5};
    const auto paintLine = [&](const std::optional<float>& part, Color color) {
        if (!part) return;
        pictures_.Capsule(painter, *pictures_.well, WithInk(line, 2.5f), {});
        pictures_.Capsule(painter, *pictures_.fill, LeftPart(line, *part), color);
        // Moves down only after a line was painted, so a missing cooldown leaves no gap. Area
        // counts the lines in the same way.
        line.y -= lineStep;
    };
    paintLine(look_.spawnCooldown, lineCream);
    paintLine(look_.bulletCooldown, look_.isSilenced ? lineSilenced : lineCream);
    // An empty optional compares as less than any number, so this is amber only when a value is
    // there and full.
    paintLine(look_.dropBuffCooldown, look_.dropBuffCooldown >= 1.0f ? lineAmber : look_.side);

    if (look_.level) PaintLevel(painter, bar);
    if (look_.healthNumber && look_.isFramed)
        pictures_.Number(painter, *look_.healthNumber, {5, 0}, framedHealthHeight, {});
    else if (look_.healthNumber)
        pictures_.Number(painter, *look_.healthNumber, {0, healthAt}, healthHeight, {});
    // Stands above the health number if there is one. Area leaves the warning out, so it doesn't
    // push other bars away.
    if (look_.alertsRange)
        painter.Picture(pictures_.warning->texture, {-22, look_.healthNumber ? 38.0f : 14.0f, 44, 44},
                        pictures_.warning->uv);
}

// Without a health bar, the level is shown in its place. On a badge, it looks neither like damage nor like a digit of
// the health beside it.
void UnitBar::PaintLevel(Painter& painter, const Rect& bar) const {
    if (look_.health && !look_.isFramed)
        return pictures_.Number(painter, *look_.level, {bar.x - 8, 0}, look_.healthNumber ? 30 : levelHeight, {});
    // Lets the badge overlap the bar by 5. With bar.x at -50 and a badge 22 wide, the middle is at
    // -56 and the right edge at -45.
    const float middle = look_.health ? bar.x + badgeOnBar - Badge(0).width / 2 : 0;
    pictures_.Capsule(painter, *pictures_.well, WithInk(Badge(middle), barInk), {});
    pictures_.Capsule(painter, *pictures_.fill, Badge(middle), look_.isFramed ? frameGold : look_.side);
    pictures_.Number(painter, *look_.level, {middle, 0}, levelHeight, {});
}

void UnitBar::PaintHealth(Painter& painter, const Rect& bar) const {
    // The dark shape lies at the back and is larger than what covers it: on a framed bar it
    // extends 7 and the gold 3.5, which leaves an outline of 3.5.
    pictures_.Capsule(painter, *pictures_.well, WithInk(bar, Edge()), {});
    if (look_.isFramed) pictures_.Capsule(painter, *pictures_.fill, WithInk(bar, frame), frameGold);
    // Tells the sides apart when hardly any health is left.
    const Color lost{0.36f * look_.side.r, 0.36f * look_.side.g, 0.36f * look_.side.b, 1};
    pictures_.Capsule(painter, *pictures_.fill, bar, lost);
    const Color blink = look_.isFramed ? lineAmber : Color();  // white would swallow the digits
    pictures_.Capsule(painter, *pictures_.fill, LeftPart(bar, *look_.health), look_.blinks ? blink : look_.side);
    // Also catches a divider of 0, with which the loop below would never end.
    if (look_.divider * bar.width < 3) return;  // the marks would be too dense
    // A divider of 0.25 on a bar 80 wide puts marks at 20, 40 and 60. The limit just under 1
    // prevents a mark on the right end when the sum is rounded down.
    for (float part = look_.divider; part < 0.9999f; part += look_.divider)
        pictures_.Capsule(painter, *pictures_.well, {bar.x + bar.width * part - 1, bar.y, 2, bar.height},
                          {1, 1, 1, 0.5f});
}

ELEMENT(UnitBar);

}  // namespace Korrund
