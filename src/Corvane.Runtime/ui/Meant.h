#pragma once

#include <string_view>
#include <vector>

#include "Engine/Component.h"

namespace Corvane {

// What journeys take for a fault of a screen (tests/journeys/README.md).
enum class Flaw { Id, StandIn, Cut, Overflow, Offscreen, Covered, Unseen };

// Says that an element, with all below it, is meant so. A player's long name may end with "…": meant="cut".
class Meant : public Component {
public:
    std::vector<Flaw> flaws;

    static bool Is(const SceneObject& object, Flaw flaw);
    static std::string_view Word(Flaw flaw);  // as scenes write it
};

}  // namespace Corvane
