/*
 * Keeps the pressed state and values of buttons, toggles and sliders and passes changes on to
 * listeners. Pointer handlers always record the press, but a click or drag acts only if TakesInput
 * agrees. SetOn and SetValue return early when nothing changes, and otherwise update the visible
 * parts before they signal. The ELEMENT entries at the end connect names to these setters and
 * fields.
 */
#include "Engine/Input/Selectable.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {

// Disabled hides a press but doesn't forget it: made interactable again under the finger, the
// control shows Pressed.
Selectable::State Selectable::GetState() const {
    if (!interactable_) return State::Disabled;
    return pressed_ ? State::Pressed : State::Normal;
}

void Selectable::SetInteractable(bool interactable) {
    if (interactable == interactable_) return;
    interactable_ = interactable;
    StateChanged();
}

// GetState ignores groups, so a control in a blocked group can look Normal and still refuse input.
bool Selectable::TakesInput() const {
    return interactable_ && IsActive() && CanvasGroup::Of(Object()).interactable;
}

void Selectable::OnPointerDown(PointerEvent&) {
    pressed_ = true;
    StateChanged();
}

void Selectable::OnPointerUp(PointerEvent&) {
    pressed_ = false;
    StateChanged();
}

// Pointers::Send skips inactive components, so OnPointerUp may never arrive; without this the
// control would stay pressed.
void Selectable::Disabled() {
    if (!pressed_) return;
    pressed_ = false;
    StateChanged();
}

void PlainButton::OnPointerClick(PointerEvent&) {
    if (TakesInput()) Clicked();
}

// --- toggle

void Toggle::SetOn(bool on) {
    if (on == on_) return;
    on_ = on;
    ShowMark();
    if (group && on) {
        const Ref<Toggle> before = group->on_;
        // Must come before the old toggle is switched off: that one then no longer finds itself in
        // the group and leaves the new entry alone. Its listeners hear false before this toggle's
        // hear true.
        group->on_ = this;
        if (before) before->SetOn(false);
    } else if (group && group->on_ == this) {
        group->on_ = nullptr;
    }
    onValueChanged(on);
}

void Toggle::Enabled() {
    if (!group) group = Object().GetInParents<ToggleGroup>();
    // SetOn may have run before the group was known, so the toggle that is on is entered here.
    if (group && on_ && !group->on_) group->on_ = this;
    ShowMark();
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (!TakesInput()) return;
    // Applies to clicks only; SetOn(false) can still leave the group without a choice.
    if (on_ && group && !group->allowNone) return;
    SetOn(!on_);
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(on_);
}

// --- slider

void Slider::SetRange(float min, float max) {
    min_ = min;
    max_ = max;
    SetValue(value_);
    // SetValue draws only a changed value, but a new range moves the handle too: value 1 goes from
    // the right end of 0..1 to a tenth of 0..10.
    Show();
}

void Slider::SetValue(float value) {
    // std::clamp needs an upper end that isn't below the lower one; a reversed range therefore
    // gives min_.
    value = std::clamp(wholeNumbers ? std::nearbyint(value) : value, min_, std::max(min_, max_));
    if (value == value_) return;
    value_ = value;
    Show();
    onValueChanged(value);
}

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    if (!TakesInput()) return;
    const Transform& place = Object().Place();
    // Uses the camera of the press, so the slider keeps following when the finger is over
    // something else or over nothing.
    const std::optional<Vec2> point = ScreenToElement(place, event.position, event.pressHit.camera.Get());
    // With x = -100 and width 200, a finger at 50 gives 0.75, which is 7.5 in a range of 0..10.
    // Beyond the ends the value stops there.
    const Rect area = place.GetRect();
    if (point && area.width > 0)
        SetValue(min_ + (max_ - min_) * std::clamp((point->x - area.x) / area.width, 0.0f, 1.0f));
}

void Slider::Show() {
    // An empty range puts the handle at the left end instead of dividing by zero.
    const float share = max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
    if (fill) fill->Place().SetAnchors({0, 0}, {share, 1});
    if (handle) handle->Place().SetAnchors({share, 0.5f}, {share, 0.5f});
}

ELEMENT(Selectable).Value("interactable", &Selectable::SetInteractable);
ELEMENT(PlainButton).Like("Selectable").Value("onClick", SceneEvent::Setter(&PlainButton::onClick));
ELEMENT(ToggleGroup).Value("allowNone", &ToggleGroup::allowNone);
ELEMENT(Toggle)
    .Like("Selectable")
    .Value("on", &Toggle::SetOn)
    .Value("group", &Toggle::group)
    .Value("mark", &Toggle::mark);
ELEMENT(Slider)
    .Like("Selectable")
    .Value("range", [](Slider& slider, Vec2 range) { slider.SetRange(range.x, range.y); })
    .Value("value", &Slider::SetValue)
    .Value("wholeNumbers", &Slider::wholeNumbers)
    .Value("fill", &Slider::fill)
    .Value("handle", &Slider::handle);

}  // namespace Corvane
