#pragma once

#include <optional>
#include <string>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/ViewElement.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"

namespace Korrund {

class MatchEntity;

// A row with a counter for one of the player's tasks.
class TaskWidget : public Corvane::SimplePoolableObject {
public:
    Corvane::Ref<Corvane::LocalizeText> taskHint;
    Corvane::Ref<Corvane::Label> counter;
    PARTS(taskHint, counter)

    void SetTask(std::string locId, int maxValue);
    void Progress();

private:
    void Refresh();
    int maxValue_ = 0, value_ = 0;
};

// A mark that follows an entity on the screen, and returns to its pool when the entity has no health left.
class FtueEntityTarget : public Corvane::SimplePoolableObject {
public:
    void SetEntity(MatchEntity& entity);
    void ClearEntity();
    void SetWorldPosition(Corvane::Vec3 worldPos);

private:
    void OnDeactivate() override;

    std::weak_ptr<MatchEntity> entity_;
    Corvane::Subscriptions following_;
};

// The hints above the match of a training. The view accepts no input and ignores the back key. Points of the screen are
// in pixels.
class FtueMatchView : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::SceneObject> newTask, taskParent, finger, fog;
    Corvane::Ref<Corvane::SceneObject> taskTemplate, enemyTarget, friendlyTarget;  // prototypes
    Corvane::Maybe<Corvane::Animator> dropCardObject;
    Corvane::Maybe<Corvane::Image> draggedCard;
    Corvane::Maybe<Corvane::LocalizeText> overlayText;
    Corvane::Ref<Corvane::Animator> cinematic;
    PARTS(newTask, taskParent, finger, fog, taskTemplate, enemyTarget, friendlyTarget, dropCardObject, draggedCard,
          overlayText, cinematic)

    void PointAt(Corvane::Vec3 worldPos);
    void PointAtScreen(Corvane::Vec2 screenPos);
    void StopPointing() { finger->SetActive(false); }
    bool IsPointing() const { return finger->IsActive(); }
    Corvane::Vec2 GetPointedPosition() const;

    // A finger that repeatedly drags a card from one point to the other.
    struct Drag {
        Corvane::Vec2 from, to;
    };
    void ShowDropCardAtPos(const Corvane::SpritePtr& card, Corvane::Vec2 screenPos, Corvane::Vec2 screenTargetPos);
    void HideDropCard();
    const std::optional<Drag>& ShownDrag() const { return drag_; }

    void SetFogTo(float screenY);  // the fog covers everything above this line
    void EnterCinematic();
    void QuitCinematic();
    void ShowTextAt(std::string id, Corvane::Vec2 screenPos);
    void HideText();

    // The caller must return these two with PutInPool().
    TaskWidget& CreateTask(std::string id, int maxValue);
    Corvane::SimplePoolableObject& HighlightEntity(MatchEntity& entity);

private:
    void OnCreated() override;
    void OnUpdate() override;

    std::optional<Corvane::SimplePool<FtueEntityTarget>> enemyTargetPool_, friendlyTargetPool_;
    std::optional<Corvane::SimplePool<TaskWidget>> taskPool_;
    std::optional<Drag> drag_;
    float fogTarget_ = 0, currentFog_ = 0;  // in parts of the view's height
    bool interpolateFog_ = true, inCinematic_ = false;
};
VIEW(FtueMatchView);

}  // namespace Korrund
