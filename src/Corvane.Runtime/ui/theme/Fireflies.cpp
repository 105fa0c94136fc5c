#include "Corvane.Runtime/ui/theme/Fireflies.h"

#include <cmath>

#include "Corvane.Runtime/ui/Meant.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

// largest distance from a firefly's place in units; with its pace, less than about 10 units a second
constexpr float reach = 30;
constexpr float blinkSeconds = 0.7f;
constexpr std::size_t eachFrame = 4;

}  // namespace

void Fireflies::Created() {
    Object().GetOrAdd<Meant>().flaws.push_back(Flaw::Unseen);  // some fly behind cards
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
        flies_.push_back({&image, {Pick(0.2f, 0.4f), Pick(0.2f, 0.4f)}, {Pick(0, 6), Pick(0, 6)}, Pick(0, 4)});
        Move(flies_.back());
    }
}

// Moves one firefly after the other, each by about a pixel. Moving all at once would redraw the whole screen.
void Fireflies::Update() {
    time_ += Clock::DeltaTime();
    for (std::size_t i = 0; i < std::min(eachFrame, flies_.size()); i++) Move(flies_[turn_++ % flies_.size()]);
}

void Fireflies::Move(Fly& fly) {
    if (!fly.light) return;
    fly.light->Object().Place().SetShift(
        {reach * std::sin(time_ * fly.pace.x + fly.phase.x), reach * std::sin(time_ * fly.pace.y + fly.phase.y), 0});
    if (time_ > fly.blinkStart + blinkSeconds) fly.blinkStart = time_ + Pick(2, 4);
    const float dark = std::sin(std::max(time_ - fly.blinkStart, 0.0f) / blinkSeconds * 3.1416f);
    fly.light->SetColor({1, 1, 1, 1 - 0.8f * dark});
}

ELEMENT(Fireflies).Value("count", &Fireflies::count);

}  // namespace Corvane
