#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Engine/Drawing/Batcher.h"
#include "Engine/Drawing/Damage.h"
#include "Engine/Matrix.h"

namespace Corvane {

class Camera;
class Canvas;
class CanvasGroup;
class Drawable;
class RectMask;
class Renderer;
class SceneObject;

// All drawables in drawing order. Elements under canvases are gathered anew when their tree has changed, the world's
// renderers are added and removed one by one; otherwise only those that moved, faded or were painted again are
// processed.
class DrawList {
public:
    // Everything on the screen and in the targets of cameras.
    DrawList() : main_(true) {}
    // What one camera sees, of all objects or of those at and below `only`.
    DrawList(Camera& camera, const SceneObject* only) : main_(false), camera_(&camera), only_(only) {}

    void Follow();
    void DrawTargets();                      // draws the changed targets of cameras
    bool DrawScreen(const Texture& screen);  // draws the changed areas; returns false when there were none
    void DrawAll(const Texture& target);
    // The invisible ones of these elements: without them, every pixel of the screen would be the same.
    std::vector<const Drawable*> Unseen(std::span<const Drawable* const> elements);
    int HiddenPixels(const Drawable& element, const std::function<bool(const SceneObject&)>& counts);

    void Forget();
    int Paintings() const { return paintings_; }      // so far
    int LastRedrawn() const { return lastRedrawn_; }  // pixels drawn by the last DrawScreen
    double Pixels() const;                            // upper limit of the pixels that drawing everything fills

private:
    enum class Sees : std::uint8_t { Canvases, World, Shadows };
    struct View {
        Camera* camera = nullptr;  // null: straight on the screen
        Sees sees = Sees::Canvases;
        const Texture* target = nullptr;  // null: the screen
        Vec2 size{};
        Matrix eye{}, toPixels{};
        Color background{};
        bool moved = true, changed = true;
    };
    struct CanvasNode {
        const Canvas* canvas;
        int above, view, order = 0;
        float distance = 0;  // distance from the camera
    };
    struct GroupNode {
        const CanvasGroup* group;
        int above;
        float alpha = 1;
    };
    struct ClipNode {
        const RectMask* mask;
        int above, view;
        Rect area;
    };
    struct Place {  // position in the tree
        int view = -1, canvas = -1, group = -1, clip = -1;
        bool hidden = false;  // the canvas is off
    };
    struct Entry {
        Drawable* drawable;
        const SceneObject* object;
        Place in;
        std::uint64_t serial = 0;  // among equals, the higher serial is drawn later
        int slot = -1;             // among the world's renderers
        int order = 0, layer = 0;
        float distance = 0, alpha = 1;
        std::uint32_t placeVersion = 0, paintVersion = 0, lookVersion = 0, materialVersion = 0, textureVersion = 0;
        bool fresh = true;
        bool isLeftOut = false;  // keeps its place in the order, but isn't drawn
        int rank = -1;           // place in the order of drawing
        ScreenPlace placement{};
        Matrix toWorld{};      // of a renderer
        Rect clip{}, shown{};  // pixels
    };
    struct Ranked {  // small, to be sorted quickly
        int view, order;
        float distance;
        int layer;
        std::uint64_t serial;
        Entry* entry;
        bool operator<(const Ranked& other) const;
    };

    void Collect();
    void Collect(SceneObject& object, Place place);
    void AddEntry(Drawable& drawable, const SceneObject& object, Place place);
    void CollectViews();
    void FollowWorld();
    void MarkGone(const Entry& entry, const View& view);
    int ViewOf(const Camera* camera);
    void MeasureNodes();
    void Measure(Entry& entry);
    void MeasureRenderer(Entry& entry, const Renderer& renderer, const View& view);
    void Paint(const Entry& entry);
    void RestoreOrder();
    void Sort();
    void MarkChanged(View& view, const Rect& area);
    void DamageScreen(const Rect& area);
    void Add(const Entry& entry, const View& view, const PixelRect& area);
    void Draw(const Texture& target, const Texture* views, const PixelRect& area, int shrinks = 1);
    static std::vector<std::vector<Entry*>> Apart(const std::vector<Entry*>& entries);
    void RemoveSeen(std::vector<Entry*>& entries, int shrinks);

    bool main_;
    Camera* camera_ = nullptr;
    const SceneObject* only_ = nullptr;

    std::uint32_t treeVersion_ = ~0u;
    std::uint64_t worldVersion_ = 0;
    std::vector<View> views_, viewsBefore_;
    std::vector<CanvasNode> canvases_;
    std::vector<GroupNode> groups_;
    std::vector<ClipNode> clips_;
    std::vector<Entry> entries_, before_;  // in the order of the tree
    std::vector<Entry> world_;             // one for each camera that sees a renderer
    std::size_t backdrop_ = 0;             // index in world_ of the renderer whose change last damaged the whole screen
    std::vector<Ranked> order_;            // in the order of drawing
    bool sorted_ = false, allDamaged_ = false;
    int paintings_ = 0, lastRedrawn_ = 0;
    Vec2 screen_;
    Damage damage_;
    Batcher batcher_;
};

}  // namespace Corvane
