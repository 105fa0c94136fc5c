#pragma once

#include "Engine/Camera.h"
#include "Engine/Drawing/Texture.h"
#include "base/Signal.h"

namespace Corvane {

// On a scene's camera: a second camera draws the shadows into a map of the same size, 1 where there is one. Shadows
// that overlap are no darker than one.
class ShadowCaster : public Component {
public:
    float maxHeight = 10, minScale = 0.2f;  // a renderer at maxHeight has a shadow of minScale
    Ref<Camera> shadowCamera;               // created when it isn't set
    Signal<const TexturePtr&> onShadowMapCreated;

    const TexturePtr& GetShadowMap() const { return shadowMap_; }
    void RefreshShadowMap();  // creates a new map; called automatically when the screen's size changes

    void Created();
    void LateUpdate();
    void Destroyed();

private:
    Ref<Camera> refCamera_;
    TexturePtr shadowMap_;
    Subscription resized_;
};

// Sets the values of the renderer's material on its object: the scene's shadow map as "_ShadowTex", and as "_Color" how
// much light a shadow takes away.
class ShadowReceiver : public Component {
public:
    Color shadowColor{0.5f, 0.5f, 0.5f, 1};

    void Started();
    void Destroyed() { mapCreated_.End(); }

private:
    void OnShadowMap(const TexturePtr& map);

    Subscription mapCreated_;
};

// All renderers at and below its object cast shadows.
class ShadowRenderer : public Component {
public:
    // In the coordinates of each renderer.
    Vec2 skew, scale{1, 1}, offset;
    float heightScale = 1;
    bool projectGround = true;

    // To be called after a change, in this order.
    void ComputeSkewMatrix();
    void UpdateRenderer();

    void Created();

private:
    Matrix skewMatrix_;
};

class SpriteShadowRenderer : public ShadowRenderer {};

}  // namespace Corvane
