#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/model/MatchPlayer.h"

namespace Korrund {

// The greys of everything that is drawn at and below the object take the colours of that player
// (MatchPlayer::GetColor).
void ShowSide(const Corvane::SceneObject& object, Corvane::Color playerColor);

Corvane::Vec2 RandomInUnitDisc();

// What shots and deployments have in common: they belong to a side, and go back to their pool by themselves.
class SideEffect : public Corvane::SimplePoolableObject {
public:
    // Another one each time it is handed out: who keeps it can tell whether it is still what he was given.
    unsigned Use() const { return use_; }

    void LateUpdate() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

    void SetSide(Corvane::Color playerColor);
    void PutInPoolAfter(float seconds);  // of game time; at once unless they are positive
    Corvane::SimplePoolableObject* PlayAt(const Prefab& effect, Corvane::Vec3 position) const;  // in its side's colours

private:
    Corvane::Color side_ = BottomPlayerColor;
    std::optional<double> returnTime_;
    unsigned use_ = 0;
};

// Effects that somebody may have to end before their time. One that has gone back by itself is no longer his, whoever
// has it now.
class HeldEffects {
public:
    void Add(SideEffect& effect) { held_.push_back({&effect, effect.Use()}); }
    void PutInPool();

private:
    struct Hold {
        Corvane::Ref<SideEffect> effect;
        unsigned use;
    };
    std::vector<Hold> held_;
};

}  // namespace Korrund
