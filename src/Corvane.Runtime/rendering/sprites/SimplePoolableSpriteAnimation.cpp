/*
 * Restarts the animation at each activation and pools the object when it ends.
 */
#include "Corvane.Runtime/rendering/sprites/SimplePoolableSpriteAnimation.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimplePoolableSpriteAnimation::OnActivate() {
    SimplePoolableObject::OnActivate();
    // Rewinds, because PlayOnce continues from the current time.
    anim_->Stop();
    anim_->PlayOnce([this] { PutInPool(); });
}

ELEMENT(SimplePoolableSpriteAnimation);

}  // namespace Corvane
