#pragma once

#include <optional>

#include "Engine/Camera.h"
#include "base/Signal.h"

namespace Korrund {

struct GameCameraSettings {
    float maxCameraZoomOutFactor = 1.2f;
    float baseOffset = 2.1f;
    float offset = 2.1f;  // z of the camera's parent: a higher value moves the field up the screen
    float gridViewPortWidth = 0.95f, gridViewPortHeight = 0.68f;  // largest part of the screen that the field takes
    bool followPlayerHero = false;

    // For spectators: there is no hand of cards, so the field lies lower.
    static GameCameraSettings Spectate() { return {.offset = -1, .gridViewPortHeight = 0.62f}; }
};

// The camera of an arena. It fits the field to any screen, and keeps the edge of the backdrop out of sight.
class GameCamera : public Component {
public:
    static GameCamera* Instance();      // null without an arena
    static Signal<>& onCameraResize();  // sent whenever its size is set
    static bool HasMoved();             // true when it followed its target in the last frame
    // The length in pixels of one unit along the camera's up axis; zeros without an arena.
    static Vec3 WorldToScreenFactor();

    bool adpatToGrid = true;
    // computes zoomOutCap from the backdrop: the sprites at and below the scene's ShadowReceiver
    bool computeSizeCap = true;
    float zoomOutCap = 1;  // largest zoom-out factor for animations
    // The outermost object above the camera follows this target.
    Ref<SceneObject> cameraTarget;
    Vec3 targetOffset;
    bool lockXPosition = false;

    // The settings stay in force when the screen's size changes.
    void ConfigureCamera(const GameCameraSettings& settings);
    Corvane::Camera& GetCam() const;
    float GetOrthographicSize();  // half the visible height, ignoring the camera's animations
    // Converts world positions to pixels from the upper left corner, y down. Ignores the camera's animations.
    const Matrix& WorldToScreenMatrix();

    // Each plays only once.
    void PlayIntro();
    void PlayOutro();
    void UpdateCameraSize();  // applies the animator's "camSize", a factor of the normal size
    MESSAGES(PlayIntro, PlayOutro, UpdateCameraSize)

    void Created();
    void Started();
    void LateUpdate();
    void Destroyed() { resized_.End(); }

private:
    void EnsureConfigured();
    float FittedSize(const GameCameraSettings& settings) const;
    std::optional<float> BackdropCap() const;
    void SetCamSize(float factor);
    void Trigger(bool& hasPlayed, int trigger);
    void Refit();

    std::optional<GameCameraSettings> settings_;
    std::optional<Matrix> worldToScreen_;
    Subscription resized_;
    float baseSize_ = 0, factor_ = 1;
    bool hasPlayIntro_ = false, hasPlayOutro_ = false;
};

// Applies an arena's own settings to the camera on its object, and lets the camera follow the player's hero if they say
// so.
class GameCameraConfigurator : public Component {
public:
    GameCameraSettings settings;

    void Created();
    void Update();
};

}  // namespace Korrund
