#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Content/Prefab.h"

namespace Korrund {

// On the view of a building that produces energy: plays an effect with each production. The rules don't report
// productions, so they are computed from the building's age.
class EnergySign : public Component {
public:
    explicit EnergySign(Prefab effect) : effect_(std::move(effect)) {}

    void Enabled() { made_ = unknown; }
    void Update();

private:
    static constexpr int unknown = -1;

    Prefab effect_;
    int made_ = unknown;  // number of productions that were shown
};

}  // namespace Korrund
