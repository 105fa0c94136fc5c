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
class TaskWidget : public SimplePoolableObject {
public:
    Ref<LocalizeText> taskHint;
    Ref<Label> counter;
    PARTS(taskHint, counter)

    void SetTask(std::string locId, int maxValue);
    void Progress();

private:
    void Refresh();
    int maxValue_ = 0, value_ = 0;
};

// A mark that follows an entity on the screen, and returns to its pool when the entity has no health left.
class FtueEntityTarget : public SimplePoolableObject {
public:
    void SetEntity(MatchEntity& entity);
    void ClearEntity();
    void SetWorldPosition(Vec3 worldPos);

private:
    void OnDeactivate() override;

    std::weak_ptr<MatchEntity> entity_;
    Subscriptions following_;
};

// The hints above the match of a training. The view accepts no input and ignores the back key. Points of the screen are
// in pixels.
class FtueMatchView : public AnimatorView {
public:
    Ref<SceneObject> newTask, taskParent, finger, fog;
    Ref<SceneObject> taskTemplate, enemyTarget, friendlyTarget;  // prototypes
    Maybe<Animator> dropCardObject;
    Maybe<Image> draggedCard;
    Maybe<LocalizeText> overlayText;
    Ref<Animator> cinematic;
    PARTS(newTask, taskParent, finger, fog, taskTemplate, enemyTarget, friendlyTarget, dropCardObject, draggedCard,
          overlayText, cinematic)

    void PointAt(Vec3 worldPos);
    void PointAtScreen(Vec2 screenPos);
    void StopPointing() { finger->SetActive(false); }
    bool IsPointing() const { return finger->IsActive(); }
    Vec2 GetPointedPosition() const;

    // A finger that repeatedly drags a card from one point to the other.
    struct Drag {
        Vec2 from, to;
    };
    void ShowDropCardAtPos(const SpritePtr& card, Vec2 screenPos, Vec2 screenTargetPos);
    void HideDropCard();
    const std::optional<Drag>& ShownDrag() const { return drag_; }

    void SetFogTo(float screenY);  // the fog covers everything above this line
    void EnterCinematic();
    void QuitCinematic();
    void ShowTextAt(std::string id, Vec2 screenPos);
    void HideText();

    // The caller must return these two with PutInPool().
    TaskWidget& CreateTask(std::string id, int maxValue);
    SimplePoolableObject& HighlightEntity(MatchEntity& entity);

private:
    void OnCreated() override;
    void OnUpdate() override;

    std::optional<SimplePool<FtueEntityTarget>> enemyTargetPool_, friendlyTargetPool_;
    std::optional<SimplePool<TaskWidget>> taskPool_;
    std::optional<Drag> drag_;
    float fogTarget_ = 0, currentFog_ = 0;  // in parts of the view's height
    bool interpolateFog_ = true, inCinematic_ = false;
};
VIEW(FtueMatchView);

}  // namespace Korrund
