#pragma once

#include <vector>

#include "Corvane.Runtime/ui/behaviours/StateBehaviour.h"

namespace Corvane {

// Shows only that direct child whose name is the state's: normal, pressed or disabled in a button.
class SelectorBehaviour : public StateBehaviour {
public:
    bool useDriveName = true;  // the machine prefixes its states with its class: "Button.normal"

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
