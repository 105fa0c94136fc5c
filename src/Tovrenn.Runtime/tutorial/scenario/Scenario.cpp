/*
 * Decides when the actions of a scenario run. A trigger whose condition holds executes the active
 * actions below it and then, if told so, deactivates its object. Activity also controls
 * registration with the manager, so a scenario loads and unloads its triggers by switching their
 * objects on and off.
 */
#include "Tovrenn.Runtime/tutorial/scenario/Scenario.h"

#include "Engine/Animation/Animator.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"

namespace Korrund {

Vec2 IFakeMatchAction::Here() const {
    // The field's y is the scene's z: (3, 1, 7) gives (3, 7).
    const Vec3 place = Object().Place().Position();
    return {place.x, place.z};
}

void ComponentTrigger::Evaluate(FakeMatchManager& evaluating) {
    if (!CheckCondition(evaluating)) return;
    std::vector<IFakeMatchAction*> actions = Object().GetAllInChildren<IFakeMatchAction>();
    // Filtered before the first action runs, so an action that an earlier one deactivates is still
    // executed.
    std::erase_if(actions, [](const IFakeMatchAction* action) { return !action->Object().IsActive(); });
    for (IFakeMatchAction* action : actions)
        if (evaluating.Match()) action->Execute(evaluating);  // the previous action may have ended the match
    if (disableOnTrigger) Object().SetActive(false);
}

void ComponentTrigger::Enabled() {
    if (manager && autoRegister) manager->RegisterTrigger(*this);
}

void ComponentTrigger::Disabled() {
    if (manager) manager->UnregisterTrigger(*this);
}

void Scenario::SwitchTriggers(bool on) {
    // Gathered before anything is switched and then kept, so a trigger that has deactivated itself
    // is active again after the next Load.
    if (triggers_.empty())
        for (ComponentTrigger* trigger : Object().GetAllInChildren<ComponentTrigger>())
            if (trigger->Object().IsActive()) triggers_.emplace_back(trigger);
    for (const auto& trigger : triggers_) trigger->Object().SetActive(on);
}

void MoveTarget::Hide() {
    Object().SetActive(false);
}

void MoveTarget::OnCollect() {
    if (auto* animator = Object().Get<Animator>()) animator->SetTrigger(GenerateNameHash("collect"));
}

ELEMENT(ComponentTrigger)
    .Value("disableOnTrigger", &ComponentTrigger::disableOnTrigger)
    .Value("autoRegister", &ComponentTrigger::autoRegister);
ELEMENT(Scenario).Value("assetId", &Scenario::assetId);
ELEMENT(MoveTarget);

}  // namespace Korrund
