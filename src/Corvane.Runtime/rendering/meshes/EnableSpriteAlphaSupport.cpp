/*
 * Hands the sprite's texture to the material once, at the start; after a change to a sprite with
 * another texture, EnableAlphaSupport() must be called again.
 */
#include "Corvane.Runtime/rendering/meshes/EnableSpriteAlphaSupport.h"

#include "Engine/Drawing/Renderer.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void EnableSpriteAlphaSupport::EnableAlphaSupport() {
    auto* renderer = Object().Get<SpriteRenderer>();
    if (!renderer || !renderer->GetSprite()) return;
    renderer->OwnMaterial().Set("_AlphaTex", renderer->GetSprite()->texture);
    renderer->OwnMaterial().Set("_EnableExternalAlpha", 1.0f);
}

ELEMENT(EnableSpriteAlphaSupport);

}  // namespace Corvane
