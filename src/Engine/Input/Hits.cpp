// Looks for what lies under a point, in the order in which the canvases are drawn.

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Input/PointerTarget.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {
namespace {

// State that a branch of the tree inherits.
struct Branch {
    // The innermost canvas so far. The camera and distance come from the outermost one.
    Canvas* canvas = nullptr;
    Camera* camera = nullptr;
    const PointerFilter* filter = nullptr;
    int order = 0;
    float distance = 0;  // of the canvas, from the camera
    bool blocks = true;
    bool masked = false;  // a mask above hides the point
};

struct Found {
    SceneObject* object;
    Camera* camera;
    int order;
    float distance;
};

// Walks a tree with parents before children and collects the objects under the point. The branch
// is passed by value, so what an object changes reaches its children but not its siblings.
class HitSearch {
public:
    HitSearch(Vec2 screen, std::vector<Found>& found) : screen_(screen), found_(found) {}

    void Look(SceneObject& object, Branch branch) {
        if (!object.IsActive()) return;
        const Component* mask = nullptr;
        // All components are read before the object is tested, so a canvas or group also governs
        // its own object, wherever it stands in the list.
        for (const auto& component : object.Components()) {
            if (!component->IsActive()) {
                // a canvas that is switched off hides all below it
                if (&component->Class() == &ClassOf<Canvas>()) return;
                // A group or mask that is switched off has no effect, but the search goes on below
                // it.
                continue;
            }
            if (&component->Class() == &ClassOf<Canvas>())
                Enter(static_cast<Canvas&>(*component), branch);
            else if (&component->Class() == &ClassOf<CanvasGroup>())
                Enter(static_cast<CanvasGroup&>(*component), branch);
            else if (&component->Class() == &ClassOf<RectMask>())
                mask = component.get();
        }
        if (branch.camera && branch.camera->target) return;  // shown only in a texture
        if (branch.canvas && branch.blocks && !branch.masked && IsHit(object, branch))
            found_.push_back({&object, branch.camera, branch.order, branch.distance});
        // A mask clips the objects below it, not its own.
        if (mask && !branch.masked) branch.masked = !IsInside(object, branch.camera);
        for (std::size_t i = 0; i < object.ChildCount(); i++) Look(object.Child(i), branch);
    }

private:
    bool IsHit(SceneObject& object, const Branch& branch) const {
        // One component that accepts the point is enough, so an object is found once at most.
        // Components whose drawable is hidden don't count.
        return std::ranges::any_of(object.Components(), [&](const auto& component) {
            const ComponentClass& its = component->Class();
            if (!component->IsActive() || !its.pointerTarget) return false;
            if (its.drawable && its.drawable(*component)->IsHidden()) return false;
            PointerTarget& target = *its.pointerTarget(*component);
            return target.raycastTarget && (!branch.filter || branch.filter->Accepts(target)) &&
                   target.IsHit(object, screen_, branch.camera);
        });
    }
    bool IsInside(const SceneObject& object, const Camera* camera) const {
        // Where the point can't be placed in the element, it counts as outside and the mask hides
        // what lies below.
        const std::optional<Vec2> point = ScreenToElement(object.Place(), screen_, camera);
        return point && object.Place().GetRect().Contains(*point);
    }

    static void Enter(Canvas& canvas, Branch& branch) {
        // Nested canvases keep the camera and distance of the outermost one. No camera means an
        // overlay.
        if (!branch.canvas) {
            branch.camera = canvas.EventCamera();
            if (branch.camera)
                branch.distance = branch.camera->WorldToScreenPoint(canvas.Object().Place().Position()).z;
        }
        // A nested canvas with its own sorting also escapes the masks above it. One without
        // inherits both order and masks.
        if (!branch.canvas || canvas.overrideSorting) {
            branch.order = canvas.sortingOrder;
            branch.masked = false;
        }
        // A canvas without a filter keeps the one from above.
        if (const PointerFilter* filter = canvas.Object().Get<PointerFilter>()) branch.filter = filter;
        branch.canvas = &canvas;
    }
    static void Enter(const CanvasGroup& group, Branch& branch) {
        // A group that blocks under a parent that doesn't gives true && (false ||
        // ignoreParentGroups), so it counts only if it ignores its parents. A group that doesn't
        // block itself never counts.
        branch.blocks = group.blocksRaycasts && (branch.blocks || group.ignoreParentGroups);
    }

    Vec2 screen_;
    std::vector<Found>& found_;
};

// Overlays lie above all that cameras see; among these the later camera wins.
int Layer(const Found& found) {
    // Overlays all get the same highest layer, so their sorting order decides among them.
    return found.camera ? found.camera->depth : std::numeric_limits<int>::max();
}

bool IsBelow(const Found& a, const Found& b) {
    if (Layer(a) != Layer(b)) return Layer(a) < Layer(b);
    // With equal order the farther canvas is the lower one. If that is equal too, neither is below
    // the other and the search order stays.
    return a.order != b.order ? a.order < b.order : a.distance > b.distance;
}

}  // namespace

void Pointers::FindHits(Vec2 screen, std::vector<PointerHit>& hits) {
    static std::vector<Found> found;  // static to reuse its memory
    hits.clear();
    found.clear();
    const Rect all{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // Points beside the screen's column hit nothing.
    if (!all.Contains(screen)) return;
    HitSearch search(screen, found);
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots()) search.Look(*root, {});
    // Each round moves one element behind all that aren't above it: orders 0, 2, 1 become 0, 1, 2
    // when 1 is rotated in front of 2. Among equals the one found later stays later.
    for (auto next = found.begin(); next != found.end(); ++next)  // a stable sort that allocates nothing
        std::rotate(std::upper_bound(found.begin(), next, *next, IsBelow), next, next + 1);
    // Read backwards, so the topmost comes first, and among equals the one found last.
    for (auto hit = found.rbegin(); hit != found.rend(); ++hit) hits.push_back({hit->object, hit->camera});
}

PointerHit Pointers::FindHit(Vec2 screen) {
    // Static for the same reason as the list in FindHits, which clears it on each call.
    static std::vector<PointerHit> hits;
    FindHits(screen, hits);
    return hits.empty() ? PointerHit() : hits.front();
}

}  // namespace Corvane
