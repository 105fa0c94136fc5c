#pragma once

#include <optional>

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Corvane {

// Each time its object is switched on it appears within 0.3 s: its own picture or text, else its canvas group.
class FadeIn : public Component {
public:
    void Enabled();
    void Disabled();

private:
    Routine Fade();
    void SetAlpha(float part);

    std::optional<float> graphicAlpha_;  // that the graphic will have, while it fades
};

}  // namespace Corvane
