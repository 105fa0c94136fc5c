/*
 * Drives the chest's animator and moves the flying part along a path computed in code. The public
 * motions go through Fire, which sets a trigger or keeps it until the animator runs. During a
 * flight, ChestFlight calls OnJumping in each update and OnFlightEnded on exit. The callbacks of
 * Jump and Open wait here until the animator reports OnJumpCompleted or OnOpened.
 */
#include "Tovrenn.Runtime/ui/chests/ChestWidget.h"

#include <cmath>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Korrund {

namespace {

const int idleTrigger = GenerateNameHash("idle"), openTrigger = GenerateNameHash("open"),
          highlightTrigger = GenerateNameHash("highlight");
const int dropTrigger = GenerateNameHash("drop"), bumpTrigger = GenerateNameHash("bump"),
          jumpTrigger = GenerateNameHash("jump");
const int lidUp = GenerateNameHash("lidUp");

constexpr Vec2 straightAbove{0, 400};

// Used in the animator's states in which the chest flies.
class ChestFlight : public AnimatorHook {
public:
    void OnStateUpdate(Animator&, const AnimatorState&, int) override { Object().Get<ChestWidget>()->OnJumping(); }
    void OnStateExit(Animator&, const AnimatorState&, int) override {
        if (ChestWidget* widget = Object().Get<ChestWidget>()) widget->OnFlightEnded();
    }
};
ELEMENT(ChestFlight);

}  // namespace

void ChestWidget::Idle() {
    Fire(idleTrigger);
}
void ChestWidget::Highlight() {
    Fire(highlightTrigger);
}
void ChestWidget::Drop() {
    Fire(dropTrigger);
}
void ChestWidget::Bump() {
    Fire(bumpTrigger);
}

void ChestWidget::Fire(int trigger) {
    Animator& motions = Motions();
    // A newer request replaces one that is still waiting.
    delayTrigger_.reset();
    // A hash of 0 means that the animator is in no state yet and cannot take the trigger, so
    // Update tries again each frame.
    if (motions.State().nameHash == 0) {
        delayTrigger_ = trigger;
        return;
    }
    motions.SetTrigger(trigger);
    motions.Advance(0);  // otherwise a frame would show it at its final place
}

void ChestWidget::Update() {
    // Fire takes the trigger by value, so it survives the reset of delayTrigger_ there.
    if (delayTrigger_) Fire(*delayTrigger_);
}

// --- flights

void ChestWidget::Jump(std::function<void()> callback) {
    // The start point must be known before the trigger is set, as OnJumping measures the whole
    // path from it.
    SyncSourcePos();
    jumpCallback_ = std::move(callback);
    Fire(jumpTrigger);
}

void ChestWidget::SyncSourcePos() {
    localSrcPos_ = straightAbove;
    // Without a canvas, a sourcePos or a valid conversion, the chest starts straight above its
    // place.
    if (Canvas* canvas = Utilities::GetCanvas(Object()); canvas && sourcePos)
        localSrcPos_ = ScreenToElement(Object().Place(), *sourcePos, canvas->EventCamera()).value_or(straightAbove);
    PlaceChest(localSrcPos_);
}

void ChestWidget::OnJumping() {
    const float time = Motions().State().normalizedTime;
    const float slide = std::clamp(slideCurve.At(time), 0.0f, 1.0f);
    const float distance = std::hypot(localSrcPos_.x, localSrcPos_.y);
    // The path leads to (0, 0), the chest's own place. From (0, 400), a slide of 0.25 and a height
    // of 0.1 give (0, 300) + (0, 40) = (0, 340).
    PlaceChest(localSrcPos_ * (1 - slide) + Vec2{0, heightCurve.At(time) * distance});
}

void ChestWidget::OnJumpCompleted() {
    OnFlightEnded();
    // The member is emptied before the call, so that the callback can start another jump with a
    // callback of its own.
    if (const auto callback = std::exchange(jumpCallback_, nullptr)) callback();
}

void ChestWidget::OnFlightEnded() {
    PlaceChest({});
}

void ChestWidget::PlaceChest(Vec2 position) {
    if (chest) chest->Place().SetShift({position.x, position.y, 0});
}

// --- opening

void ChestWidget::Open(std::function<void()> callback) {
    openCallback_ = std::move(callback);
    Fire(openTrigger);
}

void ChestWidget::OnOpened() {
    if (const auto callback = std::exchange(openCallback_, nullptr)) callback();
}

void ChestWidget::OpenLid() {
    Motions().SetBool(lidUp, true);
    openFx->SetActive(true);
}

void ChestWidget::CloseLid() {
    Motions().SetBool(lidUp, false);
    openFx->SetActive(false);
}

// --- pooling

void ChestWidget::SetColor(Color color) {
    closedImage->SetColor(color);
    openImage->SetColor(color);
}

void ChestWidget::OnDeactivate() {
    // Waiting callbacks are dropped without being called; otherwise they would run for the next
    // user of this pooled chest.
    jumpCallback_ = openCallback_ = nullptr;
    sourcePos.reset();
    delayTrigger_.reset();
    // A destroyed chest has no parts left to reset; a pooled one must go back at its place, closed
    // and untinted.
    if (!IsDestroyed()) {
        OnFlightEnded();
        CloseLid();
        SetColor({1, 1, 1, 1});
    }
    SimplePoolableUIMeshObject::OnDeactivate();
}

ELEMENT(ChestWidget)
    .Like("SimplePoolableUIMeshObject")
    .With<AudioController>()
    .Value("heightCurve", &ChestWidget::heightCurve)
    .Value("slideCurve", &ChestWidget::slideCurve);

}  // namespace Korrund
