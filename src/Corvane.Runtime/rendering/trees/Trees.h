#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Engine/Drawing/Mesh.h"

namespace Corvane {

// A picture that stands on the origin of its object and sways in the wind. The colours of its mesh are no colours:
// red, green and blue say where it stands in the world, alpha how far the wind bends that vertex.
class AnimatedTree : public Component {
public:
    SpritePtr sprite;

    static MaterialPtr GetMaterial(const SpritePtr& sprite);  // one for each texture; null without a sprite
    // The step from x to the next multiple of `density`, or to `max` when that is nearer than a whole step.
    static float GetNextModulo(float x, float density, float max);
    static Mesh GetSpriteMesh(const Sprite& sprite, Vec3 worldPivot);  // quads of half a unit

    // For a TreeController that draws it from now on: its own object is switched off.
    Mesh Bake();
    void ClearBaking();
    // Turns the weights of its vertices into what the wind does with them now.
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
        std::size_t first, count;  // its vertices
    };

    std::vector<Baked> trees_;  // in the order of drawing
    Ref<MeshRenderer> renderer_;
    std::shared_ptr<Mesh> bakedMesh_;
    std::vector<Color> baseColors_;
};

}  // namespace Corvane
