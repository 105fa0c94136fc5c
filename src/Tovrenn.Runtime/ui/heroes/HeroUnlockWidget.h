#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableUIObject.h"
#include "Engine/Drawing/Image.h"

namespace Korrund {

// A hero that a new league unlocks, with name and class: the template HeroUnlock.
class HeroUnlockWidget : public SimplePoolableUIObject {
public:
    Ref<LocalizeText> heroName, className;
    Ref<Image> classIcon;
    Ref<SceneObject> imageParent;
    PARTS(heroName, className, classIcon, imageParent)

    void Setup(std::string heroNameId, std::string classNameId, SpritePtr classImage);  // ids in table "item"
    void SetHeroImage(SceneObject& heroImage);  // destroyed when the widget returns to its pool
    void Validate();                            // marks the hero as owned by the player

protected:
    void OnDeactivate() override;
};

}  // namespace Korrund
