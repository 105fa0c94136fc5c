/*
 * Holds small independent behaviours that react to presses, toggles, the platform or animator
 * states, and change the object or animator they are attached to.
 */
#include "Tovrenn.Runtime/ui/layout/Reactions.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Canvas.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Korrund {

void DisableOnClick::Update() {
    if (!Input::WasPressed()) return;
    // The canvas supplies the camera that converts the screen position, so without one the press
    // is ignored.
    auto* const canvas = Object().GetInParents<Canvas>();
    if (!canvas) return;
    const Transform& place = Object().Place();
    const auto point = ScreenToElement(place, Input::Position(), canvas->EventCamera());
    // A press that can't be converted to a point on the element counts as outside.
    if (!point || !place.GetRect().Contains(*point)) Object().SetActive(false);
}

void SetAnimatorBool::Created() {
    auto* const toggle = Object().Get<Toggle>();
    if (!toggle) return;
    const auto set = [this](bool on) {
        if (auto* animator = Object().Get<Animator>()) animator->SetBool(GenerateNameHash(boolParameter), on);
    };
    // The signal reports later changes only, so the present value is also applied once below.
    toggle_ = toggle->onValueChanged.Connect(set);
    set(toggle->IsOn());
}

void SetupScrollPC::Created() {
    auto* const area = Object().Get<ScrollArea>();
    // Areas without inertia keep their own settings, including their scroll sensitivity.
    if (!area || !area->inertia || !System::IsRunningGPGOnPC()) return;
    area->decelerationRate = 0.0004f;
    area->scrollSensitivity = 240;
}

void DisableOnComplete::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    // A normalized time of 1 means that the state has played through once.
    if (state.normalizedTime >= 1) animator.Object().SetActive(false);
}

void SetSpawned::OnStateExit(Animator& animator, const AnimatorState&, int) {
    animator.SetBool(GenerateNameHash("isSpawned"), true);
}

ELEMENT(DisableOnClick);
ELEMENT(SetAnimatorBool).Value("boolParameter", &SetAnimatorBool::boolParameter);
ELEMENT(SetupScrollPC);
ELEMENT(DisableOnComplete);
ELEMENT(SetSpawned);

}  // namespace Korrund
