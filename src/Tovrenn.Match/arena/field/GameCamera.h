#pragma once

#include <optional>

#include "Engine/Camera.h"
#include "base/Signal.h"

namespace Korrund {

struct GameCameraSettings {
    float maxCameraZoomOutFactor = 1.2f;
    float baseOffset = 2.1f;
    float offset = 2.1f;  // the z of the camera's parent: the higher, the further up the screen the field lies
    float gridViewPortWidth = 0.95f, gridViewPortHeight = 0.68f;  // how much of the screen the field takes at most
    bool followPlayerHero = false;

    // Without a hand of cards below it, the field lies lower.
    static GameCameraSettings Spectate() { return {.offset = -1, .gridViewPortHeight = 0.62f}; }
};

// The camera of an arena. It makes the field fit any screen, and its animations never show the edge of the backdrop.
class GameCamera : public Corvane::Component {
public:
    static GameCamera* Instance();               // null without an arena
    static Corvane::Signal<>& onCameraResize();  // whenever its size was set
    static bool HasMoved();                      // it followed its target in the last frame
    // How far one unit up the camera's picture is on the screen, in pixels; zeros without an arena.
    static Corvane::Vec3 WorldToScreenFactor();

    bool adpatToGrid = true;
    bool computeSizeCap = true;  // from the backdrop: the sprites at and below the scene's ShadowReceiver
    float zoomOutCap = 1;        // the most that an animation may widen the view by
    // The outermost object above it follows the target.
    Corvane::Ref<Corvane::SceneObject> cameraTarget;
    Corvane::Vec3 targetOffset;
    bool lockXPosition = false;

    // These settings also hold when the screen gets another size.
    void ConfigureCamera(const GameCameraSettings& settings);
    Corvane::Camera& GetCam() const;
    float GetOrthographicSize();  // half the height of what it sees at rest
    // To pixels from the upper left corner, y down, as the camera sees it at rest.
    const Corvane::Matrix& WorldToScreenMatrix();

    // Each once at most.
    void PlayIntro();
    void PlayOutro();
    void UpdateCameraSize();  // to the animator's "camSize" times the size at rest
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
    std::optional<Corvane::Matrix> worldToScreen_;
    Corvane::Subscription resized_;
    float baseSize_ = 0, factor_ = 1;
    bool hasPlayIntro_ = false, hasPlayOutro_ = false;
};

// Applies an arena's own settings to the camera on its object, and makes that follow the player's hero if they say so.
class GameCameraConfigurator : public Corvane::Component {
public:
    GameCameraSettings settings;

    void Created();
    void Update();
};

}  // namespace Korrund
