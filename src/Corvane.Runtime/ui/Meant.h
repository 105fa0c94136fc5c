#pragma once

#include <string_view>
#include <vector>

#include "Engine/Component.h"

namespace Corvane {

// The faults of a screen that journeys look for (tests/journeys/README.md).
enum class Flaw { Id, StandIn, Cut, Overflow, Offscreen, Covered, Unseen };

// Marks an element, with all below it, as exempt from one of these checks. A player's long name may end with "…":
// meant="cut".
class Meant : public Component {
public:
    std::vector<Flaw> flaws;

    static bool Is(const SceneObject& object, Flaw flaw);
    static std::string_view Word(Flaw flaw);  // its name in scene files
};

}  // namespace Corvane
