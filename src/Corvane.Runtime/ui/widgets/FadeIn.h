#pragma once

#include <optional>

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Corvane {

// Fades its object in within 0.3 s each time it is switched on: its own picture or text, else its canvas group.
class FadeIn : public Component {
public:
    void Enabled();
    void Disabled();

private:
    Routine Fade();
    void SetAlpha(float part);

    std::optional<float> graphicAlpha_;  // final alpha of the graphic, while it fades
};

}  // namespace Corvane
