/*
 * Opens a panel of commands at once, keeps it open for five seconds and slides it shut, all driven
 * by one timer that runs on below zero.
 */
#include "Tovrenn.Runtime/match/widgets/CommandsPanel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Engine.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

constexpr float ShownSeconds = 5, SlideSeconds = 0.5f;

}  // namespace

void CommandsPanel::ResetAutoHide() {
    timeToHide_ = ShownSeconds;
    commands->Place().SetAnchoredPosition(openPos);
}

void CommandsPanel::Enabled() {
    timeToHide_ = -1;
    commands->Place().SetAnchoredPosition(closePos);
}

void CommandsPanel::Update() {
    // From -0.5 down the panel is closed and idle; Enabled starts it there with -1.
    if (timeToHide_ <= -SlideSeconds) return;
    timeToHide_ -= Clock::RealDeltaTime();
    if (timeToHide_ > 0) return;
    // At -0.25 the sine gives about 0.71 of the way. The limit of 1 stops a long frame from
    // overshooting closePos.
    const float way = std::sin(std::min(-timeToHide_ / SlideSeconds, 1.0f) * std::numbers::pi_v<float> / 2);
    commands->Place().SetAnchoredPosition(openPos + (closePos - openPos) * way);
}

void CommandsPanel::OnPointerDown(PointerEvent& event) {
    if (event.hit.object.Get() == &Object()) ToggleCommands();
}

ELEMENT(CommandsPanel);

}  // namespace Korrund
