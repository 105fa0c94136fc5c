#pragma once

#include "Engine/Drawing/Image.h"

namespace Corvane {

// A bar that fills from the side where reading begins. The fill is never shorter than it is high; at 0 it is hidden.
class Gauge : public Component {
public:
    Ref<Panel> fill;
    Maybe<SceneObject> spark;  // follows the end of the fill
    PARTS(fill, spark)

    float Value() const { return value_; }
    void SetValue(float value);  // 0 to 1

    void Enabled() { Show(); }
    void RectChanged() { Show(); }
    void SidesChanged() { Show(); }
    MESSAGES(SidesChanged)

private:
    void Show();

    float value_ = 0;
};

}  // namespace Corvane
