#pragma once

#include "Engine/Component.h"
#include "Engine/SceneFile/SceneEvent.h"
#include "base/Signal.h"

namespace Corvane {

// A control that can be pressed. Listeners to onStateChanged show its states.
class Selectable : public Component {
public:
    enum class State { Normal, Pressed, Disabled };

    Signal<State> onStateChanged;
    State GetState() const;

    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable);
    // True when it and every group above it are interactable.
    bool TakesInput() const;

    void OnPointerDown(PointerEvent& event);
    void OnPointerUp(PointerEvent& event);
    void Disabled();

protected:
    virtual void StateChanged() { onStateChanged(GetState()); }

private:
    bool interactable_ = true, pressed_ = false;
};

class PlainButton : public Selectable {
public:
    SceneEvent onClick;

    void OnPointerClick(PointerEvent& event);

protected:
    virtual void Clicked() { onClick(); }
};

class Toggle;

// Of these toggles at most one is on.
class ToggleGroup : public Component {
public:
    bool allowNone = false;  // a press on the one that is on switches it off

private:
    friend class Toggle;
    Ref<Toggle> on_;
};

class Toggle : public Selectable {
public:
    Ref<ToggleGroup> group;  // the nearest one above, unless another one is set
    Ref<SceneObject> mark;   // an object that is visible while the toggle is on

    Signal<bool> onValueChanged;
    bool IsOn() const { return on_; }
    void SetOn(bool on);

    void Enabled();
    void OnPointerClick(PointerEvent& event);

private:
    void ShowMark();

    bool on_ = false;
};

// A value between two ends, set with a finger from left to right.
class Slider : public Selectable {
public:
    bool wholeNumbers = false;
    Ref<SceneObject> fill;    // reaches from the left end to the value
    Ref<SceneObject> handle;  // its anchors stand at the value

    Signal<float> onValueChanged;
    float Value() const { return value_; }
    void SetValue(float value);
    void SetRange(float min, float max);

    void Enabled() { Show(); }
    void OnPointerDown(PointerEvent& event);
    void OnDrag(PointerEvent& event);

private:
    void Follow(const PointerEvent& event);
    void Show();

    float min_ = 0, max_ = 1, value_ = 0;
};

}  // namespace Corvane
