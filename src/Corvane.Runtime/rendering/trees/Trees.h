#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Engine/Drawing/Mesh.h"

namespace Corvane {

// A picture that stands on its object's origin and sways in the wind. Its mesh stores data in the vertex colours: red,
// green and blue are the position in the world, alpha is how far the wind bends the vertex.
class AnimatedTree : public Component {
public:
    SpritePtr sprite;

    static MaterialPtr GetMaterial(const SpritePtr& sprite);  // shared by all trees of a texture; null without a sprite
    // The step from x to the next multiple of `density`, or to `max` when that is nearer than a whole step.
    static float GetNextModulo(float x, float density, float max);
    static Mesh GetSpriteMesh(const Sprite& sprite, Vec3 worldPivot);  // made of quads of half a unit

    // Hands its mesh to a TreeController, which draws it from now on, and switches its own object off.
    Mesh Bake();
    void ClearBaking();
    // Replaces the weights in the vertex colours by the wind's present effect.
    void SetEffect(std::span<Color> colors);

    float Effect() const { return effect_; }
    void ApplyForce();
    void UpdateMesh();

    void Started();
    void Update() { ApplyForce(), UpdateMesh(); }

private:
    void Bend(std::span<Color> colors) const;

    Ref<MeshRenderer> renderer_;
    std::shared_ptr<Mesh> treeMesh_;
    std::vector<Color> baseData_;
    std::optional<float> timeOffset_;
    float effect_ = 1;
};

// Draws the trees below it as one mesh, and leans all trees back towards the camera: "_TreeFacingCamMatrix". Their
// pictures have to lie on one texture.
class TreeController : public Component {
public:
    bool bakeOnStart = true;

    void Bake();
    void ClearBaking();
    void UpdateMatrix() const;

    void Started();
    void Update();

private:
    struct Baked {
        Ref<AnimatedTree> tree;
        std::size_t first, count;  // range of its vertices
    };

    std::vector<Baked> trees_;  // in drawing order
    Ref<MeshRenderer> renderer_;
    std::shared_ptr<Mesh> bakedMesh_;
    std::vector<Color> baseColors_;
};

}  // namespace Corvane
