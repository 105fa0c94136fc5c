/*
 * Fits an arena's camera to the screen, zooms it and lets it follow a target. ConfigureCamera
 * stores the settings, and Refit derives baseSize_ from them, the half height that zoom factors
 * multiply. CameraZoom writes the animator's camSize and sends UpdateCameraSize, which reads it
 * back and applies it through SetCamSize. UpdateCameraSize and GetOrthographicSize configure the
 * camera with default settings if nothing has done so yet. The configurator supplies an arena's
 * own settings and, where wanted, waits for the player's hero to become the target.
 */
#include "Tovrenn.Match/arena/field/GameCamera.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/rendering/grid/SimpleGrid.h"
#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchGame.h"

namespace Korrund {

namespace {

constexpr int introTrigger = GenerateNameHash("Intro"), outroTrigger = GenerateNameHash("Outro");
constexpr int camSize = GenerateNameHash("camSize");

// Shared by the static methods; the camera created last becomes the instance.
struct {
    Ref<GameCamera> instance;
    Signal<> onResize;
    bool hasMoved = false;
} arenaCamera;

// A rectangle of the camera's picture, which goes from 0 to 1.
struct ViewportBox {
    Vec2 low, high;

    void Add(Vec2 point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    void Add(const Camera& camera, const Matrix& toWorld, const Rect& area) {
        // Takes all four corners, since on a turned area any of them may be the outermost.
        for (const float x : {area.x, area.Right()})
            for (const float y : {area.y, area.Top()}) {
                const Vec3 pixel = camera.WorldToScreenPoint(toWorld.Point({x, y, 0}));
                Add({pixel.x / camera.Size().x, pixel.y / camera.Size().y});
            }
    }
};

// In a state of the camera's animator: changes "camSize" from one value to the other while the state lasts.
class CameraZoom : public AnimatorHook {
public:
    float from = 1, to = 1;
    Ease ease = Ease::Out;

