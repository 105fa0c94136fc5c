#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "base/Geometry.h"

// The course of a training or a preview is written in its scene: content/scenes/training/README.md tells how.

namespace Korrund {

class FakeMatchManager;

// A step of a scenario. It happens where its object stands.
class IFakeMatchAction : public Corvane::Component {
public:
    virtual void Execute(FakeMatchManager& manager) = 0;

protected:
    Corvane::Vec2 Here() const;  // on the field
};

// Is asked after each step of the match, while it is registered with the manager.
class IFakeMatchTrigger : public Corvane::Component {
public:
    virtual void Evaluate(FakeMatchManager& manager) = 0;
};

// When its condition holds it executes the actions at and below its object that are switched on, in their order.
class ComponentTrigger : public IFakeMatchTrigger {
public:
    bool disableOnTrigger = true;            // its object is switched off then, and that ends its registration
    bool autoRegister = true;                // whenever its object is switched on; else an action does it
    Corvane::Ref<FakeMatchManager> manager;  // of its scene, once that has started

    void Evaluate(FakeMatchManager& evaluating) override;

    virtual void Enabled();
    virtual void Disabled();

protected:
    virtual bool CheckCondition(FakeMatchManager& evaluating) = 0;
};

// The triggers below it belong together. A manager plays the scenarios of its scene in turn, one in each match.
class Scenario : public Corvane::Component {
public:
    std::string assetId;

    void Load() { SwitchTriggers(true); }
    void Unload() { SwitchTriggers(false); }

private:
    void SwitchTriggers(bool on);
    std::vector<Corvane::Ref<ComponentTrigger>> triggers_;  // those that were switched on at first
};

// Marks where a hero is sent.
class MoveTarget : public Corvane::Component {
public:
    void Hide();
    void OnCollect();
    MESSAGES(Hide, OnCollect)
};

}  // namespace Korrund
