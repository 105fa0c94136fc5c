#pragma once

#include "Engine/Component.h"

namespace Corvane {

// Fills a bar by the width of one of its elements, so that the borders of its picture keep their size.
class SlicedFiller : public Component {
public:
    Ref<SceneObject> filler;
    int size = 0;  // width of the full bar

    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount);  // 0 to 1
    void SetFill();

    void Enabled() { SetFill(); }

private:
    float fillAmount_ = 0;
};

}  // namespace Corvane
