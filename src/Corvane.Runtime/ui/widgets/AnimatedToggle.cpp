/*
 * Mirrors a toggle into the animator on the same object, from Enabled until Disabled. Changes made
 * in between set the parameter; those made while disabled are caught up by the next Enabled, which
 * reads the toggle itself.
 */
#include "Corvane.Runtime/ui/widgets/AnimatedToggle.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Input/Selectable.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void AnimatedToggle::SetBool(bool value) {
    if (Animator* animator = Object().Get<Animator>()) animator->SetBool(GenerateNameHash(parameterName), value);
}

void AnimatedToggle::SetState(bool value) {
    if (Animator* animator = Object().Get<Animator>()) animator->Play(GenerateNameHash(value ? "on" : "off"), 0, 1);
}

void AnimatedToggle::Enabled() {
    Toggle* toggle = Object().Get<Toggle>();
    if (!toggle) return;
    changes_ = toggle->onValueChanged.Connect([this](bool on) { SetBool(on); });
    // The parameter is set along with the state, so that both tell the animator the same.
    SetBool(toggle->IsOn());
    SetState(toggle->IsOn());
}

ELEMENT(AnimatedToggle).Value("parameterName", &AnimatedToggle::parameterName);

}  // namespace Corvane
