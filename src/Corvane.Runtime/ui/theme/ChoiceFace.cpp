/*
 * Dresses the chosen one of several toggles and moves a shared mark to it. A change of value and
 * enabling both end in Show, which sets text style, lift and plate. A chosen face then hands its
 * object to the mark above it, while an unchosen one leaves the mark alone.
 */
#include "Corvane.Runtime/ui/theme/ChoiceFace.h"

#include "Engine/Animation/Glide.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ChoiceMark::GoTo(SceneObject& chosen) {
    Transform& place = mark->Place();
    const Vec3 before = place.Position();
    // The first choice, from an inactive mark, and a repeated choice put the mark in place without
    // sliding.
    const bool slides = mark->IsActive() && mark->Parent() != &chosen;
    mark->SetParent(&chosen);
    mark->SetSiblingIndex(0);
    mark->SetActive(true);
    sliding_.Stop();
    place.SetShift({});
    if (!slides) return;
    // Read before the change of parent, the old position becomes a shift: at part 0 the mark still
    // appears there, at 1 the shift is zero.
    const Vec3 way = chosen.Place().ToLocal(before) - place.LocalPosition();
    const auto show = [this, way](float part) { mark->Place().SetShift(way * (1 - part)); };
    sliding_ = StartRoutine(Glide(show, 0.2f, Ease::Out));
}

void ChoiceFace::Created() {
    if (label) style_ = label->Style();
    if (auto* toggle = Object().Get<Toggle>())
        following_ = toggle->onValueChanged.Connect([this](bool chosen) { Show(chosen); });
}

void ChoiceFace::Enabled() {
    const auto* toggle = Object().Get<Toggle>();
    Show(toggle && toggle->IsOn());
}

void ChoiceFace::Show(bool chosen) {
    if (label) {
        label->SetStyle(chosen && !chosenStyle.empty() ? TextStyle::Find(chosenStyle) : style_);
        label->Object().Place().SetShift({0, chosen ? chosenLift : 0, 0});
    }
    if (plate) plate->SetActive(!chosen);
    if (auto* mark = Object().GetInParents<ChoiceMark>(); mark && chosen) mark->GoTo(Object());
}

ELEMENT(ChoiceMark);
ELEMENT(ChoiceFace).Value("chosenStyle", &ChoiceFace::chosenStyle).Value("chosenLift", &ChoiceFace::chosenLift);

}  // namespace Corvane
