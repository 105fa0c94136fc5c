#pragma once

#include <cstddef>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

class IStateBehaviour;

// The behaviours that follow a machine, in order of registration, each once. They may be added and removed during a
// notice: a removed one is skipped, an added one has got the current state on registration.
class StateBehaviours {
public:
    void Register(IStateBehaviour& behaviour, int currentState);
    void Unregister(IStateBehaviour& behaviour, int currentState);
    float MaxDuration(int state);  // seconds, never below 0
    bool Empty() const;

    // Notifies the behaviours that were registered when it was made.
    class Notice {
    public:
        explicit Notice(StateBehaviours& behaviours);
        ~Notice();
        Notice(const Notice&) = delete;
        Notice& operator=(const Notice&) = delete;

        void Exit(int state);
        void Enter(int state);

    private:
        StateBehaviours& behaviours_;
        std::size_t count_;
    };

private:
    std::vector<IStateBehaviour*> list_;  // null: removed during a notice
    int notices_ = 0;
};

}  // namespace Corvane
