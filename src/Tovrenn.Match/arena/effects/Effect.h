#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/model/MatchPlayer.h"

namespace Korrund {

// Replaces the greys of all pictures at and below the object by the colours of that player (MatchPlayer::GetColor).
void ShowSide(const SceneObject& object, Color playerColor);

Vec2 RandomInUnitDisc();

// Base of shots and deployments: they belong to a side, and return to their pool by themselves.
class SideEffect : public SimplePoolableObject {
public:
    // Changes each time the pool reuses the object, so that stale references can be detected.
    unsigned Use() const { return use_; }

    void LateUpdate() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

    void SetSide(Color playerColor);
    void PutInPoolAfter(float seconds);  // delay in game time; at once unless `seconds` is positive
    // plays another effect in the colours of its side
    SimplePoolableObject* PlayAt(const Prefab& effect, Vec3 position) const;

private:
    Color side_ = BottomPlayerColor;
    std::optional<double> returnTime_;
    unsigned use_ = 0;
};

// Effects that their owner may have to end early. An effect that has returned to its pool by itself is left alone,
// because it may be in use elsewhere.
class HeldEffects {
public:
    void Add(SideEffect& effect) { held_.push_back({&effect, effect.Use()}); }
    void PutInPool();

private:
    struct Hold {
        Ref<SideEffect> effect;
        unsigned use;
    };
    std::vector<Hold> held_;
};

}  // namespace Korrund
