#pragma once

#include <climits>
#include <string>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Engine/Animation/Curve.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// How the shown value approaches the new one: by a fraction of the difference each second, or along a curve.
ENUM(ECollectType, lerp, animationCurve)

// A number that counts up and down to its new value: coins, medals, the progress of a chest. Gains raise the visual
// event "Collector.onCollect", losses "Collector.onConsume".
class Collector : public Component, public IVisualEventEmitter {
public:
    Maybe<Label> amountTxt;
    PARTS(amountTxt)

    bool isSigned = false;  // "+5"
    ECollectType collectType = ECollectType::lerp;
    float lerpSpeed = 10;  // fraction of the difference for each second
    Curve animationCurve;  // over seconds: the fraction of the change, 0 to 1

    std::function<void(int)> onChange;  // called with the rounded value when that has changed

    double GetValue() const { return currentValue_; }  // the value that is shown now
    double GetTargetValue() const { return targetValue_; }
    virtual void SetValue(double value);  // shows the value at once; a running change goes on
    void Reset();                         // ends a running change at the shown value
    void ShowValue(double value) {
        SetValue(value);
        Reset();
    }
    void Collect(double value);  // counts up or down by `value`
    void Collect(double value, ECollectType type);

    // A number format: "0.0" shows decimals, anything else whole numbers; or a whole pattern, "{0:0.0}s". Empty: a
    // plain number.
    void SetFormat(std::string format);
    virtual std::string FormatValue(double value) const;
    void RefreshText();
    std::vector<std::string> GetEventNames() const override;

    void Enabled() { SetValue(currentValue_); }
    virtual void Update();

private:
    double NextValue() const;

    std::string format_;
    int currentIntValue_ = INT_MIN;  // last argument of onChange
    double currentValue_ = 0, targetValue_ = 0;
    bool changes_ = false;
    double startTime_ = 0;  // start of the running change
    double startValue_ = 0;
};

}  // namespace Corvane
