#include "Tovrenn.Runtime/tutorial/hints/FtueMatchView.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Animation/Ease.h"
#include "Engine/Camera.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/tutorial/hints/Finger.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.StaticData/TutorialRoad.h"
#include "base/Format.h"

namespace Korrund {

namespace {

constexpr int sourceX = GenerateNameHash("sourceX"), sourceY = GenerateNameHash("sourceY");
constexpr int targetX = GenerateNameHash("targetX"), targetY = GenerateNameHash("targetY");

// Animates a drag hint. The hint's object is at the start of the drag; its child "dragged" moves to its child "goal".
class DragAlong : public AnimatorHook {
public:
    void OnStateEnter(Animator& animator, const AnimatorState&, int) override { Show(animator, 0); }
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int) override {
        Show(animator, std::fmod(state.normalizedTime, 1.0f));
    }

private:
    void Show(const Animator& animator, float time) const {
        constexpr float sets = 0.2f, arrives = 0.75f;
        const Vec3 way{animator.Get(targetX) - animator.Get(sourceX), animator.Get(targetY) - animator.Get(sourceY), 0};
        const float part = std::clamp((time - sets) / (arrives - sets), 0.0f, 1.0f);
        Object().FindBelow("goal")->Place().SetLocalPosition(way);
        Object().FindBelow("dragged")->Place().SetLocalPosition(way * Eased(Ease::Out, part));
    }
};

}  // namespace

// --- tasks and marks

void TaskWidget::SetTask(std::string locId, int maxValue) {
    taskHint->SetId("gui", std::move(locId));
    maxValue_ = maxValue;
    value_ = 0;
    Refresh();
}

void TaskWidget::Progress() {
    value_++;
    Refresh();
    auto* animator = Object().Get<Animator>();
    if (!animator) return;
    animator->SetTrigger(GenerateNameHash("update"));
    if (value_ >= maxValue_) animator->SetTrigger(GenerateNameHash("complete"));
}

// The row has a ContentFitter, which adapts the width.
void TaskWidget::Refresh() {
    counter->SetText(Format("{0} / {1}", value_, maxValue_));
}

void FtueEntityTarget::SetEntity(MatchEntity& entity) {
    if (entity_.lock().get() == &entity) return;
    ClearEntity();
    SetWorldPosition(entity.worldPos());
    following_ += entity.onEntityMoved.Connect([this](Vec3 worldPos) { SetWorldPosition(worldPos); });
    following_ += entity.onAttributeChanged.Connect([this](const MatchEntityAttributes& attr) {
        if (attr.health <= 0) PutInPool();
    });
    entity_ = entity.weak_from_this();
}

void FtueEntityTarget::ClearEntity() {
    following_.End();
    entity_.reset();
}

void FtueEntityTarget::SetWorldPosition(Vec3 worldPos) {
    const GameCamera* camera = GameCamera::Instance();
    if (!camera) return;
    const Vec3 point = camera->GetCam().WorldToScreenPoint(worldPos);
    Utilities::SetAtScreenPosition(Object(), {point.x, point.y});
}

void FtueEntityTarget::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    ClearEntity();
}

// --- the view

void FtueMatchView::OnCreated() {
    allowBackButton = false;
    newTask->SetActive(false);
    StopPointing();
    HideDropCard();
    HideText();
    enemyTargetPool_.emplace(*enemyTarget, 0, &Object());
    friendlyTargetPool_.emplace(*friendlyTarget, 0, &Object());
    taskPool_.emplace(*taskTemplate, 0, taskParent.Get());
}

void FtueMatchView::OnUpdate() {
    if (!interpolateFog_) return;
    currentFog_ = std::lerp(currentFog_, fogTarget_, 0.2f);
    if (std::abs(fogTarget_ - currentFog_) < 0.01f) currentFog_ = fogTarget_, interpolateFog_ = false;
    fog->SetActive(currentFog_ > 0);
    fog->Place().SetSizeDelta({fog->Place().SizeDelta().x, currentFog_ * Object().Place().GetRect().height});
}

void FtueMatchView::PointAt(Vec3 worldPos) {
    const Corvane::Camera* camera = Corvane::Camera::Main();
    if (!camera) return;
    const Vec3 point = camera->WorldToScreenPoint(worldPos);
    PointAtScreen({point.x, point.y});
}

