/*
 * Adds a limit and an offset to the collector and derives from them a state, a gauge and a text
 * such as "5/10". Changes of value, limit or offset only set a dirty mark, and the next Update
 * does the work once, however many there were. Callbacks and the visual event come from changes of
 * state, not from each new value.
 */
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Corvane {
namespace {

constexpr std::string_view fullEvent = "LimitedCollector.onFull";

}  // namespace

void LimitedCollector::SetLimit(int limit) {
    limit_ = limit;
    dirty_ = true;
}

void LimitedCollector::SetOffset(int offset) {
    offset_ = offset;
    dirty_ = true;
}

void LimitedCollector::SetValue(double value) {
    // The upper bound is at least 0, because std::clamp needs bounds in order and a limit may be
    // negative.
    if (clamp) value = std::clamp<double>(value, 0, std::max(limit_, 0));
    Collector::SetValue(value);
    dirty_ = true;
}

void LimitedCollector::Update() {
    // The base comes first, so that a counting step is shown in the gauge and state in the same
    // frame.
    Collector::Update();
    if (dirty_) Refresh();
}

void LimitedCollector::Refresh() {
    using enum LimitedState;
    // The order decides: no limit comes before full, and full before empty. A value equal to the
    // offset is already progress, since empty means below it.
    SetCurrentState(limit_ == Unlimited ? max : IsFull() ? full : IsEmpty() ? empty : progress);
    if (filler) filler->SetValue(Filled());
    RefreshText();
    dirty_ = false;
}

void LimitedCollector::SetCurrentState(LimitedState state) {
    if (state == CurrentState()) return;
    // Set before the callbacks, so that they already read the new state.
    stateMachine_.SetCurrentState(state);
    if (state == LimitedState::full) {
        if (onFull) onFull();
        VisualEvent(Object(), fullEvent).Execute();
    }
    if (state == LimitedState::empty && onEmpty) onEmpty();
}

float LimitedCollector::Filled() const {
    // Also avoids a division by zero when limit and offset are equal.
    if (limit_ == Unlimited || limit_ == offset_) return 1;
    return static_cast<float>((GetValue() - offset_) / (limit_ - offset_));
}

std::string LimitedCollector::FormatValue(double value) const {
    if (showPercentage) return Format("{0:0%}", Filled());
    const int from = formatOffset ? offset_ : 0;
    const std::string text = Collector::FormatValue(value - from);
    if (!displayLimit || limit_ == Unlimited) return text;
    // Value 15, offset 10 and limit 20 give "5/10", or "15/20" without formatOffset.
    return text + "/" + Collector::FormatValue(limit_ - from);
}

std::vector<std::string> LimitedCollector::GetEventNames() const {
    std::vector<std::string> names = Collector::GetEventNames();
    names.emplace_back(fullEvent);
    return names;
}

ELEMENT(LimitedCollector)
    .Like("Collector")
    .Value("limit", &LimitedCollector::SetLimit)
    .Value("offset", &LimitedCollector::SetOffset)
    .Value("displayLimit", &LimitedCollector::displayLimit)
    .Value("showPercentage", &LimitedCollector::showPercentage)
    .Value("clamp", &LimitedCollector::clamp)
    .Value("formatOffset", &LimitedCollector::formatOffset);

}  // namespace Corvane
