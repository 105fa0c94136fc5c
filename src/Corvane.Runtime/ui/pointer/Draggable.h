#pragma once

#include <optional>

#include "Engine/Canvas.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/SceneEvent.h"

namespace Corvane {

// An element that one finger can pick up. A DropReceiver may accept it; otherwise it glides back to its place, and can
// be picked up again on its way.
class Draggable : public Component {
public:
    // Ends drags whose finger is gone. Off while a bot plays the fingers.
    static inline bool DROP_INVALID = true;

    Ref<SceneObject> dragSpace;  // its parent while it is dragged, so that it is drawn above its neighbours
    float restoreSpeed = 10;     // fraction of the way back for each second

    SceneEvent onDropValidated;  // a receiver has accepted it
    SceneEvent onDragAccepted;   // a drag begins

    bool IsDragging() const { return isDragging_; }
    void SetIsDragging(bool dragging) { isDragging_ = dragging; }

    void OnPossibleDrag(PointerEvent& event);
    virtual void OnBeginDrag(PointerEvent& event);
    virtual void OnDrag(PointerEvent& event);
    virtual void OnEndDrag(PointerEvent& event);
    void InitDragging(PointerEvent& event);
    virtual void Accept();

    virtual void Created();
    virtual void Update();

protected:
    virtual void OnInitDragging(PointerEvent& event);
    virtual void OnDragging(PointerEvent&) {}
    virtual void OnEndDragging(PointerEvent&) {}
    virtual void OnRestore();  // called when it is back in its place

    Ref<CanvasGroup> canvasGroup_;

private:
    static Vec3 ToWorld(const PointerEvent& event, Vec2 screen);
    void GlideBack();

    struct PressOnTheWay {
        Vec2 screen, share;  // the press, also as shares of the element's size
    };

    Vec3 initPos_;     // place before the drag, in the drag space if there is one, else in the parent
    Vec3 initOffset_;  // from its position to the finger, in the world
    std::optional<PressOnTheWay> pressed_;
    Ref<SceneObject> originalSpace_;
    std::size_t sibling_ = 0;
    int activePointerId_ = 0;
    bool restorePos_ = false, accepted_ = false, isDragging_ = false;
};

}  // namespace Corvane
