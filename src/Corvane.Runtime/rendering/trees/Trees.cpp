/*
 * Draws trees as grids of sprite quads that a shader bends in the wind. The vertex colors carry
 * the data for it: the tree's position in the world as rgb and a bend weight as alpha. A single
 * tree has a mesh of its own, while TreeController merges the trees below it into one mesh,
 * deactivates them and lets each one update its range of colors. Both keep the unbent colors and
 * start from them at each update.
 */
#include "Corvane.Runtime/rendering/trees/Trees.h"

#include <map>

#include "Corvane.Runtime/foundation/MeshExtensions.h"
#include "Corvane.Runtime/rendering/trees/WindController.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpriteWith.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {
namespace {

constexpr const char* treeShader = "Sprites/Tree";
// The vertex is bent about the position in rgb. A positive alpha picks the bend matrix, any other
// the counter-bend matrix, and its absolute value is the share of bending: at 0 the vertex is
// merely turned by the camera matrix.
[[maybe_unused]] const bool hasTreeShader =
    (RegisterWorldShader(treeShader, {.fragment = "void main() { pixel = Picture(uv); }", .vertex = R"(
uniform mat4 _WindBendMatrix, _WindCounterBendMatrix, _TreeFacingCamMatrix;
void Move(inout vec3 world, inout vec4 color) {
    vec4 upright = vec4(world - color.rgb, 0.0);
    vec4 bent = (color.a > 0.0 ? _WindBendMatrix : _WindCounterBendMatrix) * upright;
    world = color.rgb + (_TreeFacingCamMatrix * mix(upright, bent, abs(color.a))).xyz;
}
)"}),
     true);

// An upper limit: leaning and swaying move a vertex by less than the tree's height.
float ReachOf(const AnimatedTree& tree) {
    return tree.sprite->size.y / tree.sprite->pixelsPerUnit * tree.Object().Place().World().y.Length();
}

}  // namespace

MaterialPtr AnimatedTree::GetMaterial(const SpritePtr& sprite) {
    if (!sprite) return nullptr;
    // Trees with the same texture share a material. The weak pointers let it go with its last
    // user.
    static std::map<const Texture*, std::weak_ptr<Material>> materials;  // each material keeps its texture alive
    std::erase_if(materials, [](const auto& one) { return one.second.expired(); });
    std::weak_ptr<Material>& known = materials[sprite->texture.get()];
    MaterialPtr material = known.lock();
    if (!material) {
        known = material = std::make_shared<Material>(treeShader);
        material->Set("_MainTex", sprite->texture);
    }
    return material;
}

float AnimatedTree::GetNextModulo(float x, float density, float max) {
    density = density == 0 ? 1 : std::abs(density);
    if (max - x > 0 && max - x < density) return max - x;
    const float rest = std::fmod(x, density);
    return rest == 0 ? density : x > 0 ? density - rest : -rest;
}

Mesh AnimatedTree::GetSpriteMesh(const Sprite& sprite, Vec3 worldPivot) {
    // Puts the pivot at the origin, so vertices below it have a negative y.
    const Vec2 size = sprite.size / sprite.pixelsPerUnit, low = -(sprite.pivot * size), high = low + size;
    const auto cuts = [](float from, float to) {
        std::vector<float> all{from};
        // From -0.7 to 0.7 the cuts lie at -0.7, -0.5, 0, 0.5 and 0.7. The smallest step and the
        // tolerance at the end keep rounding from stalling the loop or adding a sliver.
        while (all.back() < to - 1e-5f)
            all.push_back(all.back() + std::max(GetNextModulo(all.back(), 0.5f, to), 1e-5f));
        return all;
    };
    const std::vector<float> xs = cuts(low.x, high.x), ys = cuts(low.y, high.y);
    Mesh mesh;
    for (std::size_t column = 0; column + 1 < xs.size(); column++)
        for (std::size_t row = 0; row + 1 < ys.size(); row++) {
            // The indices come before the vertices, because the current vertex count is the index
            // of the quad's first corner.
            for (const int corner : {0, 1, 2, 0, 2, 3})
                mesh.triangles.push_back(static_cast<int>(mesh.vertices.size()) + corner);
            const float left = xs[column], right = xs[column + 1], foot = ys[row], top = ys[row + 1];
            for (const Vec2 at : {Vec2{left, foot}, Vec2{left, top}, Vec2{right, top}, Vec2{right, foot}}) {
                mesh.vertices.push_back({at.x, at.y, 0});
                mesh.uv.push_back({sprite.uv.x + sprite.uv.width * (at.x - low.x) / size.x,
                                   sprite.uv.y + sprite.uv.height * (at.y - low.y) / size.y});
                // The weight is 0 at the pivot, 1 at the top and negative below the pivot. For a
                // top at 2, a vertex at 1 gets 0.5 and one at -0.5 gets -0.25.
                mesh.colors.push_back({worldPivot.x, worldPivot.y, worldPivot.z, high.y > 0 ? at.y / high.y : 0});
            }
        }
    return mesh;
}

void AnimatedTree::Started() {
    renderer_ = &Object().GetOrAdd<MeshRenderer>();
    renderer_->SetMaterial(GetMaterial(sprite));
    // ReachOf and the mesh need a sprite.
    if (!sprite) return;
    renderer_->SetReach(ReachOf(*this));
    treeMesh_ = std::make_shared<Mesh>(GetSpriteMesh(*sprite, Object().Place().Position()));
    baseData_ = treeMesh_->colors;
}

void AnimatedTree::ApplyForce() {
    const WindController* wind = WindController::Instance();
    // Asked once and then kept. Until there is a wind controller the offset counts as 0, and the
    // tree asks again at the next call.
    if (wind && !timeOffset_) timeOffset_ = wind->GetTimeOfffset(Object().Place().Position());
    effect_ = WindController::GetEffectAtTime(Clock::Time() + timeOffset_.value_or(0));
}

void AnimatedTree::Bend(std::span<Color> colors) const {
    const Vec3 at = Object().Place().Position();
    // The position is written anew, so a tree that has moved bends about its present place.
    for (Color& color : colors) color = {at.x, at.y, at.z, color.a * effect_};
}

void AnimatedTree::UpdateMesh() {
    if (!treeMesh_ || !renderer_) return;
    // Bend multiplies the weights in place. Without this copy, two updates with an effect of 0.5
    // would leave a quarter of the weight. The effect is that of the last ApplyForce.
    treeMesh_->colors = baseData_;
    Bend(treeMesh_->colors);
    renderer_->SetMesh(treeMesh_);
}

void AnimatedTree::SetEffect(std::span<Color> colors) {
    ApplyForce();
    Bend(colors);
}

Mesh AnimatedTree::Bake() {
    Object().SetActive(false);
    return sprite ? GetSpriteMesh(*sprite, Object().Place().Position()) : Mesh();
}

void AnimatedTree::ClearBaking() {
    Object().SetActive(true);
}

void TreeController::Bake() {
    std::vector<AnimatedTree*> trees = Object().GetAllInChildren<AnimatedTree>();
    // The texture test and ReachOf below read each tree's sprite.
    std::erase_if(trees, [](const AnimatedTree* tree) { return !tree->sprite; });
    // The camera looks along the controller's z axis: trees are drawn from far to near.
    const Matrix toHere = Object().Place().World().Inverse();
    // Stable, so trees at equal depth keep their order.
    std::ranges::stable_sort(trees, std::greater(), [&](const AnimatedTree* tree) {
        return toHere.Point(tree->Object().Place().Position()).z;
    });
    trees_.clear();
    bakedMesh_ = std::make_shared<Mesh>();
    float reach = 0;
    for (AnimatedTree* tree : trees) {
        // The merged mesh has a single material, and thus room for one texture.
        if (tree->sprite->texture != trees.front()->sprite->texture)
            throw Error("the trees of " + Object().Name() + " lie on several textures");
        const Mesh mesh = tree->Bake();
        // Has to precede Append, while the vertex count is still the start of this tree's range.
        trees_.push_back({tree, bakedMesh_->vertices.size(), mesh.vertices.size()});
        Append(*bakedMesh_, mesh, toHere * tree->Object().Place().World());
        reach = std::max(reach, ReachOf(*tree));
    }
    baseColors_ = bakedMesh_->colors;
    renderer_ = &Object().GetOrAdd<MeshRenderer>();
    renderer_->SetMaterial(trees.empty() ? nullptr : AnimatedTree::GetMaterial(trees.front()->sprite));
    renderer_->SetReach(reach);
    UpdateMatrix();
    Update();
}

void TreeController::ClearBaking() {
    // The list is emptied before the trees become active again.
    for (const Baked& baked : std::exchange(trees_, {}))
        if (baked.tree) baked.tree->ClearBaking();
    bakedMesh_ = nullptr;
    if (renderer_) renderer_->SetMesh(nullptr);
}

void TreeController::UpdateMatrix() const {
    Material::Globals().Set("_TreeFacingCamMatrix", TurnAboutRight(Object(), 45));
}

void TreeController::Started() {
    UpdateMatrix();
    // A Bake that was called earlier isn't repeated.
    if (bakeOnStart && !bakedMesh_) Bake();
}

void TreeController::Update() {
    if (!bakedMesh_ || !renderer_) return;
    bakedMesh_->colors = baseColors_;
    for (const Baked& baked : trees_)
        if (baked.tree) baked.tree->SetEffect(std::span(bakedMesh_->colors).subspan(baked.first, baked.count));
    renderer_->SetMesh(bakedMesh_);
}

namespace {

// The type follows from the member pointer, so one template serves both pixelsPerUnit and pivot.
template <class T>
auto TreeSpriteValue(T Sprite::*value) {
    return [value](AnimatedTree& tree, T wanted) { tree.sprite = SpriteWith(tree.sprite, value, wanted); };
}

}  // namespace

ELEMENT(AnimatedTree)
    .With<MeshRenderer>()
    .Value("picture", [](AnimatedTree& tree, const std::string& name) { tree.sprite = Pictures::Find(name); })
    .Value("pixelsPerUnit", TreeSpriteValue(&Sprite::pixelsPerUnit))
    .Value("origin", TreeSpriteValue(&Sprite::pivot));
ELEMENT(TreeController).With<MeshRenderer>().Value("bakeOnStart", &TreeController::bakeOnStart);

}  // namespace Corvane
