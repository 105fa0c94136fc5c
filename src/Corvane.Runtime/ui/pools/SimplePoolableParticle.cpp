/*
 * Plays the particle systems at the start of a use, stops them at its end, and returns the object
 * once Update() finds none of them alive.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolableParticle.h"

#include <algorithm>
#include <random>

#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/SceneFile/Element.h"
#include "base/Repeatable.h"

namespace Corvane {

void SimplePoolableParticle::Created() {
    // Gathered once: a system added later is neither played nor waited for.
    for (ParticleSystem* system : Object().GetAllInChildren<ParticleSystem>()) systems_.push_back(system);
}

void SimplePoolableParticle::OnActivate() {
    static std::mt19937 seeds{FreshSeed()};
    SimplePoolableObject::OnActivate();
    for (const Ref<ParticleSystem>& system : systems_) {
        if (!system) continue;
        // One generator serves all effects, so each system draws the next seed in a common
        // sequence.
        if (randomize) system->SetSeed(static_cast<std::uint32_t>(seeds()));
        system->Play();
    }
}

void SimplePoolableParticle::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    for (const Ref<ParticleSystem>& system : systems_)
        if (system) system->Stop();
}

void SimplePoolableParticle::Update() {
    const auto lives = [](const Ref<ParticleSystem>& system) {
        return system && system->Object().IsActive() && system->IsAlive();
    };
    // Systems that are gone or inactive count as finished. With no systems at all, the first
    // Update() ends the use.
    if (std::ranges::none_of(systems_, lives)) PutInPool();
}

ELEMENT(SimplePoolableParticle).Value("randomize", &SimplePoolableParticle::randomize);

}  // namespace Corvane
