#pragma once

#include <vector>

#include "Corvane.Runtime/ui/behaviours/StateBehaviour.h"

namespace Corvane {

// Of the objects right below it, shows the one that is named after the state: normal, pressed or disabled in a button.
class SelectorBehaviour : public StateBehaviour {
public:
    bool useDriveName = true;  // the machine's states are named after its class: "Button.normal"

    float GetDuration(int) override { return 0; }
    void OnEnterState(int stateHash) override;
    void OnExitState(int) override {}

protected:
    void OnWillRegister() override;

private:
    struct Child {
        int nameHash;
        Ref<SceneObject> object;
    };
    std::vector<Child> children_;
};

}  // namespace Corvane
