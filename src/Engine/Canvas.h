#pragma once

#include "Engine/Camera.h"

namespace Corvane {

// The plane that interface elements are drawn on. A canvas within another one is part of it; with `overrideSorting` it
// has an order of its own among all canvases.
class Canvas final : public Component {
public:
    enum class Mode { Overlay, Camera, World };

    Mode mode = Mode::Overlay;
    Ref<Camera> camera;  // of Mode::Camera; without one the canvas counts as an overlay
    float planeDistance = 100;
    float scaleFactor = 1;  // screen pixels for one unit of the interface
    bool overrideSorting = false;
    int sortingOrder = 0;

    Canvas* Parent() const;  // the next canvas above; null for a root
    Canvas& Root();
    // The sorting order in force: that of the nearest canvas, from here upwards, that overrides it.
    int Order() const;
    // The camera through which its points are seen; null for an overlay, where world points are screen pixels.
    Camera* EventCamera();

    // Fits the rectangle of a root canvas to the screen, or to what its camera sees.
    void FitToScreen();
    static void FitAll();  // called by the layout step

    void Enabled();
    void Disabled();
};

// Opacity and input of a branch of the interface. Groups multiply down the tree until one ignores its parents.
class CanvasGroup final : public Component {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;  // off: pointers pass through
    bool ignoreParentGroups = false;

    struct Effect {
        float alpha = 1;
        bool interactable = true, blocksRaycasts = true;
    };
    static Effect Of(const SceneObject& object);
};

}  // namespace Corvane