void FtueMatchView::PointAtScreen(Vec2 screenPos) {
    finger->SetActive(true);
    PlaceFinger(*finger, screenPos);
    const std::size_t last = finger->Parent()->ChildCount() - 1;
    if (finger->SiblingIndex() != last) finger->SetSiblingIndex(last);
}

Vec2 FtueMatchView::GetPointedPosition() const {
    return Utilities::GetScreenPosition(*finger);
}

void FtueMatchView::ShowDropCardAtPos(const SpritePtr& card, Vec2 screenPos, Vec2 screenTargetPos) {
    if (!dropCardObject) return;
    if (draggedCard) draggedCard->SetSprite(card);
    SceneObject& hint = dropCardObject->Object();
    Utilities::SetAtScreenPosition(hint, screenPos);
    const Vec2 source = ScreenToElement(hint.Parent()->Place(), screenPos, Camera()).value_or(Vec2());
    const Vec2 target = ScreenToElement(hint.Parent()->Place(), screenTargetPos, Camera()).value_or(Vec2());
    hint.SetActive(true);
    dropCardObject->SetFloat(sourceX, source.x), dropCardObject->SetFloat(sourceY, source.y);
    dropCardObject->SetFloat(targetX, target.x), dropCardObject->SetFloat(targetY, target.y);
    drag_ = Drag{screenPos, screenTargetPos};
}

void FtueMatchView::HideDropCard() {
    if (dropCardObject) dropCardObject->Object().SetActive(false);
    drag_.reset();
}

void FtueMatchView::SetFogTo(float screenY) {
    const auto height = static_cast<float>(Screen::Height());
    fogTarget_ = (height - screenY) / height;
    interpolateFog_ = true;
}

void FtueMatchView::EnterCinematic() {
    if (!std::exchange(inCinematic_, true)) cinematic->Play(GenerateNameHash("fadeIn"));
}

void FtueMatchView::QuitCinematic() {
    if (std::exchange(inCinematic_, false)) cinematic->Play(GenerateNameHash("fadeOut"));
}

void FtueMatchView::ShowTextAt(std::string id, Vec2 screenPos) {
    if (!overlayText) return;
    overlayText->SetId("gui", std::move(id));
    overlayText->Object().SetActive(true);
    Utilities::SetAtScreenPosition(overlayText->Object(), screenPos);
}

void FtueMatchView::HideText() {
    if (overlayText) overlayText->Object().SetActive(false);
}

TaskWidget& FtueMatchView::CreateTask(std::string id, int maxValue) {
    TaskWidget& task = *taskPool_->Pop();
    task.SetTask(std::move(id), maxValue);
    newTask->SetActive(false);  // restarts the animation
    newTask->SetActive(true);
    return task;
}

SimplePoolableObject& FtueMatchView::HighlightEntity(MatchEntity& entity) {
    FtueEntityTarget& mark =
        *(entity.player && entity.player->IsEnemy() ? enemyTargetPool_ : friendlyTargetPool_)->Pop();
    mark.SetEntity(entity);
    return mark;
}

ELEMENT(DragAlong);
PART(TaskWidget);
ELEMENT(FtueEntityTarget);

FAKE_PRESENTER(FtueMatchView, [](FtueMatchView& view) {
    const auto at = [](float x, float y) {
        return Vec2{x * static_cast<float>(Screen::Width()), y * static_cast<float>(Screen::Height())};
    };
    view.Open({});
    view.Object().Get<Canvas>()->FitToScreen();
    view.EnterCinematic();
    view.SetFogTo(at(0, 0.6f).y);
    view.CreateTask("tutorial_task_cards", 3).Progress();
    view.ShowTextAt("tutorial_tap_here", at(0.25f, 0.5f));
    view.PointAtScreen(at(0.25f, 0.45f));
    view.ShowDropCardAtPos(CardRenderer::GetCard(TutorialRoad::UpgradedCard), at(0.55f, 0.18f), at(0.7f, 0.45f));
    for (const auto& [mark, x] : {std::pair(view.friendlyTarget, 0.3f), std::pair(view.enemyTarget, 0.7f)}) {
        SceneObject& copy = MakeCopy(*mark, &view.Object());
        copy.SetActive(true);
        Utilities::SetAtScreenPosition(copy, at(x, 0.65f));
    }
})

}  // namespace Korrund
