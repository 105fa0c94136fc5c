/*
 * Keeps a shown number and a target apart and moves the first towards the second, frame by frame.
 * Collect raises the target and starts the change, Update advances it through SetValue, and
 * SetValue refreshes the label and reports a new whole number. Since SetValue and FormatValue are
 * virtual, a subclass sees each step and decides on the text.
 */
#include "Corvane.Runtime/ui/collect/Collector.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/FromTheLeft.h"
#include "base/Format.h"
#include "base/Rounding.h"

namespace Corvane {
namespace {

constexpr std::string_view collectEvent = "Collector.onCollect", consumeEvent = "Collector.onConsume";

}  // namespace

void Collector::SetValue(double value) {
    currentValue_ = value;
    RefreshText();
    const int whole = RoundToInt(value);
    // The first call gets past this check because the stored number starts at INT_MIN, so a
    // listener also hears of an initial 0.
    if (whole == currentIntValue_) return;
    currentIntValue_ = whole;
    if (onChange) onChange(whole);
}

void Collector::Reset() {
    targetValue_ = currentValue_;
    changes_ = false;
}

void Collector::Collect(double value) {
    if (value == 0) return;
    VisualEvent(Object(), value > 0 ? collectEvent : consumeEvent).Execute();
    // Adds to the target, not to the shown value, so gains during a running change add up: shown 4
    // with target 10, a gain of 5 counts from 4 to 15.
    targetValue_ += value;
    startValue_ = currentValue_;
    startTime_ = Clock::Time();
    changes_ = true;
}

void Collector::Collect(double value, ECollectType type) {
    collectType = type;
    Collect(value);
}

void Collector::Update() {
    if (!changes_) return;
    SetValue(NextValue());
    // The lerp covers only a part of the rest each time, so the last step of less than 1 is made
    // at once.
    if (std::abs(currentValue_ - targetValue_) >= 1) return;
    SetValue(targetValue_);
    changes_ = false;
}

double Collector::NextValue() const {
    // With speed 10 and a frame of 0.02 seconds, a fifth of the difference is covered: 0 to 100
    // shows 20, then 36. The limit of 1 prevents overshooting in a long frame.
    if (collectType == ECollectType::lerp)
        return currentValue_ + (targetValue_ - currentValue_) * std::min(lerpSpeed * Clock::DeltaTime(), 1.0f);
    const auto seconds = static_cast<float>(Clock::Time() - startTime_);
    return startValue_ + (targetValue_ - startValue_) * std::clamp(animationCurve.At(seconds), 0.0f, 1.0f);
}

void Collector::SetFormat(std::string format) {
    format_ = std::move(format);
    RefreshText();
}

std::string Collector::FormatValue(double value) const {
    if (format_.empty()) {
        // A plain number rounds halves up: 2.5 shows 3.
        const std::string text = std::to_string(std::lround(value));
        return isSigned ? FromTheLeft(value >= 0 ? "+" + text : text) : text;
    }
    const std::string pattern = format_.find('{') == std::string::npos ? "{0:" + format_ + "}" : format_;
    // Without a decimal point in the format the fraction is cut off: 2.7 shows 2.
    return format_.find('.') == std::string::npos ? Format(pattern, static_cast<int>(value))
                                                  : Format(pattern, static_cast<float>(value));
}

void Collector::RefreshText() {
    if (amountTxt) amountTxt->SetText(FormatValue(currentValue_));
}

std::vector<std::string> Collector::GetEventNames() const {
    return {std::string(collectEvent), std::string(consumeEvent)};
}

ELEMENT(Collector)
    .Value("signed", &Collector::isSigned)
    .Value("collectType", &Collector::collectType)
    .Value("lerpSpeed", &Collector::lerpSpeed)
    .Value("animationCurve", &Collector::animationCurve)
    .Value("format", &Collector::SetFormat);

}  // namespace Corvane
