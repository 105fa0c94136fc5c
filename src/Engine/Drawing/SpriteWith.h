#pragma once

#include "Engine/Drawing/Sprite.h"
#include "base/Error.h"

namespace Corvane {

// A copy of a sprite with one value changed, as scene files ask for after they have named the picture.
template <class T>
SpritePtr SpriteWith(const SpritePtr& sprite, T Sprite::*value, T wanted) {
    if (!sprite) throw Error("must be written after the picture's attribute");
    auto copy = std::make_shared<Sprite>(*sprite);
    *copy.*value = wanted;
    return copy;
}

}  // namespace Corvane
