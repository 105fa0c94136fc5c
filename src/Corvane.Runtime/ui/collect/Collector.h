#pragma once

#include <climits>
#include <string>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Engine/Animation/Curve.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// How the shown value reaches the new one: a part of the rest each second, or along a curve.
ENUM(ECollectType, lerp, animationCurve)

// A number that counts up and down to its new value: coins, medals, the progress of a chest. Gains raise the visual
// event "Collector.onCollect", losses "Collector.onConsume".
class Collector : public Component, public IVisualEventEmitter {
public:
    Maybe<Label> amountTxt;
    PARTS(amountTxt)

    bool isSigned = false;  // "+5"
    ECollectType collectType = ECollectType::lerp;
    float lerpSpeed = 10;  // parts of the rest a second
    Curve animationCurve;  // over seconds, 0 to 1

    std::function<void(int)> onChange;  // gets the nearest whole number when that has changed

    float GetValue() const { return currentValue_; }  // as it is shown
    float GetTargetValue() const { return targetValue_; }
    virtual void SetValue(float value);  // at once; a change that is on its way goes on
    void Reset();                        // ends a change: what is shown is the value
    void ShowValue(float value) {
        SetValue(value);
        Reset();
    }
    void Collect(float value);  // more, or less
    void Collect(float value, ECollectType type);

    // As in Format(): "0.0" shows decimals, anything else whole numbers; also a whole pattern, "{0:0.0}s". Empty: a
    // plain number.
    void SetFormat(std::string format);
    virtual std::string FormatValue(float value) const;
    void RefreshText();
    std::vector<std::string> GetEventNames() const override;

    void Enabled() { SetValue(currentValue_); }
    virtual void Update();

private:
    float NextValue() const;

    std::string format_;
    int currentIntValue_ = INT_MIN;  // that onChange was told last
    float currentValue_ = 0, targetValue_ = 0;
    bool changes_ = false;
    double startTime_ = 0;  // of the change
    float startValue_ = 0;
};

}  // namespace Corvane
