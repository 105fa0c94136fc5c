#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Content/Prefab.h"

namespace Korrund {

// On the view of a building that makes energy: plays an effect each time that it does. The rules don't report this, so
// it is worked out from the building's age.
class EnergySign : public Corvane::Component {
public:
    explicit EnergySign(Prefab effect) : effect_(std::move(effect)) {}

    void Enabled() { made_ = unknown; }
    void Update();

private:
    static constexpr int unknown = -1;

    Prefab effect_;
    int made_ = unknown;  // how often so far
};

}  // namespace Korrund
