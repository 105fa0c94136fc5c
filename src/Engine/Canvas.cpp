/*
 * Fits root canvases to the screen or to their camera's view, and finds sorting order, event
 * camera and group effects by walking up the object tree. Enabled() lists a canvas and fits it at
 * once; FitAll() later fits the listed ones again. Nested canvases use the mode and camera of
 * their root.
 */
#include "Engine/Canvas.h"

#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

std::vector<Canvas*> shownCanvases;

}  // namespace

Canvas* Canvas::Parent() const {
    // Starts at the parent object, so the search can't return this canvas itself.
    const SceneObject* above = Object().Parent();
    return above ? above->GetInParents<Canvas>() : nullptr;
}

Canvas& Canvas::Root() {
    Canvas* canvas = this;
    while (Canvas* above = canvas->Parent()) canvas = above;
    return *canvas;
}

int Canvas::Order() const {
    const Canvas* canvas = this;
    // A root ends the walk even without overrideSorting, so its sortingOrder then counts.
    while (!canvas->overrideSorting) {
        const Canvas* above = canvas->Parent();
        if (!above) break;
        canvas = above;
    }
    return canvas->sortingOrder;
}

Camera* Canvas::EventCamera() {
    const Canvas& root = Root();
    if (root.mode == Mode::Overlay) return nullptr;
    if (root.camera) return root.camera.Get();
    return root.mode == Mode::World ? Camera::Main() : nullptr;
}

void Canvas::FitToScreen() {
    if (mode == Mode::World || Parent()) return;
    Transform& place = Object().Place();
    const Vec2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    place.SetPivot({0.5f, 0.5f});
    const bool hasCamera = mode == Mode::Camera && camera;
    // A canvas in a camera's texture is as high as the screen and has the texture's aspect ratio.
    const Vec2 seen = hasCamera && camera->target ? camera->Size() * (screen.y / camera->Size().y) : screen;
    // For a screen 1000 pixels high and a texture of 400 x 200, `seen` is 2000 x 1000; a
    // scaleFactor of 2 makes that 1000 x 500 interface units.
    place.SetSizeDelta(seen / scaleFactor);
    if (hasCamera) {
        const Transform& eye = camera->Object().Place();
        // World units for one interface unit. With halfHeight 5, a screen height of 1000 and
        // scaleFactor 2 it is 0.02, so a canvas 500 units high covers the 10 world units that the
        // camera sees.
        const float scale = 2 * camera->halfHeight / screen.y * scaleFactor;
        place.SetLocalPosition(eye.Position() + eye.World().Direction({0, 0, planeDistance}));
        place.SetLocalRotation(eye.WorldRotation());
        place.SetLocalScale({scale, scale, scale});
    } else {
        // The pivot is in the middle, so this puts a corner of the canvas at the origin and world
        // points match screen pixels.
        place.SetLocalPosition({screen.x / 2, screen.y / 2, 0});
        place.SetLocalRotation({});
        place.SetLocalScale({scaleFactor, scaleFactor, scaleFactor});
    }
}

void Canvas::FitAll() {
    // A listener to the new size may open or close canvases, so the list is walked by index.
    for (std::size_t i = 0; i < shownCanvases.size(); i++) shownCanvases[i]->FitToScreen();
}

void Canvas::Enabled() {
    shownCanvases.push_back(this);
    FitToScreen();
}

void Canvas::Disabled() {
    std::erase(shownCanvases, this);
}

CanvasGroup::Effect CanvasGroup::Of(const SceneObject& object) {
    Effect effect;
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        const CanvasGroup* group = at->Get<CanvasGroup>();
        // A disabled group is passed over entirely, its ignoreParentGroups included.
        if (!group || !group->IsEnabled()) continue;
        effect.alpha *= group->alpha;
        effect.interactable &= group->interactable;
        effect.blocksRaycasts &= group->blocksRaycasts;
        // Comes after the group's own values are applied: alpha 0.5 below a group with 0.4 gives
        // 0.2, but 0.5 if the lower one ignores its parents.
        if (group->ignoreParentGroups) break;
    }
    return effect;
}

ELEMENT(Canvas).Value("overrideSorting", &Canvas::overrideSorting).Value("sortingOrder", &Canvas::sortingOrder);
ELEMENT(CanvasGroup)
    .Value("alpha", &CanvasGroup::alpha)
    .Value("interactable", &CanvasGroup::interactable)
    .Value("blocksRaycasts", &CanvasGroup::blocksRaycasts)
    .Value("ignoreParentGroups", &CanvasGroup::ignoreParentGroups);

}  // namespace Corvane
