#pragma once

#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"

namespace Corvane {

// An effect that plays the animation of its object's player once, and then goes back to its pool.
class SimplePoolableSpriteAnimation : public SimplePoolableObject {
public:
    void Created() { anim_ = Object().Get<SpriteAnimationPlayer>(); }

protected:
    void OnActivate() override;

private:
    Ref<SpriteAnimationPlayer> anim_;
};

}  // namespace Corvane
