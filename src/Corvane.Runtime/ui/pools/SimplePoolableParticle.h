#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"

namespace Corvane {

class ParticleSystem;

// An effect that returns to its pool when its last particle has died, or when it is switched off.
class SimplePoolableParticle : public SimplePoolableObject {
public:
    bool randomize = true;  // a new random seed for each use

    void Created();
    void Update();
    void Disabled() { Deactivate(); }

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    std::vector<Ref<ParticleSystem>> systems_;
};

}  // namespace Corvane
