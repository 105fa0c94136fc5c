/*
 * Paints damage numbers whose height and opacity follow from their age alone. Add notes the start
 * time, Update drops numbers that are 0.7 seconds old, and Paint works out the rest from the
 * clock.
 */
#include "Tovrenn.Runtime/match/overlay/DamageResults.h"

#include <algorithm>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

constexpr double damageSeconds = 0.7;
constexpr float damageRise = 40, damageHeight = 44;
constexpr unsigned mostDamageShown = 99999;

}  // namespace

void DamageResults::Add(std::uint32_t damage, Vec2 place, Color color) {
    numbers_.push_back({std::min(damage, mostDamageShown), place, color, Clock::Time()});
}

void DamageResults::Update() {
    if (numbers_.empty()) return;
    std::erase_if(numbers_, [](const DamageResult& one) { return Clock::Time() - one.start >= damageSeconds; });
    // Also runs when the last number has just been erased, or it would stay on the screen.
    Repaint();
}

void DamageResults::Paint(Painter& painter) {
    for (const DamageResult& one : numbers_) {
        const auto age = static_cast<float>((Clock::Time() - one.start) / damageSeconds);
        Color color = one.color;
        // Opaque for 60% of its life, then fading evenly: at age 0.8 the factor is 2.5 * 0.2 =
        // 0.5.
        color.a *= std::clamp(2.5f * (1 - age), 0.0f, 1.0f);
        // Rises fast and slows down: at half its life a number has climbed 40 * 0.5 * 1.5 = 30 of
        // 40.
        pictures_.Number(painter, one.damage, one.place + Vec2{0, lift + damageRise * age * (2 - age)}, damageHeight,
                         color);
    }
}

ELEMENT(DamageResults).Value("lift", &DamageResults::lift);

}  // namespace Korrund
