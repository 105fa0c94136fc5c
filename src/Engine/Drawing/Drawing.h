#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Texture.h"

namespace Corvane {

class Camera;
class Drawable;
class SceneObject;

// Draws all scenes. Only areas where something changed are drawn, so a still picture costs nothing.
class Drawing {
public:
    static void Frame();  // the last step of a frame, after layout

    // A texture to draw into; its contents are undefined. It is reused when the last reference has gone.
    static TexturePtr BorrowTarget(int width, int height, const std::string& name);

    // A copy of the screen as it would be seen now. Null without a window.
    static TexturePtr Capture();
    static void SavePicture(const std::string& path);  // of the whole window, as a PNG file; throws an Error
    // The invisible ones of these elements: without them, every pixel of the screen would be the same.
    static std::vector<const Drawable*> Unseen(std::span<const Drawable* const> elements);
    // How many pixels of the element lie hidden under others; `counts` says which of these matter.
    static int HiddenPixels(const Drawable& element, const std::function<bool(const SceneObject&)>& counts);
    // What a wide window shows at both sides of the screen: a picture that was drawn into, mirrored at the screen's
    // edges.
    static void SetSides(TexturePtr picture);

    // Draws what the camera sees, at once and also when it is switched off. With `only`, of all objects just this one
    // with those below, whichever camera they belong to.
    static void Render(Camera& camera, const TexturePtr& target, const SceneObject* only = nullptr);
    // Fills the target with the source, through the material's shader. The shader "Hidden/BlurAndFlares" blurs along
    // its value "_Offsets", a part of the picture's size.
    static void Copy(const Texture& source, const Texture& target, const Material& material);

    // With `on`, frames aren't drawn until the next capture or picture.
    static void SetOnlyOnRequest(bool on);
    // For measuring without a window: frames are prepared down to their vertices.
    static void SetDryRun(bool on);

    struct Costs {
        int drawCalls = 0, quads = 0;
        int paintings = 0;  // elements that painted themselves again
        int pixels = 0;     // pixels of the screen that were drawn again
    };
    static Costs LastFrame();
    // Upper limit of the pixels that drawing everything fills, with shadow maps and other targets.
    static double PixelsFilled();

    static void Reset();
};

}  // namespace Corvane
