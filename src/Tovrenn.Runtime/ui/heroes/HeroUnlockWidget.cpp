/*
 * Shows an unlocked hero's localized name, class and picture, and plays the ownership animation
 * through an Animator, which must sit on the same object.
 */
#include "Tovrenn.Runtime/ui/heroes/HeroUnlockWidget.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void HeroUnlockWidget::Setup(std::string heroNameId, std::string classNameId, SpritePtr classImage) {
    heroName->SetId("item", std::move(heroNameId));
    className->SetId("item", std::move(classNameId));
    classIcon->SetSprite(std::move(classImage));
}

void HeroUnlockWidget::SetHeroImage(SceneObject& heroImage) {
    // The parent is set first because the scale and position below are relative to it.
    heroImage.SetParent(imageParent.Get());
    heroImage.Place().SetLocalScale({1, 1, 1});
    heroImage.Place().SetLocalPosition({});
}

void HeroUnlockWidget::Validate() {
    Object().Get<Animator>()->SetTrigger(GenerateNameHash("validate"));
}

void HeroUnlockWidget::OnDeactivate() {
    // The hero image belongs to one use of the widget, so it must not stay for the next user of
    // the pool.
    for (std::size_t i = 0; i < imageParent->ChildCount(); i++) imageParent->Child(i).Destroy();
    SimplePoolableUIObject::OnDeactivate();
}

ELEMENT(HeroUnlockWidget).With<CanvasGroup>();

}  // namespace Korrund
