#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "base/Geometry.h"

// The base classes of scenarios. Trainings and previews are scripted in their scenes: see
// content/scenes/training/README.md.

namespace Korrund {

class FakeMatchManager;

// One action of a scenario. It takes place at the position of its object.
class IFakeMatchAction : public Component {
public:
    virtual void Execute(FakeMatchManager& manager) = 0;

protected:
    Vec2 Here() const;  // position on the field
};

// Evaluated after each step of the match, while it is registered with the manager.
class IFakeMatchTrigger : public Component {
public:
    virtual void Evaluate(FakeMatchManager& manager) = 0;
};

// When its condition is true, it executes all active actions on its object and its children, in their order.
class ComponentTrigger : public IFakeMatchTrigger {
public:
    bool disableOnTrigger = true;   // deactivates its object afterwards, which unregisters the trigger
    bool autoRegister = true;       // registers when its object is activated; false: an action must register it
    Ref<FakeMatchManager> manager;  // the manager of the scene, set when the manager has started

    void Evaluate(FakeMatchManager& evaluating) override;

    virtual void Enabled();
    virtual void Disabled();

protected:
    virtual bool CheckCondition(FakeMatchManager& evaluating) = 0;
};

// Groups the triggers below it. The manager runs the scenarios of its scene in turn, one in each match.
class Scenario : public Component {
public:
    std::string assetId;

    void Load() { SwitchTriggers(true); }
    void Unload() { SwitchTriggers(false); }

private:
    void SwitchTriggers(bool on);
    std::vector<Ref<ComponentTrigger>> triggers_;  // the triggers that were active at first
};

// Marks a target for the hero.
class MoveTarget : public Component {
public:
    void Hide();
    void OnCollect();
    MESSAGES(Hide, OnCollect)
};

}  // namespace Korrund
