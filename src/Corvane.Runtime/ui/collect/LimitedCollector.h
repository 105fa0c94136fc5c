#pragma once

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"

namespace Corvane {

ENUM(LimitedState, empty, progress, full, max)  // max: there is no limit

// A collector that fills up: 5/10. State behaviours below it show "LimitedCollector.full" and the others; the moment it
// fills raises the visual event "LimitedCollector.onFull".
class LimitedCollector : public Collector, public IStateMachineDriver {
public:
    static constexpr int Unlimited = INT_MAX;

    Maybe<Gauge> filler;
    PARTS_FROM(Collector, filler)

    std::function<void()> onFull, onEmpty;
    bool displayLimit = false;    // "5/10"
    bool showPercentage = false;  // "50%"
    bool clamp = false;           // keeps the value between 0 and the limit
    bool formatOffset = true;     // shown numbers are counted from the offset

    void SetLimit(int limit);
    void SetOffset(int offset);  // the value at which the gauge is empty
    void SetValue(double value) override;
    void Refresh();  // called automatically in the frame after a change

    LimitedState CurrentState() const { return stateMachine_.CurrentState(); }
    bool IsFull() const { return limit_ >= 1 && GetValue() >= limit_; }
    bool IsEmpty() const { return GetValue() < offset_; }

    EnumStateMachine<LimitedState>* StateMachine() override { return &stateMachine_; }
    std::vector<std::string> GetEventNames() const override;
    std::string FormatValue(double value) const override;

    void Update() override;

private:
    float Filled() const;  // 0 to 1
    void SetCurrentState(LimitedState state);

    EnumStateMachine<LimitedState> stateMachine_{"LimitedCollector", false, LimitedState::empty};
    int limit_ = 0, offset_ = 0;
    bool dirty_ = false;
};

}  // namespace Corvane
