/*
 * Draws a button's plate and label from its disabled, grey, lit and pressed states. The setters
 * and Follow() record a state, and Show() works out the look anew from `face_` and `style_`, saved
 * in Created(), so effects don't pile up. `down_` is the current depth of the press and
 * `goesDown_` where it is heading. On an inactive object changes are only recorded; Enabled() then
 * jumps to the final depth and draws.
 */
#include "Corvane.Runtime/ui/theme/ButtonFace.h"

#include "Engine/Animation/Glide.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ButtonFace::Created() {
    face_ = plate->GetPlate();
    if (label) style_ = label->Style();
    if (auto* button = Object().Get<Selectable>())
        following_ = button->onStateChanged.Connect([this](Selectable::State state) { Follow(state); });
}

void ButtonFace::Enabled() {
    const auto* button = Object().Get<Selectable>();
    off_ = button && button->GetState() == Selectable::State::Disabled;
    down_ = goesDown_ ? 1 : 0;
    Show();
}

void ButtonFace::SetLit(bool lit) {
    lit_ = lit;
    if (IsActive()) Show();
}

void ButtonFace::SetGrey(bool grey) {
    grey_ = grey;
    if (IsActive()) Show();
}

void ButtonFace::SetDown(bool down) {
    if (down == goesDown_) return;
    goesDown_ = down;
    if (!IsActive()) return;
    moving_.Stop();
    // Starts from the present depth, so reversing a press halfway doesn't jump.
    const float from = down_, to = down ? 1 : 0;
    const auto show = [this, from, to](float part) {
        down_ = from + (to - from) * part;
        Show();
    };
    moving_ = StartRoutine(Glide(show, down ? 0.05f : 0.16f, down ? Ease::Out : Ease::Back));
}

void ButtonFace::Follow(Selectable::State state) {
    off_ = state == Selectable::State::Disabled;
    SetDown(state == Selectable::State::Pressed);
    // SetDown() returns early when the target is unchanged, so a change of `off_` alone is drawn
    // here.
    if (IsActive()) Show();
}

void ButtonFace::Show() {
    const bool looksOff = off_ || grey_;
    // Disabled or grey wins over lit.
    const Plate face = looksOff ? Theme::Off(face_) : lit_ ? Theme::Lit(face_) : face_;
    // A press depth of 6 with `down_` at 0.5 lowers everything by 3.
    const float way = Theme::PressDepth(face) * down_;
    plate->SetPlate(Theme::Between(face, Theme::Pressed(face), down_));
    plate->SetColor(down_ > 0.5f ? Theme::pressedTint : Color());
    plate->Object().Place().SetOffsets({}, {0, -way});
    // The other children are shifted by the same distance, so they travel with the plate.
    for (std::size_t i = 0; i < Object().ChildCount(); i++)
        if (SceneObject& child = Object().Child(i); &child != &plate->Object()) child.Place().SetShift({0, -way, 0});
    if (!label) return;
    TextStyle style = looksOff ? TextStyle::Find("button.off") : style_;
    // The style for the disabled look brings its own size, so the label's is put back.
    style.size = style_.size;
    if (down_ > 0.5f) style.top = style.bottom = style.top * Theme::pressedTint;
    if (style.top != label->Style().top) label->SetStyle(style);
}

ELEMENT(ButtonFace).Value("lit", &ButtonFace::SetLit).Value("down", &ButtonFace::SetDown);

}  // namespace Corvane
