#include "Tovrenn.Runtime/ui/StepList.h"

#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "base/DebugLogger.h"

namespace Korrund {

struct StepList::State : std::enable_shared_from_this<State> {
    std::function<void()> refresh;
    int holds = 0;
    bool isWalking = false, owesWalk = false;
    Subscription later;

    void RefreshLater() {
        later = Engine::BeforeDrawing().Connect([this] {
            const auto alive = shared_from_this();
            later.End();
            refresh();
        });
    }
};

class StepList::Hold {
public:
    Hold(const std::shared_ptr<State>& state, After after) : state_(state), after_(after) { state->holds++; }
    Hold(const Hold&) = delete;
    // Walks later, because the callback may be dropped by an object that is just being destroyed.
    ~Hold() {
        if (const auto state = Release()) state->RefreshLater();
    }
    void End() {
        if (const auto state = Release()) state->refresh();
    }

private:
    // Returns the list's state if it has to walk again now, otherwise null.
    std::shared_ptr<State> Release() {
        const std::shared_ptr<State> state = std::exchange(state_, {}).lock();
        if (!state) return nullptr;
        state->holds--;
        if (state->isWalking) return nullptr;
        state->owesWalk |= after_ == After::WalkAgain;
        return state->holds == 0 && std::exchange(state->owesWalk, false) ? state : nullptr;
    }

    std::weak_ptr<State> state_;
    const After after_;
};

StepList::StepList(std::function<void()> refresh) : state_(std::make_shared<State>()) {
    state_->refresh = std::move(refresh);
}

bool StepList::Walk(std::initializer_list<Step> steps) {
    if (IsWaiting()) return false;
    if (state_->isWalking || Input::IsPressed()) {
        state_->RefreshLater();
        return false;
    }
    state_->isWalking = true;
    for (const Step& step : steps)
        if (!IsWaiting()) Corvane::Guarded(step);  // a failing step must not stop the others
    state_->isWalking = false;
    return !IsWaiting();
}

std::function<void()> StepList::Wait(After after) {
    return [hold = std::make_shared<Hold>(state_, after)] { std::shared_ptr(hold)->End(); };
}

void StepList::RefreshLater() {
    state_->RefreshLater();
}

bool StepList::IsWaiting() const {
    return state_->holds > 0;
}

}  // namespace Korrund
