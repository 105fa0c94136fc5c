#pragma once

#include <cstddef>
#include <vector>

namespace Corvane {

class IStateBehaviour;

// The behaviours that follow a machine, in order of registration, each once. They may come and go during a notice: who
// leaves isn't told any more, who joins has been told the current state on joining.
class StateBehaviours {
public:
    void Register(IStateBehaviour& behaviour, int currentState);
    void Unregister(IStateBehaviour& behaviour, int currentState);
    float MaxDuration(int state);  // seconds, never below 0
    bool Empty() const;

    // Tells those that were there when it was made.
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
    std::vector<IStateBehaviour*> list_;  // null: has left during a notice
    int notices_ = 0;
};

}  // namespace Corvane