    void OnStateEnter(Animator& animator, const AnimatorState&, int) override { Set(animator, 0); }
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int) override {
        Set(animator, state.normalizedTime);
    }

private:
    void Set(Animator& animator, float part) {
        // The time is cut off at 1, so the size rests at its final value if the state lasts
        // longer.
        const float size = std::lerp(from, to, Eased(ease, std::min(part, 1.0f)));
        // Spares a resize and its signal in each frame in which the size stays the same.
        if (size == animator.Get(camSize)) return;
        animator.SetFloat(camSize, size);
        Object().Send("UpdateCameraSize");
    }
};

}  // namespace

GameCamera* GameCamera::Instance() {
    return arenaCamera.instance.Get();
}

Signal<>& GameCamera::onCameraResize() {
    return arenaCamera.onResize;
}

bool GameCamera::HasMoved() {
    return arenaCamera.hasMoved;
}

Vec3 GameCamera::WorldToScreenFactor() {
    if (!Instance()) return {};
    const Camera& camera = Instance()->GetCam();
    return camera.WorldToScreen().Direction(camera.Eye().y);
}

Camera& GameCamera::GetCam() const {
    return Object().GetOrAdd<Camera>();
}

void GameCamera::Created() {
    arenaCamera.instance = this;
    resized_ = System::onScreenResized().Connect([this] { Refit(); });
}

void GameCamera::Started() {
    EnsureConfigured();
}

void GameCamera::EnsureConfigured() {
    if (!settings_) ConfigureCamera({});
}

// --- its size

void GameCamera::ConfigureCamera(const GameCameraSettings& settings) {
    settings_ = settings;
    factor_ = 1;
    if (SceneObject* parent = Object().Parent()) {
        // The parent moves before Refit, because the backdrop's cap depends on where the camera
        // stands.
        const Vec3 at = parent->Place().LocalPosition();
        parent->Place().SetLocalPosition({at.x, at.y, settings.offset});
    }
    Refit();
}

void GameCamera::Refit() {
    worldToScreen_.reset();
    if (!settings_) return;
    // Takes back the zoom before measuring. Without a grid FittedSize returns the current half
    // height, so at a base of 10 and a zoom of 1.2 the next base would be 12.
    if (baseSize_ > 0) GetCam().halfHeight = baseSize_;
    GetCam().halfHeight = baseSize_ = FittedSize(*settings_);
    // Needs the fitted size already set on the camera, as it projects the backdrop with it.
    // Without a result the former cap stays.
    if (computeSizeCap) zoomOutCap = BackdropCap().value_or(zoomOutCap);
    zoomOutCap = std::min(settings_->maxCameraZoomOutFactor, zoomOutCap);
    // Applies the current zoom again, so a screen resized during a zoom keeps it.
    SetCamSize(factor_);
}

float GameCamera::FittedSize(const GameCameraSettings& settings) const {
    const Camera& camera = GetCam();
    const SimpleGrid* grid = adpatToGrid ? Object().OwnScene().FindComponent<SimpleGrid>() : nullptr;
    if (!grid) return camera.halfHeight;
    const Rect cells = grid->GetRect();
    // Starts inside out, so that the first point sets all four edges.
    ViewportBox box{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    // Leaves a quarter of a cell free on either side: 18 columns are measured from -0.25 to 18.25.
    box.Add(camera, grid->GridToWorldMatrix(), {-0.25f, 0, cells.width + 0.5f, cells.height});
    const Vec2 size = box.high - box.low;
    // The larger ratio wins, so the grid fits both ways. If it measures 1.2 by 0.9 and may fill 1
    // by 0.9, the half height grows by 1.2.
    return std::max(size.x / settings.gridViewPortWidth, size.y / settings.gridViewPortHeight) * camera.halfHeight;
}

// The zoom factor at which the nearest edge of the backdrop reaches the edge of the screen.
std::optional<float> GameCamera::BackdropCap() const {
    const auto* receiver = Object().OwnScene().FindComponent<ShadowReceiver>();
    if (!receiver) return {};
    constexpr ViewportBox nothing{{1, 1}, {0, 0}};
    ViewportBox backdrop = nothing;
    for (const SpriteRenderer* sprite : receiver->Object().GetAllInChildren<SpriteRenderer>()) {
        if (!sprite->GetSprite()) continue;
        ViewportBox box = nothing;
        box.Add(GetCam(), sprite->ToWorld(GetCam().Eye()), sprite->Area());
        // Narrower sprites are details on the backdrop and don't count towards its edges.
        if (box.high.x - box.low.x > 0.9f) backdrop.Add(box.low), backdrop.Add(box.high);
    }
    // Zooming scales around the middle of the screen, 0.5 from its edges. A backdrop edge 0.1
    // outside is 0.6 from the middle and reaches the screen's edge at 0.6 / 0.5 = 1.2, which is 1
    // + 2 * 0.1.
    return 1 + 2 * std::min({std::abs(backdrop.low.x), std::abs(backdrop.low.y), std::abs(backdrop.high.x - 1),
                             std::abs(backdrop.high.y - 1)});
}

void GameCamera::SetCamSize(float factor) {
    // Keeps the factor without the cap, so that a Refit with a higher cap can show the zoom that
    // was asked for.
    factor_ = factor;
    GetCam().halfHeight = std::min(factor, zoomOutCap) * baseSize_;
    onCameraResize()();
}

void GameCamera::UpdateCameraSize() {
    EnsureConfigured();
    const auto* animator = Object().Get<Animator>();
    if (animator && animator->HasParameter(camSize)) SetCamSize(animator->Get(camSize));
}

float GameCamera::GetOrthographicSize() {
    EnsureConfigured();
    return baseSize_;
}

// Uses the base size, so the result doesn't change with the zoom. It is cached until Refit or
// LateUpdate drops it.
const Matrix& GameCamera::WorldToScreenMatrix() {
    if (worldToScreen_) return *worldToScreen_;
    const float size = GetOrthographicSize();
    const Vec2 screen = GetCam().Size();
    // A screen 1920 pixels high with a base size of 10 gives 96 pixels for a world unit. The
    // matrix below negates y, because screen rows count downwards here.
    const float pixels = screen.y / (2 * size);
    const Matrix toScreen{{pixels, 0, 0}, {0, -pixels, 0}, {0, 0, 1}, {screen.x / 2, screen.y / 2, 0}};
    return worldToScreen_.emplace(toScreen * GetCam().Eye().Inverse());
}

// --- its motions

void GameCamera::Trigger(bool& hasPlayed, int trigger) {
    // The flag is set only when there is an animator, so a call without one doesn't use up the
    // motion.
    if (auto* animator = Object().Get<Animator>(); animator && !std::exchange(hasPlayed, true))
        animator->SetTrigger(trigger);
}

void GameCamera::PlayIntro() {
    Trigger(hasPlayIntro_, introTrigger);
}

void GameCamera::PlayOutro() {
    Trigger(hasPlayOutro_, outroTrigger);
}

void GameCamera::LateUpdate() {
    // True while there is a target, even in a frame without any movement.
    arenaCamera.hasMoved = static_cast<bool>(cameraTarget);
    if (!cameraTarget) return;
    worldToScreen_.reset();
    // Moves the topmost parent, so the places of the objects between it and the camera stay as
    // they are.
    SceneObject* root = &Object();
    while (root->Parent()) root = root->Parent();
    const Vec3 at = root->Place().Position();
    // Covers a part of the remaining way equal to the frame time: 6 units at 1/60 of a second give
    // a step of 0.1. The upper limit keeps a frame of over a second from overshooting.
    Vec3 step = (cameraTarget->Place().Position() + targetOffset - at) * std::clamp(Clock::DeltaTime(), 0.0f, 1.0f);
    if (lockXPosition) step.x = 0;
    root->Place().SetPosition(at + step);
}

// --- the arena's settings

void GameCameraConfigurator::Created() {
    Object().GetOrAdd<GameCamera>().ConfigureCamera(settings);
    // Update is needed only to wait for a hero, so it is switched off otherwise.
    SetEnabled(MatchGame::Instance() && settings.followPlayerHero);
}

void GameCameraConfigurator::Update() {
    const MatchGame* match = MatchGame::Instance();
    const MatchEntityScene* hero = match ? MatchEntityScene::Of(match->HumanTitan()) : nullptr;
    if (hero) Object().GetOrAdd<GameCamera>().cameraTarget = &hero->Object();
    // Tries again in each frame until the hero has a scene object, and gives up if the match is
    // gone.
    if (hero || !match) SetEnabled(false);
}

namespace {

template <class T>
auto CameraSetting(T GameCameraSettings::*setting) {
    // Writes to the configurator's own copy, which Created passes on to the camera as a whole.
    return [setting](GameCameraConfigurator& configurator, T value) { configurator.settings.*setting = value; };
}

}  // namespace

ELEMENT(CameraZoom).Value("from", &CameraZoom::from).Value("to", &CameraZoom::to).Value("ease", &CameraZoom::ease);
ELEMENT(GameCamera)
    .With<Camera>()
    .Value("adpatToGrid", &GameCamera::adpatToGrid)
    .Value("computeSizeCap", &GameCamera::computeSizeCap)
    .Value("zoomOutCap", &GameCamera::zoomOutCap)
    .Value("targetOffset", &GameCamera::targetOffset)
    .Value("lockXPosition", &GameCamera::lockXPosition);
ELEMENT(GameCameraConfigurator)
    .Value("maxCameraZoomOutFactor", CameraSetting(&GameCameraSettings::maxCameraZoomOutFactor))
    .Value("offset", CameraSetting(&GameCameraSettings::offset))
    .Value("gridViewPortWidth", CameraSetting(&GameCameraSettings::gridViewPortWidth))
    .Value("gridViewPortHeight", CameraSetting(&GameCameraSettings::gridViewPortHeight))
    .Value("followPlayerHero", CameraSetting(&GameCameraSettings::followPlayerHero));

}  // namespace Korrund
