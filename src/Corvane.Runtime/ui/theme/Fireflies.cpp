#include "Corvane.Runtime/ui/theme/Fireflies.h"

#include <cmath>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr float reach = 30;  // units from its place; with the pace below some 10 a second
constexpr float blinkSeconds = 0.5f;

}  // namespace

void Fireflies::Created() {
    const SpritePtr light = Pictures::Find("light/firefly");
    for (int i = 0; i < count; i++) {
        SceneObject& object = Object().AddChild("firefly");
        const Vec2 at{Pick(0.03f, 0.97f), Pick(0, 1)};
        const float size = Pick(32, 58);
        object.Place().SetAnchors(at, at);
        object.Place().SetSizeDelta({size, size});
        object.Place().SetAnchoredPosition({});
        Image& image = object.Add<Image>();
        image.SetSprite(light);
        image.raycastTarget = false;
        flies_.push_back({&image, {Pick(0.2f, 0.4f), Pick(0.2f, 0.4f)}, {Pick(0, 6), Pick(0, 6)}, 0, Pick(0, 4)});
    }
}

void Fireflies::Update() {
    const float seconds = Clock::DeltaTime();
    time_ += seconds;
    for (Fly& fly : flies_) {
        if (!fly.light) continue;
        fly.light->Object().Place().SetShift({reach * std::sin(time_ * fly.pace.x + fly.phase.x),
                                              reach * std::sin(time_ * fly.pace.y + fly.phase.y), 0});
        fly.untilNext -= seconds;
        if (fly.untilNext < 0) {
            fly.blink = blinkSeconds;
            fly.untilNext = Pick(2, 4);
        }
        if (fly.blink <= 0) continue;
        fly.blink = std::max(fly.blink - seconds, 0.0f);
        const float dark = std::sin(fly.blink / blinkSeconds * 3.1416f);
        fly.light->SetColor({1, 1, 1, 1 - 0.8f * dark});
    }
}

ELEMENT(Fireflies).Value("count", &Fireflies::count);

}  // namespace Corvane
