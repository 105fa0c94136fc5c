/*
 * Holds what decides the look and place of renderers in the world, and paints sprites. Changes
 * that need no new painting raise lookVersion_, while a new sprite, flip or size calls Repaint.
 * The tables at the end tie names of values to these setters.
 */
#include "Engine/Drawing/Renderer.h"

#include "Engine/Camera.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpriteWith.h"
#include "Engine/Drawing/WorldRenderers.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void Renderer::SetSortAnchor(Ref<SceneObject> anchor) {
    sortAnchor_ = std::move(anchor);
    lookVersion_++;
}

// Copies the material unless the current one is already this renderer's copy. After SetMaterial
// has put in another, the next call copies that one, and values set on the former copy don't carry
// over.
Material& Renderer::OwnMaterial() {
    const MaterialPtr& shared = GetMaterial();
    if (!shared || shared != ownMaterial_.lock()) {
        SetMaterial(shared ? std::make_shared<Material>(*shared) : std::make_shared<Material>(""));
        ownMaterial_ = GetMaterial();
    }
    return *GetMaterial();
}

Matrix Renderer::ToWorld(const Matrix& eye) const {
    const Transform& place = Object().Place();
    if (facing_ != Facing::Camera) return facing_ == Facing::Object ? place.World() : Matrix();
    // The camera gives the directions, the object its position in the world.
    Matrix standing{eye.x, eye.y, eye.z, place.Position()};
    if (const SceneObject* parent = Object().Parent()) {
        // The parent's rotation is dropped but its scale kept: below a parent scaled by 2, the
        // camera's axes become 2 long.
        const Matrix& above = parent->Place().World();
        standing = {eye.x * above.x.Length(), eye.y * above.y.Length(), eye.z * above.z.Length(), standing.origin};
    }
    // The local position is left out, because the origin above already contains it.
    return standing * Place({}, place.LocalRotation(), place.LocalScale());
}

Matrix Renderer::ToWorld() const {
    const Camera* camera = Camera::Seeing(Object());
    return ToWorld(camera ? camera->Eye() : Matrix());
}

void Renderer::SetShadow(const Shadow& shadow) {
    // Only the first shadow needs the renewal; later ones merely change the look.
    if (!shadow_) WorldRenderers::Renew(*this);
    shadow_ = shadow;
    lookVersion_++;
}

void Renderer::SetOnlyShadow(bool only) {
    if (std::exchange(onlyShadow_, only) != only) WorldRenderers::Renew(*this);
}

void SpriteRenderer::SetSprite(SpritePtr sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    Repaint();
}

void SpriteRenderer::SetFlip(bool x, bool y) {
    if (x == flipX_ && y == flipY_) return;
    flipX_ = x, flipY_ = y;
    Repaint();
}

void SpriteRenderer::SetSize(Vec2 size) {
    size_ = size;
    Repaint();
}

Rect SpriteRenderer::Area() const {
    if (!sprite_) return {};
    // A size of zero means the sprite's own: 200 pixels at 100 per unit are 2 units.
    const Vec2 size = size_ == Vec2() ? sprite_->size / sprite_->pixelsPerUnit : size_;
    // Flipping mirrors the pivot too. With a width of 2 and a pivot of 0.25, the flipped sprite
    // reaches from -1.5 to 0.5 instead of from -0.5 to 1.5.
    const Vec2 pivot{flipX_ ? 1 - sprite_->pivot.x : sprite_->pivot.x,
                     flipY_ ? 1 - sprite_->pivot.y : sprite_->pivot.y};
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::Paint(Painter& painter) {
    if (!sprite_) return;
    const Rect area = Area();
    if (size_ != Vec2() && sprite_->border != Sprite::Border())
        return painter.Sliced(*sprite_, area, {}, 1 / sprite_->pixelsPerUnit);
    Rect uv = sprite_->uv;
    // Reads backwards from the far edge: x = 0.25 with width 0.5 becomes x = 0.75 with width -0.5.
    if (flipX_) uv.x += uv.width, uv.width = -uv.width;
    if (flipY_) uv.y += uv.height, uv.height = -uv.height;
    painter.Picture(sprite_->texture, area, uv);
}

namespace {

// Makes a setter for one field of the sprite that the renderer holds at that moment. Setting
// "picture" afterwards replaces that sprite, and the changed field with it.
template <class T>
auto SpriteValue(T Sprite::*value) {
    return [value](SpriteRenderer& renderer, T wanted) {
        renderer.SetSprite(SpriteWith(renderer.GetSprite(), value, wanted));
    };
}

}  // namespace

ELEMENT(Renderer)
    .Value("order", &Renderer::SetSortingOrder)
    .Value("color", &Renderer::SetColor)
    .Value("shader", [](Renderer& renderer, const std::string& name) { renderer.SetMaterial(Material::Shared(name)); })
    .Value("facing", &Renderer::SetFacing)
    .Value("sortBy", &Renderer::SetSortAnchor)
    .Value("sortLayer", &Renderer::SetSortLayer)
    .Value("onlyShadow", &Renderer::SetOnlyShadow);
ELEMENT(SpriteRenderer)
    .Like("Renderer")
    .Value("picture",
           [](SpriteRenderer& renderer, const std::string& name) { renderer.SetSprite(Pictures::Find(name)); })
    .Value("pixelsPerUnit", SpriteValue(&Sprite::pixelsPerUnit))
    .Value("origin", SpriteValue(&Sprite::pivot))
    .Value("size", &SpriteRenderer::SetSize)
    .Value("flipX", [](SpriteRenderer& renderer, bool flip) { renderer.SetFlip(flip, renderer.FlipY()); });

}  // namespace Corvane
