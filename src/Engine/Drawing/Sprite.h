#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Engine/Drawing/Texture.h"

namespace Corvane {

// A picture as screens and the world use it: a part of a texture, mostly of an atlas page that it shares with others.
struct Sprite {
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;  // pixels that keep their size when the sprite is stretched
        constexpr bool operator==(const Border&) const = default;
    };

    std::string name;
    TexturePtr texture;
    Rect uv{0, 0, 1, 1};
    Vec2 size;               // pixels
    Vec2 pivot{0.5f, 0.5f};  // the point of the picture that lies at the object's position, 0 to 1
    Border border;
    float pixelsPerUnit = 100;  // in the world
};

using SpritePtr = std::shared_ptr<const Sprite>;

// Packs small pictures into shared pages, so that they share draw calls. Large ones get a texture of their own. A page
// is freed with its last sprite.
SpritePtr MakeSprite(const Picture& picture, std::string name, Sprite::Border border = {}, Vec2 pivot = {0.5f, 0.5f});

}  // namespace Corvane
